// What casts do to those in view, and how that shows.
#include "app/const/GlobalDef.h"
#include "app/manager/RuneManager.h"
#include "app/server_days.h"
#include "app/ui/art/number_font.h"
#include "combat/in_fight.h"
#include "engine/files.h"

using namespace Const;
using namespace SkillControl;

// Feeds skill results into the client and checks what they leave behind: damage numbers, lights,
// events for the HUD, and the state of those hit. Most tests send a hit through blow, while some
// call the drawing functions directly. numbers and lights read the map and then clear it, so each
// call tells only of what came since the one before.
class Results : public InFight {
protected:
    Results() { numbers(); }                       // the view may still show those of another test

    // The given fields are laid over a plain successful hit, so a case names only what it is
    // about. Life and curneijia start at -1, which, as with the shields, reports no change.
    void blow(const std::string& from, const std::string& to, const Value& fields, const char* skill = "100001001") {
        Record hit{{"id", to}, {"status", 1}, {"attackResult", Attack_SUCCESS}, {"curHp", -1}, {"curneijia", -1}};
        for (Key shield : {Key("curfengHp"), Key("curhuoHp"), Key("curbingHp"), Key("curleiHp")}) hit.set(shield, -1);     // unchanged
        for (const auto& [key, value] : fields.fields()) hit.set(key, value);
        push(S_351_SkillUseResp, {{"id", from}, {"skillId", skill}, {"type", 0}, {"targetX", 21}, {"targetY", 20}, {"list", List{hit}}});
    }

    // "font text" of those that have come since the last call.
    static std::string numbers() {
        std::string all;
        for (Node label : onTheMap("damage")) {
            // Cuts the 7 characters of "uifont/" in front and the 4 of ".fnt" behind:
            // "uifont/baoji.fnt" has 16, so 16 - 11 = 5 remain, "baoji".
            std::string font = label.fields()["font"].str();
            all += (all.empty() ? "" : ", ") + font.substr(7, font.size() - 11) + " " + label.fields()["text"].str();
            label.remove();
        }
        return all;
    }

    static size_t lights() {
        size_t count = onTheMap("skill").size();
        // Cleared after counting, or the lights of one cast would be added to those of the next.
        CCGhostManager::remAllSkill();
        return count;
    }
};

TEST_F(Results, EachKindOfDamageHasItsNumber) {
    struct Case { std::string from, to; Value hit; const char* shown; };
    std::string me = net().mId;
    seePlayer("other");
    seePlayer("pet");
    // With the player as its owner, the pet's hits are shown, unlike those of "other" further
    // down.
    NetCC::getGhostByID("pet").set(net_owner_id, me);
    wolf("w", {21, 20});
    // The numbers are losses split into their parts. In the first case life falls from 1000 to
    // 500: fuMoHp takes 120 of the 500 and leaves 380, while ddfm is added to the former only, 120
    // + 5 = 125. In the third the fire shield falls from 100 to 60, and 40 splits into 10 and 30.
    // When the player is hit, life and shield count apart: 100 - 25 = 75 from life, 30 from the
    // shield.
    const Case cases[]{
        {me, "w", {{"curHp", 500}, {"fuMoHp", 120}, {"ddfm", 5}}, "fumo f-125, shanghai -380"},
        {me, "w", {{"curHp", 700}, {"attackResult", Attack_CRIT}, {"zhuanshiHp", 50}}, "baoji b-250, zhuanshiFont z-50"},
        {me,
         "w",
         {{"curhuoHp", 60}, {"huofumo", 10}, {"ysbaoji", 1}, {"attackResult", Attack_ZHUOYUE}},
         "yuansuFontHong f-10, yuansuFontHong b-30"},
        {me, "w", {{"curHp", 1000}, {"attackResult", Attack_MIANYI}, {"gedang", 1}}, "yuansuTeShu g, teshu M"},
        {me, "w", {{"attackResult", Attack_MISS}, {"curHp", 1}}, "teshu w"},
        {"pet", "w", {{"curHp", 900}, {"ysHp", 40}}, "yuansuFontQing c-40, pet c-60"},
        {"w", me, {{"curHp", 900}, {"curhuoHp", 70}, {"qiege", 25}}, "diaoxue -25, diaoxue -30, diaoxue -75"},
        {"w", me, {{"attackResult", Attack_MISS}}, "teshu s"},
        {"other", "w", {{"curHp", 900}}, ""},
        {me, "gone", {{"curHp", 900}}, ""},
    };
    for (const Case& c : cases) {
        for (const std::string& id : {me, std::string("w")}) {
            // Each blow changes these values, and the losses are reckoned from them, so every case
            // has to start from the same 1000 and 100.
            NetCC::getGhostByID(id).set(net_hp, 1000);
            NetCC::getGhostByID(id).set(attr_huo_hp, 100);
        }
        blow(c.from, c.to, c.hit);
        EXPECT_EQ(numbers(), c.shown);
    }
}

