// A page or window of one row of GameOpenSvrActive: it asks the server for the activity's state (1670), keeps the answer, draws,
// and claims or buys (1671).
//
//     class Panel_xbkh_bzxb : public ActivityPage {
//     public:
//         Panel_xbkh_bzxb() : ActivityPage({.layout = "UI_xbkh_bzxb.csb"}) {}
//     private:
//         void build() override { widget.get<Button>("btn_get").onClick([this] { claim(subRows()[1]["id"]); }); }
//         void draw() override { widget.get<Text>("txt_count").set(reply()["count"]); }
//     };
//     PAGE(Panel_xbkh_bzxb);
//
//     <EventPage><EventBanner/> ... 880 x 452 are left ... </EventPage>
//
// These nodes are filled where the layout has them, and <EventBanner/> has all: "bg" or "img_bg" (the row's "advertisement"),
// "txt_event" (its name), "txt_time" (from when to when) and "txt_tips" (the text that its "desc" names).
//
// A host keeps one page for each row, so row() never changes. The argument is the row or its id; without one it is the first row
// whose "viewId" names the page, so a page needs no sample. What the host's opener wishes of the page is "hostTab.wish".
#pragma once
#include <functional>
#include <string>

#include "app/ui/panel.h"

enum class Asks {                                  // when the page sends its query by itself
    Never,                                         // it draws at each selection instead
    Once,                                          // until it has an answer
    AtSelection,                                   // of its tab; a window, at its opening
};

struct ActivityOptions {                           // in this order
    std::string layout;
    Asks asks = Asks::AtSelection;
    bool storesStatuses = true;                    // the answer's statuses go to ActiveManager, and so to the red dots; else only those
                                                   // that put a dot out
    bool fillsBanner = true;                       // false: the page sees to background, time and tips itself
};

struct ClaimSteps {                                // in this order
    bool marksTaken = true;                        // the part's status becomes Active_HasGet, here and in ActiveManager
    bool asksAgain = false;                        // a query follows and draws; no claim is sent until it is answered
    std::function<void()> store = {};              // when granted, before the drawing; also when the page has closed
    Callback<void(int result)> refused = {};       // while the page shows. The player was told why
};

class ActivityPage : public Panel {
public:
    explicit ActivityPage(ActivityOptions options) : options_(std::move(options)) {}

    Node init(const Value& args) override;
    void onOpen(const Value& args) override;
    void onClose(bool byDispose) override;

protected:
    // ---- What a page decides

    virtual void build() {}                        // once, with the widget and row(): bind buttons, listen
    virtual void onSelected() {}                   // at each selection, before the query
    virtual void onLeft() {}                       // another tab has taken its place, or its window closes; not at a logout
    // After each granted query, before the drawing. It runs also when the page has closed: keep the widget out of it.
    virtual void onReply(const Value& /*reply*/) {}
    virtual void draw() {}                         // after each granted query and claim, while the widget is there
    virtual Value rowOf(const Value& args) const;  // for a window that is opened with something else
    // What is asked for and claimed in. A page of several activities answers the chosen one, and calls refresh() when it changes.
    virtual Value activityId() const { return row_["id"]; }
    virtual std::string timeText() const;          // "活动时间：…", counted from the opening or the merger as the row's "type" says

    // ---- What a page knows

    const Value& row() const { return row_; }
    Value subRows() const;                         // a new list of the activity's rows of GameOpenSvrSubActive, by "index"
    Value subRows(int showArea) const;
    Value reply() const { return replies_[activityId()]; }     // the last granted one; nothing before the first
    Value entryOf(const Value& subId) const;       // of its "list": {id, status, count, str}, or nothing. A page may change it
    Value keptEntry(const Value& subId);           // the same, made when the server sent none: to count a purchase in
    int statusOf(const Value& subId) const;        // of ActiveManager; without "storesStatuses", of the entry
    bool anyHasStatus(const Value& rows, int status) const;
    bool allTaken() const;

    // ---- What a page does

    void query(std::function<void()> answered = {});           // "answered" runs last, whatever the result
    void refresh();                                // as a selection does: asks, or only draws where "asks" says so
    bool claim(const Value& subId, ClaimSteps steps = {});     // also a slot's number or -1. False: the last one is still under way
    void redraw();                                 // draw(), if the widget is there

private:
    void fillBanner();
    void takeReply(const Value& activity, const Value& reply);
    void takeClaim(const Value& activity, const Value& subId, const ClaimSteps& steps);
    Value keptEntry(const Value& activity, const Value& subId);

    const ActivityOptions options_;
    Value row_;
    Value replies_ = Record{};                     // by activity
};
