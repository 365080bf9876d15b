/*
 * Checks how server pushes change appearance: fashions and titles, wings, the pet and the spirit
 * pet. Each test pushes messages into net() and then reads either its stored records or the
 * attributes of ghosts on the map, since a title has to reach both. A push with a non-zero result
 * is a refusal and must leave the stored state alone. Ghosts sit in a client-wide registry, which
 * the fixture resets before and after each test.
 */
#include "app/const/Const.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/server_days.h"
#include "native/world/ghosts.h"
#include "net/net_test.h"

namespace {

class Looks : public NetTest {
protected:
    Looks() {
        NetCC::initClient();
        // Pushes that carry the id "me" are meant for the player's own ghost, which is created
        // next and which ownTitle() reads through getPlayerValue().
        net().mId = "me";
        net().mainGhost = CCNetGhost::create();
    }
    ~Looks() override { NetCC::initClient(); }

    // The ghost is registered under its id, by which the pushes find it. The returned object
    // refers to the same ghost, so a test can read from it what a push changed.
    static CCNetGhost standing(const char* id, int kind) {     // somebody on the map
        CCNetGhost ghost = CCNetGhost::create();
        ghost.setNetValue(Const::net_type, kind);
        NetCC::addNetGhost(ghost, id);
        return ghost;
    }
    static Value ownTitle() { return net().getPlayerValue(Const::net_title); }
};

}  // namespace

TEST_F(Looks, FashionsAndTitlesComeAndGo) {
    // The id "x" is put into both the fashions and the titles on purpose, to see which of them a
    // level meant for "x" reaches.
    net()._initFashionList(List{{{"strValue", "f1"}, {"strValue2", "-1"}}, {{"strValue", "x"}, {"strValue2", "900"}}});
    net()._initTitle(List{{{"strValue", "t1"}, {"intValue", 1}, {"strValue2", ""}}, {{"strValue", "x"}, {"strValue2", "5"}}});
    // Has to follow the two lists, as it only adds levels to entries already there. "?" is in
    // neither and is passed over.
    net()._initFashionJLLv(
        List{{{"strValue", "x"}, {"intValue", 3}}, {{"strValue", "t1"}, {"intValue", 4}}, {{"strValue", "?"}, {"intValue", 9}}});
    EXPECT_EQ(net().fashionList["x"]["jlLv"], 3);
    EXPECT_FALSE(net().titleList["x"]["jlLv"]) << "the fashion of that id takes it";
    EXPECT_EQ(net().titleList["t1"]["jlLv"], 4);
    // An empty time text is stored as -1.
    EXPECT_EQ(net().titleList["t1"]["invaildTime"], -1);
    EXPECT_EQ(ownTitle(), "t1");

    // Sending a known fashion again starts it over with level 0 in place of 3. A time of "0" takes
    // it away.
    push(S_1293_Str2Msg, {{"strValue", "x"}, {"strValue2", "800"}});
    EXPECT_EQ(net().fashionList["x"]["jlLv"], 0);
    push(S_1293_Str2Msg, {{"strValue", "x"}, {"strValue2", "0"}});
    EXPECT_FALSE(net().fashionList.has("x"));
    push(S_1295_IntStrMsg, {{"strValue", "f1"}, {"intValue", 2}}, 3);
    EXPECT_FALSE(net().fashionList["f1"]["jlLv"]);

    // Only one own title is worn at a time, so putting on "x" sets the status of "t1" to 0. When
    // "x" is then lost, "t1" does not come back by itself.
    push(S_1222_IntStr2Msg, {{"strValue", "x"}, {"intValue", 1}});
    EXPECT_EQ(net().titleList["t1"]["status"], 0);
    EXPECT_EQ(ownTitle(), "x");
    push(S_1224_Str2Msg, {{"strValue", "x"}});
    EXPECT_EQ(ownTitle(), "");
    EXPECT_FALSE(net().titleList.has("x"));
}

// A player shows one title, so B replaces A. A pet shows several joined by semicolons, "A;B", and
// taking one off leaves the others without a stray separator.
TEST_F(Looks, TitlesOfOthersShow) {
    CCNetGhost player = standing("p", Const::GHOST_PLAYER), pet = standing("h", Const::GHOST_HERO);
    auto change = [this](const char* who, int wears, const char* title) {
        push(S_1223_IntStr2Msg, {{"strValue", who}, {"intValue", wears}, {"strValue2", title}});
    };
    change("p", 1, "A");
    change("p", 1, "B");
    EXPECT_EQ(player.NetAttr(Const::net_title), "B");
    change("h", 1, "A");
    change("h", 1, "B");
    EXPECT_EQ(pet.NetAttr(Const::net_title), "A;B");
    change("h", 0, "A");
    EXPECT_EQ(pet.NetAttr(Const::net_title), "B");
    change("h", 0, "B");
    EXPECT_EQ(pet.NetAttr(Const::net_title), "");
    // Nobody of that id is on the map; the push must pass without effect.
    change("gone", 1, "A");

    // The stored titleList holds B, so a new C shows as "B;C" on the pet's ghost.
    net().hero = Record{{"id", "h"}, {"status", Const::HERO_ATTACK}, {"titleList", List{"B"}}};
    push(S_1221_GetNewTitle, {{"id", "h"}, {"title", "C"}});
    EXPECT_EQ(pet.NetAttr(Const::net_title), "B;C");
    push(S_1221_GetNewTitle, {{"id", "me"}, {"title", "D"}, {"status", 1}});
    push(S_1221_GetNewTitle, {{"id", "me"}, {"title", "E"}, {"status", 1}});
    // D was replaced by E before it is taken away. Losing a title that is not worn must not clear
    // the one that is.
    push(S_1224_Str2Msg, {{"strValue", "D"}});
    EXPECT_EQ(ownTitle(), "E") << "the newer one stays on";
}

