// The five pages of the welfare treasury.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/panels/operator/shop_pages.h"
#include "app/ui/draws/prize_wheel.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"
#include "engine/actions.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// What the pages below share, so that they differ only in layout, title and slogan.
OperatorOptions welfarePage(const char* layout, const char* title, const char* slogan) {
    return {.layout = layout, .title = title, .belongs = Belongs::ById, .header = Header::CountDown, .hasHelp = true, .slogan = slogan};
}

// Rewards that one button claims in their order. "para" is "amount that reaches it:diamonds needed:the reward in words".
class Panel_flps_czfl : public OperatorPage {
public:
    Panel_flps_czfl() : OperatorPage(welfarePage("UI_flps_czfl.csb", "充值返利", "累计充值解锁次数，投入钻石即得返利")) {}

private:
    void build() override {
        widget.get<Button>("btn_get").onClick([this] { claimCurrent(); });
    }

    EventPageRow currentRow() const {
        // The first unclaimed row, reached or not, which is what makes the claims go in order. It
        // is empty once all are claimed, and callers test for that.
        return rowsWhere([](const EventPageRow& row) { return row["status"] != Active_HasGet; })[1];
    }

    void draw() override {
        const double amount = lastRow()["counter"].num();
        Text number = widget.get<Text>("txt_num");
        number.set(amount);
        Layout::arrange(number.parent());

        const EventPageRow current = currentRow();
        const Value terms = paraOf(current);
        // The words are given as a function, so that their colour can follow the player's
        // diamonds. It captures copies and does not depend on the row after this draw.
        followWords(widget.get("txt_need"), [isLeft = bool(current), need = terms[2]] {
            return isLeft ? ActiveLangConst("txt_flps_4") + colored(need.num(), hasDiamonds(need)) : LangConst("txt_hd_gbfl_5");
        });
        widget.get<Text>("txt_reward").set(terms[3].str());
        // The reward and its backing go together when no row is left.
        for (const char* name : {"img_bg_zz", "img_txt_zz", "txt_reward"}) widget.get(name).setVisible(bool(current));

        // Speaks of the next row to reach, which may lie beyond the current one. With 500 needed
        // and an amount of 320 it says 180.
        const EventPageRow next = withStatus(Const::Active_NotGet)[1];
        showWords(widget.get("txt_recharge"), next ? LangConst("txt_hd_gbfl_3", paraOf(next)[1].num() - amount) : LangConst("txt_hd_gbfl_6"));

        const int claimable = static_cast<int>(withStatus(Active_CanGet).size());
        showWords(widget.get("txt_times"), LangConst("txt_hd_jqsf1") + colored(claimable, claimable > 0));
        // Enabled while any row is left, even an unreached one: the tap then explains itself in
        // claimCurrent(). The dot appears only when something can be claimed.
        MyUtil::setButtonEnable(widget.get("btn_get"), bool(current));
        RedNodeManager::showRed(widget.get("btn_get"), claimable > 0);
    }

    void claimCurrent() {
        // The claim is held until the flight has landed, so a second tap in the meantime does
        // nothing.
        if (isAsking()) return;
        if (!anyClaimable(rows())) return net().showErrTxt(LangConst("txt_hd_gbfl_7"));
        // "holds" keeps the page asking after the answer, and fly() has to end it.
        claim(currentRow(), {.dot = TabDot::RollsUp, .draw = [this] { fly(); }, .holds = true});
    }

    void fly() {
        constexpr double kSeconds = 0.2;
        Node reward = widget.get("img_action");
        // A clone flies and the original is hidden meanwhile, so the original never has to be
        // moved back. The clone joins the same parent and starts exactly where the original is.
        Node copy = reward.parent().add(reward.clone(), 1, "img_flying");
        reward.setVisible(false);
        // Runs after 0.2 seconds. The original must reappear and the hold must end here, or the
        // page would stay without its picture and deaf to taps. The new rows are asked for last,
        // so they do not redraw the page during the flight.
        auto land = [this, reward, copy] {
            copy.remove();
            reward.setVisible(true);
            endAsking();
            queryAfterClaim();
        };
        copy.run(act::sequence({act::moveTo(kSeconds, widget.get("Image_9").position()), act::call(land)}));
    }
};
PAGE(Panel_flps_czfl, .sample = sampleTab(106));

