// Buying holy-soul experience: singly for spirit stones, or double for diamonds.
#include "app/manager/config/elements.h"
#include "app/myutil/costs.h"
#include "app/ui/raising/exchange_dialog.h"
#include "app/ui/window.h"

using namespace Const;

// Gives the shared exchange dialog its wording, its request and the attributes it follows, and
// works out the terms in offer(). The amounts come from the first row of the exchange table, and
// the stones held and exchanges left from the player's attributes.
class Panel_shenghun_buy : public ExchangeDialog {
public:
    Panel_shenghun_buy()
        : ExchangeDialog({
              .title = "圣魂兑换",
              .request = C_3242_IntIdMsg,
              .follows = {attr_shenghun_count, attr_lingshi_count, attr_money},
              .question = "是否确定使用灵石兑换，钻石兑换可<font color='#FF0000'>免费挑战圣魂个人BOSS</font>",
              .tellsNoneLeft = false,
          }) {}

private:
    std::optional<Offer> offer() const override {
        const Value row = GameConfigManager::getGameShenHunExChargeCfg(1);
        // This attribute already holds what is left, so no limit is subtracted from it here.
        return Offer{.left = playerValue(attr_shenghun_count),
                     .item = "I4610003",
                     .gain = row["getExp"],
                     .price = row["needMoney"],
                     .currency = "灵石",
                     .held = playerValue(attr_lingshi_count),
                     .diamonds = row["needGold"]};
    }
};
PANEL(Panel_shenghun_buy, .layerLv = 3, .shade = 1);
