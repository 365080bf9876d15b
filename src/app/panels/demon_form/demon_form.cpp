/*
 * Stores the server's answers about demon forms in net() and then announces them by event, so that
 * open windows redraw from the new state, and draws the player with a given form.
 */
#include "app/panels/demon_form/demon_form.h"

#include "app/manager/guide/hints.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

void storeDemonStep(const Value& type, const Value& answer) {
    // Stored before the checks and the event, because their listeners read the record back from
    // net().
    net().setRuMoInfo(type, answer);
    RedNodeManager::checkQH();
    RedNodeManager::checkYuanSu();
    GuideManager::checkStrongRuMo();
    net().dispatchEvent(EVENT_RUMO_UPGRADE);
}

// The server also tells the new value, but perhaps only after its answer.
void sendHuanHua(Panel& page, const Value& type) {
    auto store = [](const Value&, const Value& sent) {
        // Taken from the request, so the choice shows without waiting for the server's own update.
        net().setPlayerValue(Const::attr_rumo_type, sent["intValue"]);
        net().dispatchEvent(EVENT_RUMO_SHOW_HIDE);
    };
    page.ask(C_3362_IntIdMsg, {{"intValue", type}}, {.store = store});
}

void initPlayer(Node place, const Value& row) {
    Look look = Look::own();
    // The rest of the look is the player's own; the row replaces the demon part alone.
    look.demon = row["bigResId"].i();
    PlayerFigure(place, {.aura = false, .demonOffset = {0, -138}}).show(look);
    showStandIn(place, look.demon, row["icon"].str());
}
