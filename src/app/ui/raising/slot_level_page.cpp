/*
 * Joins a SlotPicker to the texts, cost and red dots of the chosen slot. A tap on a slot redraws
 * only the details; changes of the bag or of fairy power redraw details and dots. Raising sends a
 * request and handles no answer here: the page follows when the family's event reports the new
 * level.
 */
#include "app/ui/raising/slot_level_page.h"

#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"

Node SlotLevelPage::init(const Value&) {
    widget = LayerManager::LoadWidget(family_.layout);
    MyUtil::downAndLoadTexture(widget.get("Image_1"), family_.background, true);
    // The picker asks for the levels while it is being built, so a subclass must be able to answer
    // levelOf by the time init runs. It also has to exist before showPossible, which reads the
    // chosen slot.
    slots_ = SlotPicker(widget, family_.slots, [this](int slot) { return levelOf(slot); }, [this] { setCurIndexShowInfo(); });
    widget.get("btn_up").onClick([this] { sendLevelUp(); });
    widget.get("btn_tips").onClick([this] { showSuitDesc(); });
    on(family_.event, [this] { handleLevelChanged(); });
    on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChanged(event["msg"]); });
    on(EVENT_BAG_CHANGE, [this] { showPossible(); });
    showPossible();
    return widget;
}

SetText SlotLevelPage::withSlots(SetText form) const {
    for (int slot = 0; slot < slots_.count(); ++slot) form.add(slots_.titleOf(slot), levelOf(slot));
    return form;
}

Value SlotLevelPage::stepOf(int slot) const {
    Value row = stepFrom(levelOf(slot), [&](double level) { return rowAt(slot, static_cast<int>(level)); });
    // A row may exist and still name no item. It then counts as no step, so the cost area
    // disappears instead of showing an empty price.
    return row["itemId"] ? row : Value();
}

void SlotLevelPage::setCurIndexShowInfo() const {
    int slot = slots_.chosen();
    // Two tests meet here: the picture for the full level depends on whether a row for the next
    // level exists, the cost area on whether stepOf finds an item to pay with.
    Value next = rowAt(slot, levelOf(slot) + 1);
    widget.get<UIRichText>("txt_attr_now").setString(rowAt(slot, levelOf(slot))["tipsskill"].str());
    widget.get<UIRichText>("txt_attr_next").setString(next["tipsskill"].str()).setVisible(bool(next));
    widget.get("img_full").setVisible(!next);

    Value step = stepOf(slot);
    widget.get("lay_cost").setVisible(bool(step));
    if (!step) return;
    int held = net().getItemCountById({}, step["itemId"]);
    MyUtil::setItemInfo(widget.get("img_item"), {.id = step["itemId"], .is_bind = 1});
    widget.get<Text>("txt_cost_num").set(formatText("%d/%d", {held, step["itemCount"]})).setColor(metTint(holdsStepItem(step)));
    widget.get<Text>("txt_cost").set(formatText("仙力*%d", {step["xianli"]})).setColor(metTint(hasXianli(step["xianli"])));
}

void SlotLevelPage::setRedNode() const { slots_.showDots(family_.canRise); }

// The server judges cost and top level.
void SlotLevelPage::sendLevelUp() { ask(C_1280_Int2IdMsg, {{"intValue", slots_.chosen()}, {"intValue2", family_.container}}); }

void SlotLevelPage::handleLevelChanged() {
    // The picker writes the level numbers itself, and showPossible does not touch them; without
    // this call they would stay at the old level.
    slots_.showLevels();
    showPossible();
}

void SlotLevelPage::handleAttrChanged(const Value& changes) const {
    if (changes.has(Const::attr_FairyNum)) showPossible();
}

// What can be paid by now.
void SlotLevelPage::showPossible() const {
    setCurIndexShowInfo();
    setRedNode();
}
