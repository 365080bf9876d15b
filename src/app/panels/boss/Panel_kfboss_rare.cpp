// The boss hall's honour, ascension and rebirth bosses, with the player's personal ones and the black card's on top.
#include <algorithm>

#include "app/const/system_ids.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/hangup.h"
#include "app/manager/config/maps.h"
#include "app/panels/boss/boss_maps.h"
#include "app/panels/boss/rare_boss_page.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace BossHall;
using namespace GameConfigManager;

namespace {

// Shows honour, ascension and rebirth bosses, and places the player's own bosses among the shared
// ones. The list and the personal data come in separate replies, in either order: geren_info holds
// the data, is_show_geren tells that the list can take it, and extraEntries turns it into entries.
// What differs between tabs is read from kRules. An entry that is personal or the black card's
// gets its own badge, conditions and way in, while a shared one follows the limits of its tab.
enum { kHonour = 1, kAscension, kRebirth };

constexpr auto at = OpenHours::at;

struct OwnBoss { const char *map = "", *npc = ""; };
// One row for each tab, in the order of the enum above, since rows are found by tab - 1. Fields
// left out mean that the tab has no such thing: no limit on joining, no personal map, no black
// card boss.
struct TabRules {
    const char* help;                              // an entry of "txt_sys_desc"
    const char *mostKills, *mostJoins = nullptr;   // global parameters
    OpenHours hours;
    int soloType = 0;                              // of its personal maps
    OwnBoss personal = {}, blackCard = {};
};
constexpr TabRules kRules[]{
    {.help = "rongyu_boss",
     .mostKills = "rongyuBossget",
     .mostJoins = "rongyuBossjoin",
     .hours = {"荣誉跨服开放时间：", at(16, 30), at(0, 30)},
     .soloType = 1,
     .personal = {"m81642", "N1010156"},
     .blackCard = {"m81643", "N1010160"}},
    {.help = "feisheng_boss",
     .mostKills = "feishengBossget",
     .hours = {"飞升跨服开放时间：", at(18, 0), at(18, 0), "(本服飞升地图全天可进)"},
     .personal = {"m81641", "N1020116"},
     .blackCard = {"m81644", "N1010159"}},
    {.help = "zhuansheng_boss",
     .mostKills = "zhuanshengCount",
     .hours = {"转生跨服开放时间：", at(18, 10), at(18, 10), "(本服转生地图全天可进)"}},
};

// Tabs without a limit on joining pass null, which gives 0 without a lookup.
int parameter(const char* name) { return name ? getGlobalPars(std::string_view(name)).i() : 0; }

}  // namespace

class Panel_kfboss_rare : public RareBossPage {
public:
    Panel_kfboss_rare()
        : RareBossPage(
              {.key = "kuafu_tab",
               .tabs = {{"荣誉BOSS", 11, {9}}, {"飞升BOSS", 2, {12}, SystemId::kAscension}, {"转生BOSS", 17, {17}, SystemId::kRebirth}},
               .background = "imgbg/bg_jizhanboss.jpg",
               .showsTitle = true}) {}

    void onOpen(const Value&) override {
        tabButton(kHonour).get("img_icon").setVisible(isHonourTransformed());
        tabButton(kRebirth).get("img_mark").setVisible(true);
        widget.get("btn_add").onClick([this] { buyKills(); });
        MyUtil::bindHelp(widget.get("btn_wenhao"), rules().help);
        // Takes the same path as the answer to the request in onTabChosen, so either may bring the
        // personal bosses up to date.
        on(S_194_Int2Str2Msg, ifGranted([this](const Value& own) { takePersonal(own); }));     // also unasked
    }

private:
    // Tabs count from 1, so boss_type must already name a tab when this is called.
    const TabRules& rules() const { return kRules[boss_type - 1]; }

    void onTabChosen(int tab) override {
        // Both are cleared before anything is requested. Otherwise bosses of the former tab could
        // get into the new list, or early personal data could redraw a list that has not come yet.
        is_show_geren = false;
        geren_info = {};
        refreshOpenTime(kRules[tab - 1].hours);
        bool hasAscended = net().getPlayerValue(Const::attr_feisheng).i() > 0;
        // No request goes out for rebirth, which has no personal bosses, or for ascension before
        // the player has ascended. geren_info then stays empty and extraEntries adds nothing.
        if (tab == kRebirth || (tab == kAscension && !hasAscended)) return;
        Record request{{"intValue", kRules[tab - 1].soloType}};
        net().sendPacketCallBack(C_194_IntIdMsg, request, whileShown([this](const Value& own, int result) {
            if (result == 0) takePersonal(own);
        }));
    }

    void takePersonal(const Value& own) {
        geren_info = own;
        // If the list has not come yet, the data waits in geren_info until the list is built. If
        // it has, the list is built again to take it in.
        if (is_show_geren) handleReceiveInfo();
    }

    void onReply(const Value&) override {
        // Stays false for rebirth, so personal data that arrives there does not redraw its list.
        is_show_geren = boss_type != kRebirth;
        widget.get("btn_add").setVisible(boss_type == kRebirth);
        // The help text depends on the tab, so the button is bound again with each reply.
        MyUtil::bindHelp(widget.get("btn_wenhao"), rules().help);
    }

