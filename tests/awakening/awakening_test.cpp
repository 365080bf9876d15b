// Awakening: the activation, acupoints, runes and their decomposition.
#include "app/manager/TipsManager.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_listView.h"
#include "with_items.h"

namespace {

class AwakeningTest : public WithItems {
protected:
    // Writes the state straight into the client's data, without any request. The two numbers are
    // how many acupoints are open on the first and the second line.
    void awaken(int firstLine, int secondLine = 0) {
        enter();
        net().mJob = 0;
        net().mIsActiveJX = 1;
        net().setJueXingListByType(1, 1, firstLine);
        net().setJueXingListByType(1, 2, secondLine);
    }
    static void stock(std::initializer_list<const char*> runes, int count = 2) {
        for (const char* rune : runes) net().setJueXingFuWenCount(rune, count);
    }
    // The body of an answer that tells the new count of a rune, not the difference.
    static Value counts(const char* rune, int count) { return {{"list", List{Record{{"strValue", rune}, {"intValue", count}}}}}; }
    // Joins the ids in the order of the list and skips cells without a rune, so one comparison
    // covers both content and order.
    static std::string runesIn(const char* name) {
        std::string ids;
        for (const Value& rune : listOf(name).getData().items())
            if (rune["id"]) ids += (ids.empty() ? "" : " ") + rune["id"].str();
        return ids;
    }
    static void tapIcon(const char* name, int position) {
        listOf(name).getItemAtIndex(position).get("node_item").children().at(0).click();
        step();
    }
    static void pick(const char* dropDown, int position) {
        tap(dropDown);
        tap("list_choices", position);
    }
    static std::string totalsLine(int line) { return listOf("list_total").getData()[line].str(); }
};

TEST_F(AwakeningTest, TheWishedTabOpensOnceTheCharacterIsAwakened) {
    enter();
    // Nine of the ten needed, so the price is written in red.
    put(0, "I8010003", 9);
    show("Panel_juexing_base", 2);
    EXPECT_FALSE(shown("btn_1") || isOpen("Panel_juexing_fuwen"));
    EXPECT_TRUE(shown("txt_cost").as<RichText>().markup().ends_with("*<font color='#FF0000'>10</font>"));
    // The refusal must leave the activation open, which the check at the start of the second round
    // shows. Only the accepted request opens the page, on the tab wished for at the beginning.
    for (int result : {-1, 0}) {
        EXPECT_TRUE(isOpen("Panel_juexing_activate"));
        tap("btn_active");
        ASSERT_TRUE(takeSent(C_3340_NULL));
        reply(result);
        step(0.5);
    }
    EXPECT_FALSE(isOpen("Panel_juexing_activate"));
    EXPECT_TRUE(shown("btn_1") && isOpen("Panel_juexing_fuwen"));
}

TEST_F(AwakeningTest, ThePageOpensOnTheLineThatCanBePaidAndOffersOnlyItsNextAcupoint) {
    awaken(2, 1);
    // 300 stones are enough for the 200 of the second line's next acupoint, so the page opens on
    // that line.
    put(0, "I8010001", 300);
    show("Panel_juexing_base");
    EXPECT_EQ(plainText(textOf("txt_cost")), "觉醒石:300/200");
    // The first acupoint is already open, and the fourth has others before it that are not. Only
    // the second can be raised.
    for (auto [acupoint, text] : {std::pair{1, "已激活"}, {4, "请先激活上一觉醒"}}) {
        tap("list_point", acupoint);
        EXPECT_EQ(plainText(textOf("txt_cost")), text);
        EXPECT_FALSE(shown("btn_up").touchable());
    }
    tap("list_point", 2);
    tap("btn_up");
    EXPECT_SENT(C_3335_IntIdMsg, {{"intValue", 2}});
    // The window is gone before the answer comes, yet the answer must still raise the line from 1
    // to 2.
    shut("Panel_juexing_base");
    reply(0);
    EXPECT_EQ(net().getJueXingListByType(1, 2), 2);
}

TEST_F(AwakeningTest, TheTotalsFollowARaise) {
    awaken(2, 3);
    show("Panel_juexing_base");
    EXPECT_NE(totalsLine(1).find("1800-3600"), std::string::npos);
    tap("btn_up");
    // The first line goes from its second to its third acupoint, and the totals have to change
    // without the page being opened again.
    EXPECT_SENT(C_3335_IntIdMsg, {{"intValue", 1}});
    reply(0);
    EXPECT_NE(totalsLine(1).find("2400-4800"), std::string::npos);
    EXPECT_NE(totalsLine(9).find("20.0%"), std::string::npos) << totalsLine(9);
}

TEST_F(AwakeningTest, TheSkillWaitsForTheSecondAcupoint) {
    awaken(1, 1);
    show("Panel_juexing_base");
    tap("btn_skill_up");
    EXPECT_NOT_SENT(C_3336_IntIdMsg);
    EXPECT_NE(told(), "");

    // Now the second line has its second acupoint, the only thing that was lacking. The skill
    // starts at 99, so the accepted raise brings it to the last level.
    net().setJueXingListByType(1, 2, 2);
    net().setJueXingListByType(2, 1, 99);
    tap("btn_skill_up");
    EXPECT_SENT(C_3336_IntIdMsg, {{"intValue", 1}});
    reply(0);
    EXPECT_TRUE(plainText(textOf("txt_skill_cost")).ends_with("已满级"));
}

TEST_F(AwakeningTest, TheRingTurnsToASkillAndItsSlotsOpenWithItsLine) {
    awaken(6, 2);
    stock({"FW804020"});                           // of another job
    show("Panel_juexing_base", 2);
    // Reads the three slots as one text: with the second line at 2, two are empty and the third is
    // locked.
    auto slots = [] {
        return textIn(shown("fuwen_1"), "txt_name") + textIn(shown("fuwen_2"), "txt_name") + textIn(shown("fuwen_3"), "txt_name");
    };
    EXPECT_EQ(slots(), "空空未解锁");
    EXPECT_TRUE(hasDot("btn_job_0"));
    EXPECT_FALSE(hasDot("btn_job_1"));

    // Taken before the ring turns: the chosen skill has to end up exactly where skill_3 stood.
    const float centre = shown("skill_3").x();
    press("skill_1");
    EXPECT_EQ(textIn(shown("skill_1"), "txt_name"), "反击盾阵");
    EXPECT_EQ(shown("skill_1").x(), centre);
    EXPECT_FALSE(shown("skill_4"));
    // This skill depends on a line that has not been raised, so all three slots are locked.
    EXPECT_EQ(slots(), "未解锁未解锁未解锁");
    tap("skill_6");
    step(0.4);
    EXPECT_TRUE(shown("img_close") && !shown("fuwen_1"));
}

TEST_F(AwakeningTest, ASlotIsOfferedTheRunesOfFamiliesThatTheSkillDoesNotWearElsewhere) {
    awaken(9);
    // The skill wears the families FW80415 and FW80416; the last digit only tells runes of a
    // family apart. Slot 1 may get another of its own family but none of slot 2's, so FW804152 is
    // offered and FW804165 is not. The empty slot 3 may get neither, which leaves FW804173.
    net().setJueXingFuWenEquipBySkill(100005, 1, "FW804150");
    net().setJueXingFuWenEquipBySkill(100005, 2, "FW804160");
    stock({"FW804152", "FW804165", "FW804173", "FW804225"});
    for (auto [slot, runes] : {std::pair{1, "FW804173 FW804152"}, {3, "FW804173"}}) {
        show("Panel_fuwen_wear", {{"skill_id", 100005}, {"w_index", slot}});
        EXPECT_EQ(runesIn("list_equip"), runes);
        tap("btn_ok");                             // the second time: what was picked for the first slot is forgotten
        EXPECT_NOT_SENT(C_3337_IntStrMsg);
        tap("list_equip", 1);
        TipsManager::close();
        step(0.5);
    }
    tap("btn_ok");
    // The request counts slots from 0, so the third is sent as 2, while the client's data below
    // has it under 3.
    EXPECT_SENT(C_3337_IntStrMsg, {{"intValue", 2}, {"strValue", "FW804173"}});
    step(0.5);
    reply(0, counts("FW804173", 1));
    EXPECT_EQ(net().getJueXingFuWenEquipBySkill(100005)[3], "FW804173");
    EXPECT_EQ(net().getJueXingFuWenCount("FW804173"), 1);
}

TEST_F(AwakeningTest, PuttingAllInTakesWhatTheFiltersShowUpToTheChosenQuality) {
    awaken(0);
    stock({"FW804010", "FW804150", "FW804163", "FW804175"});
    show("Panel_juexing_base", 3);
    tap("btn_fenjie");
    EXPECT_EQ(told(), "未选择要分解的符文");
    pick("img_job", 2);
    pick("img_grade", 4);
    tap("btn_fangru");
    // Changing the filter afterwards affects only the bag: the runes already put in stay chosen.
    pick("img_job", 4);
    EXPECT_EQ(runesIn("list_bag"), "FW804010");
    EXPECT_EQ(runesIn("list_sele"), "FW804163 FW804150");
    EXPECT_EQ(plainText(textOf("txt_result")), "分解可获得觉醒石:22\n分解可获得觉醒神石:2");

    // A tap on a chosen rune takes it out again. FW804163 stands first, so only FW804150 is sent.
    tapIcon("list_sele", 1);
    tap("btn_fenjie");
    EXPECT_SENT(C_3339_BossGuanzhuResp, {{"list", List{"FW804150"}}});
    shut("Panel_juexing_base");
    reply(0, counts("FW804150", 0));
    EXPECT_EQ(net().getJueXingFuWenCount("FW804150"), 0);
}

TEST_F(AwakeningTest, FifteenKindsAreTheMost) {
    awaken(0);
    // Seventeen kinds, from 10 to 26, two more than fit. Tapping further runes by hand must not
    // get past the limit either.
    for (int kind = 10; kind < 27; ++kind) net().setJueXingFuWenCount("FW804" + std::to_string(kind) + "0", 1);
    show("Panel_juexing_base", 3);
    tap("btn_fangru");
    tapIcon("list_bag", 1);
    tapIcon("list_bag", 17);
    tap("btn_fenjie");
    EXPECT_EQ(takeSent(C_3339_BossGuanzhuResp)["list"].size(), 15u);
}

TEST_F(AwakeningTest, TheAtlasOpensOnTheNamedJob) {
    enter();
    show("Panel_juexing_fuwen_tujian", {{"tab", 3}});
    EXPECT_EQ(textIn(shown("list_card", 1), "txt_name"), "浪客剑心");
    tap("list_skill", 2);
    EXPECT_EQ(textIn(shown("list_card", 1), "txt_name"), "奇袭！");
    EXPECT_EQ(listOf("list_card").getItemNums(), 7);
}

TEST_F(AwakeningTest, TheVeteranAwakensAndWearsARune) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1193");
    const int stones = held("I8010001");
    for (const char* button : {"btn_active", "btn_up", "btn_up", "btn_up", "btn_skill_up"}) {
        press(button);
    }
    // The three raises and the one of the skill are paid in stones, 820 in all.
    EXPECT_EQ(stones - held("I8010001"), 100 + 200 + 500 + 20);
    EXPECT_NE(totalsLine(1).find("1200-2400"), std::string::npos);

