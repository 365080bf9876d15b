// The rankings.
#include "client_test.h"

namespace {
// Walks through the ranking pages, with the veteran's data or with replies written by the test.
// Turning a page sends a request, and its answer fills the list and picks the first player, who is
// then looked up.
class Rankings : public ClientTest {};
}

TEST_F(Rankings, APageTurnShowsItsFirstPlayer) {
    enterAsVeteran();
    open("Panel_rank", {{"tab", 2}});
    step(1);
    EXPECT_EQ(textOf("txt_page") + " " + textOf("txt_lv"), "1/2 667级");
    serve(false);
    sent.clear();
    tap("btn_right");
    EXPECT_SENT(C_750_IntStrMsg, {{"intValue", 2}, {"strValue", "5"}});
    auto entry = [](int place) { return Record{{"index", place}, {"id", "p" + std::to_string(place)}, {"serverId", "s"}}; };
    // The entries come as 12, 11; the lower place counts as first, so p11 is asked for. The
    // player's own place 51 reads as beyond 50.
    reply(0, {{"type", "5"}, {"curPage", 2}, {"status", 2}, {"list", List{entry(12), entry(11)}}, {"chrList", entry(51)}});
    EXPECT_SENT(C_26_Str2Msg, {{"strValue", "s"}, {"strValue2", "p11"}});
    EXPECT_EQ(textOf("txt_banghui"), "50名以外");
}

TEST_F(Rankings, TheVeteranLeafsThroughAndLooksAtAPlayer) {
    enterAsVeteran();
    tap("btn_rank");
    press("btn_right");
    EXPECT_EQ(textOf("txt_page"), "2/2");
    EXPECT_EQ(textOf("txt_banghui"), "1") << "by his power";
    Vec2 middle = shown("list_people").worldBox().centre();
    // Dragging to the right leads back to the page before.
    Player::drag(middle - Vec2{200, 0}, middle + Vec2{200, 0});
    step(1);
    EXPECT_EQ(textOf("txt_page"), "1/2");

    Node figure = shown("node_equip").children().front();
    press("item_modal", 2);
    // Choosing another player replaces the figure, so the old node is gone.
    EXPECT_FALSE(figure);
    EXPECT_EQ(shown("img_job").as<Image>().picture(), "job_jh.png");
}

TEST_F(Rankings, GuildNamesAreNoMarkupAndLateAnswersStayOnTheirTab) {
    enterGame();
    open("Panel_rank");
    Record page{{"type", "1"}, {"curPage", 1}, {"status", 3}, {"list", List{Record{{"index", 1}, {"id", "p1"}, {"familyname", "<u>%s"}}}}};
    takeSent(C_750_IntStrMsg);
    reply(0, page);
    EXPECT_EQ(plainText(textOf("txt_lv")), "<u>%s");

    tap("btn_right");
    takeSent(C_750_IntStrMsg);
    // The tab changes while page 2 of type 1 is unanswered; that late reply must not touch the new
    // tab's page count.
    tap("btn_rank_4");
    reply(0, page);
    EXPECT_EQ(textOf("txt_page"), "1/1");
    EXPECT_SENT(C_750_IntStrMsg, {{"intValue", 1}, {"strValue", "7"}});
}

TEST_F(Rankings, ThePlayerStandsByWhatHeHasReached) {
    enterAsVeteran();
    constexpr int kWings = 5, kPlace = 11;
    open("Panel_rank", {{"tab", kWings}});
    step(1);
    EXPECT_EQ(textOf("txt_banghui"), std::to_string(kPlace));
    // Place 11 is read after turning the page.
    press("btn_right");
    EXPECT_EQ(textOf("txt_lv", kPlace), "雷鹏之羽");
}
