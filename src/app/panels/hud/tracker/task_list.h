// The tracker's list: side tasks and what can be done today; in PC client mode the main task heads it.
#pragma once
#include "app/ui/widgets/Com_TableView.h"

class TaskList {
public:
    explicit TaskList(Node layer);
    TaskList(const TaskList&) = delete;

    void rebuild();
    void added(const Value& task);                 // these three get the event's "data"
    void changed(const Value& task, bool statusChange);
    void removed(const Value& task);
    void redrawType(int type) const;
    Node rowOfType(int type) const;                // nothing when there is none, or it is scrolled away

private:
    void draw(Node row, const Value& task);
    void countMining(Node line, const Value& entry);
    void scrollTo(const Value& task);
    int indexOfType(int type) const;               // from 0; -1: none

    Com_TableView table_;
    Value taskDatas_ = List{};
    float highest_ = 0;
    int back_ = 0;                                 // timer: to the first rows
};
