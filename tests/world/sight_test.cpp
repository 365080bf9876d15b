// Who comes into sight, what becomes of them, and how they leave.
#include "in_world.h"

#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/monsters.h"
#include "engine/http.h"
#include "native/downloads.h"

using namespace Const;

namespace {

// The figures enter by the messages of the server. Their values, the plates over their heads and
// the events then tell what the game made of them.
class Sight : public InWorld {
protected:
    // Rows that the practice game has no use for
    static void addRow(const char* id, Value row) {
        // The id stands in the row as well as being its key, as in the rows of the table. The row
        // goes into the table shared by all tests, so whoever adds one has to remove it.
        row.set("id", id);
        GameConfigManager::gameMonsters.all().set(std::string(id), row);
    }
};

}  // namespace

TEST_F(Sight, EnemiesAreAnnouncedAndLeaveWithAWord) {
    // In this mode the family decides: "mate" of g1 is not announced, nor is "child" with level
    // 100, but "foe" of g2 is.
    net().mAttackMode = ATTACK_MODE_FAMLIY;
    listen(EVENT_ADD_ATTACKER);
    listen(EVENT_REMOVE_ATTACKER);
    listen(EVENT_GHOST_REMOVE);
    seePlayer("mate", {{"familyId", "g1"}});
    seePlayer("child", {{"lv", 100}});
    EXPECT_EQ(eventNames(), "");
    seePlayer("foe", {{"familyId", "g2"},
                      {"titleList", List{{{"intValue", 0}, {"strValue", "ch0001"}}, {{"intValue", 1}, {"strValue", "ch0031"}}}}});
    EXPECT_EQ(eventNames(), "EVENT_ADD_ATTACKER");
    // Of the two titles, the one marked with intValue 1 is worn.
    EXPECT_EQ(valueOf("foe", net_title), "ch0031");
    EXPECT_EQ(valueOf("foe", net_kuafu_score), -1) << "at home nobody has one, and the server need not say so";
    seePlayer("foe", {{"currentX", 5}});
    EXPECT_EQ(valueOf("foe", net_x), 22) << "who is here already stays as it is";

    // Whoever hears that somebody leaves may still want to look him up, so the event has to come
    // before he is removed. Once false, the flag stays false.
    bool known = true;
    net().addEventListener(EVENT_GHOST_REMOVE, [&](const Value&) { known = known && NetCC::getGhostByID("foe"); });
    MainRole::_aimGhostID = "foe";
    // "nobody" was never in sight. His id in the list must neither disturb the others nor bring an
    // event of its own.
    push(S_173_NoticeMultipleToLeaveResp, {{"list", List{"foe", "nobody"}}});
    // eventNames() tells what has come since it was last asked, so the arrival of "foe" is not in
    // the list again.
    EXPECT_EQ(eventNames(), "EVENT_REMOVE_ATTACKER EVENT_GHOST_REMOVE");
    EXPECT_TRUE(known);
    EXPECT_FALSE(NetCC::getGhostByID("foe"));
    EXPECT_FALSE(MainRole::_aimGhostID);
}

TEST_F(Sight, ATitleThatMovesShowsItsNameUntilItsArtHasCome) {
    // Answers the downloads without a network: a list of one frame and a picture of 8 by 8 with
    // three bytes to the pixel, 192 in all.
    Http::Fake server;
    server.answer("460511.json", 200, "[[[0, 0, 8, 8, -4, -4, 0]]]");
    server.answer("460511.png", 200, "P6 8 8 255\n" + std::string(8 * 8 * 3, '\x7f'));
    CCDownManager::setAddress("https://host/res");
    seePlayer("lord", {{"titleList", List{{{"intValue", 1}, {"strValue", "ch0011"}}}}});
    // Taken before any time passes, while the art is still on its way. The same image must change
    // its picture once both answers are in.
    const Image title = plateOf("lord").child("mTitileSpr").as<Image>();
    EXPECT_EQ(title.picture(), "460511");
    step(1);
    // The address is shared, so it is taken back before the last check, for the sake of the tests
    // that follow.
    CCDownManager::setAddress("");
    EXPECT_EQ(title.picture(), "");
}

