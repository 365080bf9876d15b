// The ring tier and the guardian tier, whose experience is bought a few times a day, and the window that sells it.
#include <algorithm>

#include "app/manager/config/globals.h"
#include "app/manager/config/welfare.h"
#include "app/myutil/costs.h"
#include "app/panels/transformation/transformation_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/raising/exchange_dialog.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

// What sets the two tiers apart in buying experience. The page and the dialog share their code and
// read the differences from one of the two constants below.
struct ExpExchange {
    int b_type;                                    // its number for Panel_huajie_buy
    const TransformationTier& tier;
    // leftKey is the player value that holds the exchanges left; request is what the dialog sends
    // to buy.
    int leftKey, request;
    const char* item;
    int moneyKey;
    const char* moneyWord;
    Key single, fivefold;                          // global parameters: "price,gain" and "diamonds,..."
};
const ExpExchange kRingExchange{
    .b_type = 1,
    .tier = kHuaJie,
    .leftKey = Const::attr_huajie_num,
    .request = C_3055_IntIdMsg,
    .item = "I5501002",
    .moneyKey = Const::attr_money,
    .moneyWord = "元宝",
    .single = "huajie1",
    .fivefold = "huajie2",
};
const ExpExchange kGuardianExchange{
    .b_type = 2,
    .tier = kHuaSheng,
    .leftKey = Const::attr_huasheng_num,
    .request = C_2145_IntIdMsg,
    .item = "I5501006",
    .moneyKey = Const::attr_FairyNum,
    .moneyWord = "仙力",
    .single = "huasheng1",
    .fivefold = "huasheng2",
};

class ExchangeTierPage : public TransformationPage {
protected:
    explicit ExchangeTierPage(const ExpExchange& exchange) : TransformationPage(exchange.tier), exchange_(exchange) {}

private:
    void handleActiveSys() override {
        TransformationPage::handleActiveSys();
        // The bar has a meaning only between activation and the last level, so it is hidden at
        // level 0 and when full.
        widget.get("bar_exp").setVisible(tier_.level() > 0 && !checkIsFullLevel());
    }

    void getExp() override {
        // The full level is tested first, so a player who is full and also out of exchanges hears
        // about the level.
        if (checkIsFullLevel()) net().showErrTxt(tier_.word + std::string("等级已满"));
        else if (playerValue(exchange_.leftKey) <= 0) net().showErrTxt("剩余兑换次数不足");
        else LayerManager::open("Panel_huajie_buy", {{"b_type", exchange_.b_type}});
    }

    // A reference is enough, as both exchanges are constants that live as long as the program.
    const ExpExchange& exchange_;
};

}  // namespace

class Panel_huajie : public ExchangeTierPage {
public:
    Panel_huajie() : ExchangeTierPage(kRingExchange) {}

    void onOpen(const Value& args) override {
        MyUtil::downAndLoadTexture(widget.get("img_left"), "imgbg/img_hj_left.jpg", true);
        ExchangeTierPage::onOpen(args);
    }

private:
    void handleItemChanged() override {
        ExchangeTierPage::handleItemChanged();
        // The figures depend on the rings worn and not just on the tier's level, so a change of
        // items draws them again. The row is passed for the signature; the override does not read
        // it.
        refreshStarShowInfo(tier_.row());
    }

    // Each ring family has its own figure, chosen by family and level. Families count from 1 and
    // the arrays from 0, so index 0 fills node_effect_1. kStandIns needs an entry for each name in
    // kRingFamilies.
    void refreshStarShowInfo(const Value&) override {
        constexpr std::array kStandIns{"emblem:purple ring -", "emblem:green ring -", "emblem:gold ring -"};
        for (size_t at = 0; at < kRingFamilies.size(); ++at) {
            const int family = static_cast<int>(at) + 1;
            const Node place = widget.get("node_effect_" + std::to_string(family));
            const Value effect = GameConfigManager::getShenJieCfg(family, levelOf(family))["effect"];
            widget.get<Text>("txt_family_" + std::to_string(family)).set(kRingFamilies[at]);
            // Without an effect the place is emptied, or the model drawn before would stay.
            if (effect) showModel(place, effect, kStandIns[at]);
            else place.removeChildren();
        }
    }

