/*
 * Builds a tip out of rows whose heights come from their texts. Each add method measures its text
 * first, makes a row of that height and puts the text at its top. Rows get no position while they
 * are added; alignCenter stacks them and sizes the box, so it has to be called after the last one.
 */
#include "app/panels/skills/tip_rows.h"

#include <algorithm>

#include "app/const/GlobalDef.h"
#include "app/myutil/colored.h"
#include "app/ui/widgets/UIRichText.h"

namespace {

// A row of 400 leaves a margin of 10 on either side of the 380 for text.
constexpr float kWidth = 400, kMargin = 10, kTextWidth = 380, kBesideLabel = 280;
constexpr float kLineHeight = 27, kDividerHeight = 14;

UIRichText makeText(const std::string& markup, float width, const char* color) {
    UIRichText text = UIRichText::create(
        {.width = width, .height = kLineHeight, .fontSize = G_ITEM_TIPS_SIE, .fontColor = color, .disabelSwallowTouch = true});
    return text.setString(markup);
}

void putAtTop(Node row, Node text, float x) { row.add(text).setAnchor({0, 1}).setPosition(x, row.height()); }

}  // namespace

TipRows::TipRows(Node tip) : tip_(tip), layer_(tip.get("layer")), rows_{tip.get("item_info")} {}

Node TipRows::addRow(float height) { return rows_.emplace_back(layer_.add(Node::create()).setSize({kWidth, height})); }

void TipRows::addLabelled(const std::string& label, const std::string& text, const char* labelColor, const char* textColor) {
    UIRichText name = makeText(label, 0, labelColor);
    // The text gets 280 unless the label needs more room: a label of 60 leaves it 280, one of 150
    // only 230. Either way it ends at the same right edge, 390.
    float width = std::min(kBesideLabel, kTextWidth - name.width());
    UIRichText body = makeText(text, width, textColor);
    // The taller of the two sets the height, so a wrapped text does not run into the next row.
    Node row = addRow(std::max(name.height(), body.height()));
    putAtTop(row, name, kMargin);
    putAtTop(row, body, kMargin + kTextWidth - width);
}

void TipRows::addText(const std::string& text) {
    UIRichText body = makeText(text, kTextWidth, kBody);
    putAtTop(addRow(body.height()), body, kMargin);
}

void TipRows::addSection(const std::string& heading, const std::string& text) {
    insertLine();
    addText(colored(heading, "#FAE9C4"));
    addText(text);
}

void TipRows::insertLine() {
    constexpr float kThickness = 6;
    addRow(kDividerHeight).add(Image::create("tips_fenge.png")).setSize({kTextWidth, kThickness}).setPosition(kWidth / 2, kDividerHeight / 2);
}

void TipRows::alignCenter() const {
    constexpr float kFrame = 12;
    float height = 0;
    // Heights count from the bottom, so the walk starts at the last row. Rows of 60, 27 and 14
    // land at 41, 14 and 0, and the box becomes 101 + 12 = 113 high.
    for (auto row = rows_.rbegin(); row != rows_.rend(); ++row) {
        row->setAnchor({0, 0}).setPosition(0, height);
        height += row->height();
    }
    Node ground = tip_.get("img_bg");
    Size size{ground.width(), height + kFrame};
    tip_.setSize(size);
    ground.setSize(size).setAnchor({0, 0}).setPosition(0, 0);
    // Centred in the box, which leaves half of kFrame free above and below.
    layer_.setSize({kWidth, height}).setAnchor({0.5f, 0.5f}).setPosition(size.w / 2, size.h / 2);
}
