// Fights, tasks, the map and the red dots as a player meets them in the practice game: by taps on the HUD.
#include "app/UserConfig.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "combat/in_fight.h"
#include "edited_tables.h"
#include "engine/input.h"
#include "on_the_map.h"

using namespace Const;
using Player::until;
using RedNodeManager::checkIsShowRed;

namespace {

class ByTaps : public InFight {
protected:
    // Left empty to keep the base's preparation from running: each test enters by itself, as a
    // beginner or as a veteran with the attributes it needs.
    void SetUp() override {}

    void goTo(const std::string& place) {
        server.run(R"([["go", "%s"]])", {place});
        step(0.5);
        // The automatic fight may be on after the arrival and would move the character by itself,
        // so it is switched off.
        if (MainRole::_autoFight) tap("btn_zidong");
    }
    // Has the server put a boss two tiles to the left of the player, taps it, and answers its id
    // once it is the target.
    std::string meetBoss() {
        server.run(R"([["spawn", "Mb3010401", "${player.currentX - 2}", "${player.currentY}"]])");
        Value monsters = server.state()["sight"]["monsters"];
        // Lists count from 1, so the index size() is the last monster, the one just spawned.
        std::string boss = monsters[monsters.size()]["id"].str();
        Player::tapSomeone(boss);
        until("the boss as the target", [&] { return MainRole::_aimGhostID == boss; });
        return boss;
    }
    void untilCast(int prefix) {
        until("the cast of " + std::to_string(prefix), [&] { return std::ranges::count(casts(), prefix) > 0; }, 3);
    }
    static void tapSkill(int slot) {
        step(1);                                   // the public cooldown
        tap("image" + std::to_string(slot));
    }
};

TEST_F(ByTaps, TheFirstTaskOpensTheForgeWhoseIconFliesToTheHud) {
    rich = true;
    enterGame();
    serve();
    Node grid = LayerManager::getMiniSkill()->widget.get("lay_fun");
    // The forge has no button yet. Without this check its presence at the end would prove nothing.
    EXPECT_FALSE(grid.child("so_1016"));
    tap("panel_task");
    until("the guide's words", [] { return bool(shown("txt_dialogue")); }, 60);
    step(0.5);
    tap("btn_go");
    until("the announcement", [] { return bool(shown("img_sysicon")); });
    EXPECT_EQ(net().mLevel, 2);
    Node icon = shown("img_sysicon");
    // last follows the icon only while it exists, as a node that is gone has no box to ask. What
    // remains is the place where it was seen last.
    Vec2 start = icon.worldBox().centre(), last = start;
    until("the icon's landing", [&] {
        if (icon) last = icon.worldBox().centre();
        return !icon;
    });
    // The icon has to have travelled a good way to the right; vanishing where it appeared isn't
    // enough.
    EXPECT_GT(last.x, start.x + 100);
    EXPECT_TRUE(grid.child("so_1016"));

    until("the hunter's thanks", [] { return bool(shown("txt_dialogue")); }, 120);
    // The second task is a hunt, so the character must have struck on the way to the thanks.
    EXPECT_GE(casts().size(), 3u);
    tap("btn_go");
    until("the next level", [] { return net().mLevel == 3; });
}

TEST_F(ByTaps, EachSkillOfTheBarStrikesAndLendsItsSlotToItsSecondStage) {
    // The attack is kept low so that the boss outlives all the strikes of this test.
    enterAsVeteran({{"minAttack", 10}, {"maxAttack", 20}});
    std::string boss = meetBoss();
    // A strike counts when three things have happened: the cast was sent, the boss has less life
    // than before the tap, and a damage number is on the map. The life is read before the tap, as
    // the hit may land while the cast is awaited.
    auto expectStrike = [&](int slot, int prefix) {
        double life = valueOf(boss, net_hp).num();
        tapSkill(slot);
        untilCast(prefix);
        until("its damage", [&] { return valueOf(boss, net_hp).num() < life && !onTheMap("damage").empty(); }, 2);
    };
    expectStrike(1, kFlame);
    EXPECT_NE(shown("image1").get<Text>("txt_cd").text(), "");
    constexpr int kToSecondStage = 5;
    // The same slot is tapped twice. The first tap casts the skill, the second its next stage,
    // whose prefix is 5 higher: slot 2 gives kSweep, then kSweep + 5.
    for (auto [slot, first] : {std::pair{2, kSweep}, {3, kWhirl}, {5, kThunder}}) {
        expectStrike(slot, first);
        expectStrike(slot, first + kToSecondStage);
    }
    // The first stage here is a buff that hurts nobody, so expectStrike() would wait in vain for
    // damage. The tint of the character shows it instead.
    tapSkill(4);
    until("the buff's tint", [] { return MainRole::getMainRole().getDressSprite(0).color() != Color(); });
    expectStrike(4, kRage + kToSecondStage);
    until("the buff's end", [] { return MainRole::getMainRole().getDressSprite(0).color() == Color(); });
}

TEST_F(ByTaps, OneTapCastsTheWholeCombo) {
    const EditedTables edited(GameConfigManager::gameSkills);
    enterAsVeteran({{"minAttack", 10}, {"maxAttack", 20}});
    server.run(R"([["set", "pre.lianJiActive", 1], ["do", "lend combo skills"]])");
    meetBoss();
    // Drops what was sent on the way to the boss, so that the combo stands first in the
    // comparison.
    sent.clear();
    tapSkill(12);
    step(3);
    Casts cast = casts();
    cast.resize(5);                                // plain attacks go on after it
    // One tap on slot 12 must give the combo skill itself and then its four parts, in this order.
    // If fewer were cast, resize() has filled the list up and the comparison fails.
    EXPECT_EQ(cast, (Casts{SKILL_MAIN_LIANJI, 131015, 131016, 131010, 131011}));
}

TEST_F(ByTaps, TheJoystickBreaksAChant) {
    enterAsVeteran({{"minAttack", 10}, {"maxAttack", 20}});
    meetBoss();
    tapSkill(5);
    // The stick may only be moved once the chant runs; before that there is nothing to break.
    until("the chant", [] { return MainRole::curChaintSkill.has_value(); });
    Vec2 stick = LayerManager::getPanelByName("minirocker")->widget.worldBox().centre();
    Player::drag(stick, stick + Vec2{-60, 0});
    EXPECT_TRUE(takeSent(C_352_Str3Msg));
    // Gives the thunder time to come after all. Right after the drag its absence would say
    // nothing.
    step(2);
    EXPECT_EQ(std::ranges::count(casts(), kThunder), 0);
}

TEST_F(ByTaps, AHerbIsCollected) {
    enterAsVeteran();
    // The first journey brings the herb into sight, so that its position can be read. The second
    // puts the player three tiles to the right of it, close enough to tap.
    goTo("m30203");
    const std::string herb = "cj8010102_1";
    server.run(R"([["go", "m30203", %d, %d]])", {valueOf(herb, net_x).i() + 3, valueOf(herb, net_y)});
    step(0.5);
    if (MainRole::_autoFight) tap("btn_zidong");
    Player::tapSomeone(herb);
    until("the progress", [] { return isOpen("Panel_caijiprogress"); });
    until("the herb gone", [&] { return valueOf(herb, net_dead) == true; });
}

TEST_F(ByTaps, TheAutomaticFightDrinksBuysAndHasItsDropsFetched) {
    enterAsVeteran({{"minAttack", 40}, {"maxAttack", 50}});
    goTo("Mo3020301");
    // Takes away each item whose use restores life, then strikes the player for all but 100 of his
    // life: with 5000 he would be struck for 4900. The automatic fight is thus short of life and
    // without a drug, so it has to buy before it can drink.
    server.run(R"json([
        ["for", "item in slice(items, 1, size(items))", [
          ["if", "has(['M_HpAdd', 'M_HpAdd_P'], itemRow(item.id).useMPId[1])", [["take", "${item.realId}"]]]]],
        ["strike", {"id": "Mo3020301_1"}, "${player}", "${player.curHp - 100}"]])json");
    // Only what the automatic fight sends from here on may satisfy the waits below.
    sent.clear();
    tap("btn_zidong");
    until("a purchase", [&] { return bool(takeSent(C_327_IntStrMsg)); });
    until("a drug drunk", [&] { return bool(takeSent(C_303_Int2Str2Msg)); });
    until("a target struck", [&] { return !casts().empty(); });
    EXPECT_FALSE(MainRole::_autoPlayerPick) << "that is the pet's work";
    until("a drop fetched", [&] { return bool(takeSent(C_346_BatchPickItemReq)); });
    tap("btn_zidong");
    EXPECT_FALSE(MainRole::_autoFight);
}

