/*
 * Runs a board of cards from the first flip to the request for the next board. A tap on a card or
 * a button ends in flip, which claims from the server; the answer is written into the card's row,
 * and the cell is redrawn from there. The rows are thus the one state that drawing, counting and
 * choosing cards share. Once no covered card is left, isComplete_ stops further flips until new
 * content clears it, and a delayed query asks for that content.
 */
#include "app/panels/operator/flip_board.h"

#include "app/util.h"
#include "core/random.h"
#include "engine/actions.h"

void FlipBoard::build() {
    if (!options_.setting.empty()) MyUtil::createCheckBox(widget.get<CheckBox>("check_ani"), options_.setting);
    widget.get<Button>("btn_1").onClick([this] { flip(anyCoveredCard(), 1); });
    widget.get<Button>("btn_10").onClick([this] { flip(anyCoveredCard(), static_cast<int>(cards().size())); });
}

bool FlipBoard::isAnimated() const { return options_.setting.empty() || !widget.get<CheckBox>("check_ani").selected(); }

void FlipBoard::draw() {
    board_ = showRows(options_.list, cards(), [this](Node cell, const Value& card) {
        // A redraw can come in the middle of a turn. Stopping the actions keeps the old turn from
        // drawing its card over the new one, and the scale is reset because the turn may have left
        // the cell narrow.
        cell.stopAllActions();
        cell.setScale(1).setTouchable(true).onClick([this, card] { flip(card, 1); });
        drawCard(cell, card);
    });
    drawCounts();
}

Value FlipBoard::anyCoveredCard() const {
    Value covered = List{};
    for (const Value& card : cards().items())
        if (isCovered(card)) covered.push(card);
    // Lists count from 1, so the draw runs from 1 to the size, both included. The empty value for
    // a finished board is also what afterFlip tests.
    return covered.empty() ? Value() : covered[randomInt(1, static_cast<int>(covered.size()))];
}

void FlipBoard::flip(const Value& card, int count) {
    if (isComplete_) return;
    auto show = [this, card, count](const Value& answer) {
        if (count == 1) {
            if (!isOutcome(answer["intValue"].i())) return abandonDraw();
            turn(card, answer["intValue"].i());
            return afterFlip();
        }
        const Value drawn = util::splitList(answer["strValue"], ",");
        // All values are checked before the first card turns, so a bad one leaves the board as it
        // was.
        for (const Value& value : drawn.items())
            if (!isOutcome(value.num())) return abandonDraw();
        for (const Value& each : cards().items())
            if (const Value value = drawn[each["slot"].i() + 1]; value && isCovered(each)) turn(each, value.num());
        afterFlip();
    };
    claim(card, {.then = Then::Keeps, .count = count, .draw = show});
}

void FlipBoard::turn(const Value& card, const Value& drawn) {
    constexpr double kHalfTurn = 0.25;
    card.set("timeStamp", drawn);
    if (options_.isCounted) row(1).set("count", row(1)["count"].i() + 1);

    Node cell = cellOf(card);
    if (!isAnimated()) return drawCard(cell, card);
    auto showFace = [this, cell, card] { drawCard(cell, card); };
    // The face changes while the width is 0, so the player does not see the swap.
    cell.run(act::sequence({act::scaleTo(kHalfTurn, Vec2{0, 1}), act::call(showFace), act::scaleTo(kHalfTurn, 1)}));
}

void FlipBoard::afterFlip() {
    isComplete_ = !anyCoveredCard();
    if (isComplete_) widget.after(isAnimated() ? options_.waitAnimated : options_.waitSkipped, [this] { queryAfterClaim(); });
    drawCounts();
}
