// The guild window: eight pages for a member, the list of guilds for everybody else.
#include <utility>

#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"
#include "app/ui/hosts/tab_host.h"

// Builds on TabHost and decides which page stands under a tab, which tabs are open and where the
// dots show. contentOf is the hinge: without a guild the first tab takes the name, page and title
// of the guild list, and the other tabs stay closed. When the guild id changes, changeView redraws
// all that depends on it. The flags carry facts between calls, such as a shop dot seen by drawDots
// and put out by onTabShown.
class Panel_family_base : public TabHost {
public:
    Panel_family_base()
        : TabHost("UI_banghui_base.csb",
                  {{"img_tab_1", "Panel_family_info"},
                   {"img_tab_2", "Panel_family_people"},
                   {"img_tab_3", "Panel_family_redbox"},
                   {"img_tab_4", "Panel_family_play"},
                   {"img_tab_5", "Panel_family_list"},
                   {"img_tab_6", "Panel_family_skills"},
                   {"img_tab_7", "Panel_family_play_shop"},
                   {"img_tab_8", "Panel_family_bag"}}) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        showTitles();
        on(EVENT_FAMILY_RED_POINT_UPDATE, [this] { drawDots(); });
        on(EVENT_FAMILY_FAMILY_BAG, [this](const Value& event) { showStoredItem(event["real_id"]); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::net_guild_id}, [this] { changeView(); }));
        return widget;
    }

    void onOpen(const Value& args) override {
        // Must come before the base class opens a tab: it sets shopDot_, which onTabShown reads if
        // the window opens on the shop.
        drawDots();
        TabHost::onOpen(args);
    }

    void onClose(bool byDispose) override {
        TabHost::onClose(byDispose);
        // The storehouse dot goes out when the window closes after that tab was seen, so it stays
        // lit while the player is still there. Disposal leaves it alone.
        if (!byDispose && storehouseSeen_ && RedNodeManager::checkFamilyBagRed()) RedNodeManager::setFamliyBagRed(false);
    }

    std::string pageName(int tab) const override { return TabHost::pageName(contentOf(tab)); }

private:
    enum Tab { Info = 1, Members, Packets, Plays, Guilds, Skills, Shop, Storehouse };

    static int contentOf(int tab) { return tab == Info && !isInGuild() ? Guilds : tab; }

    // The tab keeps its own number while the name and instance follow its content, so tab 1 can
    // change pages.
    Page pageOf(int tab) const override { return {.name = pageName(tab), .tabId = std::to_string(tab), .instance = pageName(tab)}; }
    bool hasCome(int tab) const override { return tab == Info || isInGuild(); }
    // A notice about a stored piece passes the usual check.
    bool allows(int tab) override { return followsNotice_ || TabHost::allows(tab); }

    Wish wishOf(const Value& args) const override {
        if (!isInGuild()) return {Info};
        // An explicit tab wins; par1 counts only when no tab is given.
        return TabHost::wishOf(args["par1"] && !args["tab"] ? args["par1"] : args);
    }

    void onTabShown(int tab) override {
        if (tab == Storehouse) storehouseSeen_ = true;
        // The order of the tests matters: the flag is cleared only when the shop itself is shown,
        // and then the hour of this visit is saved once.
        if (tab != Shop || !std::exchange(shopDot_, false)) return;
        UserConfig::setConf("familyShopTag", AppUtil::getHourTime(net().getServerTimeSecond()));
        UserConfig::save();
        RedNodeManager::checkFamily();
    }

    // The player has joined or left a guild.
    void changeView() {
        // The first tab may stay the shown one while its content changes, so its page is drawn
        // again instead of chosen.
        if (shownTab() == Info) showPage();
        else choose(Info);
        group_.setBright(Info);
        refreshTabs();
        showTitles();
    }

    // The tabs keep their look.
    void showStoredItem(const Value& realId) {
        // Raised just for the duration of select, so that later taps are checked as usual.
        followsNotice_ = true;
        select(Storehouse, {{"real_id", realId}});
        followsNotice_ = false;
    }

    void showTitles() const {
        for (int tab = 1; tab <= tabCount(); ++tab)
            tabNode(tab).get<Button>("btn_tab").setTitle(LangConst["family_title"][contentOf(tab)].str());
    }

    void drawDots() {
        using namespace RedNodeManager;
        shopDot_ = checkFamilyShopRed();
        showRed(tabNode(Plays), checkFamilyJuanXianRed() || checkFamilyBoss());
        showRed(tabNode(Storehouse), checkFamilyBagRed());
        showRed(tabNode(Members), net().getFamilyApplyState() == 1);
        showRed(tabNode(Shop), shopDot_);
    }

    bool storehouseSeen_ = false, shopDot_ = false, followsNotice_ = false;
};
PANEL(Panel_family_base);