TEST_F(Sight, SomeMapsHideWhoOthersAre) {
    // Rule 2 covers name, guild, clothes and weapon at once. The player below is given all sorts
    // of details, so that there is something to hide.
    net().mapShieldRule = List{2};
    seePlayer("p", {{"familyId", "g2"}, {"familyname", "听雨阁"}, {"rank", "1"}, {"zhuanshengLv", 2}, {"weaponItemId", "E3000001"}});
    EXPECT_EQ(lineOf("p", "mNameLabel").text(), "*****");
    EXPECT_FALSE(plateOf("p").child("mOtherLabel"));
    EXPECT_EQ(valueOf("p", net_cloth), getDefaultCloth(0));
    EXPECT_EQ(valueOf("p", net_weapon), 0);
    // Rules 0 and 1 together still hide the name but leave guild and weapon to be seen.
    net().mapShieldRule = List{0, 1};
    seePlayer("q", {{"familyname", "听雨阁"}, {"weaponItemId", "E3000001"}});
    EXPECT_EQ(valueOf("q", net_name), "*****");
    EXPECT_EQ(valueOf("q", net_guild_name), "听雨阁");
    EXPECT_NE(valueOf("q", net_weapon), 0);
}

// The nearest friends make room first, the target never.
TEST_F(Sight, NoMorePlayersThanTheLimit) {
    // The players in sight who are not hidden, joined in the order in which they came.
    auto shown = [&] {
        std::string ids;
        for (const std::string& id : NetCC::getNearGhost(GHOST_PLAYER))
            if (!valueOf(id, net_shield)) ids += id;
        return ids;
    };
    // With room for four, the first four to come are shown; "f" then appears as a fifth because he
    // is the target.
    G_AVATAR_LIMIT = 4;
    for (const char* id : {"a", "b", "c", "d", "e", "f"})
        seePlayer(id, *id == 'c' ? Record{{"familyname", "青云门"}} : *id == 'e' ? Record{{"teamId", "t1"}} : Record{});
    EXPECT_EQ(shown(), "abcd");
    CCGhostManager::selectSomeOne("f");
    EXPECT_EQ(shown(), "abcdf") << "one sees whom one fights";
    // From here on "a" is the target. The aim is set directly, and the change of settings in the
    // loop makes the game choose anew.
    MainRole::_aimGhostID = "a";
    struct Case { int limit, shieldGuild; const char* shown; };
    // "c" has the guild name and "e" the team. At 4 these two make room, at 3 "b" goes as well,
    // and at 0 the target alone is left. With ShieldGuild on, "c" is hidden even where there is
    // room for six. The rounds follow on from each other, so they also show that the hidden come
    // back.
    const Case cases[]{
        {6, 0, "abcdef"}, {4, 0, "abdf"}, {3, 0, "adf"}, {6, 1, "abdef"}, {4, 1, "abdf"}, {0, 0, "a"},
    };
    for (const auto& one : cases) {
        UserConfig::setConf("ShieldGuild", one.shieldGuild);
        UserConfig::setConf("AVATAR_LIMIT", one.limit);
        EXPECT_EQ(shown(), one.shown) << one.limit << " " << one.shieldGuild;
    }
}

