// The demon tier, which is fed with stones: once, or until its next level.
#include <algorithm>

#include "app/myutil/colored.h"
#include "app/panels/transformation/transformation_page.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/raising/auto_upgrade.h"
#include "app/ui/window.h"

// Feeding runs as a loop: nextStep describes one request, handleExpChanged lets the loop go on
// once the experience has moved, and handleActiveSys stops it.
class Panel_huamo : public TransformationPage {
public:
    Panel_huamo() : TransformationPage(kHuaMo) {}

    void onOpen(const Value& args) override {
        // Binding comes before the base onOpen, so the overrides below, which stop or resume
        // auto_, find it bound if the base calls them.
        auto_.bind(*this, widget.get("lay_feed"), {.nextStep = [this] { return nextStep(); }, .waitsForNews = true});
        // Both fields are read at the click, so the offer follows the latest shortage.
        widget.get("txt_name").onClick([this] { offerToBuy(costItem_, shortfall_); });
        on(EVENT_BAG_CHANGE, [this](const Value& event) { handleBagChanged(event["msg"]); });
        TransformationPage::onOpen(args);
    }

private:
    bool canRise() const override { return false; }
    Value requestBody() const override { return {{"intValue", 0}}; }

    UpgradeStep nextStep() const {
        // An empty step while the tier is not active means there is nothing to send.
        if (!checkIsActive()) return {};
        const bool buysStones = widget.get<CheckBox>("check_auto").selected();
        return {.id = tier_.request, .body = {{"intValue", buysStones ? 1 : 0}}};
    }

    void handleActiveSys() override {
        TransformationPage::handleActiveSys();
        auto_.stop();
        widget.get("lay_feed").setVisible(!checkIsFullLevel());
        refreshLevelUpNeed();
    }

    void handleExpChanged() override {
        refreshLoadingBar();
        auto_.goOn();
    }

    void handleBagChanged(const Value& changes) {
        if (changes.has(costItem_)) refreshLevelUpNeed();
    }

    void refreshStarShowInfo(const Value& row) override {
        TransformationPage::refreshStarShowInfo(row);
        showFigure(row["resId"], "emblem:purple demon -");
    }

    // Before the activation it tells what the first level will take.
    void refreshLevelUpNeed() {
        // At level 0 this reads row 1, at level 4 row 4.
        const Value row = tier_.rowAt(std::max(1, tier_.level()));
        // A row without a cost item leaves the item and shortage of the row before it.
        if (!row["needitem"]) return;
        costItem_ = row["needitem"];
        const int need = row["needcount"].i();
        const int held = net().getItemCountById({}, costItem_);
        // With 5 needed and 3 held the offer is for 2; with 9 held it is still for 1, so it never
        // asks for zero or less.
        shortfall_ = std::max(1, need - held);
        widget.get<Text>("txt_name").set(ItemConst::getItemName(costItem_));
        widget.get<Text>("txt_auto").set(autoBuyWords(costItem_));
        widget.get<Text>("txt_count").set(formatText("%d/%d", {held, need})).setColor(metTint(held >= need));
    }

    AutoUpgrade auto_;
    Value costItem_ = "I5500004";
    int shortfall_ = 1;
};
PANEL(Panel_huamo);
