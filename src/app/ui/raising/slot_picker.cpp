/*
 * Lets the player choose one of several slots and draws each with its level. The data lies in a
 * State attached to the page node and not in the SlotPicker, which is just a handle: copies of it
 * share one chosen slot. Levels are not stored but asked for at each drawing, so showLevels has to
 * be called after a level changes.
 */
#include "app/ui/raising/slot_picker.h"

#include "app/const/LangConst.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/art/worded_art.h"

struct SlotPicker::State {
    Slots slots;
    std::function<int(int)> levelOf;
    int chosen = 0;
};

SlotPicker::Slots SlotPicker::panGu() {
    return {{"wuqi", "zhanjia", "toukui", "xianglian", "shoutao", "jianjia", "jiezhi", "huwan", "huxi", "yaodai", "hutui", "xiezi"},
            "equipTitle"};
}

SlotPicker::SlotPicker(Node page, Slots slots, std::function<int(int)> levelOf, std::function<void()> tapped) : page_(page) {
    page.attach<State>(State{std::move(slots), std::move(levelOf)});
    // Each handler holds a copy of the picker, so it does not depend on where the owner moves its
    // own. The choice is set before "tapped" runs, which can therefore read the new slot from
    // chosen().
    for (int slot = 0; slot < count(); ++slot)
        slotAt(slot).onClick([self = *this, slot, tapped] {
            self.setSelectedIndex(slot);
            tapped();
        });
    showLevels();
}

SlotPicker::State& SlotPicker::state() const {
    // It has no pictures, so count() is 0 and the range tests of the other methods stop them from
    // writing to it or indexing into it.
    static State none;                             // of a page that is gone
    State* state = page_.part<State>();
    return state ? *state : none;
}

int SlotPicker::count() const { return static_cast<int>(state().slots.pictures.size()); }
int SlotPicker::chosen() const { return state().chosen; }
// The test also keeps the empty function of such a state from being called, which would throw.
int SlotPicker::levelOf(int slot) const { return slot < count() ? state().levelOf(slot) : 0; }
Value SlotPicker::titleOf(int slot) const { return LangConst[state().slots.titles][slot]; }

void SlotPicker::setSelectedIndex(int slot) const {
    if (slot < 0 || slot >= count()) return;
    state().chosen = slot;
    showLevels();
}

void SlotPicker::showLevels() const {
    // Without slots the last line would still ask for picture 0 of an empty list.
    if (count() == 0) return;
    for (int slot = 0; slot < count(); ++slot) showSlot(slotAt(slot), slot);
    // The large view is given the chosen slot itself, so showSlot draws it in its chosen look.
    showSlot(page_.get("item_se"), chosen());
}

void SlotPicker::showSlot(Node node, int slot) const {
    bool isChosen = slot == chosen();
    std::string picture = state().slots.pictures[static_cast<size_t>(slot)] + (isChosen ? ".png" : "01.png");
    node.get("img_se").setVisible(isChosen);
    showWordedArt(node.get("img_title"), picture, titleOf(slot).str());
    // The drawing steps in where the title picture has not loaded, so this has to follow the
    // attempt to show that picture.
    showPlaceDrawing(node, titleOf(slot)).setVisible(!node.get<Image>("img_title").loaded());
    node.get<Text>("txt_lv").set(formatText("LV.%d", {levelOf(slot)}));
}

void SlotPicker::showDots(const std::function<bool(int)>& canRise) const {
    for (int slot = 0; slot < count(); ++slot) RedNodeManager::showRed(slotAt(slot), canRise(slot));
}
