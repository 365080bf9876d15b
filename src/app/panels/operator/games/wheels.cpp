// Two wheels whose prizes are won one at a time. Row k holds the prize of slot k; the server draws, and the prize reaches the bag
// when the wheel has stopped.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/draws/prize_wheel.h"
#include "app/ui/draws/running_light.h"
#include "app/ui/widgets/looks.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// A slot shows one prize, the first item of its row.
MyUtil::ItemInfo prizeOf(const EventPageRow& row) { return {.id = row["rewards"][1]["id"], .count = row["rewards"][1]["count"]}; }
const char* colorOfCount(int count) { return metColor(count > 0); }

// "templateId" has the draws left, "tempStr" the activity points that earn them.
class Panel_qdhd_hyzp : public OperatorPage {
public:
    Panel_qdhd_hyzp() : OperatorPage({.layout = "UI_qdhd_hyzp.csb", .title = "活跃转盘"}) {}

    // The callback for the end of a roll holds this page, so the light must not run on once the
    // page is closed.
    void onClose(bool) override { light_.stop(); }

private:
    static constexpr int kSlots = 12;

    void build() override {
        light_.build(widget.get("panel_item"), kSlots);
        widget.get<Button>("btn_start").onClick([this] {
            // The server counts slots from 0 and this page from 1: an answer of 4 lights slot 5.
            // The claim is held open during the roll, and startRoll() ends it on both of its ways,
            // by endAsking() when the light stops or by abandonDraw() when it cannot start.
            auto show = [this](const Value& answer) { startRoll(answer["intValue"].i() + 1); };
            claimSlot(0, {.then = Then::Keeps, .count = 0, .draw = show, .holds = true});
        });
    }

    // Kept as a copy because startRoll() counts it down between two deliveries of content.
    void onContent() override { drawsLeft_ = content()["templateId"].i(); }

    void draw() override {
        showWords(widget.get("txt_times"), LangConst("txt_qdhd_hyzp1", colorOfCount(drawsLeft_), drawsLeft_));
        showWords(widget.get("txt_huoyue"), LangConst("txt_qdhd_hyzp2", content()["tempStr"].num()));
        bool allWon = true;
        // The first slot without a prize ends the loop. If even slot 1 has none, allWon stays true
        // and the button is disabled.
        for (int slot = 1; slot <= kSlots && prizeOf(row(slot)).id; ++slot) {
            const bool won = row(slot)["status"] == Active_HasGet;
            MyUtil::ItemInfo prize = prizeOf(row(slot));
            prize.is_bind = 1;
            MyUtil::setItemInfo(light_.slot(slot).get("icon_bg"), prize).setGray(won);
            allWon &= won;
        }
        // Draws that are left over are of no use once each prize shown has been won.
        const bool canDraw = !allWon && drawsLeft_ > 0;
        MyUtil::setButtonEnable(widget.get("btn_start"), canDraw);
        RedNodeManager::showRed(widget.get("btn_start"), canDraw);
        if (!canDraw) clearTabDot();
    }

    // Nothing is marked until the light has really started, so a missing row or a refused roll
    // leaves status and count as they were. The won row is marked at once but redrawn when the
    // light stops; greying it earlier would give the result away. The button is disabled meanwhile
    // to keep out a second draw.
    void startRoll(int slot) {
        auto stopped = [this] {
            endAsking();
            redraw();
        };
        if (!row(slot) || !light_.startRoll(slot, stopped)) return abandonDraw();
        row(slot).set("status", Active_HasGet);
        --drawsLeft_;
        MyUtil::setButtonEnable(widget.get("btn_start"), false);
    }

    RunningLight light_;
    int drawsLeft_ = 0;
};
PAGE(Panel_qdhd_hyzp, .sample = sampleTab(1));

// Each row is also one spin, which unlocks at the spending in its "para", "spending:resets allowed". A row that is used has the
// slot that it won, from 0, in its "timeStamp".
class Panel_qjcj_xfzp : public OperatorPage {
public:
    Panel_qjcj_xfzp() : OperatorPage({.layout = "UI_qjcj_xfzp.csb", .title = "消费转盘"}) {}

