// The artefact wheel: in one cycle each of its eight prizes can be drawn once, at a rising price.
#include "app/const/privileges.h"
#include "app/manager/config/artefacts.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/draws/prize_wheel.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// isRunning_ is read once in init() and can only go from true to false. nextDraw_ is unknown until
// the cycle arrives, then runs from 1 to 8, and 9 means that all the prizes are drawn.
class Panel_shenqi_zhuanpan : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenqi_zhuanpan.csb");
        isRunning_ = playerValue(Const::attr_shenqi_state) == 1;
        wheel_ = PrizeWheel(widget.get("img_role"), kPrizes);
        cost_ = widget.get<Text>("txt_cost");
        skip_ = widget.get<CheckBox>("check_ani");
        MyUtil::createCheckBox(skip_, "SQZhuanPanPlay");
        skip_.setVisible(isRunning_);
        widget.get("btn_start").onClick([this] { draw(); });
        widget.get("btn_end").setVisible(isRunning_).onClick([this] { askToEnd(); });
        widget.get("txt_tips").setVisible(!isRunning_).onClick([this] { goFillTheValue(); });
        return widget;
    }

    void onOpen(const Value&) override {
        Value prizes = List{};
        for (int index = 1; index <= kPrizes; ++index) prizes.push(getGameShengShouZhuanPanByIndex(index));
        // Prizes take their places by sorted position, while placeOf() returns the order value
        // itself. The two agree only if the eight orders are exactly 1 to 8; a gap or a duplicate
        // would mark the wrong prize.
        prizes.sort([](const Value& a, const Value& b) { return a["order"].i() < b["order"].i(); });
        for (int place = 1; const Value& prize : prizes.items())
            wheel_.showPrize(place++, {.id = prize["item"][1], .count = prize["item"][2], .is_bind = 1});

        if (!isRunning_) {
            cost_.set("神器值不足").setColor(Const::COLOR_RED);
            return;
        }
        // The handler is in place before the request goes out, so the answer cannot be missed.
        on(S_3032_YuanShenBox, ifGranted([this](const Value& cycle) { showCycle(cycle); }));
        askForCycle();
    }

    // Leaving after the eighth draw ends the cycle; with prizes left, nothing is sent. Disposal
    // does not count as leaving.
    void onClose(bool byDispose) override {
        if (!byDispose && nextDraw_ > kPrizes) endCycle();
    }

private:
    static constexpr int kPrizes = 8, kUnknown = 0;

    static int placeOf(const Value& prize) { return getGameShengShouZhuanPanByIndex(prize)["order"].i(); }

    void askForCycle() {
        nextDraw_ = kUnknown;
        net().sendPbMsg(C_3032_NULl);
    }

    void showCycle(const Value& cycle) {
        // Three draws done make the coming one number 4.
        nextDraw_ = cycle["count"].i() + 1;
        for (const Value& entry : cycle["list"].items())
            if (entry["intValue2"] == 1) wheel_.markDrawn(placeOf(entry["intValue"]));
        showCost();
    }

    void showCost() {
        // Stays empty if the table has no pair for this draw, and the text is then hidden.
        Value price;
        for (const Value& pair : getGameShengShouConstByValue("shengshou_cjjg").items())
            if (pair[1] == nextDraw_) price = pair[2];
        cost_.set(price == 0 ? "免费" : formatText("%d钻石", {price.num()})).setVisible(bool(price));
        tintWhile(cost_, [price] { return hasDiamonds(price); });
    }

    void draw() {
        if (!isRunning_) net().showErrTxt("神器值满才能免费抽取神器材料");
        else if (wheel_.isTurning()) net().showErrTxt("转盘停后再次抽奖！");
        else if (nextDraw_ == kUnknown) askForCycle();             // and with it for the price
        else if (nextDraw_ > kPrizes) net().showErrTxt("已抽取全部奖励");
        else ask(C_3033_NULl, {}, {.draw = [this](const Value& answer) { turnTo(placeOf(answer["intValue"])); }, .holds = true});
    }

    void turnTo(int place) {
        // Counted when the answer comes, not when the wheel stops: if the window closes during the
        // eighth turn, onClose() already sees 9 and ends the cycle. The mark and the next price
        // wait for the stop, so they do not give the prize away.
        ++nextDraw_;
        wheel_.turnTo(place, !skip_.selected(), [this, place] {
            wheel_.markDrawn(place);
            // Releases the request that draw() keeps held while the wheel turns.
            endAsking();
            showCost();
        });
    }

    void askToEnd() {
        PromptManager::showPrompt("确定要结束转盘吗？", whileOpen([this] {
            endCycle();
            close();
        }));
    }

    void endCycle() {
        // The flag is cleared as it is tested, so when askToEnd() ends the cycle and then closes
        // the window, onClose() cannot send the end a second time.
        if (std::exchange(isRunning_, false)) net().sendPbMsg(C_3031_IntIdMsg, {{"intValue", 0}});
    }

    // The value is filled by recycling, which takes a VIP level here.
    void goFillTheValue() {
        using namespace Privilege;
        if (net().checkVipLevel(kByLevel, kRecyclingLevel)) {
            LayerManager::open("Panel_bag_recycle");
            return close();
        }
        // The name is copied because another window keeps these callbacks, and they must work
        // without this panel.
        auto leave = [window = name] { LayerManager::close(window); };
        auto buy = [leave] {
            LayerManager::open("Panel_vip_base", {{"tab", kByLevel}});
            leave();
        };
        LayerManager::open("Panel_vip_tips", {{"vip_type", kByLevel}, {"lv", kRecyclingLevel}, {"sure_call", buy}, {"cancel_call", leave}});
    }

    PrizeWheel wheel_;
    Text cost_;
    CheckBox skip_;
    bool isRunning_ = false;                       // the cycle, when the window opened
    int nextDraw_ = kUnknown;                      // from 1
};
PANEL(Panel_shenqi_zhuanpan, .sampleCommand = "gmwheel");
