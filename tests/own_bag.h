// For tests that count what the veteran gets and gives: a bag with these goods alone, whatever materials the systems put there.
#pragma once
#include <string>

#include "practice/player.h"
#include "practice/server.h"

inline void fillBagWith(PracticeServer& server, const std::string& goods) {
    server.run(R"json([["for", "item in slice(items, 1, size(items))", [
        ["if", "item.currentIndexX == 1", [["take", "${item.realId}", "${item.count}"]]]]]])json");
    server.run(R"([["give", "%s"]])", {goods});
    Player::pass(0.1);
}
