// The pages that tie rewards to recharging.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/answers.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/items/item_face.h"
#include "app/ui/sales/recharge_double.h"
#include "app/ui/window.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

// The next recharge counts double, once that is activated.
class Panel_tyhd_czfb : public ActivityPage {
public:
    Panel_tyhd_czfb() : ActivityPage({.layout = "UI_qdhd_czfb.csb"}) {}

private:
    void draw() override {
        // The activation is the first sub row; its id is copied into both functions, which are
        // kept beyond this call.
        Value id = subRows()[1]["id"];
        // The status is passed as a function, so it is read when asked for and not fixed at the
        // time of drawing.
        showRechargeDouble(widget, [this, id] { return statusOf(id) == Active_HasGet; }, [this, id] { claim(id); });
    }
};
PAGE(Panel_tyhd_czfb);

// Two gifts for today's recharge.
class Panel_tyhd_czfl : public ActivityPage {
public:
    Panel_tyhd_czfl() : ActivityPage({.layout = "UI_qdhd_czdl_old.csb"}) {}

private:
    static constexpr int kGifts = 2;

    void build() override {
        // A recharge made while the page is shown can make a gift claimable, so a change of
        // today's amount asks the server again.
        onWhileShown(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_todayrecharge_gold}, [this] { query(); }));
    }

    void draw() override {
        for (int number = 1; number <= kGifts; ++number) showGift(std::to_string(number), subRows()[number]);
    }

    void showGift(const std::string& number, const Value& gift) {
        // Set both ways, so a box hidden for want of a gift returns once its row is there.
        Node box = widget.get("lay_gift_" + number).setVisible(bool(gift));
        if (!gift) return;
        Value need = gift["completeConditionPar"][1];
        // A gift without a required amount gets the general heading. The text must be set before
        // the line is arranged, since its width counts.
        box.get<Text>("txt_heading").set(need ? formatText("今日充值%s钻石", {need}) : "充值好礼");
        Layout::arrange(box.get("lay_heading"));
        Com_listView(box.get("item_" + number), gift["rewardPar"], {.fadeIn = false}, [](Node cell, const Value& reward) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = reward[1], .count = reward[2]});
            showItemName(cell.get("txt_name"), reward[1]);
        });

        int status = statusOf(gift["id"]);
        Button button = box.get<Button>("btn_buy_" + number);
        // The status decides what the button does: a claimable gift is claimed, a claimed one only
        // changes its title, and one not yet reached leads to the recharge panel.
        if (status == Active_CanGet) button.setTitle(LangConst("txt_qdhd_hyzp4")).onClick([this, gift] { claim(gift["id"]); });
        else if (status == Active_HasGet) button.setTitle(LangConst("txt_qdhd_hyzp5"));
        else button.setTitle(LangConst("txt_qdhd_hyzp3")).onClick([] { MyUtil::showRechargePanel(); });
        // A handler bound by an earlier draw may still be there after the claim, so the button is
        // disabled as well.
        MyUtil::setButtonEnable(button, status != Active_HasGet);
        RedNodeManager::showRed(button, status == Active_CanGet);
    }
};
PAGE(Panel_tyhd_czfl);
