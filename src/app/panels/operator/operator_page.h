// A page of one of the operator's events. It asks for its content (1353) when its tab is chosen, fills its header, draws, and claims
// or buys (1354). A hidden page hears nothing. Pages that sell by a place in the list are ".daily": at midnight the goods change.
//
//     class Panel_qdhd_czdl : public OperatorPage {
//     public:
//         Panel_qdhd_czdl() : OperatorPage({.layout = "UI_qdhd_czdl.csb", .title = "充值大礼"}) {}
//     private:
//         void draw() override {
//             showRows("list", takenLast(rows()), [this](Node cell, const EventPageRow& row) { ClaimRow(cell).show(goalOf(row)); });
//         }
//     };
//     PAGE(Panel_qdhd_czdl, .sample = sampleTab(2));
//
//     <OperatorPage><OperatorBanner/> ... 880 x 452 are left ... </OperatorPage>
//
// These nodes are filled where the layout has them, and the two templates have all: "bg" (the content's "imgId"), "txt_event",
// "txt_time", "txt_desc" or "txt_tips" (part 3 of its "desc") and "btn_wenhao" (part 4, as the help).
//
// The argument is the host's EventTab; a window without a host gets its event's id, as text or as {tab}.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "app/myutil/colored.h"
#include "app/ui/window.h"

// The server's records (proto/operator.proto). What most of their fields mean, each page decides.
using EventTab = Value;                            // {id, chrId, name, status}
using EventPageContent = Value;                    // {id, oaid, desc, imgId, templateId, tempStr, list}
// {conditoDesc, status, itemList, para, counter, count, playersurpluscount, timeStamp, spare1-3, awardDesc, awardLogo}, and of our
// own "slot", its position in the list from 0, and "rewards", its "itemList" as {id, count} records.
using EventPageRow = Value;

enum class Belongs {                               // what makes a content the page's own
    ByTemplate,                                    // its "id" is the tab's "chrId", and its "oaid" names no other tab
    ById,                                          // its "oaid" is the tab's "id"
};

enum class Header {                                // what "txt_time" shows
    TimeLine,                                      // "活动时间：…--…"
    CountDown,                                     // "剩余时间：…"
    Own,                                           // nothing: the page sees to it
};

struct AsksAgainOn {
    bool recharge = false;                         // EVENT_RECHARGE_SUCCESS, or a return after a lost line
    bool todaysRecharge = false;                   // a change of attr_todayrecharge_gold
};

struct OperatorOptions {                           // in this order
    std::string layout;
    std::string title = {};                        // of the banner, where the tab has a picture in place of words
    Belongs belongs = Belongs::ByTemplate;
    Header header = Header::TimeLine;
    bool hasHelp = false;                          // "desc" holds a help; else the page may give that part another meaning
    AsksAgainOn asksAgainOn = {};
    bool showsBackground = true;                   // false where "imgId" is something else
    int helpPart = 4;                              // of "desc"
    std::string slogan = {};                       // in place of part 3 of "desc", for pages that don't show it
};

enum class Then {                                  // what a granted claim does
    Marks,                                         // the row is taken
    CountsUp,                                      // its "count" grows by what was sent
    SellsOut,                                      // the same, and at its limit it is taken
    ClaimsPurchase,                                // its "count" grows by one, and its status follows: see purchaseStatus()
    AsksAgain,                                     // new content follows; no claim is sent until it is there
    Keeps,                                         // nothing but "store"
};

enum class TabDot {                                // of the host, after a granted claim
    Stays,
    RollsUp,                                       // it goes out when no row is claimable any more
    GoesOut,
};

struct OperatorClaim {                             // in this order
    Then then = Then::Marks;
    TabDot dot = TabDot::Stays;
    Value count = 1;                               // "intValue2"; {} leaves it out
    AskStep store = {};                            // when granted, after "then"; also when the page has closed
    AskStep draw = {};                             // in place of draw(), while the page shows
    Callback<void(int result)> refused = {};
    bool holds = false;                            // a draw with an animation, which ends with endAsking(): see ui/panel.h
    Value activity = {};                           // else the tab's
    Value strValue2 = {};
};

class OperatorPage : public Panel {
public:
    explicit OperatorPage(OperatorOptions options) : options_(std::move(options)) {}

    Node init(const Value& args) override;
    void onOpen(const Value& args) override;
    void onUpdate(const Value& args) override;

    const std::string& title() const { return options_.title; }

protected:
    // ---- What a page decides

    virtual std::string layout() const { return options_.layout; }
    virtual void build() {}                        // once, with the widget: bind buttons, listen with onWhileShown()
    virtual void onSelected() {}                   // at each choice of its tab, before it asks
    virtual void onContent() {}                    // new content has come, and the header shows it; draw() follows
    virtual void onOtherContent(const Value& /*content*/) {}   // for a page that asks for a second activity
    virtual void draw() = 0;                       // after each content and each granted claim
    virtual void onTimeOver() {}                   // the header's countdown has ended

