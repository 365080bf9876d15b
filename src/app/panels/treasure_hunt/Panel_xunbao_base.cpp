// The treasure hunt's window: the hunt, an event's hunt while one runs, the warehouse and the exchange of points.
#include "app/manager/config/treasurehunt.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"
#include "app/util.h"

// The values are places in the constructor's list, counted from 1; a tab moved there has to move
// here too.
enum HuntTab { kMainHunt = 1, kEventHunt, kWarehouse, kExchange };
constexpr int kSparkle = 470043;

class Panel_xunbao_base : public TabHost {
public:
    // The first two tabs open the same page. Its onOpen reads "event" to decide which of the two
    // hunt types it shows.
    Panel_xunbao_base()
        : TabHost("UI_xunbao_base.csb",
                  {{.node = "btn_1", .page = "Panel_xunbao_treasure", .args = {{"event", false}}},
                   {.node = "btn_2", .page = "Panel_xunbao_treasure", .args = {{"event", true}}},
                   {"btn_3", "Panel_xunbao_bag"},
                   {"btn_4", "Panel_xunbao_exchange"}},
                  {.holder = "Panel_1"}) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        if (hasArt(kSparkle))                      // a mere glow would look like a smudge beside the title
            for (const char* place : {"effect", "effect_0"}) MyUtil::showBinEffect(kSparkle, widget.get(place), {.offset = {0, -5}});
        showTitles();
        // The hunt's page calls this by name, to learn which button its prizes fly to.
        var.set("getTabBtn", [this](const Value& position) { return Value(getTabBtn(position.i())); });
        on(EVENT_XUNBAO_TYPE, [this] {
            LayerManager::cameUnderTheFinger();    // the buttons that draw, where another tab's were
            choose(kMainHunt, Record{});           // with arguments it is shown anew
            // hasCome depends on the event's hunt type, so that tab may appear or vanish with this
            // event.
            refreshTabs();
            showTitles();
        });
        return widget;
    }

    void onClose(bool byDispose) override {
        TabHost::onClose(byDispose);
        // Lifts the ban that the main hunt's tab may have left behind; when the window is being
        // disposed of, no event is sent.
        if (!byDispose) forbidCoins(false);
    }

protected:
    bool hasCome(int tab) const override { return tab != kEventHunt || hasEventHunt(); }
    // Sent for each tab shown: true for the main hunt, false for the others, so a change of tab
    // also lifts the ban.
    void onTabShown(int tab) override { forbidCoins(tab == kMainHunt); }

    // {tab}, {type = a kind of hunt} or "3;5", where the second number is for the page. Openers don't count the event's tab.
    Wish wishOf(const Value& args) const override {
        const std::vector<std::string> parts = util::split(wantedTab(args).str(), ";");
        int tab = parts.empty() ? kMainHunt : Value(parts[0]).i();
        // Steps over the event's tab: 2 becomes 3, the warehouse, and 3 becomes 4, the exchange.
        // Higher numbers also end at 4, and 1 or less means the main hunt. "3;5" thus opens the
        // exchange with 5 for its page.
        tab = tab > kMainHunt ? std::min(tab, +kWarehouse) + 1 : kMainHunt;
        // While an event's hunt runs, a type that matches a running hunt outranks the tab number;
        // another type leaves the number as it was.
        if (const Value type = args["type"]; type && hasEventHunt()) {
            if (type.i() == net().xunBaoType) tab = kMainHunt;
            else if (type.i() == net().xunBaoType1) tab = kEventHunt;
        }
        return {tab, parts.size() > 1 ? Value(parts[1]) : Value()};
    }

private:
    static bool hasEventHunt() { return net().xunBaoType1 != -1; }
    static void forbidCoins(bool forbidden) { net().dispatchEvent(EVENT_FORBIDDEN_GOLD, {{"forbidden", forbidden}}); }

    // Positions count the tabs on show. Without an event's hunt position 2 is the warehouse, so it
    // is shifted to tab 3; with one, position and tab agree.
    Node getTabBtn(int position) const { return tabNode(position > kMainHunt && !hasEventHunt() ? position + 1 : position); }

    void showTitles() const {
        auto ofHunt = [this](int tab, int type, const char* otherwise) {
            const Value hunt = GameConfigManager::getTreasureItem(type);
            showTitle(tab, hunt["title"].str(), hunt["name"] ? hunt["name"].str() : otherwise);
        };
        ofHunt(kMainHunt, net().xunBaoType, "寻宝");
        ofHunt(kEventHunt, net().xunBaoType1, "活动寻宝");
        showTitle(kWarehouse, "xb_title01.png", "寻宝仓库");
        showTitle(kExchange, "xb_title02.png", "积分兑换");
    }

    void showTitle(int tab, const std::string& picture, const std::string& words) const {
        auto image = tabNode(tab).get<Image>("img_01").load(picture);
        // Picture and words exclude each other: the words serve only when the picture didn't load.
        image.setVisible(image.loaded());
        tabNode(tab).get<Button>("btn_tab").setTitle(image.loaded() ? "" : words);
    }
};
PANEL(Panel_xunbao_base);
