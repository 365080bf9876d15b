// The gift for a player who has come back, and the rewards for who called them. Both pages have a state of their own beside the
// content, which they ask for after it.
#include "app/manager/config/events.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/answers.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

namespace {

// Both pages keep the server's state in members and draw from it. The handlers registered in
// build() take in the answer and redraw; a claim or an entered name changes the same members in
// its store callback, so redraw() shows the result with no new request from the page. For the
// first page the state is two flags, for the second it is the whole message, whose entries are
// paired by position with a config table. The item strings of both tables are split at the colons
// here.
Value rewardsOf(const Value& tableRow) { return util::splitList(tableRow["itemId"], ":"); }

class Panel_lyhg_hgfl : public OperatorPage {
public:
    Panel_lyhg_hgfl() : OperatorPage({.layout = "UI_lyhg_hgfl.csb", .title = "回归福利"}) {}

private:
    void build() override {
        onWhileShown(S_2271_Int2IdMsg, ifGranted([this](const Value& state) {
            // The number is nonzero once the gift has been taken, so the flag means done, not
            // waiting.
            hasGift_ = state["intValue"].i() != 0;
            hasInviter_ = state["intValue2"].i() != 0;
            // This class shows the layer nowhere else, and the flags hold real values only from
            // here on.
            widget.get("lay_welfare").setVisible(true);
            redraw();
        }));
        widget.get<Button>("btn_ok").onClick([this] {
            const std::string inviter = widget.get<EditBox>("input_bg").text();
            // Setting the flag in store is what lets redraw() lock the button and the input.
            ask(C_2272_IdMsg, {{"strValue", inviter}}, {.store = [this] { hasInviter_ = true; }, .draw = [this] { redraw(); }});
        });
    }

    void onContent() override { net().sendPbMsg(C_2271_NULL); }

    void draw() override {
        constexpr int kTips = 4;
        constexpr char kReturningPlayer[] = "0";
        showWords(widget.get("txt_tips"), descPart(kTips).str());
        showPrizes(widget.get("list_reward"), rewardsOf(GameConfigManager::getGameHuiGuiCfg(kReturningPlayer)));

        auto claimGift = [this] { ask(C_2275_NULL, {}, {.store = [this] { hasGift_ = true; }, .draw = [this] { redraw(); }}); };
        ClaimRow(widget.get("lay_gift")).show({.status = ClaimRow::statusOf(true, hasGift_), .claim = claimGift, .redDot = false});

        Button confirm = widget.get<Button>("btn_ok");
        confirm.setTitle(hasInviter_ ? ActiveLangConst("txt_yssz_3") : ActiveLangConst("txt_yssz_2"));
        MyUtil::setButtonEnable(confirm, !hasInviter_);
        // The input is locked along with the button, so a name already accepted can't be edited on
        // the page.
        widget.get("input_bg").setTouchable(!hasInviter_);
    }

    bool hasGift_ = false;
    bool hasInviter_ = false;
};
PAGE(Panel_lyhg_hgfl, .sample = sampleTab(77));

class Panel_lyhg_zhfl : public OperatorPage {
public:
    Panel_lyhg_zhfl() : OperatorPage({.layout = "UI_lyhg_zhfl.csb", .title = "召回福利"}) {}

private:
    static constexpr int kClaimed = 1;

    void build() override {
        onWhileShown(S_2273_ZhihuiResp, ifTold([this](const Value& state) {
            state_ = state;
            redraw();
        }));
        widget.get("txt_tips").onClick([] { MyUtil::copyText(net().getPlayerData()["name"].str()); });
    }

    void onContent() override { net().sendPbMsg(C_2273_NULL); }

    // The server's entries stand in the order of the table's steps.
    void draw() override {
        // The shorter list decides, so neither is read past its end: 3 entries against 5 steps
        // give 3 rows, and no entries give none.
        const size_t steps = std::min(state_["list"].size(), GameConfigManager::getGameZhaoHuiFuLi().size());
        showRows("list", steps, [this](Node cell, const Value&, int position) {
            drawStep(cell, GameConfigManager::getGameZhaoHuiFuLi(position), state_["list"][position]);
        });
    }

    // The button is never grey: the server says what is missing.
    void drawStep(Node cell, const Value& step, const Value& entry) {
        const int need = step["count"].i();
        // Capped at the goal, so 5 recalled of 3 needed reads 3/3. The comparison that colours the
        // text still holds, since the capped number then equals the goal.
        const int recalled = std::min(state_["count"].i(), need);
        auto send = [this, step, entry] {
            // redraw() reads the entry out of state_ again, so the mark has to land in that same
            // data. Marking a copy() would leave the row looking unclaimed.
            auto mark = [entry] { entry.set("intValue", kClaimed); };
            ask(C_2274_IntIdMsg, {{"intValue", step["index"]}}, {.store = mark, .draw = [this] { redraw(); }});
        };
        ClaimRow(cell).show({.status = ClaimRow::statusOf(true, entry["intValue"] == kClaimed),
                             .title = ActiveLangConst("txt_lyhd_1") + colored(formatText("%d/%d", {recalled, need}), recalled >= need),
                             .rewards = rewardsOf(step),
                             .claim = send,
                             .redDot = false});
    }

    Value state_;
};
PAGE(Panel_lyhg_zhfl, .sample = sampleTab(76));

}  // namespace
