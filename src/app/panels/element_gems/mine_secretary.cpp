/*
 * Fills the secretary's view in separate steps: describe() writes what follows from the
 * configuration row, showState() switches nodes by the activation status, and remainingTime()
 * returns a line of text for its caller to place. The last two read the status from net() on each
 * call and keep nothing, so they have to be called again when it changes.
 */
#include "app/panels/element_gems/mine_secretary.h"

#include "app/AppUtil.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/levels.h"
#include "app/manager/guide/element_gems.h"
#include "app/myutil/colored.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"
#include "core/durations.h"

using namespace GameConfigManager;

namespace MineSecretary {

void describe(Node view) {
    const Value row = getGameYuanSuMineMiShu();
    MyUtil::downAndLoadTexture(view.get("img_bg"), "imgbg/bg_ys_bsms.jpg", true);
    MyUtil::bindHelp(view.get("btn_desc"), "ys_mishu");
    showModel(view.get("node_mode"), row["resId"], "emblem:pink person -", {.offset = {-8, 40}});
    const Text condition = view.get<Text>("txt_tips").set(formatText(LangConst("yuansu_gem_mishu_active"), {row["recharge"]}));
    condition.setColor(metTint(GuideManager::hasRechargedForMiShu()));
    view.get<UIRichText>("txt_desc").setString(LangConst("yuansu_gem_mishu_desc1"));
    view.get<UIRichText>("txt_desc_1").setString(LangConst("yuansu_gem_mishu_desc"));
    if (!row["magicId"]) return;
    // index counts from 1, as the lists in a Value do, so magicPar must run parallel to magicId.
    Com_listView(view.get("list"), row["magicId"], [row](Node cell, const Value& key, int index) {
        const Value attribute = getMagicCfg(key);
        const Value values = row["magicPar"][index];
        // A percentage is configured as a fraction: 0.125 becomes 12.50%.
        const std::string value = attribute["isPercent"] == 1 ? formatText("%.2f%%", {values[1].num() * 100})
                                                              : MyUtil::getMagicValueTxt(key, values);
        cell.get<Text>("txt_name").set(attribute["name"].str() + ":    ");
        cell.get<Text>("txt_value").set("    " + value);
    });
}

void showState(Node view) {
    const bool isActive = net().mGemMishuStatus != 0;
    for (const char* node : {"btn_active", "txt_tips", "img_tips"}) view.get(node).setVisible(!isActive);
    view.get("img_active").setVisible(isActive);
}

// Sunday is day 7, so the whole days left are 7 - weekday: Wednesday at 18:30 gives 4 days and
// 19800 / 3600 = 5 hours. On Sunday no whole day is left, and the time to midnight is formatted
// alone.
static std::string untilSundayEnds() {
    constexpr int kSunday = 7;
    const double now = net().getServerTimeSecond();
    const int weekday = AppUtil::getWeek(now);
    const int untilMidnight = AppUtil::getZeroDownTime(now);
    if (weekday == kSunday) return AppUtil::formatTimer(untilMidnight, AppUtil::kLargestUnit);
    return formatText("%d天%02d时", {kSunday - weekday, untilMidnight / kHourSeconds});
}

std::string remainingTime() {
    const bool isActive = net().mGemMishuStatus != 0;
    return formatText("剩余:<font color='%s'>%s</font>", {metColor(isActive), isActive ? untilSundayEnds() : "未激活"});
}

}  // namespace MineSecretary
