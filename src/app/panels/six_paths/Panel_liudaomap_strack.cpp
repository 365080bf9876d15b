// In the six-path dungeon: the run's time, boss, events and fighters, and what the boss does to the map.
#include <cmath>

#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/league.h"
#include "app/manager/config/skills.h"
#include "app/myutil/colored.h"
#include "app/myutil/current_map.h"
#include "app/myutil/flights.h"
#include "app/myutil/full_name.h"
#include "app/panels/six_paths/dungeon.h"
#include "app/ui/answers.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"
#include "core/random.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;
using namespace GameConfigManager;

namespace {

// Builds a running picture of the dungeon from state messages that may tell only a part. onOpen
// and onUpdate request the state, and showState applies it field by field, skipping what is marked
// as unchanged; relives_, reliveCost_ and rows_ therefore hold what was last told. The player's
// death opens the relive dialog with those numbers. Buff changes drive the button that passes a
// buff on, and health changes the floating loss. onOpen overrides a setting of the player, which
// onClose puts back.
constexpr char kReliveDialog[] = "Panel_liudaomap_relive";
// Marks a field of a message that brings no news; the value known before must then stand.
constexpr int kUnchanged = -1;
// The values are those in the messages: from kNothing at -1 they count up to kSwordSoul at 4. A
// new entry in the middle would shift those after it.
enum Type { kEffect = -2, kNothing = kUnchanged, kRainEnds, kRainBegins, kCards, kInspiration, kSwordSoul };   // of a state message
constexpr Color kGreen{0, 255, 0}, kRed{255, 0, 0}, kGrey{175, 175, 175};

// Leaves "%d" in the text for the countdown to fill with the seconds. Types without a deed, such
// as the rain, give an empty text, which showState takes as nothing to announce. A message with an
// unchanged type still announces the cards.
std::string announcement(int type) {
    const char* deed = nullptr;
    if (type == kCards || type == kNothing) deed = "秒后出牌";
    if (type == kInspiration) deed = "秒后获得鼓舞";
    if (type == kSwordSoul) deed = "秒后吸收剑魂";
    return deed ? std::string("BOSS将在") + "%d" + deed : "";
}

void showFighter(Node row, const Value& fighter) {
    struct State {
        const char* text;
        Color color;
    };
    constexpr State kStates[] = {{"在线", kGreen}, {"死亡", kRed}, {"离线", kGrey}, {"控制", {255, 96, 0}}, {"退出", kGrey}};
    // The cast turns a negative status into a huge number, so the single comparison below catches
    // both ends. A status of -1 or 5 is shown as the first state.
    auto status = static_cast<size_t>(fighter["status"].i());
    const State& state = kStates[status < std::size(kStates) ? status : 0];
    row.get<Text>("txt_state").set(state.text).setColor(state.color);
    row.get<Text>("txt_name").set(fighter["name"] ? FullName(fighter["name"].str()).withServer() : "");
    row.get("txt_title_hp").get<Text>("txt").set(fighter["count"]);
    row.get("txt_title_left").get<Text>("txt").set(fighter["x"]);
    MyUtil::loadTextureToVirutalSize(row.get("bg_head").get("icon"), Player_Head[fighter["vocation"].i()], true);
    MyUtil::loadTextureToVirutalSize(row.get("bg_skill").get("icon"), "skill/191001.png", true).setGray(fighter["index"] == 0);
}

// Positions are converted to pixels because the reach is measured in them.
Vec2 pixelsOf(const CCNetGhost& ghost) {
    return NetCC::logicPosToPixesPos(static_cast<float>(ghost.NetAttr(net_x).num()), static_cast<float>(ghost.NetAttr(net_y).num()));
}

void passBuffOn() {
    constexpr float kReach = 400;                  // pixels
    NetCC::Ids near;
    for (const std::string& id : NetCC::getNearGhost(GHOST_PLAYER)) {
        CCNetGhost player = NetCC::getGhostByID(id);
        Vec2 way = pixelsOf(player) - pixelsOf(NetCC::getMainGhost());
        // The dead are left out, and a player at exactly 400 pixels is already too far.
        if (player.NetAttr(net_hp).num() > 0 && std::hypot(way.x, way.y) < kReach) near.push_back(id);
    }
    // Must come before the draw: with nobody near, the upper bound of the random index would be
    // -1.
    if (near.empty()) return net().showErrTxt("距离内没有存活的玩家，无法传递");
    net().sendPbMsg(C_2708_IdMsg, {{"strValue", near[static_cast<size_t>(randomInt(0, static_cast<int>(near.size()) - 1))]}});
}

void showOwnLoss(const Value& health) {
    double loss = health["oldValue"].num() - health["newValue"].num();
    // Healing gives a negative loss and shows nothing. A fall from 1000 to 850 is shown as -150.
    if (loss > 0 && MainRole::hasAvatar())
        SkillControl::handle_notify_injury(MainRole::getMainRole(), "uifont/diaoxue.fnt", numberText(-loss));
}

}  // namespace