TEST_F(ByTaps, WhoFallsToABossComesBack) {
    // Made to lose: 500 life and a defence of 1. With the automatic drug set to 0 below, nothing
    // keeps him alive.
    enterAsVeteran(
        {{"lv", 30}, {"curHp", 500}, {"hp", 500}, {"neijia", 0}, {"minAttack", 10}, {"maxAttack", 20}, {"minDefence", 1}, {"maxDefence", 1}});
    UserConfig::setConf("AutoDrugHp", 0);
    meetBoss();
    tap("btn_zidong");
    until("the ways back to life", [] { return bool(shown("btn_yuandi")); }, 60);
    step(3.5);
    // Which way back is offered depends on the map, so whichever button is there is taken.
    tap(shown("btn_fuhuodian") ? "btn_fuhuodian" : "btn_huicheng");
    until("life", [] { return !MainRole::isDead() && !shown("btn_yuandi"); });
    EXPECT_EQ(MainRole::getAttr(net_hp), 500);
}

TEST_F(ByTaps, TheMinimapShowsTheWayWhileItIsWalked) {
    enterAsVeteran();
    Tile start = playerTile();
    press("box_touch");
    Node map = shown("img_map"), marker = shown("img_player");
    Vec2 before = marker.position();
    Input::tap(map.toWorld({map.width() * 0.8f, map.height() * 0.5f}));
    step(1);
    // The goal is taken from the walk itself and not worked out from the tapped point.
    Tile goal{MainRole::_autoMoveX, MainRole::_autoMoveY};
    EXPECT_GT(distance(start, goal), 15);
    // Counted while the way is drawn on the map. After the arrival more than 10 children must have
    // gone: from 40, fewer than 30 may be left.
    size_t withPath = map.children().size();
    until("the goal", [&] { return playerTile() == goal; }, 60);
    step(1);
    EXPECT_NE(marker.position(), before);
    EXPECT_LT(map.children().size() + 10, withPath);
}

