/*
 * Checks whether the player may enter a map and words each condition for the screen.
 * getMapJoinConditions reads two lists from the map's row, the codes of the conditions and their
 * parameters, which belong together by position. For each code it finds the entry in kKinds, calls
 * its check and adds the outcome to the result. The checks only read the player's state and the
 * configuration, so their order matters only for the order of the entries.
 * JoinConditions::obstacle then picks the first unmet entry as the message.
 */
#include "app/myutil/map_conditions.h"

#include <algorithm>
#include <string>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/const/elements.h"
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/treasures.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/format.h"

using namespace Const;

namespace MyUtil {

namespace {

struct Condition {
    // Counts for the whole result even when the text is empty and no entry is made.
    bool met;
    // The second text is given by level, fairyRank and vip; entryOf leaves its field out for the
    // others.
    Value text, text1 = {};                        // without a text it does not show
};

std::string nameIn(const Value& row, Key field = "name") { return row[field].str(); }

struct Pair { std::string first, second; };        // "5,100"
Pair fieldsOf(const Value& par) {
    auto fields = util::split(par.str(), ",");
    // Makes sure that both fields exist: "5" gives "5" and "", and anything behind a second comma
    // is cut off.
    fields.resize(2);
    return {fields[0], fields[1]};
}

// Of the character ----------------------------------------------------------------------------------------------

Condition level(const Value& par) {
    return {playerValue(net_level) >= par.num(), LangConst("dengjidabiao", par), LangConst("dengjijiesuo", par)};
}

Condition fairyRank(const Value& par) {
    bool met = playerValue(attr_Fairy) >= par.num();
    Value rank = GameConfigManager::getFairyCfg(par);
    // A rank without a row has no name to show, so the condition can fail without an entry.
    // Callers must therefore look at met as well as at obstacle().
    if (!rank) return {met, {}};
    return {met, LangConst("xianbandabiao", rank["name"]), LangConst("xianbanjiesuo", rank["name"])};
}

Condition vip(const Value& par) { return {playerValue(net_vip) >= par.num(), LangConst("svipBoss"), LangConst("svipBoss")}; }

Condition vipOrRecharge(const Value& par) {
    auto [vipLevel, amount] = fieldsOf(par);
    // Either one is enough: with "5,100", VIP 3 passes if today's recharge is 100 or more.
    return {playerValue(net_vip) >= numberOf(vipLevel) || net().getTodayRecharge().num() >= numberOf(amount), LangConst("svipBoss")};
}

Condition treasureHunts(const Value& par) { return {playerValue(attr_LotteryWeekCount) >= par.num(), LangConst("xunbaoBoss", par)}; }

Condition primordialSpirit(const Value& par) {
    return {playerValue(net_yuanshen_lv) >= par.num(),
            LangConst("yuanshenBoss", nameIn(GameConfigManager::getGameYuanshenUpLvByLv(par), "dengJie"))};
}

Condition moneyTreeRank(const Value& par) {        // "4,10", or one rank
    double rank = playerValue(attr_yaoqianshu_rank);
    auto [first, last] = fieldsOf(par);
    // A text is a range with both ends included: for "4,10" rank 4 and rank 10 pass and 11 fails.
    // A number must be the rank itself.
    bool met = par.isText() ? rank >= numberOf(first) && rank <= numberOf(last) : par == rank;
    return {met, LangConst("yaoqianshu", par)};
}

// Rank 3 fails and 4 passes.
Condition outsideMoneyTreeRanks(const Value&) { return {playerValue(attr_yaoqianshu_rank) > 3, LangConst("yaoqianshu2")}; }

// The text names one less than the stored value: a parameter of 3 asks for an attribute of 3 and
// reads "转生达到2转".
Condition rebirth(const Value& par) { return {playerValue(attr_zhuansheng_lv) >= par.num(), formatText("转生达到%d转", {par.num() - 1})}; }
Condition ascension(const Value& par) { return {playerValue(attr_feisheng) >= par.num(), formatText("飞升达到%d阶", {par})}; }
Condition honour(const Value& par) {
    return {playerValue(attr_rongyu_lv) >= par.num(), par.num() == 1 ? "激活荣誉系统" : formatText("荣誉系统达到%d阶", {par})};
}

Condition reincarnation(const Value& par) {
    // The character's level is the index of a row, and that row's type is what gets compared.
    // Level 0 is judged by row 1, so that a row is always asked for with an index of at least 1.
    Value row = GameConfigManager::getGameZhuanShiByIndex(std::max(net().mZhuanShiLv, 1));
    return {row["type"].num() >= par.num(),
            formatText("转世达到%s", {nameIn(GameConfigManager::getGameZhuanShiByType(par.num()), "nameExt")})};
}

Condition constellation(const Value& par) {
    Value row = GameConfigManager::getGameXingXiuByIndex(std::max(net().mXingXiuLv, 1));
    return {row["index"].num() >= par.num(), formatText("星宿达到%s", {nameIn(GameConfigManager::getGameXingXiuByType(par.num()))})};
}

Condition constellationStages(const Value& par) { return {playerValue(attr_xingxiu_fuben_cnt) >= par.num(), "请通关上一副本"}; }

// Of what it has ------------------------------------------------------------------------------------------------

Condition item(const Value& par) {
    auto [id, needed] = fieldsOf(par);
    int held = net().getItemCountById({}, id);
    // The text shows the progress: for "I1,5" with 3 held it ends in "3/5", and the condition is
    // not met.
    return {held >= numberOf(needed), ItemConst::getItemName(id) + std::to_string(held) + "/" + needed};
}

Condition worn(const Value& par, const std::string& texts) {
    auto fields = util::split(par.str(), ",");
    // The third field ends the key of the text: "a,b,3" with "reachJieling" gives "reachJieling3".
    // The resize keeps that field readable when the parameter is shorter.
    fields.resize(3);
    // Here checkPutOnEquip is the function, which gets the whole parameter. It hides the code of
    // the same name, so the table below has to write Const:: before that one.
    return {checkPutOnEquip(par.str()), LangConst(texts + fields[2])};
}
Condition wornRings(const Value& par) { return worn(par, "reachJieling"); }
Condition wornSpiritSet(const Value& par) { return worn(par, "yuanshen"); }

Condition holyArtefact(const Value& par) {         // "element,tier"
    double tier = numberOf(fieldsOf(par).second);
    // The rows of the tier are needed for their type2, which tells which kinds of piece count.
    Value rows = GameConfigManager::getEquipByTypeLv(EquipType::kHolyArtefact, tier);
    bool met = false;
    for (const auto& [slot, piece] : net().getBagItemInfo(ItemConst::shengqiEquipIndex).fields()) {
        Value row = GameConfigManager::getItemInfo(piece["id"]);
        // A piece of a higher tier is good enough as well, as long as its kind matches below.
        if (row["level"].num() < tier) continue;
        // One matching piece is enough, and met stays true once it has been found.
        for (const Value& wanted : rows.items()) met = met || row["type2"] == wanted["type2"];
    }
    return {met, formatText("穿戴%d阶圣器进入", {tier})};
}

Condition treasureKind(const Value& par) {
    return {net().checkFaBaoIsActive(par.num()), "激活法宝" + nameIn(GameConfigManager::getFaBaoByTypeAndLv(par, 1))};
}
Condition treasureCount(const Value& par) { return {net().checkFaBaoActiveNums(par.i()), "激活法宝"}; }
Condition spiritTreasure(const Value& par) { return {playerValue(attr_LingBaoLv) >= par.num(), "激活灵宝"}; }
Condition darkWeapon(const Value& par) { return {playerValue(attr_XuanBingLv) >= par.num(), "激活玄兵"}; }

Condition wing(const Value& par) {
    // The level alone does not do: the wing system must also be open, even when the parameter is
    // 0.
    bool met = net().getWingInfo()["lv"].num() >= par.num() && FunManager::isOpenById(SystemId::kWing);
    // A parameter of 0 asks only for having the wing, so the text speaks of activating it instead
    // of naming a stage.
    return {met, par.num() == 0 ? "激活翅膀" : formatText("翅膀达到%s", {nameIn(GameConfigManager::getWingInfo(par))})};
}

Condition elementChapter(const Value&) { return {net().checkIsActiveYuanSu(), "领悟元素法体"}; }

Condition element(const Value& par) {
    // One element at the level is enough; the levels are not added up.
    bool met = anyOf(1, Elements::kCount, [&](int i) { return net().getYuanSuLevelByIndex(i) >= par.num(); });
    return {met, formatText("任意元素达到%d级", {par})};
}

Condition elementPower(const Value& par) {
    // Like element, but with the levels that MainRole keeps for the elements' powers.
    bool met = anyOf(1, Elements::kCount, [&](int i) { return MainRole::ys_st_levels[i] >= par.num(); });
    return {met, formatText("任意元素神通达%d级", {par})};
}

// ---------------------------------------------------------------------------------------------------------------

struct Kind {
    // The value by which a map's row names the condition. The search takes the first match, so a
    // second entry with the same code would never be reached; one check may serve several codes,
    // as wing does.
    int code;
    Condition (*check)(const Value& par);
    bool named = false;                            // its entry tells the kind
};
// clang-format off
constexpr Kind kKinds[]{
    {checkLv, level}, {checkZhuanShengLv, fairyRank}, {checkVipLv, vip}, {checkVipLvOrRmb, vipOrRecharge}, {checkLotteryCount, treasureHunts},
    {checkYuanShenLv, primordialSpirit}, {checkItem, item}, {checkYaoQianShuRank1, moneyTreeRank}, {checkYaoQianShuRank2, outsideMoneyTreeRanks},
    {Const::checkPutOnEquip, wornRings}, {checkPutOnEquip2, wornSpiritSet}, {checkPutOnEquip3, wornSpiritSet}, {CheckSQLv, holyArtefact},
    {checkFaBaoType, treasureKind, true}, {checkFaBaoSize, treasureCount, true}, {checkHuFu, spiritTreasure, true}, {checkXunBing, darkWeapon, true},
    {checkRuShengLv, honour, true}, {checkCloak, wing, true}, {checkCloakLv, wing, true}, {checkFeiShengLv, ascension, true},
    {checkYuanSuPZ, elementChapter, true}, {checkYuanSuLv, element, true}, {checkYuanSuShenTongLv, elementPower, true},
    {checkZhuanShengRealLv, rebirth, true}, {checkZhuanShiLv, reincarnation, true}, {checkXingXiuLv, constellation, true},
    {checkXingXiuPassCount, constellationStages, true}};
// clang-format on

Value entryOf(const Kind& kind, const Condition& condition, const Value& par) {
    Record entry{{"state", condition.met}, {"text", condition.text}};
    if (condition.text1) entry.set("text1", condition.text1);
    if (kind.named) entry.set("checkType", kind.code);
    // Entries for the level also carry the required level itself and their code, under "bType" and
    // not "checkType".
    if (kind.code == checkLv) {
        entry.set("par", par);
        entry.set("bType", checkLv);
    }
    return entry;
}

}  // namespace

std::string JoinConditions::obstacle() const {
    for (const Value& entry : entries.items())
        if (!entry["state"]) return entry["text"].str();
    // An empty answer does not prove that all is met, as a failed condition without a text has no
    // entry.
    return "";
}

JoinConditions getMapJoinConditions(const Value& mapId) {
    JoinConditions result;
    Value row = GameConfigManager::getMapPublic(mapId);
    Value kinds = row["conditionMagicList"];
    Value pars = row["conditionMagicPars"];
    // Lists count from 1, and the parameter at i belongs to the code at i.
    for (int i = 1; i <= static_cast<int>(kinds.size()); ++i) {
        int code = kinds[i] == "checkXingXiuPassCount" ? checkXingXiuPassCount : kinds[i].i();     // the table has this one by name
        auto kind = std::ranges::find(kKinds, code, &Kind::code);
        // A code that the table does not know is passed over: it neither bars the way nor shows.
        if (kind == std::end(kKinds)) continue;
        Condition condition = kind->check(pars[i]);
        // One failure settles the result, but the loop goes on so that the remaining conditions
        // get their entries too. With level 80 reached and 3 of 5 items held, met is false, there
        // are two entries, and obstacle() gives the text of the item.
        result.met = result.met && condition.met;
        if (condition.text) result.entries.push(entryOf(*kind, condition, pars[i]));
    }
    return result;
}

}  // namespace MyUtil
