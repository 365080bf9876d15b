// A window whose tabs come from a list that may change while it is open. ui/hosts/page_host.h tells what a page is, and the further
// hooks.
//
//     class Panel_kzdthd_base : public ListTabHost {
//         std::vector<ListTab> listTabs() override {
//             std::vector<ListTab> tabs;
//             for (const Value& row : rows.items()) tabs.push_back({row["panel"].str(), row["title"].str(), row["type"], row});
//             return tabs;
//         }
//         bool hasDot(const ListTab& tab) override { return tab.args["status"] == 1; }
//     };
//
// Its layout is "UI_opensvr_base.csb", whose pages are 880 x 570, or one of its own with a <TabList/> and a holder. Where the
// tabs come from the server, list none until then and call refreshTabs(): the opener's wish waits for them.
#pragma once
#include <string>
#include <vector>

#include "app/ui/hosts/page_host.h"
#include "app/ui/widgets/Com_listView.h"

struct ListTab {                                   // in this order
    std::string page;                              // several tabs may name the same
    std::string title;                             // its words
    Value id = {};                                 // by which it is asked for and found again, as text; else by its page
    Value args = {};                               // what the page gets at every choice of this tab: its row
    std::string titlePicture = {};                 // for the window's "img_title"
    std::string corner = {};                       // a small picture on the tab
};

struct ListTabOptions {                            // in this order
    std::string layout = "UI_opensvr_base.csb";
    std::string list = "list_type";                // its item has the text "title", a <RedDot/>, and maybe the image "img_jb"
    std::string holder = "panel_sub";
    SecondOpen secondOpen = SecondOpen::Stays;
    bool pagePerTab = false;                       // tabs that name the same PAGE get one each
    bool tapReopens = true;                        // a tap on the chosen tab opens its page again
};

class ListTabHost : public PageHost {
public:
    explicit ListTabHost(ListTabOptions options = {});

    Node init(const Value& args) override;
    void onOpen(const Value& args) override;

    int tabCount() const override { return static_cast<int>(tabs_.size()); }
    bool isTabVisible(int tab) const override { return tab >= 1 && tab <= tabCount(); }
    std::string pageName(int tab) const override { return tabAt(tab).page; }
    void choose(int tab, const Value& pageArgs = {}) override;

protected:
    virtual std::vector<ListTab> listTabs() = 0;   // at the opening, and at each refreshTabs()
    virtual bool hasDot(const ListTab& /*tab*/) { return false; }
    virtual void drawTab(Node cell, const ListTab& tab);       // words and corner
    // The argument or its "tab" is a tab's id, a page's name or, where tabs have no ids, a position; else tab 1. The page gets a
    // record whole, and of the text "x;3" what follows the ";".
    Wish wishOf(const Value& args) const override;

    // Lists the tabs anew. The chosen one stays chosen wherever it stands now, and its page hears nothing unless the window calls
    // showPage(). When it has gone, the tab in its place is chosen, else the first.
    void refreshTabs();
    void redrawTabs() const { strip_.refresh(); }  // words and dots; happens by itself after each choice
    int findTab(const Value& idOrPage) const;      // 0: none
    const ListTab& tabAt(int tab) const { return tabs_[static_cast<size_t>(tab) - 1]; }
    Node tabNode(int tab) const { return isTabVisible(tab) ? strip_.getItemAtIndex(tab) : Node(); }

private:
    Page pageOf(int tab) const override;

    ListTabOptions options_;
    std::vector<ListTab> tabs_;
    Com_listView strip_;
    bool isOpen_ = false;
};
