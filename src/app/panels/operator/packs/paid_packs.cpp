// One pack for real money, which is claimed after the payment: a pet's skin, or a title.
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/sales/paid_offer.h"

namespace {

// Shows the first row alone as the pack. A successful recharge makes the page ask again, and the
// new status then reaches PaidOffer through draw(). Subclasses add what is special about the
// showpiece, the pack's first reward.
class PaidPackPage : public OperatorPage {
public:
    PaidPackPage(std::string layout, std::string title)
        : OperatorPage({.layout = std::move(layout), .title = std::move(title), .asksAgainOn = {.recharge = true}}) {}

private:
    virtual void drawPack(const Value& pack) = 0;

    void draw() override {
        const Value pack = row(1);
        const Value showpiece = pack["rewards"][1]["id"];
        widget.get<Text>("txt_name").set(ItemConst::getItemName(showpiece));
        drawPack(pack);
        // The empty braces give the plain OperatorClaim, so the row is marked but the tab's dot
        // stays, unlike with claim()'s default argument.
        PaidOffer(widget).show(
            {.goodId = pack["para"], .status = pack["status"], .claim = [this, pack] { claim(pack, {}); }, .soldUntil = endTime()});
    }
};

class Panel_cwsz_zcsz : public PaidPackPage {
public:
    Panel_cwsz_zcsz() : PaidPackPage("UI_xbhd_zcsz.csb", "宠物时装") {}

private:
    void drawPack(const Value& pack) override {
        const Value rewards = pack["rewards"];
        for (int number : {1, 2}) {
            // A pack with one reward leaves the second empty, and its slot is hidden.
            const Value reward = rewards[number];
            Node slot = widget.get("item_" + std::to_string(number)).setVisible(bool(reward));
            if (reward) showReward(slot, reward);
        }
        // The skin's id comes from the first reward's item settings. Without an id or a matching
        // skin, no figure is shown.
        const Value skinId = GameConfigManager::getItemInfo(rewards[1]["id"])["useMPPar"][1][1];
        const Value skin = skinId ? GameConfigManager::getHuanchong(skinId.i(), 1) : Value();
        if (skin) MyUtil::showBinCloth(widget.get("node_effect"), skin["bigResId"], {.offX = -40});
    }
};
PAGE(Panel_cwsz_zcsz, .sample = sampleTab(57));

class Panel_cydg_chzg : public PaidPackPage {
public:
    Panel_cydg_chzg() : PaidPackPage("UI_cydg_chzg.csb", "称号直购") {}

private:
    void drawPack(const Value& pack) override {
        showPrizes(widget.get("list_reward"), pack["rewards"]);
        // Here "conditoDesc" is read as an effect's number, and 0 shows none.
        if (const int effect = pack["conditoDesc"].i()) MyUtil::showBinEffect(effect, widget.get("tips_title"));
    }
};
PAGE(Panel_cydg_chzg, .sample = sampleTab(56));

}  // namespace
