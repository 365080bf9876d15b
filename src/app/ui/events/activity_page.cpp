/*
 * Connects a page to one activity row: it loads the layout, fills the banner, asks for the state
 * and draws from the kept answer. An answer goes through takeReply(), which files it, passes
 * statuses to ActiveManager, lets the page react and then redraws. A claim goes through
 * takeClaim(), which changes the kept entry itself or asks for a new answer. Answers are filed by
 * activity, so a page that switches between several keeps one for each.
 */
#include "app/ui/events/activity_page.h"

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/widgets/looks.h"

using Const::Active_HasGet;

// The page -------------------------------------------------------------------------------------------------------

Node ActivityPage::init(const Value& args) {
    // Comes first because fillBanner() and build() read row_.
    row_ = rowOf(args);
    widget = LayerManager::LoadWidget(options_.layout);
    if (options_.fillsBanner) fillBanner();
    build();
    return widget;
}

void ActivityPage::onOpen(const Value&) {
    showWords(widget.find("txt_event"), ActiveManager::titleOf(row_));         // some have a name for each day
    // onSelected() runs before refresh(), so a page can set its choice before activityId() is used
    // for the query.
    onSelected();
    refresh();
}

void ActivityPage::onClose(bool byDispose) {
    if (!byDispose) onLeft();
}

Value ActivityPage::rowOf(const Value& args) const {
    // A record with an id is taken as the row itself, otherwise an id is looked up. With neither,
    // the first row whose "viewId" equals the page's name serves, and failing that the row is
    // empty.
    if (args.isRecord() && args.has("id")) return args;
    if (Value id = wantedTab(args)) return GameConfigManager::getOpenSvrActive(id);
    for (const Value& row : GameConfigManager::mGameOpenSvrActive.rows().items())
        if (row["viewId"] == name) return row;
    return {};
}

std::string ActivityPage::timeText() const {
    return LangConst("txt_kfhd_zbfl1", ActiveManager::getAcitveShowTime(row_, AppUtil::kDateAndTime, row_["type"].i()));
}

void ActivityPage::fillBanner() {
    MyUtil::downAndLoadTexture(widget.has("bg") ? widget.find("bg") : widget.find("img_bg"), row_["advertisement"], true);
    showWords(widget.find("txt_time"), timeText());
    if (!row_["desc"]) return;
    const std::string description = LangConst[row_["desc"]].str();
    // Layouts with a scrolling banner get the text fitted to it; the others get it in their plain
    // tips node.
    if (const Node banner = widget.find("lay_banner")) EventLines::describe(banner, description);
    else showWords(widget.find("txt_tips"), description);
}

void ActivityPage::redraw() {
    if (widget) draw();
}

// What it knows --------------------------------------------------------------------------------------------------

Value ActivityPage::subRows() const { return GameConfigManager::getOpenSvrSubActive(activityId()); }

Value ActivityPage::subRows(int showArea) const {
    Value rows = List{};
    for (const Value& row : subRows().items())
        if (row["showArea"] == showArea) rows.push(row);
    return rows;
}

static Value entryIn(const Value& reply, const Value& subId) {
    // The ids in the answer are text, so the id sought is turned into text before comparing.
    const std::string id = subId.str();
    for (const Value& entry : reply["list"].items())
        if (entry["id"] == id) return entry;
    return {};
}

Value ActivityPage::entryOf(const Value& subId) const { return entryIn(reply(), subId); }
Value ActivityPage::keptEntry(const Value& subId) { return keptEntry(activityId(), subId); }

// The entry is made inside the kept answer, with a "list" if that is lacking, so what the caller
// sets on it is found by later lookups. Without an answer the entry is returned but kept nowhere.
Value ActivityPage::keptEntry(const Value& activity, const Value& subId) {
    const Value reply = replies_[activity];
    if (Value entry = entryIn(reply, subId)) return entry;
    Value entry = {{"id", subId.str()}};
    if (reply && !reply["list"]) reply.set("list", List{});
    if (reply) reply["list"].push(entry);
    return entry;
}

