// The settings window: tabs over pages that are panels of their own, and the two ways out of the game.
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/editions.h"
#include "app/exits.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/net/NetClient.h"
#include "app/ui/hosts/tab_host.h"

class Panel_set : public TabHost {
public:
    Panel_set()
        : TabHost("UI_shezhi_base.csb",
                  {{"btn_tab_1", "Panel_set_zhandou"},
                   {"btn_tab_2", "Panel_set_shiqu"},
                   {"btn_tab_3", "Panel_set_xitong"},
                   {"btn_tab_4", "Panel_set_xianshi"},
                   {"btn_tab_5", "Panel_set_hotkey"},
                   {"btn_tab_6", "Panel_set_shengwu"}}) {}

    // TabHost::init has to run first: the buttons below are looked up in widget, which this class
    // does not load itself.
    Node init(const Value& args) override {
        TabHost::init(args);
        widget.get("btn_baocun").onClick([] { PromptManager::showPrompt("是否确定重新登录游戏？", [] { game::ExitToLogout(); }); });
        widget.get("btn_baocun_0").onClick([] { PromptManager::showPrompt("是否确定返回角色选择界面？", [] { game::ExitToReSelect(); }); });
        constexpr float kMiddle = 266;
        // Both checks must pass for the logout button to stay. If either fails, it is hidden and
        // the button for choosing another role moves to x = 266, so that no gap is left beside it.
        if (PlatformManager::checkCanLogout() && game::checkCanChangeAccount()) return widget;
        widget.get("btn_baocun").setVisible(false);
        widget.get("btn_baocun_0").setX(kMiddle);
        return widget;
    }

    void preClose() override { leavePage(); }      // a page keeps its settings as it closes, at a logout too

protected:
    // Tab numbers are those in the btn_tab_ names, so the constants must follow the table in the
    // constructor. Tab 5 depends on the build alone; tab 6 needs an item in slot 13 of the
    // zhuanshengEquipIndex bag; the others are there without a condition.
    bool hasCome(int tab) const override {
        constexpr int kHotKeys = 5, kArtefact = 6, kArtefactSlot = 13;
        if (tab == kHotKeys) return WINDOWS_APP;
        return tab != kArtefact || net().getItemInfo(ItemConst::zhuanshengEquipIndex, kArtefactSlot);
    }
};
PANEL(Panel_set, .noTop = true);
