// In the four-symbols maze: who is left, the potion, curses and notices of the server, and banners for the start and for kills.
#include "app/manager/config/globals.h"
#include "app/manager/config/texts.h"
#include "app/panels/timed_events/event_tracker.h"
#include "app/ui/art/worded_art.h"
#include "app/util.h"
#include "engine/actions.h"
#include "native/downloads.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"

namespace {

// Tracks the fight in the maze from what the server reports. The state of 1062 fills the figures,
// blocks the areas that are listed and starts one of two counts: to the start of the fight, or to
// its end. Curses and notices arrive as messages of their own, and a change of the player's kill
// count plays a banner, as does the end of the count to the start. The request for 1062 is sent
// last in onOpen, when the handlers are in place.
constexpr char kPotion[] = "I3700001";

struct Banner {                                    // two halves, each a picture or its words
    const char *first, *second, *firstWords, *secondWords;
};
constexpr Banner begin{"zhandou01.png", "zhandou02.png", "战斗", "开始"};
constexpr Banner kill_1{"zhansha01.png", "zhansha02.png", "斩杀", "强敌"};
constexpr Banner kill_3{"3lianzhan01.png", "3lianzhan02.png", "三连", "斩杀"};
constexpr Banner kill_5{"fengkuang.png", "fengkuang02.png", "疯狂", "杀戮"};
constexpr Banner kill_10{"chaoshen01.png", "chaoshen02.png", "超凡", "入神"};

// The highest threshold is tested first: 12 kills give kill_10, 7 give kill_5, 4 give kill_3, and
// 1 or 2 give kill_1.
const Banner& bannerOfStreak(int kills) {
    if (kills >= 10) return kill_10;
    if (kills >= 5) return kill_5;
    return kills >= 3 ? kill_3 : kill_1;
}

// The server may leave a field out or send -1 for "no news". 0 is a real value and passes, so a
// potion count can drop to 0.
bool isGiven(const Value& state, Key number) { return state.has(number) && state[number] != -1; }

void curse(int area) {
    constexpr int kAreas = 4, kFirstEffect = 460002, kLoops = 6, kOnDevice = 4;
    // The area comes from the server and becomes part of an effect number and of a config key, so
    // others are dropped. Area 3 gives effect 460004 and the key sxmzEventNodes3.
    if (area < 1 || area > kAreas) return;
    int effect = kFirstEffect + area - 1;
    std::string picture = formatText("effect/%d.png", {effect});
    // While the picture is not on the device yet it is only requested, and this curse is not
    // drawn. A later one finds it once the download is done.
    if (CCDownManager::canFetch() && CCDownManager::getDownLoadState(picture) < kOnDevice) return CCDownManager::requestAdd(picture);
    addEffectOnTiles(GameConfigManager::getGlobalPars("sxmzEventNodes" + std::to_string(area)), effect, false, kLoops);
}

}  // namespace

class Panel_activity_sxmz_zhuizong : public EventTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_sixiang_track.csb"));
        bindRules(LangConst["sxmz_shuoming"]);
        pinAboveHud(widget.get("Image_5"));
        pin(widget.get("act_fight"), {.offset = {0, 120}});
        // Grey and empty until the first state tells the real count.
        showPotions(0);
        widget.get("Button5_2").onClick([] { net().sendPbMsg(C_1064_NULL); });
        widget.get("btn_tuichu").onClick([this] { askToLeave(LangConst("tips_title_sxmz"), [this] { closeAndLeave(); }); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_1062_LakeInfResp, ifTold([this](const Value& state) { showState(state); }));
        on(S_1063_IntIdMsg, ifTold([](const Value& cursed) { curse(cursed["intValue"].i()); }));
        on(S_1070_IntStrMsg, ifTold([this](const Value& notice) { showNotice(notice["strValue"].i()); }));
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) {
            // A count that has gone back to 0 plays nothing.
            if (int kills = event["msg"][Const::net_conKillNum]["newValue"].i()) playBanner(bannerOfStreak(kills));
        });
        net().sendPbMsg(C_1062_NULL);
    }

