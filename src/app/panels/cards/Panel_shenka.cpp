// The window of the divine cards. Its tabs are asked for by their page's type; two of them come with a day of the server.
#include "app/manager/config/globals.h"
#include "app/manager/config/parse.h"
#include "app/manager/guide/hints.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/cards/cards.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/hosts/list_tab_host.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/window.h"

using namespace Cards;

// Hosts the card pages behind a list of tabs. Each tab's id is its page type, and findTab turns a
// type into a position in the list as built for the current server day, so callers need not know
// positions. The refining page is requested from the server first and is shown, or updated, when
// the answer comes. The activation offer is laid over the window until the server grants it; then
// handleActivated closes it and opens the current page again.
class Panel_shenka : public ListTabHost {
public:
    Panel_shenka() : ListTabHost({.layout = "UI_shenka_base.csb", .list = "listview"}) {}

    void onOpen(const Value& args) override {
        var.set("refreshLianHuaRedState", [this] { refreshLianHuaRedState(); });
        var.set("changeSubSelectedByIndex", [this](const Value& type) { changeSubSelectedByIndex(type); });
        on(S_2154_NULL, ifGranted([this] { handleActivated(); }));
        // The same message answers fetchPage and the request that the refining page sends on a new
        // day. Without the check, an answer that comes after a change of tab would hand the
        // refining record to another page.
        on(S_2155_KapailianhuaResp, ifTold([this](const Value& slots) {
            if (shownTab() == findTab(kRefining)) showPage({{"msg", slots}});
        }));
        ListTabHost::onOpen(args);
        if (!isReady()) showActivation();
        net().checkInitCardBag();
        GuideManager::checkStrongActiveCard();
    }

    void onClose(bool byDispose) override {
        if (!byDispose) LayerManager::close(kActivation);
        ListTabHost::onClose(byDispose);
    }

private:
    static constexpr char kActivation[] = "Panel_shenka_activate";

    std::vector<ListTab> listTabs() override {
        const Value days = GameConfigManager::splitList(GameConfigManager::getGlobalPars("shenkaOpen"), ",");
        std::vector<ListTab> tabs;
        auto add = [&](PageType type, const char* page, const Value& firstDay = {}) {
            // With days of 3 and 10 on server day 5, fusion is listed and exchange is not. A
            // missing fusion tab moves refining from position 3 to 2, which is why positions are
            // looked up and not fixed.
            if (game::getSvrOpenDay() >= firstDay.num()) tabs.push_back({page, LangConst["shenka_names"][type].str(), type});
        };
        add(kDetails, "Panel_shenka_info");
        add(kFusion, "Panel_shenka_fusion", days[1]);
        add(kRefining, "Panel_shenka_lianhua");
        add(kSplit, "Panel_shenka_split");
        add(kExchange, "Panel_shenka_exchange", days[2]);
        return tabs;
    }

    void drawTab(Node cell, const ListTab& tab) override {
        ListTabHost::drawTab(cell, tab);
        // The name carries the page type, not the position, so a path such as listview/tab_2 does
        // not shift when an earlier tab is absent.
        cell.setName("tab_" + tab.id.str());
        cell.fields().set("imgred", cell.get("img_red"));      // the checks draw the same dot as the list
    }

    bool hasDot(const ListTab& tab) override {
        switch (tab.id.i()) {
            case kDetails: return RedNodeManager::checkCard(true);
            case kFusion: return bool(RedNodeManager::checkCardComPose());
            case kRefining: return net().mCardTiQu;
            case kExchange: return RedNodeManager::checkCardShop();
            default: return false;
        }
    }

    Wish wishOf(const Value& args) const override {
        const Value type = wantedTab(args);
        return {findTab(type ? type : Value(kDetails))};
    }

    void onFirstTabRefused(int) override {}        // a page whose day has not come: none shows
    bool isReady() const override { return net().getCardActivateState(); }

    bool fetchPage(int tab, const Value&) override {
        if (tabAt(tab).id != kRefining) return false;
        net().sendPbMsg(C_2155_NULL);
        return true;
    }

    // It lies over whatever page a tab opens meanwhile.
    void showActivation() const { LayerManager::openPage(kActivation, {}, widget.get("lay_activate"), name, {}); }

    void handleActivated() {
        LayerManager::close(kActivation);
        if (shownTab()) choose(shownTab());
        else refreshTabs();
    }

    void changeSubSelectedByIndex(const Value& type) {
        // findTab gives 0 for a type that is not listed; such a type is ignored, as is the page
        // already shown.
        if (int tab = findTab(type); tab && tab != shownTab()) choose(tab);
    }

    void refreshLianHuaRedState() const { RedNodeManager::showRed(tabNode(findTab(kRefining)), net().mCardTiQu); }
};
PANEL(Panel_shenka);

RED_DOTS({"cardInfo", "Panel_shenka", "listview/tab_1"},
         {"cardFusion", "Panel_shenka", "listview/tab_2"},
         {"cardShop", "Panel_shenka", "listview/5"});
