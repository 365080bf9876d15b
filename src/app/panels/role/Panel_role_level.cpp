// The level tab: what the level gives, the pill that raises it, and places where pills are found.
#include "app/control/task/TaskControl.h"
#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/maps.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/attributes/combat_power.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/textures.h"

using namespace GameConfigManager;

namespace {

// For class 1 the field "minGj" is read as "minGj1"; a stat with two fields shows low and high in
// that order.
struct Stat {
    const char* node;
    std::vector<std::string> fields;               // of a level's row, each followed by the class; two make a range
};

void showStat(Node line, const Stat& stat, const Value& row, const Value& nextRow) {
    std::string job = numberText(playerValue(Const::net_job));
    std::string now, gain;
    bool rises = bool(nextRow);
    for (const std::string& field : stat.fields) {
        double value = row[field + job].num();
        // The gain is the difference to the next level, not its total. With 10 to 20 now and 12 to
        // 25 next, the texts are "10-20" and "2-5".
        double more = nextRow[field + job].num() - value;
        const char* dash = now.empty() ? "" : "-";
        now += dash + numberText(value);
        gain += dash + numberText(more);
        // All fields of the stat must grow for the gain and the arrow to show; a range whose lower
        // end stays the same counts as not rising. At the last level there is no next row, and
        // both are hidden.
        rises = rises && more > 0;
    }
    line.get<Text>("txt_now").set(now);
    line.get<Text>("txt_gain").set(gain).setVisible(rises);
    line.get("img_up").setVisible(rises);
}

constexpr int kBeyondTheMaps = 200;

// A place is {title, cmd} or {title, map = its row}; with neither it is the main task.
Value mapsForLevel(double level) {
    Value places = List{};
    for (const Value& range : util::splitList(getGlobalPars("unLevelmap")).items()) {
        // A range reads as lowest level, highest level and map ids: "60-70-101,102" offers maps
        // 101 and 102 from level 60 up to and including 70. Ranges without ids are passed over,
        // and the first one that fits ends the search.
        Value parts = util::splitList(range, "-");
        if (level < parts[1].num() || level > parts[2].num() || parts[3].str().empty()) continue;
        for (const Value& id : util::splitList(parts[3], ",").items())
            if (Value map = getMapInfo(id))
                places.push(
                    {{"title", map["name"].str() + formatText("(%d%s)", {map["playerLv"].i(), LangConst["common_level"]})}, {"map", map}});
        break;
    }
    return places;
}

Value recommendedPlaces() {
    double level = playerValue(Const::net_level);
    Value places = List{};
    if (!game::isTempForbidden()) {
        const Value beyondTheMaps = List{
            Record{{"title", "合成等级丹"}, {"cmd", List{"open", "Panel_bag", 4}}},
            Record{{"title", "福利BOSS"}, {"cmd", List{"fuliboss", 1}}},
            Record{{"title", "魔宫试炼"}, {"cmd", List{"npc", "N1010117"}}},
            Record{{"title", "每日福利"}, {"cmd", List{"open", "Panel_everydayrecharge"}}},
        };
        places = level < kBeyondTheMaps ? mapsForLevel(level) : beyondTheMaps;
    }
    // The main task is a fallback, used when maps are forbidden for now or none fits the level.
    // With no main task either, the list stays empty.
    if (places.empty() && TaskControl::getMainTask()) places.push({{"title", "主线任务"}});
    return places;
}

// The order of the tests matters: a command wins, and a place with neither command nor map means
// the main task. For a map, its npc is preferred to the transfer point, and the transfer also asks
// for automatic fighting. The role panel closes in every case.
void goTo(const Value& place) {
    Value map = place["map"];
    if (place["cmd"]) MyUtil::clickTaskAction(place["cmd"]);
    else if (!map) TaskControl::beginAutoMainTask();
    else if (map["npcId"]) net().fly2Npc(map["npcId"]);
    else if (map["transferId"]) net().flyByTransfer(map["transferId"], "autofight");
    LayerManager::close("Panel_role");
}

}  // namespace

// handleLevelChange() draws the whole tab, while changes of items or of combat power redraw their
// own part. A tap goes through levelUp(), which checks the pill, to updateLoadBar(), which runs
// the ring and then asks for the pill to be used. The new level is not computed here: it appears
// when EVENT_LEVEL_CHANGE arrives.
class Panel_role_level : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_dengji.csb");
        MyUtil::downAndLoadTexture(widget.get("img_beijing"), "imgbg/level_bgleft.jpg");
        // The ring's picture is replaced before the progress bar is wrapped, and just when the
        // texture exists; otherwise the layout's own picture stays.
        if (const char* art = "img_loading.png"; Textures::exists(art)) widget.get<ProgressBar>("bar_ring").load(art);
        ring_ = Com_progressBar(widget.get("bar_ring"));
        places_ = Com_listView(widget.get("list_map"), {}, [](Node cell, const Value& place) {
            cell.get<Text>("txt_place").set(place["title"]);
            cell.onClick([place] { goTo(place); });
        });
        widget.get("btn_shengji").onClick([this] { levelUp(); });
        on(EVENT_LEVEL_CHANGE, [this] { handleLevelChange(); });
        on(EVENT_ITEM_CHANGE, [this] { setDanLevel(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_Fight}, [this] { showPower(); }));
        handleLevelChange();
        return widget;
    }

    // Stopping the action also keeps its callback, which holds `this`, from running after the
    // panel has closed.
    void onClose(bool) override { ring_.stopAllActions(); }    // a fill that is cut off uses no pill

