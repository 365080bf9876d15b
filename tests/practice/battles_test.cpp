// Of every battle that has a time (res/practice/battles.json): it goes on without who leaves it, lets everybody out alive, and no
// loot is lost there.
#include <map>
#include <set>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "client_test.h"
#include "core/format.h"
#include "core/json.h"
#include "native/world/monster_quality.h"
#include "practice/rules/tables.h"

namespace {

// A test starts a battle by name with fight(), disturbs it, by leaving, by a new login or by
// setting its end, and then compares the server's notes about it. The names come from the server's
// own list, so a battle added there is tested as well.
class Battles : public ClientTest {
protected:
    static constexpr char kHome[] = "m10101";

    // The state is asked for anew at each call. Whoever needs an earlier state must keep it before
    // stepping on.
    Value battle(const std::string& name) { return server.state()["battles"][name]; }
    void go(const std::string& map, double seconds) {
        server.run(R"([["go", "%s"]])", {map});
        step(seconds);
    }
    // Whoever the battle's rules call for comes, too.
    void fight(const std::string& name, double seconds) {
        go(battle(name)["maps"][1].str(), 0.5);
        // A battle without an end has not begun, although he has entered; then it is begun by
        // rule. One that is already running must not be begun again, since that could change its
        // end. Lists count from 1, so maps[1] is the first map.
        if (!battle(name)["ends"]) server.run(R"([["do", "begin battle", "%s"]])", {name});
        step(seconds);
    }
    // Those in a town leave everybody where he stands.
    bool isInTown(const std::string& name) { return Practice::table("GameMaps")[battle(name)["maps"][1]]["worldType"] == 1; }
    // The client ends, and the player comes back.
    void startAgain() {
        // The line is closed and the same character is chosen again by message, without going
        // through the windows of the login.
        net().onCloseSocketKuaFu();
        net().sendPbMsg(C_2_IdMsg, {{"strValue", game::selectedId}});
        step(3);
    }
    // What was reached and earned there: all that its rules keep, but for the damage that is cleared when one leaves.
    std::string reached(const std::string& name) {
        // The fields are removed from a copy, because the battle itself must keep them.
        const Value kept = battle(name).copy();
        for (const std::string field : {"grounds", "wornAt", "toldLife", "cleared", "place", "owner"}) kept.remove(field);
        return toJson(kept);
    }
    // The ids are joined in the order of the server's list, so two results are equal only if the
    // same monsters lie dead in the same order.
    std::string fallen() {
        std::string all;
        for (const Value& monster : server.state()["sight"]["monsters"].items())
            if (monster["death"] == 1) all += monster["id"].str() + " ";
        return all;
    }
    void fellSomebody() {
        // The first monster and the first other player there are felled, and where there is none
        // the loop does nothing. The monster is marked as dead before the event, since nobody has
        // really struck it; for the player the event alone is raised.
        server.run(
            R"~([["for", "one in slice(sight.monsters, 1, 1)", [["set", "one.death", 1], ["set", "one.curHp", 0], ["emit", "kill", "${one}"]]],
                       ["for", "one in slice(players[player.mapId], 1, 1)", [["emit", "defeat", "${one}"]]]])~");
        step(2);
    }
};

}  // namespace

TEST_F(Battles, AreAsTheyWereForWhoComesBack) {
    constexpr double kPreparation = 15, kAway = 5;
    enterAsVeteran();
    server.hurry(false);
    // The loop runs over a copy, since the fights change the battles while it goes on.
    const Value all = server.state()["battles"].copy();
    ASSERT_FALSE(all.empty());
    for (const auto& [key, pattern] : all.fields()) {
        const std::string name(key.text());
        fight(name, kPreparation);
        // Where he stands is asked only now, because the battle may have led him on from its first
        // map during the preparation.
        const std::string there = server.state()["player"]["mapId"].str();
        fellSomebody();
        const std::string before = reached(name), down = fallen();
        go(kHome, kAway);
        go(there, 0.4);
        // A stay, or a battle already won, need not be the same on return. The pattern was copied
        // before the fight, so a victory can only be found in the text taken after it.
        const bool isOver = pattern["isAStay"] || before.find("isWon") != std::string::npos;
        EXPECT_TRUE(isOver || reached(name) == before) << name << "\n" << before << "\n" << reached(name);
        EXPECT_TRUE(isOver || fallen() == down) << name << ": " << fallen();
        go(kHome, 1);
    }
}

TEST_F(Battles, AreAsTheyWereWhenTheClientStartsAgain) {
    constexpr double kPreparation = 15;
    enterAsVeteran();
    server.hurry(false);
    for (const auto& [key, pattern] : server.state()["battles"].copy().fields()) {
        const std::string name(key.text());
        if (name == "raid") continue;              // there is none without a miner
        fight(name, kPreparation);
        const std::string there = server.state()["player"]["mapId"].str();
        // All are wounded by half, so that a monster made anew would be noticed: one with 1000 has
        // 500 now, and a new one would have 1000 again.
        server.run(R"([["for", "one in sight.monsters", [["set", "one.curHp", "${one.hp / 2}"]]]])");
        const Value ends = battle(name)["ends"];
        startAgain();
        if (server.state()["player"]["mapId"] != there) go(there, 1);
        // If the battle had begun again at the login, its end would lie later than the one noted
        // before.
        EXPECT_EQ(battle(name)["ends"], ends) << name;
        for (const Value& monster : server.state()["sight"]["monsters"].items())
            EXPECT_LT(monster["curHp"].num(), monster["hp"].num()) << name << ": " << monster["id"].str();
        go(kHome, 1);
    }
}

