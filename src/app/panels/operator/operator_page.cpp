#include "app/panels/operator/operator_page.h"

#include "app/AppUtil.h"
#include "app/manager/ActiveManager.h"
#include "app/ui/looks.h"
#include "app/util.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

enum DescPart { kWindow = 1, kDescription = 3, kHelp = 4 };

bool isPicture(const std::string& name) { return name.ends_with(".png") || name.ends_with(".jpg"); }

bool anyClaimable(const Value& rows) {
    for (const Value& row : rows.items())
        if (row["status"] == Active_CanGet) return true;
    return false;
}

}  // namespace

std::function<Value()> sampleTab(int chrId) {
    return [key = std::to_string(chrId)] { return Record{{"id", "t" + key}, {"chrId", key}}; };
}

// The page -------------------------------------------------------------------------------------------------------

Node OperatorPage::init(const Value& args) {
    const bool isTab = args.isRecord() && args.has("id");
    tab_ = isTab ? args : Record{{"id", (args.isRecord() ? args["tab"] : args).str()}};
    widget = LayerManager::LoadWidget(options_.layout);

    const std::string caption = util::splitList(tab_["name"], "^")[1].str();
    showWords(widget.find("txt_event"), escapeMarkup(caption.empty() || isPicture(caption) ? options_.title : caption));
    widget.find("btn_wenhao").setVisible(false);
    listen();
    build();
    return widget;
}

void OperatorPage::listen() {
    onWhileShown(EVENT_YUNYING_1353, [this](const Value& event) {
        if (event["result"] == 0 && event["msg"]) dealMsg1353(event["msg"]);
    });
    const AsksAgainOn& asksAgainOn = options_.asksAgainOn;
    if (asksAgainOn.newDay) onWhileShown(EVENT_DAY_UPDATE, [this](const Value&) { query(); });
    if (asksAgainOn.recharge) onWhileShown(EVENT_RECHARGE_SUCCESS, [this](const Value&) { query(); });
    if (asksAgainOn.todaysRecharge) {
        onWhileShown(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) {
            if (event["msg"].has(Const::attr_todayrecharge_gold)) query();
        });
    }
}

void OperatorPage::onOpen(const Value&) {
    onSelected();
    query();
}

void OperatorPage::goToTab(const Value& id) const { net().dispatchEvent(EVENT_QDHD_GOTO_ID, {{"id", id}}); }

void OperatorPage::redraw() {
    if (widget && content_) draw();
}

// The content ----------------------------------------------------------------------------------------------------

void OperatorPage::query(const Value& activity) const { net().sendPbMsg(C_1353_IdMsg, {{"strValue", activity ? activity.str() : tabId()}}); }

void OperatorPage::queryAfterClaim() {
    if (!ask(C_1353_IdMsg, {{"strValue", tabId()}})) query();
}

bool OperatorPage::isOwn(const Value& content) const {
    const std::string asked = content["oaid"].str();
    if (options_.belongs == Belongs::ById || !tab_["chrId"]) return asked == tabId();
    return content["id"].str() == tab_["chrId"].str() && (asked.empty() || asked == tabId());
}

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
    if (!isOwn(content)) return onOtherContent(content);
    content_ = content;
    desc_ = util::splitList(content["desc"], "^");
    prepareRows(content);
    showHeader();
    onContent();
    redraw();
}

double OperatorPage::startTime() const { return util::splitList(desc_[kWindow], "#")[1].num(); }
double OperatorPage::endTime() const { return util::splitList(desc_[kWindow], "#")[2].num(); }
double OperatorPage::secondsLeft() const { return std::max(0.0, (endTime() - net().getServerTime()) / 1000); }

void OperatorPage::showHeader() {
    if (Node ground = widget.find("bg"); ground && options_.showsBackground && !content_["imgId"].str().empty())
        MyUtil::downLoadTextureLeftTopAlign(ground, content_["imgId"], widget.height());
    showTime(widget.find("txt_time"));
    showWords(widget.find("txt_desc"), desc_[kDescription].str());
    if (!options_.hasHelp) return;

    const Value help = desc_[kHelp];
    widget.get<Button>("btn_wenhao").onClick([help] { LayerManager::open("Panel_sys_desc", {{"desc", help}}); }).setVisible(bool(help));
}

