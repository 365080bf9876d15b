// The boss hall's artefact bosses, which drop what wings, weapons, treasures, beasts and swords grow by.
#include "app/const/system_ids.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/monsters.h"
#include "app/panels/boss/boss_maps.h"
#include "app/panels/boss/rare_boss_page.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace BossHall;
using namespace GameConfigManager;

// Adapts the common rare boss page to six tabs of artefact bosses. The beast and sword tabs also
// sell extra kills: each reply settles whether the button is offered, and buyKill puts the
// question and the request together for the tab of the moment. Limits and prices come from the
// configuration, and groups tied to a number of treasures, swords or beasts are checked against
// the player's own.
class Panel_xyboss_rare : public RareBossPage {
public:
    Panel_xyboss_rare()
        : RareBossPage({.key = "cailiao_tab",
                        .tabs = {{"灵宝BOSS", 8, {6}},
                                 {"玄兵BOSS", 9, {7}},
                                 {"神羽BOSS", 10, {8}},
                                 {"法宝BOSS", 12, {11}, SystemId::kMagicTreasure},
                                 {"异兽BOSS", 21, {19}, SystemId::kBeasts},
                                 {"飞剑BOSS", 20, {18}, SystemId::kFlyingSword}},
                        .background = "imgbg/bg_jizhanboss.jpg",
                        .showsTitle = true}) {}

    void onOpen(const Value&) override {
        widget.get("btn_add").onClick([this] { buyKill(); });
    }

private:
    // These are places in the constructor's tab list, counted from 1; moving a tab there means
    // changing them too.
    enum { kBeastTab = 5, kSwordTab };

    bool sellsKills() const { return boss_type == kBeastTab || boss_type == kSwordTab; }
    // Fit only for the two selling tabs: every tab but the beasts' reads the sword constants.
    // Callers must know first that the tab sells kills.
    Value constant(const char* name) const { return boss_type == kBeastTab ? getYiShouConst(name) : getFeijianConst(name); }

    bool mayBeAskedFor(int tab) const override { return hasCome(tab); }

    void onReply(const Value&) override {
        int bought = boss_type == kBeastTab ? net().mYishouBuyCount : net().mFeiJianBuyCount;
        // sellsKills stands first, so on the other tabs neither the constant nor the sword count
        // chosen above matters. The button goes once the kills bought equal bossMax.
        widget.get("btn_add").setVisible(sellsKills() && bought != constant("bossMax").i());
    }

    void setMonsterListItem(Node row, const RareBossEntry& entry) override {
        row.get<Text>("monter_name").set(getMonster(entry.monster_id)["name"]);
        showRefreshState(row.get<Text>("refresh_state"), entry.refresh_state == 1);
        showFollowBox(row.get<CheckBox>("btn_guanzhu"), entry);
    }

    void addConditions(ConditionRows& rows, const RareBossEntry& entry, int) const override {
        // The parameter holds one limit for each tab, counted from 1: from "3,3,3,2,1,1", the
        // beast tab reads the fifth value, 1. The 0 stands where other pages pass their limit on
        // joining.
        addCounters(rows, util::splitList(getGlobalPars("whogetcailiao").str(), ",")[boss_type].i(), 0);
        if (sellsKills()) rows.push_back({"每日免费击杀1次"});
        addHeadText(rows, entry.group);
        rows.push_back(dailyReset());
    }

    bool passesTest(const Value& group) const override {
        // checkPar is a number that the three counted kinds compare with what the player has
        // active; other kinds of test go to the base, which reads the group itself.
        int needed = group["checkPar"].i();
        switch (group["checkType"].i()) {
            case Const::checkFaBaoSize: return net().checkFaBaoActiveNums(needed);
            case Const::checkFeiJianSize: return net().checkFeiJianActiveNums(needed);
            case Const::checkYiShouSize: return net().checkYiShouActiveNums(needed);
            default: return RareBossPage::passesTest(group);
        }
    }

    void buyKill() {
        // The request is the same one that Panel_kfboss_rare sends with 1 for rebirth kills, so
        // these numbers are what tells the purchases apart.
        constexpr int kSwordKill = 2, kBeastKill = 3;
        bool ofBeast = boss_type == kBeastTab;
        const char* question = ofBeast ? "是否花费%s钻石购买1次异兽BOSS击杀次数？" : "是否花费%s钻石购买1次飞剑BOSS击杀次数？";
        // The price is the second value of bossPrice, taken from the beast or the sword constants
        // according to the tab.
        Value price = util::splitList(constant("bossPrice"))[2];
        offerKills(formatText(question, {price}), C_3286_IntIdMsg, {{"intValue", ofBeast ? kBeastKill : kSwordKill}});
    }
};
PANEL(Panel_xyboss_rare);
