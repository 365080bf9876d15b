// Demon slaying: the day's rings, dealt one at a time, and a last reward when all are done.
#include "app/const/privileges.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/EffectManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/parse.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/costs.h"
#include "app/panels/task/npc_task_panel.h"
#include "app/server_days.h"
#include "app/ui/window.h"

using namespace Const;

// One query brings the present ring, and its count decides between two drawings on the same nodes:
// the ring with its buttons, or the last reward. Claiming or finishing asks again and so draws
// what follows, while accepting a ring or going to it closes the panel. Since nodes are reused,
// each drawing has to set again whatever the other one moved, showed or hid.
class Panel_taskchumo : public NpcTaskPanel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_taskchumo_index.csb");
        first_ = widget.get("btn_state_1");
        second_ = widget.get("btn_state_2");
        price_ = widget.get("text");
        // The heights of the layout are kept as a base. Later moves start from them and not from
        // the present place, so repeated drawings don't add up.
        firstY_ = first_.y();
        secondY_ = second_.y();
        priceY_ = widget.get("lay_price").y();
        // Nothing can be tapped before the first answer says which ring it is.
        for (Node waiting : {first_, second_, price_}) waiting.setVisible(false);
        on(EVENT_DAY_UPDATE, [this] {
            if (isDone()) showLastReward();        // its price goes by the server's day
        });
        on(EVENT_UPDATE_BUFF, [this] {
            // While the reward waits, the price shows exactly when diamonds aren't saved, so equal
            // values mean that the drawing is out of date. Once the reward is taken the price is
            // hidden, and a redraw changes nothing.
            if (isDone() && price_.visible() == savesDiamonds()) showLastReward();
        });
        widget.get("txt_tip_vip").onClick([this] { showPrivileges(); }).setVisible(!net().checkVipLevel(Privilege::kByCard, kCard));
        return widget;
    }

    void onOpen(const Value&) override { query(); }

