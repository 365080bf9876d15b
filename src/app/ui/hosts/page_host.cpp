/*
 * Keeps one page showing for the chosen tab and handles refusals and nested choices. The opener's
 * argument waits in waitingArgs_ until followWish() can turn it into a tab; select() sets chosen_,
 * and showPage() opens the page and drops the former one. Pages run their own code while opening
 * and may choose again, so chosen_ and shown_ are set before such calls and compared after them.
 */
#include "app/ui/hosts/page_host.h"

#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "core/report.h"

// The window -----------------------------------------------------------------------------------------------------

void PageHost::onOpen(const Value& args) {
    justOpened_ = true;
    waitingArgs_ = args;
    followWish();
}

void PageHost::onUpdate(const Value& args) {
    // The onUpdate() that follows onOpen() is swallowed, as the wish was taken up there already.
    if (std::exchange(justOpened_, false) || secondOpen_ == SecondOpen::Stays) return;
    if (secondOpen_ == SecondOpen::ChoosesNamedTab && !args["tab"]) return;
    waitingArgs_ = args;
    followWish();
}

void PageHost::onClose(bool byDispose) {
    waitingArgs_.reset();
    chosen_ = 0;
    leavePage(byDispose);
}

// The choice -----------------------------------------------------------------------------------------------------

void PageHost::followWish() {
    if (!waitingArgs_ || !isReady() || tabCount() == 0) return;
    // The wish is taken out before choosing, so that a refreshTabs() during the choice can't
    // follow it twice.
    Wish wish = wishOf(*std::exchange(waitingArgs_, std::nullopt));
    choose(wish.tab, wish.pageArgs);
    if (!chosen_ && widget.visible()) onFirstTabRefused(wish.tab);     // unless the page has closed the window
}

void PageHost::onFirstTabRefused(int refused) {
    for (int tab = 1; tab <= tabCount() && !chosen_ && widget.visible(); ++tab)
        if (tab != refused && isWorthTrying(tab)) choose(tab);
}

bool PageHost::select(int tab, const Value& pageArgs) {
    if (tab < 1 || tab > tabCount()) return false;
    Panel* page = shownPage();
    // A page whose index differs is still the former tab's, as while fetchPage() waits, so a tap
    // goes through then.
    if (tab == chosen_ && page && page->hostTab.index == tab && !pageArgs && !tapReopens_) return true;
    if (!allows(tab)) return false;
    // showPage() reads chosen_, so it is set first. After a refusal it goes back only if it is
    // still this tab, as another may have been chosen meanwhile.
    int before = std::exchange(chosen_, tab);
    if (fetchPage(tab, pageArgs) || showPage(pageArgs)) {
        waitingArgs_.reset();
        return true;
    }
    if (chosen_ == tab) chosen_ = before;
    return false;
}

void PageHost::moveChoice(int tab) {
    if (Panel* page = shownPage(); page && page->hostTab.index == chosen_) page->hostTab.index = tab;
    chosen_ = tab;
}

// The pages ------------------------------------------------------------------------------------------------------

Panel* PageHost::shownPage() const {
    auto page = shown_.page.lock();
    return page && page->widget ? page.get() : nullptr;
}

// The new page opens before the former one goes, which stays when the new one is refused. While it opens it may choose another
// tab or close the window.
bool PageHost::showPage(const Value& pageArgs) {
    const int tab = chosen_;
    if (!tab) return false;
    const Page page = pageOf(tab);
    const HostTab told{tab, page.tabId, pageArgs};
    const Value args = page.ownArgs ? page.ownArgs : pageArgs;
    const bool kept = !LayerManager::getComponentByName(page.name);
    const std::string instance = kept ? page.instance : page.name;
    // Recorded before opening, so a nested choice sees this page as the one to replace. With A
    // shown, if B's onOpen() chooses C, the inner call leaves B and the outer one leaves A.
    const Shown before = std::exchange(shown_, {page.name, instance, {}, kept});

    bool opened = kept && openKept(page, told, args);
    if (Panel* panel = kept ? nullptr : LayerManager::openPage(page.name, args, layer_, name, told)) {
        opened = true;
        if (shown_.instance == instance) shown_.page = panel->shared_from_this();
    }
    // A refusal restores the former page, unless a nested choice has put another in its place.
    if (!opened && shown_.instance == instance) shown_ = before;
    if (shown_.instance != before.instance) leave(before, false);
    if (!opened || chosen_ != tab) return opened;

    if (!page.titlePicture.empty()) MyUtil::loadTextureToVirutalSize(widget.get("img_title"), page.titlePicture);
    onTabShown(tab);
    return true;
}

bool PageHost::openKept(const Page& page, const HostTab& tab, const Value& args) {
    std::shared_ptr<Panel>& panel = kept_[page.instance];
    // An outdated page that still shows is left as disposed, so without EVENT_PANEL_CLOSED, and
    // built again below.
    if (panel && panel->isOutdated()) {
        if (panel->widget.visible()) leave({page.name, page.instance, panel, true}, true);
        panel->widget.remove();
        panel.reset();
    }
    if (!panel) {
        Panel* built = Panels::embed(page.name, layer_, args, name, tab);
        if (!built) return false;
        panel = built->shared_from_this();
        if (!page.widgetName.empty()) panel->widget.setName(page.widgetName);
    }
    // Asked anew after each call into the page: once another is chosen, the remaining steps are
    // skipped and this one stays built but hidden.
    auto isWanted = [&] { return shown_.instance == page.instance; };
    panel->widget.setVisible(isWanted());
    if (!isWanted()) return true;
    shown_.page = panel;
    panel->hostTab = tab;
    panel->markShown();
    guarded(page.name + ".onOpen", [&] { panel->onOpen(args); });
    if (isWanted()) guarded(page.name + ".onUpdate", [&] { panel->onUpdate(args); });
    if (isWanted()) net().dispatchEvent(EVENT_PANEL_OPENED, {{"pName", page.name}});
    return true;
}

// shown_ is emptied before the page hears onClose(), so shownPage() is null there.
void PageHost::leavePage(bool byDispose) { leave(std::exchange(shown_, {}), byDispose); }

void PageHost::leave(const Shown& shown, bool byDispose) {
    if (!shown.kept) {
        // A page of this name that is open under another host, or alone, is not this window's to
        // close.
        Panel* panel = LayerManager::getPanelByName(shown.name);
        if (panel && panel->host == name) LayerManager::close(shown.name, byDispose, byDispose);
        return;
    }
    auto page = shown.page.lock();
    if (!page) return;
    page->widget.setVisible(false);
    page->markLeft(byDispose);
    guarded(shown.name + ".onClose", [&] { page->onClose(byDispose); });
    if (!byDispose) net().dispatchEvent(EVENT_PANEL_CLOSED, {{"pName", shown.name}});
}
