// The rebirth tier, a page of the element window: the player's own figure among the rebirth gear.
#include "app/const/item_types.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/items.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/raising/tier_page.h"
#include "app/ui/window.h"

// Sets up the shared TierPage for rebirth. The constructor hands the base its plain data: the
// layout, the level and experience keys, the row lookup, the request and the gear slots. The
// overrides answer what depends on a row or on the player, such as the art of the rank, the
// experience needed and whether exchanges remain. On top of the base, init adds the help button,
// the way to the boss window, the player's figure and a refresh of the worn gear whenever rebirth
// items change in the bag.
class Panel_yuansu_zhuansheng : public TierPage {
public:
    Panel_yuansu_zhuansheng()
        : TierPage({.layout = "uilayout/UI_yuansu_zhuansheng.csb",
                    .background = "imgbg/bg_zs_left.jpg",
                    .levelKey = Const::attr_zhuansheng_lv,
                    .expKey = Const::attr_zhuansheng_exp,
                    .rowAt = GameConfigManager::getGameZhuanShengCfgByLv,
                    .request = C_3281_NULL,
                    .exchange = "Panel_zhuansheng_buy",
                    .gear = {ItemConst::zhuanshengEquipIndex},
                    .slots = numberedSlots(),
                    .slotTitles = "zhuanshengTitile",
                    .gradeColumn = "equipJie",
                    .gradeLine = "可穿戴%d阶转生装备",
                    .padsLines = false,
                    .whileActive = {"txt_go_map", "btn_suit"},
                    .canRise = GuideManager::checkZhuanShengLevel}) {}

    Node init(const Value& args) override {
        // The base goes first, since it was given the layout and the lines below look up nodes in
        // widget.
        TierPage::init(args);
        MyUtil::bindHelp(widget.get("btn_suit"), "zhuansheng_sys");
        widget.get("txt_go_map").onClick([] {
            constexpr int kRebirthBosses = 3;
            LayerManager::close("Panel_yuansu_base");
            // The handler captures nothing of this page, so it does not matter if closing the
            // element window takes the page with it.
            LayerManager::open("Panel_jzboss_base", {{"kuafu_tab", kRebirthBosses}});
        });
        on(EVENT_BAG_CHANGE, ifItemsChanged(isRebirthGear, [this] { updateWearEquips(); }));
        createPlayerModel();
        return widget;
    }

private:
    // The container's further four slots are the divine artefacts, which the element gear's page shows.
    static std::vector<std::string> numberedSlots() {
        // Numbering starts at 0, so ten slots run from img_item_0 to img_item_9. A larger count
        // would ask for slots that are not rebirth gear.
        constexpr int kSlots = 10;
        std::vector<std::string> slots;
        for (int place = 0; place < kSlots; ++place) slots.push_back(formatText("img_item_%d", {place}));
        return slots;
    }

    // A bag change is judged by the type its item has in the item table, as only the item's id is
    // read from the change itself.
    static bool isRebirthGear(const Value& change) {
        return GameConfigManager::getItemInfo(change["itemId"])["type"] == EquipType::kRebirth;
    }

    void createPlayerModel() const {
        PlayerFigure(widget.get("node_effect"), {.wingFromLevel = 0, .demonOffset = {0, -138}, .mountOrder = -100}).showOwn();
    }

    // A row without a name leaves the art as it is. The pictures are numbered one below the level:
    // for job 2 at level 5 they are img_zs_2_4.png and img_lv_4.png.
    void showRank(const Value& row) override {
        if (!row["name"]) return;
        showWordedArt(widget.get("txt_name"), formatText("img_zs_%d_%d.png", {net().mJob, level() - 1}), row["name"].str(), "header");
        showArtOver(widget.get("img_grade"), formatText("img_lv_%d.png", {level() - 1}));
    }

    Value activationCost() const override { return GameConfigManager::getGameZhuanShengConstByKey("cost"); }

    // A row without needExp yields a sum meant to be beyond any held experience, so that a missing
    // requirement does not read as one already met.
    Value needOf(const Value& row) const override {
        constexpr int kOutOfReach = 99999999;
        return row["needExp"] ? row["needExp"] : Value(kOutOfReach);
    }

    // Reads the same counter that Panel_zhuansheng_buy shows as the exchanges left.
    bool hasExchangesLeft() const override { return playerValue(Const::attr_zhuansheng_num) > 0; }
};
PANEL(Panel_yuansu_zhuansheng);
RED_DOTS({"yszhuansheng_ds", "Panel_yuansu_zhuansheng", "btn_charge"});
