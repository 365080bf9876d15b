/*
 * Runs a window of tabs whose pages are panels embedded in its layer or components that
 * LayerManager opens. The tab group calls show(), which opens the new page before it leaves the
 * old one, so a refusal keeps the old page standing. Embedded panels stay in pages_ for reuse;
 * shown_ counts from 1 and is 0 while no page shows; pageArgs_ holds the arguments for the next
 * opening.
 */
#include "app/ui/tab_host.h"

#include <algorithm>
#include <utility>

#include "app/game.h"
#include "app/manager/FunManager.h"
#include "app/manager/LayerManager.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "core/report.h"
#include "engine/layout.h"

// Some systems open on a day of the server; before it there is no sign of them. Other closed systems refuse the tap.
bool TabHost::hasCome(int tab) const {
    constexpr int kByDay = 7;
    Value row = FunManager::getOpenByDataId(tabAt(tab).system);
    // With par[1] = 5 the tab is hidden through day 4 and there from day 5. A system without a row
    // counts as come.
    return !row || row["mode"] != kByDay || game::getSvrOpenDay() >= row["par"][1].num();
}

bool TabHost::exists(int tab) const {
    // The range is checked first, as tabAt() is only asked for tabs from 1 to tabCount().
    return tab >= 1 && tab <= tabCount() && (Panels::known(tabAt(tab).page) || LayerManager::getComponentByName(tabAt(tab).page));
}

Node TabHost::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    layer_ = widget.find("layer");
    std::vector<Node> strips;
    for (int tab = 1; tab <= tabCount(); ++tab) {
        Node node = widget.get(tabAt(tab).node);
        node.setVisible(exists(tab) && hasCome(tab));
        // Compares with the last strip only, so the tabs of one strip have to follow each other
        // for it to be listed once.
        if (strips.empty() || strips.back() != node.parent()) strips.push_back(node.parent());
    }
    for (const Node& strip : strips) Layout::arrange(strip);
    return widget;
}

std::vector<Node> TabHost::buttons(int first, int last) const {
    std::vector<Node> found;
    for (int tab = first; tab <= last; ++tab) {
        Node node = widget.find(tabAt(tab).node), button = node.child("btn_tab");
        found.push_back(button ? button : node);
    }
    return found;
}

TabHost::Wish TabHost::wishOf(const Value& args) const {
    std::string text = args.isText() ? args.str() : "";
    size_t mark = text.find('_');
    // "3_2" becomes {tab = 3, tab2 = 2}; a text without the mark, a number or a record passes
    // unchanged.
    Value wish = mark == std::string::npos ? args : Record{{"tab", numberOf(text.substr(0, mark), 1)}, {"tab2", numberOf(text.substr(mark + 1))}};
    bool record = wish.isRecord();
    // A missing or negative tab becomes 1. Only a record is handed on to the page; a bare number
    // just picks the tab.
    return {std::max(1, (record ? wish["tab"] : wish).i()), record ? wish : Value()};
}

void TabHost::onOpen(const Value& args) {
    Wish wish = wishOf(args);
    // Set before the group is made, since its default selection may already call show().
    pageArgs_ = wish.pageArgs;
    group_ = Com_tab(buttons(1, tabCount()), [this](int tab) { return show(tab); }, {.defaultIndex = wish.tab});
    for (int tab = 1; !shown_ && tab <= tabCount(); ++tab)     // refused: the window does not stay empty
        if (exists(tab) && hasCome(tab)) return choose(tab);
}

void TabHost::choose(int tab, const Value& pageArgs) {
    pageArgs_ = pageArgs;
    group_.setSelected(tab);
}

Panel* TabHost::shownPage() const {
    if (!shown_) return nullptr;
    Panel* page = pages_[static_cast<size_t>(shown_) - 1];
    // Components have no entry in pages_ and are found by name.
    return page ? page : LayerManager::getPanelByName(pageName(shown_));
}

bool TabHost::allows(int tab) { return FunManager::checkIsOpen(name, tab); }

bool TabHost::show(int tab) {
    // The shown tab is opened again only when there are arguments for it; it is then not left
    // below, as before equals tab.
    if (tab == shown_ && !pageArgs_) return true;
    if (!exists(tab) || !allows(tab) || !open(tab, std::exchange(pageArgs_, {}))) return false;
    int before = std::exchange(shown_, tab);
    if (before && before != tab) leave(before, false);
    if (const std::string& title = tabAt(tab).title; !title.empty()) MyUtil::loadTextureToVirutalSize(widget.get("img_title"), title);
    return true;
}

bool TabHost::open(int tab, const Value& args) {
    const PageTab& row = tabAt(tab);
    if (LayerManager::getComponentByName(row.page)) return LayerManager::open(row.page, args);
    Panel*& page = pages_[static_cast<size_t>(tab) - 1];
    // Embedded on the first visit only. A failure leaves the entry null, so the next tap tries
    // again.
    if (!page && !(page = Panels::embed(row.page, layer_, {}, name))) return false;
    if (!row.name.empty()) page->widget.setName(row.name);
    page->widget.setVisible(true);
    guarded(row.page + ".onOpen", [&] { page->onOpen(args); });
    net().dispatchEvent(EVENT_PANEL_OPENED, {{"pName", row.page}});
    return true;
}

// An embedded page is hidden and kept, while a component is closed for good, except on disposal,
// when it is left alone.
void TabHost::leave(int tab, bool byDispose) {
    if (Panel* page = pages_[static_cast<size_t>(tab) - 1]) {
        page->widget.setVisible(false);
        guarded(page->name + ".onClose", [&] { page->onClose(byDispose); });
    } else if (!byDispose) LayerManager::close(tabAt(tab).page);
}

void TabHost::onClose(bool byDispose) {
    // Reset to 0 first; otherwise show() would take the same tab for already shown when the window
    // opens again.
    if (shown_) leave(std::exchange(shown_, 0), byDispose);
}
