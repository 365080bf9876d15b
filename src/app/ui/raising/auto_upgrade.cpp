#include "app/ui/raising/auto_upgrade.h"

#include "core/clock.h"

void AutoUpgrade::bind(Panel& page, Node buttons, Options options) {
    page_ = &page;
    buttons_ = buttons;
    options_ = std::move(options);
    buttons.get("btn_up").onClick([this] { sendOnce(); });
    buttons.get("btn_up_auto").onClick([this] { start(); });
    buttons.get("btn_stop_auto").onClick([this] { setRunning(false); });
    stop();
}

void AutoUpgrade::stop() {
    if (is_auto_) endedAt_ = Clock::now();
    setRunning(false);
}

// Then a tap was meant for the stop button, whose place the others have taken.
bool AutoUpgrade::hasJustEnded() const {
    constexpr double kToNotice = 350;              // ms
    return Clock::now() < endedAt_ + kToNotice;
}

void AutoUpgrade::sendOnce() {
    if (hasJustEnded()) return;
    stop();
    if (!page_->isAsking()) send();
}

// A step that is under way becomes the first of the run; the answer to any other request would not carry it on.
void AutoUpgrade::start() {
    if (hasJustEnded()) return;
    const bool waits = page_->isAsking();
    if (waits && !(sentFor_ && sentFor_->same(page_->subject()))) return;
    if (options_.mayStart && !options_.mayStart()) return;
    setRunning(true);
    if (!waits) send();
}

void AutoUpgrade::goOn() {
    hasNews_ = true;
    if (is_auto_ && !page_->isAsking()) send();
}

void AutoUpgrade::send() {
    hasNews_ = false;
    const UpgradeStep step = options_.nextStep();
    if (!step.id) return stop();
    auto draw = [this, step](const Value& answer, const Value& sent) {
        sentFor_.reset();
        step.draw(answer, sent);
        // A stop rule may end the run and still ask for one last step.
        const bool goesOn = is_auto_ && (options_.waitsForNews ? hasNews_ : step.goesOn && step.goesOn(answer));
        if (goesOn) send();
        else if (!options_.waitsForNews) stop();
    };
    auto refused = [this] {
        sentFor_.reset();
        if (!options_.staysAfterRefusal) stop();
    };
    if (page_->ask(step.id, step.body, {.store = step.store, .draw = draw, .refused = refused})) sentFor_ = page_->subject();
    else stop();
}

void AutoUpgrade::setRunning(bool running) {
    is_auto_ = running;
    updateBtnStatus();
}

void AutoUpgrade::updateBtnStatus() const {
    buttons_.get("btn_up").setVisible(!is_auto_);
    buttons_.get("btn_up_auto").setVisible(!is_auto_);
    buttons_.get("btn_stop_auto").setVisible(is_auto_);
}
