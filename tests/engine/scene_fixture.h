// A scene without a window, on a clock that the test moves.
#pragma once
#include <gtest/gtest.h>

#include "core/clock.h"
#include "engine/view.h"
#include "engine/widgets.h"

class SceneTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::setManual(1000, 1800000000);
        View::open({.window = false});
    }
    void TearDown() override {
        View::close();
        Clock::setReal();
    }
    void frames(int count, double seconds = 1.0 / 60) {
        for (int i = 0; i < count; ++i) {
            Clock::step(seconds);
            View::frame(false);
        }
    }
    Node root = scene::root();
};
