// The player on an empty map, where tests say who comes into sight.
#pragma once
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "client_test.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

// Logs a character in, puts it on tile 20, 20 of a map and gives tests the messages that fill the
// scene. SetUp enters first, so figures are added to a map that is already there. The see methods
// send a complete record in which the test's fields replace the defaults, and changeValues then
// alters single values. Results can be read on two sides: valueOf gives the ghost's data, plateOf
// and lineOf what is drawn over it.
class InWorld : public ClientTest {
protected:
    void SetUp() override { enter({}); }
    void enter(const Value& character) {
        Record fields{{"lv", 150}, {"familyId", "g1"}, {"familyName", "青云门"}, {"teamId", "t1"}};
        // Written over the defaults, so a test names just what matters to it, and may also replace
        // the guild or the level.
        for (const auto& [key, value] : character.fields()) fields.set(key, value);
        enterGame(fields);
        push(S_158_SwitchMapResp, {{"mapId", "m30204"}, {"x", 20}, {"y", 20}});
        step(0);
        MainRole::stopAutoFight();                 // this map starts it, and the figure would wander off
    }

    // Two tiles beside the player by default, with full health and without a guild.
    void seePlayer(const std::string& id, const Value& fields = {}) {
        Record player{
            {"id", id},       {"name", "yy_s2." + id}, {"serverId", "yy_s2"}, {"lv", 150},
            {"currentX", 22}, {"currentY", 20},        {"curHp", 90},         {"maxHp", 90},
        };
        for (const auto& [key, value] : fields.fields()) player.set(key, value);
        push(S_4001_InitEyePlayer, {{"chrList", List{player}}});
    }
    // Ten tiles away from the player in both directions by default, so it stands apart unless a
    // test moves it.
    void seeMonster(const std::string& id, const char* kind, const Value& fields = {}) {
        Record monster{{"id", id}, {"templateId", kind}, {"currentX", 10}, {"currentY", 10}, {"moveSpeed", 100}, {"curHp", 50}, {"hp", 50}};
        for (const auto& [key, value] : fields.fields()) monster.set(key, value);
        push(S_4002_InitEyeMonster, {{"chrList", List{monster}}});
    }
    // Every value travels as text, 300 as "300", as the server sends it, so the client's
    // conversion is tested as well. The last parameter chooses another message with the same
    // layout.
    void changeValues(const std::string& id, std::initializer_list<std::pair<int, Value>> values, int message = S_353_updatePlayerAttr) {
        List list;
        for (const auto& [key, value] : values) list.push({{"intValue", key}, {"strValue", value.str()}});
        push(message, {{"id", id}, {"list", list}});
    }

    static Value valueOf(const std::string& id, int key) { return NetCC::getGhostByID(id).NetAttr(key); }
    static Node plateOf(const std::string& id) { return CCGhostManager::getPixesGhostByID(id).getNameSprite(); }
    static Text lineOf(const std::string& id, std::string_view name) { return plateOf(id).child(name).as<Text>(); }
};
