/*
 * Keeps a page of equipment slots in line with the levels that a subclass reports. init() loads
 * the layout, binds the taps and already draws through the virtual methods, so a subclass must be
 * able to answer them by then. updateUI() redraws everything and chooses chosen_ again, which
 * fills the large icon, the costs and the attributes. A change of items touches only the costs and
 * the red dots.
 */
#include "app/ui/raising/place_level_page.h"

#include <algorithm>

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/raising/place_levels.h"
#include "app/ui/window.h"

Node PlaceLevelPage::init(const Value&) {
    constexpr int kInviting = 470017;
    widget = LayerManager::LoadWidget(shape_.layout);
    MyUtil::downAndLoadTexture(widget.get("bg"), shape_.background, true);
    MyUtil::downAndLoadTexture(widget.get("img_bg_0"), shape_.lockedBackground, true);
    MyUtil::showBinEffect(kInviting, widget.get("btn_jh"), {.scale = 0.7f});
    costs_ = Com_listView(widget.get("list_item"), List{}, showCostCell);
    // Read before the first drawing, since refreshCostItem() moves the list.
    costsX_ = costs_.x();

    for (int slot = 0; slot < slotCount(); ++slot) slotIcon(slot).onClick([this, slot] { handleSeleIndex(slot); });
    widget.get("btn_jh").onClick([this] { activate(); });
    widget.get("btn_up").onClick([this] { raise(chosen_); });
    on(EVENT_ITEM_CHANGE, [this] {
        refreshCostItem();
        refreshRedPoint();
    });
    updateUI();
    return widget;
}

void PlaceLevelPage::updateUI() {
    refreshActiveState();
    for (int slot = 0; slot < slotCount(); ++slot) refreshEquipLevelByIndex(slotIcon(slot), slot);
    handleSeleIndex(chosen_);
    showSets();
    refreshRedPoint();
}

void PlaceLevelPage::refreshActiveState() {
    widget.get("lay_left").setVisible(isActive());
    widget.get("lay_locked").setVisible(!isActive());
}

// The titles are indexed by place, not by slot: with firstPlace 6, slot 2 takes entry 8.
Value PlaceLevelPage::slotName(int slot) const { return LangConst["equipTitle"][placeOf(slot)]; }

// Serves the small slots and the large "img_sele" alike, so both need the children "text" and
// "txt_lv".
void PlaceLevelPage::refreshEquipLevelByIndex(Node icon, int slot) const {
    int level = levelOf(slot);
    icon.get<Text>("text").set(slotName(slot));
    showPlaceDrawing(icon, slotName(slot));
    icon.get<Text>("txt_lv").set(formatText("+%d", {level})).setVisible(level > 0);
}

void PlaceLevelPage::handleSeleIndex(int slot) {
    // Set first, because refreshCostItem() and refreshAttrList() take the slot from chosen_, not
    // from a parameter.
    chosen_ = slot;
    for (int other = 0; other < slotCount(); ++other) slotIcon(other).get("img_light").setVisible(other == slot);
    refreshEquipLevelByIndex(widget.get("img_sele"), slot);
    showChosen(slot, widget.get("img_sele"));
    refreshCostItem();
    refreshAttrList();
}

void PlaceLevelPage::refreshCostItem() {
    // A missing row and a row without costs both give empty costs, and both show "img_full" in
    // place of the list.
    Value costs = levelAt(chosen_, levelOf(chosen_)).value_or(Level{}).costs;
    widget.get("img_full").setVisible(!costs);
    costs_.setData(costs).setVisible(bool(costs));
    // Two cells of 100 in a list 400 wide leave 200, so the list moves right by 100. Five cells
    // would give -100, which counts as 0. The shift is added to the x of the layout, not to the
    // current one, or it would grow with every refresh.
    float unused = costs_.width() - static_cast<float>(costs.size()) * costs_.getItemSize().w;
    costs_.setX(costsX_ + std::max(0.f, unused / 2));          // a few stand in the middle
}

void PlaceLevelPage::refreshAttrList() {
    int level = levelOf(chosen_);
    Level now = levelAt(chosen_, level).value_or(Level{});
    // No row for the following level means the top: the text says so, the next list is emptied and
    // hidden, and the button goes unless buttonStaysAtTop is set.
    std::optional<Level> next = levelAt(chosen_, level + 1);
    auto lines = [](const Level& of, const char* color) { return levelAttributes(of.attributes, of.values, color); };
    widget.get<Text>("txt_lv_now").set(formatText("当前%d%s", {level, shape_.unit}));
    widget.get<Text>("txt_lv_next").set(next ? formatText("下阶%d%s", {level + 1, shape_.unit}) : "已满" + shape_.unit);
    widget.get<UIRichText>("list_now").setString(lines(now, MyUtil::kValueColor));
    widget.get<UIRichText>("list_next").setString(next ? lines(*next, kMetColor) : "").setVisible(next.has_value());
    widget.get("btn_up").setVisible(next || shape_.buttonStaysAtTop);
}

bool PlaceLevelPage::canRise(int slot) const {
    // The costs of a rise stand in the row of the level being left, so the current level is looked
    // up, not the next. Without a row the slot cannot rise.
    std::optional<Level> now = levelAt(slot, levelOf(slot));
    return now && holdsCosts(now->costs);
}

void PlaceLevelPage::refreshRedPoint() {
    for (int slot = 0; slot < slotCount(); ++slot) RedNodeManager::showRed(slotIcon(slot), canRise(slot));
}
