/*
 * Builds the artefact levels as a tree, with older columns for servers of version 0, and reads the
 * day's cap from the constants.
 */
#include "app/manager/config/artefacts.h"

#include "app/manager/config/parse.h"

namespace GameConfigManager {

Value getAllShenShouCfg() {
    return gameShengShouCfg.made("levels", [] {
        static constexpr Tree levels{gameShengShouCfg, {"ssIndex", "ssLevel"}};
        if (net().svrVersion == 0)                 // servers from before the artefacts were widened
            for (const Value& row : gameShengShouCfg.rows().items()) {
                // Has to run before levels(): the old columns overwrite the new ones in the rows
                // from which the tree is read.
                row.set("equipLevel", row["equipLevelOld"]);
                row.set("desc", row["descOld"]);
            }
        return levels();
    });
}

double getGameShengShouMaxValue() { return byOpenDay(getGameShengShouConstByValue("shengshou_tzz")); }

}  // namespace GameConfigManager
