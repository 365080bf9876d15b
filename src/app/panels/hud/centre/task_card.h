// The phone's card with the one task that comes next: the main line, else the day's bounty, else the divine weapon.
#pragma once
#include <functional>

#include "app/ui/widgets/Com_item.h"

class TaskCard {
public:
    TaskCard(Node card, std::function<void()> afterMapRule);

private:
    void listen();
    void refreshTaskPanelInfo();
    void refreshMainTask(const Value& task);
    void refreshShenBingTask();
    void refreshXuanShangTask();
    void handleEnterMap();

    void showIcon(const Value& itemId, const Value& count = {});
    void showTitle(const std::string& title) const;
    void showState(std::string_view state, Color color, const std::string& description) const;
    void placeState() const;

    Node card_;
    Text title_, state_;
    Com_item icon_;
    int weaponNumber_ = 1;                         // as it was last shown
    std::function<void()> afterMapRule_;
};
