// The honour tier with its gear, and behind a button the ornaments.
#include "app/const/system_ids.h"
#include "app/manager/config/honour.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/panels/honour/ornament_view.h"
#include "app/ui/raising/tier_page.h"
#include "app/ui/window.h"

// Configures the shared tier page for honour and adds a second layer for the ornaments. The
// options name the attributes, requests and nodes that TierPage works with, and the overrides
// supply the stars, the buttons and the exchanges left. handleShowShenShi switches between the
// gear and ornaments_, which live in the same layout, so that one is hidden while the other shows.
class Panel_rongyu : public TierPage {
public:
    Panel_rongyu()
        : TierPage({.layout = "uilayout/UI_rongyu.csb",
                    .background = "imgbg/img_ry_left_bg.jpg",
                    .levelKey = Const::attr_rongyu_lv,
                    .expKey = Const::attr_rongyu_exp,
                    .rowAt = GameConfigManager::getRongYuCfgByLevel,
                    .request = C_2301_NULL,
                    .costsMoney = true,
                    .exchange = "Panel_rongyu_buy",
                    .gear = {ItemConst::rongyuIndex, C_2303_Int3StrMsg},
                    .slotTitles = "equipRYTitle",
                    .gradeColumn = "equipJie",
                    .gradeLine = "可穿戴%d阶荣誉装备",
                    .whileActive = {"img_title_bg", "stars", "btn_jinglian", "txt_get"},
                    .hidesBarAtTop = true}) {}

    Node init(const Value& args) override {
        // The base has to run first, as the lines below look up nodes in its widget.
        TierPage::init(args);
        ornaments_ = OrnamentView(widget.get("root"));
        widget.get("btn_shenshi").onClick([this] { handleShowShenShi(true); });
        widget.get("btn_ry_equip").onClick([this] { handleShowShenShi(false); });
        widget.get("btn_jinglian").onClick([] { LayerManager::open("Panel_jinglian_rongyu"); });
        widget.get("txt_get").onClick([] {
            constexpr int kHonourBosses = 1;
            LayerManager::open("Panel_jzboss_base", {{"kuafu_tab", kHonourBosses}});
            // The page sits inside this window, so the window is closed as a whole once the boss
            // panel has been opened.
            LayerManager::close("Panel_rongyu_base");
        });
        // The page starts on the honour layer, which also gives the help button its first binding.
        handleShowShenShi(false);
        // Hidden ornaments are not redrawn here. They miss nothing, because handleShowShenShi
        // refreshes them before they are shown.
        on(EVENT_ITEM_CHANGE, [this] {
            updateWearEquips();
            if (ornaments_.visible()) ornaments_.refresh();
        });
        return widget;
    }

private:
    // The help button is bound anew on each switch, since both layers share it but explain
    // different things.
    void handleShowShenShi(bool shows) const {
        if (shows) ornaments_.refresh();
        ornaments_.setVisible(shows);
        widget.get("lay_honour").setVisible(!shows);
        MyUtil::bindHelp(widget.get("btn_help"), shows ? "rongyu_ss" : "rongyu");
    }

    void setNodeOpenState() const override {
        TierPage::setNodeOpenState();
        // The ornaments need both a tier above 0 and their system open. The base has already set
        // the other nodes by now.
        widget.get("btn_shenshi").setVisible(level() > 0 && FunManager::isOpenById(SystemId::kHonourOrnament));
        // The buttons are arranged after their visibility is settled, so that a hidden one leaves
        // no gap.
        Layout::arrange(widget.get("lay_buttons"));
    }

    void showRank(const Value& row) override {
        constexpr int kStars = 5;
        widget.get<Text>("txt_name").set(row["name"]);
        // A starLv of 3 fills star_1 to star_3 and leaves star_4 and star_5 empty.
        for (int star = 1; star <= kStars; ++star) {
            const char* picture = star <= row["starLv"].i() ? "img_star.png" : "img_star_empty.png";
            MyUtil::loadTextureToVirutalSize(widget.get(formatText("star_%d", {star})), picture);
        }
        showLevelEffect(row["effectId"], "emblem:orange medal -", {0, -80});
    }

    // The attribute counts the exchanges already used. With a limit of 10 there is one left at 9
    // and none at 10.
    bool hasExchangesLeft() const override { return playerValue(Const::attr_rongyu_count) < GameConfigManager::getRongYuExchangeCount(); }

    OrnamentView ornaments_;
};
PANEL(Panel_rongyu);
RED_DOTS({"ex_rongyu", "Panel_rongyu", "btn_charge"},
         {"ss_rongyu", "Panel_rongyu", "btn_shenshi"},
         {"ry_jinglian", "Panel_rongyu", "btn_jinglian"});
