// Spends an attempt on a beast-soul piece of the bag. The server lets it rise, fall or break.
#include "app/manager/config/refine.h"
#include "app/manager/config/texts.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/refine/beast_soul.h"
#include "app/ui/answers.h"
#include "app/ui/art/number_font.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/widgets/empty_list.h"
#include "app/ui/window.h"

using namespace BeastSoul;

// An attempt passes through start, fillBar and send, and ends in showOutcome when the server has
// answered. isTrying covers the bar and the request; restTimer_ covers the pause that follows.
class Panel_hunshou_zengfu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hunshou_zengfu.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/hunshou_bg1.jpg", true);
        bar_ = widget.get<ProgressBar>("bar_progress");
        cells_ = Com_listView(widget.get("list_bag"), 0, {.itemModel = Com_item::create()}, [this](Com_item cell, const Value&, int index) {
            showCell(cell, pieces_[index]);
        });
        widget.get("btn_zengfu").onClick([this] { start(); });
        widget.get("txt_get").onClick([] { PromptManager::showHelp(GameConfigManager::getErrorById("e_hunshou02")["deficiency"]); });
        MyUtil::bindHelp(widget.get("btn_help"), "hunshou_main");
        on(S_3421_IntStrMsg, ifTold([this](const Value& outcome) { showOutcome(outcome); }));
        // The lock layer is set from isTrying on each tick, so no path that begins or ends an
        // attempt has to show or hide it.
        widget.every(0, [this, lock = widget.get("lay_lock")](double) { lock.setVisible(isTrying()); });
        readBag();
        return widget;
    }

    void onOpen(const Value&) override { net().setHunShouWindow(true); }
    void onClose(bool) override { net().setHunShouWindow(false); }

