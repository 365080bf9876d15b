// Fuses three copies of a card into its next grade. The server decides whether that succeeds.
#include <tuple>

#include "app/manager/config/heros.h"
#include "app/manager/config/treasures.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/panels/cards/card_grid.h"
#include "app/ui/window.h"

using namespace Cards;
using namespace GameConfigManager;

namespace {

// Lets the player choose one card record, by tapping it or through putIn, and asks the server for
// the card one grade higher. The choice changes in choose alone, which redraws the copies, the
// result and the marks of the grid together. The grade limit narrows what putIn picks, while the
// grid lists whatever canBeFused accepts.
constexpr int kCopies = RedNodeManager::kCopiesOfAFusion;
using RedNodeManager::canBeFused;

Value nextCard(const Value& card) {
    // The next grade is the row with the same place and a level one higher: level 2 at place 7
    // leads to level 3 at place 7. The top grade has no such row and gives an empty value.
    for (const auto& [id, other] : getAllCard().fields())
        if (other["place"] == card["place"] && other["lv"] == card["lv"].i() + 1) return other;
    return {};
}

auto preference(const Value& record) {
    const Value card = cardOf(record);
    // Tuples compare from left to right, so five copies of rank 1 come before three copies of rank
    // 2. Rank, level and id matter only on equal counts, and the id is compared as text.
    return std::tuple(record["count"].i(), card["rank"].i(), card["lv"].i(), card["id"].str());
}

void tellOutcome(const Value& answer, const Value& made) {
    if (answer["intValue"] == 1) {
        LayerManager::open("Panel_prompt_item", {{"list", List{Record{{"strValue", made}, {"intValue", 1}}}}});
    } else {
        // The returned value stands in the row of the card that was to be made, not in that of the
        // card used up.
        const double returned = getGameCompositeById(made)["failreturn"].num();
        PromptManager::showPrompt(formatText("融合失败，获得%d卡灵值", {returned}), {}, {}, {{"buttonNum", 1}});
    }
}

}  // namespace

class Panel_shenka_fusion : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenka_ronghe.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/shenka_bg2.jpg", true);
        auto isTheChosen = [this](const Value& record) { return record["id"] == chosen_["id"]; };
        auto toggleChoice = [this](const Value& record) { choose(record == chosen_ ? Value() : record); };
        grid_.init(widget, {.lists = canBeFused, .isChosen = isTheChosen, .tapped = toggleChoice});
        limit_ = dropDown(widget.get("img_limit"), {.choices = gradeLimits(), .chosen = kLowestLimit, .picked = [this] { showLimitDots(); }});
        widget.get("btn_put").onClick([this] { putIn(); });
        widget.get("btn_fuse").onClick([this] { fuse(); });
        bindHelp(widget.get("btn_help"), LangConst["tips_hunka4"]);
        followSpirit(widget.get("txt_exp"));
        followCards(widget, [this] { showLimitDots(); });
        showLimitDots();
        choose({});
        return widget;
    }

private:
    void choose(const Value& record) {
        chosen_ = record;
        auto takeBack = [this] { choose({}); };
        // Two copies show two slots and hide the third, five copies show all three, and an empty
        // record has a count of 0 and hides them all.
        for (int copy = 1; copy <= kCopies; ++copy)
            showRecord(widget.get("node_item_" + std::to_string(copy)), {{"id", record["id"]}}, takeBack)
                .setVisible(copy <= record["count"].i());
        showRecord(widget.get("node_result"), {{"id", record ? nextCard(cardOf(record))["id"] : Value()}}).setVisible(bool(record));
        grid_.refresh();
    }

    // They point at a card that could be fused, but that the chosen limit leaves out.
    void showLimitDots() const {
        const auto card = RedNodeManager::checkCardComPose();
        // If the card that can be fused has quality 3 and the limit is 2, the button and the
        // choice 3 get a dot. Once the limit is 3, both dots go.
        const bool isLeftOut = card && card.quality > limit_.chosen().i();
        std::vector<DropDown::Choice> limits = gradeLimits();
        for (DropDown::Choice& limit : limits) limit.redDot = isLeftOut && limit.value == card.quality;
        limit_.setChoices(std::move(limits));
        RedNodeManager::showRed(widget.get("btn_limit"), isLeftOut);
    }

    void putIn() {
        auto qualifies = [this](const Value& card) { return canBeFused(card) && card["lv"].i() <= limit_.chosen().i(); };
        Value best;
        // The strict comparison keeps the earlier record when two are equal.
        for (const Value& record : records(qualifies).items())
            if (record["count"].i() >= kCopies && (!best || preference(record) > preference(best))) best = record;
        if (best) choose(best);
        else net().showError("e_hunka14");
    }

    void fuse() {
        if (!chosen_) return net().showError("e_hunka11");
        if (chosen_["count"].i() < kCopies) return net().showError("e_hunka12");
        auto drawAnswer = [this](const Value& answer, const Value& sent) {
            choose({});
            // The id comes from what was sent, because the choice has just been cleared and could
            // have changed while the answer was on its way.
            tellOutcome(answer, sent["realId"]);
            showLimitDots();
        };
        ask(C_325_EqupCompose, {{"realId", nextCard(cardOf(chosen_))["id"]}, {"count", 1}, {"isBinded", 1}},
            {.store = [] {},                        // no other composer is to take the answer for its own
             .draw = drawAnswer});
    }

    Value chosen_;
    CardGrid grid_;
    DropDown limit_;
};
PANEL(Panel_shenka_fusion);
