// The treasury's chain of tasks, along a winding path. The current one can be finished at once for its price.
#include "app/control/task/task_board.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

// The way from a task to the next one. The arrow stands in for the art.
struct Link {
    // The child of the stop's node that holds the picture, its two states, and the icon used if
    // neither can be loaded.
    const char *node, *unlit, *lit, *arrow;
};
constexpr Link kRight{"img_1", "fbbk_img_di_1.png", "fbbk_img_1.png", "icon.right"};
constexpr Link kDownAtRight{"img_2", "fbbk_img_di_2.png", "fbbk_img_2.png", "icon.down"};
constexpr Link kLeft{"img_3", "fbbk_img_di_1.png", "fbbk_img_1.png", "icon.left"};
constexpr Link kDownAtLeft{"img_4", "fbbk_img_di_3.png", "fbbk_img_3.png", "icon.down"};

// The link leads to the next stop and is null at the last one.
struct Stop {
    Vec2 place;
    const Link* link;
};
// Subtracted from each place to get the node's position: {520, 454} becomes {212, 369}.
constexpr Vec2 kBoardCorner{308, 85};              // in the measures of the path
// clang-format off
constexpr Stop kPath[] = {
    {{520, 454}, &kRight}, {{679, 454}, &kRight}, {{838, 454}, &kRight}, {{997, 454}, &kDownAtRight},
    {{997, 310}, &kLeft},  {{838, 310}, &kLeft},  {{679, 310}, &kLeft},  {{520, 310}, &kDownAtLeft},
    {{430, 174}, &kRight}, {{594, 174}, &kRight}, {{758, 174}, &kRight}, {{922, 174}, &kRight}, {{1086, 174}, nullptr}};
// clang-format on

enum Wish { kClaim = 0, kFinishAtOnce = 1 };

bool isComplete(const Value& task) { return task["status"] == TASK_STATE_COMPLETE; }
bool isPassed(const Value& task) { return task["status"] == TASK_STATE_PASSED; }

}  // namespace

// Lays out one node per stop when it is built, then redraws all of them from a freshly read board
// at each change. A request doesn't touch the nodes itself: its answer sends
// EVENT_TASK_ZZBK_CHANGE, and the listener for that calls updateUI().
class Panel_hd_zzbk : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_zzbk.csb");
        const Node model = widget.get("panel_model").setVisible(false);
        for (const Stop& stop : kPath) {
            // The clones are named node_1 to node_13, in the order of the path.
            const Node node = model.parent().add(model.clone(), 0, "node_" + std::to_string(nodes_.size() + 1));
            nodes_.push_back(node.setPosition(stop.place - kBoardCorner));
        }
        widget.get<UIRichText>("txt_tips").setString(LangConst("pc_hdzzbk"));
        widget.get("btn_get").onClick([this] { finishAtOnce(); });
        on(EVENT_TASK_ZZBK_CHANGE, [this] { updateUI(); });
        on(EVENT_TASK_ADD, [this](const Value& event) {        // the new day's chain comes only after the news of midnight
            if (event["task"]["type"] == TASK_ZZBK) updateUI();
        });
        return widget;
    }

    void onOpen(const Value&) override { updateUI(); }

private:
    void updateUI() {
        // The panel around this page listens for this event and renews the dots on its tabs.
        net().dispatchEvent(EVENT_FBBK_UPDATE_RED);
        tasks_ = TaskControl::getTaskBoard(TASK_ZZBK);
        for (size_t at = 0; at < nodes_.size(); ++at) {
            // The board counts from 1 and the nodes from 0, so node 0 shows tasks_[1]. Nodes
            // beyond the end of the chain are hidden.
            const Value task = tasks_[at + 1];
            nodes_[at].setVisible(bool(task));
            if (!task) continue;
            showTask(nodes_[at], task);
            // A link is lit once its own task is passed, and hidden if no task follows: with five
            // tasks the node at 4 fails 5 < 5.
            if (kPath[at].link) showLink(nodes_[at], *kPath[at].link, isPassed(task), at + 1 < tasks_.size());
        }
        EventLines::showToday(widget.get("txt_time"));
        const Value current = currentTask();
        const Node finish = widget.get("btn_get");
        if (!current) MyUtil::setButtonEnable(finish, false);  // until the board is opened again
        // A complete task only greys the button and leaves it touchable, so that a tap still
        // brings the message in finishAtOnce(). A button disabled above is not touched again.
        if (finish.touchable()) MyUtil::setGray(finish, isComplete(current));
    }

    void showTask(Node node, const Value& task) {
        const Value row = task["model"];
        const double target = row["conditionsPar"][1].num();
        node.as<Image>().load(task == currentTask() ? "cell.selected" : "cell");
        node.get<Text>("txt_con").set(row["desc"]);
        node.get<UIRichText>("txt_num").setString(EventLines::progress(TaskControl::getTaskProgress(task, target), target));
        node.get("img_get").setVisible(isPassed(task)).fields().set("overlay", true);

        const Value reward = row["relayResultsPar"][2];
        // The id of a task that has to be finished before this one's reward gets its red point;
        // empty if there is none.
        const Value before = row["relayResultsPar"][1][2];
        MyUtil::ItemInfo icon{.id = reward[1], .count = reward[2]};
        // The icon claims the reward only while the task is complete but not yet passed. The id is
        // captured by value, as the task is just a reference here.
        if (isComplete(task)) icon.clickCall = [this, id = task["id"]] { request(id, kClaim); };
        MyUtil::setItemInfo(node.get("icon_bg"), icon)
            .setShowRedPoint(isComplete(task) && (!before || TaskControl::hasFinishTask(before)))
            .setGray(!isComplete(task) && !isPassed(task));
    }

    // The arrow has no unlit picture, so when it replaces the art, grey marks the unlit state
    // instead.
    static void showLink(Node node, const Link& link, bool lit, bool leadsOn) {
        const Image image = node.get<Image>(link.node);
        const bool painted = image.load(lit ? link.lit : link.unlit).loaded();
        if (!painted) image.load(link.arrow);
        image.setGray(!painted && !lit).setVisible(leadsOn);
    }

    // The first task not yet passed, in the order of the board, which may be complete and waiting
    // for its claim. Empty when the whole chain is passed.
    Value currentTask() const {
        for (const Value& task : tasks_.items())
            if (!isPassed(task)) return task;
        return {};
    }

    // Relies on updateUI() having disabled the button when no task is current.
    void finishAtOnce() {
        const Value task = currentTask();
        if (isComplete(task)) return net().showErrTxt(LangConst("txt_hd_zzbk_txt2"));
        const double price = task["model"]["relayResultsPar"][1][1].num();
        // The id is kept from the moment of the tap, so a yes given after the chain has moved on
        // doesn't pay for the next task.
        auto finish = whileOpen([this, id = task["id"]] {
            const Value current = currentTask();   // it may have been completed while the question stood
            if (current["id"] == id && !isComplete(current)) request(id, kFinishAtOnce);
        });
        // A price of 0 needs no question, so the request goes out at once.
        if (price == 0) finish();
        else PromptManager::showPrompt(LangConst("txt_hd_zzbk_txt1", price, task["model"]["desc"]), finish);
    }

    void request(const Value& taskId, Wish wish) {
        ask(C_3024_IntStrMsg, {{"strValue", taskId}, {"intValue", wish}}, {.store = [] { net().dispatchEvent(EVENT_TASK_ZZBK_CHANGE); }});
    }

    std::vector<Node> nodes_;
    // The board as of the last updateUI(); currentTask() reads this copy.
    Value tasks_;
};
PANEL(Panel_hd_zzbk, .daily = true);
