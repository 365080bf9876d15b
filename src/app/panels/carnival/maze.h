// The board of the maze: which cells are open, which can be opened next, and how many steps the player has for that.
#pragma once
#include <set>

#include "core/value.h"

// Cells count from 0, row by row.
class Maze {
public:
    static constexpr int kColumns = 6, kCells = 30;
    static constexpr int kRight = 1, kDown = kColumns;         // from a cell to its neighbour
    static constexpr int kFreeSteps = 2;

    enum class Light { Dark, Lit, Open };          // lit: a path joins it to an open cell

    struct Steps {
        int diamonds, cap;                         // recharged today, as far as they count
        int earned, freeLeft, earnedLeft;
    };

    Maze() = default;
    Maze(const Value& openedCells, int diamonds);  // each entry of the list has cost a step

    void open(int cell);
    bool isOpen(int cell) const { return open_.contains(cell); }
    bool checkXianlu(int cell, int direction) const;           // there is such a path, and it shows: one of its ends is open
    Light checkLight(int cell) const;
    Steps calSteps() const;

private:
    std::set<int> open_{0};
    int stepsTaken_ = 0, diamonds_ = 0;
};
