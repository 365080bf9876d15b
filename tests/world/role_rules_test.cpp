// What the player's own figure decides, one situation at a time.
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/main_role/parts.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/commands.h"
#include "world/in_world.h"

using namespace Const;

namespace {

// Nobody answers by himself here. A test pushes what the server would say, lets time pass with
// step(), and reads what was asked for with takeSent(); reply() then plays the server's answer.
class RoleRules : public InWorld {             // it stands on 20, 20 of the open ground of "m30204"
protected:
    // MainRole is static, so a way or a fight could outlive the test before. The list of messages
    // is emptied last, so that nothing sent by these preparations counts in a test.
    void SetUp() override {
        InWorld::SetUp();
        MainRole::stopMoveAndFight();
        MainRole::updateAttr();
        sent.clear();
    }
    // The values are written after the monster has come into sight and so replace what its row
    // gave it. This is how one kind of monster can play the calm one, the herb or the robot.
    void monster(const std::string& id, Tile at, std::initializer_list<std::pair<int, Value>> values = {}) {
        seeMonster(id, "Mo3020401", {{"currentX", at.x}, {"currentY", at.y}});
        for (const auto& [key, value] : values) NetCC::getGhostByID(id).setNetValue(key, value);
    }
    // The last argument goes out as the result of the whole message: 1 makes the drop his, 0
    // leaves it to others.
    void drop(const std::string& id, const char* item, Tile at, int mine = 1) {
        push(S_301_DropItemResp, {{"mapId", net().mCurMapId},
                                  {"result", mine},
                                  {"list", List{Record{{"id", id}, {"chrId", item}, {"count", 1}, {"x", at.x}, {"y", at.y}}}}});
    }
    static std::string idOf(const CCNetGhost& ghost) { return ghost.NetAttr(net_id).str(); }
    // Takes the request away as it reads it, so a second call tells of a newer request or gives an
    // empty text. A blank follows each id, hence the "here " in the tests.
    std::string picked() {                         // the drops of the next request, joined
        std::string ids;
        for (const Value& id : takeSent(C_322_BatchPickItemReq)["list"].items()) ids += id.str() + " ";
        return ids;
    }
    // Where his way leads, not where he stands.
    static Tile destination() { return {MainRole::getMainRole().PAttr(avatar_target_x), MainRole::getMainRole().PAttr(avatar_target_y)}; }
};

}  // namespace

TEST_F(RoleRules, OthersWalkWhereTheServerSays) {
    seePlayer("p2");
    // The message gives the goal, and he walks there, so some time must pass before his tile is
    // compared.
    push(S_154_MoveResp, {{"id", "p2"}, {"x", 25}, {"y", 22}});
    step(3);
    EXPECT_EQ(valueOf("p2", net_x), 25);
    EXPECT_EQ(valueOf("p2", net_y), 22);
}

// Whom -------------------------------------------------------------------------------------------------------------

TEST_F(RoleRules, TheNearestEnemy) {
    monster("far", {26, 20});
    monster("first", {23, 22});
    monster("second", {25, 20});                   // as near
    monster("calm", {21, 20}, {{net_bemonster, true}});
    monster("herb", {20, 21}, {{net_pk_relation, PK_COLLECT}});
    // Counted in tiles across plus down, "first" is 3 + 2 = 5 away and "second" 5 + 0 = 5, and the
    // one seen earlier wins. The calm one is 1 away and still passed over.
    EXPECT_EQ(idOf(MainRole::getNearEnemy()), "first");
    // With 0 the calm one counts too. The herb is just as near, but it is found by the search for
    // things to collect.
    EXPECT_EQ(idOf(MainRole::getNearEnemy(0)), "calm");
    EXPECT_EQ(idOf(MainRole::getNearCpllect(20, 20)), "herb");

    // An owner makes no difference on this map. After the change of map below, both owned ones are
    // passed over for "far", 6 tiles away.
    NetCC::getGhostByID("first").setNetValue(attr_guishu_name, "yy_s2.somebody");
    NetCC::getGhostByID("second").setNetValue(attr_guishu_name, "yy_s2.somebody");
    EXPECT_EQ(idOf(MainRole::getNearEnemy()), "first");
    net().mCurMapId = "m30101";                    // where who strikes first owns the monster
    EXPECT_EQ(idOf(MainRole::getNearEnemy()), "far");
    // Now all three have an owner, and the choice falls back on the nearest instead of on nobody.
    NetCC::getGhostByID("far").setNetValue(attr_guishu_name, "yy_s2.somebody");
    EXPECT_EQ(idOf(MainRole::getNearEnemy()), "first");
}

