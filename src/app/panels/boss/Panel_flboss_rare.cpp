// The boss hall's welfare bosses: equipment, fierce beasts, special rings and gems.
#include "app/manager/config/globals.h"
#include "app/panels/boss/boss_maps.h"
#include "app/panels/boss/rare_boss_page.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace BossHall;

// Adapts the common rare boss page to four tabs: the day on which each tab opens, what a reply
// changes, and the conditions listed for a boss. Opening days and kill limits come from global
// parameters that hold one value for each tab. A reply leaves its first-kill counts in
// firstKills_, where addConditions looks them up by the boss's position.
class Panel_flboss_rare : public RareBossPage {
public:
    Panel_flboss_rare()
        : RareBossPage({"fuli_tab", {{"装备BOSS", 4, {1}}, {"凶兽BOSS", 5, {2}}, {"特戒BOSS", 6, {3}}, {"洪荒BOSS", 7, {4}}}}) {}

    void onOpen(const Value&) override { MyUtil::showBinEffect(kEffect, widget.get("node_effect")); }

private:
    static constexpr int kEffect = 470341, kEquipmentTab = 1;

    // Values count from 1 like the tabs: from "1,3,5,7", tab 2 gets 3. Each list therefore needs a
    // value for every tab.
    static int parameterOf(Key name, int tab) { return util::splitList(GameConfigManager::getGlobalPars(name).str(), ",")[tab].i(); }

    bool hasCome(int tab) const override { return game::getSvrOpenDay() >= parameterOf("jzbossTab2", tab); }
    void onCountsChanged() override {}

    void onReply(const Value& reply) override {
        // The order matters, because position 1 reads equipbossF1, position 2 equipbossF2 and
        // position 3 equipbossF3.
        firstKills_ = List{reply["equipbossF1"].i(), reply["equipbossF2"].i(), reply["equipbossF3"].i()};
        // Equipment kills come back one by one; for them the server sends the wait in place of the participations.
        if (boss_type == kEquipmentTab) showRecovery(reply["canyuCount"].num() / 1000);
        else hideRecovery();
    }

    void onListShown() override { showGuideArrow(); }

    void setRightMessageInfo(RareBossEntry* entry, int position) override {
        // Choosing a boss ends the guide's arrow, so it is removed before the new entry is drawn.
        LayerManager::callPanel("Panel_guide", "removeArrowById", kArrow);
        RareBossPage::setRightMessageInfo(entry, position);
    }

    void addConditions(ConditionRows& rows, const RareBossEntry& entry, int position) const override {
        addCounters(rows, parameterOf("whoget", boss_type), parameterOf("whojoin", boss_type), "(可组队)");
        // The hint needs both a group with a free first kill and a count of 0 at this position;
        // after that kill it is no longer added.
        if (hasFreeFirstKill(entry.groupId()) && firstKills_[position] == 0) rows.push_back({"首次击杀不消耗次数"});
        if (entry.group["headText"]) rows.push_back({.title = entry.group["headText"].str(), .color = kOrange});
        // Left out for equipment, whose kills come back one by one and not with the daily reset.
        if (boss_type != kEquipmentTab) rows.push_back(dailyReset());
    }

    static bool hasFreeFirstKill(int group) { return group == 99 || group == 100 || group == 113; }

    Value firstKills_;                             // by position; 0: still to be made
};
PANEL(Panel_flboss_rare);
