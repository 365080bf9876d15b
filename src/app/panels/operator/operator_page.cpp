/*
 * Keeps one activity's content from the server, shows its header and sends the claims for its
 * rows. Choosing the tab leads through onOpen() to query(), and the 1353 answer comes back through
 * listen() to dealMsg1353(), which stores it in content_, completes the rows, fills the header and
 * draws. claim() and claimSlot() meet in send(), whose store step books the result in the row's
 * record and whose draw step redraws or asks again. Rows are shared records: the lists made by
 * rowsWhere() or takenLast() hold the same ones as content_, so what book() writes shows at the
 * next draw.
 */
#include "app/panels/operator/operator_page.h"

#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/ui/answers.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// Parts of desc_, counted from 1. With "1000#2000^x^Hello", kWindow gives "1000#2000", which
// startTime() and endTime() split into 1000 and 2000, and kDescription gives "Hello".
enum DescPart { kWindow = 1, kDescription = 3 };
constexpr char kDone[] = "<font color='#969696'>%s</font>";

}  // namespace

bool namesPicture(const std::string& tabName) { return tabName.ends_with(".png") || tabName.ends_with(".jpg"); }

std::function<Value()> sampleTab(int chrId) {
    return [key = std::to_string(chrId)] { return Record{{"id", "t" + key}, {"chrId", key}}; };
}

// The page -------------------------------------------------------------------------------------------------------

Node OperatorPage::init(const Value& args) {
    // A host passes the tab's record. From other arguments tab_ gets just an id, and the missing
    // "chrId" then makes isOwn() compare by id.
    const bool isTab = args.isRecord() && args.has("id");
    tab_ = isTab ? args : Record{{"id", wantedTab(args).str()}};
    widget = LayerManager::LoadWidget(layout());

    // For "Gifts^New" the caption is "Gifts". An empty caption or a picture's file name is no use
    // as words, so the page's own title stands in.
    const std::string caption = util::splitList(tab_["name"], "^")[1].str();
    showWords(widget.find("txt_event"), escapeMarkup(caption.empty() || namesPicture(caption) ? options_.title : caption));
    widget.find("btn_wenhao").setVisible(false);
    layGround();
    listen();
    build();
    return widget;
}

// Layouts that the calendar's events use, too, have a picture behind the banner alone.
void OperatorPage::layGround() const {
    // The banner's picture moves to the widget as "img_banner", and a new, hidden image takes over
    // the name "bg". As that one is a direct child of the widget, showBackground() aligns it to
    // the top left.
    const Node banner = widget.find("bg");
    if (banner.parent().name() != "lay_banner") return;
    widget.add(banner, -3, "img_banner").setAnchor({0, 1}).setPosition(0, widget.height());
    widget.add(Image::create(), -2, "bg").setVisible(false);
}

void OperatorPage::listen() {
    onWhileShown(EVENT_YUNYING_1353, ifTold([this](const Value& body) { dealMsg1353(body); }));
    const AsksAgainOn& asksAgainOn = options_.asksAgainOn;
    if (asksAgainOn.recharge) {
        onWhileShown(EVENT_RECHARGE_SUCCESS, [this] { query(); });
        onWhileShown(S_48_NULL, [this] { query(); });          // the notice of a payment may have gone with the line
    }
    if (asksAgainOn.todaysRecharge) {
        onWhileShown(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_todayrecharge_gold}, [this] { query(); }));
    }
}

// onSelected() runs before the request, so a page can reset its own choices before the new content
// is drawn.
void OperatorPage::onOpen(const Value&) {
    onSelected();
    query();
}

// A page that is also a window exists only once, and so goes from one of its tabs to the next.
void OperatorPage::onUpdate(const Value& args) {
    if (host.empty() || !args.isRecord() || args["id"].str() == tabId()) return;
    onClose(false);
    tab_ = args;
    // Without this, redraw() would go on drawing the former tab's rows until the new answer
    // arrives.
    content_ = {};
    onOpen(args);
}