private:
    void handleLevelChange() {
        static const Stat kStats[] = {
            {"lay_hp", {"hp"}},
            {"lay_attack", {"minGj", "maxGj"}},
            {"lay_defence", {"minFy", "maxFy"}},
            {"lay_dodge", {"sb"}},
            {"lay_hit", {"mz"}}};
        double level = playerValue(Const::net_level);
        widget.get<Text>("txt_role_level").set(numberText(level) + LangConst("common_level"));
        // Past the last level the second row is empty, which showStat() takes as no further gain.
        for (const Stat& stat : kStats) showStat(widget.get(stat.node), stat, getPlayerLevelCfg(level), getPlayerLevelCfg(level + 1));
        setDanLevel();
        ring_.setPercent(0);
        setRecommendMap();
        showPower();
    }

    void showPower() const { CombatPower::show(widget, playerValue(Const::attr_Fight)); }

    void setRecommendMap() {
        places_.setData(recommendedPlaces());
        // The hint follows the same limit as recommendedPlaces(): it shows below level 200, where
        // maps are offered, and disappears at 200.
        widget.get("txt_how").setVisible(playerValue(Const::net_level) < kBeyondTheMaps);
    }

    // The pill that a running fill will use counts as gone.
    void setDanLevel() {
        // The id of the pill depends on the player's state and is read again on each call;
        // levelUp() and the ring's callback use the id stored here.
        levelDanId_ = net().mLevelUpNeed;
        // With 3 pills in the bag and a fill running, the count is 2. The lower bound keeps it at
        // 0 when the bag is already empty while the fill still runs.
        have_count_ = std::max(0, net().getItemCountById(ItemConst::packgeIndex, levelDanId_) - (isRunning_ ? 1 : 0));
        widget.get<UIRichText>("txt_dan_count")
            .setString(formatText("<font face='simhei.ttf' color='%s'>%d/1</font>", {metColor(have_count_ >= 1), have_count_}));
        widget.get<UIRichText>("txt_dan_name")
            .setString(formatText("<font face='simhei.ttf' color='%s'>%s</font>",
                                  {MyUtil::getItemQualityColor(levelDanId_), ItemConst::getItemName(levelDanId_)}));
        MyUtil::setItemInfo(widget.get("node_item"), {.id = levelDanId_, .is_bind = 0});
    }

    void levelUp() {
        constexpr int kOfferAbove = 16, kOfferUpTo = 100;      // levels
        // Whether the pill may be used at all is asked first, so a player who may not use it sees
        // that reason and not a lack of pills.
        if (!ItemConst::checkItemUseAble(levelDanId_)) return net().showError("e_pklvball");
        if (have_count_ >= 1) return updateLoadBar();
        // Levels 17 to 100 are also led to the activity while it is open. There is no return here,
        // so the error text follows with or without that panel.
        if (net().mLevel > kOfferAbove && net().mLevel <= kOfferUpTo && ActiveManager::activeIsOpen(Const::Activity_First_j))
            LayerManager::open("Panel_go_active", {{"text", "<font face='simhei.ttf' color='#FF0000'>等级丹不足</font>，马上前往获得"},
                                                   {"panel", "Panel_role"}});
        net().showError("e_levelupNotenough");
    }

    // A pill is used when the ring is full, or at once when the next tap comes before that.
    void updateLoadBar() {
        constexpr double kFillSeconds = 0.625;
        // The old fill is stopped before its pill is sent. If it ran on, its callback would send a
        // pill as well when the ring became full.
        ring_.stopAllActions();
        if (isRunning_) net().sendUseItemById(levelDanId_);
        setDanLevel();
        isRunning_ = true;
        ring_.runPercentFromTo(kFillSeconds, 0, 100, [this] {
            // The flag falls before the request goes out, so that the item event that follows
            // counts the bag as it is, without setting a pill aside.
            isRunning_ = false;
            ring_.setPercent(0);
            net().sendUseItemById(levelDanId_);
        });
    }

    Com_progressBar ring_;
    Com_listView places_;
    std::string levelDanId_;
    int have_count_ = 0;
    bool isRunning_ = false;
};
PANEL(Panel_role_level);
