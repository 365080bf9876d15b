// The forging window: what makes equipment stronger. Its tabs stand in two rows, one for the equipment, one for the elements.
#include <algorithm>

#include "app/manager/FunManager.h"
#include "app/ui/tab_host.h"
#include "app/ui/window.h"

class Panel_casting_base : public TabHost {
public:
    Panel_casting_base() : TabHost("UI_zhuzao_base.csb", {
        {"tab_1", "Panel_casting_strong", {}, "so_1039"}, {"tab_2", "Panel_casting_soul", {}, "so_1041"},
        {"tab_3", "Panel_casting_feisheng", {}, "so_1039_a"}, {"tab_4", "Panel_gem", {}, "so_1021"},
        {"tab_5", "Panel_kaiguang", {}, "so_1043"}, {"tab_6", "Panel_equip_fumo", {}, "so_1044"},
        {"tab_7", "Panel_casting_yuansu_feng", {}, "so_348"}, {"tab_8", "Panel_casting_yuansu_huo", {}, "so_348"},
        {"tab_9", "Panel_casting_yuansu_bing", {}, "so_348"}, {"tab_10", "Panel_casting_yuansu_lei", {}, "so_348"},
        {"tab_11", "panel_strong_zs", {}, "so_362_a"}, {"tab_12", "Panel_casting_yuansuronglian", {}, "so_348"},
        {"tab_13", "Panel_casting_liudao", {}, "so_1185"}, {"tab_14", "Panel_casting_liudaoronglian", {}, "so_1185"}}) {}

    void onOpen(const Value& args) override {
        bool complete = net().checkIsActiveYuanSu();
        widget.get("tab_yuansu").setVisible(complete);
        auto choose = [this](int tab) { return show(tab); };
        rows_[Equipment] = Com_tab(buttons(1, kEquipment), choose, {.defaultIndex = 0});
        rows_[Elements] = Com_tab(buttons(kEquipment + 1, tabCount()), [choose](int tab) { return choose(tab + kEquipment); }, {.defaultIndex = 0});
        left_ = Com_tab(widget.get("lay_btn"), [this](int row) { if (row - 1 != row_) showRow(row - 1), rows_[row_].setSelected(1); }, {.defaultIndex = 0});

        int tab = wishOf(args).tab;
        if (!args["tab"] && args["tab2"]) go(args["tab2"].i() + kEquipment);
        else go(tab <= kEquipment || complete ? tab : 1);
        on(EVENT_CHANGE_SELECTTABINDEX, [this](const Value& event) { if (event["tab"]) go(event["tab"].i()); });
    }

protected:
    bool hasCome(int tab) const override {
        const std::string& system = tabAt(tab).system;
        Value row = FunManager::getOpenByDataId(system);
        if (tab > kEquipment) return row && row["isOpen"];
        constexpr int kAscension = 3;
        return row["isOpen"] || (tab == kAscension ? FunManager::isOpenById(system) : TabHost::hasCome(tab));
    }

    bool allows(int tab) override {
        constexpr int kWind = 7, kLightning = 10, kLevel = 30;
        int element = tab - kWind + 1;
        if (tab <= kWind || tab > kLightning || net().getYuanSuLevelByIndex(element) >= kLevel) return TabHost::allows(tab);
        net().showErrTxt(formatText(LangConst["yuansu_fomu"][element].str(), {kLevel}));
        return false;
    }

private:
    enum Row { Equipment, Elements };
    static constexpr int kEquipment = 6;           // tabs of the first row

    void showRow(int row) {
        row_ = row;
        left_.setBright(row + 1);
        widget.get("lay_btn_1").setVisible(row == Equipment);
        widget.get("lay_btn_2").setVisible(row == Elements);
    }

    void go(int tab) {
        showRow(tab > kEquipment ? Elements : Equipment);
        rows_[row_].setSelected(row_ == Elements ? tab - kEquipment : tab);
    }

    Com_tab left_, rows_[2];
    int row_ = -1;
};
PANEL(Panel_casting_base);