class Panel_liudaomap_strack : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("uilayout/UI_liudaomap_strack.csb"));
        ranking_ = widget.get("lay_rank");
        help_ = widget.get("lay_desc");
        pass_ = widget.get<Button>("btn_send");
        const PanelAlign besideTheBand{.anchor = {0, 1}, .screen = kPlace.screen, .offset = kPlace.offset + Vec2{band.width() + 4, 0}};
        const PanelAlign besideTheCard{.anchor = {0, 1}, .screen = {0, 1}, .offset = {342, -4}};       // a phone has no room there
        pin(ranking_, WINDOWS_APP ? besideTheBand : besideTheCard);
        pin(help_, {});
        pin(pass_, {.offset = {190, -60}});
        // Needs the three handles assigned above, since it attaches its handlers to them.
        bindButtons();

        on(S_2704_HfCopyPanel, ifTold([this](const Value& state) { showState(state); }));
        on(S_2707_Exchangepos, ifTold([this](const Value& swap) { moveMonsters(swap["list"]); }));
        on(EVENT_SELF_DEAD, [this] { offerRelive(); });
        on(EVENT_UPDATE_BUFF, [this] { refreshBtnSendVisible(); });
        on(EVENT_ATTRIBUTE_CHANGE, [](const Value& event) { showOwnLoss(event["msg"][net_hp]); });
        return widget;
    }

    // The boss's helpers are ordinary monsters, and must be seen.
    void onOpen(const Value&) override {
        // Read before the next line overwrites it, as onClose has no other source for it.
        shieldMon_ = UserConfig::getConf("ShieldMon");
        UserConfig::setConf("ShieldMon", 0);
        net().sendPbMsg(C_2704_NULL);
    }

    void onUpdate(const Value&) override {
        // Drops the difficulty from the title; the answer to the request below adds it again if it
        // tells one.
        setTitle(mapName());
        band.get<Text>("txt_boss_name").set(SixPaths::bossOf(net().mCurMapId)["name"]);
        setSkillAndSkillDesc();
        refreshBtnSendVisible();
        net().sendPbMsg(C_2704_NULL);
    }

    void onClose(bool byDispose) override {
        MapTracker::onClose(byDispose);
        // The screen effect and the relive dialog are not part of this widget, so they are ended
        // explicitly.
        MyUtil::stopScreenFlower();
        LayerManager::close(kReliveDialog, true, byDispose);
        if (!shieldMon_) return;
        UserConfig::setConf("ShieldMon", shieldMon_);
        UserConfig::save();                        // saving any setting meanwhile has stored the 0
    }

