/*
 * Holds the opened cells and the number of steps taken, and derives from them which paths show,
 * which cells are lit and how many steps remain. The constructor replays the server's list through
 * open, so loaded and newly opened cells are counted alike.
 */
#include "app/panels/carnival/maze.h"

#include <algorithm>

#include "app/manager/config/vip.h"
#include "app/util.h"

Maze::Maze(const Value& openedCells, int diamonds) : diamonds_(diamonds) {
    for (const Value& cell : openedCells.items()) open(cell.i());
}

void Maze::open(int cell) {
    open_.insert(cell);
    ++stepsTaken_;
}

bool Maze::checkXianlu(int cell, int direction) const {
    if (!isOpen(cell) && !isOpen(cell + direction)) return false;
    for (const auto& [id, path] : GameConfigManager::getGameMgXianlu().fields())
        if (path["index1"] == cell && path["index2"] == cell + direction) return true;
    return false;
}

Maze::Light Maze::checkLight(int cell) const {
    if (isOpen(cell)) return Light::Open;
    // The cell itself is closed here, so a path that shows has its open end at the neighbour:
    // left, right, above or below.
    for (int direction : {kRight, kDown})
        if (checkXianlu(cell - direction, direction) || checkXianlu(cell, direction)) return Light::Lit;
    return Light::Dark;
}

Maze::Steps Maze::calSteps() const {
    constexpr int kRechargeRow = 2;                // its count is "diamonds a step;most diamonds"
    std::vector<std::string> rule = util::split(GameConfigManager::getGameMgRenwu(kRechargeRow)["count"].str(), ";");
    rule.resize(2);
    int perStep = std::max(1, Value(rule[0]).i());
    int cap = Value(rule[1]).i();
    int diamonds = std::min(diamonds_, cap);
    int earned = diamonds / perStep;
    // With 10 diamonds a step, 35 recharged and a cap of 100, 3 steps are earned; after 3 steps
    // taken no free one is left and 3 - 1 = 2 earned ones are.
    return {.diamonds = diamonds,
            .cap = cap,
            .earned = earned,
            .freeLeft = std::max(kFreeSteps - stepsTaken_, 0),
            .earnedLeft = earned - std::max(stepsTaken_ - kFreeSteps, 0)};
}
