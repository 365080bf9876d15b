// Coloured, mixed texts in the place of plain ones, and the texts of attributes.
#pragma once
#include "app/myutil/numbers.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/UIRichText.h"

namespace MyUtil {

inline constexpr char kNameColor[] = "#BE8F55", kValueColor[] = "#E6D4BD";

// Fills the template that the text of the layout holds ("需要%s级") and shows it as rich text in its place.
struct TemplateValues {                            // in this order
    float width = 0;                               // 500, and for richText1 the text's own; counts at the first call
    Value value1 = {}, value2 = {}, value3 = {};   // after the first value
    bool noOutline = false;
    float spaceX = 0;
};
UIRichText richText(Text text, const Value& value, const TemplateValues& values = {});
UIRichText richText1(Text text, const Value& value, const TemplateValues& values = {});

struct NewRichText {                               // in this order
    std::string color = kNameColor;
    std::optional<Vec2> anchor = {};               // that of the text it stands for, else the middle
    float width = 750, fontSize = 18;
};
UIRichText richText2(Node node, const NewRichText& look = {});

// Makes the text at the first call (keep what it answers) and fills it:
//     1 str as it is        2 num1, green when it reaches num2, else red        3 the same as "num1/num2"
//     4 str, green when num1 >= num2      5 when num1 < num2      6 when num1 > num2      7 str in content_color
struct RicTxt {                                    // in this order
    float width = 750, fontSize = 18;
    std::optional<Vec2> anchor = {};
    std::string color = {};
    std::optional<float> offx = {}, offy = {};
    Value str = {}, num1 = {}, num2 = {};
    bool reverse = false;                          // 2 and 3: green when num1 stays within num2
    std::string content_color = {};
    Value pre_str = {}, next_str = {};
};
UIRichText setItemRicTxt(UIRichText text, Node node, int kind, const RicTxt& options);

// Text in a frame whose height follows it.
struct AreaText { Value txt; float fontSize = 18; std::string color = kNameColor; };
UIRichText setAreaRichTxt(UIRichText text, Node frame, const AreaText& options);

// "攻击力：120" or "暴击：5%-8%" with the name and the value in their colours; "" for an unknown attribute. A range is a list
// or the text "120,240". The value alone is "120-240".
std::string getMagicValueTxt(const Value& attribute, const Value& value, Percent percent = Percent::Exact);
struct AttrStyle {                                 // in this order
    std::string color = {}, value_color = {};
    std::string colon = "：";
    Percent percent = Percent::Exact;              // for attributes that are shares
};
std::string getMagicAttrTxt(const Value& attribute, const Value& value, const AttrStyle& style = {});

// Of two lists side by side: as one text of several lines, or one line in each RichText of a node, from the first one on,
// while those that are left hide.
std::string getMagicAttrLines(const Value& attributes, const Value& values, const AttrStyle& style = {});
void showAttrs(Node lines, const Value& attributes, const Value& values, const AttrStyle& style = {});

// Fits the rows of a list to their rich texts (named "rich_txt"); the named children move to the top line.
struct RowSizes {
    float width = 720, height = 20, spaceX = 0;    // of a row and of one line; between two rows
    std::vector<std::string> items_name = {};
};
void updateListItemSize(const Com_listView& list, const Value& data, const RowSizes& sizes = {});

}  // namespace MyUtil
