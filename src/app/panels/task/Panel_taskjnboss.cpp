// The bounty hunter's four offers of bosses to capture. One can be held at a time; refreshing deals them anew.
#include <algorithm>

#include "app/control/task/TaskControl.h"
#include "app/manager/EffectManager.h"
#include "app/manager/config/monsters.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/task/npc_task_panel.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;

// Draws up to four offers from the list the server sends, and turns the state of each into the
// buttons it gets. A granted board goes through show(), which replaces offers_ and freeRefreshes_
// and redraws from them. Presses pass through confirm(), which may put a question first, and then
// ask() sends the request. Accepting and finishing patch the one offer in offers_, while claiming
// asks for a new board.
class Panel_taskjnboss : public NpcTaskPanel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_task_jinaboss.csb");
        widget.get("btn_refresh").onClick([this] { refresh(); });
        widget.get("btn_refresh_all").onClick([this] { refreshAll(); });
        widget.get("btn_message").onClick([] { LayerManager::open("Panel_jzboss_base"); });
        MyUtil::bindHelp(widget.get("btn_help"), "jnboss");
        // refresh() and refreshAll() give ask() no callback, so the offers they bring are drawn
        // from here.
        on(S_1997_OpenChuMoTaskResp, ifGranted([this](const Value& body) { show(body); }));
        // The visibility of txt_szmj_finish records what updateUI() last drew, so a buff event
        // redraws the panel only if savesDiamonds() has changed since.
        on(EVENT_UPDATE_BUFF, [this] {
            if (widget.get("txt_szmj_finish").visible() != savesDiamonds()) updateUI();        // it has ended, as at midnight
        });
        updateUI();
        return widget;
    }

    void onOpen(const Value&) override { query(); }

