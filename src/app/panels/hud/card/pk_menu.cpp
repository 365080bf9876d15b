/*
 * Lets the player choose an attack mode from those the current map allows. A choice passes local
 * checks, goes to the server and takes effect when the answer is 0; a mode pushed by the server
 * takes the same last step, changePkModeResp. That step stores the mode and sends
 * EVENT_PKMODE_CHANGE, on which the button's title is redrawn.
 */
#include "app/panels/hud/card/pk_menu.h"

#include "app/myutil/current_map.h"
#include "app/panels/hud/shared/taps.h"
#include "app/ui/window.h"

using namespace Const;

namespace PkMenu {

namespace {

std::string textOf(const std::string& key, const Value& mode) { return LangConst(key + mode.str()); }

void changePkModeResp(int mode) {
    // The mode is stored before the event goes out, because showMode reads it back from net().
    net().setAttackMode(mode);
    net().showError("e_17003", List{textOf("pc_pkname", mode)});
    net().dispatchEvent(EVENT_PKMODE_CHANGE);
}

void changePkMode(Node menu, int mode) {
    // Choosing the present mode does nothing and leaves the menu open; any other choice closes it,
    // even if a check below then refuses.
    if (mode == net().mAttackMode) return;
    menu.setVisible(false);
    bool needsGuild = mode == ATTACK_MODE_FAMLIY || mode == ATTACK_MODE_FAMLIY_GOODBAD;
    if (needsGuild && NetCC::getMainGhost().NetAttr(net_guild_id).str().empty()) return net().showError("e_17014");
    // A player exactly at NEW_MAN_LEVEL is still refused.
    if (net().mLevel <= NEW_MAN_LEVEL) return net().showError("e_17007");
    net().sendPacketCallBack(C_371_IntIdMsg, {{"intValue", mode}}, [mode](const Value&, int result) {
        if (result == 0) changePkModeResp(mode);
    });
}

void showPkItem(Node row, const Value& mode) {
    row.get<Text>("txt_name").set(textOf("pc_pk", mode)).setColor(ATTACK_MODE_COLOR(mode.i()));
    row.get<Text>("txt_desc").set(textOf("pc_pkdesc", mode)).setColor(ATTACK_MODE_COLOR(mode.i()));
}

void handleModeShow(Node menu) {
    constexpr float kRow = 40, kGap = 8, kBorders = 10;
    Value modes = currentMap()["pkmodes"];
    // A map without modes keeps the menu closed whatever the button does.
    menu.setVisible(!menu.visible() && !modes.empty());
    if (!menu.visible()) return;

    // Three modes give 3 * 48 = 144: the menu becomes 154 high with its borders, the list 136,
    // since no gap follows the last row.
    float rows = static_cast<float>(modes.size()) * (kRow + kGap);
    Node view = menu.get("pk_listview");
    menu.setSize({menu.width(), rows + kBorders});
    view.setSize({view.width(), rows - kGap});
    Com_listView list(view, modes, {.spaceY = kGap, .fadeIn = false}, showPkItem);
    list.addSelectListener([menu](Node, const Value& mode) { changePkMode(menu, mode.i()); });
    // The list of modes is counted from 1, and so are the rows of the view.
    for (int at = 1; at <= static_cast<int>(modes.size()); ++at)
        if (modes[at] == net().mAttackMode) list.markSelected(at);
}

}  // namespace

void init(Node card) {
    Node menu = card.get("box_modes"), button = card.get("btn_mode");
    onClickWithSound(button, [menu] { handleModeShow(menu); });
    MyUtil::clickOtherPlace(menu, [menu, button](const Touch& touch) {
        // The button is left out because a press on it would otherwise hide the menu here, and its
        // own click could then open it again.
        if (!menu.hit(touch.point) && !button.hit(touch.point)) menu.setVisible(false);
    });

    EventProxy events(card);
    // The rows are built on opening from the map's modes, so a menu left open would show those of
    // the map just left.
    events.addEventListener(EVENT_MAP_ENTER, [menu](const Value&) { menu.setVisible(false); });
    events.addEventListener(EVENT_PKMODE_CHANGE, [card](const Value&) { showMode(card); });
    events.addEventListener(S_373_IntIdMsg, [](const Value& event) {
        if (event["result"].i() == 0) changePkModeResp(event["msg"]["intValue"].i());
    });
}

void showMode(Node card) { card.get<Button>("btn_mode").setTitle(textOf("pc_pkname", net().mAttackMode)); }

}  // namespace PkMenu
