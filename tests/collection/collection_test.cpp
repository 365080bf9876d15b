// The treasure collection: what is worn, what is split, and what the atlas shows of it.
#include "practice/ways.h"
#include "with_items.h"

namespace {

class Collection : public WithItems {
protected:
    // Worn treasures are set before the panel opens, so it is built with them. Held ones fill the
    // bag from slot 0, with the same 43 that the practice game test later counts by. This hides
    // the show() of ClientTest.
    void show(int index, const std::vector<std::string>& worn, const std::vector<std::string>& held = {}) {
        enter({{"lv", 600}});
        for (const std::string& id : worn) net().updateZhenBaoInfo(id);
        for (int slot = 0; const std::string& id : held) put(slot++, id, 2, true, 43);
        open("Panel_xszc_base", {{"index", index}});
        step(0.3);
    }
    // Every id is followed by a space, the last one too, so expected strings end in one. Taking
    // the request also removes it from those that wait.
    std::string splitIds() {
        tap("btn_split");
        std::string ids;
        for (const Value& entry : takeSent(C_3392_KaPaiFenJieResp)["list"].items()) ids += entry["strValue"].str() + " ";
        return ids;
    }
    static bool says(const char* words) { return shown("list_attr").get<RichText>("txt_suit").markup().find(words) != std::string::npos; }
};

// Wearing goes one request at a time: I7711021 is asked for only after I7711013 is accepted, and
// the refusal ends the chain. No message takes I7711013 out of the bag, so it is split along with
// I7711012, while the refused one is left out and the tab keeps its dot.
TEST_F(Collection, ATreasureThatWasRefusedIsNotSplit) {
    show(2, {"I7711011"}, {"I7711012", "I7711013", "I7711021", "I2100001"});
    tap("btn_split");
    EXPECT_EQ(told(), "没有可以分解的装备");
    tap("btn_wear");
    EXPECT_SENT(C_3393_IntStrMsg, {{"strValue", "I7711013"}, {"intValue", 0}});
    reply(0);
    EXPECT_SENT(C_3393_IntStrMsg, {{"strValue", "I7711021"}, {"intValue", 1}});
    reply(-1);
    EXPECT_NOT_SENT(C_3393_IntStrMsg);
    EXPECT_EQ(splitIds(), "I7711012 I7711013 ");
    EXPECT_TRUE(hasDot("tab_2"));
}

// The reply comes when the panel that asked is gone, and place 0 must still be filled.
TEST_F(Collection, AnAnswerAfterClosingIsKept) {
    show(2, {}, {"I7711012", "I2100001"});
    tap("btn_wear");
    EXPECT_SENT(C_3393_IntStrMsg, {{"strValue", "I7711012"}, {"intValue", 0}});
    shut("Panel_xszc_base");
    reply(0);
    EXPECT_EQ(net().getZhenBaoInfoByPlace(0), "I7711012");
    EXPECT_FALSE(net().canRequireZhenBao()) << "an item without a row is no better treasure";
}

// Three of four places are worn at first, so the fourth is locked and no set shows. With I7711043
// the last digits are 3, 2, 3 and 3; the lowest is 2, hence "二级", level two.
TEST_F(Collection, TheAtlasShowsASetOnlyOfAWholeGroupAndByItsLowestLevel) {
    show(1, {"I7711013", "I7711022", "I7711033"});
    EXPECT_TRUE(shown("list_place", 4).get("img_lock").visible());
    EXPECT_FALSE(says("集齐"));
    net().updateZhenBaoInfo("I7711043");
    // The test changes the data directly, so it announces the change itself for the open page to
    // follow.
    net().dispatchEvent(EVENT_XSZC_EQUIP_CHANGED);
    EXPECT_FALSE(shown("list_place", 4).get("img_lock").visible());
    EXPECT_TRUE(says("二级"));
}

// Group 3 is tapped first to prove that lay_element can appear; its absence at the end then shows
// that group 2 stayed when group 4 gave only a notice.
TEST_F(Collection, ThePromiseOfMoreKeepsTheGroupThatShows) {
    show(1, {});
    tap("list_group", 3);
    EXPECT_TRUE(shown("lay_element"));
    tap("list_group", 2);
    tap("list_group", 4);
    EXPECT_EQ(told(), "敬请期待");
    EXPECT_TRUE(says("琴棋书画"));
    EXPECT_FALSE(shown("lay_element"));
}

TEST_F(Collection, InThePracticeGameWearingUnlocksPlacesAndSplittingGivesEssence) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1192");
    tap("宝库");
    press("btn_wear");
    EXPECT_EQ(net().getZhenBaoInfoByPlace(0), "I7711013");
    EXPECT_FALSE(hasDot("tab_2"));
    // Counted after wearing, so that only the split can account for the gain.
    const int before = held("I7702000");
    press("btn_split");
    EXPECT_TRUE(isOpen("Panel_yijianshiyong"));
    EXPECT_GT(held("I7702000"), before);
    EXPECT_EQ(net().getBagItemNumByType(43), 0);
}

TEST_F(Collection, TheButtonToTheTreasuresEventIsGreySinceThatHasNoWindow) {
    enter();
    push(S_1350_OperatingActivitiesicoResp, {{"id", "treasures"}, {"alone", 8022}, {"imgId", "icon"}, {"status", 1}});
    open("Panel_xszc_base");
    const Node go = LayerManager::getPanelByName("Panel_xszc_tujian")->widget.get("btn_go");
    EXPECT_TRUE(go.visible() && go.gray() && !go.touchable());
}

}  // namespace
