// The opening of the element chapter: it is activated, and then each of four tasks that is handed in turns its element's card.
#include "app/control/task/TaskControl.h"
#include "app/manager/TipsManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/elements/elements.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "engine/actions.h"

class Panel_yuansu_open : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuansu_open.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg_top"), "imgbg/img_ys_open_bg.jpg", true);
        widget.get("btn_active").onClick([this] { handleClickActive(); });
        // The item is looked up at the time of the touch, so the handler bound here follows the
        // task from one to the next and does nothing while none is held.
        widget.get("txt_name").onClick([] {
            if (const Value item = wanted()[1]) TipsManager::show(item);
        });
        widget.get("btn_tizhi").onClick([] {
            constexpr int kConstitution = 170000;
            LayerManager::open("Panel_skill_tips", {{"isJpg", true}, {"skill_lv", 1}, {"skill_id", kConstitution}});
        });
        bindPromise("btn_ditu", "开启全新地图", "ditu");
        bindPromise("btn_zhuangbei", "开启全新装备", "zhuangbei");
        bindPromise("btn_boss", "开启全新BOSS玩法", "boss");
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_3112_NULL, ifGranted([this] { handleActiveYuanSu(); }));
        // Items gained or spent change the count, its colour and the glow of the button, but not
        // the task itself.
        on(EVENT_ITEM_CHANGE, [this] { refrehNeedItems(); });
        on(EVENT_TASK_ADD, [this] { showTask(); });       // the next one may come after the answer
        initShowInfo();
    }

private:
    static Value heldTask() { return TaskControl::getTaskByType(Const::TASK_YUANSU); }
    // Without a held task this is an empty Value, and wanted() is then empty too. The callers
    // below rely on that and test the result before they use it.
    static Value heldRow() { return heldTask() ? TaskControl::getTaskById(heldTask())["model"] : Value(); }
    static Value wanted() { return heldRow()["conditionsPar"]; }       // an item and its count
    Node cardOf(int element) const { return widget.get(formatText("task_%d", {element})); }

    // title is kept as a bare pointer and must outlive the button, as the literals passed by
    // init() do. entry is held as a string of its own.
    void bindPromise(const char* button, const char* title, std::string entry) const {
        widget.get(button).onClick([title, entry] {
            LayerManager::open("Panel_sys_desc", {{"title", title}, {"desc", LangConst["yuansu_open_tips"][entry]}});
        });
    }

    // What shows ---------------------------------------------------------------------------------------------------

    void initShowInfo() const {
        // Rebuilds the cards from the finished tasks, so a page that is opened again shows the
        // progress made before. Element 2 belongs to kTasks[1].
        for (int element = 1; element <= Elements::kCount; ++element)
            if (TaskControl::hasFinishTask(Elements::kTasks[element - 1])) showFace(element);
        showTask();
    }

    void showFace(int element) const {
        const Node card = cardOf(element);
        const std::string face = formatText("img_ysopen_card_%s.png", {Elements::kWords[element - 1]});
        card.get("img_icon").setVisible(false);
        showArtOver(card.get("img_bg"), face);
        // lay_face takes the place of the card picture when showArtOver() has left that hidden, so
        // visibility must be read after that call.
        card.get("lay_face").setVisible(!card.get("img_bg").visible());
    }

    // One button serves both stages: it bears the name of the held task, or the offer to activate
    // the chapter while there is none. The item line and its hint are hidden in the second case.
    void showTask() const {
        const Value task = heldRow();
        widget.get<Button>("btn_active").setTitle(task ? task["name"].str() : "激活元素篇章");
        widget.get("txt_item_title").setVisible(bool(task));
        widget.get("txt_tips").setVisible(bool(task));
        refrehNeedItems();
    }

    void refrehNeedItems() const {
        if (const Value cost = wanted()) {
            widget.get<Text>("txt_name").set(ItemConst::getItemName(cost[1]));
            const Text count = widget.get<Text>("txt_count");
            count.set(formatText("(%d/%d)", {net().getItemCountById({}, cost[1]).all, cost[2]}));
            count.setColor(metTint(holdsCost(cost)));
            // Arranged last, as both texts may have changed in width.
            Layout::arrange(widget.get("txt_item_title"));
        }
        // Stands outside the condition because the glow also depends on there being no task.
        refreshActiveBtnRedState();
    }

    void refreshActiveBtnRedState() const {
        constexpr int kGlow = 470301;
        const Node button = widget.get("btn_active");
        // The button glows when a touch can achieve something: either no task is held, or its item
        // and count are at hand.
        if (!heldTask() || holdsCost(wanted())) MyUtil::showBinEffect(kGlow, button, {.offset = {7, 0}, .scaleX = 0.52f});
        else MyUtil::removeBinEffectFrom(button);
    }

    // What the player does -------------------------------------------------------------------------------------------

    void handleClickActive() {
        // The next task may already be held while a card turns; without this guard a second touch
        // could hand it in during the animation.
        if (isFlipping_) return;
        // The answer is handled with the id that was sent, not with the task held by then.
        if (const Value task = heldTask())
            ask(C_3113_IdMsg, {{"strValue", task}}, {.store = [](const Value&, const Value& sent) { handleCommitTask(sent["strValue"]); }});
        else ask(C_3112_NULL, {});
    }

    void handleActiveYuanSu() const { initShowInfo(); }

    // By now the next task may be held, and the page may be closed or be another one.
    static void handleCommitTask(const Value& task) {
        // The task is settled before the page is looked for, so this happens even when the page is
        // gone.
        if (TaskControl::hasFinishTask(task)) TaskControl::finishTask(task);
        else TaskControl::finishCallBackBy702({{"id", task}});
        // The cast gives null for a missing page or one of another class, and the loop then ends
        // at once. A task that belongs to no element turns no card.
        auto* page = dynamic_cast<Panel_yuansu_open*>(LayerManager::getPanelByName("Panel_yuansu_open"));
        for (int element = 1; page && element <= Elements::kCount; ++element)
            if (task == Elements::kTasks[element - 1]) page->runFlipAction(element);
    }

    // The card narrows to nothing in 0.2 seconds, changes its face while it cannot be seen, and
    // widens again. Then the page is redrawn, and a last pause brings the time during which
    // touches are ignored to 0.6 seconds.
    void runFlipAction(int element) {
        constexpr double kStep = 0.2;
        isFlipping_ = true;
        cardOf(element).run(act::sequence(
            {act::scaleTo(kStep, Vec2{0, 1}), act::call([this, element] { showFace(element); }), act::scaleTo(kStep, Vec2{1, 1}),
             act::call([this] { initShowInfo(); }), act::delay(kStep), act::call([this, element] { endFlip(element); })}));
    }

    void endFlip(int element) {
        // Cleared before the event goes out, because Panel_yuansu_base reacts to it and may close
        // this page. Only the card of the last element sends it.
        isFlipping_ = false;
        if (element == Elements::kCount) net().dispatchEvent(EVENT_ACTIVE_YUANSU);
    }

    bool isFlipping_ = false;
};

static Value sample() {
    // Takes both tasks off the finished list so that the sample does not treat them as done.
    for (const char* task : {"Ys1003", "Ys1004"}) TaskControl::removeFinishTask(task);
    return {};
}
PANEL(Panel_yuansu_open, .sample = sample, .sampleCommand = "gmelements;3");
