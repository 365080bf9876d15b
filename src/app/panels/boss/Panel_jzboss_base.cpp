// The boss hall: one tab for each family of bosses, and the drop records.
#include <algorithm>

#include "app/const/system_ids.h"
#include "app/editions.h"
#include "app/manager/config/boss.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

namespace {

// Hosts the tabs of the boss hall, picks the one that the opening arguments ask for, and keeps the
// red dots on the tab buttons up to date. kFamilies links a tab to its argument key and its dots,
// and serves both the choice in wishOf and the drawing in refreshFuLiRed. Its tab numbers are
// places in the constructor's page list, so the two must be changed together.
constexpr int kFieldTab = 1, kWelfareTab = 2, kHonourTab = 4;

struct Family {
    int tab;
    std::string key;                               // an argument with this field is for that tab; the first family wins
    std::vector<int> dots;                         // for checkFuLiBossRed
};
// The number is the place in the page list, counted from 1, and not the one in the button's name:
// Panel_ysboss_rare is tab 5 but sits on btn_6. Tab 1 needs no row because wishOf falls back to
// it; tab 8, the drop records, has neither a key nor dots here.
const Family kFamilies[]{
    {kWelfareTab, "fuli_tab", {1, 2, 3, 4}},
    {3, "cailiao_tab", {6, 7, 8, 11, 18}},
    {kHonourTab, "kuafu_tab", {9, 10, 12, 17}},
    {5, "yuansu_tab", {13, 14, 15, 16}},
    {6, "zhuanshi_tab", {22}},
    {7, "xingxiu_tab", {23}},
};

}  // namespace

class Panel_jzboss_base : public TabHost {
public:
    Panel_jzboss_base()
        : TabHost("UI_bossjz_base.csb",
                  {
                      {"btn_1", "Panel_fight_boss"},
                      {"btn_2", "Panel_flboss_rare"},
                      {"btn_3", "Panel_xyboss_rare"},
                      {.node = "btn_4", .page = "Panel_kfboss_rare", .system = SystemId::kHonourLevel},
                      {.node = "btn_6", .page = "Panel_ysboss_rare", .system = SystemId::kElements},
                      {.node = "btn_7", .page = "Panel_zhuanshi_boss_rare", .system = SystemId::kReincarnation},
                      {.node = "btn_8", .page = "Panel_xingxiu_boss_rare", .system = SystemId::kConstellation},
                      {"btn_5", "Panel_fight_drop"},
                  },
                  {.secondOpen = SecondOpen::Chooses, .hidesClosed = true}) {}

    void onOpen(const Value& args) override {
        on(EVENT_BOSS_FULI_COUNT, [this] { refreshFuLiRed(); });
        on(EVENT_ACTIVE_LOCAL_STATUS_REFRESH, [this](const Value& event) { onUpdateLocalStatus(event); });
        if (net().mLevel >= GameConfigManager::getGenRenLevel()) showPersonalDot();
        refreshFuLiRed();
        TabHost::onOpen(args);
    }

private:
    bool hasCome(int tab) const override {
        // While isTempForbidden holds, the welfare and honour tabs stay away whatever TabHost
        // says; in all other cases TabHost decides.
        return !(game::isTempForbidden() && (tab == kWelfareTab || tab == kHonourTab)) && TabHost::hasCome(tab);
    }

    Wish wishOf(const Value& args) const override {
        // The arguments are passed on whole, so the page can read its own tab from the same key:
        // kuafu_tab = 2 leads to tab 4, whose page has that key too. With none of the keys the
        // field tab opens.
        for (const Family& family : kFamilies)
            if (args[family.key]) return {family.tab, args};
        return {kFieldTab, args};
    }

    void refreshFuLiRed() const {
        auto isRed = [](int dot) { return RedNodeManager::checkFuLiBossRed(dot); };
        // One red dot in a family is enough to light its tab. showRed is also called with false,
        // so a dot that no longer applies goes out.
        for (const Family& family : kFamilies) RedNodeManager::showRed(tabNode(family.tab), std::ranges::any_of(family.dots, isRed));
    }

    void onUpdateLocalStatus(const Value& event) const {
        // The event also comes for other systems, which leave this dot alone.
        if (event["id"] == SystemId::kBosses) showPersonalDot();
    }

    void showPersonalDot() const { RedNodeManager::showRed(tabNode(kFieldTab), RedNodeManager::isForceShowRed(SystemId::kBosses)); }
};
PANEL(Panel_jzboss_base);
