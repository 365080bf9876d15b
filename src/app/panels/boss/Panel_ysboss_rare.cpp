// The boss hall's element bosses, with the elements of each and the player's own holy-soul boss on top.
#include <algorithm>

#include "app/const/system_ids.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/maps.h"
#include "app/panels/boss/boss_maps.h"
#include "app/panels/boss/elements.h"
#include "app/panels/boss/rare_boss_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace BossHall;
using namespace Const;
using namespace GameConfigManager;

namespace {

// These count from 1 in the order of the constructor's tabs, and both chosenTab() and boss_type
// are compared with them. Moving a tab means moving its name here and its parameter in mostKills()
// too.
enum { kNormal = 1, kSpecial, kRecovering, kHolyArtefact };

constexpr char kSoulMap[] = "m81645", kSoulNpc[] = "N1010161";
// OpenHours keeps minutes of the day: 16:30 is 16 * 60 + 30 = 990 and 0:30 is 30. One of the two
// starts is for Mondays; refreshOpenTime() picks between them.
constexpr OpenHours kHours{"元素跨服开放时间：", OpenHours::at(16, 30), OpenHours::at(0, 30)};

// "tab" must be from 1 to 4, since it picks the parameter at tab - 1: tab 3 reads
// "yuansuCaiLianCount". If the parameter has no value, 6 is used.
int mostKills(int tab) {
    constexpr const char* kParameters[]{"yuansuCount", "yuansuTeShuCount", "yuansuCaiLianCount", "shengqiCount"};
    constexpr int kUsual = 6;
    Value most = getGlobalPars(std::string_view(kParameters[tab - 1]));
    return most ? most.i() : kUsual;
}

// The first map speaks for the whole group. An entry has at least one map, so front() is valid; in
// a shared entry it is the map with the lowest "index".
bool isCrossServer(const RareBossEntry& entry) { return getMapInfo(entry.map_id.front().map_id)["iscross"] == 1; }

// Numbers outside 1 to Elements::kCount are dropped, because the callers use kind - 1 as an index
// into kElements. "2,0" gives just {2}.
std::vector<int> elementsOf(const Value& placement) {
    std::vector<int> kinds;
    for (const Value& kind : util::splitList(placement["monConfigType"].str(), ",").items())
        if (kind.i() >= 1 && kind.i() <= Elements::kCount) kinds.push_back(kind.i());
    return kinds;
}

// "kind" counts from 1: kind 2 loads "zhu_ys_2.png" and takes the name and colour of kElements[1].
void showOrb(Node place, int kind) {
    showWordedArt(place.get("img_orb"), formatText("zhu_ys_%s.png", {kind}), kElements[kind - 1].name, "cell");
    place.get("txt_words").setColor(kElements[kind - 1].color);
}

// The tap of the holy-soul row in addConditions(). With no exchanges left it says so instead of
// opening the purchase panel.
void exchangeSoulValue() {
    if (net().getPlayerValue(attr_shenghun_count).i() <= 0) MyUtil::showTxtTips("剩余兑换次数不足");
    else LayerManager::open("Panel_shenghun_buy");
}

}  // namespace

class Panel_ysboss_rare : public RareBossPage {
public:
    // Each tab gives its title, the type selectTab() sends to the server, the red dots that mark
    // it, and, for the last one, the system that has to be open before the tab is shown. The
    // second tab turns red when either dot 14 or dot 15 does.
    Panel_ysboss_rare()
        : RareBossPage({.key = "yuansu_tab",
                        .tabs = {{"元素BOSS", 13, {13}},
                                 {"领主BOSS", 14, {14, 15}},
                                 {"淬炼BOSS", 15, {16}},
                                 {"圣器BOSS", 23, {20}, SystemId::kHolyCasting}},
                        .layout = "UI_yuansu_boss.csb"}) {}

    void onOpen(const Value&) override {
        // The orbs get their pictures and names once here; later showNextOrbs() changes just their
        // greyness and opacity.
        for (int kind = 1; kind <= Elements::kCount; ++kind) showOrb(orb(kind), kind);
        for (const char* arrow : {"btn_left", "btn_right"}) widget.get(arrow).onClick([this] { showNextOrbs(); });
        // The place is remembered before showBuyButton() moves the button, so that every later
        // move starts from the layout's own position.
        buyButtonAt_ = widget.get("btn_add").onClick([this] { buyKills(); }).position();
        MyUtil::bindHelp(widget.get("btn_wenhao"), "kf_yuansu_boss");
        on(S_194_Int2Str2Msg, [this](const Value& event) { handleReceiveGeRenInfo(event); });
        // Either value can change what the server tells about the own boss: the kills bought or
        // the exchanges left. Other attribute changes cause no request.
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) {
            if (event["msg"][attr_sh_geren_boss_add] || event["msg"][attr_shenghun_count]) askForOwnBoss();
        });
        LayerManager::close("Panel_fumo_base");
    }

