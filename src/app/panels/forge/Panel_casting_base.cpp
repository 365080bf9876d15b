// The forging window: what makes equipment stronger. Its tabs stand in two rows, one for the equipment, one for the elements.
#include <algorithm>

#include "app/manager/FunManager.h"
#include "app/manager/RedNodeManager.h"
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
        rows_[Equipment] = Com_tab(buttons(1, kEquipment), [this](int tab) { return show(tab); }, {.defaultIndex = 0});
        rows_[Elements] = Com_tab(buttons(kEquipment + 1, tabCount()), [this](int tab) { return show(tab + kEquipment); }, {.defaultIndex = 0});
        left_ = Com_tab(widget.get("lay_btn"), [this](int row) { if (row - 1 != row_) showRow(row - 1), rows_[row_].setSelected(1); }, {.defaultIndex = 0});

        int tab = wishOf(args).tab;
        if (!args["tab"] && args["tab2"]) tab = args["tab2"].i() + kEquipment;
        else if (tab > kEquipment && !complete) tab = 1;
        choose(tab);
        if (!shownTab()) choose(1);                // refused
        on(EVENT_CHANGE_SELECTTABINDEX, [this](const Value& event) { if (event["tab"]) choose(event["tab"].i()); });
    }

    void choose(int tab, const Value& = {}) override {
        showRow(tab > kEquipment ? Elements : Equipment);
        rows_[row_].setSelected(row_ == Elements ? tab - kEquipment : tab);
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

    Com_tab left_, rows_[2];
    int row_ = -1;
};
PANEL(Panel_casting_base);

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
