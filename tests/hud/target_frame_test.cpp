// The frame of the selected monster or player, and its bubble.
#include "app/UserConfig.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/effects.h"
#include "combat/in_fight.h"
#include "core/format.h"

using namespace Const;

namespace {

class TargetFrame : public InFight {
protected:
    // aimAtBoss and the robot test write into the shared monster table. Dropping it here undoes
    // that even when a test has failed.
    ~TargetFrame() override { GameConfigManager::gameMonsters.drop(); }

    void aimAtBoss(const std::string& id, int life, int pipes) {
        // The row is changed before the monster appears, so that the frame finds the new number of
        // pipes. The boss comes with full life.
        const Value row = GameConfigManager::getMonster("Mb3030402");
        row.set("hppipecount", pipes);
        row.set("lv", 310);
        seeMonster(id, "Mb3030402", {{"currentX", 28}, {"currentY", 20}, {"curHp", life}, {"hp", life}});
        CCGhostManager::selectSomeOne(id);
        step();
    }
    // Sets the life that is left, not the loss, so it can heal as well.
    void hurt(const std::string& id, int life) { changeValues(id, {{net_hp, life}}); }
    // The colours from the bottom up, each with its share in percent.
    static std::string bars() {
        std::string text;
        // The first nine characters of a bar's name are cut off, which leaves its colour number or
        // "hd", the bar that runs behind. At least one bar must be visible, because substr(1)
        // throws on an empty text.
        for (Node bar : shown("img_player_bottom").children())
            if (bar.visible()) text += formatText(" %s:%.0f", {bar.name().substr(9), 100 * bar.width() / bar.parent().width()});
        return text.substr(1);
    }
};

TEST_F(TargetFrame, PipesDrainThroughTheirColours) {
    aimAtBoss("b", 1000, 100);
    struct Case { int life; const char *count, *bars; };
    // 1000 life in 100 pipes is 10 a pipe. 995 leaves the hundredth half full, and 70 is seven
    // full pipes and not an empty eighth. Six colours repeat: pipe 100 has (100 - 1) % 6 + 1 = 4,
    // with 3 below it. The last pipe has nothing beneath.
    const Case cases[]{
        {995, "100", "3:100 hd:50 4:50"},
        {70, "7", "6:100 hd:100 1:100"},
        {60, "6", "5:100 hd:100 6:100"},
        {3, "1", "hd:30 1:30"},
    };
    for (const Case& each : cases) {
        hurt("b", each.life);
        step(3);
        EXPECT_EQ(textOf("txt_count"), each.count);
        EXPECT_EQ(bars(), each.bars);
        EXPECT_EQ(textOf("txt_progress"), formatText("%d/1000", {each.life}));
    }
    hurt("b", 500);
    // Read before any step: the bar in colour fills at once while "hd" still stands at 30. At 500
    // life the shown pipe is the fiftieth, in colour 2 above colour 1.
    EXPECT_EQ(bars(), "hd:30 1:100") << "healed beyond the shown pipe";
    step(3);
    hurt("b", 0);
    EXPECT_EQ(bars(), "1:100 hd:100 2:0") << "the top bar empties at once";
    step(3);
    EXPECT_FALSE(isOpen("Panel_ghosthead"));
}

TEST_F(TargetFrame, AMonsterWithMorePipesThanLifeHasOneAPoint) {
    aimAtBoss("b", 5, 100);
    // 100 pipes on 5 life would hold less than a point each, so the number is held down to 5.
    EXPECT_EQ(textOf("txt_count"), "5");
}

TEST_F(TargetFrame, ItAsksForTheOwnerOnceATarget) {
    aimAtBoss("b", 1000, 1);
    EXPECT_SENT(C_401_IdMsg, {{"strValue", "b"}});
    // Selecting the same target again must not repeat the question. An answer for another id
    // leaves the name empty, and type 1 names a team instead of a player.
    CCGhostManager::selectSomeOne("b");
    EXPECT_NOT_SENT(C_401_IdMsg);
    push(S_401_PickPlayerChangeResp, {{"id", "other"}, {"name", "路人"}});
    EXPECT_EQ(textOf("txt_guishu"), "归属");
    push(S_401_PickPlayerChangeResp, {{"id", "b"}, {"name", "清风"}, {"type", 1}});
    EXPECT_EQ(textOf("txt_guishu"), "归属:清风的队伍");
}

TEST_F(TargetFrame, TheRunningLifeOfOneTargetDoesNotReachTheNext) {
    aimAtBoss("b", 1000, 1);
    // The life of b is still running down when the target changes. Three seconds later neither its
    // numbers nor the closing at its death may reach the frame of p.
    hurt("b", 0);
    seePlayer("p");
    CCGhostManager::selectSomeOne("p");
    step(3);
    EXPECT_EQ(textOf("txt_progress"), "90/90");
    EXPECT_EQ(MainRole::_selectTarget, "p");
    play("btn_close");
    EXPECT_FALSE(MainRole::_selectTarget);
}

TEST_F(TargetFrame, TheCardGlowsWhileTheTargetCanBeDevoured) {
    learn({SKILL_CARD});
    aimAtBoss("b", 1'000'000, 1);
    EXPECT_FALSE(shown("bubble"));
    // Exactly half of the life is enough for the glow. The next target is at full life, and the
    // effect must not stay on the avatar that both share.
    hurt("b", 500'000);
    EXPECT_TRUE(MyUtil::hasBinEffect(shown("img_avatar")));
    EXPECT_TRUE(shown("bubble"));
    aimAtBoss("next", 1'000'000, 1);
    EXPECT_FALSE(MyUtil::hasBinEffect(shown("img_avatar")));
}

TEST_F(TargetFrame, TheSuitHintOfTheFirstDaysTakesTheOffersPlace) {
    net().mLevel = 250;
    net().serverOpenTime = net().getServerTime() - 1000;
    aimAtBoss("b", 10000, 1);
    // The hint has a range of its own: nothing at 80 percent, the suit at 70 and nothing again at
    // 55.
    hurt("b", 8000);
    EXPECT_FALSE(shown("bubble"));
    hurt("b", 7000);
    EXPECT_NE(textOf("txt_offer").find("套装"), std::string::npos);
    hurt("b", 5500);
    EXPECT_FALSE(shown("bubble"));
}

TEST_F(TargetFrame, ARobotLooksLikeAPlayerButHasNoMenuAndNoOwner) {
    // A profession in the monster's row is what makes it a robot, so it is set before the boss
    // appears.
    GameConfigManager::getMonster("Mb3030402").set("profession", 1);
    aimAtBoss("b", 1000, 1);
    EXPECT_TRUE(shown("box_player_head"));
    EXPECT_FALSE(shown("img_avatar").touchable());
    EXPECT_NOT_SENT(C_401_IdMsg);
}

TEST_F(TargetFrame, OffersTakeTurnsUntilEachWasTappedTwice) {
    net().mLevel = 260;
    std::map<std::string, int> offers;
    for (int fight = 0; fight < 20; ++fight) {
        // Each fight needs a new id, as one target brings at most one offer.
        std::string id = "b" + std::to_string(fight);
        aimAtBoss(id, 10000, 1);
        // The offer comes at 60 percent exactly: 6001 of 10000 is still too much.
        hurt(id, 6001);
        EXPECT_FALSE(shown("bubble"));
        hurt(id, 6000);
        // No bubble at 60 percent means that all offers are used up, which ends the loop before
        // its twenty fights.
        if (!shown("bubble")) break;
        ++offers[textOf("txt_offer")];
        shown("bg").click();
        // The tap may have opened a window, which is closed before the next fight.
        for (int level : {2, 3}) LayerManager::closePanelsByLv(level);
        hurt(id, 5000);
        EXPECT_FALSE(shown("bubble")) << "one a target";
    }
    EXPECT_GE(offers.size(), 3u);
    for (const auto& [text, times] : offers) EXPECT_EQ(times, 2) << text;
    EXPECT_EQ(UserConfig::getConf("bossqipao5"), 2);
}

}  // namespace