    void onClose(bool) override { wheel_.rest(); }

private:
    static constexpr int kSlots = 9;

    void build() override {
        wheel_ = PrizeWheel(widget.get("img_role"), kSlots);
        MyUtil::createCheckBox(widget.get<CheckBox>("check_ani"), "qjcj_xfzp");
        widget.get<Button>("btn_start").onClick([this] { spin(); });
    }

    int spinsAvailable() const { return static_cast<int>(withStatus(Active_CanGet).size()); }
    // The first row not yet used, which may still be locked. spin() therefore checks
    // spinsAvailable() first, and endRoll() uses the empty result to see that no row is left.
    EventPageRow nextSpin() const {
        return rowsWhere([](const EventPageRow& row) { return row["status"] != Active_HasGet; })[1];
    }

    void draw() override {
        for (int slot = 1; slot <= kSlots && prizeOf(row(slot)).id; ++slot) wheel_.showPrize(slot, prizeOf(row(slot)));
        // A stored 0 means slot 1, hence the added one.
        for (const EventPageRow& used : withStatus(Active_HasGet).items()) wheel_.markDrawn(used["timeStamp"].i() + 1);
        // The last row speaks for the whole wheel: with "3000:2" in "para" and 1 in "spare2", one
        // reset is left.
        const int resetsLeft = paraOf(lastRow())[2].i() - lastRow()["spare2"].i();
        widget.get<Text>("txt_reset_itmes").set(ActiveLangConst("txt_qjcj_4", resetsLeft));

        const EventPageRow locked = withStatus(Const::Active_NotGet)[1];
        // With "500:2" and a counter of 320, 180 is still missing. When no row is locked this
        // number means nothing, and the line below shows another text instead.
        const double missing = paraOf(locked)[1].num() - lastRow()["counter"].num();
        showWords(widget.get("txt_spend"), locked ? ActiveLangConst("txt_qjcj_3", missing) : LangConst("txt_hd_gbfl_9"));
        drawSpins();
    }

    void drawSpins() {
        const int spins = spinsAvailable();
        showWords(widget.get("txt_times"), LangConst("txt_kfhd_kfzp1", colorOfCount(spins), spins));
        MyUtil::setButtonEnable(widget.get("btn_start"), spins > 0);
        RedNodeManager::showRed(widget.get("btn_start"), spins > 0, {-8, -8});
    }

    void spin() {
        if (spinsAvailable() == 0) return net().showErrTxt(LangConst("txt_hd_gbfl_7"));
        if (wheel_.isTurning()) return net().showErrTxt(LangConst("txt_kfhd_kfzp2"));
        // The row that pays for the spin and the slot that is won are different things. If 2 was
        // sent and 5 comes back, row 3 is used up and slot 6 is won. The slot is stored as the
        // server counts it, from 0, because draw() adds the one.
        auto useUp = [this](const Value& answer, const Value& sent) {
            const EventPageRow ticket = row(sent["intValue"].i() + 1);
            if (!ticket) return;
            ticket.set("status", Active_HasGet);
            ticket.set("timeStamp", answer["intValue"].i());
        };
        auto show = [this](const Value& answer) { turnTo(answer["intValue"].i() + 1); };
        claim(nextSpin(), {.then = Then::Keeps, .dot = TabDot::RollsUp, .store = useUp, .draw = show, .holds = true});
    }

    void turnTo(int slot) {
        if (slot < 1 || slot > kSlots) return abandonDraw();
        // Just the number of spins is redrawn. A full draw() would mark the slots of all used
        // rows, and so show the result while the wheel still turns.
        drawSpins();
        wheel_.turnTo(slot, !widget.get<CheckBox>("check_ani").selected(), [this, slot] { endRoll(slot); });
    }

    void endRoll(int slot) {
        wheel_.markDrawn(slot);
        endAsking();
        // With the last row used up, the page asks the server for its new state; until then the
        // local marks are enough.
        if (!nextSpin()) queryAfterClaim();
    }

    PrizeWheel wheel_;
};
PAGE(Panel_qjcj_xfzp, .sample = sampleTab(65));

}  // namespace
