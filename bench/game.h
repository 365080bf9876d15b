// The one game that the benchmarks of windows and world share: the veteran's, against the practice server, on a clock that they move.
#pragma once
#include "app/StartApp.h"
#include "app/game.h"
#include "app/manager/LoginManager.h"
#include "core/clock.h"
#include "engine/view.h"
#include "native/device.h"
#include "practice/phone.h"
#include "practice/player.h"
#include "practice/server.h"

inline PracticeServer& playingGame() {
    static PracticeServer server;
    static bool isPlaying = false;
    if (std::exchange(isPlaying, true)) return server;
    Clock::setManual(1000, Clock::wallSeconds());
    Device::setPlatform("windows");
    View::open({.window = false});
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    PracticePhone::plugIn();
    StartApp::run();
    Player::enterAsVeteran();
    return server;
}
