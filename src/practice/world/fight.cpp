// Blows between the player and the monsters.
#include <algorithm>

#include "core/random.h"
#include "practice/world/world.h"

namespace Practice {

static Value blow(const Value& by, const Value& target) {
    constexpr int kHit = 1, kUnchanged = -1;
    Value hp = target["curHp"];
    Value hit{{"id", target["id"]}, {"status", 1}, {"attackResult", kHit}, {"curHp", hp}, {"death", hp.num() <= 0 ? 1 : 0}};
    for (Key shield : {Key("curneijia"), Key("curfengHp"), Key("curhuoHp"), Key("curbingHp"), Key("curleiHp")}) hit.set(shield, kUnchanged);
    return {{"id", by["id"]}, {"targetX", target["currentX"]}, {"targetY", target["currentY"]}, {"list", List{hit}}};
}

// The player's cast at the monster of this id: it strikes back, or falls. The player never dies of it.
STEP("strike", "value") {
    constexpr int kWeight = 3, kPain = 8;
    Value player = call.player();
    for (const Value& monster : monsters(call.state()).items()) {
        if (monster["id"] != args[1] || monster["death"] == 1) continue;
        double harm = kWeight * randomInt(player["minAttack"].i(), player["maxAttack"].i());
        monster.set("curHp", std::max(0.0, monster["curHp"].num() - harm));
        call.send(S_351_SkillUseResp, blow(player, monster));
        if (monster["curHp"].num() <= 0) {
            monster.set("death", 1);
            return call.emit("kill", monster);
        }
        player.set("curHp", std::max(1.0, player["curHp"].num() - randomInt(1, kPain)));
        return call.send(S_351_SkillUseResp, blow(monster, player));
    }
}

}  // namespace Practice