void OperatorPage::showTime(Node place) {
    constexpr int kWithoutEmptyUnits = 14;
    if (options_.header == Header::TimeLine) {
        const std::string window = ActiveManager::getQdhdActiveShowTime(startTime(), endTime());
        showWords(place, endTime() > 0 ? LangConst("txt_qdhd_time", window) : "");
    } else if (options_.header == Header::CountDown) {
        auto text = [](double seconds) { return LangConst("txt_tzjl_4") + AppUtil::formatTimer(seconds, kWithoutEmptyUnits); };
        MyUtil::showCountDown(place, secondsLeft(), text, [this] { onTimeOver(); });
    }
}

// Claiming -------------------------------------------------------------------------------------------------------

bool OperatorPage::claim(const Value& row, OperatorClaim steps) { return row && send(row["slot"].i(), row, std::move(steps)); }
bool OperatorPage::claimSlot(int slot, OperatorClaim steps) { return content_ && send(slot, row(slot + 1), std::move(steps)); }

bool OperatorPage::send(int slot, const Value& row, OperatorClaim steps) {
    const Value body = Record{{"strValue", steps.activity ? steps.activity.str() : tabId()}, {"intValue", slot}};
    if (steps.count) body.set("intValue2", steps.count);
    if (steps.strValue2) body.set("strValue2", steps.strValue2);

    auto store = [this, row, steps](const Value& answer, const Value& sent) {
        const bool counts = steps.then == Then::CountsUp || steps.then == Then::SellsOut;
        if (row && counts) row.set("count", row["count"].num() + std::max(1, steps.count.i()));
        if (row && (steps.then == Then::Marks || (steps.then == Then::SellsOut && isUsedUp(row)))) row.set("status", Active_HasGet);
        steps.store(answer, sent);
        if (steps.dot == TabDot::GoesOut || (steps.dot == TabDot::RollsUp && !anyClaimable(rows())))
            net().dispatchEvent(EVENT_QDHD_UPDATE_RED, {{"hdId", tabId()}});
    };
    auto draw = [this, steps](const Value& answer, const Value& sent) {
        if (steps.draw) steps.draw(answer, sent);
        else if (steps.then != Then::AsksAgain) redraw();
        if (steps.then == Then::AsksAgain) queryAfterClaim();
    };
    return ask(C_1354_Int2Str2Msg, body, {.store = store, .draw = draw, .refused = steps.refused, .holds = steps.holds});
}

// Rows -----------------------------------------------------------------------------------------------------------

Value OperatorPage::rows(int first, int last) const {
    Value some = List{};
    for (int position = first; position <= last && row(position); ++position) some.push(row(position));
    return some;
}

const Com_listView& OperatorPage::showRows(const std::string& list, const Value& rows, CellCall render, ListOptions options) {
    Com_listView& view = lists_[list];
    if (view) return view.setData(rows);
    view = Com_listView(widget.get(list), rows, std::move(options), std::move(render));
    return view;
}

ClaimRow::Goal OperatorPage::goalOf(const Value& row) {
    return {.status = row["status"], .rewards = row["rewards"], .claim = [this, row] { claim(row); }};
}

GoodsCell::Goods OperatorPage::goodsOf(const Value& row) {
    const Value item = row["rewards"][1];
    return {.id = item["id"], .count = item["count"], .soldOut = row["status"] == Active_HasGet};
}

Value OperatorPage::paraOf(const Value& row, std::string_view separator) { return util::splitList(row["para"], separator); }
bool OperatorPage::isUsedUp(const Value& row) { return row["count"].num() >= row["playersurpluscount"].num(); }

std::string OperatorPage::limitOf(const Value& row, const std::string& label, const std::string& form) {
    const std::string numbers = formatText(form, {row["count"].i(), row["playersurpluscount"].i()});
    return formatText("%s<font color='%s'>%s</font>", {label, isUsedUp(row) ? MyUtil::kNotMetColor : MyUtil::kMetColor, numbers});
}

Value OperatorPage::lastWhere(const Value& rows, const std::function<bool(const Value&)>& goesLast) {
    Value ordered = List{};
    for (const Value& row : rows.items()) ordered.push(row);
    ordered.sort([&](const Value& a, const Value& b) { return !goesLast(a) && goesLast(b); });
    return ordered;
}

Value OperatorPage::takenLast(const Value& rows) {
    return lastWhere(rows, [](const Value& row) { return row["status"] == Active_HasGet; });
}