    void buyKills() {
        Value offer = util::splitList(getGlobalPars("zhuanshengBuy"), ",");        // count, price
        // The question names the price before the count, the reverse of the parameter: "1,200"
        // asks whether to pay 200 for 1 kill.
        offerKills(formatText("是否花费%s钻石购买%s次转生BOSS击杀次数？", {offer[2], offer[1]}), C_3286_IntIdMsg, {{"intValue", 1}});
    }

    // The list ---------------------------------------------------------------------------------------------------

    std::vector<RareBossEntry> extraEntries() const override {
        // Two lists that run in step: the kills at a place belong to the monster at that place.
        // The last monster is the black card's and goes to the top, so monsters "a,b,c" with kills
        // "1,0,1" become c with 1 left, a with 1 and b with 0.
        Value kills = util::splitList(geren_info["strValue"], ",");
        Value monsters = util::splitList(geren_info["strValue2"], ",");
        std::vector<RareBossEntry> entries;
        for (size_t place = 1; place <= monsters.size(); ++place) {
            Value group = getBossGroupByMonsterId(monsters[place]);
            // A monster without a group is skipped, but it still counts as a place, so the kills
            // of the others stay matched.
            if (!group) continue;
            bool isBlackCard = place == monsters.size();
            int left = kills[place].i();
            RareBossEntry entry{.group = group,
                                .monster_id = monsters[place],
                                .refresh_state = left,
                                .map_id = {{(isBlackCard ? rules().blackCard : rules().personal).map, "0", left}},
                                .is_geren = !isBlackCard,
                                .is_heika = isBlackCard};
            entries.insert(isBlackCard ? entries.begin() : entries.end(), entry);
        }
        return entries;
    }

    void setMonsterListItem(Node row, const RareBossEntry& entry) override {
        RareBossPage::setMonsterListItem(row, entry);
        Node badge = row.get("img_svr_state");
        // Picture 2 marks the black card's boss, 0 a personal one and 1 a shared one.
        const char* picture = entry.is_heika ? "img_svr_state_2.png" : "img_svr_state_1.png";
        if (entry.is_geren) picture = "img_svr_state_0.png";
        MyUtil::loadTextureToVirutalSize(badge, picture, true);
        // The badge appears only where iscross is 0 for the first map, so each entry needs at
        // least one map.
        badge.setVisible(getMapInfo(entry.map_id.front().map_id)["iscross"].i() == 0);
    }

    // The selected boss ------------------------------------------------------------------------------------------

    void addConditions(ConditionRows& rows, const RareBossEntry& entry, int position) const override {
        // Shared bosses use the limits of the whole tab; an own boss counts its own kills left,
        // out of 1.
        if (entry.isShared()) addCounters(rows, parameter(rules().mostKills), parameter(rules().mostJoins));
        else rows.push_back(counter("剩余击杀次数:", entry.refresh_state, 1));
        if (entry.is_geren) addRechargeGate(rows, position);
        if (entry.is_heika) rows.push_back({"需要拥有黑卡特权", BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_heika)});
        addHeadTexts(rows, entry.group);
        if (boss_type == kAscension) {
            rows.push_back({.title = "飞升攻击对BOSS造成8倍伤害", .color = kOrange});
            rows.push_back({.title = "普通攻击对BOSS造成25%伤害", .color = kOrange});
        }
        rows.push_back(dailyReset());
        // The daily reset above applies to all entries; the two rows below only to the player's
        // own maps.
        if (entry.isShared()) return;
        rows.push_back({"未击杀可反复挑战"});
        rows.push_back({"死亡后自动退出副本"});
    }

    void addRechargeGate(ConditionRows& rows, int position) const {
        constexpr int kDiamondsPerTier = 100;
        // The list puts the black card's boss at position 1, so the first personal boss is at
        // position 2 and reads the first tier. A tier of 3 means 300 diamonds.
        int needed = getSoloMapRecharge(rules().soloType)[position - 1].i() * kDiamondsPerTier;    // the black card's is first
        int today = net().getTodayRecharge().i();
        // The progress stops at the goal: with 300 needed, 450 today shows 300/300 and is met,
        // while 120 shows 120/300 and is not. A need of 0 adds no row.
        if (needed > 0) rows.push_back({formatText("今日充值%d钻石(%d/%d)", {needed, std::min(today, needed), needed}), today >= needed});
    }

    void go(const RareBossEntry& entry, const RareBossMap& map, int position) const override {
        if (entry.isShared()) return flyTo(map, position);
        const OwnBoss& boss = entry.is_geren ? rules().personal : rules().blackCard;
        // Own bosses are reached through their npc and not by flying to the map. Ascension also
        // passes the map's id; honour passes an empty value.
        net().fly2Npc(boss.npc, true, boss_type == kAscension ? Value{{"mapId", map.map_id}} : Value());
        LayerManager::close(kWindow);
    }

    Value geren_info;                              // the personal bosses of the chosen tab
    bool is_show_geren = false;                    // its list has come, and takes them
};
PANEL(Panel_kfboss_rare);
