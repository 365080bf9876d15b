// ./test forge builds a part of the game. A test that asks something of the whole begins with NEEDS_ALL_SYSTEMS().
#pragma once
#include <gtest/gtest.h>

bool hasAllSystems();

#define NEEDS_ALL_SYSTEMS() \
    if (!hasAllSystems()) GTEST_SKIP() << "built without some systems"
