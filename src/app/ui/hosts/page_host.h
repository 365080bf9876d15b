// What TabHost and ListTabHost share: a window that shows one of several pages, and what its pages can rely on.
//
// A page is a class of its own in a file of its own, as large as the host's holder node, in whose middle it stands.
//   PAGE(Panel_x)    is built at the first choice of its tab and kept, hidden, until the window closes.
//                      init               once; listen here, with on() or onWhileShown()
//                      onOpen, onUpdate   at each choice of one of its tabs, the first too
//                      onClose            when another page takes its place, and when the window closes
//   PANEL(Panel_x)   starts afresh at each showing: it is opened and closed by its name, and can be opened alone too (its "host"
//                    is empty then). Going from one of its tabs to another calls only onUpdate.
// So a page that serves several tabs draws in onUpdate. Its argument is the tab's own where that has one, else what the window's
// opener wants of it; "hostTab" tells the latter in any case, and the tab. Its close() closes the window. A page may be a host.
//
// EVENT_PANEL_OPENED and EVENT_PANEL_CLOSED tell of both kinds. While a page shows, LayerManager's getPanelByName, callPanel and
// getTargetNode find it by its name, and a path from the window leads into it.
#pragma once
#include <map>
#include <string>

#include "app/ui/panel.h"

enum class SecondOpen {                            // what opening the window does while it is open
    Stays,                                         // nothing
    Chooses,                                       // as the first time
    ChoosesNamedTab,                               // the same, if the argument is a record with "tab"
};

class PageHost : public Panel {
public:
    void onOpen(const Value& args) override;       // shows the page that they name
    void onUpdate(const Value& args) override;
    void onClose(bool byDispose) override;

    // Tabs count from 1.
    virtual int tabCount() const = 0;
    virtual bool isTabVisible(int tab) const = 0;
    virtual std::string pageName(int tab) const = 0;
    virtual void choose(int tab, const Value& pageArgs = {}) = 0;      // as a tap on the tab
    int shownTab() const { return chosen_; }       // 0: none yet
    Panel* shownPage() const override;
    Value subject() const override { return chosen_; }

protected:
    PageHost(SecondOpen secondOpen, bool tapReopens) : secondOpen_(secondOpen), tapReopens_(tapReopens) {}

    // ---- What a window may decide

    struct Wish {
        int tab = 1;
        Value pageArgs = {};
    };
    virtual Wish wishOf(const Value& args) const = 0;          // what the opener wants
    virtual bool allows(int /*tab*/) { return true; }          // false refuses the tab; tell the player why
    virtual void onFirstTabRefused(int tab);       // takes the first other tab that can be had
    // False: no page opens yet, as before an activation. The opener's wish is kept for the refreshTabs() that finds it ready.
    virtual bool isReady() const { return true; }
    // True: the tab is chosen, and the former page stays until the window calls showPage(), say from a whileShown() answer.
    virtual bool fetchPage(int /*tab*/, const Value& /*pageArgs*/) { return false; }
    virtual void onTabShown(int /*tab*/) {}        // for a background, a dot that was seen

    // ---- What a window may do

    bool showPage(const Value& pageArgs = {});     // of the chosen tab; again when it shows already
    Node layer_;                                   // holds the pages

    // ---- Between this class and its two kinds

    struct Page {
        std::string name, tabId;
        std::string instance;                      // tabs with the same share one PAGE
        Value ownArgs;
        std::string titlePicture, widgetName;
    };
    virtual Page pageOf(int tab) const = 0;
    virtual bool isWorthTrying(int tab) const { return isTabVisible(tab); }
    bool select(int tab, const Value& pageArgs);   // all of a choice but the look of the tabs
    void followWish();                             // if it still waits and can be followed
    void moveChoice(int tab);                      // the chosen tab stands here now; 0: it has gone
    void leavePage(bool byDispose = false);

private:
    struct Shown {
        std::string name, instance;
        std::weak_ptr<Panel> page;
        bool kept = false;                         // a PAGE
    };
    bool openKept(const Page& page, const HostTab& tab, const Value& args);
    void leave(const Shown& shown, bool byDispose);

    const SecondOpen secondOpen_;
    const bool tapReopens_;                        // a tap on the chosen tab opens its page again
    std::map<std::string, std::shared_ptr<Panel>> kept_;       // by instance
    Shown shown_;
    int chosen_ = 0;
    std::optional<Value> waitingArgs_;             // the opener's, until a tab was chosen by them
    bool justOpened_ = false;
};