TEST_F(Sight, MonstersOfAllKinds) {
    addRow("cart", {{"name", "镖车"}, {"subType", 1222}, {"mainType", 1}, {"quality", 1}});
    addRow("walkin", {{"name", "商人"}, {"mainType", 2}, {"npcId", "N1010101"}});
    addRow("timed", {{"name", "宝箱"}, {"mainType", 996}, {"quality", 1}, {"leftTimeStr", "x"}});
    listen(EVENT_ADD_ATTACKER);

    // Neither of these two comes into sight: one is meant for somebody else, by its pars, and the
    // other has no row.
    seeMonster("hidden", "Mb3020301", {{"pars", List{"somebody"}}});
    seeMonster("unknown", "no such row");
    EXPECT_TRUE(NetCC::getNearGhost(GHOST_MONSTER).empty());
    // The list is a walk: from column 10 to 12, then down to row 13.
    seeMonster("boss", "Mb3020301", {{"list", List{{{"x", 12}, {"y", 10}}, {{"x", 12}, {"y", 13}}}}});
    EXPECT_EQ(lineOf("boss", "mNameLabel").text(), "[头目]\n昆仑狼王[20级]");
    // Told of again, now with values that would hide it or move it to column 1. Since it is here
    // already, nothing of that is taken over, and no second event comes.
    seeMonster("boss", "Mb3020301", {{"pars", List{"somebody"}}, {"currentX", 1}});
    EXPECT_EQ(valueOf("boss", net_x), 10);
    step(5);
    EXPECT_EQ(valueOf("boss", net_x), 12);
    EXPECT_EQ(valueOf("boss", net_y), 13) << "it goes on with the walk that it was on";
    EXPECT_EQ(eventNames(), "EVENT_ADD_ATTACKER");

    // With monsters hidden by the setting, his own cart must still be seen. It is a friend, cannot
    // be selected, and bears his name without the part before the dot.
    G_ShieldMon = 1;
    seeMonster("mine", "cart", {{"targetId", net().mId}, {"targetName", "yy_s2.云游"}});
    EXPECT_EQ(valueOf("mine", net_name), "云游的镖车");
    EXPECT_TRUE(valueOf("mine", net_not_selected));
    EXPECT_FALSE(valueOf("mine", net_shield));
    EXPECT_EQ(valueOf("mine", net_pk_relation), PK_FRIEND);
    // A global setting, put back before the next figures come.
    G_ShieldMon = 0;

    // A row with an npcId brings that figure into sight under its own id and not under "w".
    seeMonster("w", "walkin", {{"currentX", 15}, {"currentY", 12}});
    EXPECT_EQ(valueOf("N1010101", net_x), 15);
    // 90000 ms are kept as -90 seconds and shown as 1 minute 30.
    seeMonster("box", "timed", {{"lefttime", 90000}});
    EXPECT_EQ(valueOf("box", net_disapear_time), -90);
    EXPECT_EQ(lineOf("box", "mNameLabel").text(), "00:01:30");
    EXPECT_EQ(valueOf("box", net_pk_relation), PK_COLLECT);
    for (const char* id : {"cart", "walkin", "timed"}) GameConfigManager::gameMonsters.all().remove(std::string(id));
}

TEST_F(Sight, DropsBelongToSomebody) {
    // Here each drop has a result of its own, and its owner's id besides.
    auto drop = [](const char* id, const char* item, const char* owner = "", int result = 1) {
        return Record{
            {"id", id}, {"chrId", item}, {"x", 21}, {"y", 21}, {"startX", 20}, {"startY", 20}, {"playerId", owner}, {"result", result},
        };
    };
    // Drops of another map are left out, although the message says nothing of a fault. So is the
    // item without a row in the next message.
    push(S_301_DropItemResp, {{"mapId", "elsewhere"}, {"result", 1}, {"list", List{drop("far", "I3100002")}}});
    push(S_301_DropItemResp, {{"mapId", "m30204"},
                              {"result", 1},
                              {"list", List{drop("none", "no such item"), drop("free", "I3100002"), drop("theirs", "I3100002", "r9")}}});
    push(S_4003_InitDropItemsResp, {{"mapId", "m30204"}, {"chrList", List{drop("old", "I3100002", "", 0)}}});
    EXPECT_EQ(NetCC::getNearGhost(GHOST_ITEM), (NetCC::Ids{"free", "theirs", "old"}));
    // A drop belongs to him if its result is 1 and no other player is named: "theirs" fails by its
    // owner, "old" by its result of 0.
    EXPECT_EQ(valueOf("free", net_item_owner), 1);
    EXPECT_EQ(valueOf("free", net_show_count), 1);
    EXPECT_EQ(valueOf("theirs", net_item_owner), 0);
    EXPECT_EQ(valueOf("old", net_item_owner), 0);
    // The protection ends: what belonged to another may now be taken by him too.
    push(S_343_IdMsg, {{"strValue", "theirs"}});
    EXPECT_EQ(valueOf("theirs", net_item_owner), 1);
    push(S_306_IntStrMsg, {{"strValue", "free"}});
    EXPECT_FALSE(NetCC::getGhostByID("free"));
}

