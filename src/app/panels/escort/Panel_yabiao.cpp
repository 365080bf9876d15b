// The escort envoy's five carts: one is offered, and may be drawn anew before it is taken.
#include "app/control/task/TaskControl.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/monsters.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/panels/escort/escort_rewards.h"
#include "app/ui/answers.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/window.h"

using namespace Const;
using GameConfigManager::getTask;

// The answer to 717 becomes state_, and a later draw overwrites only its "id" and "totalcount".
// Redraws caused by items or by double time therefore show the current offer without asking the
// server again.
class Panel_yabiao : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kFreeAtFirst = 3;
        widget = LayerManager::LoadWidget("UI_yabiao.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/yb_bg2.jpg", true);
        const Value hours = GameConfigManager::getGameActivityById("hd007")["openTime"];
        widget.get<Text>("txt_shuangbeitishi").set(formatText("180级可押运，每日%s奖励翻倍", {hours}));
        // Stands in until the answer to 717 arrives; showOffer then puts the number from the state
        // in its place.
        showRefreshCost(kFreeAtFirst);
        for (const char* box : {"btn_zidonggoumai", "check_buy"}) MyUtil::bindText2CheckBox(widget.get<CheckBox>(box));
        widget.get("btn_zidonggoumai").get<Text>("txt").set(Com_item::getItemName(kToken) + autoBuyWords(kToken));
        // The offered cart is found by comparing its id with these, so an offer that is not in the
        // list lights no cell.
        List tasks{"T10040011", "T10040012", "T10040013", "T10040014", "T10040015"};
        carts_ = Com_listView(widget.get("list"), tasks, [](Node cell, const Value& id) { fillCart(cell, getTask(id)); });
        showDoubleTime();
        on(EVENT_ACTIVE_OPEN_CHANGE, [this] { showDoubleTime(); });
        widget.get("btn_shuaxinqiuche").onClick([this] { refresh(); });
        widget.get("btn_lingquqiuche").onClick([this] { confirmStart(); });
        on(S_717_GetYaBiaoResp, ifTold([this](const Value& state) { showState(state); }));
        on(EVENT_ITEM_CHANGE, [this] {
            // Before the first answer the number of free draws is unknown, so a change of items
            // leaves the initial line as it is.
            if (state_) showRefreshCost(state_["totalcount"].i());
        });
        return widget;
    }

    void onOpen(const Value&) override {
        net().sendPbMsg(C_717_NULL);
        // With an escort already under way there is nothing to take here, so the window closes as
        // soon as it opens.
        if (TaskControl::hasTaskByType(TASK_ESCORT)) close();
    }