    // That of its lowest ring; 1 while one is missing.
    int levelOf(int family) const {
        constexpr int kNoLevel = 99;
        int lowest = kNoLevel;
        // The slots hold the families one after another, so family 2 starts kRingsOfAFamily slots
        // after family 1.
        for (int ring = 0; ring < kRingsOfAFamily; ++ring)
            lowest = std::min(lowest, levelWornAt(tier_.gear.container, (family - 1) * kRingsOfAFamily + ring));
        // Levels 4, 2 and 3 give 2. A lowest of 0, or the starting 99 left untouched, turns into
        // 1, so the config is asked for a usable level.
        return lowest < 1 || lowest >= kNoLevel ? 1 : lowest;
    }
};
PANEL(Panel_huajie);

class Panel_huasheng : public ExchangeTierPage {
public:
    Panel_huasheng() : ExchangeTierPage(kGuardianExchange) {}

private:
    // A star for each open place; the figure is that of the lowest ceiling.
    void refreshStarShowInfo(const Value&) override {
        constexpr int kFirstFigure = 470426, kFigures = 5;
        // Starting at kFigures caps the result: ceilings that are all above 5 still show the fifth
        // figure.
        int lowest = kFigures;
        for (int place = 0; place < tier_.gear.slots; ++place) {
            const int ceiling = tier_.ceiling(place);
            // A place with ceiling 0 is not open yet, so its star is hidden. It still counts
            // towards the lowest.
            const Node star = widget.get("star_" + std::to_string(place)).setVisible(ceiling > 0);
            showWordedArt(star, formatText("img_hs_%d_%d.png", {ceiling, place}), std::to_string(ceiling) + "阶", "orb.well");
            lowest = std::min(lowest, ceiling);
        }
        // Ceilings 3, 2 and 4 give 2, hence 470426 + 2 - 1 = 470427. One place at 0 brings back
        // the first figure, 470426.
        showFigure(kFirstFigure + std::max(1, lowest) - 1, "emblem:green paw -");
    }
};
PANEL(Panel_huasheng);

// {b_type} or {tab}: 1 the ring tier, 2 the guardian tier.
class Panel_huajie_buy : public ExchangeDialog {
public:
    void onOpen(const Value& args) override {
        // b_type wins when both keys are given. Any number other than 2 ends at the ring tier.
        const int kind = (args["b_type"] ? args["b_type"] : args["tab"]).i();
        exchange_ = kind == kGuardianExchange.b_type ? &kGuardianExchange : &kRingExchange;
        // The options take their title, request and followed values from exchange_, so it has to
        // be chosen before them, and both are set before the base opens.
        options_ = {.title = valueWord() + "兑换",
                    .request = exchange_->request,
                    .multipleTitle = "五倍兑换",
                    .follows = {exchange_->leftKey, exchange_->moneyKey}};
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) {
            if (event["msg"].has(exchange_->leftKey)) endAsking();     // the new count is all the answer that is owed
        });
        ExchangeDialog::onOpen(args);
    }

private:
    std::string valueWord() const { return exchange_->tier.word + std::string("值"); }

    // Split fields count from 1, so "200,50" means a price of 200 for a gain of 50. Of the
    // fivefold parameter only the first field, the diamonds, is used. Each call reads the player's
    // values afresh, so the count left and the money held are current.
    std::optional<Offer> offer() const override {
        const Value single = util::splitList(GameConfigManager::getGlobalPars(exchange_->single), ",");
        const Value fivefold = util::splitList(GameConfigManager::getGlobalPars(exchange_->fivefold), ",");
        return Offer{.left = playerValue(exchange_->leftKey),
                     .item = exchange_->item,
                     .gain = single[2],
                     .gainName = valueWord(),
                     .price = single[1],
                     .currency = exchange_->moneyWord,
                     .held = playerValue(exchange_->moneyKey),
                     .diamonds = fivefold[1]};
    }

    // A pointer, because onOpen may switch it. It starts at the ring exchange and so is never
    // null.
    const ExpExchange* exchange_ = &kRingExchange;
};
PANEL(Panel_huajie_buy, .layerLv = 3, .shade = 1);