    press("btn_2");
    press("fuwen_1");
    const std::string rune = listOf("list_equip").getData()[1]["id"].str();
    // Wearing takes one rune out of the store and taking it off puts it back, so the count has to
    // return to this number.
    const int count = net().getJueXingFuWenCount(rune);
    tap("list_equip", 1);
    // The tap on a rune also opens its tip, which is closed before the button is pressed.
    TipsManager::close();
    step(0.5);
    press("btn_ok");
    EXPECT_EQ(textIn(shown("fuwen_1"), "txt_name"), ItemConst::getItemName(rune));
    EXPECT_EQ(net().getJueXingFuWenCount(rune), count - 1);
    press("fuwen_1");
    press("卸下");
    EXPECT_EQ(textIn(shown("fuwen_1"), "txt_name"), "空");
    EXPECT_EQ(net().getJueXingFuWenCount(rune), count);

    press("btn_3");
    // How many stones come back depends on the veteran's runes, so only a gain is asked for. The
    // chosen list must be empty afterwards.
    const int before = held("I8010001");
    tap("btn_fangru");
    press("btn_fenjie");
    EXPECT_GT(held("I8010001"), before);
    EXPECT_EQ(runesIn("list_sele"), "");

    for (const char* node : {"btn_1", "觉醒地图", "btn_enter"}) {
        press(node);
    }
    Player::until("the floor's band", [] { return isOpen("Panel_juexing_geren_track"); });
}

}  // namespace
