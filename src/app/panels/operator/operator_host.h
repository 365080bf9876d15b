// The window of one of the operator's events. The server names its tabs (1352), and each tab's template ("chrId") names its page,
// an OperatorPage. Every tab has a page of its own, so two tabs of one template never see each other's rows.
//
//     class Panel_pmh_base : public OperatorHost {
//     public:
//         Panel_pmh_base() : OperatorHost({.layout = "UI_pmh_base.csb", .hearsRed = false}) {}
//     };
//
// It is opened with the event's id, perhaps followed by the separator and the template of the tab to show first.
#pragma once
#include <string>
#include <vector>

#include "app/ui/hosts/list_tab_host.h"

struct OperatorHostOptions {                       // in this order
    std::string layout = "UI_opensvr_base.csb";
    std::string separator = ";";
    std::vector<std::string> titleParts = {"img_title", "bg", "btn_close"};    // where the pictures of the list's "title" go
    bool hearsRed = true;                          // EVENT_QDHD_UPDATE_RED
    bool hearsGoTo = false;                        // EVENT_QDHD_GOTO_ID
    std::vector<Key> asksAgainOn = {};             // events
};

class OperatorHost : public ListTabHost {
public:
    explicit OperatorHost(OperatorHostOptions options);

    Node init(const Value& args) override;
    void onOpen(const Value& args) override;

protected:
    const std::string& activeId() const { return active_id; }

private:
    // A tab's "title" and "corner" are the two parts of the server's "name"; its "args" is the server's entry.
    std::vector<ListTab> listTabs() override;
    bool hasDot(const ListTab& tab) override;
    Wish wishOf(const Value& args) const override;
    bool fetchPage(int tab, const Value& pageArgs) override;

    void updateActive() const;
    void dealmsg1352(const Value& msg);
    void showTitle(const Value& title) const;
    void updateRedPoint(const Value& hdId);

    const OperatorHostOptions options_;
    std::string active_id;
    Value to_chrId;
    Value list_;
};
