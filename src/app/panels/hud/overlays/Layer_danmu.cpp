// What a spectator of a league match sees over the map: how many are watching, and their comments flying by.
#include <algorithm>
#include <cmath>

#include "app/const/Const.h"
#include "app/manager/config/league.h"
#include "app/panels/hud/shared/fits_window.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/format.h"
#include "core/random.h"
#include "engine/actions.h"
#include "engine/view.h"

namespace {

// What the league's table adds to the real audience in the present phase.
struct Audience {
    // These defaults hold while the table has no "world_watch" entry for the phase.
    int min = 20, max = 50;                        // spectators
    double time_step = 10;                         // seconds between two changes of their number
    // Fewer comments than this on the map call up a random one; 0 calls up none.
    size_t cur_danmu_min = 0;
};

// The lists have one entry a phase, counted from 1, so the attribute less 11 picks it: 12 reads
// the first entry. An entry "60-150,10" gives min 60, max 150 and a change every 10 seconds.
Audience audienceNow() {
    constexpr int kBeforeKnockOut = 11;
    int entry = net().getPlayerValue(Const::attr_kfls_jiandun).i() - kBeforeKnockOut;
    auto entryOf = [entry](const char* key) { return util::splitList(GameConfigManager::getKflsParamsByKey(key))[entry]; };
    // Held at 0 before the cast, since a negative number would turn into a huge size_t and
    // comments would be added without end.
    Audience audience{.cur_danmu_min = static_cast<size_t>(std::max(0, entryOf("world_danmu").i()))};
    if (Value watch = util::splitList(entryOf("world_watch"), ","); !watch.empty()) {      // "60-150,10"
        Value range = util::splitList(watch[1], "-");
        audience.min = range[1].i();
        // std::clamp in refreshWatchNums() needs max to be no less than min.
        audience.max = std::max(audience.min, range[2].i());
        // onOpen() divides by this and sets its timer with it, so it must not be 0.
        audience.time_step = std::max(1.0, watch[2].num());
    }
    return audience;
}

}  // namespace

// The number on show is the sum of two: base_nums_, which is made up here and changed by a timer,
// and real_nums_, which comes with each comment received. Random comments fill up the real ones as
// long as too few are in flight.
class Layer_danmu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_top_danmu.csb");
        comments_ = widget.get("lay_danmu");
        input_ = widget.get<Text>("txt_input");
        placeholder_ = input_.text();
        widget.get("input_bg").onClick([this] { askForText(); });
        widget.get("btn_send").onClick([this] { send(); });
        widget.get("btn_state").onClick([this] { switchComments(); });
        widget.get("btn_show").onClick([this] {
            LayerManager::open("Panel_sys_desc", {{"desc", formatText("当前观战人数为:%d+%d", {base_nums_, real_nums_})}});
        });
        on(S_2091_IntStr2Msg, ifTold([this](const Value& comment) { receive(comment); }));
        fitsWindow(widget, [this] { fillScreen(); });
        return widget;
    }

    void onOpen(const Value&) override {
        constexpr double kPhaseSeconds = 1800, kQuietAtFirst = 10;
        double left = std::ceil((net().mKfLsJieDuanTime - net().getServerTime()) / 1000);
        // Someone who comes late finds the number as far along as one more spectator a time_step
        // would have brought it. With 1700 seconds left and a step of 10 it starts at 100 / 10 =
        // 10. Outside the last half hour it starts from 0.
        if (left > 0 && left < kPhaseSeconds) base_nums_ = static_cast<int>(std::ceil((kPhaseSeconds - left) / show_info_.time_step));
        refreshWatchNums();
        widget.every(show_info_.time_step, [this](double) { refreshWatchNums(); });
        // Until this has run, checkRandomDanMu() adds nothing, so at first only real comments fly.
        widget.after(kQuietAtFirst, [this] {
            random_danmu_ = true;
            checkRandomDanMu();
        });
    }

