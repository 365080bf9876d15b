// A window that shows one of several pages, each behind a tab:
//
//     class Panel_bag : public TabHost {
//     public:
//         Panel_bag() : TabHost("UI_bag_base.csb", {{"img_tab", "Panel_bag_bag", "titlebag.png", "so_1012"}, ...}) {}
//     };
//
// A page is a class of its own in a file of its own. Registered as PAGE(Panel_bag_bag) it stands in the window's node "layer"
// and lives as long as the window:
//     init      builds it, when its tab is chosen for the first time
//     onOpen    runs each time its tab is chosen, with what the window's opener wants of it, if anything
//     onClose   when another tab takes its place, and when the window closes
// and its close() closes the window. Registered as PANEL(Panel_role_level) it is opened and closed by its name, and stands
// where its own row says.
//
// A tab shows from its day on, once its page exists.
#pragma once
#include <string>
#include <vector>

#include "app/ui/Com_tab.h"
#include "app/ui/panel.h"

struct PageTab {                                   // in this order
    std::string node;                              // its button in the layout, or what holds it as "btn_tab"
    std::string page;
    std::string title = {};                        // the picture for the window's "img_title"
    std::string system = {};                       // its row among the systems that open
    std::string name = {};                         // of the page's widget, for who looks for it there; else that of the page
};

class TabHost : public Panel {
public:
    TabHost(std::string layout, std::vector<PageTab> tabs) : layout_(std::move(layout)), tabs_(std::move(tabs)), pages_(tabs_.size()) {}

    Node init(const Value& args) override;
    void onOpen(const Value& args) override;       // shows the page that they name
    void onClose(bool byDispose) override;

    virtual void choose(int tab, const Value& pageArgs = {});  // as a tap on the tab
    int shownTab() const { return shown_; }        // from 1; 0: none yet
    int tabCount() const { return static_cast<int>(tabs_.size()); }
    bool offers(int tab) const { return exists(tab) && hasCome(tab); }
    const std::string& pageName(int tab) const { return tabAt(tab).page; }
    Panel* shownPage() const;

protected:
    // What the opener wants: nothing, 2, {tab = 2, ...} or "2_3", which is {tab = 2, tab2 = 3}. The page gets the record.
    struct Wish { int tab = 1; Value pageArgs = {}; };
    virtual Wish wishOf(const Value& args) const;
    virtual bool hasCome(int tab) const;           // else there is no sign of it yet
    virtual bool allows(int tab);                  // false refuses the page; the player was told why

    // For windows with tabs in several groups
    bool show(int tab);
    std::vector<Node> buttons(int first, int last) const;
    Com_tab group_;                                // of all tabs, unless the window makes others
    Node layer_;                                   // holds the pages
    const PageTab& tabAt(int tab) const { return tabs_[static_cast<size_t>(tab) - 1]; }

private:
    bool exists(int tab) const;
    bool open(int tab, const Value& args);
    void leave(int tab, bool byDispose);

    std::string layout_;
    std::vector<PageTab> tabs_;
    std::vector<Panel*> pages_;                    // those that stand in this window and were chosen
    int shown_ = 0;
    Value pageArgs_;                               // for the next page that shows
};
