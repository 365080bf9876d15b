/*
 * Opens, compares and closes item tips. show sends an item one of three ways: to a special panel,
 * to showTips for equipment, or into a plain Com_tips. The last two share begin, which closes the
 * tip before and starts the time for tooSoon, and openOver, which adds the new tip to the
 * container made in init; so init has to run first. Registered panels close the tip through
 * EVENT_PANEL_CLOSED.
 */
#include "app/manager/TipsManager.h"

#include <set>
#include <utility>

#include "app/const/ItemConst.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/ui/widgets/Com_tips.h"
#include "engine/input.h"
#include "engine/inspect.h"

namespace TipsManager {

namespace {

constexpr double kGap = 400;                       // ms between two tips

struct State {
    Node container;
    Com_tips Tips, contrastTips;
    double lastTipTime = 0;
    std::set<std::string> panelList;               // closing one of them closes the tip
    EventProxy eventListener;
    // True while the listener for EVENT_PANEL_CLOSED is set, so that several panels share one.
    bool watching = false;
};
State state;

bool tooSoon() { return game::getTime() - state.lastTipTime < kGap; }

void begin() {
    close();
    state.lastTipTime = game::getTime();
}

// The second half of a double tap means the item, also where a button has come over it.
void openOver(const Node& tip) {
    constexpr double kDoubleTap = 0.35;            // s
    state.container.add(tip);
    if (!Input::isActing()) return;
    for (const Node& button : Inspect::buttons(tip)) {
        // Buttons away from the tap work at once; one under it sleeps for 0.35 s, as it would
        // otherwise take the second tap.
        if (!button.worldBox().contains(Input::lastTap().point)) continue;
        button.setTouchable(false);
        button.after(kDoubleTap, [button] { button.setTouchable(true); });
    }
}

// Items that give a fashion, a title, a pet's skin or a special buff have a tip of their own.
bool showSpecial(const Value& row, const Value& itemId, const Value& actions) {
    // Effect i has its parameters in useMPPar[i]. The first effect that a special panel can show
    // ends the search; a fashion, title or skin that is not configured is passed over.
    for (int i = 1; i <= static_cast<int>(row["useMPId"].size()); ++i) {
        Value effect = row["useMPId"][i];
        Value target = row["useMPPar"][i][1];
        if (effect == "M_Fashion") {
            Value fashion = GameConfigManager::getFashionById(target);
            if (!fashion) continue;
            // The panel gets bType 3 for a fashion of type 4 and an empty one for other fashions;
            // a title, below, has 2.
            const Value type = fashion["type"] == 4 ? Value(3) : Value();
            const Value validTime = row["useMPPar"][2][1];
            LayerManager::open("Panel_fashion_tips", {{"itemId", target}, {"actions", actions}, {"validTime", validTime}, {"bType", type}});
        } else if (effect == "m_AddTitle" && GameConfigManager::getGameTitleById(target))
            LayerManager::open("Panel_fashion_tips", {{"bType", 2}, {"itemId", target}, {"actions", actions}});
        else if (effect == "m_HeroFashion" && GameConfigManager::getHuanchong(target))
            LayerManager::open("Panel_pet_tips", {{"itemId", itemId}, {"petId", target}, {"actions", actions}});
        else if (effect == "M_AddBuff2" && (target == "caidan04" || target == "caidan01" || target == "caidan03"))
            LayerManager::open("Panel_caidan_tips", {{"itemId", itemId}, {"actions", actions}});
        else continue;
        return true;
    }
    return false;
}

void handlePanelClosed(const Value& event) {
    std::string panel = event["pName"].str();
    if (!state.panelList.contains(panel)) return;
    // A registration serves for one closing; the panel has to register again for the next tip.
    unregistPanelCloseTips(panel);
    close();
}

}  // namespace

void init() {
    state.eventListener.removeAllEventListeners();
    state = {};
    state.container = Node::create("TipsManager");
    // Every touch that no button of the tip takes closes it, and does what it would do anyway.
    Input::listen(state.container, {.began = [](const Touch&) {
        close();
        return false;
    }});
    Input::onKey(state.container, [](int key, bool down) {
        if (down && key != Input::kEscape) close();            // it may close the window to which the tip belongs
    });
    LayerManager::addToLayer(state.container, "tips_layer", 2000);
}

void show(const Value& itemId, const Value& itemInfo, const Value& actions, bool offSetX) {
    Value row = GameConfigManager::getItemInfo(itemId);
    if (!row || showSpecial(row, itemId, actions)) return;
    Value request = Record{{"itemId", itemId}, {"itemInfo", itemInfo}, {"offSetX", offSetX}};
    if (ItemConst::isEquipment(itemId)) {
        // showTips needs the record itself, to tell its realId from that of the worn piece.
        if (itemInfo.isNumber()) request.set("itemInfo", net().getItemById(itemInfo, itemId));
        return showTips(request, actions);
    }
    // Comes after the equipment branch, since showTips makes the same check and would refuse its
    // own tip once begin had run here.
    if (tooSoon()) return;
    begin();
    state.Tips = Com_tips::create(request);
    state.Tips.show(actions);
    openOver(state.Tips);
}

void showTips(const Value& request, const Value& actions) {
    if (tooSoon()) return;
    begin();
    // offSetX marks a tip that stands beside another, so it gets no comparison of its own.
    bool alone = bool(request["notContrast"]) || bool(request["offSetX"]);
    Value worn = alone ? Value() : checkIsShowContrast(request);
    request.set("contrast", worn);
    Com_equip_tips tip = Com_equip_tips::create(request, actions);
    if (!tip) return;
    state.Tips = tip;
    openOver(tip);
    if (!worn) return;
    // Created directly, as showTips would refuse it for coming too soon. The first tip must exist
    // by now, because the height of its top edge places this one.
    state.contrastTips = Com_equip_tips::create(
        {{"itemId", worn["id"]}, {"itemInfo", worn}, {"offSetX", true}, {"offSetY", tip.getBgTopPosY()}});
    state.container.add(state.contrastTips);
    // Holds the second tip itself, as state.contrastTips may belong to a later tip when the first
    // is removed.
    tip.onRemoved([beside = state.contrastTips] { beside.remove(); });
}

Value checkIsShowContrast(const Value& request) {
    Value place = GameConfigManager::getItemInfo(request["itemId"])["place"];
    Value container = ItemConst::getItemPosXOfPlayer(request["itemId"]);
    if (!place.isNumber() || !container) return {};
    Value worn = net().getItemInfo(container, place.i());
    // A worn piece is not compared with itself: the same realId gives an empty value.
    return worn && request["itemInfo"]["realId"] == worn["realId"] ? Value() : worn;
}

bool close() {
    const bool wasOpen = bool(state.Tips);
    // Both calls are made also when no tip is open, so closeTips has to accept an empty tip.
    state.Tips.closeTips();
    state.contrastTips.closeTips();
    return wasOpen;
}

Value tipButton(std::string_view text, std::function<void()> call) {
    return Record{{"name", text}, {"actType", "bagUseItem2"}, {"params", Record{{"clickUse", std::move(call)}}}};
}

void registPanelCloseTips(const std::string& panel) {
    if (!std::exchange(state.watching, true)) state.eventListener.addEventListener(EVENT_PANEL_CLOSED, handlePanelClosed);
    state.panelList.insert(panel);
}

void unregistPanelCloseTips(const std::string& panel) {
    state.eventListener.removeAllEventListeners();
    state.watching = false;
    state.panelList.erase(panel);
}

}  // namespace TipsManager
