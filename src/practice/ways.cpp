/*
 * Taps the HUD's buttons by name and lets game time pass after each tap, so that the next step
 * meets a settled screen. The button functions look for their target first and open the group that
 * hides it just when it is not shown. talkTo runs the client's own task command instead and waits
 * until the window is open.
 */
#include "practice/ways.h"

#include <stdexcept>

#include "app/const/Const.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/commands.h"
#include "engine/input.h"
#include "native/world/avatars.h"

namespace Player {

static constexpr std::string_view kOperatorEvent = "运营活动（模板）";

void tapTopButton(std::string_view system) {
    if (!find(system)) {
        tap("btn_more");
        pass(0.5);
    }
    tap(system);
    pass(1);
}

// Where the event's button is among those of the operator's events, which share one name; 0: it is not shown.
static int positionOf(std::string_view event) {
    // Positions count from 1, which leaves 0 free to mean that no button matched.
    for (int position = 1; Node button = find(kOperatorEvent, position); ++position)
        if (button.fields()["data"]["id"].str() == event) return position;
    return 0;
}

void tapEventButton(std::string_view event) {
    if (!positionOf(event)) {
        tap("btn_more");
        pass(0.5);
    }
    // Sought again, because the tap on btn_more may have brought the button into view.
    const int position = positionOf(event);
    if (!position) throw std::runtime_error("the event has no button: " + std::string(event));
    tap(kOperatorEvent, position);
    pass(1);
}

void tapFunctionButton(std::string_view system, std::string_view tab) {
    pass(1);                                       // the buttons may still be sliding
    if (!find(system)) {
        tap("btn_qiehuan");
        pass(1);
    }
    tap(system);
    pass(0.5);
    if (tab.empty()) return;
    tap(tab);
    pass(1);
}

Vec2 bodyOf(const Node& sprite) { return sprite.toWorld({Const::TILE_CENTER_WIDTH, 10}); }

void tapSomeone(const std::string& id) {
    pass(kBetweenTaps);
    Node sprite = CCGhostManager::getPixesGhostByID(id).getSprite();
    if (!sprite) throw std::runtime_error("there is nobody on the map: " + id);
    Input::tap(bodyOf(sprite));
}

void talkTo(const std::string& npc, const std::string& window) {
    MyUtil::clickTaskAction(List{"npc", npc});
    // The walk has no fixed length, so this waits for the window and not for a time.
    until(window, [&window] { return LayerManager::isPanelOpened(window); });
    pass(0.6);
}

}  // namespace Player
