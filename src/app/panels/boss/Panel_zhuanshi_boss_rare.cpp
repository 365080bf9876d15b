// The boss hall's reincarnation bosses.
#include "app/panels/boss/rare_boss_page.h"
#include "app/ui/window.h"

class Panel_zhuanshi_boss_rare : public RareBossPage {
public:
    // Types 24 and 25 are what selectTab() asks the server for; dots 21 and 22 turn the tabs red.
    Panel_zhuanshi_boss_rare() : RareBossPage({"zhuanshi_tab", {{"转世BOSS", 24, {21}}, {"轮回BOSS", 25, {22}}}}) {}

    void onOpen(const Value&) override {
        widget.get("lay_hours").setVisible(true);
        MyUtil::bindHelp(widget.get("btn_wenhao"), "zhuanshi_kuafu_wenhao");
    }

private:
    void addConditions(ConditionRows& rows, const RareBossEntry& entry, int) const override {
        constexpr int kMostKills = 3;
        // The 0 leaves out the participation row, so a player with two kills left sees a single
        // counter, 2/3.
        addCounters(rows, kMostKills, 0);
        addHeadTexts(rows, entry.group);
        rows.push_back(dailyReset());
    }
};
PANEL(Panel_zhuanshi_boss_rare);
