// The super-value offers one after another, in the order of their rows.
#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/window.h"

using namespace Const;

class Panel_czth_old : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_czth.csb");
        widget.get("btn_buy").onClick([this] { buy(); });
        return widget;
    }

    void onOpen(const Value&) override {
        constexpr int kShine = 470101;
        MyUtil::showBinEffect(kShine, widget.get("img_header"));
        // The offers are chosen from the server's list of statuses, so none is shown until the
        // reply arrives, and a result other than 0 shows none.
        ActiveManager::sendMsg(Activity_Czth, whileOpen([this](const Value& reply, int result) {
            if (result == 0) showFirstUnbought(reply["list"]);
        }));
    }

private:
    void showFirstUnbought(const Value& entries) {
        // Indexes are taken to run from 0 without gaps: three entries make 2 the last. buy()
        // relies on this to know when no offer follows.
        lastIndex_ = static_cast<int>(entries.size()) - 1;
        Value first, last;
        for (const Value& entry : entries.items()) {
            // An entry without an id, or whose id has no row, is passed over.
            Value row = entry["id"] ? GameConfigManager::getOpenSvrSubActive(Activity_Czth, entry["id"]) : Value();
            if (!row) continue;
            last = row;
            // The lowest index among the unbought wins, whatever the order of the reply. With 0
            // bought and 2 and 1 open, row 1 is chosen.
            if (entry["status"].i() < Active_HasGet && (!first || row["index"].i() < first["index"].i())) first = row;
        }
        // When everything is bought, the last row of the reply is shown as owned. Without a single
        // row the window stays as it was.
        if (last) showOffer(first ? first : last, !first);
    }

    void showOffer(const Value& row, bool bought) {
        constexpr int kUpperItems = 3, kLowerItems = 4;
        // Kept for buy(), which orders whatever offer is on show.
        offer_ = row;
        widget.get("lay_buy").setVisible(!bought);
        widget.get("img_get").setVisible(bought);
        CostLine(widget.get("txt_cost")).showPrice({row["completeConditionPar"][2]});
        showWordedArt(widget.get("img_header"), row["headerImgId"].str() + ".png", row["desc"].str(), "header");
        showWordedArt(widget.get("img_side"), row["titleImgId"].str() + ".png", "超值特惠", "button.danger");
        showFigure(row["index"].i());

        Value upper = List{}, lower = List{};
        // The first three rewards fill the upper list and the rest go below: five rewards split
        // into 3 and 2.
        for (const Value& reward : row["rewardPar"].items()) (upper.size() < kUpperItems ? upper : lower).push(reward);
        showPrizeLines(widget.get("list_upper"), upper, kUpperItems);
        showPrizeLines(widget.get("list_lower"), lower, kLowerItems);
    }

    void showFigure(int index) {
        constexpr int kCostume = 150015, kParalysis = 453001, kAttackSpeed = 453006;
        Node stage = widget.get("node_effect");
        // The previous offer may have left either a costume figure or an effect, so both are
        // cleared before the new one appears.
        figure_.remove();
        MyUtil::removeBinEffectFrom(stage);
        // Index 0 shows the costume, 1 and 2 an effect, and higher ones leave the stage empty.
        if (index == 0) figure_ = MyUtil::showBinCloth(stage, kCostume, {.scale = 1.5f});
        else if (index <= 2) MyUtil::showBinEffect(index == 1 ? kParalysis : kAttackSpeed, stage);
    }

    void buy() {
        int index = offer_["index"].i();
        // Worked out before the request, so both callbacks agree on what follows. With lastIndex_
        // 2, buying index 1 leads to row 2, while buying index 2 gives an empty value.
        Value next = index == lastIndex_ ? Value() : GameConfigManager::getOpenSvrSubActiveByIndex(Activity_Czth, index + 1);
        auto storeAnswer = [next] {
            // Nothing follows the last offer, so the activity is hidden. This callback captures
            // just the row and does not touch the panel.
            if (!next) ActiveManager::showActive(Activity_Czth, false);
        };
        // Afterwards the window moves on to the next offer, or keeps the last one and marks it as
        // bought.
        ask(C_1671_Str2Msg, {{"strValue", Activity_Czth}, {"strValue2", offer_["id"]}},
            {.store = storeAnswer, .draw = [this, next] { showOffer(next ? next : offer_, !next); }});
    }

    Value offer_;
    Node figure_;
    int lastIndex_ = 0;
};
PANEL(Panel_czth_old);
