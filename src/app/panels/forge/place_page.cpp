// The places of a page, its selection, and the box of the whole set.
#include "app/panels/forge/place_page.h"

#include "app/ui/art/place_drawing.h"

// Builds the page from the places in set_, keeps one of them selected and draws the box of the
// whole set. init wires the slots and calls initPanel, which labels them and selects the place
// that checkItemIndex names. clickItem moves the mark and calls setData, where the derived page
// draws its own part and can use showStep for the attributes.
Node PlacePage::init(const Value&) {
    widget = LayerManager::LoadWidget(set_.layout);
    MyUtil::downAndLoadTexture(widget.get("imgbg"), set_.picture, true);
    for (int place : set_.places) {
        Node slot = slotOf(place);
        slot.get<Text>("txt_name").set(LangConst[set_.names][place]);
        showPlaceDrawing(slot, LangConst[set_.names][place]);
        slot.onTouch([this, place](const Touch& touch) {
            if (touch.phase == (set_.selectsAtTouch ? Touch::Began : Touch::Ended)) clickItem(place);
        });
    }
    widget.get("btn_gongming").onClick([this] { showSuitPanel(); });
    initPanel();
    return widget;
}

void PlacePage::initPanel() {
    for (int place : set_.places) showLabel(place);
    clickItem(checkItemIndex());
}

void PlacePage::clickItem(int place) {
    // This comes before setData, which finds its place through selected().
    selected_ = place;
    for (int other : set_.places) slotOf(other).get("Image_0").setVisible(other == place);
    widget.get<Text>("txt_selectName").set(LangConst[set_.names][place]);
    showPlaceDrawing(widget.get("img_xuanzhong"), LangConst[set_.names][place]);
    setData();
}

void PlacePage::showLabel(int place) const {
    // A place without a slot on this page is passed over.
    if (Node slot = slotOf(place)) slot.get<Text>("txt_lv").set(labelOf(place));
}

void PlacePage::showStep(const Attributes& now, const std::optional<Attributes>& next, const MyUtil::AttrStyle& style) const {
    MyUtil::showAttrs(widget.get("lay_dangqian"), now.ids, now.values, style);
    if (next) MyUtil::showAttrs(widget.get("lay_next"), next->ids, next->values, style);
    for (const char* part : {"img_next", "lay_next", "lay_step"}) widget.get(part).setVisible(next.has_value());
    widget.get("img_yimanji").setVisible(!next);
    Layout::arrange(widget.get("lay_attributes"));
}

// The reached tier above the next one; before the first tier only that one.
void PlacePage::showSuitPanel() const {
    // Half the places go on a line: five for a set of ten, six for twelve.
    const int count = static_cast<int>(set_.places.size());
    SetText slots{.perLine = count / 2, .gap = "   ", .missing = "#F0D4BD"};
    // Places are counted from 0 here, not taken in the order of set_.places, so their numbers must
    // run without gaps.
    for (int place = 0; place < count; ++place) slots.add(LangConst[set_.names][place], levelAt(place));

    auto setSuitData = [&](Node block, const Value& tier) {
        block.setVisible(bool(tier));
        if (!tier) return;
        const SuitWording& words = set_.suit;
        int level = tier["lv"].i();
        block.get<Text>("txt_suit").set(LangConst(words.heading, tier[words.title], slots.count(level)));
        block.get<UIRichText>("txt_names").setString(slots.names(level));
        block.get<UIRichText>("txt_attrs").setString(slots.attributes(level, tier[words.attributes], tier[words.values]));
    };
    auto [reached, next] = slots.tiers(suits());
    Node box = popUp(widget, "UI_zhuzao_suit.csb");
    // With no tier reached, the upper block takes the next one and the lower block gets nothing
    // and hides. It hides too when no tier is left to come.
    setSuitData(box.get("lay_reached"), reached ? reached : next);
    setSuitData(box.get("lay_coming"), reached ? next : Value());
    Layout::arrange(box);
}