void OperatorPage::clearTabDot() const { net().dispatchEvent(EVENT_QDHD_UPDATE_RED, {{"hdId", tabId()}}); }
void OperatorPage::goToTab(const Value& id) const { net().dispatchEvent(EVENT_QDHD_GOTO_ID, {{"id", id}}); }

void OperatorPage::leaveFor(const std::string& window, const Value& args) const {
    close();
    LayerManager::open(window, args);
}

// Does nothing before init() has loaded the widget or while content_ is empty, so draw() can count
// on both.
void OperatorPage::redraw() {
    if (widget && content_) draw();
}

// The content ----------------------------------------------------------------------------------------------------

void OperatorPage::query(const Value& activity) const {
    net().sendPbMsg(C_1353_IdMsg, {{"strValue", activity ? activity.str() : tabId()}});
}

// The draw step is empty because new content is drawn by dealMsg1353(). If ask() doesn't send, the
// plain query() still fetches the content, but without holding back claims.
void OperatorPage::queryAfterClaim(const Value& activity) {
    auto draws = [] {};                            // as it listens only while it shows: a page that was left before is built anew
    if (!ask(C_1353_IdMsg, {{"strValue", activity ? activity.str() : tabId()}}, draws)) query(activity);
}

// Takes the answer itself, and so has to pass it on for the usual listeners; that happens before
// "answered" gets the body.
void OperatorPage::queryThen(Callback<void(const Value& content)> answered) const {
    net().sendAndTake(C_1353_IdMsg, {{"strValue", tabId()}}, [answered = std::move(answered)](const ServerAnswer& answer) {
        net().passOn(answer);
        answered(answer.body);
    });
}

// For a tab {id "t57", chrId "57"}, a content with id "57" is accepted if its oaid is empty or
// "t57", and refused if it is "t56". By id, an empty oaid is not enough.
bool OperatorPage::isOwn(const Value& content) const {
    const std::string asked = content["oaid"].str();
    if (options_.belongs == Belongs::ById || !tab_["chrId"]) return asked == tabId();
    return content["id"].str() == tab_["chrId"].str() && (asked.empty() || asked == tabId());
}

// Writes into the content's own records. "slot" counts from 0 but row() from 1, so slot 2 is
// row(3). A second activity's content doesn't pass through here by itself, as dealMsg1353() hands
// it to onOtherContent() first.
void OperatorPage::prepareRows(const Value& content) {
    int slot = 0;
    for (const Value& row : content["list"].items()) {
        Value rewards = List{};
        for (const Value& item : row["itemList"].items()) rewards.push({{"id", item["strValue"]}, {"count", item["intValue"]}});
        row.extend();
        row.set("slot", slot++);
        row.set("rewards", rewards);
    }
}

void OperatorPage::dealMsg1353(const Value& content) {
    // Counts contents of other activities too, since it comes before the check. send() compares
    // this number to notice an answer that came while a claim was under way.
    ++contentsHeard_;
    if (!isOwn(content)) return onOtherContent(content);
    content_ = content;
    // desc_ and the rows must be ready before the header and the page's hooks, which read times,
    // texts, "slot" and "rewards" from them.
    desc_ = util::splitList(content["desc"], "^");
    prepareRows(content);
    showHeader();
    onContent();
    redraw();
}

double OperatorPage::startTime() const { return util::splitList(desc_[kWindow], "#")[1].num(); }
double OperatorPage::endTime() const { return util::splitList(desc_[kWindow], "#")[2].num(); }
// Server times are in milliseconds: an end at 90000 with the clock at 30000 leaves 60 seconds.
// After the end it stays at 0.
double OperatorPage::secondsLeft() const { return std::max(0.0, (endTime() - net().getServerTime()) / 1000); }