TEST_F(Results, TheHudHearsOfTheTargetAndOfThePlayer) {
    aimAtWolf();
    seePlayer("foe");
    for (std::string_view event :
         {EVENT_NOTIFY_INJURY, EVENT_NOTIFY_YUANSUDUN_CHANGE, EVENT_NOTIFY_SELF_INJURY, EVENT_PLAYER_ATTACK_SELF, EVENT_SELFNJ_CHANGE})
        listen(event);
    blow(net().mId, "w", {{"curHp", 900}, {"attackResult", Attack_CRIT}});
    blow(net().mId, "w", {{"curHp", 800}, {"fuMoHp", 20}});
    // Only a shield is reported here, so the HUD gets the shield event and no injury; the -1 for
    // life must leave the wolf at 800, as checked at the end.
    blow(net().mId, "w", {{"curbingHp", 0}});
    blow("foe", net().mId, {{"curHp", 1}, {"curneijia", 77}});
    EXPECT_EQ(events.at(0)["shake"], 1);
    EXPECT_EQ(events.at(1)["shake"], 2);
    EXPECT_EQ(eventNames(), "EVENT_NOTIFY_INJURY EVENT_NOTIFY_INJURY EVENT_NOTIFY_YUANSUDUN_CHANGE EVENT_NOTIFY_SELF_INJURY "
                            "EVENT_PLAYER_ATTACK_SELF EVENT_SELFNJ_CHANGE");
    EXPECT_EQ(valueOf("w", net_hp), 800);
}

TEST_F(Results, ACrowdsNumbersStayFewHoweverManyOwnOnesHaveEnded) {
    wolf("w", {21, 20});
    auto show = [](Sides sides) {
        // Own numbers are all shown, but those of others stop at 16. The 30 own ones that end in
        // between must neither use up these places nor free extra ones, hence the exact 16 both
        // times.
        for (int i = 0; i < 30; ++i) play_hp_text({{"attackResult", Attack_SUCCESS}}, -1, avatarOf("w"), sides, 0);
        return onTheMap("damage").size();
    };
    EXPECT_EQ(show({.ownAttacker = true}), 30u);
    step(1.5);
    EXPECT_EQ(show({}), 16u);
    step(1.5);
    EXPECT_EQ(show({}), 16u);
}

TEST_F(Results, WhoIsKnockedBackFallsWhereItLandsAndIsNoTargetMeanwhile) {
    seeMonster("boss", "Mb3010101", {{"currentX", 21}, {"currentY", 20}});
    CCGhostManager::selectSomeOne("boss");
    // Death comes in the same message as the push to x 23. The aim is dropped at once, yet the
    // dying pose has to wait until the flight is over.
    blow(net().mId, "boss", {{"curHp", 0}, {"death", 1}, {"type", 3}, {"x", 23}, {"y", 20}});
    EXPECT_FALSE(MainRole::_aimGhostID);
    EXPECT_FALSE(MainRole::getNearEnemy());
    EXPECT_NE(avatarOf("boss").PAttr(avatar_state), STATE_DIE);
    step(0.3);
    EXPECT_EQ(avatarOf("boss").PAttr(avatar_state), STATE_DIE);
    EXPECT_EQ(valueOf("boss", net_x), 23);
}

