// The honour tier, which shares honour's experience and at some levels also takes a break-through item.
#include "app/manager/config/honour.h"
#include "app/manager/guide/growth.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/transformation/transformation_page.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/window.h"

class Panel_huayu : public TransformationPage {
public:
    Panel_huayu() : TransformationPage(kHuaYu) {}

private:
    // At the full level there is nothing left to gain, whatever the base finds.
    bool hasExpToGain() const override { return TransformationPage::hasExpToGain() && !checkIsFullLevel(); }
    bool canRise() const override { return GuideManager::checkHuaYuLevelUp(); }

    void getExp() override {
        // This attribute counts the exchanges already made, so it is held against the limit: 3
        // made of 3 refuses. The ring and guardian tiers keep the number left instead.
        if (playerValue(Const::attr_rongyu_count) >= GameConfigManager::getRongYuExchangeCount()) MyUtil::showTxtTips("剩余兑换次数不足");
        else LayerManager::open("Panel_rongyu_buy");
    }

    void handleActiveSys() override {
        TransformationPage::handleActiveSys();
        refreshLevelUpNeed();
    }

    void handleItemChanged() override {
        // The need line shows how many the bag holds, so it is drawn again after each item change,
        // not just after a level change.
        TransformationPage::handleItemChanged();
        refreshLevelUpNeed();
        refreshLoadingBar();
    }

    void refreshStarShowInfo(const Value& row) override {
        TransformationPage::refreshStarShowInfo(row);
        showFigure(row["resId"], "emblem:gold medal -");
    }

    void refreshLevelUpNeed() const {
        // tupoItem is a pair: the item, then its count. Levels without one set an empty text,
        // which wipes the line of the level before.
        const Value cost = tier_.row()["tupoItem"];
        widget.get<UIRichText>("txt_tips").setString(cost ? needText(cost[1], cost[2].i()) : "");
    }

    // With 2 held of 5 needed the line ends in (2/5), in the colour for an unmet need.
    static std::string needText(const Value& item, int need) {
        const int held = net().getItemCountById({}, item);
        const std::string link = buyLink(item, held, need);
        return formatText("进阶需要：%s<font color='%s'> (%d/%d)", {link, metColor(held >= need), held, need}) + "</font>";
    }
};
PANEL(Panel_huayu);
