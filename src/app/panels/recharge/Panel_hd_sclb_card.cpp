// The month card and the permanent card: buying one, and claiming its diamonds each day.
#include "app/AppUtil.h"
#include "app/editions.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;

// Lists the card offers and draws each from three sources joined by its goodId: the offer, the
// card's own table row and the state held by VipManager. A claim or the end of a card's time
// writes the new state back to VipManager first and then redraws the list from there, so this
// class keeps no copy of it.
class Panel_hd_sclb_card : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_sclb_card.csb");
        if (game::isVantor()) MyUtil::loadTextureToVirutalSize(widget.get("img_title"), "imgscene/sclb_title_6.jpg", true);
        else MyUtil::downAndLoadTexture(widget.get("img_title"), "activity_bg/sclb/sclb_title_6.jpg", true);
        // The list starts empty and gets its offers in updateUI, on opening and at every card
        // change.
        cards_ = Com_listView(widget.get("list"), Value::list(), [this](Node cell, const Value& offer) { showCard(cell, offer); });
        on(EVENT_VIP_CARD_CHANGE, [this] { updateUI(); });
        return widget;
    }

    void onOpen(const Value&) override { updateUI(); }

private:
    void updateUI() { cards_.setData(getGameGift(recharge_zszs)); }

    void showCard(Node cell, const Value& offer) {
        const int card = offer["goodId"].i();
        const Value row = getGameRechargeCard(card);
        cell.get<Text>("txt_name").set(offer["name"]);
        MyUtil::loadTextureToVirutalSize(cell.get("img_card"), formatText("sclb_card_%s.png", {card}), true);
        cell.get<Text>("txt_now").set(LangConst("txt_hd_sclb7", offer["gold"]));
        cell.get<Text>("txt_daily").set(LangConst("txt_hd_sclb8", row["reward"]));
        // A total of 0 stands for a card without a fixed sum, which gets a line of its own with no
        // number.
        cell.get<Text>("txt_total")
            .set(row["totalReward"].num() == 0 ? LangConst("txt_hd_sclb10") : LangConst("txt_hd_sclb9", row["totalReward"]));
        showTimeLeft(cell.get("txt_time"), card);

        // One button serves three states. A card that does not run can be bought, so the button is
        // enabled; a running one can be claimed while intValue is not 1; after the claim the
        // button is disabled and the red dot hidden.
        const bool runs = VipManager::isCardRunning(card);
        const bool claimable = runs && VipManager::getCardData(card)["intValue"] != 1;
        const Button button = cell.get<Button>("btn_get");
        button.setTitle(runs ? LangConst("txt_hd_zrfl4") : LangConst("txt_hd_sclb4", offer["price"]));
        // The handler keeps the value of runs from the time of drawing, so the cell must be
        // redrawn when the card starts or ends.
        button.onClick([this, runs, card, offer] {
            if (runs) claim(card);
            else VipManager::sendRecharge(getGameRechargeByGoodId(card)["id"], offer["id"], recharge_zszs);
        });
        MyUtil::setButtonEnable(button, !runs || claimable);
        button.child("img_red").setVisible(claimable);
    }

    void showTimeLeft(Node label, int card) {
        // intValue2 is the end of the card in server seconds: an end at 1000 with the server at
        // 400 leaves 600.
        const double left = VipManager::getCardData(card)["intValue2"].num() - net().getServerTimeSecond();
        // Comes before the early return, so that a countdown left on this label by an earlier
        // drawing stops even if the card now has no time left.
        MyUtil::stopCountDown(label);
        label.setVisible(left > 0);
        if (left <= 0) return;
        auto line = [](double seconds) { return LangConst("recyledesc0") + AppUtil::formatTimer(seconds, AppUtil::kDaysInWords); };
        MyUtil::showCountDown(label, left, line, [this, card] {
            // The stored state is reset first, because both the red dot check and the redraw read
            // it.
            VipManager::setVipCardData(recharge_zszs, card, 0);
            RedNodeManager::checkVipRed();
            updateUI();
        });
    }

    void claim(int card) {
        // The data part captures only the card and does not touch the panel; the redraw, which
        // needs it, is handed over separately. The event makes the recharge hub choose its shown
        // tab again.
        auto store = [card] {
            VipManager::setVipCardData(recharge_zszs, card, 1);
            net().dispatchEvent(EVENT_RECHARGE_OPEN);
            RedNodeManager::checkVipRed();
        };
        ask(C_3007_IdMsg, {{"strValue", std::to_string(card)}}, {.store = store, .draw = [this] { updateUI(); }});
    }

    Com_listView cards_;
};
PAGE(Panel_hd_sclb_card);