private:
    // The size of comments_ matters beyond the layout: showDanMuTxt() starts at its width, and
    // takeHeight() takes a share of its height.
    void fillScreen() const {
        constexpr float kBarHeight = 30;
        Size screen = View::visible();
        widget.setSize(screen);
        comments_.setSize(screen);
        widget.get("lay_btns").setPosition(screen.w / 2, kBarHeight);
        widget.get("lay_nums").setPosition(0, screen.h);
        widget.get("btn_show").setPosition(screen.w, 0);
    }

    // The number of spectators -----------------------------------------------------------------------------------

    void refreshWatchNums() {
        constexpr int kLargestStep = 5, kUpInTen = 7;
        // Below min the number grows by one each time. Once it has got there can_add_ stays false
        // for good, and the random steps take over.
        can_add_ = can_add_ && base_nums_ < show_info_.min;
        if (can_add_) {
            ++base_nums_;
        } else {
            int step = randomInt(1, kLargestStep);
            // Seven of the ten draws go up, so the number drifts towards max and then wavers below
            // it. At 48 of 50 a step of +5 ends at 50.
            base_nums_ = std::clamp(base_nums_ + (randomInt(1, 10) <= kUpInTen ? step : -step), show_info_.min, show_info_.max);
        }
        showWatchNums();
    }

    // Added as double, so the sum cannot overflow an int.
    void showWatchNums() const { widget.get<Text>("txt_num_value").set(numberText(double(base_nums_) + real_nums_)); }

    // Writing ----------------------------------------------------------------------------------------------------

    void askForText() {
        constexpr int kLongest = 30;
        auto take = whileOpen([this](const std::string& text) { setTyped(text); });
        Com_inputPanel({.placeHolder = placeholder_, .lastContent = typed_, .maxLen = kLongest, .callback = take});
    }

    // What was typed is kept apart from what the label shows, so the placeholder can never be sent
    // as a comment.
    void setTyped(const std::string& text) {
        typed_ = text;
        input_.set(text.empty() ? placeholder_ : text).setColor(Color::hex(text.empty() ? 0x9A948A : 0xFAE9C4));
    }

    // Empty text and mere spaces are not sent. Nothing is drawn here: a comment is drawn when
    // receive() gets it, in the player's own colour if it bears the player's id.
    void send() {
        if (typed_.find_first_not_of(' ') == std::string::npos) return;
        net().sendPbMsg(C_2091_IdMsg, {{"strValue", typed_}});
        setTyped("");
    }

    // Comments ---------------------------------------------------------------------------------------------------

    void receive(const Value& comment) {
        // The message carries the whole count, which replaces the old one, also while comments are
        // switched off.
        real_nums_ = comment["intValue"].i();
        showWatchNums();
        showDanMuTxt(comment["strValue2"].str(), comment["strValue"] == net().mId);
    }

    // Flies one comment from right to left at an even speed. The way is cut in two only to call
    // checkRandomDanMu() at a random point: with a split of 0.3 the first 70% of the way take 4.9
    // seconds and the rest 2.1. The anchor is the right end of the words, so they are gone from
    // view when they reach 0.
    void showDanMuTxt(const std::string& words, bool isOwn) {
        constexpr double kCrossing = 7;            // seconds
        constexpr Color kOwn{30, 144, 255}, kOthers{255, 255, 0};
        // While switched off, comments are dropped and not kept for later. This stands before
        // takeHeight(), so no band is used up.
        if (!isOn_) return;
        Vec2 start{comments_.width(), takeHeight()};
        Text comment = MyUtil::newUILabel(
            {.text = words,
             .fontSize = 26,
             .color = isOwn ? kOwn : kOthers,
             .anchor = Vec2{1, 0.5f},
             .position = start,
             .outline = Color{0, 0, 0}});
        float split = static_cast<float>(randomInt(3, 8)) / 10;
        auto check = [this] { checkRandomDanMu(); };
        auto leave = [comment, check] {
            // Removed before the check, which counts the children: otherwise the one that leaves
            // would still count and might not be replaced.
            comment.remove();
            check();
        };
        comments_.add(comment).run(act::sequence({act::moveTo(kCrossing * (1 - split), {start.x * split, start.y}), act::call(check),
                                                  act::moveTo(kCrossing * split, {0, start.y}), act::call(leave)}));
    }

    // One of ten bands in the upper half; none comes again before all were used.
    float takeHeight() {
        if (res_posys_.empty()) res_posys_ = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
        auto band = res_posys_.begin() + randomInt(0, static_cast<int>(res_posys_.size()) - 1);
        // Band 0 lies at 0.925 of the height and band 9 at 0.475. The band is read before erase(),
        // which makes the iterator invalid.
        float share = 0.925f - 0.05f * static_cast<float>(*band);
        res_posys_.erase(band);
        return comments_.height() * share;
    }

    // Adds one comment at most. Each comment calls this twice on its way, so one can bring on two,
    // and their number grows until cur_danmu_min is reached.
    void checkRandomDanMu() {
        if (random_danmu_ && comments_.childCount() < show_info_.cur_danmu_min)
            showDanMuTxt(GameConfigManager::getRandomDanMuText().str(), false);
    }

    void switchComments() {
        isOn_ = !isOn_;
        widget.get<Image>("icon").load(isOn_ ? "btn_dm_open.png" : "btn_dm_close.png");
        // Switching off removed the comments whose flight keeps the checks going, so switching on
        // has to start them again.
        if (isOn_) checkRandomDanMu();
        else comments_.removeChildren();
    }

    // Read once, when the panel is made; onOpen() already needs its time_step.
    Audience show_info_ = audienceNow();
    Node comments_;
    Text input_;
    std::string placeholder_, typed_;
    // The bands still unused in this round.
    std::vector<int> res_posys_;
    int base_nums_ = 0, real_nums_ = 0;
    bool isOn_ = true, can_add_ = true, random_danmu_ = false;
};
PANEL(Layer_danmu, .layerLv = 0, .zorder = 8);
