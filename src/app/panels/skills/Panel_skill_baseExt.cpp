// The skill window: a frame for the skill list and for the systems that grow skills further.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"

// The window has no logic of its own: each row ties a button to the panel it opens, a title
// picture and the system it belongs to, and TabHost does the rest.
class Panel_skill_baseExt : public TabHost {
public:
    Panel_skill_baseExt()
        : TabHost("uilayout/Panel_skill_baseExt.csb",
                  {
                      {"btn_1", "Panel_skill_upgrade", "title_skill.png", SystemId::kSkills},
                      {"btn_2", "Panel_zhiye_zhuanjing", "zhuanjing_12.png", SystemId::kMastery},
                      {"btn_3", "Panel_skill_lianzhan", "title_lianji_name.png", SystemId::kCombo},
                      {"btn_4", "Panel_xinghe", "xinghe_0015.png", SystemId::kStarCore},
                      {"btn_5", "Panel_lunpan", "lunpan028.png", SystemId::kWheel},
                      {"btn_6", "Panel_longzhu", "longzhu006.png", SystemId::kDragonPearl},
                      {"btn_7", "Panel_shenji", "shenji004.png", SystemId::kDivineSkill},
                      {"btn_8", "Panel_huanxing", "huanxingTitle.png", SystemId::kPhantomForm},
                  },
                  {.hidesClosed = true}) {}

protected:
    // The empty body replaces what TabHost would do when the first tab is refused.
    void onFirstTabRefused(int) override {}        // the player chooses another
};
PANEL(Panel_skill_baseExt);

// These button names have to match the rows of the tab table above, or a dot would sit on the
// wrong tab. The tabs btn_6 and btn_8 have no entry here.
RED_DOTS({"skill_upgrade", "Panel_skill_baseExt", "btn_1"},
         {"zhiye_zhuanjing", "Panel_skill_baseExt", "btn_2"},
         {"lianji", "Panel_skill_baseExt", "btn_3"},
         {"xinghe", "Panel_skill_baseExt", "btn_4"},
         {"lunpan", "Panel_skill_baseExt", "btn_5"},
         {"shenji", "Panel_skill_baseExt", "btn_7"});
