/*
 * Holds small helpers for entering, walking to and placing things on cross-server maps, and for
 * reading numbers out of messages.
 */
#include "app/ui/maps/cross_maps.h"

#include <cmath>

#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/LayoutManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/net/NetClient.h"

namespace CrossMaps {

void enterFromHub(const Value& mapId, bool runs, const Value& system) {
    // A system that is given and still closed picks its own message, so 25 gives "e_25"; all other
    // refusals, a missing map id included, give "e_16001".
    if (!runs || !mapId) return net().showError(system && !FunManager::isOpenById(system, true) ? "e_" + system.str() : "e_16001");
    net().enterMap(mapId);
    LayerManager::close("Panel_rxzc_base");
}

PanelAlign besideTopButtons() {
    constexpr float kFromBottom = 504;
    float fromRight = WINDOWS_APP ? 107 : 190;     // a phone has buttons of its own there
    float notch = static_cast<float>(G_Adapt_Left + G_Adapt_Right);
    return {.screen = {1, 0}, .offset = {-fromRight - notch, kFromBottom}};
}

void walkTo(const Value& mapId, int x, int y) {
    MainRole::startAutoMoveToMap({.mapId = mapId, .x = x, .y = y, .flag = Const::move_to_pos});
}

// Rounding up keeps a started second: 1 ms gives 1 and 1500 ms gives 2.
double secondsOf(const Value& ms) { return std::ceil(ms.num() / 1000); }
// NAN is the fallback because a fallback of 0 could not be told from a field that really holds 0.
bool isNumber(const Value& field) { return !std::isnan(numberOf(field.str(), NAN)); }
bool tellsNumber(const Value& message, Key field) { return message.has(field) && isNumber(message[field]); }

}  // namespace CrossMaps
