// Rewards, offers and items that open a window of their own.
#include "client_test.h"

// Opens the reward windows by server messages or with an item from the bag, and checks what is
// sent back. Most of the tests turn on the time between a request and its answer: a second tap
// then must send nothing, a refusal must allow another try, and an offer arriving in between must
// survive the answer to the one before. The item made by item() ties these together, since its
// place 7 and realId r7 return in the requests.
class Rewards : public ClientTest {
protected:
    Rewards() {
        standIn({"Panel_buy_batch"});
        enterGame();
    }
    static Value item(const char* id, int slot = 7) {
        // The item expires 90 seconds from now, which the last chest below waits out.
        return {
            {"id", id},           {"realId", "r7"},        {"count", 1},
            {"currentIndexX", 1}, {"currentIndexY", slot}, {"lastTime", net().getServerTime() + 90000},
        };
    }
    static Value listed(const char* id, int number, int second = 0) {
        // In the gifts for collecting, intValue is the price, so 0 makes a free one and 50 one
        // paid in diamonds.
        return {{"strValue", id}, {"intValue", number}, {"intValue2", second}};
    }
};

TEST_F(Rewards, AreListedInAWindowAsHighAsTheyNeed) {
    auto heightFor = [&](int rewards) {
        List list;
        for (int i = 0; i < rewards; ++i) list.push({{"strValue", "I2100003"}, {"intValue", 2}});
        push(S_1730_NoticePiaoBaoResp, {{"type", 3}, {"list", list}});
        step(0.2);
        EXPECT_EQ(textOf("txt_title"), "镖车奖励【邮件发送】");
        return LayerManager::getPanelByName("Panel_prompt_item")->getWidget().height();
    };
    float full = heightFor(6);
    // Two rewards need 200 less than six, and four already take the full height, so the window
    // stops growing there at the latest.
    EXPECT_EQ(full - heightFor(2), 200);
    EXPECT_EQ(heightFor(4), full);
    tap("btn_ok");
    // A message with no rewards in it must not open an empty window.
    push(S_1730_NoticePiaoBaoResp, {{"type", 7}, {"list", List{}}});
    EXPECT_FALSE(isOpen("Panel_prompt_item"));
}

TEST_F(Rewards, SunStonesArePaidThenConfirmed) {
    // A stone costs 50 diamonds, so 3 give 150, and the later finds of 5 and 1 give 250 and 50.
    push(S_2175_IntIdMsg, {{"intValue", 3}});
    EXPECT_EQ(textOf("txt_cost"), "消耗：150钻石");
    tap("btn_ok");
    EXPECT_SENT(C_2174_NULL, {});
    // The server refuses. The button must go back to offering payment, or the player could not try
    // again.
    reply(1);
    EXPECT_EQ(shown("btn_ok").as<Button>().title(), "钻石领取");
    tap("btn_ok");
    EXPECT_SENT(C_2174_NULL, {});
    tap("btn_ok");
    EXPECT_NOT_SENT(C_2174_NULL);                  // a second tap does not pay again
    reply(0);
    EXPECT_FALSE(shown("txt_cost"));
    push(S_2175_IntIdMsg, {{"intValue", 5}});
    EXPECT_EQ(textOf("txt_cost"), "消耗：250钻石") << "the next find is paid for, too";
    tap("btn_ok");
    EXPECT_SENT(C_2174_NULL, {});
    // A new find arrives while the payment for the old one is on its way. The answer must not mark
    // the new one as paid.
    push(S_2175_IntIdMsg, {{"intValue", 1}});
    reply(0);
    EXPECT_EQ(textOf("txt_cost"), "消耗：50钻石") << "the answer was for the find before";
    tap("btn_ok");
    EXPECT_SENT(C_2174_NULL, {});
    reply(0);
    step(kSettles);
    // Everything is paid now, so this tap just closes the window.
    tap("btn_ok");
    EXPECT_NOT_SENT(C_2174_NULL);
    EXPECT_FALSE(isOpen("Panel_prompt_caiji"));
}

TEST_F(Rewards, CollectingOffersAFreeAndADearerGift) {
    // 30 and 10 diamonds make 40, less than the 50 of the second gift, which turns its price red.
    // The tap is sent all the same, and the answer decides.
    net().mGold = 30;
    net().mBindGold = 10;
    // The window opens without a list, so its buttons have nothing to refer to yet.
    push(S_655_SkillTanlentLvUp, {}, 1);
    tap("btn_1");
    EXPECT_NOT_SENT(C_656_IntStrMsg);              // there is no offer yet
    push(S_655_SkillTanlentLvUp, {{"id", "m5"}, {"list", List{listed("I5290001", 0, 1), listed("I5290001", 50, 10)}}});
    EXPECT_EQ(shown("btn_1").as<Button>().title(), "免费领取");
    EXPECT_FALSE(shown("txt_cost_1"));
    EXPECT_EQ(textOf("txt_cost_2"), "50钻石");
    EXPECT_EQ(shown("txt_cost_2").color(), Color::hex(0xFF0000));
    tap("btn_2");
    EXPECT_SENT(C_656_IntStrMsg, {{"strValue", "m5"}, {"intValue", 1}});
    tap("btn_2");
    EXPECT_NOT_SENT(C_656_IntStrMsg);
    // The offer m6 replaces m5 before m5 is answered. That answer must not close the window over a
    // gift not yet taken.
    push(S_655_SkillTanlentLvUp, {{"id", "m6"}, {"list", List{listed("I5290001", 0, 1), listed("I5290001", 50, 10)}}});
    reply(0);
    EXPECT_TRUE(isOpen("Panel_prompt_list")) << "that of the next one is still to be taken";
    tap("btn_1");
    // Gifts are numbered from zero in the request: btn_1 sends 0 and btn_2 sent 1.
    EXPECT_SENT(C_656_IntStrMsg, {{"strValue", "m6"}, {"intValue", 0}});
    reply(0);
    EXPECT_FALSE(isOpen("Panel_prompt_list"));
}

