/*
 * Fills one row: its text, as many of five stars as "star" says, and a button that runs the row's
 * command and then afterGoing. A row without a command ignores the tap, afterGoing included.
 */
#include "app/ui/widgets/stronger_way.h"

#include "app/myutil/commands.h"
#include "engine/widgets.h"

void showStrongerWay(Node cell, const Value& row, std::function<void()> afterGoing) {
    constexpr int kStars = 5;
    cell.get<Text>("txt_name").set(row["subType"]);
    for (int star = 1; star <= kStars; ++star) cell.get("star_" + std::to_string(star)).setVisible(star <= row["star"].i());
    cell.get("btn_goto").onClick([command = row["cmd"], afterGoing = std::move(afterGoing)] {
        if (!command) return;
        MyUtil::clickTaskAction(command);
        if (afterGoing) afterGoing();
    });
}