TEST_F(Results, TheKilledFlyAwayFromTheirKiller) {
    wolf("w", {21, 21});
    step();
    Vec2 from = avatarOf("w").getSprite().position();
    double ms = playDieFly(MainRole::getMainRole(), avatarOf("w"));
    // The flight lasts one of two times; the half second below outlasts either.
    EXPECT_TRUE(ms == 100 || ms == 310);
    step(0.5);
    Vec2 way = avatarOf("w").getSprite().position() - from;
    EXPECT_GT(way.x, 140);
    // The wolf flies along a diagonal, so y falls by as much as x grows.
    EXPECT_NEAR(way.y, -way.x, 1);
}

TEST_F(Results, DevouringCoolsDownWhenItHasWorked) {
    learn({SKILL_CARD});
    blow(net().mId, "gone", {}, "150001001");
    // The cooldown starts with the result, even though the one hit is not in view.
    EXPECT_EQ(net().getSkill(SKILL_CARD)["cdEndTime"], game::getTime() + 30000);
}

TEST_F(Results, EffectListsByType) {
    listen(EVENT_SCENE_SHAKE);
    Value effects = parseJson(R"([[7, 100], [8, 405000, 0, 0, 2, 50], ["end"], [1, 405000, 0]])");
    playSkillEffect(effects, net().mId, 0, 21, 20);
    EXPECT_EQ(lights(), 16u);
    EXPECT_EQ(eventNames(), "") << "only own casts shake the screen";
    playSkillEffect(effects, net().mId, 0, 21, 20, true);
    EXPECT_EQ(eventNames(), "EVENT_SCENE_SHAKE");

    aimAtWolf();
    // Type -2 puts its light on the target itself, so it is looked for under the wolf's sprite and
    // not on the map.
    playSkillEffect(parseJson("[[-2, 405000, 0]]"), net().mId, 0, 21, 20, true);
    EXPECT_EQ(onTheMap("skill", avatarOf("w").getSprite()).size(), 1u);
}

TEST_F(Results, AnothersRunesMultiplyItsEffectsUntilItLeaves) {
    // Empty places in the list come as the text "null", which must not be taken for a rune.
    Value runes = parseJson(R"([{"token": "110005", "list": ["null", "FW11000602", "FW10001004", "null", "null"]}])");
    seePlayer("other", {{"runeList", runes}});
    for (auto [skill, count] : {std::pair{"110006001", 5u}, {"110005001", 4u}}) {
        blow("other", "gone", {}, skill);
        EXPECT_EQ(lights(), count) << skill;
    }
    G_ShieldSkill = 1;
    blow("other", "gone", {}, "110005001");
    // The switch is global and would silence the casts of later tests if it stayed on.
    G_ShieldSkill = 0;
    EXPECT_EQ(lights(), 0u);
    net()._ghostRemove("other");
    EXPECT_FALSE(RuneManager::getSkillRuneAction("other", 110005));
    EXPECT_TRUE(getRandomPos(100, 0).empty());
}

TEST_F(Results, NumbersUseTheOperatorsFontWhereItIsThere) {
    // No such font file is found here, so a plain text stands in and the letter b is written out
    // as 暴击.
    EXPECT_EQ(NumberFont::create("uifont/baoji.fnt", "b-5").as<Text>().text(), "暴击-5");
    Files::write("digits.fnt", "common lineHeight=32 base=26\r\npage id=0 file=\"digits.png\"\r\n"
                               "char id=53 x=4 y=0 width=18 height=30 xoffset=1 yoffset=2 xadvance=20\r\n");
    // The font knows only character 53, the digit 5, so the x is left out and two children remain.
    // Each 5 advances by 20, which makes the width 40, and the second starts at 20 plus its
    // xoffset of 1, at 21.
    Node label = NumberFont::create(Files::writablePath() + "digits.fnt", "5x5");
    EXPECT_EQ(label.childCount(), 2u);
    EXPECT_EQ(label.width(), 40);
    EXPECT_EQ(label.children().at(1).x(), 21);
}