// Milestones of the event's score, which each row's "para" names.
class Panel_flps_jfsj : public OperatorPage {
public:
    Panel_flps_jfsj() : OperatorPage(welfarePage("UI_flps_jfsj.csb", "积分赏金", "积分达到目标即可领取奖励")) {}

private:
    void draw() override {
        widget.get<Text>("txt_score_name").set("当前积分：");
        // The score is read from the last row, before claimed rows are moved to the end for the
        // list.
        widget.get<Text>("txt_score").set(lastRow()["counter"].num());
        showRows("list", takenLast(rows()), [this](Node cell, const EventPageRow& row) {
            ClaimRow::Goal goal = goalOf(row);
            goal.title = ActiveLangConst("txt_flps_1", row["para"].num());
            ClaimRow(cell).show(goal);
        });
    }
};
PAGE(Panel_flps_jfsj, .sample = sampleTab(107));

class Panel_flps_sjsj : public ItemExchangePage {
public:
    Panel_flps_sjsj() : ItemExchangePage(welfarePage("UI_flps_jfsj.csb", "收集赏金", "收集活动道具，兑换丰厚奖励")) {}

private:
    // The layout is the one of the score page above, so its score picture is replaced here.
    void build() override { MyUtil::loadTextureToVirutalSize(widget.get("img_score"), "flps_img_17.png", true); }
};
PAGE(Panel_flps_sjsj, .daily = true, .sample = sampleTab(108));

class Panel_flps_zklb : public DiscountShopPage {
public:
    Panel_flps_zklb() : DiscountShopPage(welfarePage("UI_flps_zklb.csb", "折扣礼包", "限时折扣，售完即止"), "flps_czlb") {}
};
PAGE(Panel_flps_zklb, .daily = true, .sample = sampleTab(105));

// Row k holds the prize of slot k. Row 1 also has the score, the spins made, and in the third field of "para" the score of a spin.
class Panel_flps_flzp : public OperatorPage {
public:
    Panel_flps_flzp() : OperatorPage(welfarePage("UI_flps_flzp.csb", "福利转盘", "积分越多，抽奖次数越多")) {}

    // The wheel is put to rest however the page goes, by a close or by a disposal.
    void onClose(bool) override { wheel_.rest(); }

private:
    static constexpr int kSlots = 8;

    void build() override {
        // The wheel needs the node of the layout, so it can only be made here and not in the
        // constructor.
        wheel_ = PrizeWheel(widget.get("img_role"), kSlots);
        MyUtil::createCheckBox(widget.get<CheckBox>("check_ani"), "flpsFlzpPlay");
        widget.get<Button>("btn_start").onClick([this] { spin(); });
    }

    void draw() override {
        // A row's "slot" counts from 0 and the wheel's from 1: slot 0 is shown at place 1. A row
        // without a prize is passed over.
        for (const EventPageRow& slot : rows(1, kSlots).items())
            if (const Value prize = slot["rewards"][1])
                wheel_.showPrize(slot["slot"].i() + 1, {.id = prize["id"], .count = prize["count"]});
        const double score = row(1)["counter"].num();
        // Spins the score has paid for, less those made: 350 at 100 a spin gives 3, and with 1
        // made 2 are left.
        const int spins = Value(quotient(score, paraOf(row(1))[3].num())).i() - row(1)["count"].i();
        widget.get<Text>("txt_score").set(score);
        showWords(widget.get("txt_times"), LangConst("txt_hd_zzzp5") + colored(spins, spins >= 1));
    }

    void spin() {
        // A turning wheel refuses with a message of its own before any request is sent.
        if (wheel_.isTurning()) return net().showErrTxt(LangConst("txt_kfhd_kfzp2"));
        // The answer counts slots from 0, hence the 1 added. The claim stays held until turnTo()
        // either abandons the draw or sees the wheel stop.
        claim(row(1), {.then = Then::CountsUp, .draw = [this](const Value& answer) { turnTo(answer["intValue"].i() + 1); }, .holds = true});
    }

    void turnTo(int slot) {
        // An answer off the wheel, such as 8, which becomes 9, must not be turned to. The draw is
        // abandoned instead, as no turn would come to an end and release the hold.
        if (slot < 1 || slot > kSlots) return abandonDraw();
        // Redrawn before the turn, so the score and the spins left are up to date while the wheel
        // moves.
        redraw();
        wheel_.turnTo(slot, !widget.get<CheckBox>("check_ani").selected(), [this] { endAsking(); });
    }

    PrizeWheel wheel_;
};
PAGE(Panel_flps_flzp, .sample = sampleTab(104));

}  // namespace
