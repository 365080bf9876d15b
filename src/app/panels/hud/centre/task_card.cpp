/*
 * Fills one card with the task that comes next and shows or hides it by the current map. Events
 * from the task, system, day and bounty side lead to refreshTaskPanelInfo, which picks the kind of
 * task and fills the card, or straight to refreshMainTask for the main line. handleEnterMap then
 * applies the map's rule and calls the owner's callback. Nothing remembers the kind shown:
 * getShowTaskData works it out anew each time, also when the card is tapped.
 */
#include "app/panels/hud/centre/task_card.h"

#include <algorithm>

#include "app/const/system_ids.h"
#include "app/control/MapControl.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/digging.h"
#include "app/myutil/colored.h"
#include "app/panels/hud/shared/late_tasks.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

constexpr int kBossesOfGroup = 4, kWeaponTasks = 4;
constexpr char kRunning[] = "(进行中)", kDone[] = "(已完成)";
constexpr char kGuildMap[] = "m80201";
constexpr std::string_view kMapsWithoutCard[]{
    "m81301", "m90201", "m90202", "m80101", "m80102", "m80103", "m80104", "m80105",
    "m81101", "m83001", "m83002", "m82601", "m83003", "m83053", "m81645", "m87002",
};

enum class Kind { None, MainLine, Bounty, DivineWeapon };

// The order of the tests is the priority: a main task hides a due bounty, and a due bounty hides
// the divine weapon. Filling, map rule and tap all ask here, so they agree on the kind.
Kind getShowTaskData() {
    if (TaskControl::getMainTask()) return Kind::MainLine;
    if (LateTasks::isBountyDue()) return Kind::Bounty;
    return LateTasks::isDivineWeaponOpen() ? Kind::DivineWeapon : Kind::None;
}

void runShownTask() {
    // With the quick task panel open, a tap on the card only closes it and runs no task.
    if (LayerManager::isPanelOpened("Panel_task_quick")) return LayerManager::close("Panel_task_quick");
    switch (getShowTaskData()) {
        case Kind::MainLine: TaskControl::doTaskAction(TaskControl::getMainTask()); break;
        case Kind::Bounty: TaskControl::doTaskAction(TaskControl::getDailyTask(TASK_xsboss)); break;
        case Kind::DivineWeapon: LayerManager::open("Panel_shenbingzhuzao"); break;
        case Kind::None: break;
    }
}

}  // namespace

TaskCard::TaskCard(Node card, std::function<void()> afterMapRule)
    : card_(card), title_(card.get<Text>("txt_title")), state_(card.get<Text>("txt_state")), afterMapRule_(std::move(afterMapRule)) {
    card_.onClick(runShownTask);
    listen();
    refreshTaskPanelInfo();                        // the login's tasks have come before the HUD
    handleEnterMap();
}

void TaskCard::listen() {
    // The order counts: the first call shows the card by the task alone, the second hides it again
    // where the map forbids it.
    auto refreshForMap = [this] {
        refreshTaskPanelInfo();
        handleEnterMap();
    };
    EventProxy events(card_);
    events.addEventListener(EVENT_TASK_ADD, [=, this](const Value& event) {
        if (event["task"]["type"] == TASK_SHEN_BING) refreshForMap();
        if (event["task"]["type"] != TASK_MAINLINE) return;
        refreshMainTask(event["data"]);
        handleEnterMap();
    });
    events.addEventListener(EVENT_TASK_CHANGE, [=, this](const Value& event) {
        // A change that names no task matters only while the bounty is the kind on show, whose
        // kill count may have moved.
        if (event["task"]) refreshMainTask(event["data"]);
        else if (getShowTaskData() == Kind::Bounty) refreshForMap();
    });
    events.addEventListener(EVENT_TASK_REMOVE, [=, this](const Value& event) {
        Value row = event["data"]["model"];
        if (row["type"] == TASK_SHEN_BING) refreshForMap();
        if (row["type"] != TASK_MAINLINE) return;
        // The card stays hidden until another event fills it, usually the next main task being
        // added. Only after the last main task is there a look for another kind.
        card_.setVisible(false);
        if (row["id"] == LAST_MAIN_TASK) refreshTaskPanelInfo();
    });
    events.addEventListener(EVENT_SYSTEM_CLOSE, [=, this](const Value& event) {
        if (event["data"]["id"] == SystemId::kDivineWeapon) refreshTaskPanelInfo();
        if (event["data"]["id"] == SystemId::kBounty) refreshForMap();
    });
    events.addEventListener(EVENT_DAY_UPDATE, [this](const Value&) { refreshTaskPanelInfo(); });
    events.addEventListener(EVENT_BOSS_XUANSHNAG, [=](const Value&) { refreshForMap(); });
    events.addEventListener(EVENT_MAP_ENTER, [this](const Value&) { handleEnterMap(); });
}

