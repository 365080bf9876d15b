/*
 * Runs a tabbed boss page from the request to the drawn conditions. Choosing a tab asks the server
 * for its list; the reply sets the counts, builds boss_list and selects a row, which draws the
 * maps and conditions. Derived pages step in through hooks such as onTabChosen(), onReply(),
 * extraEntries() and addConditions(). chosenTab_ changes at once but boss_type only with the
 * reply, so whatever belongs to the list on screen goes by boss_type.
 */
#include "app/panels/boss/rare_boss_page.h"

#include <algorithm>

#include "app/AppUtil.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/maps.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/colored.h"
#include "app/myutil/map_conditions.h"
#include "app/panels/boss/boss_maps.h"
#include "app/ui/window.h"
#include "core/clock.h"

using namespace BossHall;
using GameConfigManager::getMapInfo;

namespace {

constexpr int kUnfollowGroup = 2, kFollowGroup = 3;

void followGroup(const Value& bossIds, bool follows) {
    Record request{{"index", follows ? kFollowGroup : kUnfollowGroup}, {"list", bossIds}};
    net().sendPbMsg(C_1004_GemInfo, request);
    if (follows) return;
    // The first answer brings the new list. One with a callback doesn't, so unfollowing is asked twice.
    net().sendPacketCallBack(C_1004_GemInfo, request, [bossIds](const Value&, int result) {
        if (result != 0) return;
        // entriesOfList() reads these records for focus_state, so they are dropped once the server
        // has agreed; after a refusal they stay.
        for (const Value& id : bossIds.items()) net().delFocusInfoById(id);
    });
}

}  // namespace

// The tabs -------------------------------------------------------------------------------------------------------

Node RareBossPage::init(const Value&) {
    // Loads the widget, which everything after it looks its nodes up in.
    setUp(options_.layout, options_.background);
    rePosSystems();
    std::vector<Node> buttons;
    for (int tab = 1; tab <= tabCount(); ++tab) buttons.push_back(tabButton(tab));
    // Tabs count from 1, so 0 names none of them; onUpdate() makes the choice.
    tabs_ = Com_tab(buttons, [this](int tab) { selectTab(tab); }, {.defaultIndex = 0});
    refreshFuLiRed();
    on(EVENT_BOSS_FULI_COUNT, [this] {
        refreshFuLiRed();
        onCountsChanged();
    });
    return widget;
}

void RareBossPage::onUpdate(const Value& args) {
    int tab = args[options_.key].i();
    // Set before the tab is selected, because the reply to that selection looks for this group.
    init_group = args["group_id"];
    // A tab out of range, or one that may not be asked for, becomes the first: with four tabs, 7
    // opens tab 1.
    tabs_.setSelected(tab >= 1 && tab <= tabCount() && mayBeAskedFor(tab) ? tab : 1);
}

// A tab that names no system is there from the start.
bool RareBossPage::hasCome(int tab) const {
    const std::string& system = options_.tabs[tab - 1].system;
    return system.empty() || FunManager::isOpenById(system);
}

void RareBossPage::rePosSystems() const {
    for (int tab = 1; tab <= tabCount(); ++tab) {
        tabButton(tab).as<Button>().setTitle(options_.tabs[tab - 1].title);
        tabButton(tab).setVisible(hasCome(tab));
    }
    // Comes last, when the titles and the visible tabs are settled.
    Layout::arrange(widget.get("lay_tab"));
}

void RareBossPage::refreshFuLiRed() const {
    auto isRed = [](int dot) { return RedNodeManager::checkFuLiBossRed(dot); };
    for (int tab = 1; tab <= tabCount(); ++tab)
        RedNodeManager::showRed(tabButton(tab), std::ranges::any_of(options_.tabs[tab - 1].dots, isRed));
}

// Asks for the whole tab again, so the counts, the list and the selected boss are all renewed
// together.
void RareBossPage::onCountsChanged() { selectTab(chosenTab_); }

