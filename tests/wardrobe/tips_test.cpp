// The tips of fashions, titles and items that change the look.
#include "app/manager/TipsManager.h"
#include "client_test.h"

namespace {

class LookTips : public ClientTest {
protected:
    // Every test here starts inside the game, as the tips and the list of owned fashions need a
    // player.
    LookTips() { enterGame(); }

    // The bodies of its blocks, as markup
    std::string told(const Value& args) {
        // An earlier call may have left the tip open; closing it first makes sure that the text
        // belongs to these arguments. The new tip stays open afterwards, so a test can go on to
        // look at its nodes.
        shut("Panel_fashion_tips");
        std::string all;
        for (const Node& block : open("Panel_fashion_tips", args).widget.get<ListView>("list").items())
            if (block.has("txt_body")) all += block.get<RichText>("txt_body").markup() + "\n";
        return all;
    }
    // Writes straight into the player's list without a server. A validTime of -1 stands for a
    // fashion without an end.
    static void gain(const std::string& id, int level = 0) { net().fashionList.set(id, {{"id", id}, {"validTime", -1}, {"jlLv", level}}); }
};

bool has(const std::string& text, std::string_view part) { return text.find(part) != std::string::npos; }

TEST_F(LookTips, OwnedPiecesLightTheBonusesOfASuit) {
    gain("fs002", 1);
    // The colour tells whether a bonus is active. With fs002 alone 暴击伤害 is still pale; cs002 makes
    // it a second piece and turns that line green, while the 暴击 line stays pale.
    EXPECT_TRUE(has(told({{"itemId", "fs002"}}), "'#FFE4B2'>暴击伤害:10000"));
    gain("cs002");
    const std::string text = told({{"itemId", "fs002"}});
    EXPECT_TRUE(has(text, "'#00FF00'>暴击伤害:10000"));
    EXPECT_TRUE(has(text, "'#FFE4B2'>暴击:1.5%"));
    EXPECT_TRUE(has(text, "375-750")) << "its refinement";
}

TEST_F(LookTips, TheForgedWeaponInvitesUntilItIsOwned) {
    EXPECT_TRUE(has(told({{"itemId", "ws002"}}), "每次铸剑"));
    gain("ws002");
    const std::string text = told({{"itemId", "ws002"}});
    EXPECT_FALSE(has(text, "每次铸剑"));
    EXPECT_TRUE(has(text, "前往buff状态列表"));
}

TEST_F(LookTips, OnlyASuitTellsOfItsTrial) {
    struct Case { const char* id; Value seconds; const char* time; };
    // The time is given in seconds: 90000 are 25 hours and show as one day, 3600 as one hour, and
    // 1800 are too short for a number. Both -1 and no time at all mean for ever. fs001 is no suit,
    // so its 90000 seconds are not shown as a trial.
    const Case cases[]{
        {"fs018", 90000, ">1天试用<"}, {"fs018", 3600, ">1小时试用<"}, {"fs018", 1800, ">试用<"},
        {"fs018", -1, ">永久<"},       {"fs018", {}, ">永久<"},        {"fs001", 90000, ">永久<"},
    };
    for (const auto& [id, seconds, time] : cases) {
        const std::string text = told({{"itemId", id}, {"validTime", seconds}});
        EXPECT_TRUE(has(text, time)) << text;
    }
}

TEST_F(LookTips, ATitleWithoutAnAnimationShowsItsPicture) {
    EXPECT_TRUE(has(told({{"itemId", "ch0001"}, {"bType", 2}}), "攻击:100-200"));
    // Looks at the tip that told() has just left open.
    EXPECT_EQ(shown("img_art").as<Image>().picture(), "title_ch0001");
}

TEST_F(LookTips, AnActionRunsAndClosesTheTip) {
    for (auto [item, tip] :
         {std::pair{"I29001001", "Panel_fashion_tips"}, {"I29005001", "Panel_fashion_tips"}, {"I29007001", "Panel_caidan_tips"}}) {
        int used = 0;
        // The first button carries a working action; the second has an actType that nothing
        // handles.
        TipsManager::show(item, {}, List{TipsManager::tipButton("使用", [&] { ++used; }), Record{{"name", "未知"}, {"actType", "no such"}}});
        step(1);
        // A button without a known action must leave the tip open, as the next press needs it.
        tap("未知");
        ASSERT_TRUE(isOpen(tip)) << item;
        press("使用");
        // The action runs once, and the tip closes with it. The callback refers to a variable of
        // this pass, so no tip may carry it into the next one.
        EXPECT_EQ(used, 1);
        EXPECT_FALSE(isOpen(tip));
    }
}

TEST_F(LookTips, AnUnknownIdOpensNothing) {
    // Opened directly and not through told(), which would look for a list in a panel that does not
    // exist here.
    LayerManager::open("Panel_fashion_tips", {{"itemId", "fs999"}});
    step(1);
    EXPECT_FALSE(isOpen("Panel_fashion_tips"));
}

}  // namespace
