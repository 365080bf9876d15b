// Rock, paper, scissors against the gambler of the gem dungeon: for a fee each throw, until the player wins.
#include "app/ui/window.h"
#include "core/random.h"

namespace {

constexpr int kHands = 3;                          // each beats the next
// The hand's index picks both the letter sent to the server and the picture, so the two arrays
// must keep the same order.
constexpr const char* kLetters[kHands]{"a", "b", "c"};
constexpr const char* kHandPictures[kHands]{"gem_shitou.png", "gem_jiandao.png", "gem_bu.png"};

// Seen from the player. The numbers are those the server sends in intValue and also index
// kOutcomePictures, so the order must not change.
enum Outcome { kDraw, kLoss, kWin };
constexpr const char* kOutcomePictures[]{"gem_he.png", "gem_fail.png", "gem_sheng.png"};

// Each hand beats the next one.
int gamblersHand(int own, int outcome) {
    // Hand 0 beats 1, so a win with 0 shows 1 for the gambler. Hand 2 beats 0, since 2 + 1 wraps
    // round, so a loss with 0 shows 2.
    if (outcome == kWin) return (own + 1) % kHands;
    if (outcome == kLoss) return (own + 2) % kHands;
    return own % kHands;
}

// Moving on by 1 or 2 among three hands cannot end on the same one: from 2 it comes to 0 or 1.
// Each step of the shuffle is therefore a visible change.
int anotherHand(int shown) { return (shown + randomInt(1, 2)) % kHands; }

}  // namespace

// A throw runs from play, which locks the controls and sends the hand, through reveal, which takes
// the outcome from the answer and plays the shuffle, to endThrow, which unlocks them unless the
// player has won.
class Panel_bet : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_baoshifuben_dusheng.csb");
        for (int hand = 0; hand < kHands; ++hand) choice(hand).onClick([this, hand] { choose(hand); });
        widget.get("btn_caiquan").onClick([this] { play(); });
        choose(0);
        return widget;
    }

    void onOpen(const Value&) override {
        // The handler is in place before the request goes out. Result 0 brings the fee; any other
        // result leaves the player unable to throw.
        on(S_1129_IntIdMsg, [this](const Value& event) {
            if (event["result"] == 0) showFee(event["msg"]["intValue"].i());
            else MyUtil::setButtonEnable(widget.get("btn_caiquan"), false);
        });
        net().sendPbMsg(C_1129_NULL);
    }

private:
    Node choice(int hand) const { return widget.get("img_choice" + std::to_string(hand + 1)); }

    void choose(int hand) {
        hand_ = hand;
        Node chosen = choice(hand);
        // There is a single mark, moved into the chosen picture and behind it, so two hands can
        // never be marked together.
        chosen.add(widget.get("img_xuanzhong"), -1).setAnchor({0.5f, 0.5f}).setPosition(chosen.width() / 2, chosen.height() / 2);
    }

    void showFee(const Value& fee) const { widget.get<Text>("txt_costvalue").set(fee); }

    // Hands and button are locked together because hand_ must not change during a throw: it is
    // sent at the start and drawn again at the end.
    void allowPlay(bool allowed) const {
        for (int hand = 0; hand < kHands; ++hand) choice(hand).setTouchable(allowed);
        MyUtil::setButtonEnable(widget.get("btn_caiquan"), allowed);
    }

    void play() {
        allowPlay(false);
        // The request is held until endAsking, so each way out of reveal has to pass through
        // endThrow.
        ask(C_1115_IdMsg, {{"strValue", kLetters[hand_]}}, {.draw = [this](const Value& thrown) { reveal(thrown); }, .holds = true});
    }

    // Both hands change nine times, then the true ones show.
    void reveal(const Value& thrown) {
        constexpr int kSteps = 10;
        int outcome = thrown["intValue"].i();
        showFee(thrown["intValue2"]);
        // Any other number has no picture, so the throw ends without a shuffle and the player may
        // try again.
        if (outcome < kDraw || outcome > kWin) return endThrow(false);
        widget.get("txt_rule").setVisible(false);
        widget.get("lay_throw").setVisible(true);
        widget.get("img_jieguo").setVisible(false);
        showHands(0, 1);
        // The timer fires every 0.2 seconds: steps 1 to 9 shuffle, and the tenth, after about 2
        // seconds, stops the timer and shows the result.
        shuffle_ = widget.every(0.2, [this, outcome, step = 0](double) mutable {
            if (++step < kSteps) return showHands(anotherHand(shown_[0]), anotherHand(shown_[1]));
            widget.stopTimer(shuffle_);
            // The gambler's hand is worked out from the player's hand and the outcome, so the
            // picture always fits the result.
            showHands(hand_, gamblersHand(hand_, outcome));
            widget.get<Image>("img_jieguo").load(kOutcomePictures[outcome]).setVisible(true);
            endThrow(outcome == kWin);
        });
    }

    void showHands(int own, int gamblers) {
        shown_[0] = own;
        shown_[1] = gamblers;
        widget.get<Image>("img_chuzhao").load(kHandPictures[own]);
        widget.get<Image>("img_chuzhao2").load(kHandPictures[gamblers]);
    }

    void endThrow(bool won) {
        // A win keeps the hands and the button locked; a draw or a loss opens them for another
        // throw.
        allowPlay(!won);
        endAsking();
    }

    int hand_ = 0;
    int shown_[2]{};                               // the player's and the gambler's
    int shuffle_ = 0;                              // timer
};
PANEL(Panel_bet);
