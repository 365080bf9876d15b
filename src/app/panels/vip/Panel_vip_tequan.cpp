// The three privilege cards: bought and renewed with diamonds, each with a daily reward.
#include <algorithm>

#include "app/const/privileges.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/parse.h"
#include "app/manager/config/vip.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/costs.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/old_price.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

// Ties a card's number to the player values and the reply field that belong to it, so that the
// same code serves all three cards. The page keeps no state of its own: draw() reads the player
// values and the config each time and builds the rows from them. A purchase, a renewal or a claim
// is sent with ask(), its store step changes the player values and the red dots, and its draw step
// calls draw() again. Buying all cards takes the same course with one request and a reply that has
// a field for each card.
struct Card {
    int number;
    int endTime, award;                            // player values
    Key replyField;                                // its new end time after a purchase
};
// The order matters: draw() adds the config rows in this order, and a row's position finds its
// card again. The number is also the key in the config and what the server is sent.
const Card kCards[] = {{1, attr_Vip1_EndTime, attr_Vip1AwardStauts, "strValue"},
                       {2, attr_Vip2_EndTime, attr_Vip2AwardStauts, "strValue2"},
                       {3, attr_Vip3_EndTime, attr_Vip3AwardStauts, "strValue3"}};

// The gap takes the name of one card, or the words for all privileges when everything is renewed
// together.
constexpr char kRenewal[] = "您确定要续费%s吗？<br/>续费享受<font color='#00FF00'>8</font>折优惠";

std::string nameOf(const Card& card) { return LangConst["vip_name"][card.number].str(); }

void openAward(const Card& card) {
    // Just a value of 0 is raised. Someone who renews after taking today's reward keeps the
    // claimed status and can't take it twice.
    if (net().getPlayerValue(card.award).i() == 0) net().setPlayerValue(card.award, Active_CanGet);
    RedNodeManager::refreshVipRed();
    RedNodeManager::checkMainVip();
}

std::string bonusLine(const Value& attribute, const Value& value) {
    std::string amount = value.str();
    // A value of two numbers becomes a range: "100,200" is shown as 100-200. A single number stays
    // as it is.
    std::ranges::replace(amount, ',', '-');
    return GameConfigManager::getMagicNameById(attribute).str() + ":" + amount;
}

// Rows in the form of VipDesc.
Value privilegesOf(const Value& row) {
    // The two attribute bonuses come first, then the lines that the row lists by id. An id without
    // an entry in VipDesc is left out.
    const Value lines = List{Record{{"desc", bonusLine(row["attName1"], row["attValue1"])}},
                             Record{{"desc", bonusLine(row["attName2"], row["attValue2"])}}};
    for (const Value& id : GameConfigManager::splitList(row["desc"]).items())
        if (const Value line = GameConfigManager::getVipDesc(id)) lines.push(line);
    return lines;
}

void showPrivilege(Node cell, const Value& line) {
    constexpr int kPlainColor = 0xE6D4BD;
    // The bonus lines made in privilegesOf() carry no colour and so get the plain one. The format
    // pads to six digits, as the font tag needs.
    const int color = line["color"] ? line["color"].i() : kPlainColor;
    showWords(cell.get("txt_line"), formatText("<font color='#%06X'>%s</font>", {color, line["desc"]}));
}

}  // namespace

class Panel_vip_tequan : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_vip_tequan.csb");
        MyUtil::downAndLoadTexture(widget.get("img_ground"), "imgbg/vip_bg3.jpg", true);
        widget.get("btn_buy_all").onClick([this] { offerAll(); });
        return widget;
    }

    // Drawn here and not in init(), so that coming back to the page shows the present end times
    // and rewards.
    void onOpen(const Value&) override { draw(); }

