// What the guild's windows share: posts, the first notice and the places on the guild map.
#pragma once
#include "app/const/Const.h"
#include "app/manager/config/family.h"
#include "app/myutil/costs.h"
#include "app/net/state/guild_id.h"
#include "app/ui/window.h"

namespace Guild {

enum Post { Leader = 1, Deputy, Elder, Elite, Member };        // the first three are the officers
enum Currency { Coins = 1, Diamonds };                         // of a donation

inline constexpr char kWindow[] = "Panel_family_base";
inline constexpr char kMap[] = "m80201", kBossNpc[] = "N8020101", kBeastNpc[] = "N8020105", kFodderNpc[] = "N8020106";
inline constexpr char kFirstNotice[] = "1.每天积极做帮派任务哦，获取帮贡可以升帮派技能\n"
                                       "2.开服第3天/第6天仙域争霸有海量钻石奖励，大家记得踊跃参加";

inline Value ownId() { return net().getPlayerValue(Const::net_guild_id).str(); }
inline int ownPost() { return net().getPlayerValue(Const::net_guild_title).i(); }
inline double contribution() { return playerValue(Const::attr_family_gongxian); }
inline std::string postName(const Value& post) { return LangConst["familyTitle"][post.i()].str(); }
inline Value memberLimit(const Value& level) { return GameConfigManager::getGameFamilyByLv(level)["maxCount"]; }
inline const char* currencyName(const Value& currency) { return currency.i() == Diamonds ? "钻石" : "元宝"; }

inline int level() {
    Value level = net().getFamilyInfoByKey("lv");
    return level ? level.i() : 1;
}

// Only officers open the guild's plays; the others are told so.
inline bool mayOpenPlay() {
    if (ownPost() > Elder) net().showErrTxt("您没有权限开启");
    return ownPost() <= Elder;
}

// The rows of a table that its "index" orders, in a list of their own.
inline Value byIndex(const Value& table) {
    List rows;
    for (const Value& row : table.items()) rows.push(row);
    rows.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
    return rows;
}

}  // namespace Guild
