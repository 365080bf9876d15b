/*
 * Runs the shade and the seconds of a cooldown, and puts both sweeps of a buff ring on the same
 * shade. sweep leaves the motion to the progress bar, while count works with a timer on the label,
 * ten times a second. The timer's number is stored on the label itself, so that another Cooldown
 * over the same label can stop it.
 */
#include "app/panels/hud/shared/cooldown.h"

#include <cmath>

#include "app/net/NetClient.h"
#include "app/panels/hud/shared/art.h"
#include "app/server_days.h"
#include "core/format.h"

namespace {

struct Counting {
    int timer = 0;
};

// A tick that comes a hair early must not show the same tenth again.
int tenthsOf(double ms) { return Value(std::ceil(ms / 100 - 0.2)).i(); }

// Whole shows 10 tenths as "1", while WholeAboveOne shows them as "1.0" and changes to whole
// seconds from 11. Whole seconds are cut, not rounded: 25 tenths give "2".
std::string secondsText(int tenths, Cooldown::Digits digits) {
    using enum Cooldown::Digits;
    bool whole = digits != Tenths && tenths >= (digits == Whole ? 10 : 11);
    return whole ? std::to_string(tenths / 10) : formatText("%.1f", {tenths / 10.0});
}

}  // namespace

void Cooldown::sweep(double leftMs, double wholeMs, std::function<void()> ended) const {
    if (leftMs <= 0 || wholeMs <= 0) return stopSweep();
    // The bar runs for the time left and starts at its share of the whole: 3000 of 12000 ms sweeps
    // from 25 to 0 in 3 seconds.
    mask_.runPercentFromTo(leftMs / 1000, static_cast<float>(100 * leftMs / wholeMs), 0, std::move(ended));
}

void Cooldown::count(double leftMs, Digits digits) const {
    stopCount();
    if (!text_ || tenthsOf(leftMs) <= 0) return;
    text_.set(secondsText(tenthsOf(leftMs), digits));
    // The end is a fixed point in time, so late ticks do not lengthen the count. The handle is
    // captured by value because the Cooldown that started the count may be gone before it ends.
    text_.attach<Counting>().timer = text_.every(0.1, [self = *this, digits, end = game::getTime() + leftMs](double) {
        int tenths = tenthsOf(end - game::getTime());
        if (tenths > 0) return void(self.text_.set(secondsText(tenths, digits)));
        self.stopCount();
        self.mask_.setPercent(0);
    });
}

void Cooldown::stopSweep() const {
    // The running sweep is stopped first, or it would go on setting the percentage after the
    // reset.
    mask_.stopAllActions();
    mask_.setPercent(0);
}

void Cooldown::stopCount() const {
    if (const Counting* counting = text_.part<Counting>()) text_.stopTimer(counting->timer);
    text_.set("");
}

Com_progressBar addShade(Node icon, std::string_view picture, bool round, int z) {
    Com_progressBar shade(round ? artOr(std::string(picture), "orb.shade") : picture, icon);
    shade.setReverse(true).setSize(icon.size()).setZ(z).setName("cd_mask");
    return shade;
}

void showBuffRing(Node cell, const Value& buff, bool showsLock) {
    constexpr int kLightShade = 150;               // a fresh buff is covered whole, and must still be read
    Value row = buff["data"];
    cell.as<Image>().load(formatText("buff/%s.jpg", {row["icon"]}));
    Com_progressBar mask(cell.child("cd_mask").id());
    // A cell that is filled again keeps its shade; a second one would lie over the first.
    if (!mask) mask = addShade(cell, "buff_cd.png", false);
    mask.setOpacity(kLightShade);
    Cooldown ring(mask, {});

    double added = buff["addTime"].num();
    double lasts = buff["lastTime"].num();
    double lock = buff["lock"].num();
    double lockLeft = added * 1000 + lock - net().getServerTime();
    if (showsLock && lock > 0 && lockLeft > 0) {
        double seconds = std::ceil(lockLeft / 1000);
        // The time is rounded up to full seconds, and the whole is stretched alike to keep the
        // share. With 2500 ms left of 10000, it sweeps 3000 of 12000, still 25 percent.
        return ring.sweep(seconds * 1000, row["MP1Par"][2].num() * seconds * 1000 / lockLeft);
    }
    // A lastTime of -1 fails the check in sweep, which clears the shade for a permanent buff.
    ring.sweep(std::ceil(added + lasts / 1000 - net().getServerTimeSecond()) * 1000, lasts);
}
