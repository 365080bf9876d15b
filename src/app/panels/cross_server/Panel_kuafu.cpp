// The pages of the hub that lead to the sealed realm, the nine heavens and the holy domain, its shop, and its composing.
//
// {tab = 1 to 5}; the window has no tab buttons of its own.
#include <algorithm>
#include <optional>

#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/panels/cross_server/stone_goods.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/window.h"

namespace {

// These numbers are what callers pass as "tab", counted on from 1, so Shop is 3 and Composite 5. A
// new entry in the middle would send existing callers to other pages.
enum Tab { SealedRealm = 1, NineHeavens, Shop, HolyDomain, Composite };

struct MapTab {
    Tab tab;
    const char* activity;
    const char* button;
    const char* map;                               // else the first of the activity
    const char* help;                              // else the rules fold out
    const char* system;                            // where it is not that of the hub
    const char* emblem;
};
// Only the pages that lead to a map have a row; selectTab recognises the shop and the composing
// page by their absence.
constexpr MapTab kMapTabs[]{
    {SealedRealm, "hd018", "kf_mjbtn.png", "m82201", "mijing", nullptr, "emblem:purple gate -"},
    {NineHeavens, "hd020", "kf_zzbtn.png", "m82301", nullptr, nullptr, "emblem:blue tower -"},
    {HolyDomain, "hd023", "kf_sybtn.png", nullptr, "shengyu", SystemId::kHolyDomain, "emblem:gold sun -"},
};

// The place in this array picks the widgets, so the order must match the numbered nodes of the
// layout.
constexpr std::string_view kTitles[]{"ch0042", "ch0043", "ch0044"};    // of the nine heavens, by their place on the stand

}  // namespace

// All pages live in one layout, and selectTab shows and hides its parts. The map pages draw from
// their row in kMapTabs and the activity it names; the shop and the composing page leave the work
// to shop_ and forge_. The title holders arrive later, as the reply to a request sent at the end
// of onOpen.
class Panel_kuafu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kfmj_main.csb");
        widget.get("btn_sm").onClick([this] { showRules(); });
        widget.get("btn_goto").onClick([this] { enter(); });
        var.set("refreshFusionRedData", [this] {
            // This function is published in init, but the forge is made only in onOpen, so a call
            // in between finds none and does nothing.
            if (forge_) forge_->refreshDots();
        });
        return widget;
    }

    void onOpen(const Value& args) override {
        on(S_2050_JctPlayerInfo, ifGranted([this](const Value& body) { showHolders(body["list"]); }));
        on({EVENT_SHOP_LIMIT_REFRESH, EVENT_SHOP_BUY_SUC}, [this] { setShopList(); });
        on(EVENT_ITEM_CHANGE, [this] { setHeChengList(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_lingshi_count}, [this] {
            setShopList();
            setHeChengList();
        }));

        // The plates, the shop and the forge are set up first and the requests go out last, so the
        // replies find everything in place.
        showTitles();
        shop_ = StoneShop(widget.get("list_shop"));
        // The forge only reports the chosen recipe; the request is sent from here, for one piece
        // at a time and bound.
        forge_.emplace(widget.get("lay_hecheng"),
                       [this](const Value& recipe) { ask(C_325_EqupCompose, {{"realId", recipe["id"]}, {"count", 1}, {"isBinded", 1}}); });
        showStones();
        selectTab(args["tab"] ? args["tab"].i() : SealedRealm);
        net().sendPbMsg(C_2050_NULL);
        net().sendPbMsg(C_326_NULL);
    }

    void onUpdate(const Value& args) override {
        // Without a tab in the arguments the present page stays as it is.
        if (args["tab"]) selectTab(args["tab"].i());
    }

