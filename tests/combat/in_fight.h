// A warrior on open ground at 20, 20, who knows the skills that a test teaches it.
#pragma once
#include "app/control/skill/SkillControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/skills.h"
#include "on_the_map.h"
#include "world/in_world.h"

// Base of the fighting tests. It enters the world with one plain stroke learnt and offers short
// ways to teach skills, place wolves, lay buffs and read back the casts.
class InFight : public InWorld {
protected:
    static constexpr int kBasic = 100001, kFlame = 100002, kSweep = 100005, kQuake = 100010, kWhirl = 100015, kCharge = 100020,
                         kRage = 100025, kThunder = 100035;
    static constexpr char kWolf[] = "Mo3020301";

    void SetUp() override {
        enter({{"vocation", 0}});
        learn({kBasic});
        // Messages of the entry must go, or a test would count them among its own.
        sent.clear();
    }

    // The rows are copies, which a test may change.
    static void learn(std::initializer_list<int> prefixes, int level = 1) {
        for (int prefix : prefixes) {
            Value row = GameConfigManager::getSkill(prefix, level).copy();
            // An id is the prefix followed by three digits of level: 100002 at level 1 gives
            // 100002001. A cooldown end of 0 makes the skill ready at once.
            net().skillInfo.set(prefix, {{"id", prefix * 1000 + level}, {"lv", level}, {"model", row}, {"cdEndTime", 0}});
        }
    }
    static Value rowOf(int prefix) { return net().getSkill(prefix)["model"]; }

    void wolf(const std::string& id, Tile at, int life = 1000) {
        seeMonster(id, kWolf, {{"currentX", at.x}, {"currentY", at.y}, {"curHp", life}, {"hp", life}});
    }
    void aimAtWolf(Tile at = {21, 20}) {
        wolf("w", at);
        CCGhostManager::selectSomeOne("w");
    }
    void buff(const std::string& id, const char* templateId, const char* instance, int count = 1) {
        push(S_392_UpdateBuffResp,
             {{"id", id}, {"buffers", List{Record{{"id", templateId}, {"buffid", instance}, {"count", count}, {"lastTime", 5000}}}}});
    }
    // The same message with a count of 0 for the same instance takes the buff off.
    void endBuff(const std::string& id, const char* instance) { buff(id, "", instance, 0); }

    // The prefixes of the casts since the last call.
    std::vector<int> casts() {
        // Reading empties the list, so a second call sees only newer casts. Dividing by 1000 drops
        // the level: 100002001 becomes 100002.
        std::vector<int> prefixes;
        while (Value cast = takeSent(C_351_SkillUse)) prefixes.push_back(cast["skillId"].i() / 1000);
        return prefixes;
    }
    static Avatar avatarOf(const std::string& id) { return CCGhostManager::getPixesAvatarByID(id); }
};
using Casts = std::vector<int>;
