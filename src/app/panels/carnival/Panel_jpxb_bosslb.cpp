// The boss gift: three goals earn a spin of one reel each, and one of three final rewards can be taken.
#include <algorithm>
#include <array>

#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/colored.h"
#include "app/ui/draws/draw_round.h"
#include "app/ui/draws/reels.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;

// The sub rows, and the entries of an answer, are the three reels and then the three final rewards.
class Panel_jpxb_bosslb : public ActivityPage {
public:
    Panel_jpxb_bosslb() : ActivityPage({.layout = "UI_jpxb_bosslb.csb", .storesStatuses = false}) {}

private:
    static constexpr int kReels = Reels::kReels, kFinals = 3;

    void build() override {
        // The rows are read once and then addressed by position: 1 to 3 are the reels, kReels +
        // tier gives 4 to 6 for the final rewards.
        rows_ = subRows();
        reels_ = Reels(widget);
        for (int reel = 1; reel <= kReels; ++reel) {
            reels_.show(reel, rows_[reel]["rewardPar"]);
            // Each reel starts on a different place of its list: reel 2 on its second reward, reel
            // 3 on its third.
            reels_.resetPosition(reel, rows_[reel]["rewardPar"][reel][1]);    // three alike would look like a win
        }
        List lines;
        for (const std::string& line : util::split(rows_[1]["desc"].str(), "&")) lines.push(line);
        Com_listView(widget.get("list_reward_desc"), lines, [](Node cell, const Value& line) { cell.get<Text>("text").set(line); });

        // Outcomes count from 0 and the places on a reel from 1, so outcome 0 stops at place 1.
        // nextReel_ must still name the turning reel here; countSpin() moves it on. The round
        // learns of the end through finish().
        auto spinReel = [this](int outcome) { return reels_.startRole2Index(nextReel_, outcome + 1, [this] { round_.finish(); }); };
        auto askAgain = [this](auto answered) { query(answered); };
        round_ = DrawRound(*this, {.roll = spinReel, .rolled = [this] { countSpin(); }, .askAgain = askAgain});
        widget.get("btn_start").onClick([this] { start(); });
    }

    // Drops the round and the numbers of an earlier answer, so that the goals and final rewards
    // drawn here do not show old statuses.
    void onSelected() override {
        round_.abandon();
        spinsLeft_ = 0;
        finals_ = {};
        showGoals();
        showFinals();
    }

    void onLeft() override { round_.abandon(); }

    void onReply(const Value& reply) override {
        spinsLeft_ = std::max(reply["count"].i() - reply["time"].i(), 0);
        // Goals reached less spins left are the spins used. With 2 goals reached and 1 spin left,
        // one is used, and reel 2 is next.
        nextReel_ = goalsReached() - spinsLeft_ + 1;
        for (int tier = 1; tier <= kFinals; ++tier) finalStatus(tier) = entryAt(kReels + tier)["status"].i();
    }

    void draw() override {
        for (int reel = 1; reel <= kReels; ++reel) {
            // Only a reel with a result is moved; the others keep the place that build() gave
            // them.
            if (isSpun(reel)) reels_.resetPosition(reel, entryAt(reel)["str"]);
            // The number of goals counts, not which ones: with goals 1 and 3 reached, reels 1 and
            // 2 are in colour and reel 3 is grey.
            reels_.setGray(reel, reel > goalsReached());
        }
        showSpins();
        showGoals();
        showFinals();
    }

    void showSpins() const { widget.get<Text>("txt_count").set(formatText("%d/3", {spinsLeft_})).setColor(metTint(spinsLeft_ > 0)); }

    void showGoals() const {
        auto drawGoal = [this](Node cell, const Value& line, int reel) {
            double target = targetOf(reel);
            // Progress stops at the target, so 7 of 5 reads as 5 of 5.
            double progress = std::min(entryAt(reel)["count"].num(), target);
            // The wording of the last goal has two places for numbers and that of the others
            // three, so the arguments must match the line.
            std::string text = reel < kReels ? formatText(line.str(), {target, progress, target})
                                             : formatText(line.str(), {progress, target});
            cell.get<Text>("text").set(text).setColor(metTint(progress >= target));
        };
        Com_listView(widget.get("list_get_way"), LangConst["jpbx_get_way"], {.fadeIn = false}, drawGoal);
    }