void RareBossPage::selectTab(int tab) {
    // Set before the hook, since a page may read chosenTab() in it.
    chosenTab_ = tab;
    onTabChosen(tab);
    Record request{{"intValue", options_.tabs[tab - 1].type}};
    // "tab" is captured, so the reply is taken for the tab it was asked for, even if another has
    // been chosen meanwhile. whileShown() ties the callback to the page.
    net().sendPacketCallBack(C_1016_IntIdMsg, request, whileShown([this, tab](const Value& reply, int result) {
        if (result != 0 || !reply) return;
        // This and the counts must be set before onReply() and buildEntries(), whose overrides
        // read them.
        boss_type = tab;
        guishu_left = reply["guishuCount"].i();
        canyu_left = reply["canyuCount"].i();
        takeList(reply["list"]);
        onReply(reply);
        buildEntries();
        // Needs the new boss_list, so it follows buildEntries(). The wanted group is used up here:
        // the next reply starts at the first row unless a new group has been set.
        int position = positionOf(std::exchange(init_group, {}));
        showList(position);
        list_.jumpToIndex(position);
        onListShown();
    }));
}

// The list -------------------------------------------------------------------------------------------------------

void RareBossPage::handleReceiveInfo() {
    // Read before the rebuild. The position is kept, not the group.
    int position = list_.getSelected();
    buildEntries();
    showList(position);
}

void RareBossPage::buildEntries() {
    std::vector<RareBossEntry> groups = entriesOfList();
    // Groups with the same "index" stay in the order of their ids, as entriesOfList() delivers
    // them so and the sort is stable.
    std::ranges::stable_sort(groups, {}, [](const RareBossEntry& entry) { return entry.group["index"].num(); });
    // The page's own entries go on top and take no part in the sorting.
    boss_list = extraEntries();
    boss_list.insert(boss_list.end(), groups.begin(), groups.end());
}

void RareBossPage::setMonsterListItem(Node row, const RareBossEntry& entry) {
    MyUtil::JoinConditions conditions = MyUtil::getMapJoinConditions(entry.map_id.front().map_id);
    Text state = row.get<Text>("refresh_state");
    showRefreshState(state, entry.refresh_state > 0);
    // An unmet condition replaces the refresh state, in its "text1" if it has one. With several
    // unmet, the last one is what remains.
    for (const Value& condition : conditions.entries.items())
        if (!condition["state"]) state.set(condition["text1"] ? condition["text1"] : condition["text"]).setColor(kGrey);
    MyUtil::setGray(row, !conditions.met);
    row.get<Text>("monter_name").set(entry.group["bossName"]);
    showFollowBox(row.get<CheckBox>("btn_guanzhu"), entry);
}

void RareBossPage::showFollowBox(CheckBox box, const RareBossEntry& entry) {
    List bossIds;
    // Following goes by group, so the request carries the ids of all its bosses.
    for (const RareBossMap& map : entry.map_id) bossIds.push(map.jz_id);
    auto mark = [box](bool follows) {
        MyUtil::loadTextureToVirutalSize(box.get("img_state"), follows ? "img_flboss_qg.png" : "img_flboss_gz.png", true);
    };
    box.setVisible(entry.isShared());
    box.setSelected(net().checkIsFouceGroup(entry.groupId()));
    mark(box.selected());
    // Holds copies of the ids instead of the entry, because boss_list is replaced with each new
    // list.
    box.onChange([mark, bossIds](bool follows) {
        mark(follows);
        followGroup(bossIds, follows);
    });
}

// The selected group ---------------------------------------------------------------------------------------------

void RareBossPage::setRightMessageInfo(RareBossEntry* entry, int position) {
    showEntry(entry, options_.showsTitle, true);
    widget.get("list_focus").setVisible(entry != nullptr);
    widget.get("list_condition").setVisible(entry != nullptr);
    // For null, showEntry() has emptied the page and the two lists are hidden; the steps below
    // need an entry.
    if (!entry) return;
    showMaps(*entry, position);
    showConditions(*entry, position);
}

// Takes the entry by reference, not const: showMap() may mark one of its maps as up, and boss_list
// should keep that.
void RareBossPage::showMaps(RareBossEntry& entry, int position) {
    for (size_t place = 0; place < kMapPlaces; ++place) {
        Node cell = widget.get("map_" + std::to_string(place + 1));
        bool isTaken = place < entry.map_id.size();
        // isTaken is tested first, as the place may lie past the end of map_id.
        bool isOpen = isTaken && MyUtil::getMapJoinConditions(entry.map_id[place].map_id).met;
        // The cell may still be counting down for the group selected before, and would write over
        // the new text.
        MyUtil::stopCountDown(cell.get("refresh_state"));
        MyUtil::setGray(cell, isTaken && !isOpen);
        cell.get("lay_texts").setVisible(isTaken);
        if (isTaken) showMap(cell, entry.map_id[place], isOpen);
        // The entry is copied into the handler, which therefore stays valid when boss_list is
        // rebuilt.
        if (isOpen) cell.onClick([this, entry, place, position] { go(entry, entry.map_id[place], position); });
        // Also keeps a handler left from another group from being tapped on a closed or unused
        // cell.
        cell.setTouchable(isOpen);
    }
}

