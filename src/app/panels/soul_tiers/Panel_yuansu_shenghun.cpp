// The holy-soul tier with its gear, a page of the element window.
#include "app/manager/config/elements.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/raising/tier_page.h"
#include "app/ui/window.h"

class Panel_yuansu_shenghun : public TierPage {
public:
    // The tier itself is driven by TierPage from these settings; this class adds only the stars,
    // the two buttons, the refresh of the gear and the rule for exchanges.
    Panel_yuansu_shenghun()
        : TierPage({.layout = "uilayout/UI_yuansu_shenghun.csb",
                    .background = "imgbg/img_ry_left_bg.jpg",
                    .levelKey = Const::attr_yuansu_shenghun_lv,
                    .expKey = Const::attr_yuansu_shenghun_exp,
                    .rowAt = GameConfigManager::getGameShengHunCfgByLv,
                    .request = C_3241_NULL,
                    .exchange = "Panel_shenghun_buy",
                    .gear = {ItemConst::shenghunIndex, C_3243_Int3StrMsg},
                    .slotTitles = "equipTitle",
                    .gradeColumn = "equipLv",
                    .gradeLine = "可穿戴%d阶圣魂装备",
                    .whileActive = {"img_title_bg", "stars"},
                    .canRise = GuideManager::checkShengHunLevel}) {}

    Node init(const Value& args) override {
        // The effects are numbered in a row from here: the first star takes 409035, the eighth
        // 409042.
        constexpr int kFirstStarEffect = 409035;
        // One offset for each star, in order. With a larger kStars the new stars would silently
        // get a zero offset.
        constexpr Vec2 kOffsets[kStars] = {{-2, -2}, {-1, -1}, {-1, -2}, {-1, -2}, {-1, 0}, {1, -2}, {0, -3}, {-4, -6}};
        // This has to come first, as starAt() and the lines below look their nodes up in the
        // widget, which isn't loaded here.
        TierPage::init(args);
        for (int star = 0; star < kStars; ++star)
            MyUtil::showBinEffect(kFirstStarEffect + star, starAt(star + 1), {.offset = kOffsets[star]});
        MyUtil::bindHelp(widget.get("btn_help"), "shenghun");
        widget.get("txt_get").onClick([] {
            LayerManager::open("Panel_shenghun_base");
            LayerManager::close("Panel_yuansu_base");
        });
        // The worn gear is redrawn on any change of items, not only after this page's own
        // requests.
        on(EVENT_ITEM_CHANGE, [this] { updateWearEquips(); });
        return widget;
    }

private:
    static constexpr int kStars = 8;

    Node starAt(int star) const { return widget.get(formatText("star_%d", {star})); }

    void showRank(const Value& row) override {
        constexpr int kOversizedGrade = 5;
        widget.get<Text>("txt_name").set(row["name"]);
        // The stars fill from the first: a starLv of 3 shows stars 1 to 3 and hides 4 to 8, and 0
        // hides them all. Hidden ones must be set too, since a new grade may have fewer.
        for (int star = 1; star <= kStars; ++star) starAt(star).setVisible(star <= row["starLv"].i());
        // The effect of grade 5 is drawn at 96% of its size, the others at full size.
        showLevelEffect(row["effectId"], "emblem:teal ghost -", {0, -40}, row["jie"] == kOversizedGrade ? 0.96f : 1);
    }

    bool hasExchangesLeft() const override { return playerValue(Const::attr_shenghun_count) > 0; }
};
PANEL(Panel_yuansu_shenghun);
RED_DOTS({"ysshenghun_dh", "Panel_yuansu_shenghun", "btn_charge"});