TEST_F(Looks, WingsChangeOnlyWhenTheServerAgrees) {
    GameConfigManager::gameYuanSuWingInfo.setRows({{"3", Record{{"smallResId", 33}}}, {"5", Record{{"smallResId", 55}}}});
    listen(EVENT_WING_UP);
    net().setServerTime(1000);
    net().setWingInfo(Record{{"lv", 2}, {"ysCloaklv", 2}});
    // The refusal still reaches listeners with its result of 7, but the level stays at 2.
    push(S_1193_CloakLevelUpResp, {{"lv", 9}}, 7);
    EXPECT_EQ(events[0]["result"], 7);
    EXPECT_EQ(net().getWingInfo()["lv"], 2);
    push(S_1193_CloakLevelUpResp, {{"lv", 3}, {"lucky", 4}, {"cloakLuckTime", 500}, {"zhandouli", 10}});
    EXPECT_EQ(net().getWingInfo()["resId"], 3);
    // The push gives a time span, which is stored as a moment: server time 1000 + 500 = 1500.
    EXPECT_EQ(net().getWingInfo()["cloakLuckTime"], 1500);
    // A level of -1 means unchanged, so 3 stays. A lucky of 0 is a real value and is taken over.
    push(S_1194_CloakBuilder, {{"lv", -1}, {"lucky", 0}});
    EXPECT_EQ(net().getWingInfo()["lv"], 3);
    EXPECT_EQ(net().getWingInfo()["lucky"], 0);

    push(S_3107_Int2IdMsg, {{"intValue", 5}});
    EXPECT_EQ(net().getPlayerValue(Const::ys_wing_effect), 55);
    // The effect comes from the smallResId of the level's row. Level 3 replaces the chosen 5, so
    // 33 shows and not 55, although 3 is lower.
    push(S_3103_CloakLevelUpResp, {{"lv", 3}});
    EXPECT_EQ(net().getPlayerValue(Const::ys_wing_effect), 33) << "the newest level shows";
    EXPECT_EQ(net().getWingInfo()["ysCloaklv"], 3);
    GameConfigManager::gameYuanSuWingInfo.drop();
}

TEST_F(Looks, APetPushChangesWhatItNames) {
    listen(EVENT_PET_CHANGE);
    push(S_1171_BeautyBuilder, {{"id", "h"}, {"lv", 4}, {"hp", 50}, {"titleList", List{"A"}}});
    // Level -1 keeps the 4 while hp moves to 60. A titleList left out of the push is not kept: it
    // ends up empty.
    push(S_1185_BeautyBuilder, {{"lv", -1}, {"hp", 60}});
    EXPECT_EQ(net().getHeroInfo()["lv"], 4);
    EXPECT_EQ(net().getHeroInfo()["hp"], 60);
    EXPECT_TRUE(net().getHeroInfo()["titleList"].empty());
    push(S_1174_BeautyBuilder, {{"attackType", 1}});
    std::string kinds;
    for (const Value& event : events) kinds += event["bType"].str();
    EXPECT_EQ(kinds, "541");
}

TEST_F(Looks, TheSpiritPetLivesAsLongAsItsTime) {
    listen(EVENT_EYE_PET_CHANGE);
    push(S_1188_EyePet, {{"id", "s"}, {"status", 0}, {"time", "500"}, {"auto1", 0}});
    // Notes the local time at which the remaining 500 arrived.
    EXPECT_EQ(net().eyePet["gameTime"], game::getTime());
    // This push has no body; success alone turns auto1 from 0 to 1. With a result of 4 the value
    // stays.
    push(S_1187_NULL);
    EXPECT_EQ(net().eyePet["auto1"], 1);
    push(S_1187_NULL, {}, 4);
    EXPECT_EQ(net().eyePet["auto1"], 1);
    push(S_1186_IntIdMsg, {{"intValue", 1}});
    EXPECT_EQ(net().eyePet["status"], 1);
    // No time left removes the whole record. The push after it must not bring an empty one back to
    // life, and the six pushes raise three events in all.
    push(S_1188_EyePet, {{"id", "s"}, {"status", 0}, {"time", "0"}});
    EXPECT_FALSE(net().eyePet);
    push(S_1187_NULL);
    EXPECT_FALSE(net().eyePet);
    EXPECT_EQ(events.size(), 3u);
}
