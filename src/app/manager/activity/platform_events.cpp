// What depends on the channel: its own events, and the pages of the game hall's membership.
#include "app/AppUtil.h"
#include "app/const/LangConst.h"
#include "app/manager/activity/state.h"
#include "app/manager/config/activity.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "core/format.h"

namespace ActiveManager {

namespace {

// Opens the channel's configured events and describes the membership pages. initPlatActive drops
// the events outside their period or above the player's recharge or VIP level, then gives the
// others a record and a button. It reads server time and player values, so both must be known
// before it runs. The page lists are built on request and keep no state.
bool runsNow(const Value& event) {
    // One missing bound is enough to make the event unlimited. Otherwise both ends count as inside
    // the period.
    if (!event["startTime"] || !event["endTime"]) return true;
    const double now = net().getServerTimeSecond();
    return AppUtil::localTime(event["startTime"]) <= now && now <= AppUtil::localTime(event["endTime"]);
}

// Both thresholds must be met, and equality is enough: recharge 100 and VIP 2 admit a player with
// exactly these.
bool qualifiesFor(const Value& event) {
    return event["recharge"].num() <= net().getRechargeRmb().num() && event["vip"].num() <= net().getPlayerValue(Const::net_vip).num();
}

Value hallPage(const char* panel, int type, const Value& title, const std::string& picture, const Value& titlePicture = {}) {
    return {{"panel", panel}, {"type", type}, {"title", title}, {"imgId", "activity_bg/kzhd/" + picture}, {"imgTitle", titlePicture}};
}

}  // namespace

void initPlatActive() {
    for (const Value& event : GameConfigManager::getGameTempActive().items()) {
        if (!runsNow(event) || !qualifiesFor(event)) continue;
        // The record is filed under hdId, while the button is triggered by the row's own id.
        // Passing true skips the search in the other configurations, so the row is attached here.
        createActive(event["hdId"], true).set("info", event);
        FunManager::triggerByPlatActive(event["id"]);
    }
}

Value getKZLZHDActiveData(int position) {
    Value pages = List{hallPage("Panel_kzvqhd_vqtq", 5, LangConst["txt_kzlz_title"], "vq_vqtq.jpg", "activity_bg/kzhd/vq_vqtq_title.jpg"),
                       hallPage("Panel_kzvqhd_xslb", 2, "新手礼包", "vq_xslb.jpg", "activity_bg/kzhd/vq_xslb_title.jpg"),
                       hallPage("Panel_kzvqhd_mrlb", 1, "每日礼包", "vq_mrlb.jpg", "activity_bg/kzhd/vq_mrlb_title.jpg"),
                       hallPage("Panel_kzvqhd_sjlb", 3, "升级礼包", "vq_sjlb.jpg", "activity_bg/kzhd/vq_mrlb_title.jpg"),
                       hallPage("Panel_kzvqhd_zsch", 4, "专属称号", "vq_zsch.jpg")};
    // Without a position the caller gets the complete list.
    return position ? pages[position] : pages;
}

Value getKZDTHDActiveData(int position) {
    // The first two pages share a panel, which has to tell them apart by type.
    Value pages = List{hallPage("Panel_kzdthd_xslb", 1, "新手礼包", "zstq.jpg", "dttq_img_4.png"),
                       hallPage("Panel_kzdthd_xslb", 2, "活跃礼包", "zstq.jpg", "dttq_img_3.png"),
                       hallPage("Panel_kzdthd_czlb", 4, "成长礼包", "czlb.jpg")};
    return position ? pages[position] : pages;
}

std::string getZuanInfoStr(const Value& member) {
    // Type 1 at 120 and 45 gives 1,120,45.
    return formatText("%d,%d,%d", {member["type"].i(), member["currentX"].i(), member["currentY"].i()});
}

std::string getZuanInfoStr() { return getZuanInfoStr(net().zuanInfo); }

std::string getKZLZUrl(int kind) {
    constexpr int kHomePage = 3;
    return kind == kHomePage ? PlatformManager::serviceAddress("memberHome") : PlatformManager::serviceAddress("member");
}

}  // namespace ActiveManager
