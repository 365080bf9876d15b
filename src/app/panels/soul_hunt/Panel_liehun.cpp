// The draw page of the liehun edition: ingots pay the draws, and diamonds light the fourth tier.
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/soul_hunt/draw_page.h"
#include "app/ui/window.h"

class Panel_liehun : public SoulDrawPage {
public:
    Panel_liehun() : SoulDrawPage(lieHun(), "uilayout/UI_liehun.csb") {}

private:
    // Only the amount takes the colour, which the base page picks by whether the currency covers
    // the price.
    std::string priceText(double price, const char* color) const override {
        return formatText("元宝<font color='%s'>*%s</font>", {color, MyUtil::formatNum(price)});
    }

    void showItem(Node place, const std::string& itemId) const override {
        // Touch is switched off so that the tap goes to the grid cell, whose handler opens the
        // tip.
        MyUtil::setItemInfo(place, {.id = itemId, .count = 1, .is_bind = 0}).setTouchable(false);
    }

    // The price rises with the lightings made, so it is computed anew at each call; the base page
    // calls this when that count or the gold changes.
    void showLightingPrice() const override {
        Text price = widget.get<Text>("txt_light_cost").set(formatText("%d钻石", {getDiamondCost()}));
        price.setColor(metTint(hasDiamonds(getDiamondCost())));
    }

    void payForLighting() override {
        // The hunt may go on while the question is open, so sendLighting() checks once more
        // whether the tier is lit.
        PromptManager::showPrompt(formatText("是否花费%d钻石点亮玄武猎魂", {getDiamondCost()}), whileOpen([this] { sendLighting(); }), {},
                                  {{"check", Const::DIAMOND_OPEN_LH}});
    }
};
PANEL(Panel_liehun);