private:
    void query() {
        ask(C_1996_NULL, {}, [this](const Value& board) { show(board); });
    }

    void show(const Value& board) {
        offers_ = board["list"];
        freeRefreshes_ = board["count"].i();
        dropEnded(TASK_TAOFABOSS, offers_);        // still held, it would bar the others
        updateUI();
    }

    void updateUI() {
        bool saves = savesDiamonds();
        widget.get("txt_szmj_refresh").setVisible(saves);
        widget.get("txt_szmj_finish").setVisible(saves);
        showLeft(widget.get("text_left_title").get("text"), net().getPlayerValue(attr_JNBoss_Left_count).i());
        // With two free refreshes left the title ends in "(2)". While savesDiamonds() holds the
        // number is left out, because refresh() then asks for no payment whether free ones remain
        // or not.
        std::string title = LangConst(freeRefreshes_ > 0 ? Key("common_refresh_free") : Key("common_refresh"));
        if (freeRefreshes_ > 0 && !saves) title += formatText("(%d)", {freeRefreshes_});
        widget.get<Button>("btn_refresh").setTitle(title);
        // Places count from 1 in both the layout and the list: offers_[1] fills group_1. A place
        // without a configured task is hidden by showOffer().
        for (int place = 1; place <= kOffers; ++place) showOffer(widget.get<Image>("group_" + std::to_string(place)), offers_[place]);
    }

    void showOffer(Image group, const Value& entry) {
        constexpr int kUsualTarget = 100;
        Value id = entry["strValue"];
        Value row = GameConfigManager::getTask(id);
        group.setVisible(bool(row));
        if (!row) return;
        // Already clamped to 1..kMostStars, so it can name the picture and index the colour table
        // below.
        int stars = starsOf(entry);
        int state = entry["intValue"].i();
        showArtOr(group, formatText("img_%dstar.png", {stars}), "cell");
        lightStars(group.get("lay_star"), stars);
        showMonsterPicture(group.get("img_monster"), row["mapUrl"].str(), GameConfigManager::getMonster(row["conditionsPar"][1]), stars);
        group.get<UIRichText>("text_task_name").setString(describe(row, state, kUsualTarget));
        std::string rewards;
        for (const Value& reward : rewardsOf(row).items())
            util::addPart(rewards, "\n", ItemConst::getItemName(reward["itemId"]) + "*" + reward["count"].str());
        group.get<Text>("text_jiangli").set(rewards).setColor(color_quality_4b[stars]);

        // All three choices go to offer() on every draw, filled or not, since the same buttons
        // must also serve the offer's next state. The callbacks hold id by value because they run
        // long after this call has returned.
        Choice first, finish, go;
        if (state == TASK_STATE_CAN_ACCEPT) first = {LangConst("btn_task2"), [this, id, stars] { take(id, stars); }};
        if (state == TASK_STATE_COMPLETE) first = {LangConst("btn_task1"), [this, id] { claim(id); }, true};
        if (state == TASK_STATE_ACCEPTED) {
            finish = {LangConst("btn_task5"), [this, id] { finishAtOnce(id); }};
            go = {LangConst("btn_task4"), [this, id] { goFor(id); }};
        }
        offer(group.get("btn_state_1"), first);
        offer(group.get("btn_state_2"), finish);
        offer(group.get("btn_state_3"), go);
        group.get("img_finish").setVisible(state == TASK_STATE_PASSED);
    }

    // An offer ---------------------------------------------------------------------------------------------------

    void take(const Value& id, int stars) {
        // Looks at the tasks TaskControl holds, not at offers_. That is why advance() must store
        // an accepted task and claim() must drop it: otherwise this test would give the wrong
        // answer for the next offer.
        if (TaskControl::hasTaskByType(TASK_TAOFABOSS)) return net().showError("e_chumo1");
        // An offer of three stars or fewer asks whether the player really wants it; one of four
        // stars is accepted without a question.
        confirm(stars < kMostStars, "task_jn_2", TAOFABOSS_MAX, [this, id] { advance(C_1998_IdMsg, id, TASK_STATE_ACCEPTED); });
    }

    void finishAtOnce(const Value& id) {
        confirm(!savesDiamonds(), "task_jn_3", TAOFABOSS_FINI, [this, id] { advance(C_1999_IdMsg, id, TASK_STATE_COMPLETE); });
    }

    // Shared by accepting and finishing at once. The new state is the one the caller passes, not
    // one read from the answer. The store step touches no member of the panel; everything that
    // needs the panel is in the draw step.
    void advance(int request, const Value& id, int state) {
        auto drawAnswer = [this, id, state] {
            // Relies on entry sharing its data with offers_: if the loop gave deep copies,
            // updateUI() would draw the old state again.
            for (const Value& entry : offers_.items())
                if (entry["strValue"] == id) entry.set("intValue", state);
            if (state == TASK_STATE_ACCEPTED) EffectManager::showEffect("taskAccept");
            updateUI();
        };
        ask(request, {{"strValue", id}}, {.store = [id, state] { TaskControl::addTaskById(id, state); }, .draw = drawAnswer});
    }

    // id refers to the copy kept in the button's callback, so it is used up before close() is
    // called.
    void goFor(const Value& id) {
        holdTask(id);
        TaskControl::doTaskFlyCmd(id);
        close();
    }

    void claim(const Value& id) {
        auto drawAnswer = [this] {
            EffectManager::showEffect("taskFinish");
            query();
        };
        // The empty list means that no task of this type counts as still offered, so the claimed
        // one is dropped. A refusal also asks for the board, because the one on screen no longer
        // agrees with the server.
        ask(C_2000_IdMsg, {{"strValue", id}},
            {.store = [] { dropEnded(TASK_TAOFABOSS, {}); }, .draw = drawAnswer, .refused = [this] { query(); }});
    }

    // New offers -------------------------------------------------------------------------------------------------

    void refresh() {
        constexpr double kBetweenQuestions = 0.1;
        if (refusedForReward()) return;
        // With no free refresh, no saving and an open four-star offer, the player gets two
        // questions, task_jn_4 about the offer and then task_jn_5 about the price, before intValue
        // 0 is sent. With a free refresh the second is skipped.
        bool costs = freeRefreshes_ <= 0 && !savesDiamonds();
        auto pay = [this, costs] { confirm(costs, "task_jn_5", JNBOSS_RECOST, [this] { ask(C_1997_IntIdMsg, {{"intValue", 0}}); }); };
        if (!bestOfferIsOpen()) return pay();
        confirm(true, "task_jn_4", JNBOSS_FULL, [this, costs, pay] {
            // The pause is needed only when pay() opens a second prompt out of the answer to the
            // first. Without a price there is no second prompt and the request goes out directly.
            if (costs) widget.after(kBetweenQuestions, pay);
            else pay();
        });
    }

    void refreshAll() {
        if (!refusedForReward()) confirm(true, "task_jn_1", {}, [this] { ask(C_1997_IntIdMsg, {{"intValue", 1}}); });
    }

    // Not a pure test: it also shows the error. Both kinds of refresh call it first, so a finished
    // offer whose reward is unclaimed cannot be replaced from here.
    bool refusedForReward() const {
        for (const Value& entry : offers_.items()) {
            if (entry["intValue"] != TASK_STATE_COMPLETE) continue;
            net().showError("e_rewardnotget");
            return true;
        }
        return false;
    }

    // Compares states by number, so it depends on the order of the TASK_STATE constants. Offers
    // that are complete never matter here, as refusedForReward() has already stopped the refresh.
    bool bestOfferIsOpen() const {
        for (const Value& entry : offers_.items())
            if (starsOf(entry) == kMostStars && entry["intValue"].i() <= TASK_STATE_ACCEPTED) return true;
        return false;
    }

    // Without a question, then runs inside this very call; with one, it runs later and is wrapped
    // in whileOpen(), since it uses the panel.
    void confirm(bool needed, Key question, const Value& silencer, std::function<void()> then) {
        if (needed) PromptManager::showPrompt(LangConst(question), whileOpen(std::move(then)), {}, {{"check", silencer}});
        else then();
    }

    static int starsOf(const Value& entry) {
        // A quality of 0 becomes 1 and one of 7 becomes 4, which keeps the result usable as an
        // index.
        return std::clamp(GameConfigManager::getTask(entry["strValue"])["quality"].i(), 1, kMostStars);
    }

    static constexpr int kOffers = 4, kMostStars = 4;
    Value offers_;                                 // {strValue = task id, intValue = state}
    int freeRefreshes_ = 0;
};
PANEL(Panel_taskjnboss);
