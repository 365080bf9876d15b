/*
 * Runs a window whose tabs come from listTabs() and may change at each refresh. refreshTabs()
 * finds the chosen tab again by its id or page name and tells PageHost where it stands now.
 * choose() leaves the choice itself to select() and then marks whichever tab is chosen, also after
 * a refusal. wishOf() and pageOf() turn the opener's argument and a tab into what PageHost works
 * with.
 */
#include "app/ui/hosts/list_tab_host.h"

#include <algorithm>
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/myutil/textures.h"
#include "app/ui/hosts/wanted_tab.h"

static std::string idOf(const ListTab& tab) { return tab.id ? tab.id.str() : tab.page; }

ListTabHost::ListTabHost(ListTabOptions options) : PageHost(options.secondOpen, options.tapReopens), options_(std::move(options)) {}

Node ListTabHost::init(const Value&) {
    widget = LayerManager::LoadWidget(options_.layout);
    layer_ = widget.get(options_.holder);
    strip_ = Com_listView(widget.get(options_.list), 0, {.clickSound = true}, [this](Node cell, const Value&, int tab) {
        drawTab(cell, tabAt(tab));
        cell.get("img_red").setVisible(hasDot(tabAt(tab)));
    });
    strip_.addSelectListener([this](Node, const Value&, int tab) { choose(tab); });
    return widget;
}

void ListTabHost::onOpen(const Value& args) {
    // The tabs are listed first, as the opener's wish is looked up among them. Until isOpen_ is
    // set, listing them doesn't choose tab 1 by itself.
    refreshTabs();
    PageHost::onOpen(args);
    isOpen_ = true;
}

// The tabs -------------------------------------------------------------------------------------------------------

void ListTabHost::drawTab(Node cell, const ListTab& tab) {
    cell.get<Text>("title").set(tab.title);
    Node corner = cell.find("img_jb");
    corner.setVisible(!tab.corner.empty());
    if (!tab.corner.empty()) MyUtil::loadTextureToVirutalSize(corner, tab.corner);
}

void ListTabHost::refreshTabs() {
    const int before = shownTab();
    const std::string chosenId = before ? idOf(tabAt(before)) : "";
    tabs_ = listTabs();
    // With B chosen in A, B, C, a new list X, A, B moves the choice from 2 to 3 without opening
    // the page again.
    moveChoice(before ? findTab(chosenId) : 0);
    strip_.setData(tabCount()).markSelected(shownTab());
    if (!before) {
        followWish();
        if (isOpen_ && isReady() && !shownTab()) choose(1);    // the list was empty for a while
        return;
    }
    if (shownTab()) return;
    LayerManager::cameUnderTheFinger();            // the next page, where one has just ended
    // If tab 2 of 3 went, the new tab 2 comes next; if tab 3 went, 3 is past the 2 that remain and
    // tab 1 is taken. The old page leaves first, since a refused choice would let it stay.
    const int next = before <= tabCount() ? before : 1;
    leavePage();
    choose(next);
    if (!shownTab()) onFirstTabRefused(next);
}

int ListTabHost::findTab(const Value& idOrPage) const {
    const std::string wanted = idOrPage.str();
    auto found = std::ranges::find(tabs_, wanted, idOf);
    if (found == tabs_.end()) found = std::ranges::find(tabs_, wanted, &ListTab::page);
    return found == tabs_.end() || wanted.empty() ? 0 : static_cast<int>(found - tabs_.begin()) + 1;
}

// The choice -----------------------------------------------------------------------------------------------------

PageHost::Wish ListTabHost::wishOf(const Value& args) const {
    std::string wanted = wantedTab(args).str();
    Value pageArgs = args.isRecord() ? args : Value();
    if (size_t mark = wanted.find(';'); mark != std::string::npos) {
        pageArgs = wanted.substr(mark + 1);
        wanted.resize(mark);
    }
    int tab = findTab(wanted);
    if (!tab && !tabAt(1).id) tab = Value(wanted).i();
    return {isTabVisible(tab) ? tab : 1, pageArgs};
}

void ListTabHost::choose(int tab, const Value& pageArgs) {
    select(tab, pageArgs);
    strip_.markSelected(shownTab()).jumpToIndex(shownTab());
    redrawTabs();
}

PageHost::Page ListTabHost::pageOf(int tab) const {
    // With pagePerTab, page "P" with ids 1 and 2 gives the instances "P;1" and "P;2", each kept by
    // itself; otherwise both tabs share "P".
    const ListTab& row = tabAt(tab);
    return {.name = row.page,
            .tabId = idOf(row),
            .instance = options_.pagePerTab ? row.page + ";" + idOf(row) : row.page,
            .ownArgs = row.args,
            .titlePicture = row.titlePicture};
}