void OperatorPage::showHeader() {
    showBackground();
    showTime(widget.find("txt_time"));
    // A slogan replaces the server's text. It goes into "lay_banner" if the layout has one, else
    // into "txt_tips", else into "txt_desc".
    const std::string description = options_.slogan.empty() ? desc_[kDescription].str() : options_.slogan;
    if (const Node banner = widget.find("lay_banner")) EventLines::describe(banner, description);
    else showWords(widget.find(widget.has("txt_tips") ? "txt_tips" : "txt_desc"), description);
    if (!options_.hasHelp) return;

    const Value help = desc_[options_.helpPart];
    widget.get<Button>("btn_wenhao").onClick([help] { LayerManager::open("Panel_sys_desc", {{"desc", help}}); }).setVisible(bool(help));
}

void OperatorPage::showBackground() const {
    const Value picture = content_["imgId"];
    if (!options_.showsBackground || picture.str().empty()) return;
    const Node ground = widget.find("bg");
    if (ground.parent() == widget) MyUtil::downLoadTextureLeftTopAlign(ground, picture, widget.height());
    else MyUtil::downAndLoadTexture(ground, picture, true);
}

void OperatorPage::showTime(Node place) {
    // An end time of 0 leaves the line empty. Header::Own matches neither branch, so the page's
    // own text in "txt_time" isn't overwritten.
    if (options_.header == Header::TimeLine) {
        const std::string window = ActiveManager::getQdhdActiveShowTime(startTime(), endTime());
        showWords(place, endTime() > 0 ? LangConst("txt_qdhd_time", window) : "");
    } else if (options_.header == Header::CountDown) {
        showTimeLeft(LangConst("txt_tzjl_4"), AppUtil::kShortWords);
    }
}

void OperatorPage::showTimeLeft(const std::string& label, int form) {
    auto text = [label, form](double seconds) { return label + AppUtil::formatTimer(seconds, form); };
    MyUtil::showCountDown(widget.find("txt_time"), secondsLeft(), text, [this] { onTimeOver(); });
}

// Claiming -------------------------------------------------------------------------------------------------------

// A dialog or question about a row may still be open when a new day's goods have taken its place.
bool OperatorPage::isInPlace(const EventPageRow& row) const {
    // Each answer brings new records, so the row is compared by place and goods. If slot 0 now
    // holds another reward, the old dialog's claim is dropped. The status is left out, as a change
    // there doesn't make it another row.
    for (const EventPageRow& now : rows().items())
        if (now["slot"] == row["slot"] && now["rewards"].same(row["rewards"]) && now["para"].same(row["para"])) return true;
    return false;
}

bool OperatorPage::claim(const Value& row, OperatorClaim steps) {
    // A row of a second activity is not among rows(), so isInPlace() would refuse it; naming the
    // activity skips that check.
    return row && (steps.activity || isInPlace(row)) && send(row["slot"].i(), row, std::move(steps));
}

// The slot may lie beyond the list. The row is then empty, and send() books nothing for it.
bool OperatorPage::claimSlot(int slot, OperatorClaim steps) { return content_ && send(slot, row(slot + 1), std::move(steps)); }

void OperatorPage::abandonDraw() {
    // The asking must end first, or queryAfterClaim() would find the draw still under way and
    // could not hold back claims during its own request.
    endAsking();
    queryAfterClaim();
}

void OperatorPage::book(const EventPageRow& row, Then then, int count) {
    // The count has to grow before the status is worked out. With SellsOut, 2 of 3 and one more
    // bought gives 3 of 3, so the next line marks the row as taken. AsksAgain and Keeps change
    // nothing here.
    if (then == Then::CountsUp || then == Then::SellsOut || then == Then::ClaimsPurchase) row.set("count", row["count"].num() + count);
    if (then == Then::Marks || (then == Then::SellsOut && isUsedUp(row))) row.set("status", Active_HasGet);
    if (then == Then::ClaimsPurchase) row.set("status", purchaseStatus(row));
}

Value OperatorPage::claimBody(int slot, const Value& count) const {
    const Value body = Record{{"strValue", tabId()}, {"intValue", slot}};
    if (count) body.set("intValue2", count);
    return body;
}

