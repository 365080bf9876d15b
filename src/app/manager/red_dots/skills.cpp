// The dots of the skill window, of the systems that rise by single steps, and of the wings.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/check_parts.h"

namespace RedNodeManager {

// Skills ---------------------------------------------------------------------------------------------------------

bool checkMainSkill() {
    // The six answers are joined with |=, so each node is drawn even when an earlier one is
    // already red; || would leave the later ones stale. mainSkill takes the sum and therefore
    // comes last.
    bool red = checkAddOrRemove("skill_upgrade", checkSkill());
    red |= checkAddOrRemove("zhiye_zhuanjing", checkZhuanJing());
    red |= checkAddOrRemove("lianji", checkLianJi());
    red |= checkAddOrRemove("xinghe", checkXingHe());
    red |= checkAddOrRemove("lunpan", checkLunPan());
    red |= checkAddOrRemove("shenji", checkShenJi());
    return checkAddOrRemove("mainSkill", red);
}

// This check and the five below only answer and draw nothing; their nodes are written by
// checkMainSkill. Calling one alone leaves the window's dots unchanged. The gate stands first, so
// the second question is put only when the gate lets it through.
bool checkSkill() { return isOpenById(SystemId::kSkills) && net().checkSkillUpGrade(); }
// The gate here goes by the node's key and not by a system id as in its neighbours.
bool checkZhuanJing() { return isForceNodeShowRed("zhiye_zhuanjing") && net().chkZhuanJingUpgrade(); }
bool checkLianJi() { return isOpenById(SystemId::kCombo) && net().chkLianJiSet(); }
bool checkXingHe() { return isOpenById(SystemId::kStarCore) && net().checkXingHeUpgrade(); }
bool checkLunPan() { return isOpenById(SystemId::kWheel) && net().checkLunPanLottery(); }
bool checkShenJi() { return isOpenById(SystemId::kDivineSkill) && net().checkShenJiUpgrade(); }

// Divine beasts, reincarnation, constellations, rare treasures ---------------------------------------------------

bool checkShenShou() { return isOpenById(SystemId::kDivineBeast) && net().checkShenShouSkillUpgrade(); }
bool checkZhuanshi() { return isOpenById(SystemId::kReincarnation) && net().checkZhuanShiUpgrade(); }
bool checkXingXiu() { return isOpenById(SystemId::kConstellation) && net().checkXingXiuUpgrade(); }

// The tab and its button get one and the same answer, as in the two checks below. A closed system
// answers false, and that is drawn too, so neither node keeps an old dot.
bool checkShenShouMain() { return drawAll({"shenshou", "mainShenShou"}, checkShenShou()); }
bool checkZhuanShiMain() { return drawAll({"zhuanshi", "mainZhuanShi"}, checkZhuanshi()); }
bool checkXingXiuMain() { return drawAll({"xingxiu", "mainXingXiu"}, checkXingXiu()); }
bool checkXszcSysRed() { return checkAddOrRemove("mainXszc", isOpenById(SystemId::kRareTreasures) && net().canRequireZhenBao()); }

// Wings ----------------------------------------------------------------------------------------------------------

bool checkMainWing() { return checkAddOrRemove("mainWing", checkWing() || checkWingSkill() || checkYuanSuWing()); }

// Runs all three checks whatever they answer. checkMainWing joins them with || and stops at the
// first red one, which serves the button but would leave the later tabs of an open window undrawn.
void checkWingPanel() {
    for (auto check : {checkWingSkill, checkWing, checkYuanSuWing}) check();
}

// Where the blessing runs out with time, the feathers must be enough to fill it; elsewhere one attempt will do.
static bool holdsFeathers(const Value& row, Key gainField, const Value& blessing) {
    constexpr char kFeather[] = "I2300001";
    double gain = row[gainField].num();
    // With a maximum of 100, a blessing of 40 and a gain of 20, three attempts are left; at 5
    // feathers each, 15 must be in the bag. The test of gain keeps a row with no gain from
    // dividing by zero and falls back to one attempt.
    double attempts = row["isShowTime"] && gain > 0 ? (row["zhuFuMax"].num() - blessing.num()) / gain : 1;
    // Without a row there is no next step, and the answer is false whatever the bag holds.
    return row && holds(kFeather, attempts * row["feeItemCount"].num());
}

bool checkWing() {
    const Value& wing = net().getWingInfo();
    // The getWingInfo given to stepFrom is the lookup by level, not the method of net() that
    // returned the player's wing. The two kinds of wing keep gain and blessing under different
    // names: zhufuUp and lucky here, upZhuFu and ysCloakexp for the element wing.
    bool canRise = isOpenById(SystemId::kWing) && holdsFeathers(stepFrom(wing["lv"].num(), getWingInfo), "zhufuUp", wing["lucky"]);
    return checkAddOrRemove("wingWing", canRise);
}

static bool elementWingCanRise() {
    const Value& wing = net().getWingInfo();
    double level = wing["ysCloaklv"].num();
    // At level 0 the wing is not raised but obtained, at the price of cloakItem; feathers count
    // only from level 1 on.
    if (level == 0) return holdsCost(getYuanSuConstByKey("cloakItem"));
    return holdsFeathers(stepFrom(level, getYuanSuWingInfo), "upZhuFu", wing["ysCloakexp"]);
}

bool checkYuanSuWing() { return checkAddOrRemove("wingYSWing", isOpenById(SystemId::kElementWing) && elementWingCanRise()); }
bool checkWingSkill() { return checkAddOrRemove("wingSkill", GuideManager::checkStrongWingSkill(true)); }

// Books of a skill that is at its top can be swapped, two for another.
bool checkWingSkillZhiHuan() {
    constexpr int kFirstSkill = 140004, kLastSkill = 140011, kBooks = 2;
    auto hasSpareBooks = [](int skill) {
        int level = net().getSkill(skill)["lv"].i();
        Value row = getSkill(skill, level);
        // The book is the one named in the cost of the skill's present level. With a maxLv of 10,
        // a skill at level 10 and two such books gives a dot; level 9 or a single book does not. A
        // skill without a row is passed over.
        return row && level >= row["maxLv"].num() && holds(row["lvUpCostPar"][1][1], kBooks);
    };
    // Asked before the skills are gone through, so a player who has no wing skills yet gets no dot
    // for books in the bag.
    bool hasSkills = GuideManager::bearsWingSkills() && GuideManager::haveWingSkillsCome();
    return checkAddOrRemove("bagZhiHuan", hasSkills && anyOf(kFirstSkill, kLastSkill, hasSpareBooks));
}

// When they are asked again --------------------------------------------------------------------------------------

static bool isComboPiece(const Value& row) { return bool(row["otherIndex"]); }

// A change of items runs the whole skill check without looking at which item it was. The lambda is
// there to drop the event's value, which checkMainSkill does not take.
static const Hearings hearings{
    {EVENT_ITEM_CHANGE, [](const Value&) { checkMainSkill(); }},
};
// checkMainSkill stands here six times, with the hints, tables and events of one part in each
// entry, and any of them runs all six parts. Only the first entry carries the switch. Both wings
// list the item that holdsFeathers counts, so a change of that id has to be made in all three
// places.
static const Watches watches{
    {.check = checkMainSkill,
     .hints = {"skill"},
     .costs = {&gameSkills},
     .events = {EVENT_LOGIN_INIT_RESP, EVENT_SKILL_CHANGE, EVENT_SKILL_EXP_CHANGE},
     .windows = {"Panel_skill_baseExt"},
     .behindSwitch = 11},
    {.check = checkMainSkill,
     .hints = {"zhiye_zhuanjing"},
     .funds = {attr_zhuanjing_num},
     .events = {EVENT_ZYZJ_ACTIVE_SYS, EVENT_ZYZJ_ACTIVE, EVENT_ZYZJ_UPGRADE, EVENT_ZYZJ_RESET}},
    {.check = checkMainSkill, .material = isComboPiece, .events = {EVENT_LZ_SET_SKILL, EVENT_LZ_ACTIVE_SYS}},
    {.check = checkMainSkill, .hints = {"xinghe"}, .costs = {&gameXingHe}, .events = {EVENT_XINGHE_UPGRADE}},
    {.check = checkMainSkill, .hints = {"lunpan"}, .costs = {&gameLunPanConst}, .events = {S_3391_XilianList}},
    {.check = checkMainSkill, .hints = {"shenji"}, .costs = {&gameShenJi}, .events = {S_3431_Int2IdMsg}},

    {.check = checkShenShouMain,
     .hints = {"shenshou"},
     .costs = {&gameShenShouSkill},
     .events = {EVENT_SHENSHOU_CHANGED},
     .windows = {"Panel_shenshou_base"},
     .behindSwitch = 25},
    {.check = checkZhuanShiMain,
     .hints = {"zhuanshi"},
     .costs = {&gameZhuanShi},
     .events = {EVENT_ZHUANSHI_SHENGJI},
     .windows = {"Panel_zhuanshi_base"},
     .behindSwitch = 28},
    {.check = checkXingXiuMain,
     .hints = {"xingxiu"},
     .costs = {&gameXingXiu},
     .events = {EVENT_XINGXIU_SHENGJI},
     .windows = {"Panel_xingxiu_base"},
     .behindSwitch = 29},
    {.check = checkXszcSysRed, .costs = {&gameZhenBao}, .events = {EVENT_XSZC_EQUIP_CHANGED}, .behindSwitch = 26},

    {.check = checkMainWing, .behindSwitch = 9},
    {.check = checkWingPanel, .windows = {"Panel_wing"}},
    {.check = checkWing, .items = {"I2300001"}, .events = {EVENT_WING_UP}, .within = {checkMainWing}},
    {.check = checkYuanSuWing,
     .hints = {"wing_ys"},
     .costs = {&gameYuanSuConst},
     .items = {"I2300001"},
     .events = {EVENT_WING_UP},
     .within = {checkMainWing}},
    {.check = checkWingSkill, .hints = {"wing_skill"}, .costs = {&gameSkills}, .events = {EVENT_DAY_UPDATE}, .within = {checkMainWing}},
    {.check = checkWingSkillZhiHuan, .costs = {&gameSkills}, .within = {checkBag}},
};

}  // namespace RedNodeManager
