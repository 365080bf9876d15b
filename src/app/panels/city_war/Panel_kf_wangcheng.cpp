// The hub's page of the city war: when it is, what it gives, and the way to the holy city.
#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/panels/city_war/city_war.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/window.h"

using namespace CityWar;

// The texts and prizes come from the configuration of the battle and are filled in at each
// opening; onOpen sends no packet itself. Only the time text and the way into the city depend on
// whether the war runs.
class Panel_kf_wangcheng : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kf_wangcheng.csb");
        widget.get("btn_qianwang").onClick([] {
            // The second argument holds only while the sign-up or the battle runs and the battle
            // has an entry in the configuration; it is worked out at the tap, not when the page is
            // made.
            CrossMaps::enterFromHub(kHolyCity, runs() && GameConfigManager::getGameActivityById(kBattle), SystemId::kHolyDomain);
        });
        widget.get("btn_guize").onClick([rules = widget.get("lay_guize")] { rules.setVisible(!rules.visible()); });
        widget.get("touch").onClick([] { LayerManager::open("Panel_fashion_tips", {{"bType", 2}, {"itemId", kTitle}}); });
        return widget;
    }

    void onOpen(const Value&) override {
        Value battle = GameConfigManager::getGameActivityById(kBattle);
        // The opening time is of use only before the war, so it goes once the war runs.
        widget.get<Text>("txt_time").set(battle["openTimePanel"]).setVisible(!runs());
        widget.get<UIRichText>("txt_words").setString(battle["desc2"]);
        showPrizes(widget.get("item_list"), battle["rewardPanelItems"]);

        widget.get<UIRichText>("txt_rules").setString(joinLines(LangConst["txt_syzb_desc"]));
        widget.get<Text>("txt_honour").set(GameConfigManager::getGameTitleById(kTitle)["name"]);
        MyUtil::showBinEffect(kTitleEffect, widget.get("touch"), {.zOrder = -1});
        showVictor(widget.get("node_female"), 0);
        showVictor(widget.get("node_male"), 1);
    }

private:
    static constexpr char kTitle[] = "ch0055";
    static constexpr int kTitleEffect = 440024;

    // The sign-up counts as part of the war.
    static bool runs() { return ActiveManager::activeIsOpen(kBattle) || ActiveManager::activeIsOpen(kSignUp); }

    // Both figures have the player's own job and the same outfit, and differ by sex alone: 0
    // stands in node_female, 1 in node_male.
    static void showVictor(Node place, int sex) {
        int job = net().mJob;
        Value footprint = GameConfigManager::getFashionShowId("jy009", sex, job);
        // The same footprint is laid twice, at two offsets, and zOrder -1 keeps both behind the
        // figure.
        for (Vec2 offset : {Vec2{-20, -20}, Vec2{-70, 0}})
            MyUtil::showBinEffect(footprint, place,
                                  {.align = {0.5f, 0.2f}, .offset = offset, .scale = 0.5f, .zOrder = -1, .forceCreate = true});
        Look look = Look::of({.job = job, .sex = sex, .fashion = "fs007", .weaponFashion = "ws009", .wingFashion = "cs008"});
        PlayerFigure(place, {.isBig = false, .dir = 3, .wingDir = 3}).show(look);
    }
};
PANEL(Panel_kf_wangcheng);
