// ./test forge builds a part of the game. A test that asks something of the whole begins with NEEDS_ALL_SYSTEMS(), and one that leads
// to a single window of another system with NEEDS_PANEL("Panel_chat"). In the whole game neither leaves a test out.
#pragma once
#include <gtest/gtest.h>

#include "app/ui/panel.h"

bool hasAllSystems();

#define NEEDS_ALL_SYSTEMS() \
    if (!hasAllSystems()) GTEST_SKIP() << "built without some systems"

#define NEEDS_PANEL(name) \
    if (!hasAllSystems() && !Panels::known(name)) GTEST_SKIP() << "built without " << (name)
