#include "app/ui/widgets/stronger_way.h"

#include <algorithm>

#include "app/manager/config/welfare.h"
#include "app/myutil/commands.h"
#include "app/net/NetClient.h"
#include "core/format.h"
#include "engine/widgets.h"

std::string firstWayComes(const Value& topic) {
    constexpr int kNever = 1'000'000;
    int next = kNever;
    for (const Value& row : GameConfigManager::gameStronger.rows().items())
        if (const int level = row["level"].i(); level > net().mLevel && (!topic || row["id"] == topic)) next = std::min(next, level);
    return next == kNever ? "现在没有可以去的地方" : formatText("%d级起，这里会告诉您该去哪里", {next});
}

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
