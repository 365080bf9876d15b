// The four windows of events. Their tabs are the rows of GameOpenSvrActive that name the window's activity as "hdId" and run now;
// each row has a page of its own (ui/events/activity_page.h).
#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/list_tab_host.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;

namespace {

class EventHost : public ListTabHost {
protected:
    EventHost() : ListTabHost({.pagePerTab = true}) {}

    virtual Value listedRows() const = 0;

    std::vector<ListTab> listTabs() override {
        Value rows = listedRows();
        rows.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
        std::vector<ListTab> tabs;
        for (const Value& row : rows.items()) tabs.push_back({row["viewId"].str(), "", row["id"], row});
        return tabs;
    }

    void drawTab(Node cell, const ListTab& tab) override {
        ListTabHost::drawTab(cell, tab);
        cell.get<Text>("title").set(ActiveManager::titleOf(tab.args));         // some have a name for each day
    }

    bool hasDot(const ListTab& tab) override { return ActiveManager::getActiveStatus(tab.id) == Active_CanGet; }
    bool allows(int tab) override { return !tabAt(tab).page.empty(); }
    void showTitle(const Value& picture) const { MyUtil::loadTextureToVirutalSize(widget.get("img_title"), picture); }

    // The pictures of titles serve several groups of events. While one is missing, the name of the group's icon stands there.
    void showIconsName(const Value& activity) const {
        const Image title = widget.get<Image>("img_title");
        for (const Value& icon : FunManager::getOpenedData().items())
            if (icon["activityId"] == activity && !title.loaded()) title.load("words:" + icon["name"].str());
    }
};

// A window of one activity. Some of its tabs have a dot until they were seen.
// Its argument is "page;wish" or {tab = page, idx = wish}.
class FixedEventHost : public EventHost {
protected:
    struct Setting {
        const char* activity;
        const char* system = nullptr;              // whose button follows the dots of the unseen tabs
        const char* title = nullptr;
    };
    explicit FixedEventHost(Setting setting) : setting_(setting) {}

    virtual bool offers(const Value& row) const { return !GameConfigManager::isDrawnOut(row); }
    virtual void markSeen(const Value& id) const { RedNodeManager::updateForceRedStatus(id); }
    virtual void onStatusChange() { redrawTabs(); }

private:
    Node init(const Value& args) override {
        ListTabHost::init(args);
        if (setting_.title) showTitle(setting_.title);
        showIconsName(setting_.activity);
        on(EVENT_ACTIVE_STATUS_CHANGE, [this] { onStatusChange(); });
        on(EVENT_DAY_UPDATE, [this] { redrawTabs(); });
        return widget;
    }

    Value listedRows() const override {
        Value rows = List{};
        for (const Value& row : GameConfigManager::getOpenSvrByHdId(setting_.activity).items())
            if (ActiveManager::isInsideHours(row) && offers(row)) rows.push(row);
        return rows;
    }

    Wish wishOf(const Value& args) const override {
        const std::string request = wantedTab(args).str();
        Wish wish{.pageArgs = args.isRecord() ? args["idx"] : Value()};
        for (int tab = 1; tab <= tabCount(); ++tab) {
            if (pageName(tab).empty() || request.find(pageName(tab)) == std::string::npos) continue;
            wish.tab = tab;
            if (Value afterPage = util::splitList(request)[2]) wish.pageArgs = afterPage;
        }
        return wish;
    }

    bool isUnseen(const ListTab& tab) const { return RedNodeManager::isForceShowRed(setting_.activity, tab.id); }
    bool hasDot(const ListTab& tab) override { return EventHost::hasDot(tab) || isUnseen(tab); }

    void onTabShown(int tab) override {
        if (!isUnseen(tabAt(tab))) return;
        markSeen(tabAt(tab).id);
        if (setting_.system) net().dispatchEvent(EVENT_ACTIVE_LOCAL_STATUS_REFRESH, {{"id", setting_.system}});
    }

    const Setting setting_;
};

}  // namespace

// The events of the server's first days.
class Panel_opensvr_base : public FixedEventHost {
public:
    Panel_opensvr_base() : FixedEventHost({Activity_kfhd, SystemId::kOpeningEvents}) {}

private:
    bool offers(const Value& row) const override {
        if (row["viewId"] == "Panel_opensvr_qunma") return net().getHeroInfo()["aoe"] != 1;
        return FixedEventHost::offers(row);
    }
    void markSeen(const Value& id) const override { RedNodeManager::updateForceRedStatus(Activity_kfhd, id); }
};
PANEL(Panel_opensvr_base);

// The premium treasure hunt.
class Panel_jpxb_base : public FixedEventHost {
public:
    Panel_jpxb_base() : FixedEventHost({Activity_jpxb, SystemId::kFineHunt, "img_jpxb_title.png"}) {}
};
PANEL(Panel_jpxb_base);

// The treasure hunt's carnival, whose page asks again whenever a status changes.
class Panel_xbkh_base : public FixedEventHost {
public:
    Panel_xbkh_base() : FixedEventHost({.activity = Activity_xbkh, .title = "img_xbkh_title.png"}) {}

private:
    bool offers(const Value&) const override { return true; }
    void onStatusChange() override { choose(shownTab()); }
};
PANEL(Panel_xbkh_base);

// Any other group of events. Its argument is "activity" or "activity;page"; its tabs go as their events end.
class Panel_tyhd_base : public EventHost {
    Node init(const Value& args) override {
        const Value request = util::splitList(wantedTab(args));
        activity_ = request[1];
        requestedPage_ = request[2];
        ListTabHost::init(args);
        if (activity_ == Activity_fbcc) showTitle("imgscene/qdhd_title.png");
        if (activity_ == Activity_hfqd) showTitle("imgscene/bg_hf_hfqd.png");
        showIconsName(activity_);

        on(EVENT_TYHD_UPDATE_RED, [this] { redrawTabs(); });
        on(EVENT_ACTIVE_STATUS_CHANGE, [this] { redrawTabs(); });
        on(EVENT_ACTIVE_OPEN_CHANGE, [this](const Value& event) {
            if (event["status"] == 0 && widget.visible()) relist();
        });
        return widget;
    }

    Value listedRows() const override { return GameConfigManager::getOpenSvrByHdId(activity_, true); }
    Wish wishOf(const Value&) const override { return {requestedPage_ ? findTab(requestedPage_) : 1}; }

    void onFirstTabRefused(int tab) override {
        if (!requestedPage_) ListTabHost::onFirstTabRefused(tab);
    }

    Value shownId() const { return isTabVisible(shownTab()) ? tabAt(shownTab()).id : Value(); }

    void relist() {
        const Value before = shownId();
        refreshTabs();
        const int wanted = requestedPage_ ? findTab(requestedPage_) : shownTab();
        bool isOpenedAlready = wanted == shownTab() && shownId() != before;
        if (!isOpenedAlready) choose(wanted);
    }

    Value activity_, requestedPage_;
};
PANEL(Panel_tyhd_base, .sample = [] { return Value(Activity_fbcc); });
