// Buying fairy power: singly for money, or double for diamonds.
#include "app/manager/config/immortal.h"
#include "app/manager/config/parse.h"
#include "app/myutil/costs.h"
#include "app/ui/raising/exchange_dialog.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// Supplies the wording and the current offer, while ExchangeDialog runs the dialog. The attributes
// in .follows are those the offer is computed from: the exchanges left and the money held.
class Panel_fairy_buy : public ExchangeDialog {
public:
    Panel_fairy_buy()
        : ExchangeDialog({.title = "仙力兑换",
                          .request = C_211_IntIdMsg,
                          .singleTitle = "单倍兑换",
                          .follows = {Const::attr_FairyBuyRe, Const::attr_money}}) {}

private:
    std::optional<Offer> offer() const override {
        const double left = playerValue(Const::attr_FairyBuyRe);
        // The rows are numbered by exchange within a day. The day's allowance minus what is left,
        // plus 1, is the number of the next one: with 10 allowed and 7 left, row 4 applies.
        const Value row = getFairyExChange(byOpenDay(FariyContant.rows()[1]["ids"]) - left + 1);
        // Without a row for the next exchange there is no offer.
        if (!row) return std::nullopt;
        return Offer{.left = left,
                     .item = row["xianLiId"],
                     .gain = row["xianLi"],
                     .price = row["gold"],
                     .currency = ItemConst::getItemName(row["constId"]),
                     .held = net().mMoney,
                     .diamonds = row["zuan"]};
    }

    void onExchanged() override { LayerManager::callPanel("Panel_role_fairy", "setRedNode"); }
};
PANEL(Panel_fairy_buy, .layerLv = 3, .shade = 1);