TEST_F(Battles, InTheWildsABossStaysWoundedAndWhoWasCalledThereHasGone) {
    constexpr int kLife = 77;
    enterAsVeteran();
    go("m30204", 1);
    server.run(R"([["set", "sight.monsters[templateId='Mb3020401'].curHp", %d], ["spawn", "Mb0107"]])", {kLife});
    startAgain();
    std::map<std::string, Value> lives;
    // If a lost boss is missing from the map, lives[...] gives an empty value, which differs from
    // 77, so the check fails without an exception.
    for (const Value& one : server.state()["sight"]["monsters"].items()) lives[one["templateId"].str()] = one["curHp"];
    EXPECT_EQ(lives["Mb3020401"], kLife);
    EXPECT_FALSE(lives.contains("Mb0107"));
}

TEST_F(Battles, LetTheDeadOutAliveAndGiveNothingToWhoComesAtTheirEnd) {
    const std::set<std::string> havePrizesForTakingPart{"cityWar", "maze"};
    enterAsVeteran();
    server.hurry(false);
    step(3);                                       // he picks up what lies about
    auto owned = [this] {
        const Value state = server.state();
        return formatText("%d things, %d mails, %d money", {state["items"].size(), state["mail"]["box"].size(), net().mMoney});
    };
    for (const auto& [key, pattern] : server.state()["battles"].copy().fields()) {
        const std::string name(key.text());
        // A battle in a town leads nobody home at its end, so the checks below do not hold for it.
        if (isInTown(name)) continue;
        fight(name, 3);
        const std::string before = owned();
        // The end is set four seconds ahead and he dies at once, so he is dead when it comes. The
        // eight seconds that follow cover both the end and the way home.
        server.run(R"([["set", "battles.%s.ends", "${now + 4000}"], ["set", "net_hp", 0], [354, {"strValue": "${player.id}"}]])", {name});
        step(8);
        EXPECT_EQ(net().mCurMapId, kHome) << name;
        EXPECT_FALSE(MainRole::isDead()) << name;
        if (!havePrizesForTakingPart.contains(name)) EXPECT_EQ(owned(), before) << name;
        EXPECT_EQ(battle(name)["ends"], 0) << name;
    }
}

// Whatever lets him onto a map of bosses for money or goods.
TEST_F(Battles, CostNothingMoreToWhoIsAlreadyThere) {
    // The change must be made before he enters.
    server.changeVeteran(R"([["day", 50]])");
    enterAsVeteran();
    server.hurry(false);
    server.run(R"([["gm", "gmawaken"]])");
    // Every item with its count goes into the text along with money and points, so payment in any
    // of these makes it differ.
    auto owned = [this] {
        std::string all = formatText("%d %d", {net().getDiamond(), net().mMoney});
        for (const Value& item : server.state()["items"].items()) all += " " + item["id"].str() + "*" + item["count"].str();
        for (auto points : {Const::attr_FairyNum, Const::attr_smbzCount}) all += " " + net().getPlayerValue(points).str();
        return all;
    };
    std::set<std::string> maps;
    for (const Value& row : Practice::rows("GameMonsters").items())
        if (row["quality"] == MonsterQuality::Boss && row["mapId"]) maps.insert(row["mapId"].str());
    int askingMoney = 0;
    // Which of the three requests opens a map is not known beforehand, so each is tried from home.
    // Where he isn't let in, or nothing changed hands, there is nothing to compare.
    for (const std::string& map : maps)
        for (int request : {C_157_Str2Msg, C_160_IdMsg, C_181_Str2Msg}) {
            if (net().mCurMapId != kHome) go(kHome, 0.5);
            const std::string outside = owned();
            net().sendPbMsg(request, {{"strValue", map}});
            step(0.5);
            const std::string inside = owned();
            if (net().mCurMapId != map || inside == outside) continue;
            ++askingMoney;
            net().sendPbMsg(request, {{"strValue", map}});
            step(0.3);
            EXPECT_EQ(owned(), inside) << map;
        }
    // Without this, the test would pass even if every entry had been skipped above.
    EXPECT_GT(askingMoney, 5);
}

TEST_F(Battles, LoseNothingThatAFullBagCantHold) {
    enterAsVeteran();
    server.hurry(false);
    // The bag is filled to its last place, so the loot dropped later can only go elsewhere.
    server.run(R"~([["for", "n in range(1, room)", [["give", "E3000001"]]]])~");
    auto mailed = [this] { return server.state()["mail"]["box"].size(); };
    // It returns the number of mails while he is still on the map, so that the mail sent on
    // leaving, or at the battle's end, shows as an increase.
    auto fightFor = [&](const std::string& map) {
        go(map, 3);
        server.run(R"([["drop", "E3000002;E3001002"]])");
        step(3);
        return mailed();
    };
    for (const auto& [key, pattern] : server.state()["battles"].copy().fields()) {
        const std::string name(key.text()), map = pattern["maps"][1].str();
        size_t before = fightFor(map);
        go(kHome, 1);
        EXPECT_GT(mailed(), before) << name << ": he left";
        if (isInTown(name)) continue;
        before = fightFor(map);
        server.run(R"([["set", "battles.%s.ends", "${now + 2000}"]])", {name});
        step(4);
        EXPECT_GT(mailed(), before) << name << ": it ended";
    }
    const std::string ownBosses = "m83003", hangUp = "m30203";
    // No battle ends on these two maps, and he stays there. After three minutes the two things
    // dropped must have come, together in one mail.
    for (const std::string& map : {ownBosses, hangUp}) {
        const size_t before = fightFor(map);
        step(180);
        EXPECT_EQ(mailed(), before + 1) << map << ": what would vanish";
    }
}