private:
    // The list ---------------------------------------------------------------------------------------------------

    void onTabChosen(int) override {
        // selectTab() calls this before it asks for the list. The old answer is dropped, so that
        // the own boss can't be put on top of the new list with outdated kills.
        is_show_geren = false;
        geren_info = {};
        askForOwnBoss();
    }

    // The answer comes as the event S_194_Int2Str2Msg, not through a callback, so
    // handleReceiveGeRenInfo() has to check the tab again.
    void askForOwnBoss() const {
        constexpr int kSoulBosses = 10;
        bool hasSoul = net().getPlayerValue(attr_yuansu_shenghun_lv).i() > 0;
        if (chosenTab() == kNormal && hasSoul) net().sendPbMsg(C_194_IntIdMsg, {{"intValue", kSoulBosses}});
    }

    // This answer and the tab's list may come in either order. If this one is first, it is kept
    // until selectTab() builds the entries; if the list is already there, the entries are rebuilt
    // at once to take the own boss in.
    void handleReceiveGeRenInfo(const Value& event) {
        if (event["result"] != 0 || chosenTab() != kNormal) return;
        geren_info = event["msg"];
        if (is_show_geren) handleReceiveInfo();
    }

    // Where kills come back one by one, the server sends the wait in place of the participations.
    void onReply(const Value& reply) override {
        constexpr double kUsualWait = 3 * 60 * 60;
        is_show_geren = true;
        if (boss_type != kRecovering) return hideRecovery();
        // The wait comes in milliseconds: 5400000 gives 5400 seconds. If no wait is told although
        // kills are missing, three hours are counted down; with all kills there, the 0 goes on and
        // showRecovery() writes that they are full.
        double seconds = reply["canyuCount"].num() / 1000;
        showRecovery(seconds <= 0 && guishu_left < mostKills(kRecovering) ? kUsualWait : seconds);
    }

    void onListShown() override { showGuideArrow(); }

    // Gives at most one entry, which buildEntries() puts above the server's groups. While
    // geren_info is empty there is no monster and so no entry.
    std::vector<RareBossEntry> extraEntries() const override {
        Value monster = util::splitList(geren_info["strValue2"], ",")[1];
        Value group = monster && boss_type == kNormal ? getBossGroupByMonsterId(monster) : Value();
        if (!group) return {};
        int left = util::splitList(geren_info["strValue"], ",")[1].i();
        // The kills left stand in for the refresh state, so the row reads as up while at least one
        // is left. The "0" takes the place of a boss id: elements are looked up by monster for
        // this entry, and it has no follow box.
        return {{.group = group, .monster_id = monster, .refresh_state = left, .map_id = {{kSoulMap, "0", left}}, .is_geren = true}};
    }

    void setMonsterListItem(Node row, const RareBossEntry& entry) override {
        RareBossPage::setMonsterListItem(row, entry);
        Node badge = row.get("img_svr_state");
        MyUtil::loadTextureToVirutalSize(badge, entry.is_geren ? "img_svr_state_3.png" : "img_svr_state_4.png", true);
        badge.setVisible(entry.is_geren || isCrossServer(entry));
    }

    // The selected boss ------------------------------------------------------------------------------------------

    void setRightMessageInfo(RareBossEntry* entry, int position) override {
        // elements_ gets one item for each map, in the order of map_id, so that a place on the
        // page indexes both. A null entry leaves it empty, which hides the orbs.
        elements_.clear();
        if (entry)
            for (const RareBossMap& map : entry->map_id)
                elements_.push_back(elementsOf(entry->is_geren ? getTJBossInfoByMonsterId(entry->monster_id) : getTJBossInfo(map.jz_id)));
        RareBossPage::setRightMessageInfo(entry, position);
        showElements();
        showBuyButton(entry);
        // Hidden first, because refreshOpenTime() shows the line again just for cross-server
        // bosses of the first tab.
        widget.get("lay_hours").setVisible(false);
        if (entry && boss_type == kNormal && isCrossServer(*entry)) refreshOpenTime(kHours);
    }

    Node orb(int kind) const { return widget.get("img_qiu_" + std::to_string(kind)); }

    void showElements() {
        bool hasSeveralMaps = elements_.size() > 1;
        widget.get("bg_ys_qiu").setVisible(!elements_.empty());
        widget.get("lay_qiehuan").setVisible(hasSeveralMaps);
        for (size_t place = 0; place < kMapPlaces; ++place) {
            // With a single map the large orbs tell everything, so the small lists in the map
            // cells stay hidden.
            std::vector<int> kinds = hasSeveralMaps && place < elements_.size() ? elements_[place] : std::vector<int>();
            Node list = widget.get("map_" + std::to_string(place + 1)).get("list_type").setVisible(!kinds.empty());
            Com_listView(list, kinds.size(), {.fadeIn = false}, [kinds](Node cell, const Value&, int at) { showOrb(cell, kinds[at - 1]); });
            list.setTouchable(false);              // a tap is for the map
        }
        // Starting over at the first map lights its orbs and leaves nextMap_ on the second, ready
        // for an arrow.
        nextMap_ = 0;
        showNextOrbs();
    }

    // Shows the elements of map nextMap_, marks its cell, then moves on. With three maps the taps
    // go 0, 1, 2 and back to 0, as (2 + 1) % 3 is 0. Without elements it must return early: there
    // would be nothing to index and the remainder would divide by zero.
    void showNextOrbs() {
        constexpr int kOpaque = 255, kFaint = 110;
        if (elements_.empty()) return;
        const std::vector<int>& kinds = elements_[nextMap_];
        for (int kind = 1; kind <= Elements::kCount; ++kind) {
            bool isLit = std::ranges::count(kinds, kind) > 0;
            orb(kind).setGray(!isLit).setOpacity(isLit ? kOpaque : kFaint);
        }
        for (size_t place = 0; place < kMapPlaces; ++place) {
            const bool isTheirs = elements_.size() > 1 && place == nextMap_;
            widget.get("map_" + std::to_string(place + 1)).get<Image>("lay_texts").load(isTheirs ? "cell.selected" : "cell");
        }
        nextMap_ = (nextMap_ + 1) % elements_.size();
    }

    void addConditions(ConditionRows& rows, const RareBossEntry& entry, int) const override {
        if (entry.is_geren) {
            // One purchase is the limit here: the row reads (0/1) and unmet before it, (1/1) and
            // met after it.
            int bought = net().getPlayerValue(attr_sh_geren_boss_add).i();
            rows.push_back(counter("剩余击杀次数:", entry.refresh_state, 1));
            rows.push_back({.title = formatText("钻石兑换圣魂值(%d/%d)", {bought, 1}), .met = bought >= 1, .tap = exchangeSoulValue});
        } else {
            // Just the second tab counts participations. The 0 of the others makes addCounters()
            // leave that row out.
            addCounters(rows, mostKills(boss_type), boss_type == kSpecial ? getGlobalPars("yuansuTeShuCanyu").i() : 0, "(可组队)");
        }
        addHeadTexts(rows, entry.group);
        if (boss_type != kNormal) rows.push_back(dailyReset());
    }

    void go(const RareBossEntry& entry, const RareBossMap& map, int position) const override {
        // The own boss is reached through an NPC, not through the map's own transfer, so the
        // base's way is for shared bosses.
        if (entry.isShared()) return RareBossPage::go(entry, map, position);
        net().fly2Npc(kSoulNpc, true);
        LayerManager::close(kWindow);
    }

    // Buying kills -----------------------------------------------------------------------------------------------

    void showBuyButton(const RareBossEntry* entry) const {
        constexpr Set kGroupsWithHighButton{568, 569};
        constexpr float kLowering = 25;
        // On the last tab the button sits 25 lower, except for these two groups. The offset is
        // taken from buyButtonAt_, so selecting bosses repeatedly doesn't make it drift.
        bool isLow = entry && boss_type == kHolyArtefact && !kGroupsWithHighButton.has(entry->groupId());
        Node button = widget.get("btn_add");
        button.setVisible(entry && entry->isShared() && (boss_type == kNormal || boss_type == kHolyArtefact));
        if (entry) button.setPosition(buyButtonAt_.x, buyButtonAt_.y - (isLow ? kLowering : 0));
    }

    void buyKills() {
        constexpr int kHolyArtefactKill = 4;
        bool isNormal = boss_type == kNormal;
        // Both parts of the offer fill the two %s of the question, in the order price, count.
        Value offer = util::splitList(isNormal ? getYuanSuConstByKey("buycount") : getGlobalPars("buySqCount"), ",");  // price, count
        if (isNormal) offerKills(formatText("是否花费%s钻石购买%s次普通元素BOSS击杀次数？", offer), C_3124_NULL);
        else offerKills(formatText("是否花费%s钻石购买%s次圣器BOSS击杀次数？", offer), C_3286_IntIdMsg, {{"intValue", kHolyArtefactKill}});
    }

    Value geren_info;                              // the player's own boss
    bool is_show_geren = false;                    // the chosen tab's list has come, and takes it
    std::vector<std::vector<int>> elements_;       // of the selected boss, for each of its maps
    size_t nextMap_ = 0;                           // whose elements the orbs show after a tap on an arrow
    // Where the layout put the button, read in onOpen().
    Vec2 buyButtonAt_;
};
PANEL(Panel_ysboss_rare);
