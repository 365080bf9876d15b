// Where the player stands on a ladder of rows that are reached and claimed one after the other. Positions count from 1, and
// are 0 on a ladder without stages.
#pragma once
#include "app/const/Const.h"
#include "core/value.h"

struct Ladder {
    explicit Ladder(const Value& stages) : size(static_cast<int>(stages.size())), current(size), firstUnreached(size) {
        for (int position = size; position >= 1; --position) {
            const int status = stages[position]["status"].i();
            if (status != Const::Active_HasGet) current = position;
            if (status == Const::Active_NotGet) firstUnreached = position;
            else ++reached;
        }
    }

    int size;
    int current;                                   // the first that is not claimed, else the last
    int firstUnreached;                            // else the last
    int reached = 0;                               // how many, claimed or not
};