void RareBossPage::showMap(Node cell, RareBossMap& map, bool isOpen) {
    Value row = getMapInfo(map.map_id);
    cell.get<Text>("map_name").set(row["name"]).setColor(isOpen ? kGreen : kGrey);
    cell.get<Text>("level").set(levelInBrackets(row)).setColor(isOpen ? kBeige : kGrey);

    Text state = cell.get<Text>("refresh_state");
    // end_time is in milliseconds: 90000 ahead of the server's clock gives a countdown of 90
    // seconds.
    double seconds = (map.end_time - net().getServerTime()) / 1000;
    // The list may be older than the boss's return, so a wait that has run out counts as up
    // without asking the server.
    if (seconds <= 0) map.refresh_state = 1;
    showRefreshState(state, map.refresh_state > 0);
    if (!isOpen) state.setColor(kGrey);
    if (map.refresh_state > 0) return;
    // At the end just the text changes; the map's own state follows when the group is shown again,
    // as its wait is over by then.
    MyUtil::showCountDown(state, seconds, [](double left) { return AppUtil::formatTimer(left); }, [state] { showRefreshState(state, true); });
}

void RareBossPage::go(const RareBossEntry&, const RareBossMap& map, int position) const {
    // A special map is entered directly, others by flight. flyTo() closes the hall itself, which
    // is why the closing below is for the direct way.
    if (getMapInfo(map.map_id)["isSpecial"].i() == 0) return flyTo(map, position);
    net().enterMap(map.map_id);
    LayerManager::close(kWindow);
}

void RareBossPage::flyTo(const RareBossMap& map, int position) {
    goToBossMap(getMapInfo(map.map_id), {{"mapId", map.map_id}, {"specil", position}});
}

// Its conditions -------------------------------------------------------------------------------------------------

void RareBossPage::showConditions(const RareBossEntry& entry, int position) const {
    ConditionRows rows;
    for (const Value& condition : MyUtil::getMapJoinConditions(entry.map_id.front().map_id).entries.items()) {
        bool met = bool(condition["state"]);
        // A level condition is split into title and value: a "par" of 80 gives "进入条件:" and "80级".
        // Other conditions stay one text without a value.
        if (condition["par"] && condition["bType"] == Const::checkLv) rows.push_back({"进入条件:", met, condition["par"].str() + "级"});
        else rows.push_back({condition["text"].str(), met});
    }
    addConditions(rows, entry, position);

    // The rows are copied into the callback, as the local list ends with this method. The index
    // counts from 1.
    Com_listView(widget.get("list_condition"), rows.size(), {.fadeIn = false}, [rows](Node cell, const Value&, int index) {
        const ConditionRow& row = rows[index - 1];
        Color color = row.color.value_or(metTint(row.met));
        // With a value the title is tan and the value carries the colour; without one the title
        // carries it.
        cell.get<Text>("text_title").set(row.title).setColor(row.value.empty() ? color : kTan);
        cell.get<Text>("text_title").setUnderline(bool(row.tap));
        // Set for rows without a tap too, so that a cell used before doesn't keep its old action.
        cell.onClick([tap = row.tap] {
            if (tap) tap();
        });
        cell.setTouchable(bool(row.tap));
        cell.get<Text>("text_value").set(row.value).setColor(color);
        Layout::arrange(cell);
    });
}

void RareBossPage::addConditions(ConditionRows& rows, const RareBossEntry& entry, int) const { addHeadTexts(rows, entry.group); }

void RareBossPage::addCounters(ConditionRows& rows, int mostKills, int mostJoins, const std::string& whileJoinable) const {
    // With 4 kills left of 6 and no participations the row reads "剩余击杀次数:" 4/6. Where
    // participations count as well, the title changes to tell the two rewards apart.
    if (mostKills > 0) rows.push_back(counter(mostJoins > 0 ? "归属奖励次数:" : "剩余击杀次数:", guishu_left, mostKills));
    if (mostJoins <= 0) return;
    rows.push_back(counter("参与奖励次数:", canyu_left, mostJoins));
    // back() is the participation row just added; the note disappears when none are left.
    if (canyu_left > 0) rows.back().value += whileJoinable;
}