    void showFinals() {
        Com_listView(widget.get("list_reward"), kFinals, {.fadeIn = false}, [this](Node cell, const Value&, int tier) {
            Value reward = rows_[kReels + tier]["rewardPar"][1];
            MyUtil::setItemInfo(cell.get("img_icon"), {.id = reward[1], .count = reward[2], .is_bind = 1});
            auto takeTier = [this, tier] { takeFinal(tier); };
            ClaimRow(cell).show({.status = finalStatus(tier), .title = LangConst["jpbx_reward_title"][tier].str(), .claim = takeTier});
            cell.get("btn_get").setTouchable(true);            // also while it is grey: the server tells what is missing
            cell.get("img_dj").setVisible(tier == 1);
        });
    }

    // Before an answer, or while a round runs, a tap is ignored without a word. With spins left,
    // the request goes out for the first reel that has no result.
    void start() {
        if (!reply() || round_.isBusy()) return;
        if (spinsLeft_ <= 0) return net().showErrTxt("剩余次数不足");
        if (nextReel_ > kReels) return;
        int reel = 1;
        while (reel <= kReels && isSpun(reel)) ++reel;
        // The id from the answer goes first; the configured row only steps in when the answer has
        // no entry for this reel.
        if (reel <= kReels) round_.start(activityId(), entryAt(reel) ? entryAt(reel)["id"] : rows_[reel]["id"]);
    }

    // Keeps the books for one finished spin. With 2 spins left and reel 2 turned, it leaves 1 spin
    // and reel 3. The count must fall before resertRoleRed(), which derives the status from it.
    void countSpin() {
        reels_.stop();
        ++nextReel_;
        spinsLeft_ = std::max(spinsLeft_ - 1, 0);
        showSpins();
        resertRoleRed();
    }

    // The three reel rows share one status, since a spin left over belongs to no particular row.
    void resertRoleRed() const { tellStatus(1, kReels, spinsLeft_ > 0 ? Active_CanGet : Active_HasGet); }

    void takeFinal(int tier) {
        // The usual marking is switched off because one claim settles three rows; onGetEndReward()
        // records that instead.
        claim(rows_[kReels + tier]["id"], {.marksTaken = false, .store = [this, tier] { onGetEndReward(tier); }});
    }

    // Whoever takes one has given up the other two.
    void onGetEndReward(int tier) {
        // Only this tier changes in finals_, while ActiveManager is told that rows 4 to 6 are all
        // taken.
        finalStatus(tier) = Active_HasGet;
        tellStatus(kReels + 1, kReels + kFinals, Active_HasGet);
    }

    void tellStatus(int firstRow, int lastRow, int status) const {
        for (int position = firstRow; position <= lastRow; ++position)
            ActiveManager::updateSubActiveStatus(activityId(), rows_[position]["id"], status, true);
    }

    int goalsReached() const {
        int reached = 0;
        // Each comparison adds 1 or 0, so goals may be reached in any order.
        for (int reel = 1; reel <= kReels; ++reel) reached += entryAt(reel)["count"].num() >= targetOf(reel);
        return reached;
    }

    Value entryAt(int position) const { return reply()["list"][position]; }
    bool isSpun(int reel) const { return !entryAt(reel)["str"].str().empty(); }
    double targetOf(int reel) const { return rows_[reel]["completeConditionPar"][1].num(); }
    // Tiers count from 1 and the array from 0. The reference lets callers assign through it;
    // nothing checks the range, so pass only 1 to 3.
    int& finalStatus(int tier) { return finals_[static_cast<size_t>(tier - 1)]; }

    Value rows_;
    Reels reels_;
    DrawRound round_;
    int spinsLeft_ = 0, nextReel_ = 1;
    std::array<int, kFinals> finals_{};
};
PAGE(Panel_jpxb_bosslb);