private:
    static constexpr char kToken[] = "I2201001";   // for a further draw

    static void fillCart(Node cell, const Value& task) {
        cell.get<Text>("txt_name").set(task["name"]).setColor(color_quality_4b[task["quality"].i()]);
        showMonsterPicture(cell.get("img_che"), task["mapUrl"].str(), GameConfigManager::getMonster(task["monsterId"]), task["quality"].i());
        // Reward applies the doubling itself, at the moment the cell is filled; a filled cell
        // keeps its old amount until the list is refreshed.
        cell.get<Text>("txt_money").set(Value(Escort::Reward(task, Escort::kGold).count));
        cell.get<Text>("txt_weiming").set(Value(Escort::Reward(task, Escort::kPrestige).count));
    }

    // The hint is visible only outside double time. The list is refreshed because its amounts
    // depend on the hour, and the offer is shown after it because fillCart does not set the light
    // of the chosen cart.
    void showDoubleTime() {
        widget.get("txt_shuangbeitishi").setVisible(!Escort::isDoubleTime());
        carts_.refresh();
        if (state_) showOffer();
    }

    // "counter" is the allowance and "count" what has been used: 3 and 1 leave 2. Needs state_.
    int escortsLeft() const { return state_["counter"].i() - state_["count"].i(); }
    int isTicked(const char* box) const { return widget.get<CheckBox>(box).selected() ? 1 : 0; }

    void showState(const Value& state) {
        state_ = state;
        int robberies = state["maxRobCount"].i();
        // The remainder is held at zero: a maximum of 3 with 4 robberies counted shows "0/3", not
        // "-1/3".
        widget.get<Text>("txt_jieqiucishu").set(formatText("%d/%d", {std::max(0, robberies - state["robCount"].i()), robberies}));
        widget.get<Text>("txt_j03").set(Value(robberies));
        widget.get<Text>("txt_lingqucishu").set(formatText("%d/%d", {escortsLeft(), state["counter"].i()}));
        showOffer();
    }

    // Reads state_ without a check, so callers must have set or tested it. Cells and data are both
    // counted from 1 and share the index.
    void showOffer() const {
        for (int at = 1; at <= carts_.getItemNums(); ++at)
            carts_.getItemAtIndex(at).get("img_light").setVisible(carts_.getData()[at] == state_["id"]);
        widget.get<Text>("txt_qiutuname").set(getTask(state_["id"])["name"]);
        showRefreshCost(state_["totalcount"].i());
    }

    // While free draws are left the line tells how many. At zero it names the token and the number
    // held, coloured by whether there is at least one.
    void showRefreshCost(int freeLeft) const {
        int held = net().getItemCountById(ItemConst::packgeIndex, kToken);
        widget.get<UIRichText>("txt_cost")
            .setString(freeLeft > 0 ? LangConst("richtxt_yabiao_free", freeLeft)
                                    : LangConst("richtxt_yabiao_cost", Com_item::getItemName(kToken), metColor(held > 0), held));
    }

    // Draws another cart in place of the offered one. Without a state or without escorts left
    // nothing is sent; otherwise the request carries the present offer and whether automatic
    // buying is ticked.
    void refresh() {
        if (!state_) return;
        if (escortsLeft() <= 0) return MyUtil::showTxtTips("剩余押镖次数不足");
        Record request{{"strValue", state_["id"]}, {"intValue", 0}, {"intValue2", isTicked("btn_zidonggoumai")}};
        ask(C_719_Int2StrMsg, request, [this](const Value& offer) {
            Value id = offer["strValue"];
            // The draw may return the same cart, which gets a tip without a name. The comparison
            // has to come before state_ takes the new id, or the two would be equal every time.
            MyUtil::showTxtTips(id == state_["id"] ? LangConst("pc_yabiao4") : LangConst("pc_yabiao3") + getTask(id)["name"].str());
            state_.set("id", id);
            state_.set("totalcount", offer["intValue"]);
            showOffer();
            LayerManager::cameUnderTheFinger();    // a cart that the next draw would lose, and its price
        });
    }

    // Taking the cart ----------------------------------------------------------------------------------------------

    void confirmStart() {
        constexpr int kBestQuality = 5;
        if (!state_["id"]) return;
        // A cart of quality 5 or more skips the first question and goes on to the one about the
        // time; one of quality 4 asks first.
        if (getTask(state_["id"])["quality"].i() >= kBestQuality) return confirmTime();
        PromptManager::showPrompt(LangConst("pc_yabiao1"), whileOpen([this] { confirmTime(); }), {}, {{"check", ESCORT_MAX}});
    }

    // The second question comes up only outside double time, and only if the player has not
    // switched off prompts of this type. In the other cases the cart is taken at once.
    void confirmTime() {
        constexpr double kFirstQuestionCloses = 0.1;
        if (Escort::isDoubleTime() || PromptManager::checkNoPromptByType(ESCORT_DOUBLE)) return accept();
        // This can run from the confirm button of the first prompt, so the short wait lets that
        // one close before the next opens.
        widget.after(kFirstQuestionCloses, [this] {
            PromptManager::showPrompt(LangConst("pc_yabiao2"), whileOpen([this] { accept(); }), {}, {{"check", ESCORT_DOUBLE}});
        });
    }

    void accept() {
        // The task is entered as accepted before 736 asks about its cart; the tracker of the
        // escort listens for that answer and starts to follow.
        auto storeAnswer = [](const Value& task) {
            TaskControl::addTaskById(task["id"], TASK_STATE_ACCEPTED, {{"lasttime", task["lastTime"].num()}});
            net().sendPbMsg(C_736_IdMsg, {{"strValue", task["id"]}});
        };
        ask(C_718_IntStrMsg, {{"intValue", isTicked("check_buy")}, {"strValue", state_["id"]}},
            {.store = storeAnswer, .draw = [this] { close(); }});
    }

    Com_listView carts_;
    Value state_;                                  // the answer 717, with the offer as it is by now
};
PANEL(Panel_yabiao);
