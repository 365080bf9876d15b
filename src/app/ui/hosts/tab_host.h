// A window whose pages stand behind tab buttons of its layout. ui/hosts/page_host.h tells what a page is, and the further hooks.
//
//     class Panel_skill_baseExt : public TabHost {
//     public:
//         Panel_skill_baseExt() : TabHost("Panel_skill_baseExt.csb", {
//             {"btn_1", "Panel_skill_upgrade", "title_skill.png", SystemId::kSkills},
//             {.node = "btn_2", .page = "Panel_hd_fkms", .args = {{"tab", 1}}}}, {.hidesClosed = true}) {}
//     };
//
//     <Window title="title_skill.png" flow="row" gap="12">
//       <Box align="top" gap="5"><PageTab name="btn_1" text="技能"/><PageTab name="btn_2" text="专精"/></Box>
//       <Node name="layer" w="900" h="570"/>
//     </Window>
//
// A tab shows from its system's day on, once its page exists; hidden tabs leave no gap. A choice is checked by
// FunManager::checkIsOpen with the window's name and the tab, which is grey until then. A tap on the chosen tab does nothing.
#pragma once
#include <string>
#include <vector>

#include "app/ui/hosts/page_host.h"
#include "app/ui/widgets/Com_tab.h"

struct PageTab {                                   // in this order
    std::string node;                              // its button in the layout, or what holds it as "btn_tab"
    std::string page;                              // several tabs may name the same
    std::string title = {};                        // the picture for the window's "img_title"
    std::string system = {};                       // its row among the systems that open
    std::string name = {};                         // of a PAGE's widget, for who looks for it there; else that of the page
    Value args = {};                               // what the page gets at every choice of this tab
};

struct TabHostOptions {                            // in this order
    std::string holder = "layer";                  // the node of the pages; without one a PANEL stands where its own row says
    SecondOpen secondOpen = SecondOpen::Stays;
    bool hidesClosed = false;                      // a tab shows only once its system is open
};

class TabHost : public PageHost {
public:
    TabHost(std::string layout, std::vector<PageTab> tabs, TabHostOptions options = {});

    Node init(const Value& args) override;
    void onOpen(const Value& args) override;

    int tabCount() const override { return static_cast<int>(tabs_.size()); }
    bool isTabVisible(int tab) const override { return tabNode(tab).visible(); }
    std::string pageName(int tab) const override { return tabAt(tab).page; }
    void choose(int tab, const Value& pageArgs = {}) override;

protected:
    // Nothing, 2, {tab = 2, ...} or "2_3", which is {tab = 2, tab2 = 3}. The page gets the record.
    Wish wishOf(const Value& args) const override;
    bool allows(int tab) override;
    virtual bool hasCome(int tab) const;           // else there is no sign of it; none has while the window is not ready

    void refreshTabs();                            // after hasCome() or isReady() have changed; a tab that went is left
    const PageTab& tabAt(int tab) const { return tabs_[static_cast<size_t>(tab) - 1]; }
    Node tabNode(int tab) const { return tab >= 1 && tab <= tabCount() ? nodes_[static_cast<size_t>(tab) - 1] : Node(); }

    // For windows with tabs in several groups
    bool show(int tab);
    std::vector<Node> buttons(int first, int last) const;
    Com_tab group_;                                // of all tabs, unless the window makes others

private:
    Page pageOf(int tab) const override;
    bool isWorthTrying(int tab) const override;
    bool exists(int tab) const;
    void placeTabs();

    std::string layout_;
    std::vector<PageTab> tabs_;
    TabHostOptions options_;
    std::vector<Node> nodes_;
    Value pageArgs_;                               // of the choice under way
};