int ActivityPage::statusOf(const Value& subId) const {
    // The two sources can differ: without storesStatuses, ActiveManager hears only of some
    // changes, so the entry of the answer counts.
    return (options_.storesStatuses ? ActiveManager::getSubActiveStatus(activityId(), subId) : entryOf(subId)["status"]).i();
}

bool ActivityPage::anyHasStatus(const Value& rows, int status) const {
    for (const Value& row : rows.items())
        if (statusOf(row["id"]) == status) return true;
    return false;
}

// Also true for an activity without rows.
bool ActivityPage::allTaken() const {
    for (const Value& row : subRows().items())
        if (statusOf(row["id"]) != Active_HasGet) return false;
    return true;
}

// Asking and claiming --------------------------------------------------------------------------------------------

void ActivityPage::refresh() {
    // With Asks::Once a failed query leaves no answer behind, so the next selection asks again.
    if (options_.asks == Asks::Never || (options_.asks == Asks::Once && reply())) redraw();
    else query();
}

void ActivityPage::query(std::function<void()> answered) {
    const Value activity = activityId();
    // The activity is captured because activityId() may name another one by the time the answer
    // comes. "kept" holds the page alive until then, so this also runs after it has closed.
    ActiveManager::sendMsg(activity, [this, kept = shared_from_this(), activity, answered](const Value& body, int result) {
        if (result == 0 && body) takeReply(activity, body);
        if (answered) answered();
    });
}

void ActivityPage::takeReply(const Value& activity, const Value& reply) {
    replies_.set(activity, reply);
    for (const Value& entry : reply["list"].items()) {
        const int status = entry["status"].i();
        // True when ActiveManager still has the part as claimable and the answer says it is not.
        // Without storesStatuses this change alone is passed on, so a dot can go out here but none
        // can light up.
        const bool endsDot = status == Const::Active_NotGet &&
                             ActiveManager::getSubActiveStatus(activity, entry["id"]) == Const::Active_CanGet;
        if (options_.storesStatuses || endsDot) ActiveManager::updateSubActiveStatus(activity, entry["id"], status, true);
    }
    // Runs after the answer is filed, so reply() already gives the new one when it belongs to the
    // chosen activity, and before the drawing, which can use what the page derives from it.
    onReply(reply);
    redraw();
}

bool ActivityPage::claim(const Value& subId, ClaimSteps steps) {
    const Value activity = activityId();
    // Holds the activity that was claimed in, for the page may have changed its choice before the
    // grant.
    auto store = [this, activity, subId, steps] { takeClaim(activity, subId, steps); };
    return ask(C_1671_Str2Msg, {{"strValue", activity}, {"strValue2", subId.str()}}, {.store = store, .refused = steps.refused});
}

void ActivityPage::takeClaim(const Value& activity, const Value& subId, const ClaimSteps& steps) {
    // The marking precedes steps.store(), so that function already finds the part taken.
    if (steps.marksTaken) {
        keptEntry(activity, subId).set("status", Active_HasGet);
        ActiveManager::updateSubActiveStatus(activity, subId, Active_HasGet, true);
    }
    if (steps.store) steps.store();
    // While another row can still be claimed, no event goes out; with two claimable parts it
    // follows the second claim.
    if (steps.marksTaken && !anyHasStatus(subRows(), Const::Active_CanGet))
        net().dispatchEvent(EVENT_TYHD_UPDATE_RED, {{"hdId", activity}});
    // Without a new query the kept entry already holds the change, so drawing is enough. Otherwise
    // takeReply() draws when the answer arrives.
    if (!steps.asksAgain) return redraw();

    auto store = [this, activity](const Value& reply) { takeReply(activity, reply); };
    // When ask() does not take the request, query() sends it by way of ActiveManager, and the
    // answer ends in takeReply() as well.
    if (!ask(C_1670_IdMsg, {{"strValue", activity}}, {.store = store})) query();
}