private:
    void selectTab(int tab) {
        auto found = std::ranges::find(kMapTabs, tab, &MapTab::tab);
        // The shop and the composing page give a null map_, so the map area is hidden and
        // showActivity, which reads it, is not called.
        map_ = found == std::end(kMapTabs) ? nullptr : found;
        widget.get("lay_map").setVisible(map_ != nullptr);
        // Rules folded out on one page are closed again when the page changes.
        widget.get("Panel_tip").setVisible(false);
        widget.get("node_day").setVisible(tab == NineHeavens);
        widget.get("lay_poster").setVisible(tab != NineHeavens);
        widget.get("node_shop").setVisible(tab == Shop || tab == Composite);
        widget.get("list_shop").setVisible(tab == Shop);
        widget.get("lay_hecheng").setVisible(tab == Composite);
        if (map_) showActivity();
    }

    // The maps -----------------------------------------------------------------------------------------------------

    void showActivity() const {
        Value activity = GameConfigManager::getGameActivityById(map_->activity);
        // The opening time shows only while the activity is closed.
        widget.get<Text>("txt_open_time").set(activity["openTimePanel"]).setVisible(!ActiveManager::activeIsOpen(map_->activity));
        showArtOver(widget.get("img_goto"), map_->button);
        widget.get<Image>("img_emblem").load(map_->emblem);
        widget.get<Text>("txt_headline").set(activity["name"]);
        widget.get<UIRichText>("txt_words").setString(activity["desc2"]);
        showPrizes(widget.get("item_list"), activity["rewardPanelItems"]);
    }

    void enter() const {
        // The holy domain names no map in its row, so it takes the first one its activity lists.
        Value map = map_->map ? Value(map_->map) : GameConfigManager::getGameActivityById(map_->activity)["mapID"][1];
        CrossMaps::enterFromHub(map, ActiveManager::activeIsOpen(map_->activity), map_->system ? Value(map_->system) : Value());
    }

    void showRules() const {
        Value texts = LangConst["txt_sys_desc"];
        // A page with a help key opens the common description panel and ends here. The nine
        // heavens has none: its three texts go into the numbered boxes of Panel_tip, and the same
        // button folds them out and back in.
        if (map_->help) {
            LayerManager::open("Panel_sys_desc", {{"desc", texts[std::string_view(map_->help)]}});
            return;
        }
        Node rules = widget.get("Panel_tip");
        for (const std::string number : {"1", "2", "3"})
            rules.get("scroll_txt" + number).get<UIRichText>("txt_rule").setString(texts["jiuchongtian" + number]);
        rules.setVisible(!rules.visible());
    }

    // The holders of the nine heavens' titles -----------------------------------------------------------------------

    Node ofPlace(const char* prefix, std::string_view title) const {
        // "ch0043" lies at index 1, so with the prefix "tip_node_" it gives "tip_node_2". The
        // title must be one of kTitles: an unknown one would yield the number 4.
        return widget.get(prefix + std::to_string(std::ranges::find(kTitles, title) - kTitles + 1));
    }

    void showTitles() const {
        for (std::string_view title : kTitles) {
            Value row = GameConfigManager::getGameTitleById(title);
            Node plate = ofPlace("tip_node_", title);
            plate.get<Text>("txt_honour").set(row["name"]);
            // title is only a view, but it points to a string literal, so it still holds when the
            // plate is clicked later.
            plate.onClick([title] { LayerManager::open("Panel_fashion_tips", {{"bType", 2}, {"itemId", title}}); });
            MyUtil::showBinEffect(row["icoUrl"], ofPlace("title_", title), {.align = {0.5f, 1}});
        }
    }

    void showHolders(const Value& holders) const {
        for (const Value& holder : holders.items()) {
            std::string title = holder["jctPaneltitle"].str();
            // The reply may name other titles, which have no place on the stand; ofPlace must not
            // be called for them.
            if (std::ranges::find(kTitles, title) == std::end(kTitles)) continue;
            // The picture gives way to the holder's figure; a place that nobody holds keeps it.
            ofPlace("img_", title).setVisible(false);
            ofPlace("tip_node_", title).get<Text>("txt_holder").set(net().getRealName(holder["name"]));
            PlayerFigure(ofPlace("title_", title)).show(Look::ofHolder(holder));
        }
    }

    // Spirit stones ------------------------------------------------------------------------------------------------

    void setShopList() const {
        // A purchase or a changed stone balance affects both the goods and the total, so the two
        // are redrawn together.
        shop_.refresh();
        showStones();
    }

    void setHeChengList() const {
        forge_->refresh();
        showStones();
    }

    void showStones() const { widget.get("img_score").get<Text>("txt_score").set(Value(spiritStones())); }

    const MapTab* map_ = nullptr;
    StoneShop shop_;
    std::optional<StoneForge> forge_;
};
PANEL(Panel_kuafu);
