// The pet window: a tab for each kind of pet that the player has access to.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/list_tab_host.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/window.h"

namespace {

constexpr char kElementPage[] = "Panel_pet_yuansu", kKunPage[] = "Panel_pet_kun", kCursePage[] = "Panel_zuzhou_huanwu";

}  // namespace

class Panel_pet_base : public ListTabHost {
public:
    Panel_pet_base() : ListTabHost({.layout = "uilayout/UI_pet_index.csb", .secondOpen = SecondOpen::ChoosesNamedTab}) {}

    void onOpen(const Value& args) override {
        ListTabHost::onOpen(args);
        RedNodeManager::checkPetMainPoint();
    }

private:
    std::vector<ListTab> listTabs() override {
        std::vector<ListTab> subPanels;
        auto add = [&](const char* page, const char* titleIcon, const char* title, bool open = true) {
            if (open) subPanels.push_back({.page = page, .title = title, .titlePicture = titleIcon});
        };
        add("Panel_pet", "titlePet.png", "宠物");
        add("Panel_pet_lingchong", "lingchong.png", "灵宠");
        add("Panel_pet_huanchong", "hc_title.png", "幻宠");
        add("Panel_pet_yishou", "yishou_title.png", "异兽", FunManager::isOpenById(SystemId::kBeasts));
        add(kElementPage, "title_yuansu.png", "宠物", net().checkIsActiveYuanSu());
        add(kKunPage, "pet_kun.png", "鲲吞", FunManager::isOpenById(SystemId::kKun));
        add(kCursePage, "zuzhouhuanwu_title_name.png", "咒刃", FunManager::isOpenById(SystemId::kCurseBlade));
        return subPanels;
    }

    // A tab is named after its page, so that its dot finds it wherever it stands.
    void drawTab(Node cell, const ListTab& tab) override {
        ListTabHost::drawTab(cell, tab);
        cell.setName("tab_" + tab.page);
        cell.get("img_ys").setVisible(tab.page == kElementPage);
    }

    bool hasDot(const ListTab& tab) override { return tab.page == kKunPage && RedNodeManager::isForceShowRed(SystemId::kKun); }

    bool allows(int tab) override {
        if (hasDot(tabAt(tab))) {
            RedNodeManager::updateForceRedStatus(SystemId::kKun);
            RedNodeManager::checkPetMainPoint();
        }
        return true;
    }

    // Openers count as if all tabs were there, which matters only for the last.
    Wish wishOf(const Value& args) const override {
        constexpr int kCurseTab = 7;
        Wish wish = ListTabHost::wishOf(args);
        if (wantedTab(args).i() == kCurseTab) wish.tab = std::max(1, findTab(kCursePage));
        if (args.isRecord()) {
            wish.pageArgs = args.copy();
            wish.pageArgs.remove("tab");
        }
        return wish;
    }
};
PANEL(Panel_pet_base, .plist = "ui/ui_pet");

RED_DOTS({"pet_HuanChong", "Panel_pet_base", "tab_Panel_pet_huanchong"},
         {"pet_yishou", "Panel_pet_base", "tab_Panel_pet_yishou"},
         {"petYS_Tab", "Panel_pet_base", "tab_Panel_pet_yuansu"},
         {"pet_kun", "Panel_pet_base", "tab_Panel_pet_kun"},
         {"pet_ZuZhouHuanWu", "Panel_pet_base", "tab_Panel_zuzhou_huanwu"});
