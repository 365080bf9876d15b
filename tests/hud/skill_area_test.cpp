// The quick bar, the target list and the function grid, on the phone and on the PC.
#include "app/control/task/TaskControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"
#include "combat/in_fight.h"
#include "engine/input.h"

using namespace Const;

namespace {

// On the phone the slot with index n is drawn by the node "image" n+1: put(1, ...) shows on
// image2, and index 10 belongs to image11. The tests write the bar's data, send the event that
// makes it redraw, and read the nodes back.
class SkillBar : public InFight {
protected:
    // Item slots are counted from 1 behind QUICK_ITEM_INDEX, so this sum is the last of them.
    static constexpr int kLastItemSlot = QUICK_ITEM_INDEX + QUICK_ITEM;

    // A number is a skill, which is learnt before it is put on the bar, and a string is an item.
    // The list is filled before the event, since the bar redraws from it.
    static void put(int slot, const Value& id) {
        if (id.isNumber()) learn({id.i()});
        net().quickBarList.set(slot, {{"index", slot}, {"type", id.isNumber() ? 2 : 1}, {"id", id.str()}, {"isOpen", 1}});
        net().dispatchEvent(EVENT_QUICK_CHANGE, {{"index", slot}});
    }
    static Node area() { return LayerManager::getMiniSkill()->widget; }
    // An empty slot reads as 0. The id is read as a number, so this serves for skills and not for
    // items.
    static int heldBy(std::string_view slot) { return area().get(slot).fields()["data"]["id"].i(); }
    static std::string countOn(std::string_view slot) { return area().get(slot).get<Text>("txt_cd").text(); }
    static float shadeOn(std::string_view slot) { return area().get(slot).get<ProgressBar>("cd_mask").percent(); }
    // The times are in milliseconds and are stored before the event that shows them. With a
    // publicMs of 0 the skill has only its own cooldown.
    static void startCooldown(int prefix, double ms, double publicMs = 0) {
        rowOf(prefix).set("cd", ms);
        net().getSkill(prefix).set("cdStartTime", game::getTime());
        net().getSkill(prefix).set("cdEndTime", game::getTime() + ms);
        net().dispatchEvent(EVENT_SKILL_CDSHOW, {{"id", prefix}, {"pCD", publicMs}});
    }
    static void lend(std::initializer_list<int> prefixes) {
        learn(prefixes);
        List entries;
        // The index is taken before the entry is pushed, so the first skill gets 1 and lands on
        // image2 of the phone's bar. Index 0 stays without a lent skill.
        for (int prefix : prefixes) entries.push({{"index", entries.size() + 1}, {"type", 2}, {"id", prefix}, {"isOpen", 1}});
        net().dispatchEvent(EVENT_SKILL_LOCKBYVALUE, {{"datas", entries}});
    }
    static std::string listed() {
        std::string names;
        // Rows count from 1 and the loop ends at the first that does not exist. A hidden row is
        // skipped but does not end it.
        for (int at = 1; Node row = LayerManager::getTargetNode("miniskill", List{"list_near", at}); ++at)
            if (row.visible()) names += (names.empty() ? "" : " ") + row.get<Text>("txt_name").text();
        return names;
    }
    // The defaults make a grid button with a harmless command; the given fields are set afterwards
    // and so win over them.
    static void announce(const Value& fields) {
        Record row{{"aid", 1}, {"btnId", "sys_1013"}, {"cmd", List{"open", "Panel_sys_desc"}}};
        for (const auto& [key, value] : fields.fields()) row.set(key, value);
        net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", row}});
    }
    static Vec2 gridPlaceOf(std::string_view id) { return area().get("lay_fun").child(id).position(); }
};

class PcSkillBar : public SkillBar {
protected:
    void SetUp() override {
        // The platform is chosen before the common set-up, which would otherwise go on without the
        // PC's client.
        startClient("windows1");
        SkillBar::SetUp();
    }
    static void press(char key) {
        Input::key(Input::keyCode(key), true);
        Input::key(Input::keyCode(key), false);
    }
};

TEST_F(SkillBar, ATapCastsAndItsCooldownRunsOut) {
    put(1, kFlame);
    put(2, kSweep);
    aimAtWolf();
    tap("image2");
    // Without this the figure would go on fighting, and casts() could hold more than the one tap.
    MainRole::stopAutoFight();
    EXPECT_EQ(casts(), Casts{kFlame});
    step(0.25);
    EXPECT_EQ(countOn("image2"), "2");
    EXPECT_GT(shadeOn("image2"), 80);
    EXPECT_GT(shadeOn("image3"), 0) << "it waits for the public cooldown";
    EXPECT_EQ(countOn("image3"), "");
    step(2.2);
    // 2.45 seconds after the tap less than one second is left, and the count goes over to
    // fractions.
    EXPECT_TRUE(countOn("image2").starts_with("0."));
    net().dispatchEvent(EVENT_QUICK_CHANGE);       // a redraw within the last second still counts down
    EXPECT_TRUE(countOn("image2").starts_with("0."));
    step(1);
    EXPECT_EQ(countOn("image2"), "");
    EXPECT_EQ(shadeOn("image2"), 0);
}

TEST_F(SkillBar, ACooldownWithinThePublicOneHasNoCount) {
    put(1, kFlame);
    startCooldown(kFlame, 300, 800);
    // The skill's own 300 ms end before the public 800, so the slot is shaded but gets no number.
    EXPECT_EQ(shadeOn("image2"), 100);
    EXPECT_EQ(countOn("image2"), "");
}

TEST_F(SkillBar, ABuffThatHasCutAllOfACooldownEndsIt) {
    put(1, kFlame);
    startCooldown(kFlame, 3000);
    // A share of 1/6 takes 500 ms off 3000 and leaves 2.5 seconds. A share of 1 takes all of it,
    // so the end time must not lie ahead any more and the count must go at once.
    net().getSkill(kFlame).set("cd_p", 1.0 / 6);
    net().dispatchEvent(EVENT_SKILL_UPDATE_CDSHOW, {{"id", kFlame}});
    EXPECT_EQ(countOn("image2"), "2.5");
    net().getSkill(kFlame).set("cd_p", 1);
    net().dispatchEvent(EVENT_SKILL_UPDATE_CDSHOW, {{"id", kFlame}});
    EXPECT_LE(net().getSkill(kFlame)["cdEndTime"].num(), game::getTime());
    EXPECT_EQ(countOn("image2"), "");
}

TEST_F(SkillBar, ADragTurnsTheWheelAndCastsNothing) {
    put(1, kFlame);
    aimAtWolf();
    Vec2 from = shown("image2").worldBox().centre();
    // 80 points are far enough to count as a drag. The place is measured beforehand, because
    // image2 is hidden afterwards and image7 stands exactly where it was.
    Player::drag(from, from + Vec2{10, 80});
    EXPECT_EQ(casts(), Casts{});
    EXPECT_FALSE(shown("image2"));
    EXPECT_EQ(shown("image7").worldBox().centre(), from);
}

TEST_F(SkillBar, ATapCastsWhileAnotherFingerRestsOnTheBar) {
    put(1, kFlame);
    put(2, kSweep);
    aimAtWolf();
    const Vec2 resting = shown("image3").worldBox().centre();
    const Vec2 tapped = shown("image2").worldBox().centre();
    for (auto [finger, at] : {std::pair{1, resting}, {2, tapped}}) {
        Input::touch(Touch::Began, at, finger);
        // Each finger trembles by one point, which must not count as a drag, nor may the distance
        // between the two fingers be taken for one.
        Input::touch(Touch::Moved, at + Vec2{1, 1}, finger);
    }
    Input::touch(Touch::Ended, tapped, 2);
    EXPECT_EQ(casts(), Casts{kFlame});
    EXPECT_TRUE(shown("image2")) << "the wheel has not turned";
    // The resting finger is lifted after the checks, so that its release has no part in them.
    Input::touch(Touch::Ended, resting, 1);
}

TEST_F(SkillBar, NothingIsCastWhileABuffLeadsTheFigure) {
    put(1, kFlame);
    aimAtWolf();
    MainRole::notControl = true;
    // The skill, the basic attack and the automatic fight are three ways to strike, and notControl
    // has to block each of them.
    for (const char* button : {"image2", "btn_ptgj", "btn_zidong"}) tap(button);
    EXPECT_EQ(casts(), Casts{});
    EXPECT_FALSE(MainRole::_autoFight);
}

TEST_F(SkillBar, ASecondStageShowsAsLongAsItsBuff) {
    put(1, kSweep);
    // The buff comes before kQuake is learnt, so the slot must keep kSweep and not show a skill
    // the player does not have.
    buff(net().mId, "CombaBuff1", "early");
    endBuff(net().mId, "early");
    EXPECT_EQ(heldBy("image2"), kSweep) << "the second is not learnt yet";

    learn({kQuake});
    // The second round shows that the end of the buff has put the slot back into a state from
    // which the stage can come again.
    for (int round = 0; round < 2; ++round) {
        buff(net().mId, "CombaBuff1", "a");
        EXPECT_EQ(heldBy("image2"), kQuake);
        endBuff(net().mId, "a");
        EXPECT_EQ(heldBy("image2"), kSweep);
    }
}

TEST_F(SkillBar, WhoStrikesOnHisWayToADropFightsOn) {
    push(S_301_DropItemResp, {{"mapId", net().mCurMapId},
                              {"result", 1},
                              {"list", List{Record{{"id", "pill"}, {"chrId", "I2100001"}, {"count", 1}, {"x", 20}, {"y", 30}}}}});
    aimAtWolf();
    MainRole::pickByHand("pill");
    // The walk to the drop has begun when the attack is tapped. The look four seconds later is
    // there to see that the figure did not turn back to the drop.
    step(0.1);
    tap("btn_ptgj");
    EXPECT_FALSE(casts().empty());
    step(4);
    EXPECT_FALSE(casts().empty());
}

TEST_F(SkillBar, LentSkillsHoldTheBarUntilTheNextMap) {
    put(0, kRage);
    lend({kSweep, kFlame, kQuake});
    // This changes the player's own bar while the lent one covers it, so image5 stays empty until
    // the next map and shows kWhirl then.
    put(4, kWhirl);
    // The lent skills have the indexes 1 to 3. kFlame, the lowest, becomes the basic attack and
    // leaves its place on image3 empty, while kSweep and kQuake show on image2 and image4.
    EXPECT_EQ((std::vector{heldBy("image1"), heldBy("image2"), heldBy("image3"), heldBy("image4"), heldBy("image5")}),
              (std::vector{0, kSweep, 0, kQuake, 0}));
    aimAtWolf();
    tap("btn_ptgj");
    EXPECT_EQ(casts(), Casts{kFlame}) << "the lowest is the basic attack";
    push(S_158_SwitchMapResp, {{"mapId", "m10101"}, {"x", 40}, {"y", 46}});
    EXPECT_EQ(heldBy("image1"), kRage);
    EXPECT_EQ(heldBy("image5"), kWhirl);
}

TEST_F(SkillBar, LentSkillsThatRunOutGiveBackTheBarAndTheBasicAttack) {
    put(1, kRage);
    auto lend = [this](int type) {
        // Type 0 grants the skill and type 1 takes it away. The id is the prefix times 1000 plus
        // 1.
        push(S_363_AddSkillResp, {{"id", std::to_string(kFlame * 1000 + 1)}, {"type", type}, {"status", 1}, {"lefttime", 60000}});
    };
    lend(0);
    net().dispatchEvent(EVENT_SKILL_LOCKBYVALUE, {{"datas", net().getLimitSkills()}});
    // A single lent skill is also the lowest, so it goes to the basic attack and the bar shows
    // nothing. When it is taken away, kRage returns and the attack button casts kBasic again.
    EXPECT_EQ(heldBy("image2"), 0);
    lend(1);
    EXPECT_EQ(heldBy("image2"), kRage);
    aimAtWolf();
    tap("btn_ptgj");
    EXPECT_EQ(casts(), Casts{kBasic});
}

TEST_F(SkillBar, TheKnockBackIsGrantedForOneTryAndTheComboByTheServer) {
    learn({SKILL_JT, SKILL_MAIN_LIANJI});
    // With nine seconds of cooldown left the tap cannot cast, but it still uses up the grant: the
    // button goes and index 10 is emptied.
    net().getSkill(SKILL_JT).set("cdEndTime", game::getTime() + 9000);
    net().dispatchEvent(EVENT_SKILL_ADD_OR_REMOVE, {{"msg", Record{{"id", "170001001"}, {"type", 0}}}});
    tap("image11");
    EXPECT_EQ(casts(), Casts{});
    EXPECT_FALSE(shown("image11"));
    EXPECT_FALSE(net().quickBarList[10]);

    // The combo's button stays in view in both states. A 0 from the server turns it grey and a 1
    // gives it its colour back.
    push(S_3353_IntIdMsg, {{"intValue", 0}});
    EXPECT_TRUE(shown("image12").get("imageskill").gray());
    push(S_3353_IntIdMsg, {{"intValue", 1}});
    EXPECT_FALSE(shown("image12").get("imageskill").gray());
}

TEST_F(SkillBar, ALentSkillComesBackToItsSlot) {
    put(1, kFlame);
    net().emptySlot(1);                            // the player has moved it
    put(2, kFlame);
    auto lend = [this](int type) { push(S_363_AddSkillResp, {{"id", std::to_string(kFlame * 1000 + 1)}, {"type", type}}); };
    // Taking the skill away empties its slot. The grant that follows must bring it back to index
    // 2, where it was last, and not to index 1, where it was first.
    lend(1);
    EXPECT_EQ(heldBy("image3"), 0);
    lend(0);
    EXPECT_EQ(heldBy("image3"), kFlame);
}

TEST_F(SkillBar, AnItemThatHasRunOutIsOfferedForSale) {
    put(kLastItemSlot, "I2206001");
    listen(EVENT_QUICK_BUY);
    tap("btn_xiaoyuan_1");
    ASSERT_EQ(events.size(), 1u);
    // The player has none of the item, so the tap asks to buy it instead of using it, with 99999
    // as the count.
    EXPECT_EQ(events[0]["itemId"], "I2206001");
    EXPECT_EQ(events[0]["count"], 99999);
}

TEST_F(SkillBar, TheFunctionViewReturnsByItselfUnlessAWindowIsOpen) {
    tap("btn_qiehuan");
    EXPECT_FALSE(shown("lay_fight"));
    // The window's level is set before it opens, as this is what lets it hold the view.
    LayerManager::getComponentByName("Panel_sys_desc")->def.layerLv = 2;
    open("Panel_sys_desc");
    const double stays = GameConfigManager::getGlobalInt("funcToFightCD").num();
    // The window is open for five seconds longer than the delay and the view does not change. The
    // delay then starts anew at the closing: half a second before its end showState is still 1,
    // and soon after it is 0.
    step(stays + 5);
    LayerManager::close("Panel_sys_desc");
    step(stays - 0.5);
    EXPECT_EQ(LayerManager::getMiniSkill()->var["showState"], 1);
    step(2);
    EXPECT_EQ(LayerManager::getMiniSkill()->var["showState"], 0);
    EXPECT_TRUE(shown("btn_ptgj"));
}

TEST_F(SkillBar, TheHangUpButtonGivesWayToTheTitleOnItsMap) {
    // The level is taken from the opening rule itself, so the button is due on an ordinary map.
    net().mLevel = FunManager::getOpenByDataId("so_1056")["par"][1].i();
    auto shownOn = [](const char* map) {
        net().mCurMapId = map;
        net().dispatchEvent(EVENT_MAP_ENTER);
        return std::string(shown("btn_autoHangup") ? "button" : "") + (shown("panel_title") ? "title" : "");
    };
    std::string home = net().mCurMapId;
    EXPECT_EQ(shownOn("m81611"), "title");
    EXPECT_EQ(shownOn(home.c_str()), "button");
}

TEST_F(SkillBar, GridButtonsFollowTheirOrderAndComeOnce) {
    announce({{"id", "late"}, {"colId", 7}, {"rowId", 5}});
    announce({{"id", "early"}, {"colId", 7}, {"rowId", 2}});
    announce({{"id", "none"}, {"colId", 7}, {"rowId", 0}});
    // Column 7 is six steps of 85 to the left of 317. The rows 2 and 5 are taken as an order and
    // not as places: "early" stands at 350 and "late" directly below at 273, although "late" came
    // first. A row of 0 gives no button.
    EXPECT_EQ(gridPlaceOf("early"), (Vec2{317 - 6 * 85, 350}));
    EXPECT_EQ(gridPlaceOf("late"), (Vec2{317 - 6 * 85, 273}));
    EXPECT_FALSE(area().has("none"));

    size_t buttons = area().get("lay_fun").childCount();
    // The same id again must not add a second button, but needOpen runs its command at once.
    announce({{"id", "late"}, {"colId", 7}, {"rowId", 5}, {"needOpen", 1}});
    step();
    EXPECT_EQ(area().get("lay_fun").childCount(), buttons);
    EXPECT_TRUE(isOpen("Panel_sys_desc"));
}

TEST_F(SkillBar, TheTargetListSortsWhenItOpensAndThenAppends) {
    tap("btn_near");
    EXPECT_EQ(textOf("txt_tishi"), "无可攻击玩家");
    // Closes the empty list, so that the next tap opens it anew and sorts.
    tap("btn_near");
    seeMonster("far", "Mo1010101", {{"currentX", 28}, {"currentY", 20}});
    wolf("near", {24, 20});
    tap("btn_near");
    // The wolf stands nearer and comes first although it was seen second. The boss is nearer
    // still, but it arrives while the list is open and goes to the end.
    EXPECT_EQ(listed(), "荒原野狼 野兔");
    seeMonster("boss", "Mb3010101", {{"currentX", 21}, {"currentY", 20}});
    net().dispatchEvent(EVENT_ADD_ATTACKER, {{"par", NetCC::getGhostByID("boss")}});
    EXPECT_EQ(listed(), "荒原野狼 野兔 夔牛[普通]");
    net().dispatchEvent(EVENT_GHOST_DIE, {{"par", NetCC::getGhostByID("near")}});
    // With the wolf dead the rows have moved up, and the boss is now the second.
    tap("list_near", 2);
    EXPECT_EQ(MainRole::_aimGhostID, "boss");
}

TEST_F(SkillBar, TheTargetListComesBackAfterARandomFlight) {
    tap("btn_near");
    push(S_158_SwitchMapResp, {{"mapId", "m30204"}, {"x", 30}, {"y", 30}});
    EXPECT_FALSE(shown("Panel_mubiao"));
    // The flight has closed the list, and the cooldown of the item used for it is the sign to open
    // it again.
    net().dispatchEvent(EVENT_ITEM_CD, {{"id", "I2206001"}});
    EXPECT_TRUE(shown("Panel_mubiao"));
}

TEST_F(ClientTest, TheBountyListOpensByItselfUnlessTheMainTaskHuntsBossesHere) {
    standIn({"Panel_xsbosstip"});
    enterAsVeteran();
    serve(false);
    GameConfigManager::getMapInfo(net().mCurMapId).set("worldType", 3);
    // Closes the list of the call before, so that the result tells of this state alone. Group 4 in
    // state 0 opens the list, group 5 leaves it at the button, and state 2 shows neither.
    auto tell = [](int group, int state) {
        shut("Panel_xsbosstip");
        net().xuanshangInfo = {{"groupList", List{Record{{"intValue", group}, {"intValue2", 1}, {"intValue3", state}}}}};
        net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
        step(0.5);
        bool button = LayerManager::getTargetNode("miniskill", "btn_boss").visible();
        return std::string(button ? "button" : "") + (isOpen("Panel_xsbosstip") ? " list" : "");
    };
    EXPECT_EQ(tell(4, 0), "button list");
    EXPECT_EQ(tell(5, 0), "button");
    EXPECT_EQ(tell(4, 2), "");

    TaskControl::getMainTask().set("id", "T10101596");
    EXPECT_EQ(tell(4, 0), "button");
    push(S_4002_InitEyeMonster, {{"chrList", List{Record{{"id", "w"}, {"templateId", "Mo3020301"}, {"curHp", 9}, {"hp", 9}}}}});
    EXPECT_TRUE(shown("Panel_mubiao")) << "the next monster opens the target list";
    // worldType was changed in the shared map table, which is dropped so that later tests do not
    // meet the change.
    GameConfigManager::gameMaps.drop();
}

TEST_F(PcSkillBar, KeysCastUnlessThePlayerTypes) {
    // Index 9 belongs to the key R, and the first item slot to T. While the box has the focus, R
    // is typed text and must not cast.
    put(9, kFlame);
    aimAtWolf();
    EditBox box = EditBox::create({100, 30});
    area().add(box);
    box.focus();
    press('R');
    EXPECT_EQ(casts(), Casts{});
    box.blur();
    press('R');
    EXPECT_EQ(casts(), Casts{kFlame});

    put(QUICK_ITEM_INDEX + 1, "I2206001");
    listen(EVENT_QUICK_BUY);
    press('T');
    EXPECT_EQ(eventNames(), "EVENT_QUICK_BUY");
}

TEST_F(PcSkillBar, LentSkillsTakeTheFirstKeys) {
    lend({kSweep, kFlame});
    // The PC fills its keys from the first one and keeps the lowest skill among them, so kFlame
    // shows on the second key.
    EXPECT_EQ((std::vector{heldBy("image1_1"), heldBy("image1_2"), heldBy("image1_3")}), (std::vector{kSweep, kFlame, 0}));
}

TEST_F(PcSkillBar, ANewIconFliesToWhereItsButtonWillStand) {
    announce({{"id", "first"}, {"pc_rowId", 5}, {"pc_colId", 2}});
    Record second{{"id", "second"}, {"pc_rowId", 5}, {"pc_colId", 5}};
    // The goal is asked for before the button exists and must match the place it gets afterwards.
    Value goal = LayerManager::callPanel("miniskill", "getFunPos", second);
    announce(second);
    EXPECT_EQ(gridPlaceOf("first").x, 186);
    // The columns 2 and 5 give neighbouring places 75 apart, since the gap between the ids is
    // closed.
    EXPECT_EQ(gridPlaceOf("second").x, 111);
    EXPECT_NEAR(shown("second").worldBox().centre().x, goal["x"].num(), 0.1);
    EXPECT_NEAR(shown("second").worldBox().centre().y, goal["y"].num(), 0.1);
}

TEST_F(PcSkillBar, TheBarKeepsToTheMiddleOfAWiderWindow) {
    // The bar has to be placed anew after the change of size, so its centre is compared with that
    // of the window after a step.
    View::resize({1900, 955});
    step();
    EXPECT_NEAR(shown("lay_fight").x(), 750, 0.5);
    EXPECT_NEAR(shown("lay_fight").worldBox().centre().x, View::centre().x, 0.5);
}

}  // namespace