private:
    void showState(const Value& state) {
        if (isGiven(state, "count")) widget.get<Text>("lb_PeopleNums").set(state["count"]);
        // Areas are only ever added to the blocked ones here; one that is missing from a later
        // list stays blocked.
        for (const Value& area : state["list"].items())
            if (WorldMap* map = NetCC::getMap()) map->setAreaBlock(area.i(), 1);
        if (isGiven(state, "potion")) showPotions(state["potion"].i());
        // The remaining time wins over the wait for the start, and each report of it sets the
        // count anew.
        if (isGiven(state, "time")) count("剩余时间：", state["time"], {});
        else if (isGiven(state, "canUseTime") && !counts_) count("开始倒计时：", state["canUseTime"], [this] { playBanner(begin); });
        if (isGiven(state, "life")) widget.get<Text>("lb_ReLifeTimes").set(state["life"]);
    }

    void count(const char* title, const Value& milliseconds, const std::function<void()>& ended) {
        counts_ = true;
        widget.get<Text>("Text2_1").set(title);
        bool waits = bool(MyUtil::showCountDown(widget.get("lb_RemainingTime"), milliseconds.num() / 1000, AppUtil::kShortClock, ended));
        // If no count has begun, nobody else would call the end. With a wait that is already over
        // the start banner plays at once. The count of the remaining time passes no function,
        // hence the second test.
        if (!waits && ended) ended();
    }

    void showPotions(int count) const {
        MyUtil::setItemInfo(widget.get("Image5_2"), {.id = kPotion, .count = count, .min_count = 0}).setGray(count == 0);
    }

    void showNotice(int code) const {
        constexpr int kSeconds = 30;
        Value row = GameConfigManager::getErrorById(GameConfigManager::getErrorIdByCode(code));
        // A code without an entry in the config is passed over silently.
        if (!row) return;
        std::string text = row["value"].str();
        // The text becomes a format for the seconds, so a "50%" in it must read "50%%". The "%d"
        // is put in front afterwards, or it would be doubled as well.
        util::replaceAll(text, "%", "%%");
        net().showTimeDown({{"panel", name}, {"time", kSeconds}, {"text", "%d" + text}});
    }

    // The halves come from both sides, meet, and part again.
    void playBanner(const Banner& banner) const {
        constexpr float kMeeting = 19;
        auto fly = [this](const char* picture, const char* words, float side) {
            Node model = widget.get("img_banner");
            // Each half is a copy that removes itself, so the model stays for the next banner and
            // two banners may overlap.
            Node half = widget.get("act_fight").add(model.clone(), 0, "img_half").setVisible(true);
            half.fields().set("overlay", true);
            showWordedArt(half, picture, words);
            // The left half hangs by its right edge and the right half by its left edge, so at the
            // same x they touch.
            half.setAnchor({side < 0 ? 1.0f : 0.0f, 0.5f}).setPosition(880 * side, 0);
            // With side -1 the half flies from -880 to 29, ten past the meeting point, and settles
            // at 19; with side 1 it goes from 880 to 9 and then to 19. They rest for half a
            // second, drift a little, and leave to the lower left and the upper right. The whole
            // takes 1.6 s.
            half.run(act::sequence({act::moveTo(0.3, {kMeeting - 10 * side, 0}), act::moveTo(0.1, {kMeeting, 0}), act::delay(0.5),
                                    act::moveTo(0.3, {kMeeting - 5 * side, -3 * side}), act::moveTo(0.2, {880 * side, 750 * side}),
                                    act::delay(0.2), act::removeSelf()}));
        };
        fly(banner.first, banner.firstWords, -1);
        fly(banner.second, banner.secondWords, 1);
    }

    bool counts_ = false;                          // the count to the start begins only once, and not after the fight has begun
};
MAP_TRACKER(Panel_activity_sxmz_zhuizong, .maps = {"m80401"});