private:
    static std::string mapName() { return currentMap()["name"].str(); }
    void offerRelive() const { LayerManager::open(kReliveDialog, {{"count", relives_}, {"cost", reliveCost_}}); }

    void bindButtons() {
        bindLeave("<font color='#FF0000'>退出后需等本次副本结束，才可再次进入六道轮回！</font>");
        pass_.onClick(passBuffOn);
        Button ranks = band.get<Button>("btn_family");
        ranks.onClick([this, ranks] {
            ranking_.setVisible(!ranking_.visible());
            // The title names what the next click will do, so it is set after the toggle.
            ranks.setTitle(ranking_.visible() ? "隐藏排行" : "查看排行");
        });
        Node skills = band.get("btn_shuoming").onClick([this] { help_.setVisible(!help_.visible()); });
        // Spares a touch on the button that toggles the help. Otherwise this would hide the help
        // and the button's own click would show it again at once.
        auto hideHelp = [this, skills](const Touch& touch) {
            if (!skills.shown() || !skills.hit(touch.point)) help_.setVisible(false);
        };
        MyUtil::clickOtherPlace(help_, hideHelp, 2);
    }

    void setSkillAndSkillDesc() const {
        // Both names use the same number, as it is raised in the second call: skill_1 goes with
        // txt_name_1.
        for (int number = 1; const Value& skill : getGameLiuDaoMapById(net().mCurMapId)["skillId"].items()) {
            MyUtil::loadTextureToVirutalSize(help_.find(formatText("skill_%d", {number})), "skill/" + skill.str() + ".jpg", true);
            help_.find(formatText("txt_name_%d", {number++})).as<RichText>().set(getSkill(skill, 1)["desc"].str());
        }
    }

    void refreshBtnSendVisible() const {
        Value buff = BuffManager::getBuffByTemplateId(net().mId, "JGCH_1");
        // Ends the countdown of the previous buff, which would otherwise go on writing its seconds
        // into the title.
        MyUtil::stopCountDown(pass_);
        pass_.setTitle("传递").setVisible(bool(buff));
        // addTime is in seconds and lastTime in milliseconds. Added at 1000 for 15000, with the
        // server at 1003.4, a buff has 11.6 seconds left, shown as 12.
        double left = std::ceil(buff["addTime"].num() + buff["lastTime"].num() / 1000 - net().getServerTimeSecond());
        // A buff whose computed end has passed keeps the button visible under its plain title,
        // without a countdown.
        if (!buff || left < 0) return;
        pass_.setTitle("传递0");
        MyUtil::showCountDown(pass_, left, std::string("传递%d"));
    }

    // The state of the run -----------------------------------------------------------------------------------------

    void showState(const Value& state) {
        int type = state["type"].i();
        // For kEffect the same field holds the id of an entity, which playOnMap uses, so it must
        // not be taken for the time left.
        if (type != kEffect && CrossMaps::isNumber(state["time"])) countDown(CrossMaps::secondsOf(state["time"]), AppUtil::kMinutesInWords);
        // Counts from 0 while the texts count from 1, hence the added 1. The tip is visible at
        // difficulty 0 and hidden above it.
        if (int difficulty = state["x"].i(); difficulty != kUnchanged) {
            setTitle(mapName() + LangConst["difficult2text"][difficulty + 1].str());
            band.get("txt_tips").setVisible(difficulty <= 0);
        }
        if (state["index"] != kUnchanged) reliveCost_ = state["index"].i();
        if (state["indexX"] != kUnchanged) relives_ = state["indexX"].i();
        // The exchange yields the old value, so this happens on the first message alone. It stands
        // after the two lines above so that the dialog gets the relives and the cost just told,
        // not the defaults.
        if (!std::exchange(hasState_, true) && MainRole::isDead()) offerRelive();  // he had fallen before he logged in
        if (state["stauts"] != kUnchanged) band.get("txt_boss_name").setColor(metTint(state["stauts"].i() == 0));
        // Milliseconds are cut to whole seconds: 5900 gives 5.
        if (std::string text = announcement(type); state["clientTime"] != kUnchanged && !text.empty())
            net().showTimeDown({{"time", std::floor(state["clientTime"].num() / 1000)}, {"text", text}, {"panel", name}});
        playOnMap(type, state["time"]);
        // An empty text means no news here, and leaves the events shown before.
        if (!state["shijian"].str().empty()) SixPaths::showEvents(band.get("list_shijian").setVisible(true), state["shijian"]);
        if (!state["list"].empty()) showRanking(state["list"]);
        // Comes last, since the lines above may have shown or hidden parts of the band.
        fitBand();
    }

    static void playOnMap(int type, const Value& entity) {
        constexpr int kMarked = 4900017, kOnBody = 1;
        if (type == kRainBegins) MyUtil::runScreenFlower();
        if (type == kRainEnds) MyUtil::stopScreenFlower();
        // The entity may have no avatar at the moment, and then nothing is played.
        if (type == kEffect && CCGhostManager::getPixesAvatarByID(entity))
            MyUtil::playEffect(entity, 0, 0, 0, kOnBody, kMarked, 0, 0, 1, 1);
    }

    // What a message leaves unchanged stays as the row at that position had it.
    void showRanking(const Value& fighters) {
        // Sorts a copy, so the message itself keeps its order.
        Value sorted = fighters.copy();
        sorted.sort([](const Value& a, const Value& b) { return a["count"].num() > b["count"].num(); });
        List rows;
        for (const Value& fighter : sorted.items()) {
            // Rows count from 1, and rows holds those already built: with two of them, the third
            // is compared with rows_[3]. On the first message there is no row before, and an
            // unchanged field stays empty.
            Value before = rows_[rows.size() + 1];
            // Applies to x and index. The count is taken as sent, because the sort above has
            // already relied on it.
            auto number = [&](Key field) { return fighter[field] == kUnchanged ? before[field] : Value(fighter[field].num()); };
            rows.push({{"name", fighter["name"].str().empty() ? before["name"] : fighter["name"]},
                       {"vocation", fighter["vocation"]},
                       {"status", fighter["status"]},
                       {"count", fighter["count"].num()},
                       {"x", number("x")},
                       {"index", number("index")}});
        }
        // Replaced after the loop, which still reads the previous rows.
        rows_ = rows;
        Com_listView(ranking_.get("list_rank"), rows_, {.fadeIn = false}, showFighter);
    }

    void moveMonsters(const Value& places) const {
        constexpr int kMove = 2, kDown = 4, kMilliseconds = 1000;
        for (const Value& place : places.items())
            if (Avatar monster = CCGhostManager::getPixesAvatarByID(place["strValue"]))
                monster.handleNotifyUseSkill(kMove, place["intValue"].i(), place["intValue2"].i(), kMilliseconds);
        // Turns the monsters once their move of 1000 milliseconds is over. The places are copied
        // for the later call, and the avatars are looked up again because one may have gone in the
        // meantime.
        widget.after(1, [places] {
            for (const Value& place : places.items())
                if (Avatar monster = CCGhostManager::getPixesAvatarByID(place["strValue"])) monster.handleNotifyTurn(kDown);
        });
    }

    Node ranking_, help_;
    Button pass_;
    Value rows_;                                   // of the ranking, as shown
    Value shieldMon_;                              // the player's own setting
    // Stands until a state message tells the number.
    int relives_ = 5;
    int reliveCost_ = 0;
    bool hasState_ = false;                        // of the run: the server has told it
};
MAP_TRACKER(Panel_liudaomap_strack, .maps = {"m61101", "m61201", "m61301", "m61401", "m61501", "m61601"}, .sampleMap = "m61201");
