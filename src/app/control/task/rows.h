// How the parts of TaskControl read a task's design row.
#pragma once
#include "app/net/NetClient.h"
#include "app/util.h"

namespace TaskControl {

inline constexpr int kNoTaskType = -1;             // the type of a daily row that stands for no task

// A task may have a map of its own, and other commands and texts for the time that the player is there.
inline bool isOnItsMap(const Value& row) { return row["rmap"] == net().mCurMapId; }
inline Value byMap(const Value& row, Key elsewhere, Key there) { return row[isOnItsMap(row) ? there : elsewhere]; }

struct GradeRange {                                // of monsters, written "3-5"
    explicit GradeRange(const Value& text) {
        Value ends = util::splitList(text.str(), "-");
        lowest = ends[1].i();
        highest = ends[ends.size()].i();
    }
    int lowest, highest;
};

}  // namespace TaskControl
