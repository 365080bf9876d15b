// A monster's life as so many bars of six colours that lie on each other.
#pragma once
#include <array>

#include "engine/node.h"

// An image that grows from its left end.
class FillBar {
public:
    FillBar() = default;
    explicit FillBar(Node image) : image_(image), full_(image.size()) {}
    void show(double share) const;
    Node node() const { return image_; }

private:
    Node image_;
    Size full_;
};

class Pipes {
public:
    Pipes() = default;
    explicit Pipes(Node box);
    void reset(double maxHp, double pipeCount);
    // The top bar tells the real life at once; the trailing bar and the count follow the number that runs down to it.
    void freshMonsterBlood(double shownHp, double realHp);

private:
    static constexpr int kColors = 6;
    const FillBar& barOf(int64_t pipe) const { return bars_[static_cast<size_t>((pipe - 1) % kColors)]; }
    void layOut(int64_t left);

    Node box_;
    std::array<FillBar, kColors> bars_;
    FillBar trail_;
    double perPipe_ = 1;
    int64_t drawn_ = -1;                           // pipes
};