bool OperatorPage::send(int slot, const Value& row, OperatorClaim steps) {
    const Value body = claimBody(slot, steps.count);
    if (steps.activity) body.set("strValue", steps.activity.str());
    if (steps.strValue2) body.set("strValue2", steps.strValue2);

    auto store = [this, row, steps](const Value& answer, const Value& sent) {
        // Booking comes before the dot: if the last claimable row has just been marked,
        // anyClaimable() is already false and the dot goes out. A count that was left out is
        // booked as 1.
        if (row) book(row, steps.then, std::max(1, steps.count.i()));
        steps.store(answer, sent);
        if (steps.dot == TabDot::GoesOut || (steps.dot == TabDot::RollsUp && !anyClaimable(rows()))) clearTabDot();
    };
    // "heard" is the number of contents at sending. If it was 4 and is 5 when the claim is
    // answered, book() may have written to a row that content_ no longer holds, so the page asks
    // again. AsksAgain skips the redraw, since the new content brings its own.
    auto draw = [this, steps, heard = contentsHeard_](const Value& answer, const Value& sent) {
        if (steps.draw) steps.draw(answer, sent);
        else if (steps.then != Then::AsksAgain) redraw();
        if (steps.then == Then::AsksAgain) queryAfterClaim(steps.activity);
        else if (heard != contentsHeard_ && !steps.holds) queryAfterClaim();       // rows that came meanwhile don't know of the claim
    };
    return ask(C_1354_Int2Str2Msg, body, {.store = store, .draw = draw, .refused = steps.refused, .holds = steps.holds});
}

// Rows -----------------------------------------------------------------------------------------------------------

Value OperatorPage::rows(int first, int last) const {
    // Stops at the first missing position: rows(2, 5) of a list of three gives the second and
    // third.
    Value some = List{};
    for (int position = first; position <= last && row(position); ++position) some.push(row(position));
    return some;
}

Value OperatorPage::rowsWhere(const std::function<bool(const EventPageRow&)>& holds) const {
    Value found = List{};
    for (const EventPageRow& row : rows().items())
        if (holds(row)) found.push(row);
    return found;
}

Value OperatorPage::withStatus(int status) const {
    return rowsWhere([status](const EventPageRow& row) { return row["status"].i() == status; });
}

const Com_listView& OperatorPage::showRows(const std::string& list, const Value& rows, CellCall render, ListOptions options) {
    // A std::map keeps its elements in place, so a reference returned for one list stays valid
    // when others are added.
    Com_listView& view = lists_[list];
    if (view) return view.setData(rows);
    view = Com_listView(widget.get(list), rows, std::move(options), std::move(render));
    return view;
}

const Com_listView& OperatorPage::showInnerTabs(const std::string& list, const Value& tabs, int& selected, CellCall render,
                                                const Value& lastOpen) {
    // Must be read before showRows(), which makes the list. The lookup adds an empty entry, which
    // showRows() still takes as not made.
    const bool isNew = !lists_[list];
    const bool isElsewhere = isNew || lists_[list].getSelected() != selected;      // the page has chosen, not a tap
    const Com_listView& view = showRows(list, tabs, std::move(render), {.fadeIn = false, .clickSound = true});
    // Added once, as a listener for each redraw would make one tap redraw several times. It holds
    // "selected" by reference, so that variable must live as long as the list.
    if (isNew) {
        view.addSelectListener([this, &selected](Node, const Value&, int tab) {
            selected = tab;
            redraw();
        });
    }
    // With lastOpen 2 and four tabs, 3 and 4 turn grey and ignore taps. An empty lastOpen leaves
    // all tabs as they are.
    for (int tab = 1; lastOpen && tab <= view.getItemNums(); ++tab)
        view.getItemAtIndex(tab).setTouchable(tab <= lastOpen.i()).setGray(tab > lastOpen.i());
    if (isElsewhere) view.jumpToIndex(selected);
    return view.markSelected(selected);
}

