/*
 * Fills a window with tabs that the server lists, and keeps them up to date. Opening splits the
 * link into the id to ask for and the page wanted, then sends message 1352. Its answer is stored
 * in list_ before the tabs are refreshed, because listTabs() builds them from there. Events can
 * repeat the question, choose a tab or put out its dot. What a tab shows is a page found by the
 * entry's "chrId".
 */
#include "app/panels/operator/operator_host.h"

#include "app/manager/activity/ActiveManager.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/window.h"
#include "app/util.h"

// The base is initialised before options_, so the layout is read while options is still whole; the
// move comes after it.
OperatorHost::OperatorHost(OperatorHostOptions options)
    : ListTabHost({.layout = options.layout, .pagePerTab = true, .tapReopens = false}), options_(std::move(options)) {}

Node OperatorHost::init(const Value& args) {
    ListTabHost::init(args);
    on(EVENT_YUNYING_1352, [this](const Value& event) { dealmsg1352(event["msg"]); });
    if (options_.hearsRed) on(EVENT_QDHD_UPDATE_RED, [this](const Value& event) { updateRedPoint(event["hdId"]); });
    if (options_.hearsGoTo) {
        on(EVENT_QDHD_GOTO_ID, [this](const Value& event) {
            if (const int tab = findTab(event["id"])) choose(tab);
        });
    }
    for (const Key& event : options_.asksAgainOn) on(event, [this] { updateActive(); });
    return widget;
}

// A link turns an id that is a number into {tab}.
void OperatorHost::onOpen(const Value& args) {
    const Value parts = util::splitList(wantedTab(args).str(), options_.separator);
    // Both parts are set before the base opens, so that wishOf() finds the wanted page. The id
    // stays in use for each later updateActive().
    active_id = parts[1].str();
    to_chrId = parts[2];
    ListTabHost::onOpen(args);
    updateActive();
}

// The tabs -------------------------------------------------------------------------------------------------------

void OperatorHost::updateActive() const { net().sendPbMsg(C_1352_IdMsg, {{"strValue", active_id}}); }

void OperatorHost::dealmsg1352(const Value& msg) {
    if (!msg) return;
    list_ = msg["list"];
    showTitle(msg["title"]);
    const int before = shownTab();
    const Panel* page = shownPage();
    refreshTabs();
    // The chosen tab can change its position while the page object stays the same, say from 3 to 2
    // when an earlier tab ends. The page is then shown again for its new place. If none was shown
    // before, or the page itself has changed, this is not needed.
    const bool moved = before && shownTab() != before && page == shownPage();
    if (moved && Panels::known(pageName(shownTab()))) showPage();
}

void OperatorHost::showTitle(const Value& title) const {
    const Value pictures = util::splitList(title, "^");
    int part = 0;
    for (const std::string& node : options_.titleParts) {
        // The part advances even when a picture is empty, so "a^^c" leaves the second node alone
        // and still gives "c" to the third.
        const Value picture = pictures[++part];
        if (picture.str().empty()) continue;
        if (node == "btn_close") MyUtil::loadBtnTextureToVirutalSize(widget.get(node), picture);
        else MyUtil::downAndLoadTexture(widget.get(node), picture, node == "bg");
    }
}

std::vector<ListTab> OperatorHost::listTabs() {
    std::vector<ListTab> tabs;
    for (const Value& entry : list_.items()) {
        const Value name = util::splitList(entry["name"], "^");
        tabs.push_back({.page = ActiveManager::getPanelName(entry["chrId"]).str(),
                        .title = name[1].str(),
                        .id = entry["id"],
                        .args = entry,
                        .corner = name[2].str()});
    }
    return tabs;
}

// Only the server lights a dot; a page puts it out when nothing is left to claim.
bool OperatorHost::hasDot(const ListTab& tab) { return tab.args["status"] == 1; }

void OperatorHost::updateRedPoint(const Value& hdId) {
    // An id without a tab gives 0 and changes nothing.
    if (const int tab = findTab(hdId)) tabAt(tab).args.set("status", 0);
    redrawTabs();
}

// The choice -----------------------------------------------------------------------------------------------------

PageHost::Wish OperatorHost::wishOf(const Value&) const {
    // Searches from the end, so of several tabs with the same "chrId" the last one wins. Tab 1 is
    // not compared; without a match no wish is made.
    for (int tab = tabCount(); tab > 1 && to_chrId; --tab)
        if (tabAt(tab).args["chrId"] == to_chrId) return {tab};
    return {};
}

// A tab whose page this client lacks is chosen all the same, over the former page.
bool OperatorHost::fetchPage(int tab, const Value&) {
    // For a known page the answer is false, and fetching takes its usual way.
    if (Panels::known(pageName(tab))) return false;
    net().showErrTxt("活动页面暂未配置");
    return true;
}
