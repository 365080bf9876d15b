/*
 * Builds rich texts from templates, options and attribute tables. The setters make their text once
 * and afterwards only fill it: fill finds it again as a child of the label, while setItemRicTxt
 * and setAreaRichTxt rely on the caller to hand it back. Attribute texts are built in layers, from
 * the value to the coloured line to several lines, and showAttrs and getMagicAttrLines share the
 * same line builder.
 */
#include "app/myutil/rich_texts.h"

#include <algorithm>
#include <cmath>

#include "app/MyLog.h"
#include "app/const/LangConst.h"
#include "app/manager/config/levels.h"
#include "app/myutil/colored.h"
#include "app/util.h"

namespace MyUtil {

static constexpr std::string_view kRichText = "richText", kTemplate = "string";

static UIRichText fill(Text text, const Value& value, const TemplateValues& values, float width) {
    UIRichText rich(text.child(kRichText).id());
    if (!rich) {
        // The template is kept at the first call and read from this field ever after, so a later
        // change to the label's own text has no effect on the filling.
        text.fields().set(kTemplate, text.text());
        rich = UIRichText::create({.width = width, .spaceX = values.spaceX, .noOutline = values.noOutline}, text);
        rich.setName(kRichText);
    }
    rich.setString(formatText(text.fields()[kTemplate].str(), {value, values.value1, values.value2, values.value3}));
    return rich;
}

UIRichText richText(Text text, const Value& value, const TemplateValues& values) {
    return fill(text, value, values, values.width > 0 ? values.width : 500);
}
UIRichText richText1(Text text, const Value& value, const TemplateValues& values) {
    return fill(text, value, values, values.width > 0 ? values.width : text.width());
}

UIRichText richText2(Node node, const NewRichText& look) {
    const Vec2 anchor = look.anchor.value_or(scene::isKind(node, "Text") ? node.anchor() : Vec2{0.5f, 0.5f});
    return UIRichText::create({.width = look.width, .fontSize = look.fontSize, .fontColor = look.color, .anchor = anchor}, node);
}

// "reverse" counts for the first two kinds only. With num1 3 and num2 5, kind 2 is unmet, and met
// with "reverse"; equal numbers are met for kinds 2 to 4, but not for 5 and 6. Kind 1 and unknown
// kinds give the plain words.
static std::string markupOf(int kind, const RicTxt& options) {
    enum { Count = 2, CountOfNeed, WordsWhenReached, WordsWhenBelow, WordsWhenAbove, WordsInColor };
    const double have = options.num1.num(), need = options.num2.num();
    const bool counts = options.reverse ? have <= need : have >= need;
    switch (kind) {
        case Count: return LangConst("txt_rich_2", metColor(counts), options.num1);
        case CountOfNeed: return LangConst("txt_rich_3", metColor(counts), options.num1, options.num2);
        case WordsWhenReached: return LangConst("txt_rich_4", metColor(have >= need), options.str);
        case WordsWhenBelow: return LangConst("txt_rich_4", metColor(have < need), options.str);
        case WordsWhenAbove: return LangConst("txt_rich_4", metColor(have > need), options.str);
        case WordsInColor: return LangConst("txt_rich_4", options.content_color, options.str);
        default: return options.str.str();
    }
}

// Width, font size and anchor count only when the text is made here; colour and offsets are
// applied at each call where they are given.
UIRichText setItemRicTxt(UIRichText text, Node node, int kind, const RicTxt& options) {
    if (!text)
        text = richText2(node, {.color = options.color.empty() ? kNameColor : options.color,
                                .anchor = options.anchor,
                                .width = options.width,
                                .fontSize = options.fontSize});
    if (options.offx) text.setX(*options.offx);
    if (options.offy) text.setY(*options.offy);

    if (!options.color.empty()) text.setFontColor(options.color);
    return text.setString(options.pre_str.str() + markupOf(kind, options) + options.next_str.str());
}

UIRichText setAreaRichTxt(UIRichText text, Node frame, const AreaText& options) {
    if (!text)
        text = UIRichText::create(
            {.width = frame.width() - 20, .fontSize = options.fontSize, .fontColor = options.color, .spaceX = 5, .anchor = Vec2{0, 0}},
            frame);
    text.setString(options.txt);
    // The height depends on the string, so it is read after setString and then handed to the
    // frame. The 20 taken off the width leaves 10 on either side.
    float height = text.getRealHeight();
    text.setPosition(10, 0);
    frame.setSize({frame.width(), height});
    return text;
}

std::string getMagicValueTxt(const Value& attribute, const Value& value, Percent percent) {
    // The percent form matters only for attributes marked as shares; others are written raw. For a
    // share, "0.05,0.08" becomes "5%-8%".
    bool share = GameConfigManager::getMagicCfg(attribute)["isPercent"] == 1;
    auto written = [&](const Value& number) { return percentText(number, share ? percent : Percent::Raw); };
    std::string text;
    if (value.isList())
        for (const Value& part : value.items()) util::addPart(text, "-", written(part));
    else if (std::string range = value.str(); range.find(',') != std::string::npos)
        for (const std::string& part : util::split(range, ",")) util::addPart(text, "-", written(part));
    else text = written(value);
    return text;
}

std::string getMagicAttrTxt(const Value& attribute, const Value& value, const AttrStyle& style) {
    Value row = GameConfigManager::getMagicCfg(attribute);
    if (!row) {
        MyLog::print("没有属性" + attribute.str());
        return "";
    }
    Value own = row["sysColor"];
    // Padded to six digits: 255 is "#0000FF".
    std::string ownColor = own ? formatText("#%06X", {own}) : "";
    // A colour given in the style wins, then the attribute's own, then the usual one. The
    // attribute's own colour thus serves for both the name and the value.
    auto choose = [&](const std::string& given, const char* usual) {
        if (!given.empty()) return given;
        return ownColor.empty() ? std::string(usual) : ownColor;
    };
    return formatText("<font color='%s'>%s%s</font><font color='%s'>%s</font>",
                      {choose(style.color, kNameColor), row["name"], style.colon, choose(style.value_color, kValueColor),
                       getMagicValueTxt(attribute, value, style.percent)});
}

std::string getMagicAttrLines(const Value& attributes, const Value& values, const AttrStyle& style) {
    std::string lines;
    // The lists count from 1, and the first missing attribute or value ends the text, even if more
    // follow.
    for (int i = 1; attributes[i] && values[i]; ++i) lines += (i > 1 ? "<br/>" : "") + getMagicAttrTxt(attributes[i], values[i], style);
    return lines;
}

void showAttrs(Node lines, const Value& attributes, const Value& values, const AttrStyle& style) {
    // "i" moves on only at a RichText, so other children neither use up an attribute nor get
    // hidden. Unlike in getMagicAttrLines, a missing pair hides just its own line.
    for (int i = 1; const Node& node : lines.children()) {
        if (!scene::isKind(node, "RichText")) continue;
        bool used = attributes[i] && values[i];
        node.setVisible(used);
        if (used) RichText(node.id()).set(getMagicAttrTxt(attributes[i], values[i], style));
        ++i;
    }
}

// Needs the rows to be in the list already, with their texts set, since it measures them.
void updateListItemSize(const Com_listView& list, const Value& data, const RowSizes& sizes) {
    if (!list || data.empty()) return;
    float total = 0;
    for (int i = 1; i <= static_cast<int>(data.size()); ++i) {
        Node item = list.getItemAtIndex(i);
        UIRichText text(item.child("rich_txt").id());
        // A row without a rich text keeps its size and adds nothing to the total.
        if (!text) continue;
        // A text 1500 wide in rows of 720 takes three lines, 60 high at 20 each; an empty one
        // still gets one line. The named children then move to 40, the bottom of the top line.
        float height = std::max(1.f, std::ceil(text.getRealWidth() / sizes.width)) * sizes.height;
        item.setSize({sizes.width, height});
        list.getRowWightByIndex(i).setSize({sizes.width, height});
        for (const std::string& name : sizes.items_name) item.child(name).setY(height - sizes.height);
        total += height;
    }
    total += sizes.spaceX * static_cast<float>(data.size() - 1);
    // The inner area is only ever enlarged here, so a short list keeps the size it has.
    if (total > list.innerSize().h) list.setInnerSize({sizes.width, total});
}

}  // namespace MyUtil