ClaimRow::Goal OperatorPage::goalOf(const Value& row) {
    // The claim uses the default steps: the row is marked, and the dot goes out with the last
    // claimable row. Since it keeps the row of this draw, claim() can tell whether the goods have
    // changed since.
    return {.status = row["status"], .rewards = row["rewards"], .claim = [this, row] { claim(row); }};
}

GoodsCell::Goods OperatorPage::goodsOf(const Value& row) {
    const Value item = row["rewards"][1];
    return {.id = item["id"], .count = item["count"], .soldOut = row["status"] == Active_HasGet};
}

Value OperatorPage::paraOf(const Value& row, std::string_view separator) { return util::splitList(row["para"], separator); }
// A limit of 0 counts as used up, even with nothing bought.
bool OperatorPage::isUsedUp(const Value& row) { return row["count"].num() >= row["playersurpluscount"].num(); }

std::string OperatorPage::limitOf(const Value& row, const std::string& label, const std::string& form) {
    return label + colored(formatText(form, {row["count"].i(), row["playersurpluscount"].i()}), !isUsedUp(row));
}

std::string OperatorPage::inDiamonds(const Value& amount) { return amount.str() + " <img src='zuanshi.png' w='22' h='22'/>"; }

int OperatorPage::purchaseStatus(const EventPageRow& row) {
    // With 2 bought, 1 claimed and a limit of 3, one purchase is waiting to be claimed. After that
    // claim 2 equals 2, and the limit is not yet reached, so the goods are for sale again.
    return ClaimRow::statusOf(row["count"].num() < row["counter"].num(), isUsedUp(row));
}

std::string OperatorPage::taskLine(const std::string& text, const EventPageRow& task, double target) {
    // Progress is capped at the target: 12 of 10 reads "10/10".
    const double progress = std::min(task["counter"].num(), target);
    const std::string fraction = numberText(progress) + "/" + numberText(target);
    if (task["status"] == Active_HasGet) return formatText(kDone, {text + " " + fraction});
    return text + " " + colored(fraction, progress >= target);
}

void OperatorPage::showTaskLines(Node cell, const EventPageRow& task, double target, const std::string& gain) {
    showWords(cell.get("txt_task"), taskLine(task["conditoDesc"].str(), task, target));
    showWords(cell.get("txt_gain"), task["status"] == Active_HasGet ? formatText(kDone, {gain}) : gain);
}

bool OperatorPage::anyClaimable(const Value& rows) {
    for (const EventPageRow& row : rows.items())
        if (row["status"] == Active_CanGet) return true;
    return false;
}

Value OperatorPage::grouped(const Value& rows, const std::function<double(const EventPageRow&)>& keyOf) {
    // A group is in both "groups" and "byKey" as the same list, so rows pushed through byKey show
    // up in the result. Keys 2, 1, 2 give two groups: the first and third row, then the second.
    const Value groups = List{};
    const Value byKey = Record{};
    for (const EventPageRow& row : rows.items()) {
        const double key = keyOf(row);
        if (!byKey.has(key)) {
            byKey.set(key, List{});
            groups.push(byKey[key]);
        }
        byKey[key].push(row);
    }
    return groups;
}

Value OperatorPage::lastWhere(const Value& rows, const std::function<bool(const Value&)>& goesLast) {
    // Sorting a copy leaves content_ in the server's order, on which row(slot + 1) depends. With
    // the first and third of four rows going last, the order becomes 2, 4, 1, 3.
    Value ordered = List{};
    for (const Value& row : rows.items()) ordered.push(row);
    ordered.sort([&](const Value& a, const Value& b) { return !goesLast(a) && goesLast(b); });
    return ordered;
}

Value OperatorPage::takenLast(const Value& rows) {
    return lastWhere(rows, [](const Value& row) { return row["status"] == Active_HasGet; });
}
