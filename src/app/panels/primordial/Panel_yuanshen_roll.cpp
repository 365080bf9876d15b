// The primordial spirit's wheel: six prizes, each won once, and every draw dearer than the last.
#include <algorithm>
#include <utility>

#include "app/manager/config/yuanshen.h"
#include "app/ui/answers.h"
#include "app/ui/draws/prize_wheel.h"
#include "app/ui/window.h"
#include "app/util.h"

class Panel_yuanshen_roll : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuanshen_roll.csb");
        wheel_ = PrizeWheel(widget.get("img_role"), kPrizes);
        skip_ = widget.get<CheckBox>("check_ani");
        MyUtil::createCheckBox(skip_, "YSZhuanPanPlay");
        MyUtil::bindText2CheckBox(skip_);
        MyUtil::setButtonEnable(widget.get("btn_start").onClick([this] { draw(); }), false);  // until its price is told
        on(S_2105_YuanShenBox, ifTold([this](const Value& box) { receiveBox(box); }));
        return widget;
    }

    void onOpen(const Value&) override { askForBox(); }

private:
    static constexpr int kPrizes = 6;

    void askForBox() { ask(C_2105_NULL, {}); }

    // A turn ends on the box in which it began.
    void receiveBox(const Value& box) {
        // One box is kept at a time: a later one that comes in the same turn replaces it, and
        // finish() shows whatever is there.
        if (wheel_.isTurning()) nextBox_ = box;
        else showBox(box);
    }

    void showBox(const Value& box) {
        count_ = box["count"].i();
        // A list longer than the wheel is cut to six. A shorter one lowers prizes_, and turn()
        // then refuses places that were not filled.
        prizes_ = std::min(static_cast<int>(box["list"].size()), kPrizes);
        for (int place = 1; place <= prizes_; ++place) {
            Value prize = box["list"][place];
            wheel_.showPrize(place, {.id = prize["strValue"], .count = prize["intValue"]});
            if (prize["intValue2"] == 1) wheel_.markDrawn(place);
        }
        showPrice();
    }

    void showPrice() const {
        // count_ names the draw to come, so after the sixth it is 7 and there is no entry: the
        // text says that the draws are used up and the button stays off. Otherwise the second part
        // of the entry is the price: "1,50" costs 50钻石, and 0 is shown as 免费.
        Value entry = count_ <= kPrizes ? GameConfigManager::getYuanShenConstByKey("boxprice")[count_] : Value();
        double price = util::splitList(entry, ",")[2].num();
        std::string cost = price > 0 ? numberText(price) + "钻石" : "免费";
        widget.get<UIRichText>("txt_price").setString(entry ? "本次抽奖消耗：" + cost : "抽奖次数已用完");
        widget.get<Text>("txt_cost").set(entry ? cost : "");
        MyUtil::setButtonEnable(widget.get("btn_start"), bool(entry));
    }

    void draw() {
        if (wheel_.isTurning()) return net().showErrTxt("转盘停后再次抽奖！");
        // The asking is held beyond the answer, so that it lasts as long as the turn. Every way
        // out of turn() must therefore reach finish(), which ends it.
        ask(C_2106_NULL, {}, {.store = [this] { ++count_; }, .draw = [this](const Value& answer) { turn(answer); }, .holds = true});
    }

    void turn(const Value& answer) {
        if (!answer) return finish();
        // The answer counts places from 0 and the wheel from 1: 0 is place 1 and 5 is place 6.
        int place = answer["intValue"].i() + 1;
        if (place < 1 || place > prizes_) return finish();
        wheel_.turnTo(place, !skip_.selected(), [this, place] {
            wheel_.markDrawn(place);
            finish();
        });
    }

    void finish() {
        // Taking the box also empties nextBox_, so it can't be shown again after the next turn. A
        // box brings its own count; without one the price follows from the count_ that draw() has
        // raised.
        if (const Value box = std::exchange(nextBox_, {})) showBox(box);
        else showPrice();
        endAsking();
    }

    PrizeWheel wheel_;
    CheckBox skip_;
    Value nextBox_;                                // came during the turn
    int prizes_ = 0;
    int count_ = 1;                                // the ordinal of the next draw
};
PANEL(Panel_yuanshen_roll);
