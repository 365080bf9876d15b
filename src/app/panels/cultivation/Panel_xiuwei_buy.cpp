// Buying ascension experience: singly for money, or fourfold for diamonds.
#include "app/manager/config/immortal.h"
#include "app/manager/config/parse.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"
#include "app/ui/raising/exchange_dialog.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// Unlike byOpenDay(), a step begins on the day after the one that it names.
double exchangesToday() {
    // Applies when the configured list holds no steps at all.
    constexpr double kWithoutSteps = 5;
    std::optional<double> count;
    for (const Value& step : splitList(GameFeishengConst["count"]["ids"]).items()) {
        const Value pair = splitList(step, ",");
        // The first step counts even before its day has come, and a later one replaces it once its
        // day has passed, so the list has to run in ascending days. With steps (1, 5) and (8, 10),
        // day 8 still gives 5 because 8 < 8 fails, and day 9 gives 10.
        if (!count || pair[1].num() < game::getSvrOpenDay()) count = pair[2].num();
    }
    return count.value_or(kWithoutSteps);
}

}  // namespace

class Panel_xiuwei_buy : public ExchangeDialog {
public:
    Panel_xiuwei_buy()
        : ExchangeDialog({.title = "修为兑换",
                          .request = C_2132_IntIdMsg,
                          .multiple = 4,
                          .multipleTitle = "四倍兑换",
                          .follows = {Const::attr_feisheng_count_duihuan, Const::attr_money}}) {}

private:
    std::optional<Offer> offer() const override {
        const double left = playerValue(Const::attr_feisheng_count_duihuan);
        // Rows are numbered by the exchange about to be made: with 10 a day and 7 left, 3 are done
        // and row 4 sets the price.
        const Value row = getXiuweiExChange(exchangesToday() - left + 1);
        // Past the last row there is nothing to offer.
        if (!row) return std::nullopt;
        return Offer{.left = left,
                     .item = row["getItem"],
                     .gain = row["feishengExp"],
                     .price = row["needXianli"],   // money, whatever the column is called
                     .currency = ItemConst::getItemName(row["useItem"]),
                     .held = net().mMoney,
                     .diamonds = row["zuan"],
                     .priceItem = row["useItem"]};
    }
};
PANEL(Panel_xiuwei_buy, .layerLv = 3, .shade = 1);
