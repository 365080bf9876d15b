// The boss hall's field bosses: by grade, by map, and the rare ones. The last two sub-tabs are switched off.
#include <cmath>

#include "app/const/system_ids.h"
#include "app/editions.h"
#include "app/manager/config/boss.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/closed_system.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"
#include "app/util.h"

// Turns the opening arguments into a sub-tab and arguments for its page, then lets the tab host
// show it. The grade and map pages open without a request of their own here; for later tabs
// fetchPage() asks the server first and shows the page from the reply, with the boss list added to
// its arguments.
class Panel_fight_boss : public TabHost {
public:
    Panel_fight_boss()
        : TabHost("UI_bossjz.csb",
                  {
                      {.node = "btn1_01", .page = "Panel_fight_message", .system = SystemId::kBosses},
                      {.node = "btn1_02", .page = "Panel_fight_map", .system = SystemId::kBosses},
                      {.node = "btn1_03", .page = "Panel_fight_rare", .system = SystemId::kBosses},
                      {.node = "btn1_05", .page = "Panel_fight_rare", .system = SystemId::kAscension},
                      {.node = "btn1_06", .page = "Panel_fight_geren", .system = SystemId::kBosses},
                  }) {}

    void onOpen(const Value& args) override {
        TabHost::onOpen(args);
        if (RedNodeManager::isForceShowRed(SystemId::kBosses) && net().mLevel >= GameConfigManager::getGenRenLevel())
            RedNodeManager::showRed(tabNode(kPersonal), true);
    }

private:
    enum { kGrades = 1, kMaps, kRare, kAscended, kPersonal };

    // The bound is the last tab on offer: 3 normally, 2 while game::isTempForbidden() holds. The
    // host's own conditions still apply below it.
    bool hasCome(int tab) const override { return tab <= (game::isTempForbidden() ? kMaps : kRare) && TabHost::hasCome(tab); }
    bool allows(int) override { return true; }

    // A grade beats the other wishes: grade 4 with tab 3 opens the first tab with bType 4,
    // replacing any bType given.
    Wish wishOf(const Value& args) const override {
        Value wish = args.isText() ? fromText(args) : args;
        Record pageArgs;
        if (wish["bType"]) pageArgs.set("bType", wish["bType"]);
        if (wish["grade"]) pageArgs.set("bType", wish["grade"]);
        if (wish["auto_monstr"]) pageArgs.set("autoMonster", wish["auto_monstr"]);
        return {corrected(wish["grade"] ? kGrades : wish["tab"].i()), pageArgs};
    }

    static Value fromText(const Value& text) {     // "2_3": sub-tab and type
        Value parts = util::splitList(text, "_");
        double tab = numberOf(parts[1].str(), NAN);
        double type = numberOf(parts[2].str(), NAN);
        // Both parts must be numbers. "2_3" gives tab 2 and type 3, while "2" or "2_x" gives an
        // empty wish.
        return std::isnan(tab) || std::isnan(type) ? Value() : Value{{"tab", tab}, {"bType", type}};
    }

    // Numbers out of range, and the rare tab while it is forbidden, fall back to the grades
    // silently. A tab within range that is not visible falls back too, but the player is told why
    // it is closed.
    int corrected(int tab) const {
        if (tab < kGrades || tab >= kPersonal || (tab >= kRare && game::isTempForbidden())) return kGrades;
        if (isTabVisible(tab)) return tab;
        tellWhyClosed(tabAt(tab).system);
        return kGrades;
    }

    // False means that nothing was requested; true means that showPage() follows with the reply.
    // The rare tab asks for type 1. A failed result shows no page, and a reply without a list
    // passes on an empty one.
    bool fetchPage(int tab, const Value& pageArgs) override {
        if (tab < kRare) return false;
        int type = tab == kRare ? 1 : 2;
        auto show = whileShown([this, tab, type, pageArgs](const Value& reply, int result) {
            if (result != 0) return;
            Value args = pageArgs ? pageArgs : Record{};
            args.set("bossInfo", reply["list"] ? reply["list"] : List{});
            if (tab == kPersonal) spendPersonalDot();
            else args.set("showType", type);
            showPage(args);
        });
        if (tab == kPersonal) net().sendPacketCallBack(C_3012_NULL, {}, show);
        else net().sendPacketCallBack(C_1016_IntIdMsg, {{"intValue", type}}, show);
        return true;
    }

    void spendPersonalDot() const {
        if (!RedNodeManager::needCheckSubStatus(SystemId::kBosses)) RedNodeManager::showRed(tabNode(kPersonal), false);
        RedNodeManager::updateForceRedStatus(SystemId::kBosses);
        net().dispatchEvent(EVENT_ACTIVE_LOCAL_STATUS_REFRESH, {{"id", SystemId::kBosses}});
    }
};
PANEL(Panel_fight_boss);