TEST_F(Sight, TheDeadRiseAgain) {
    // In this mode "p" counts as an enemy, and so his rising is announced again further down.
    net().mAttackMode = ATTACK_MODE_ALL;
    seePlayer("p");
    push(S_354_IdMsg, {{"strValue", "p"}});
    EXPECT_TRUE(valueOf("p", net_dead));
    listen(EVENT_ADD_ATTACKER);
    listen(EVENT_SELFHP_CHANGE);
    // With death 1 the message changes nothing: he stays dead and nobody is told.
    push(S_357_ReliveResp, {{"id", "p"}, {"curHp", 70}, {"maxHp", 90}, {"x", 30}, {"y", 21}, {"death", 1}});
    EXPECT_TRUE(valueOf("p", net_dead));
    EXPECT_EQ(eventNames(), "");
    push(S_357_ReliveResp, {{"id", "p"}, {"curHp", 70}, {"maxHp", 90}, {"x", 30}, {"y", 21}, {"death", 0}});
    EXPECT_FALSE(valueOf("p", net_dead));
    EXPECT_EQ(CCGhostManager::getPixesAvatarByID("p").PAttr(avatar_x), 30);
    EXPECT_EQ(eventNames(), "EVENT_ADD_ATTACKER");

    push(S_354_IdMsg, {{"strValue", net().mId}});
    // For himself the field "death" is missing, and he rises all the same. What is told is his new
    // health and no enemy.
    push(S_357_ReliveResp, {{"id", net().mId}, {"curHp", 500}, {"maxHp", 500}, {"x", 20}, {"y", 20}});
    EXPECT_EQ(eventNames(), "EVENT_SELFHP_CHANGE");
}

TEST_F(Sight, PetsTellTheirOwnerAndTheirChance) {
    // The name keeps the server's s7 and loses the part before it, and a rate of 1 is shown as
    // 100%.
    push(S_4005_InitEyeHero,
         {{"chrList", List{{{"id", "h"},
                            {"resId", 1},
                            {"lv", 1},
                            {"chrId", "p"},
                            {"name", "yy_s7.甲"},
                            {"currentX", 21},
                            {"currentY", 20},
                            {"mabiRate", 1},
                            {"titleList", List{"ch0001", "ch0080"}}}}}});
    EXPECT_EQ(lineOf("h", "mNameLabel").text(), "白虎(s7.甲)");
    EXPECT_EQ(lineOf("h", "mOtherLabel").text(), "终极属性:100%麻痹");
    EXPECT_EQ(plateOf("h").child("mTitileSpr").as<Image>().picture(), "title_ch0080") << "the best of its titles";
    // The first setting takes away the name alone, the second, set to 2, the pet itself.
    UserConfig::setConf("ShieldPetName", 1);
    EXPECT_FALSE(lineOf("h", "mNameLabel").visible());
    UserConfig::setConf("ShieldPet", 2);
    EXPECT_TRUE(valueOf("h", net_shield));

    // The own one goes on with its chatter where it was, in one chain.
    net().mLevel = 10;
    net().hero = Record{{"id", "own"}, {"lv", 1}, {"resId", 1}, {"status", HERO_ATTACK}, {"x", 20}, {"y", 21}};
    ASSERT_TRUE(net().addMyHero());
    // Counted while his pet is there. If leaving did not end its chain of timers, coming back
    // would add a second one and the count would grow.
    size_t timers = Scheduler::count();
    push(S_173_NoticeMultipleToLeaveResp, {{"list", List{"own"}}});
    net().addMyHero();
    EXPECT_EQ(Scheduler::count(), timers);
    // The setting that hid the other pet is still on, but it does not touch his own.
    EXPECT_FALSE(valueOf("own", net_shield));
    // A pet at rest is not put on the map, and the call says so with false.
    net().hero.set("status", HERO_REST);
    EXPECT_FALSE(net().addMyHero());
}