void TaskCard::refreshTaskPanelInfo() {
    Kind kind = getShowTaskData();
    card_.setVisible(kind != Kind::None);
    if (kind == Kind::MainLine) refreshMainTask(TaskControl::getMainTask());
    if (kind == Kind::Bounty) refreshXuanShangTask();
    if (kind == Kind::DivineWeapon) refreshShenBingTask();
}

void TaskCard::refreshMainTask(const Value& task) {
    Value row = task["model"];
    // Callers pass on whatever the event carried, so a task of another type, or an empty value,
    // ends here and leaves the card as it was.
    if (row["type"] != TASK_MAINLINE) return;
    Value reward = TaskControl::getRewardItems(row["relayResults"], row["relayResultsPar"], net().mJob)[1];
    showIcon(reward["itemId"], reward["count"]);
    showTitle(row["name"].str());
    bool done = task["status"] == TASK_STATE_COMPLETE;
    std::string text = TaskControl::getTaskText(row, task["status"].i(), task["count"], task["maxCount"]);
    showState(done ? kDone : kRunning, metTint(done), text);
}

void TaskCard::refreshShenBingTask() {
    LateTasks::DivineWeapon weapon = LateTasks::divineWeapon();
    // When no number is given, the one shown last stays; before the first it is 1.
    weaponNumber_ = weapon.number.value_or(weaponNumber_);
    showIcon("I29002002");
    showTitle("神兵任务" + std::to_string(weaponNumber_));
    // The text counts finished tasks, the data open ones: with 3 open it reads 1/4, with none open
    // 4/4 and the state changes to the green call to the forge.
    std::string text = formatText("前往铸造神兵（%d/4）", {kWeaponTasks - weapon.openTasks});
    if (weapon.openTasks == 0) showState("(前往铸剑)", COLOR_GREEN, text);
    else showState(kRunning, COLOR_RED, text);
}

void TaskCard::refreshXuanShangTask() {
    int group = net().getNearNotFinishXSIndex();
    std::vector<MyUtil::ItemInfo> rewards = MyUtil::itemsOf(GameConfigManager::getFirstRewardByGroup(group));
    // Only the last reward gets the icon. An empty list leaves the icon that was there.
    if (!rewards.empty()) showIcon(rewards.back().id, rewards.back().count);
    showTitle("BOSS悬赏");

    Value entry = TaskControl::getDailyTask(TASK_xsboss);
    if (entry["status"] == TASK_STATE_COMPLETE) showState(kDone, COLOR_GREEN, "前往领奖");
    // A completed bounty also leaves here, with its own text already set; only an accepted one
    // goes on to the kill count.
    if (entry["status"] != TASK_STATE_ACCEPTED) return;
    Value boss = LangConst["monName"][group];
    showState(kRunning, COLOR_RED, formatText(entry["model"]["canAccDec"].str(), {boss, net().getXSSkillNums(group), kBossesOfGroup}));
}

void TaskCard::handleEnterMap() {
    const std::string& map = net().mCurMapId;
    if (map == kGuildMap) {
        // On this map the card goes only while the daily task counts above 0; otherwise its
        // visibility stays as it was.
        if (TaskControl::getDailyTaskCount(TASK_weiyang) > 0) card_.setVisible(false);
    } else if (std::ranges::count(kMapsWithoutCard, map) > 0 || net().isKuaFu() || MapControl::mapIsFabao() > 0) {
        card_.setVisible(false);
    } else if (getShowTaskData() != Kind::None) {
        if (title_.text().empty()) refreshTaskPanelInfo();             // there was nothing to show so far
        card_.setVisible(true);
    }
    // Runs whichever branch was taken, also in the constructor, so the callback must be usable
    // before the constructor returns.
    afterMapRule_();
}

void TaskCard::showIcon(const Value& itemId, const Value& count) {
    if (!itemId) return;
    // Created with the first item that is shown and reused after that, so a later call only
    // changes its content.
    if (!icon_) {
        Node place = card_.get("node_item");
        icon_ = Com_item::create();
        place.add(icon_).setAnchor({0.5f, 0.5f}).setScale(0.75f).setPosition(place.width() / 2, place.height() / 2);
    }
    icon_.set({.itemId = itemId, .count = count, .autoClick = true});
}

void TaskCard::showTitle(const std::string& title) const {
    title_.set(title);
    placeState();
}

void TaskCard::showState(std::string_view state, Color color, const std::string& description) const {
    state_.set(state).setColor(color);
    card_.get<UIRichText>("txt_desc").setString(description);
    placeState();
}

// Right behind the title, which shrinks where both would not fit.
void TaskCard::placeState() const {
    // The title's left margin is kept free on the right as well. A card 200 wide with the title at
    // 10 and a state 60 wide leaves 200 - 20 - 60 = 120, so a title of 150 is scaled to 0.8. A
    // shorter title keeps scale 1, and the inner max keeps an empty title from dividing by 0.
    float room = card_.width() - 2 * title_.x() - state_.width();
    title_.setScale(std::min(1.f, room / std::max(1.f, title_.width())));
    state_.setX(title_.x() + title_.box().w);
}
