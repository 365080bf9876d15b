// The forging window: what makes equipment stronger. Its tabs stand in two rows, one for the equipment, one for the elements.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/forge/element_level.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

// Hosts fourteen pages under two rows of tabs and decides which may be opened. An opening request
// goes through wishOf(), which turns the arguments into a tab; hasCome() and allows() then judge
// tabs, and onTabShown() brings the row buttons in line with the tab shown. Clicks on a row and
// the event that selects a tab both end in choose(), so the same rules hold for them.
class Panel_casting_base : public TabHost {
public:
    Panel_casting_base()
        : TabHost("UI_zhuzao_base.csb",
                  {
                      {"tab_1", "Panel_casting_strong", {}, SystemId::kStrengthening},
                      {"tab_2", "Panel_casting_soul", {}, SystemId::kSoulInfusion},
                      {"tab_3", "Panel_casting_feisheng", {}, SystemId::kAscensionStrengthening},
                      {"tab_4", "Panel_gem", {}, SystemId::kGems},
                      {"tab_5", "Panel_kaiguang", {}, SystemId::kConsecration},
                      {"tab_6", "Panel_equip_fumo", {}, SystemId::kEnchanting},
                      {"tab_7", "Panel_casting_yuansu_feng", {}, SystemId::kElements},
                      {"tab_8", "Panel_casting_yuansu_huo", {}, SystemId::kElements},
                      {"tab_9", "Panel_casting_yuansu_bing", {}, SystemId::kElements},
                      {"tab_10", "Panel_casting_yuansu_lei", {}, SystemId::kElements},
                      {"tab_11", "panel_strong_zs", {}, SystemId::kRebirthGear},
                      {"tab_12", "Panel_casting_yuansuronglian", {}, SystemId::kElements},
                      {"tab_13", "Panel_casting_liudao", {}, SystemId::kSixPaths},
                      {"tab_14", "Panel_casting_liudaoronglian", {}, SystemId::kSixPaths},
                  }) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        // The button of the second row appears only once the elements are active.
        widget.get("tab_yuansu").setVisible(net().checkIsActiveYuanSu());
        rows_ = Com_tab(widget.get("lay_btn"), [this](int row) { return selectRow(row); }, {.defaultIndex = 0});
        on(EVENT_CHANGE_SELECTTABINDEX, [this](const Value& event) { handleChangeSelectTab(event["tab"]); });
        return widget;
    }

protected:
    // "tab2" alone counts within the row of the elements, and leads there even before their chapter is complete.
    Wish wishOf(const Value& args) const override {
        // "tab2" counts from 1, so 1 gives 7 - 1 + 1 = 7, wind, and 4 gives 10, thunder. This
        // returns ahead of the check below, which is what lets it through early.
        if (!args["tab"] && args["tab2"]) return {kWind - 1 + args["tab2"].i()};
        Wish wish = TabHost::wishOf(args);
        // A wish for the second row before the elements are active is dropped for an empty one.
        return rowOf(wish.tab) == kElementRow && !net().checkIsActiveYuanSu() ? Wish{} : wish;
    }

    bool hasCome(int tab) const override {
        constexpr int kByDay = 7;
        const std::string& system = tabAt(tab).system;
        // The order of the checks matters: an open system settles it for every tab, a closed one
        // rules out the whole second row, and only then do the ascension tab and the general rule
        // get their say.
        Value row = FunManager::getOpenByDataId(system);
        if (row["isOpen"]) return true;
        if (rowOf(tab) == kElementRow) return false;
        // Ascension is handled apart unless it opens by day; in that case the general rule below
        // applies.
        if (tab == kAscension && row["mode"] != kByDay) return FunManager::isOpenById(system, true);
        return TabHost::hasCome(tab);
    }

    // Wind can be looked at from the start.
    bool allows(int tab) override {
        // Tabs 8, 9 and 10 are checked as elements 2, 3 and 4. Wind, 7, falls outside the range,
        // and so do the tabs after thunder.
        if (tab > kWind && tab <= kThunder && !checkElementLevel(tab - kWind + 1)) return false;
        return TabHost::allows(tab);
    }

    void onTabShown(int tab) override {
        // A tab can also be reached without a click on its row, so the bright button is set from
        // the tab.
        rows_.setBright(rowOf(tab));
        widget.get("lay_btn_1").setVisible(rowOf(tab) == kEquipmentRow);
        widget.get("lay_btn_2").setVisible(rowOf(tab) == kElementRow);
    }

private:
    static constexpr int kEquipmentRow = 1, kElementRow = 2;
    // These are places in the constructor's list, counted from 1. Moving or inserting a tab there
    // means changing them here.
    static constexpr int kAscension = 3, kWind = 7, kThunder = 10;     // tabs

    // The second row holds more than the four elements: rebirth gear, both smelting pages and the
    // six paths, 11 to 14, belong to it too.
    static int rowOf(int tab) { return tab < kWind ? kEquipmentRow : kElementRow; }

    // A row begins with its first tab. Answers whether it shows now.
    bool selectRow(int row) {
        // A click on the row already shown keeps its present tab instead of jumping back to the
        // first.
        if (row != rowOf(shownTab())) choose(row == kElementRow ? kWind : 1);
        // Asked anew because choose() may be refused; the row then reports false.
        return row == rowOf(shownTab());
    }

    void handleChangeSelectTab(const Value& tab) {
        if (!tab) return;
        // Coming from tab 2, a wish for 9 first selects 7 and then 9. Within one row the first
        // step does nothing.
        selectRow(rowOf(tab.i()));
        choose(tab.i());
    }

    Com_tab rows_;
};
PANEL(Panel_casting_base);

// The first two dots sit on the row buttons, the others on the tabs, whose node names must match
// those given to the constructor.
RED_DOTS({"zhuzaoZZ", "Panel_casting_base", "tab_zhuangbei"},
         {"zhuzaoYS", "Panel_casting_base", "tab_yuansu"},
         {"zhuzaoQH", "Panel_casting_base", "tab_1"},
         {"zhuzaoZL", "Panel_casting_base", "tab_2"},
         {"zhuzaoFSQH", "Panel_casting_base", "tab_3"},
         {"zhuzaoGem", "Panel_casting_base", "tab_4"},
         {"zhuzaoKG", "Panel_casting_base", "tab_5"},
         {"zhuzaoFM", "Panel_casting_base", "tab_6"},
         {"zhuzaoYSFeng", "Panel_casting_base", "tab_7"},
         {"zhuzaoYSHuo", "Panel_casting_base", "tab_8"},
         {"zhuzaoYSBing", "Panel_casting_base", "tab_9"},
         {"zhuzaoYSLei", "Panel_casting_base", "tab_10"},
         {"zhuzaoZS", "Panel_casting_base", "tab_11"},
         {"zhuzaoYSRongLian", "Panel_casting_base", "tab_12"},
         {"zhuzaoLiuDaoQH", "Panel_casting_base", "tab_13"},
         {"zhuzaoLiuDaoRL", "Panel_casting_base", "tab_14"});
