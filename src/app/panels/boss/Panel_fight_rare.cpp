// The rare bosses of the field, which are followed one by one. Its host fetches the list.
#include "app/control/MapControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/map_conditions.h"
#include "app/panels/boss/boss_list_page.h"
#include "app/panels/boss/boss_maps.h"
#include "app/ui/window.h"

using namespace BossHall;
using namespace GameConfigManager;

// Shows the rare bosses that the host passes to onUpdate and, for the selected one, its maps,
// their refresh states and the conditions of entry. A new list is taken over first, then turned
// into boss_list through the filter in lists, and then shown. A focus event builds the entries
// again from the list already held and keeps the selection. Following and unfollowing go to the
// server from the map rows.
class Panel_fight_rare : public BossListPage {
public:
    Node init(const Value&) override {
        setUp("UI_bossjz_rare.csb", "imgbg/bg_jizhanboss.jpg");
        on(EVENT_FOUCE_ON, [this] {
            // Entries carry their own focus_state, so they are built again and not merely redrawn.
            boss_list = entriesOfList();
            showList(list_.getSelected());
        });
        return widget;
    }

    void onUpdate(const Value& args) override {
        // Stored before the check for a list, so an update may name the monster alone and a later
        // list will still be opened at it.
        if (args["autoMonster"]) autoMonster = args["autoMonster"];
        if (!args["bossInfo"]) return;
        // Has to be read before takeList takes the new list; afterwards even the first one would
        // look like a later one.
        bool isFirst = !bossInfo;
        takeList(args["bossInfo"]);
        // An update that brings a list without a showType goes back to 1, whatever was shown
        // before.
        showType = args["showType"] ? args["showType"].i() : 1;
        boss_list = entriesOfList();
        int position = positionOf(autoMonster);
        showList(position);
        // Only the first list is scrolled to its boss; later updates leave the scroll position
        // alone.
        if (isFirst) list_.jumpToIndex(position);
    }

private:
    static constexpr int kUnfollow = 0, kFollow = 1, kConditionTexts = 2;

    bool lists(const Value& group) const override { return group["tabType"] == showType; }

    void setMonsterListItem(Node row, const RareBossEntry& entry) override {
        row.get<Text>("monter_name").set(getMonster(entry.monster_id)["name"]);
        row.get("img_focus").setVisible(entry.focus_state);
        showRefreshState(row.get<Text>("refresh_state"), entry.refresh_state == 1);
    }

    void setRightMessageInfo(RareBossEntry* entry, int) override {
        showEntry(entry, true, false);
        // Goes through the fixed places and not the boss's maps: places without a map lose their
        // texts and take no touch, and maps beyond kMapPlaces are not shown. Without an entry all
        // the places are blank.
        for (size_t place = 0; place < kMapPlaces; ++place) {
            Node row = widget.get("map_" + std::to_string(place + 1));
            bool isTaken = entry && place < entry->map_id.size();
            row.get("lay_texts").setVisible(isTaken);
            row.setTouchable(isTaken);
            if (isTaken) showMap(row, entry->map_id[place]);
        }
        // The conditions shown are those of the first map only, so an entry must have at least one
        // map.
        Value conditions = entry ? MyUtil::getMapJoinConditions(entry->map_id.front().map_id).entries : Value();
        for (int line = 1; line <= kConditionTexts; ++line) {
            Text text = widget.get<Text>("txt_condition_" + std::to_string(line));
            text.set(conditions[line]["text"]).setColor(metTint(bool(conditions[line]["state"])));
        }
    }

    static void showMap(Node row, const RareBossMap& boss) {
        Value map = getMapInfo(boss.map_id);
        row.get<Text>("map_name").set(MapControl::getMapNameNoPre(map["name"].str()));
        const bool isOpen = MyUtil::getMapJoinConditions(boss.map_id).met;
        row.get<Text>("level").set(levelInBrackets(map)).setColor(isOpen ? kBeige : kRed);
        showRefreshState(row.get<Text>("refresh_state"), boss.refresh_state == 1);
        row.onClick([map] { goToBossMap(map); });

        Node follow = row.get("btn_guanzhu");
        MyUtil::loadBtnTextureToVirutalSize(follow, net().getFocusInfoById(boss.jz_id) ? "btn3_quxiao.png" : "btn3_guanzhu.png", true);
        // Takes the id alone by value, since the entry behind boss may be replaced before the
        // press. Whether it is followed is looked up at the press.
        follow.onClick([id = boss.jz_id] { toggleFollowing(id); });
    }

    static void toggleFollowing(const Value& id) {
        if (!net().getFocusInfoById(id)) return net().sendPbMsg(C_1004_GemInfo, {{"index", kFollow}, {"list", List{id}}});
        net().sendPacketCallBack(C_1004_GemInfo, {{"index", kUnfollow}, {"list", List{id}}}, [id](const Value&, int result) {
            // The local record goes only after the server has agreed, so a refused request leaves
            // the boss followed. A request to follow changes nothing here itself.
            if (result == 0) net().delFocusInfoById(id);
        });
    }

    Value autoMonster;
    int showType = 1;
};
PANEL(Panel_fight_rare, .sample = [] { return Value{{"bossInfo", List{Record{{"strValue", "b601"}, {"intValue", 1}}}}}; });
