/*
 * Looks through the running events for the one that has tab 33, keeps its id in the banner's own
 * fields and asks for the goods of that tab. The goods then come through either of two events, and
 * both fill the same list and make the banner visible. The stored id is shared by the listener of
 * 1353 and the taps on the buttons, which do nothing without it. A new day hides the banner and
 * starts the search again.
 */
#include "app/panels/treasure_hunt/offer_banner.h"

#include "app/UserConfig.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/server_days.h"
#include "app/ui/window.h"

namespace {

constexpr char kTalismanPage[] = "33";
constexpr int kGlow = 470359;
constexpr int kBestSeller = 3;

Value eventOf(Node banner) { return banner.fields()["eventId"]; }      // nothing until its tab of talismans is found

void lookUp(Node banner) {
    for (const auto& [key, event] : ActiveManager::getYunYingDatas().fields())
        net().sendPacketCallBack(C_1352_IdMsg, {{"strValue", event["id"]}}, [banner, id = event["id"]](const Value& tabs, int result) {
            // The answer comes later, when the banner may be gone, so its handle is tested before
            // use.
            if (!banner || result != 0) return;
            for (const Value& tab : tabs["list"].items()) {
                if (tab["chrId"] != kTalismanPage) continue;
                // The id is stored before the goods are asked for, because the listener of 1353
                // drops them while there is none.
                banner.fields().set("eventId", id);
                return net().sendPbMsg(C_1353_IdMsg, {{"strValue", tab["id"]}});
            }
        });
}

// The index picks both the art and the setting: 2 gives "xb_btn_2.png", "xb_btn_22.png" and
// "xb_active_effect2".
void showOffer(Node banner, Node cell, const Value& offer, int index) {
    const std::string setting = formatText("xb_active_effect%d", {index});
    const std::string normal = formatText("xb_btn_%d.png", {index});
    const std::string pressed = formatText("xb_btn_%d%d.png", {index, index});
    // Equal numbers mean sold out: 3 and 3 disable the button, 3 and 1 leave it open.
    const bool soldOut = offer["count"].i() == offer["playersurpluscount"].i();
    auto button = cell.get<Button>("btn").load(soldOut ? pressed : normal, pressed);
    auto markSeen = [button, setting] {
        MyUtil::removeBinEffectFrom(button);
        // The day's number is stored instead of a flag, so the glow comes back without a reset: 12
        // stored on day 12 no longer matches on day 13.
        UserConfig::setConf(setting, game::getSvrOpenDay());
        UserConfig::save();
    };
    button.onClick([banner, markSeen] {
        // The state event can fill the list before the search has found the id. Such a tap opens
        // nothing and leaves the glow.
        if (!eventOf(banner)) return;
        markSeen();
        LayerManager::open("Panel_qdhd_base", eventOf(banner).str() + ";" + kTalismanPage);
    });
    MyUtil::setButtonEnable(button, !soldOut);
    cell.get("img_rx").setVisible(index == kBestSeller).setGray(soldOut);
    if (soldOut) markSeen();
    else if (UserConfig::getConf(setting).num() != game::getSvrOpenDay()) MyUtil::showBinEffect(kGlow, button, {.offset = {0, -12}});
}

}  // namespace

void showTalismanOffers(Node banner) {
    Com_listView list(banner.get("listview_active"), List{},
                      [banner](Node cell, const Value& offer, int index) { showOffer(banner, cell, offer, index); });
    auto show = [banner, list](const Value& offers) {
        banner.setVisible(true);
        list.setData(offers);
    };
    EventProxy events(banner);
    events.addEventListener(EVENT_YUNYING_XBFZG_STATE, [show](const Value& event) { show(event["data"]); });
    events.addEventListener(EVENT_YUNYING_1353, [banner, show](const Value& event) {
        if (event["msg"]["id"] == kTalismanPage && eventOf(banner)) show(event["msg"]["list"]);
    });
    events.addEventListener(EVENT_DAY_UPDATE, [banner](const Value&) {
        banner.setVisible(false);
        lookUp(banner);
    });
    lookUp(banner);
}
