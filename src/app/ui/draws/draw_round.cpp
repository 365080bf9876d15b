#include "app/ui/draws/draw_round.h"

#include <utility>

#include "app/net/NetClient.h"
#include "app/net/once.h"
#include "core/clock.h"

// The server answers in order. So by the answer to the query that ends a round, its outcome and its prize have come, however early
// the player left it.
struct DrawRound::State : std::enable_shared_from_this<State> {
    enum Phase { Idle, Waiting, Rolling, Asking };

    Steps steps;
    EventProxy events;
    Phase phase = Idle;
    int number = 0;                                // of the round
    int connectionsEnded = 0;                      // when it last sent something
    double sentAt = 0;

    // Lives while the outcome of a round that was left may still come: no other round takes that for its own.
    static inline std::weak_ptr<bool> unclaimedOutcome;

    void await(Phase next) {
        phase = next;
        connectionsEnded = net().connectionsEnded;
        sentAt = Clock::now();
    }

    bool isBusy() const {
        if (phase == Idle || phase == Rolling) return phase == Rolling;
        return connectionsEnded == net().connectionsEnded && Clock::now() - sentAt < longestWait(true);
    }

    void takeOutcome(const Value& event) {
        if (phase != Waiting || !unclaimedOutcome.expired()) return;
        if (event["result"].i() != 0) return askAgain();
        phase = Rolling;
        if (!steps.roll(event["msg"]["intValue"].i())) askAgain();
    }

    void endRoll() {
        phase = Asking;
        net().checkChouJiangTips();
        if (steps.rolled) steps.rolled();
        askAgain();
    }

    // On a new line. The outcome, or the answer to the query, went with the old one.
    void comeBack() {
        if (phase == Waiting || phase == Asking) askAgain();
    }

    void askAgain(std::shared_ptr<bool> untilAnswered = {}) {
        await(Asking);
        steps.askAgain([self = shared_from_this(), round = number, untilAnswered]() mutable {
            untilAnswered.reset();
            net().checkChouJiangTips();
            if (self->number == round) self->phase = Idle;
        });
    }
};

DrawRound::DrawRound(Panel& page, Steps steps) : state_(std::make_shared<State>()) {
    state_->steps = std::move(steps);
    state_->events = EventProxy(page.widget);
    state_->events.addEventListener(S_1693_IntIdMsg, [weak = std::weak_ptr(state_)](const Value& event) {
        if (auto state = weak.lock()) state->takeOutcome(event);
    });
    state_->events.addEventListener(S_48_NULL, [weak = std::weak_ptr(state_)](const Value&) {
        if (auto state = weak.lock()) state->comeBack();
    });
}

bool DrawRound::start(const Value& activity, const Value& subId) {
    return startBy(C_1671_Str2Msg, {{"strValue", activity}, {"strValue2", subId.str()}});
}

bool DrawRound::startBy(int request, const Value& body) {
    if (!state_ || isBusy()) return false;
    state_->await(State::Waiting);
    net().sendPacketCallBack(request, body, [state = state_, round = ++state_->number](const Value&, int result) {
        if (result != 0 && state->number == round && state->phase == State::Waiting) state->phase = State::Idle;
    });
    return true;
}

void DrawRound::finish() {
    if (isRolling()) state_->endRoll();
}

void DrawRound::abandon() {
    if (!state_) return;
    if (state_->phase == State::Waiting) {
        auto untilAnswered = std::make_shared<bool>();
        State::unclaimedOutcome = untilAnswered;
        state_->askAgain(untilAnswered);
    }
    finish();
    state_->phase = State::Idle;
}

bool DrawRound::isRolling() const { return state_ && state_->phase == State::Rolling; }
bool DrawRound::isBusy() const { return state_ && state_->isBusy(); }
