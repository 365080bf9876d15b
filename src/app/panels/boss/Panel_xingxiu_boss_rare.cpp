// The boss hall's constellation bosses. Each player fights their own, so nothing is followed or waited for.
#include "app/manager/config/globals.h"
#include "app/manager/config/honour.h"
#include "app/myutil/map_conditions.h"
#include "app/panels/boss/rare_boss_page.h"
#include "app/server_days.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// Adapts the common rare boss page to a single tab of bosses that each player fights alone. The
// rows and map cells lose what belongs to shared bosses, such as the refresh state, and only the
// kill limit and the group's own texts are listed as conditions. Going to a boss is always a
// flight to its map.
class Panel_xingxiu_boss_rare : public RareBossPage {
public:
    Panel_xingxiu_boss_rare() : RareBossPage({"xingxiu_tab", {{"星宿BOSS", 26}}}) {}

    void onOpen(const Value&) override {
        tabButton(1).get("img_icon").setVisible(game::getSvrOpenDay() >= getGameRongYuZaiBianConstByKey("soDay").i());
        widget.get("lay_hours").setVisible(true);
        MyUtil::bindHelp(widget.get("btn_wenhao"), "xingxiu_geren");
    }

private:
    void setMonsterListItem(Node row, const RareBossEntry& entry) override {
        row.get<Text>("monter_name").set(entry.group["bossName"]);
        for (const char* part : {"refresh_state", "btn_guanzhu"}) row.get(part).setVisible(false);
        // Greys the row by the conditions of the first map, so an entry must have one.
        MyUtil::setGray(row, !MyUtil::getMapJoinConditions(entry.map_id.front().map_id).met);
        Layout::arrange(row);
        // Done after arrange, so that the centred position is the one that stays.
        row.get("monter_name").parent().setAnchor({0.5f, 0.5f}).setPosition(row.width() / 2, row.height() / 2);
    }

    void showMap(Node cell, RareBossMap& map, bool isOpen) override {
        RareBossPage::showMap(cell, map, isOpen);
        // Has to follow the base call, which may have started a countdown in this text; hidden, it
        // would run on unseen. Arranging comes last, when it is settled which texts are visible.
        MyUtil::stopCountDown(cell.get("refresh_state").setVisible(false));
        Layout::arrange(cell.get("lay_texts"));
    }

    void addConditions(ConditionRows& rows, const RareBossEntry& entry, int) const override {
        addCounters(rows, getGlobalPars("xingxiucishu").i(), 0);
        addHeadTexts(rows, entry.group);
    }

    // Groups tested by level pass whatever the player's level; their rows are greyed by the map's
    // conditions instead. Other tests are left to the base.
    bool passesTest(const Value& group) const override { return group["checkType"] != Const::checkLv || RareBossPage::passesTest(group); }
    void go(const RareBossEntry&, const RareBossMap& map, int position) const override { flyTo(map, position); }
};
PANEL(Panel_xingxiu_boss_rare);