private:
    void draw() {
        double together = 0, singly = 0;
        const Value rows = List{};
        for (const Card& card : kCards) {
            const Value row = GameConfigManager::getVipTeQuanModel()[card.number];
            // The button asks for the sum of the group prices, and the sum of the single prices is
            // shown as the old price. Group prices of 100, 200 and 300 put 600 on the button.
            together += row["groupBuy"].num();
            singly += row["needGold"].num();
            rows.push(row);
        }
        showOldPrice(widget.get("lay_all"), singly);
        widget.get<Button>("btn_buy_all").setTitle(formatText("%s钻石%s", {together, holdsAll() ? "一键续费" : "一键开通"}));
        // The list numbers its rows from 1 and the array from 0.
        Com_listView(widget.get("list_card"), rows,
                     [this](Node cell, const Value& row, int number) { showCard(cell, row, kCards[number - 1]); });
    }

    static void showPrices(Node place, const Value& price, const Value& oldPrice) {
        CostLine(place.get("txt_price")).showPrice({price});
        showOldPrice(place, oldPrice);
    }

    // Here a card that has ended still counts as held.
    void showCard(Node cell, const Value& row, const Card& card) {
        const double end = net().getPlayerValue(card.endTime).num();
        const bool held = end > 0;
        // A status of 0 counts as claimable too, not just Active_CanGet, so a held card whose
        // reward was never marked can still be claimed.
        const bool claimable = held && net().getPlayerValue(card.award).i() <= Active_CanGet;
        cell.get<Text>("txt_name").set(nameOf(card));
        MyUtil::loadTextureToVirutalSize(cell.get("img_card"), formatText("vip_card_%d.png", {card.number}), true);
        cell.get("img_use").setVisible(end > 1);
        // The end time is in milliseconds and the server's clock in seconds: 5000000 and 4940
        // leave 60 seconds.
        showTimeLeft(cell.get("txt_time"), end / 1000 - net().getServerTimeSecond());
        Com_listView(cell.get("list_desc"), privilegesOf(row), showPrivilege);
        // A first purchase costs the full price. For a held card the renewal price is shown, with
        // the full one as the old price.
        showPrices(cell, held ? row["newPrice"] : row["needGold"], held ? row["needGold"] : Value());

        cell.get("btn_buy").onClick([this, &card] { onClickBtnBuy(card); }).setVisible(!held);
        // The card is captured by reference because kCards lives as long as the program. The row
        // is a local of draw(), so the callback takes its own copy.
        cell.get("btn_renew").onClick([this, &card, row] { offerRenewal(card, row); }).setVisible(held);
        const Button claim = cell.get<Button>("btn_get");
        showTitle(claim, claimable ? "" : "已领取");
        claim.onClick([this, &card] { getReward(card); }).setVisible(held);
        MyUtil::setButtonEnable(claim, claimable);
        claim.get("img_red").setVisible(claimable);
    }

    static void showTimeLeft(Node text, double seconds) {
        // An ended card gives zero or less and hides the line, and so does the countdown when it
        // runs out while the page is open.
        text.setVisible(seconds > 0);
        if (seconds > 0) MyUtil::showCountDown(text, seconds, AppUtil::kDaysInWords, [text] { text.setVisible(false); });
    }

    // Who can't pay is not asked: the server's refusal leads to the recharge.
    void offerRenewal(const Card& card, const Value& row) {
        if (!hasDiamonds(row["newPrice"])) return onClickBtnBuy(card);
        PromptManager::showPrompt(formatText(kRenewal, {nameOf(card)}), whileOpen([this, &card] { onClickBtnBuy(card); }));
    }

    void onClickBtnBuy(const Card& card) {
        // Serves first purchases and renewals alike. It captures just the card and nothing of the
        // page.
        auto store = [&card](const Value& answer) {
            // An empty field leaves the stored end time as it was, but the reward is opened either
            // way.
            if (!answer[card.replyField].str().empty()) net().updateVipRight(card.endTime, answer[card.replyField]);
            openAward(card);
            net().dispatchEvent(EVENT_JINRITUIJIAN_VIP_TEQUAN_CHANGE);
        };
        ask(C_2014_IntIdMsg, {{"intValue", card.number}}, {.store = store, .draw = [this] { draw(); }});
    }

    static bool holdsAll() {
        return std::ranges::all_of(kCards, [](const Card& card) { return net().checkVipLevel(Privilege::kByCard, card.number); });
    }

    void offerAll() {
        auto buy = [this] { ask(C_2013_NULL, {}, {.store = onRefreshPanel, .draw = [this] { draw(); }}); };
        // If even one card is missing, the request goes out at once. The question is put just when
        // all are held, since its text speaks of renewing.
        if (!holdsAll()) return buy();
        PromptManager::showPrompt(formatText(kRenewal, {"所有特权"}), whileOpen(buy));
    }

    static void onRefreshPanel(const Value& answer) {
        for (const Card& card : kCards) {
            if (!answer[card.replyField].str().empty()) net().setPlayerValue(card.endTime, answer[card.replyField]);
            openAward(card);
        }
        // Sent once, after all cards are updated, so that a listener doesn't find some of them
        // still with old values.
        net().dispatchEvent(EVENT_JINRITUIJIAN_VIP_TEQUAN_CHANGE);
    }

    void getReward(const Card& card) {
        auto store = [&card] {
            // Set before the page is drawn again, where showCard() turns it into the disabled
            // button with the claimed title.
            net().setPlayerValue(card.award, Active_HasGet);
            RedNodeManager::checkVipTeQuan();
        };
        ask(C_2015_IntIdMsg, {{"intValue", card.number}}, {.store = store, .draw = [this] { draw(); }});
    }
};
PAGE(Panel_vip_tequan, .daily = true);