TEST_F(RoleRules, TheTargetButtonGoesRound) {
    // All three stand on one tile, so distance cannot decide between them and the round has to
    // remember who was chosen before. The robot stands nearer, but with job 0 it is not taken.
    for (const char* id : {"a", "b", "c"}) monster(id, {25, 20});
    monster("robot", {21, 20}, {{net_job, 0}});
    std::string order;
    for (int i = 0; i < 4; ++i) {
        MainRole::selecteNearMonster();
        order += MainRole::_aimGhostID.str();
    }
    EXPECT_EQ(order, "abca");
    // The aim is on "a" after four presses and the following on "b", so clearing the aim must
    // leave the other id alone.
    MainRole::_followTarget = "b";
    MainRole::clearAimGhost();
    EXPECT_FALSE(MainRole::_aimGhostID);
    EXPECT_EQ(MainRole::_followTarget, "b");       // somebody else is still followed
}

TEST_F(RoleRules, WhoLiesOnTheGroundIsNoTarget) {
    for (const char* id : {"fallen", "upright"}) {
        seePlayer(id);
        NetCC::getGhostByID(id).setNetValue(net_pk_relation, PK_ENEMY);
    }
    // He came into sight first and is an enemy like the other, so nothing but his health of 0
    // keeps him from being chosen.
    NetCC::getGhostByID("fallen").setNetValue(net_hp, 0);
    // The second press would go round to the next one, and there must be no next one.
    for (int i = 0; i < 2; ++i) {
        MainRole::selecteNearPlayer();
        EXPECT_EQ(MainRole::_aimGhostID, "upright");
    }
    EXPECT_EQ(idOf(MainRole::getNearEnemy(GHOST_PLAYER)), "upright");
}

TEST_F(RoleRules, PlacesToAttackFrom) {
    monster("below", {20, 26});
    // Reach 2 from a monster on row 26 gives row 24 of the same column, on the side from which he
    // comes.
    EXPECT_EQ(MainRole::findAttackPos("below", 2), (Tile{20, 24}));
    EXPECT_EQ(MainRole::findAttackPos("nobody"), std::nullopt);
    // Five to the left of column 7 would be column 2. The way ends at 5 whichever value the last
    // argument has.
    EXPECT_EQ(MainRole::findDirAttackPos(7, 20, DIR_LEFT, 5, true), (Tile{5, 20}));        // the wood around the map
    EXPECT_EQ(MainRole::findDirAttackPos(7, 20, DIR_LEFT, 5, false), (Tile{5, 20}));
    // Up and to the right adds to the column and takes from the row: 20 + 3 and 20 - 3.
    EXPECT_EQ(MainRole::findDirAttackPos(20, 20, DIR_UP_RIGHT, 3, true), (Tile{23, 17}));
    // The tile is drawn at random, so all that can be asked is that there is one and that it is
    // not blocked.
    std::optional<Tile> tile = MainRole::getRandomMovePos();
    ASSERT_TRUE(tile);
    EXPECT_FALSE(NetCC::getMap()->getLogicBlock(tile->x, tile->y));
}

// A skill pressed out of range: it walks up and strikes; what collects is no enemy.
TEST_F(RoleRules, ApproachesUntilInRange) {
    monster("m", {28, 20});
    CCGhostManager::selectSomeOne("m");
    // True means that the skill was accepted, not that it was used: the monster is 8 columns away,
    // and nothing may go to the server yet.
    EXPECT_TRUE(SkillControl::useSkill());
    EXPECT_NOT_SENT(C_351_SkillUse);
    step(4);
    EXPECT_EQ(takeSent(C_351_SkillUse)["targetId"], "m");
    // He stopped 2 columns short of the monster on 28 and struck from there.
    EXPECT_EQ(MainRole::getAttr(net_x), 26);
    step(2);
    EXPECT_EQ(takeSent(C_351_SkillUse)["targetId"], "m");          // and again, until it dies
    MainRole::ghostDie("m", {});
    // A last blow may still go out in this second. It is thrown away, and what counts is that none
    // follows.
    step(1);
    sent.clear();
    step(2);
    EXPECT_NOT_SENT(C_351_SkillUse);
}

