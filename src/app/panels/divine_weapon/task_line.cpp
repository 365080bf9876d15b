/*
 * Builds the rich text of one forging task from its configuration row and the task that the player
 * holds. Most kinds give a name with a count and a target, both chosen by progressOf, which
 * replaces the server's count for kinds that are read from the bags. The ring set has a text of
 * its own, with one line for each group. A finished task shows its full target, whatever can be
 * counted at that moment.
 */
#include "app/panels/divine_weapon/task_line.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/items.h"
#include "app/myutil/colored.h"
#include "app/net/NetClient.h"
#include "app/util.h"

namespace {

constexpr int kRingGroups = 3, kRings = 5, kGuardPieces = 12;

struct Progress {
    double count = 0, most = 0;
};

int wornRingsOf(const Value& subTypes) {
    const std::vector<std::string> wanted = util::split(subTypes.str(), "#");
    int count = 0;
    for (const auto& [slot, ring] : net().getBagItemInfo(ItemConst::reJieIndex).fields())
        count += std::ranges::count(wanted, GameConfigManager::getItemInfo(ring["id"])["type2"].str()) > 0;
    return count;
}

int getWearJieLingCountByType(int group) {
    int count = 0;
    // Each group has five slots in a row: group 2 covers slots 5 to 9.
    for (int slot = (group - 1) * kRings; slot < group * kRings; ++slot) count += bool(net().getItemInfo(ItemConst::reJieIndex, slot));
    return count;
}

Progress progressOf(const Value& row, double count) {
    const Value kind = row["conditions"], par = row["conditionsPar"];
    // Lists in a Value count from 1, so the index size() is the last entry.
    const double last = par[par.size()].num();
    if (kind == "f_KillLvAllBoss" || kind == "f_ShenTongLv" || kind == "f_YuanshenDengJie") return {count, par[1].num()};
    if (kind == "f_Equip") return {count, par[2].num()};
    if (kind == "f_TaoZhuangEquip" || kind == "f_KillBossAnyMonster") return {count, 1};
    if (kind == "f_RingPutOnEquip") return {static_cast<double>(wornRingsOf(par[2])), kRings};
    if (kind == "f_EquipShouHuTao") return {static_cast<double>(net().getBagItemNumByType(ItemConst::guardIndex)), kGuardPieces};
    // Both sides move up by one: a count of 2 with a last parameter of 4 shows as 3/5.
    if (kind == "f_CloakLv") return {count + 1, last + 1};     // the server counts the wing's grades from 0
    return {count, last};
}

std::string ringSetText(bool isLink, bool isFinished) {
    std::string text;
    for (int group = 1; group <= kRingGroups; ++group) {
        // A finished set shows 5/5 for each group without looking at the slots, as the rings may
        // have been taken off since.
        const int count = isFinished ? kRings : getWearJieLingCountByType(group);
        const std::string name = LangConst["shenbing_ring_" + std::to_string(group)].str();
        text += (isLink ? "<u>" + name + "</u>" : name) +
                formatText("<font color='%s'>(%d/5)</font><br/>", {metColor(count >= kRings), count});
    }
    return text;
}

}  // namespace

std::string forgingTaskText(const Value& row) {
    const Value task = TaskControl::getTaskById(row["id"]);
    const bool isFinished = !task || task["status"] == Const::TASK_STATE_COMPLETE || task["status"] == Const::TASK_STATE_PASSED;
    const bool isLink = bool(row["desc"]);
    if (row["conditions"] == "f_EquipJieLingTao") return ringSetText(isLink, isFinished);
    const auto [count, most] = progressOf(row, task["count"][1].num());
    // A task that is no longer held has no count to show, so the target stands in for it: 5/5 for
    // a target of 5.
    return formatText(isLink ? "<u>%s</u><font color='%s'>(%d/%d)</font>" : "%s<font color='%s'>(%d/%d)</font>",
                      {row["name"].str() + "<br/>", metColor(isFinished), isFinished ? most : count, most});
}
