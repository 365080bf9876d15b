// A prize wheel: turns a disc and brings it to rest with the chosen sector under the pointer at its top. Sectors count from 1,
// clockwise on the disc. Keep it as long as its page:
//
//     wheel_ = WheelControl(widget.get("img_wheel"), 8);
//     widget.every(0, [this](double seconds) { wheel_.updateWheel(seconds); });
//     if (wheel_.state == WheelControl::kRest) wheel_.rollWheel(prize, [this] { showPrize(); });
#pragma once
#include "core/callback.h"
#include "engine/node.h"

class WheelControl {
public:
    static constexpr int kRest = 6, kTurning = 1;
    WheelControl() = default;
    WheelControl(Node wheel, int sectors) : wheel_(wheel), sectors_(sectors) {}

    void updateWheel(double seconds);              // each frame
    void rollWheel(int sector, Callback<void(double angle)> stopped = {});
    void rollTarget(int sector);                   // at once
    // While it turns: for a pointer that each border pushes aside and that swings back.
    void setArrowCtrl(Callback<void(double angle, bool rewind)> call) { arrow_ = std::move(call); }

    int state = kRest;                             // kRest: it may start

private:
    double angleOf(int sector) const;

    Node wheel_;
    int sectors_ = 1;
    double from_ = 0, way_ = 0, time_ = 0;
    Callback<void(double)> stopped_;
    Callback<void(double, bool)> arrow_;
};
