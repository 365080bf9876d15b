// The settings window: tabs over pages that are panels of their own, and the two ways out of the game.
#include <array>

#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/game.h"
#include "app/manager/LayerManager.h"
#include "app/manager/PlatformManager.h"
#include "app/manager/PromptManager.h"
#include "app/net/NetClient.h"
#include "app/ui/Com_tab.h"

constexpr std::array kPages{"Panel_set_zhandou", "Panel_set_shiqu", "Panel_set_xitong", "Panel_set_xianshi", "Panel_set_hotkey", "Panel_set_shengwu"};

class Panel_set : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shezhi_base.csb");
        for (size_t i = 1; i <= kPages.size(); ++i) {
            Node tab = widget.get("btn_tab_" + std::to_string(i));
            tab.fields().set("normalImg", "tab.png");
            tab.fields().set("selectImg", "tab1.png");
            tab.fields().set("titleText", tab.get("txt_tab"));
            tabs_.push_back(tab);
        }
        Node hotKeys = tabs_[4], artefact = tabs_[5];
        if (!WINDOWS_APP) artefact.setY(hotKeys.setVisible(false).y());
        constexpr int kArtefactSlot = 13;
        artefact.setVisible(bool(net().getItemInfo(ItemConst::zhuanshengEquipIndex, kArtefactSlot)));

        constexpr float kMiddle = 266;
        if (PlatformManager::checkCanLogout() && game::checkCanChangeAccount()) return widget;
        widget.get("btn_baocun").setVisible(false);
        widget.get("btn_baocun_0").setX(kMiddle);
        return widget;
    }

    void onOpen(const Value& args) override {
        tab_ = Com_tab(tabs_, [this](int index) { return showPage(index); }, {.defaultIndex = args["tab"] ? args["tab"].i() : 1});
        widget.get("btn_baocun").onClick([] { PromptManager::showPrompt("是否确定重新登录游戏？", [] { game::ExitToLogout(); }); });
        widget.get("btn_baocun_0").onClick([] { PromptManager::showPrompt("是否确定返回角色选择界面？", [] { game::ExitToReSelect(); }); });
    }

    void preClose() override { closePages(); }

private:
    bool showPage(int index) {
        const char* page = kPages[static_cast<size_t>(index) - 1];
        if (!LayerManager::open(page)) return false;
        closePages(page);
        return true;
    }

    static void closePages(std::string_view except = "") {
        for (const char* page : kPages)
            if (page != except) LayerManager::close(page);
    }

    std::vector<Node> tabs_;
    Com_tab tab_;
};
PANEL(Panel_set, .noTop = true);