private:
    void query() {
        ask(C_716_NULL, {}, [this](const Value& ring) {
            // Stored first, because isDone() reads it in the lines below.
            ring_ = ring;
            dropEnded(TASK_CHUMO, isDone() ? Value() : List{Record{{"strValue", ring["id"]}, {"intValue", ring["status"].i()}}});
            showLeft(widget.get("txt_left"), ring["count"].i());
            if (isDone()) showLastReward();
            else showRing();
        });
    }

    // False until the first answer, so a new day or a changed buff draws nothing too early.
    bool isDone() const { return ring_ && ring_["count"].i() <= 0; }

    void showRing() {
        constexpr int kUsualTarget = 100, kPriceOfFinish = 100;
        constexpr float kAloneLower = 20;
        Value row = GameConfigManager::getTask(ring_["id"]);
        int state = ring_["status"].i();
        widget.get<UIRichText>("txt_taskscript").setString(describe(row, state, kUsualTarget));
        showInMiddle(widget.get("list_item"), rewardsOf(row));

        // A card that has run out still counts here; the server knows better.
        bool hasCard = playerValue(attr_Vip3_EndTime) > 0;
        bool readsFree = hasCard && state == TASK_STATE_CAN_ACCEPT;
        bool complete = state == TASK_STATE_COMPLETE;
        // A complete ring is claimed, an accepted one is gone to, and any other state counts as
        // not yet taken.
        if (complete) offer(first_, {LangConst("btn_task1"), [this] { claim(C_715_IdMsg, ringId()); }, true});
        else if (state == TASK_STATE_ACCEPTED) offer(first_, {LangConst("btn_task4"), [this] { go(); }});
        else offer(first_, {LangConst("btn_task2"), [this] { take(); }});
        auto finishNow = [this, hasCard] {
            if (hasCard) finishByCard();
            else finishAtOnce();
        };
        Choice finish{LangConst(readsFree ? Key("btn_task7") : Key("btn_task5")), finishNow, hasCard};
        // A complete ring gets an empty choice here, and the first button moves down by 20, as it
        // then stands alone.
        offer(second_, complete ? Choice{} : finish);
        first_.setY(complete ? firstY_ - kAloneLower : firstY_);
        placeSecond(false);
        showPrice(price_, kPriceOfFinish);
        price_.setVisible(!complete && !readsFree);
        // Both belong to the last reward and may still show from an earlier drawing.
        widget.get("txt_szmj").setVisible(false);
        widget.get("all_finish").setVisible(false);
    }

    void showLastReward() {
        constexpr int kPlain = 1, kMultiplied = 2;
        widget.get<UIRichText>("txt_taskscript").setString(LangConst("pc_paohuan1"));
        showInMiddle(widget.get("list_item"), GameConfigManager::getCMAwardInfo()["reward"]);

        // Once the reward is taken both buttons get empty choices, and "all_finish" shows in place
        // of the price or the note on saving.
        bool waits = ring_["isUse"].i() == 0;
        Multiplied multiplied = multipliedToday();
        auto choice = [&](const std::string& title, int kind) {
            return waits ? Choice{title, [this, kind] { claim(C_749_IntIdMsg, {{"intValue", kind}}); }} : Choice{};
        };
        offer(first_.setY(firstY_), choice(LangConst("btn_task1"), kPlain));
        offer(second_, choice(multiplied.title, kMultiplied));
        placeSecond(true);
        showPrice(price_, multiplied.cost);
        price_.setVisible(waits && !savesDiamonds());
        widget.get("txt_szmj").setVisible(waits && savesDiamonds());
        widget.get("all_finish").setVisible(!waits);
        LayerManager::cameUnderTheFinger();        // its button, where the last ring's was: taken plainly it can't be multiplied
    }

    // Who finishes ring after ring for nothing goes on tapping the same spot: there the last reward has its price, not the button.
    void placeSecond(bool belowPrice) const {
        constexpr float kButtonDown = 54, kPriceUp = 49;
        // Moves the two apart for the last reward, the button down by 54 and the price up by 49;
        // for a ring both go back to their places in the layout.
        second_.setY(secondY_ - (belowPrice ? kButtonDown : 0));
        widget.get("lay_price").setY(priceY_ + (belowPrice ? kPriceUp : 0));
    }

    struct Multiplied {
        std::string title;
        int cost = 0;
    };
    static const char* titleOfMultiple(int times) {
        switch (times) {
            case 2: return "双倍领取";
            case 3: return "三倍领取";
            case 4: return "四倍领取";
            default: return "";
        }
    }

    // Finds the entry whose days include the server's present day: "1-7,2,100" on day 5 gives the
    // double reward for 100 diamonds. If several fit, the last one wins; if none does, the title
    // is empty and the cost 0.
    static Multiplied multipliedToday() {
        Multiplied found;
        for (const Value& entry : GameConfigManager::getCMAwardInfo()["gold"].items()) {
            Value parts = util::splitList(entry, ",");             // "first-last" day, multiple, diamonds
            if (!GameConfigManager::inRange(parts[1].str(), game::getSvrOpenDay())) continue;
            found = {titleOfMultiple(parts[2].i()), parts[3].i()};
        }
        return found;
    }

    // What the buttons do ----------------------------------------------------------------------------------------

    Value ringId() const { return {{"strValue", ring_["id"]}}; }

    // Taking the ring records it with the status from the answer; the drawing step then sets off
    // on the task and closes the panel.
    void take() {
        auto drawAnswer = [this](const Value& ring) {
            TaskControl::doTaskById(ring["id"]);
            close();
            EffectManager::showEffect("taskAccept");
        };
        ask(C_711_IdMsg, ringId(),
            {.store = [](const Value& ring) { TaskControl::addTaskById(ring["id"], ring["status"].i()); }, .draw = drawAnswer});
    }

    // Sends nothing, since the ring is already accepted. The panel closes last, after ring_ has
    // been read.
    void go() {
        holdTask(ring_["id"]);
        TaskControl::doTaskById(ring_["id"]);
        close();
    }

    void finishAtOnce() {
        // Takes the id from the request that was sent, not from ring_, so it needs nothing of the
        // panel. The ring is only marked complete here; its reward is claimed with the first
        // button after the new query.
        auto storeAnswer = [](const Value&, const Value& sent) {
            TaskControl::addTaskById(sent["strValue"], TASK_STATE_COMPLETE);
            GuideManager::triggerGuildByType(guide_type_taskComplete);
        };
        ask(C_714_IdMsg, ringId(), {.store = storeAnswer, .draw = [this] { query(); }});
    }

    // Unlike finishAtOnce this marks no task as complete; it relies on the new query for the state
    // that follows, and tells of the rewards in a prompt with one button.
    void finishByCard() {
        ask(C_748_IdMsg, ringId(), [this] {
            GuideManager::triggerGuildByType(guide_type_taskComplete);
            query();
            PromptManager::showPrompt(LangConst("paohuan_rewards"), {}, {}, {{"buttonNum", 1}});
        });
    }

    // Serves the reward of a ring and both kinds of the last reward, which differ only in request
    // and body. The accepted task is removed before the daily entry is refreshed, and the query
    // then brings the next ring or the end.
    void claim(int request, const Value& body) {
        auto storeAnswer = [] {
            TaskControl::removeTaskAcceptedByType(TASK_CHUMO);
            TaskControl::refreshEveryDayTaskById(TASK_CHUMO);
        };
        auto drawAnswer = [this] {
            EffectManager::showEffect("taskFinish");
            query();
        };
        ask(request, body, {.store = storeAnswer, .draw = drawAnswer});
    }

    void showPrivileges() {
        close();
        LayerManager::open("Panel_vip_base", {{"tab", 2}});
    }

    static constexpr int kCard = Privilege::kKingCard;         // it finishes rings for nothing
    Node first_, second_, price_;
    float firstY_ = 0, secondY_ = 0, priceY_ = 0;
    Value ring_;
};
PANEL(Panel_taskchumo);
