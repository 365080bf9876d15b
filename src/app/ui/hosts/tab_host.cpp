/*
 * Runs a window whose pages stand behind tab buttons. init() loads the layout and gathers one node
 * per row of the tab table, which placeTabs() then shows, hides, greys and lines up; onOpen()
 * makes the button group on those nodes before PageHost opens, so init() has to come first. A
 * choice made in code goes through choose(), the group and show() to select(), with the page's
 * args waiting in pageArgs_ on the way. Tabs are numbered from 1, while the vectors behind them
 * count from 0.
 */
#include "app/ui/hosts/tab_host.h"

#include <algorithm>
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"
#include "engine/layout.h"

// The base is built before the members, so secondOpen is read before options is moved away.
TabHost::TabHost(std::string layout, std::vector<PageTab> tabs, TabHostOptions options)
    : PageHost(options.secondOpen, false), layout_(std::move(layout)), tabs_(std::move(tabs)), options_(std::move(options)) {}

Node TabHost::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    layer_ = widget.find(options_.holder);
    for (const PageTab& tab : tabs_) nodes_.push_back(widget.get(tab.node));
    placeTabs();
    return widget;
}

void TabHost::onOpen(const Value& args) {
    group_ = Com_tab(buttons(1, tabCount()), [this](int tab) { return show(tab); }, {.defaultIndex = 0});
    PageHost::onOpen(args);
}

// The tabs -------------------------------------------------------------------------------------------------------

// Some systems open on a day of the server; before it there is no sign of them. Other closed systems refuse the tap.
bool TabHost::hasCome(int tab) const {
    constexpr int kByDay = 7;
    const std::string& system = tabAt(tab).system;
    if (system.empty()) return true;
    if (options_.hidesClosed) return FunManager::isOpenById(system);
    Value row = FunManager::getOpenByDataId(system);
    // A system without a row counts as come. With mode 7 and a par[1] of 5 the tab is hidden on
    // day 4 and shows from day 5 on; in other modes it shows, and allows() decides at the choice.
    return !row || row["mode"] != kByDay || game::getSvrOpenDay() >= row["par"][1].num();
}

bool TabHost::exists(int tab) const { return Panels::known(pageName(tab)) || LayerManager::getComponentByName(pageName(tab)); }

void TabHost::placeTabs() {
    // The distinct parents of the tabs, since these may stand in several groups. They are arranged
    // only after the loop, when each tab's visibility is settled; otherwise gaps would be reckoned
    // from old states.
    std::vector<Node> strips;
    for (int tab = 1; tab <= tabCount(); ++tab) {
        Node node = tabNode(tab);
        node.setVisible(isReady() && exists(tab) && hasCome(tab));
        node.setGray(!FunManager::checkIsOpen(name, tab, true));
        if (std::ranges::find(strips, node.parent()) == strips.end()) strips.push_back(node.parent());
    }
    for (const Node& strip : strips) Layout::arrange(strip);
}

void TabHost::refreshTabs() {
    int chosen = shownTab();
    // Has to be read before placeTabs() changes it: only a chosen tab that goes from visible to
    // hidden makes the window leave its page.
    bool wasVisible = isTabVisible(chosen);
    placeTabs();
    if (!wasVisible || isTabVisible(chosen)) return followWish();
    LayerManager::cameUnderTheFinger();            // another page
    // From here no tab is chosen: the choice and the lit button both go to 0 before the page is
    // left, and the hook learns which tab went.
    moveChoice(0);
    group_.setBright(0);
    leavePage();
    onFirstTabRefused(chosen);
}

std::vector<Node> TabHost::buttons(int first, int last) const {
    std::vector<Node> found;
    for (int tab = first; tab <= last; ++tab) {
        // The list begins with the tab `first`: for buttons(4, 6) its front is tab 4, so a place
        // in it is no longer the tab's number.
        Node button = tabNode(tab).child("btn_tab");
        found.push_back(button ? button : tabNode(tab));
    }
    return found;
}

// The choice -----------------------------------------------------------------------------------------------------

TabHost::Wish TabHost::wishOf(const Value& args) const {
    std::string text = args.isText() ? args.str() : "";
    size_t mark = text.find('_');
    Value wish = args;
    // "2_3" becomes tab 2 with tab2 3. A plain number gives the page no record, and anything below
    // 1 ends up as tab 1.
    if (mark != std::string::npos) wish = Record{{"tab", numberOf(text.substr(0, mark), 1)}, {"tab2", numberOf(text.substr(mark + 1))}};
    bool record = wish.isRecord();
    return {std::max(1, (record ? wish["tab"] : wish).i()), record ? wish : Value()};
}

bool TabHost::allows(int tab) { return FunManager::checkIsOpen(name, tab); }

bool TabHost::isWorthTrying(int tab) const { return isTabVisible(tab) && FunManager::checkIsOpen(name, tab, true); }

void TabHost::choose(int tab, const Value& pageArgs) {
    pageArgs_ = pageArgs;
    group_.setSelected(tab);
    pageArgs_ = {};
}

bool TabHost::show(int tab) {
    // Taken out at once, so that args serve a single choice and a later tap on a button brings
    // none.
    Value pageArgs = std::exchange(pageArgs_, {});
    // The node is tested first: for a number out of range tabNode() gives an empty one, and
    // exists() is not reached, whose tabAt() would index past the table.
    return tabNode(tab) && exists(tab) && select(tab, pageArgs);
}

PageHost::Page TabHost::pageOf(int tab) const {
    const PageTab& row = tabAt(tab);
    return {.name = row.page,
            .tabId = std::to_string(tab),
            .instance = row.page,
            .ownArgs = row.args,
            .titlePicture = row.title,
            .widgetName = row.name};
}