ConditionRow RareBossPage::counter(const std::string& title, int left, int most) {
    return {title, left > 0, formatText("%d/%d", {left, most})};
}

// A group whose checkType is neither of these two passes. The result just colours the head text
// and stops nobody from entering.
bool RareBossPage::passesTest(const Value& group) const {
    if (group["checkType"] == Const::checkLv) return net().mLevel >= group["checkPar"].num();
    if (group["checkType"] == Const::checkPutOnEquip) return MyUtil::checkPutOnEquip(group["checkPar"].str());
    return true;
}

void RareBossPage::addHeadText(ConditionRows& rows, const Value& group) const {
    if (group["headText"]) rows.push_back({.title = group["headText"].str(), .color = passesTest(group) ? kOrange : kRed});
}

void RareBossPage::addHeadTexts(ConditionRows& rows, const Value& group) const {
    addHeadText(rows, group);
    if (group["headText1"]) rows.push_back({.title = group["headText1"].str(), .color = kOrange});
}

ConditionRow RareBossPage::dailyReset() { return {.title = "每日24点重置击杀次数", .color = kTan}; }

// What only some pages show --------------------------------------------------------------------------------------

void RareBossPage::showRecovery(double seconds) {
    Text text = widget.get<Text>("txt_left_time");
    auto showFull = [text] { text.set("(次数已满)").setColor(kGreen); };
    // Ends the countdown of an earlier reply, which would otherwise go on writing and add its own
    // kill at the end.
    MyUtil::stopCountDown(text);
    text.setVisible(true);
    if (seconds <= 0) return showFull();
    text.setColor(kRed);
    auto waiting = [](double left) { return formatText("(%s后恢复1次)", {AppUtil::formatTimer(left, AppUtil::kDaysElseUnits)}); };
    // The kill is added before showSelected(), so that the redrawn counter already includes it.
    MyUtil::showCountDown(text, seconds, waiting, [this, showFull] {
        ++guishu_left;
        showFull();
        showSelected();
    });
}

void RareBossPage::hideRecovery() const { MyUtil::stopCountDown(widget.get("txt_left_time").setVisible(false)); }

void RareBossPage::refreshOpenTime(const OpenHours& hours) const {
    constexpr int kMonday = 1, kClosing = OpenHours::at(23, 30);
    double now = net().getServerTimeSecond();
    Clock::Date date = Clock::localDate(Value(now).i64());
    // Mondays have a start of their own, while the closing time is the same every day.
    int start = AppUtil::getWeek(now) == kMonday ? hours.mondayStart : hours.start;
    int minute = OpenHours::at(date.hour, date.minute);
    Node line = widget.get("lay_hours").setVisible(true);
    line.get<Text>("txt_title").set(hours.title);
    line.get<Text>("txt_value").set(formatText("%02d:%02d-%02d:%02d", {start / 60, start % 60, kClosing / 60, kClosing % 60}));
    // The start belongs to the open time and the end doesn't: with a start of 16:30, minutes 990
    // to 1409 are open and 1410, which is 23:30, is closed.
    line.get<Text>("txt_value").setColor(metTint(minute >= start && minute < kClosing));
    line.get<Text>("txt_tips").set(hours.note);
    Layout::arrange(line);
}

void RareBossPage::offerKills(const std::string& question, int request, const Value& body) {
    // The selection is read when the player agrees, not when the question appears, so a boss
    // chosen in between is the one kept. selectTab() turns init_group back into a row.
    auto buy = [this, request, body] {
        // The new count brings a new list, in which the chosen boss stays chosen.
        if (const RareBossEntry* chosen = selectedEntry()) init_group = chosen->groupId();
        ask(request, body);
    };
    PromptManager::showPrompt(question, whileOpen(buy), {}, {{"ofToday", true}});
}

void RareBossPage::showGuideArrow() {
    constexpr char kArrowTask[] = "T10101596";
    // Leaves initOver unset while the arrow isn't due, so the next list tries again.
    if (initOver || !RedNodeManager::isForceShowRed(kArrow)) return;
    // Set before the task is checked: without the task the arrow isn't tried again on this page.
    initOver = true;
    if (!TaskControl::hasTask(kArrowTask)) return;
    GuideManager::showArrowById(kArrow);
    RedNodeManager::updateForceRedStatus(kArrow);
}
