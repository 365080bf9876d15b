// The boss hall's reincarnation bosses.
#include "app/panels/boss/rare_boss_page.h"

class Panel_zhuanshi_boss_rare : public RareBossPage {
public:
    Panel_zhuanshi_boss_rare() : RareBossPage({"zhuanshi_tab", {{"转世BOSS", 24, {21}}, {"轮回BOSS", 25, {22}}}}) {}
};
PANEL(Panel_zhuanshi_boss_rare);