// Drops ------------------------------------------------------------------------------------------------------------

TEST_F(RoleRules, SettingsSayWhatIsPickedUp) {
    using namespace ItemConst;
    // A row of an item, the setting that rules it, a value of that setting under which the item is
    // taken, and one under which it is left. Equipment of level 6 is taken at 6 and left at 7, so
    // the setting is the least level wanted.
    struct Case { Value row; int* setting; int allows, forbids, type; };
    const Case cases[]{
        {{{"id", "E3000001"}, {"type2", 0}, {"level", 6}, {"needLv", 60}}, &G_AutoPickEquip, 6, 7, PickUpType::EQUIP},
        {{{"type", 70}, {"needLv", 100}}, &G_AutoPickLevelDan, 100, 101, PickUpType::LEVEL_DAN},
        {{{"type2", 2500}, {"useMPPar", List{List{20}}}}, &G_AutoPickXianLi, 20, 50, PickUpType::XIANLI},
        {{{"type2", 3800}, {"useMPPar", List{List{20}}}}, &G_AutoPickGlod, 20, 50, PickUpType::MONEY},
        {{{"isMaterial", 1}}, &G_IsAutoPickCaiLiao, 1, 0, PickUpType::MATERIAL},
    };
    for (const Case& c : cases) {
        // The settings are global, so the old value is kept and put back at the end of the round.
        // A failed EXPECT does not leave the loop, and the value is restored then too.
        int before = std::exchange(*c.setting, c.allows);
        EXPECT_TRUE(MainRole::checkItemCanPick(c.row).pick) << c.type;
        *c.setting = c.forbids;
        EXPECT_FALSE(MainRole::checkItemCanPick(c.row).pick) << c.type;
        // With true as the second argument the item is taken although its setting forbids it.
        EXPECT_TRUE(MainRole::checkItemCanPick(c.row, true).pick) << c.type;
        EXPECT_EQ(MainRole::checkItemCanPick(c.row).type, c.type);
        *c.setting = before;
    }
    // An item that none of these settings rules is told by the type 999.
    EXPECT_EQ(MainRole::checkItemCanPick(Record{{"type", 21}}).type, 999);
}

TEST_F(RoleRules, PicksTheNearestFirstAndWaitsBetweenRequests) {
    drop("right", "I2100001", {21, 20});
    drop("below", "I2100001", {20, 21});           // rows are lower than columns are wide
    drop("here", "I2100001", {20, 20});
    // It lies on his own tile like "here", yet it must not turn up in any of the requests below.
    drop("not mine", "I2100001", {20, 20}, 0);
    MainRole::startAutoFight();
    step(0.1);
    EXPECT_EQ(picked(), "here ");
    reply(0);
    // At most half a second after the first request, which is still too soon. With the next 0.8 s
    // at least 1.2 s have gone by, and the second request may leave.
    step(0.4);
    EXPECT_EQ(picked(), "");                       // 615 ms between two
    step(0.8);
    EXPECT_EQ(picked(), "below ");
    // The answer as a whole is a success, but its list names the drop that was refused. "right"
    // has its turn first, and "below" comes again after it.
    reply(0, {{"list", List{"below"}}});           // refused: it will be asked for again
    step(1);
    EXPECT_EQ(picked(), "right ");
    reply(1);                                      // failed: nobody waits for that one
    step(2);
    EXPECT_EQ(picked(), "below ");
    reply(0);
    // With the drops dealt with, a monster beside him must be struck; a drop still waited for
    // would hold him back.
    monster("m", {21, 20});
    step(2);
    EXPECT_TRUE(takeSent(C_351_SkillUse));         // and the fight goes on
}

