// The draw page of the shouhun edition: spirit stones pay the draws, and an item lights the fourth tier. Until the edition is
// activated, the page offers that in place of the tiers.
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/soul_hunt/draw_page.h"
#include "app/panels/soul_hunt/soul_view.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/window.h"

// Differs from the base page in what it shows before activation and in the lighting price, which
// is a number of items. The draw cycle, the grid and the automatic hunt are the base's.
class Panel_shouhun : public SoulDrawPage {
public:
    Panel_shouhun() : SoulDrawPage(shouHun(), "uilayout/UI_shouhun.csb") {}

    void onOpen(const Value& args) override {
        constexpr int kGlow = 470017;
        on(EVENT_SHOUHUN_ACTIVE_STATUS, [this] { refreshActiveState(); });
        on(EVENT_BAG_CHANGE, [this](const Value& event) {
            // Only the lighting item appears in this price, so other bag changes are ignored.
            if (event["msg"].has(lightingItem())) showLightingPrice();
        });
        // Spirit stones and diamonds are both attributes, so one handler refreshes the held amount
        // and the tint of the activation cost.
        on(EVENT_ATTRIBUTE_CHANGE, [this] { showHeld(); });
        Node activate = widget.get("btn_active").onClick([this] { ask(C_3273_NULL, {}); });
        MyUtil::showBinEffect(kGlow, activate, {.scale = 0.7f});
        showHeld();
        // Comes last: the base registers the handlers for the answers and then calls
        // refreshActiveState(), which may already request the state.
        SoulDrawPage::onOpen(args);
    }

private:
    Value lightingItem() const { return edition_.constant("specilshou")[1]; }

    std::string priceText(double price, const char* color) const override {
        // A price of zero or less is shown as a free draw, which is how the fourth tier reads
        // right after lighting.
        return price > 0 ? formatText("灵石<font color='%s'>*%s</font>", {color, price}) : "<font color='#00FF00'>本次无消耗</font>";
    }

    void showItem(Node place, const std::string& itemId) const override {
        SoulView::showIcon(place.get("img_icon"), itemId, {.offset = {0, -2}, .scale = 0.8f});
    }

    // getDiamondCost() yields a number of items here, despite its name. With 3 held and a price of
    // 5 the text reads "(3/5)" in the colour for a lack; from 5 held on it counts as met.
    void showLightingPrice() const override {
        const Value item = lightingItem();
        const int held = net().getAllItemCountById({}, item);
        const int price = getDiamondCost();
        widget.get<UIRichText>("txt_light_cost")
            .setString(formatText("%s<font color='%s'>(%d/%d)</font>", {buyLink(item, held, price), metColor(held >= price), held, price}));
    }

    // Makes the tier read as free at once, without waiting for the next list of tiers from the
    // server. The base calls showTier() right afterwards, which draws this price.
    void onTierLit() override { tiers_[kPaidTier].price = 0; }

    void showHeld() const {
        widget.get<Text>("txt_cost_value").set(numberText(edition_.currency()));
        const Value price = edition_.constant("activeSysGold")[1];
        Text text = widget.get<Text>("txt_active_cost").set(price.str() + "钻石");
        text.setColor(metTint(hasDiamonds(price)));
    }

    // The two layers exclude each other. The state of grid and tiers is requested only once the
    // edition is active; before that the preview is filled, which needs nothing from the server.
    void refreshActiveState() override {
        widget.get("lay_active").setVisible(!RedNodeManager::beastSoulsActive());
        widget.get("lay_tiers").setVisible(RedNodeManager::beastSoulsActive());
        if (RedNodeManager::beastSoulsActive()) requestState();
        else showPreview();
    }

    // A fixed choice of eight souls. The level on the cell and the one in the tip come from the
    // same constant, and the tip opens without buttons.
    void showPreview() const {
        constexpr int kTopLevel = 12, kEffect = 470367;
        List souls{"MH00010551", "MH00020551", "MH00030551", "MH00040551", "MH00050551", "MH00060551", "MH00070551", "MH00080551"};
        Com_listView(widget.get("list_preview"), souls, [](Node cell, const Value& soul) {
            Image icon = cell.get<Image>("img_soul").load(ItemConst::getItemIconPath(soul));
            MyUtil::showBinEffect(kEffect, icon, {.offset = {1, -3}, .scale = 0.8f, .zOrder = -1});
            cell.get<Text>("txt_level").set(std::to_string(kTopLevel));
            cell.get<Text>("txt_name").set(ItemConst::getItemName(soul)).setColor(MyUtil::getItemQualityColor4b(soul));
            cell.onClick([soul] { SoulView::openTip(shouHun(), soul, kTopLevel); });
        });
    }
};
PANEL(Panel_shouhun);
