// The mystery gift: an offer that the server makes to one player for a short time.
#include "app/const/system_ids.h"
#include "app/manager/config/recharge.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/window.h"

using namespace Const;

class Panel_hd_smlb : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hdl_smlb.csb");
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChange(event["msg"]); });
        return widget;
    }

    void onOpen(const Value&) override { updateUI(); }

private:
    void handleAttrChange(const Value& changed) {
        if (!changed.has(attr_smlb_time) && !changed.has(attr_smlb_id)) return;
        endAsking();                               // the new state is all the answer that a claim gets
        updateUI();
    }

    void updateUI() {
        const Value offer = GameConfigManager::getGameSmlbActive(net().getPlayerValue(attr_smlb_id));
        const double end = playerValue(attr_smlb_time);
        const bool bought = end == 0;
        showPrizes(widget.get("list_reward"), rewardsOf(offer));
        auto takeGift = [this] { ask(C_3064_NULL, {}); };
        PaidOffer(widget).show({.goodId = offer["goodsId"],
                                .status = bought ? Active_CanGet : Active_NotGet,
                                .claim = takeGift,
                                .claimTitle = LangConst("txt_qdhd_hyzp4"),
                                .soldOnce = true});    // only the new time tells of a payment, and it may go with the line

        const Text time = widget.get<Text>("txt_time");
        MyUtil::stopCountDown(time);
        if (bought) {
            time.set(ActiveLangConst("txt_smlb_1"));
            return;
        }
        auto expire = [this] {
            FunManager::sysClose(SystemId::kMysteryPack);
            close();
        };
        MyUtil::showCountDown(time, end - net().getServerTimeSecond(),
                              EventLines::labelled(LangConst("recyledesc0"), AppUtil::kTotalMinutes), expire);
    }

    // A bare number means diamonds.
    static Value rewardsOf(const Value& offer) {
        const List rewards;
        for (const Value& reward : offer["rewardPar"].items()) rewards.push(reward.isList() ? reward : List{"I3100003", reward});
        return rewards;
    }
};
PANEL(Panel_hd_smlb, .sampleCommand = "gmmystery;2");