TEST_F(RoleRules, WhoStopsTheFightStandsStillBesideDrops) {
    drop("pill", "I2100001", {30, 20});
    MainRole::startAutoFight();
    // Long enough to set him walking toward the pill ten columns away, not long enough to get
    // there.
    step(0.3);
    MainRole::startCancelAutoFight();
    // The step under way may end before his column is noted. After that he must neither walk on
    // nor ask for the pill.
    step(1);
    const Value x = MainRole::getAttr(net_x);
    step(4);
    EXPECT_EQ(MainRole::getAttr(net_x), x);
    EXPECT_EQ(picked(), "");
}

TEST_F(RoleRules, ARefusedDropCanBeTappedAgainAndHoldsUpNoFight) {
    drop("pill", "I2100001", {20, 20});
    // Both requests fail. The second tap is heard only if the first failure has ended the waiting
    // for that drop.
    for (int tap = 0; tap < 2; ++tap) {
        MainRole::pickByHand("pill");
        step(1);
        EXPECT_EQ(picked(), "pill ");
        reply(1);
    }
    step(1);
    EXPECT_FALSE(MainRole::parts._targetItemId);
}

TEST_F(RoleRules, ADropOutOfReachIsAskedForFromWhereTheWayEnds) {
    drop("here", "I2100001", {20, 20});
    drop("behind the rock", "I2100001", {22, 20});
    MainRole::pickByHand("here");
    step(0.1);
    EXPECT_EQ(picked(), "here ");
    MainRole::pickByHand("behind the rock");
    // The walk is cut off and its end reported by hand at 20, 20, two columns short of the drop.
    // It must then be asked for from there, without another step.
    MainRole::getMainRole().clearAutoMove();
    MainRole::auto_move_end(20, 20, touch_to_pos);
    EXPECT_EQ(picked(), "") << "too soon after the first";
    // No second arrival is reported: the request that came too early has to be kept and sent by
    // itself when its time has come.
    step(1);
    EXPECT_EQ(picked(), "behind the rock ");
}