private:
    // These are the values of intValue in the server's answer. Another value plays no effect but
    // still ends the attempt.
    enum Outcome { Broken = -2, Fell = -1, Rose = 1, Leapt = 2 };
    static constexpr double kTick = 0.01;          // of the bar; a frame may hold several

    static bool isWorn(const Value& item) { return item && item["currentIndexX"] == ItemConst::equipIndex; }
    // Looks the piece up by realId, which holds when it changes slot. The result is empty when the
    // bag no longer has it.
    static Value inBag(const Value& realId) { return net().getItemByRealId(ItemConst::packgeIndex, realId.str()).copy(); }

    // The worn piece is listed beside those of the bag, though choose refuses it. chosen_ is not
    // changed here, so a caller sets it first and showChosen then draws it.
    void readBag() {
        pieces_ = bagItems(isPiece).copy();
        if (Value worn = net().getItemInfo(ItemConst::equipIndex, kWornSlot)) pieces_.insert(1, worn.copy());
        cells_.setData(cellsFor(pieces_));
        sayIfEmpty(cells_, pieces_.empty());
        showChosen();
    }

    void showCell(const Com_item& cell, const Value& item) {
        cell.set({.itemId = item["id"], .count = item["count"], .isBind = item ? 1 : 0, .clickCall = [this, item] { choose(item); }});
        cell.setEquiped(isWorn(item));
        // chosen_ and the piece in the cell may be copies from different readings, so they are
        // compared by realId. The test of the item keeps an empty cell from matching an empty
        // choice.
        showPicked(cell, item && item["realId"] == chosen_["realId"]);
    }

    // A click on the worn piece shows the message and also clears the choice. An empty cell clears
    // it too, since its item is empty.
    void choose(const Value& item) {
        if (isWorn(item)) net().showErrTxt("请脱下装备再进行增幅");
        chosen_ = isWorn(item) ? Value() : item;
        cells_.refresh();
        showChosen();
    }

    void showChosen() {
        widget.get("lay_chosen").setVisible(bool(chosen_));
        widget.get("lay_none").setVisible(!chosen_);
        if (!chosen_) return;
        showItemRecord(widget.get("node_item"), chosen_);
        showItemName(widget.get("txt_name"), chosen_["id"]);
        widget.get<Text>("txt_level").set(LangConst("hunshouLv", levelOf(chosen_)));
        widget.get<Text>("txt_times").set(LangConst("hunshouTimes", attemptsLeft(chosen_)));
        Node place = widget.get("node_rate");
        // The number is a new child at each call, so the former one must go first. Without a rate
        // the place stays blank.
        place.removeChildren();
        if (Value rate = GameConfigManager::getGameHunShouRate(chosen_["id"]))
            place.add(NumberFont::create("uifont/zengfu.fnt", "z" + MyUtil::percentText(rate)), 0, "txt_rate")
                .setPosition(place.width() / 2, place.height() / 2);
    }

    // An attempt: the bar, the request, the outcome, a short rest ---------------------------------------------------

    bool isTrying() const { return bar_.visible() || isAsking(); }

    // A press during an attempt or the rest after it is dropped without a message. The remaining
    // guards run in order: a piece, a level below 19, an attempt left.
    void start() {
        if (isTrying() || restTimer_) return;
        if (!chosen_) return net().showErrTxt("请选择道具");
        if (levelOf(chosen_) >= kTopLevel) return net().showErrTxt("装备已满级无法继续增幅");
        if (attemptsLeft(chosen_) == 0) return net().showErrTxt("剩余增幅次数不足");
        filled_ = 0;
        bar_.setPercent(0).setVisible(true);
        barTimer_ = widget.every(kTick, [this](double elapsed) { fillBar(elapsed); });
    }

    // Each 0.01 s adds 2, so a frame of 0.016 s adds 3.2 and the speed does not depend on the
    // frame rate. The fill must pass 103, which takes a little over half a second; the bar itself
    // stops at 100 and so stands full for a moment.
    void fillBar(double elapsed) {
        constexpr float kStep = 2, kEnd = 103;
        filled_ += kStep * static_cast<float>(elapsed / kTick);
        bar_.setPercent(std::min(filled_, 100.f));
        if (filled_ <= kEnd) return;
        // The timer has to stop before the request goes out, or the next tick would send another.
        stopBar();
        send();
    }

    void stopBar() {
        widget.stopTimer(barTimer_);
        bar_.setPercent(0).setVisible(false);
    }

    // The request names only a slot, and the piece may have moved or gone since it was chosen.
    void send() {
        // Reading the piece again gives its present slot for the request. If it is gone, chosen_
        // is now empty and readBag shows the page without a choice.
        chosen_ = inBag(chosen_["realId"]);
        if (chosen_) ask(C_3421_Int2IdMsg, {{"intValue", chosen_["currentIndexX"]}, {"intValue2", chosen_["currentIndexY"]}});
        else readBag();
    }

    void showOutcome(const Value& answer) {
        constexpr int kFailure = 470597, kSuccess = 470596, kCritical = 470595;
        constexpr double kRest = 0.3;
        int outcome = answer["intValue"].i();
        int effect = 0;
        if (outcome == Rose) effect = kSuccess;
        if (outcome == Leapt) effect = kCritical;
        if (outcome == Fell || outcome == Broken) effect = kFailure;
        if (effect) MyUtil::showBinEffect(effect, widget.get("node_effect"), {.loop = 1});
        if (outcome == Broken) net().showErrTxt("增幅失败装备已损坏！！！！");
        // A rise or fall changes the piece, so a fresh copy is taken by the realId in strValue.
        // This must come before readBag, which draws chosen_ and marks its cell.
        chosen_ = outcome == Broken ? Value() : inBag(answer["strValue"]);
        stopBar();
        readBag();
        // An earlier rest is stopped first, or its end would set restTimer_ to 0 and cut the new
        // rest short.
        widget.stopTimer(restTimer_);
        // start reads restTimer_ as a flag, so it must return to 0 when the 0.3 s are over.
        restTimer_ = widget.after(kRest, [this] { restTimer_ = 0; });
    }

    Value pieces_, chosen_;                        // copies: the page does not follow the bag
    Com_listView cells_;
    ProgressBar bar_;
    float filled_ = 0;
    int barTimer_ = 0, restTimer_ = 0;             // the second while the page rests
};
PANEL(Panel_hunshou_zengfu);