TEST_F(ByTaps, ANewSystemsButtonLandsWithItsDot) {
    constexpr int kLevelOfCards = 170;
    // One level short, so that the button appears during the game and not with the login.
    enterGame({{"lv", kLevelOfCards - 1}});
    serve();
    server.run(R"([["set", "net_level", %d]])", {kLevelOfCards});
    // Looked up anew on each call, since the button doesn't exist until some time after the level
    // has risen.
    auto button = [] { return LayerManager::getMiniSkill()->widget.get("lay_fun").child("so_116"); };
    until("the button", [&] { return bool(button()); }, 60);
    step(0.1);
    EXPECT_TRUE(checkIsShowRed(button()));
}

TEST_F(ByTaps, StonesLeadFromTheHudToTheForgingTabUntilTheyAreSpent) {
    enterGame({{"lv", 200}, {"bindMoney", "20000"}, {"gold", 0}, {"giveGold", 0}});       // too poor for any other system
    serve();
    server.run(R"([["set", "achievement.kinds", []]])");  // none is reached meanwhile
    net().IsActiveLianZhan = true;                 // what the player has not begun or seen yet would keep the switch red
    for (int furnace : {Const::attr_XuanBingLv, Const::attr_XueYuLv, Const::attr_LingBaoLv}) net().setPlayerValue(furnace, 1);
    RedNodeManager::updateForceRedStatus("so_116");
    for (const char* unseen : {"fumoCjfm", "fumoFmzx"}) RedNodeManager::updateForceNodeRedStatus(unseen);
    RedNodeManager::checkQH();
    // The starting point has to be without a dot, or the one seen after the stone was picked up
    // could have another cause.
    EXPECT_FALSE(checkIsShowRed(shown("btn_qiehuan")));
    // A single stone on the ground is what lights the whole chain: the switch, the forge's button
    // behind it, the equipment tab and its first page.
    server.run(R"([["drop", "${Strengthens[0].strengId}", "${player.currentX + 2}", "${player.currentY}"]])");
    step(0.5);
    tap("btn_shiqu");
    until("the dot on the switch", [] { return checkIsShowRed(shown("btn_qiehuan")); });
    press("btn_qiehuan");
    EXPECT_TRUE(checkIsShowRed(shown("so_1016")));
    press("so_1016");
    EXPECT_TRUE(checkIsShowRed(shown("tab_zhuangbei")));
    EXPECT_TRUE(checkIsShowRed(shown("tab_1")));
    // Nine presses at most, so a dot that never goes out ends in the failed check below and not in
    // an endless loop.
    for (int stones = 0; stones < 9 && checkIsShowRed(shown("tab_1")); ++stones) {       // what else has fallen meanwhile is spent, too
        press("Bbtn_shengjie");
    }
    EXPECT_FALSE(checkIsShowRed(shown("tab_1")));
    EXPECT_FALSE(checkIsShowRed(shown("tab_zhuangbei")));
    press("btn_close");
    // The dots have to go out on the way back, too, from the page up to the switch on the HUD.
    EXPECT_FALSE(checkIsShowRed(shown("so_1016")));
    tap("btn_qiehuan");
    EXPECT_FALSE(checkIsShowRed(shown("btn_qiehuan")));
}

}  // namespace
