// What rebirth experience costs. The protocol has no request that buys it, so this window only shows the offers.
#include "app/manager/config/ascension.h"
#include "app/manager/guide/hints.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/raising/exchange_dialog.h"
#include "app/ui/window.h"

using GameConfigManager::getGameZhuanShengDuiHuanByType;

// Feeds the shared ExchangeDialog from two rows of one table: the money row gives the single
// offer, the diamond row gives the price in diamonds and the experience named in the second title.
// The dialog is also told which player values the offer depends on, the exchanges left and the
// money held.
class Panel_zhuansheng_buy : public ExchangeDialog {
public:
    Panel_zhuansheng_buy()
        : ExchangeDialog({.title = "转生兑换",
                          .multipleTitle = formatText("%s经验", {getGameZhuanShengDuiHuanByType(ForDiamonds)["getExp"]}),
                          .follows = {Const::attr_zhuansheng_num, Const::attr_money}}) {}

    Node init(const Value& args) override {
        // This is the name that the rebirth page ties to its btn_charge. Its forced status is
        // updated before the checks of the rebirth page and of the element window, so that they
        // run on the new state.
        RedNodeManager::updateForceNodeRedStatus("yszhuansheng_ds");
        RedNodeManager::checkYuanSuZhuanSheng();
        RedNodeManager::checkYuanSu();
        GuideManager::checkStrongZSBuyExp();
        return ExchangeDialog::init(args);
    }

private:
    // The values 1 and 2 are the keys passed to the exchange table, so they have to match its
    // types.
    enum { ForMoney = 1, ForDiamonds };

    // Reads the player's values and the table afresh on each call, so nothing of the offer is kept
    // in this class.
    std::optional<Offer> offer() const override {
        constexpr char kExperience[] = "I3111021";
        const Value single = getGameZhuanShengDuiHuanByType(ForMoney);
        return Offer{.left = playerValue(Const::attr_zhuansheng_num),
                     .item = kExperience,
                     .gain = single["getExp"],
                     .price = single["needMoney"],
                     .currency = "元宝",
                     .held = net().mMoney,
                     .diamonds = getGameZhuanShengDuiHuanByType(ForDiamonds)["needGold"]};
    }
};
PANEL(Panel_zhuansheng_buy, .layerLv = 3, .shade = 1, .sampleCommand = "gmrebirth");