    // ---- What a page knows

    std::string tabId() const { return tab_["id"].str(); }
    const EventPageContent& content() const { return content_; }       // nothing before the first
    Value rows() const { return content_["list"]; }            // in the server's order
    Value rows(int first, int last) const;         // a new list; positions count from 1
    EventPageRow row(int position) const { return rows()[position]; }
    EventPageRow lastRow() const { return rows()[rows().size()]; }
    Value rowsWhere(const std::function<bool(const EventPageRow& row)>& holds) const;     // a new list
    Value withStatus(int status) const;
    Value descPart(int part) const { return desc_[part]; }     // from 1
    double startTime() const;                      // server ms
    double endTime() const;
    double secondsLeft() const;

    // ---- What a page does

    void query(const Value& activity = {}) const;  // the content, of the tab or of a second activity
    void queryAfterClaim(const Value& activity = {});                     // the same, and no claim is sent until it is answered
    void queryThen(Callback<void(const Value& content)> answered) const;  // as a DrawRound wants it
    Value claimBody(int slot, const Value& count) const;       // for who sends 1354 by itself
    // False: nothing was sent, since there is no such row any more or the last claim is still under way.
    bool claim(const EventPageRow& row, OperatorClaim steps = {.dot = TabDot::RollsUp});
    bool claimSlot(int slot, OperatorClaim steps); // an action of the page, which need not be a row
    void abandonDraw();                            // its outcome is not on the board: the prize is handed out, and the page asks again
    void clearTabDot() const;
    void leaveFor(const std::string& window, const Value& args = {}) const;    // closes its own
    void goToTab(const Value& id) const;
    void showTimeLeft(const std::string& label, int form);     // in "txt_time"; a form of AppUtil::formatTimer
    void redraw();                                 // draw(), once there is content

    // The list is made at the first call, with that call's "render", and refilled by the later ones.
    const Com_listView& showRows(const std::string& list, const Value& rows, CellCall render, ListOptions options = {});
    // A list of tabs inside the page, of <InnerTabs/>. A tap puts its number into "selected", a member of the page, and redraws.
    // Tabs after "lastOpen" are grey and can't be chosen.
    const Com_listView& showInnerTabs(const std::string& list, const Value& tabs, int& selected, CellCall render, const Value& lastOpen = {});
    ClaimRow::Goal goalOf(const EventPageRow& row);       // status, rewards and the usual claim: add the title and the progress

    static GoodsCell::Goods goodsOf(const EventPageRow& row);         // its first item, sold out when taken: add price, limit and "buy"
    static Value paraOf(const EventPageRow& row, std::string_view separator = ":");
    static bool isUsedUp(const EventPageRow& row);        // "count" has reached "playersurpluscount"
    static std::string limitOf(const EventPageRow& row, const std::string& label, const std::string& form = "%d/%d");     // markup
    static std::string inDiamonds(const Value& amount);        // markup: with the stone after it
    static int inBag(const Value& itemId) { return net().getAllItemCountById({}, itemId); }
    static void showReward(Node place, const Value& reward) { MyUtil::setItemInfo(place, {.id = reward["id"], .count = reward["count"]}); }
    // Of goods for real money, of which "counter" were bought and "count" claimed: for sale, claimable, or taken at the limit.
    static int purchaseStatus(const EventPageRow& row);
    // A task's text with its progress, and what it earns, in "txt_task" and "txt_gain"; grey when it is done.
    static void showTaskLines(Node cell, const EventPageRow& task, double target, const std::string& gain);
    static std::string taskLine(const std::string& text, const EventPageRow& task, double target);        // the first of them
    static double quotient(double amount, double divisor) { return divisor > 0 ? amount / divisor : 0; }   // by a number of the server
    static bool anyClaimable(const Value& rows);
    static Value grouped(const Value& rows, const std::function<double(const EventPageRow& row)>& keyOf);  // lists, as they first come
    static Value takenLast(const Value& rows);     // a new list; alike rows keep their order
    static Value lastWhere(const Value& rows, const std::function<bool(const EventPageRow& row)>& goesLast);
    static void prepareRows(const EventPageContent& content); // adds "slot" and "rewards"; for the content of a second activity

private:
    void layGround() const;
    void listen();
    bool isOwn(const EventPageContent& content) const;
    bool isInPlace(const EventPageRow& row) const;
    void dealMsg1353(const EventPageContent& content);
    void showHeader();
    void showBackground() const;
    void showTime(Node place);
    static void book(const EventPageRow& row, Then then, int count);
    bool send(int slot, const EventPageRow& row, OperatorClaim steps);

    const OperatorOptions options_;
    EventTab tab_;
    EventPageContent content_;
    Value desc_;
    int contentsHeard_ = 0;
    std::map<std::string, Com_listView> lists_;
};

// For the registration: the tab that the practice game has for a template.
std::function<Value()> sampleTab(int chrId);

bool namesPicture(const std::string& tabName);     // and not words
