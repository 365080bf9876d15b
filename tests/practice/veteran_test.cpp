// The veteran as the client sees him.
#include "app/const/Const.h"
#include "app/game.h"
#include "client_test.h"

TEST_F(ClientTest, TheVeteranHasAGuildFriendsAndRoomInTheBag) {
    server.veteran()["attributes"].set("attr_shengwang_num", 77);  // no login record carries it
    enterAsVeteran();
    EXPECT_GT(net().mLevel, 600);
    EXPECT_EQ(net().getFamilyInfoByKey("familyname"), "青云门");
    EXPECT_GT(net().friendList[0].size(), 2u);
    EXPECT_EQ(net().getPlayerValue(Const::attr_shengwang_num), 77);
    EXPECT_GE(net().getLeftBagNum(), 25) << "things for the bag belong under \"materials\"";

    double money = net().mMoney;
    open("Panel_casting_base");
    net().sendPbMsg(C_1244_EquipIntensifyReq, {{"index", 4}});
    step();
    EXPECT_LT(net().mMoney, money);
    EXPECT_EQ(server.state()["player"]["bindMoney"], net().mMoney);
}

class ServerDay : public ClientTest, public testing::WithParamInterface<Clock::Date> {};

TEST_P(ServerDay, IsTheSeventh) {
    Clock::setManual(Clock::now(), Clock::fromLocalDate(GetParam()));
    enterAsVeteran();
    EXPECT_EQ(game::getSvrOpenDay(), 7);
}

INSTANTIATE_TEST_SUITE_P(WhateverTheDate, ServerDay, testing::Values(Clock::Date{2031, 3, 1, 0, 0, 0}, Clock::Date{2024, 12, 31, 23, 59, 50}));
