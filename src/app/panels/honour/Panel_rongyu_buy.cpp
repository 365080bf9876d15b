// Buying honour experience: singly for money, or double for diamonds.
#include "app/manager/config/honour.h"
#include "app/myutil/costs.h"
#include "app/ui/raising/exchange_dialog.h"
#include "app/ui/window.h"

// Gives the shared exchange dialog its title, request and followed attributes, and builds the
// terms in offer(). Item and prices come from the first row of the honour exchange table, and the
// money held from the player.
class Panel_rongyu_buy : public ExchangeDialog {
public:
    Panel_rongyu_buy()
        : ExchangeDialog({.title = "荣誉兑换",
                          .request = C_2302_IntIdMsg,
                          .follows = {Const::attr_rongyu_count, Const::attr_money},
                          .tellsNoneLeft = false}) {}

private:
    std::optional<Offer> offer() const override {
        const Value row = GameConfigManager::getRongYuExchangeCfg(1);
        // The attribute counts used exchanges, so it is taken from the limit: 10 allowed and 3
        // used leave 7.
        return Offer{.left = GameConfigManager::getRongYuExchangeCount() - playerValue(Const::attr_rongyu_count),
                     .item = row["getItem"],
                     .gain = row["getExp"],
                     .price = row["needMoney"],
                     .currency = "元宝",
                     .held = net().mMoney,
                     .diamonds = row["needGold"]};
    }
};
PANEL(Panel_rongyu_buy, .layerLv = 3, .shade = 1);
