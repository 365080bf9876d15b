// The character window: the player's own figure, and the ways to raise it, each behind its tab.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/closed_system.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

// Gives TabHost the nine tabs, each with its button, panel, title picture and system, and changes
// only how a closed system is refused. Tabs are numbered from 1 in the order of this list.
class Panel_role : public TabHost {
public:
    Panel_role()
        : TabHost("UI_role_base.csb",
                  {
                      {"tab_1", "Panel_role_player", "jiaosebiaoti.png", SystemId::kRole},
                      {"tab_2", "Panel_role_level", "dengjibiaoti.png", SystemId::kLevel},
                      {"tab_3", "Panel_role_fairy", "xianbanbiaoti.png", SystemId::kFairy},
                      {"tab_4", "Panel_role_guard", "shouhubiaoti.png", SystemId::kGuard},
                      {"tab_5", "Panel_role_qiling", "qilingbiaoti.png", SystemId::kWeaponSpirit},
                      {"tab_6", "Panel_xiulian", "xiulian_title.png", SystemId::kCultivation},
                      {"tab_7", "Panel_role_feisheng", "feisheng_title.png", SystemId::kAscension},
                      {"tab_8", "Panel_role_shenqi", "shenqi.png", SystemId::kDivineArtefact},
                      {"tab_9", "Panel_role_huanhua", "title_huanhuao.png", SystemId::kAppearance},
                  }) {}

protected:
    // For the weapon spirits and the transformation, FunManager alone decides, and a refusal tells
    // the player why. The other tabs keep the host's own rule.
    bool allows(int tab) override {
        if (tab != kWeaponSpirits && tab != kTransformation) return TabHost::allows(tab);
        const std::string& system = tabAt(tab).system;
        if (FunManager::isOpenById(system)) return true;
        tellWhyClosed(system);
        return false;
    }

    // If the window was to open on the artefact tab and that is refused, the whole window closes;
    // for other tabs the host decides what happens.
    void onFirstTabRefused(int tab) override {
        if (tab == kArtefacts) close();
        else TabHost::onFirstTabRefused(tab);
    }

private:
    // These are positions in the constructor's list. A tab inserted before the fifth would shift
    // all three, and they must be changed with it.
    static constexpr int kWeaponSpirits = 5, kArtefacts = 8, kTransformation = 9;
};
PANEL(Panel_role);

RED_DOTS({"roleRole", "Panel_role", "tab_1"},
         {"roleLevel", "Panel_role", "tab_2"},
         {"roleXianBan", "Panel_role", "tab_3"},
         {"roleQL", "Panel_role", "tab_5"},
         {"roleXL", "Panel_role", "tab_6"},
         {"roleFS", "Panel_role", "tab_7"},
         {"roleSQ", "Panel_role", "tab_8"},
         {"roleHH", "Panel_role", "tab_9"});
