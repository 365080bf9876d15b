// Time that runs out, as the HUD shows it: a shade that sweeps off an icon, and the seconds on it.
#pragma once
#include <functional>

#include "app/ui/widgets/Com_progressBar.h"

// A handle of the two nodes, which belong to the icon's holder.
class Cooldown {
public:
    enum class Digits { Whole, WholeAboveOne, Tenths };        // below one second it always counts in tenths

    Cooldown() = default;
    Cooldown(Com_progressBar mask, Text text) : mask_(mask), text_(text) {}

    // From the share that is left down to nothing. Where no time is left, or the whole is none, the shade goes at once.
    void sweep(double leftMs, double wholeMs, std::function<void()> ended = {}) const;
    // Takes the place of a running count. When it has run out, the shade goes with it.
    void count(double leftMs, Digits digits = Digits::Whole) const;
    void stopSweep() const;
    void stopCount() const;

private:
    Com_progressBar mask_;
    Text text_;
};

// A shade that is as round as an emblem or as square as an icon, as long as its picture is missing.
Com_progressBar addShade(Node icon, std::string_view picture, bool round, int z = 2);

// Fills a cell of a buff strip, an Image: the buff's icon under a ring that runs for the time left. A permanent buff has none.
// With "showsLock", a buff that rests after its use shows that time instead.
void showBuffRing(Node cell, const Value& buff, bool showsLock = false);
