/*
 * Chooses event rows by the server's open day, by position in a sorted list, or by the kind of
 * event.
 */
#include "app/manager/config/events.h"

#include "app/server_days.h"

namespace GameConfigManager {

double getCurMaxValue() {
    int today = game::getSvrOpenDay();
    for (const Value& row : gameHBDBValue.rows().items()) {
        Value days = row["hongbaoday"];                // one day, or the first and the last
        // Lists count from 1, so a single day is both first and last: {3} fits day 3 only, {4, 7}
        // fits days 4 to 7. The first row that fits wins.
        if (days[1].num() <= today && today <= days[days.size()].num()) return row["hongbaovalue"].num();
    }
    // The target on a day that no row covers.
    return 100;
}

Value getGameZhaoHuiFuLi(const Value& position) {
    static constexpr Rows steps{gameZhaoHuiFuLi, {}, sortedBy("index")};
    return position ? steps()[position.num()] : steps();
}

Value getKZLZHDByType(int type, const Value& level) {
    // Kinds 1 and 3 depend on the level. Kinds 2 and 4 ignore it and read rows 1 and 2 of the
    // player table.
    switch (type) {
        case 1: return getGameKZLZHDDaily(level);
        case 2: return getGameKZHDPlayer(1);
        case 3: return getGameKZLZHDLevel(level);
        case 4: return getGameKZHDPlayer(2);
    }
    return {};
}

}  // namespace GameConfigManager