TEST_F(RoleRules, AFullBagTakesOnlyWhatNeedsNoRoom) {
    List items;
    // Each slot gets an item with a realId of its own, up to the size of the bag.
    for (int slot = 0; slot < ITEM_BAG_SIZE; ++slot)
        items.push(Record{{"id", "I2100001"}, {"realId", std::to_string(slot)}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", slot}});
    push(S_314_InitItemsControlerResp, {{"type", 1}, {"addList", items}});
    // Unless the bag really is full, the rest of the test would prove nothing.
    ASSERT_TRUE(net().isBagFull());
    listen(EVENT_TEXT_TIPS);
    drop("pill", "I2100001", {20, 20});
    drop("power", "I2500001", {22, 20});
    MainRole::startAutoPickup();
    step(2);
    // The pill lies under his feet and the other drop two columns away, but the pill would need a
    // slot. No tip appears as long as there is something that he can take.
    EXPECT_EQ(picked(), "power ");
    EXPECT_TRUE(events.empty());
    reply(0);
    // With the other drop answered for, the pill is all that is left. The search now finds nothing
    // that fits and says why.
    MainRole::startAutoPickup();
    ASSERT_FALSE(events.empty());
    EXPECT_EQ(events[0]["params"]["text"], "背包已满无法拾取");
}

// Travels ----------------------------------------------------------------------------------------------------------

TEST_F(RoleRules, ATravelReplacesAnotherUnlessItIsTheSame) {
    MainRole::startAutoMoveToMap({.mapId = "m30204", .x = 30, .y = 24, .flag = move_to_npc});
    step(0.2);
    MainRole::startAutoMoveToMap({.mapId = "m30204", .x = 30, .y = 24, .taskTarget = "autofight"});
    EXPECT_EQ(MainRole::_taskTarget, "autofight");                 // the same way, now with something to do
    // Listening starts here, so that the events of the first two orders cannot be taken for those
    // of the new travel.
    listen(EVENT_GUAJI_XUNLU);
    MainRole::startAutoMoveToMap({.mapId = "m30203", .x = 30, .y = 24});       // the same tile of another map
    EXPECT_FALSE(events.empty());
    EXPECT_EQ(destination(), (Tile{6, 24}));       // the way there

    // A blow of 500 ms is under way when the next travel is ordered. After 0.2 s he is still
    // striking; after 0.8 s the travel must have begun without a second order.
    MainRole::getMainRole().handleNotifyUseSkill(STATE_ATTACK, 20, 19, 500);
    MainRole::startAutoMoveToMap({.mapId = "m30204", .x = 25, .y = 25});
    step(0.2);
    EXPECT_EQ(MainRole::getState(), STATE_ATTACK); // after the blow
    step(0.6);
    EXPECT_EQ(destination(), (Tile{25, 25}));
    EXPECT_EQ(MainRole::getMainRole().PAttr(avatar_automove_flag), move_to_npc);           // that of the last travel with one
}

TEST_F(RoleRules, NoWayAndNoFlight) {
    // The change goes into the row that the game itself reads, not into a copy.
    Value row = GameConfigManager::getMapInfo("m30202");
    row.set("canFlyIn", 0);
    listen(EVENT_TEXT_TIPS);
    MyUtil::clickTaskAction(List{"goto", "m30202", 18, 22});
    step(1);
    // Taken back before the ASSERT, which leaves the test when it fails and would otherwise keep
    // the map shut to flying for the tests that follow.
    row.remove("canFlyIn");
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["params"]["text"], "当前地图无法寻路");
    EXPECT_NOT_SENT(C_157_Str2Msg);
}

TEST_F(RoleRules, AMapThatForbidsFlyingSaysSo) {
    push(S_158_SwitchMapResp, {{"mapId", "m80801"}, {"x", 20}, {"y", 20}});    // a battlefield
    listen(EVENT_TEXT_TIPS);
    // Two ways of flying, both refused: each tells him so once, which makes the two tips, and
    // neither sends its message.
    EXPECT_FALSE(net().flyByTransfer("m10101", {}, true));
    EXPECT_FALSE(net().flyByFeiXie("m10101", {}, true));
    ASSERT_EQ(events.size(), 2u);
    for (const Value& event : events) EXPECT_EQ(event["params"]["text"], "当前地图不允许传送");
    EXPECT_NOT_SENT(C_157_Str2Msg);
    EXPECT_NOT_SENT(C_164_Int2Str2Msg);
}

TEST_F(RoleRules, DepthFirstOverTheMaps) {
    // A small net of gates takes the place of the real one. D leads back to A, so a search that
    // forgot where it had been would go round in circles.
    GameConfigManager::mapTransfer.setRows(
        List{Record{{"mapId", "A"}, {"targetId", "B"}}, Record{{"mapId", "A"}, {"targetId", "D"}}, Record{{"mapId", "B"}, {"targetId", "C"}},
             Record{{"mapId", "D"}, {"targetId", "A"}}, Record{{"mapId", "D"}, {"targetId", "C"}}});
    // The way is given from its end and without the map where it starts: C, D means from A to D
    // and then to C. The way over B is just as short, but D, listed later, is tried first.
    EXPECT_EQ(MainRole::searchCrossMapPath("A", "C"), (std::vector<std::string>{"C", "D"}));
    // No gate leaves C. Being there already gives an empty list as well, so the caller cannot tell
    // the two apart by the result.
    EXPECT_TRUE(MainRole::searchCrossMapPath("C", "A").empty());
    EXPECT_TRUE(MainRole::searchCrossMapPath("A", "A").empty());
    // Brings back the real gates for the tests that follow.
    GameConfigManager::mapTransfer.load();
}

// What follows -----------------------------------------------------------------------------------------------------

TEST_F(RoleRules, Arrivals) {
    // The arrival is reported by hand, without a walk. On the tile of a gate it makes him ask the
    // server for the other map.
    MainRole::auto_move_end(6, 24, move_to_pos);   // the way to the map before
    EXPECT_EQ(takeSent(C_163_Str2Msg)["strValue2"], 3020401);
    MainRole::startAutoFight();
    MainRole::auto_move_end(6, 24, move_to_pos);
    EXPECT_NOT_SENT(C_163_Str2Msg);                // not in the middle of a fight
    // A fight still on would go for the drops below by itself and blur what the arrival does.
    MainRole::stopMoveAndFight();

    drop("one", "I2100001", {24, 24});
    drop("two", "I2100001", {24, 24});
    MainRole::auto_move_end(24, 24, touch_to_pos);
    EXPECT_EQ(picked(), "one two ");               // in one request

    MainRole::_taskTarget = "hangup";
    MainRole::auto_move_end(25, 25, move_to_pos);
    EXPECT_EQ(MainRole::_taskTarget, "hangup");    // for the next map
}

TEST_F(RoleRules, TheNextMapGoesOnWithTheTarget) {
    auto enter = [&](const char* map) { push(S_158_SwitchMapResp, {{"mapId", map}, {"x", 20}, {"y", 20}}); };
    MainRole::_taskTarget = "autofight";
    // The target starts the fight after a moment and not within the message that brings the new
    // map.
    enter("m10101");
    EXPECT_FALSE(MainRole::_autoFight);
    step(0.2);
    EXPECT_TRUE(MainRole::_autoFight);
    // Entering a map ends the fight that was on. A map marked "isAuto", as the next one, starts it
    // again at once, without any time passing.
    enter("m10101");
    EXPECT_FALSE(MainRole::_autoFight);
    enter("m82101");                               // "isAuto"
    EXPECT_TRUE(MainRole::_autoFight);
}

TEST_F(RoleRules, AnErrandGoesOnWhereverTheServerTakesHim) {
    const Value errand = List{"npc", "N3020401"};
    MyUtil::clickTaskAction(errand);
    // The server puts him on another map in the middle of the errand. What he was sent to do must
    // still be noted afterwards.
    push(S_158_SwitchMapResp, {{"mapId", "m10101"}, {"x", 40}, {"y", 46}});
    step(0.2);
    EXPECT_TRUE(MainRole::_taskTarget.same(errand));
}

TEST_F(RoleRules, StandingForAMinuteIsTold) {
    listen(EVENT_IDLE_TIME);
    // Nothing after 59 s, one event by 62 s, a second by 125 s: the count begins again after each
    // event.
    step(59);
    EXPECT_TRUE(events.empty());
    step(3);
    EXPECT_EQ(events.size(), 1u);
    step(63);
    EXPECT_EQ(events.size(), 2u);
    events = {};
    // Seventy blows, one each second, last longer than the minute. He never leaves his tile, so it
    // must be the blows that begin the count anew.
    for (int blow = 0; blow < 70; ++blow) {
        MainRole::getMainRole().handleNotifyUseSkill(STATE_ATTACK, 20, 20, 400);
        step(1);
    }
    EXPECT_TRUE(events.empty()) << "who strikes on the spot does not idle";
}

TEST_F(RoleRules, DeathsAreTold) {
    monster("m", {22, 20});
    CCGhostManager::selectSomeOne("m");
    listen(EVENT_GHOST_DIE);
    listen(EVENT_SELF_DEAD);
    listen(EVENT_SELF_RELIVE);
    // The death of the monster he aims at also takes the aim away, and it is the first of the
    // events.
    push(S_354_IdMsg, {{"strValue", "m"}});
    EXPECT_FALSE(MainRole::_aimGhostID);
    // His own death is another event than that of others, and it carries the id of whoever killed
    // him.
    MainRole::ghostDie(net().mId, {}, "r9");
    EXPECT_EQ(events[1]["params"], "r9");
    // The same death told by the server comes as a second event, which is why the list at the end
    // holds it twice. From here on he is dead and may not fly.
    push(S_354_IdMsg, {{"strValue", net().mId}});
    EXPECT_TRUE(MainRole::isDead());
    EXPECT_EQ(MainRole::mapCanFlyOut().why, "当前状态不允许传送");
    push(S_357_ReliveResp, {{"id", net().mId}, {"curHp", 100}, {"maxHp", 100}, {"x", 20}, {"y", 20}});
    EXPECT_FALSE(MainRole::isDead());
    EXPECT_EQ(eventNames(), "EVENT_GHOST_DIE EVENT_SELF_DEAD EVENT_SELF_DEAD EVENT_SELF_RELIVE");
}
