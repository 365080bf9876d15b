#include "practice/ways.h"

#include <stdexcept>

#include "app/const/Const.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/commands.h"
#include "engine/input.h"
#include "native/world/avatars.h"

namespace Player {

void tapTopButton(std::string_view system) {
    if (!find(system)) {
        tap("btn_more");
        pass(0.5);
    }
    tap(system);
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
    until(window, [&window] { return LayerManager::isPanelOpened(window); });
    pass(0.6);
}

}  // namespace Player