TEST_F(Rewards, ARenameCardWaitsForTheServersWord) {
    open("Panel_prompt_gaiming", {{"itemInfo", item("I4604001")}});
    type("img_input", "风清扬");
    tap("btn_ok");
    EXPECT_SENT(C_46_IntStrMsg, {{"strValue", "风清扬"}, {"intValue", 0}});
    reply(1);
    tap("btn_ok");
    EXPECT_SENT(C_46_IntStrMsg, {{"strValue", "风清扬"}, {"intValue", 0}});
    tap("btn_close");                              // the card is spent all the same
    step(0);
    // The name is taken from the answer even with the window closed, and the part before the dot
    // is cut off.
    reply(0, {{"strValue", "yy_s2.风清扬"}});
    EXPECT_EQ(net().mName, "风清扬");

    step(0);
    open("Panel_prompt_gaiming", {{"itemInfo", item("I4604002")}});
    tap("btn_ok");
    // The other card sends 1 and leaves the player's own name as it was: the answer names
    // something else.
    EXPECT_SENT(C_46_IntStrMsg, {{"strValue", ""}, {"intValue", 1}});
    reply(0, {{"strValue", "新帮会"}});
    EXPECT_EQ(net().mName, "风清扬");
    EXPECT_FALSE(isOpen("Panel_prompt_gaiming"));
}

TEST_F(Rewards, AGiftPackOpensOnceItsPriceIsThere) {
    auto held = [](int count) {
        return List{Record{{"id", "I2600001"}, {"count", count}, {"currentIndexX", 1}, {"currentIndexY", 1}}, item("I4302004")};
    };
    // The pack costs 10 of I2600001, so 9 is one too few. The bag is then changed while the window
    // stays open, and the tap must count again.
    net().setBagInfo(held(9), 1);
    open("Panel_prompt_libao", {{"itemInfo", item("I4302004")}});
    EXPECT_TRUE(shown("list_bottom"));             // four rewards stand two by two
    tap("btn_received");                           // refused
    EXPECT_TRUE(isOpen("Panel_prompt_libao"));
    tap("btn_go_text");
    EXPECT_TRUE(isOpen("Panel_buy_batch"));
    LayerManager::close("Panel_buy_batch");
    net().setBagInfo(held(10), 1);
    tap("btn_received");
    EXPECT_SENT(C_303_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 7}, {"strValue", "r7"}});
    EXPECT_FALSE(isOpen("Panel_prompt_libao"));
}

TEST_F(Rewards, AChestGivesAllToThoseWhoRechargedEnough) {
    auto openChest = [&](int counted) {
        open("Panel_prompt_treasure", {{"itemInfo", item("I4306001")}});
        EXPECT_SENT(C_3025_NULL, {});
        push(S_3025_IntIdMsg, {{"intValue", counted}});
    };
    openChest(400);
    // 1000 are needed: with 400 counted, 600 are missing and btn_get stays locked. The free way
    // asks first and sends strValue2 as 1, where the full one sends 0.
    EXPECT_EQ(textOf("txt_cost"), "今日还需充值600钻石");
    EXPECT_FALSE(shown("btn_get").touchable());
    tap("btn_free");
    EXPECT_NOT_SENT(C_303_Int2Str2Msg);
    confirm();
    EXPECT_SENT(C_303_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 7}, {"strValue", "r7"}, {"strValue2", 1}});
    EXPECT_FALSE(isOpen("Panel_prompt_treasure"));
    openChest(400);
    // The 600 recharged now are added to the 400 the server had counted, which makes 1000 without
    // asking it again.
    setValues({{Const::attr_todayrecharge_gold, 600}});        // by the chest's own link
    EXPECT_EQ(textOf("txt_cost"), "今日还需充值0钻石");
    tap("btn_get");
    EXPECT_SENT(C_303_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 7}, {"strValue", "r7"}, {"strValue2", 0}});
    openChest(0);
    step(91);                                      // the chest has gone
    EXPECT_FALSE(isOpen("Panel_prompt_treasure"));
}
