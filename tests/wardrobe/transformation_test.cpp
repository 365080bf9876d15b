// The looks that come from equipment: star transformation, and the look of a single piece.
#include "app/const/Const.h"
#include "client_test.h"
#include "practice/ways.h"

using namespace Const;

namespace {

class TransformedLook : public ClientTest {
protected:
    // The veteran already has equipment on, and the tests build on what he wears and owns.
    TransformedLook() { enterAsVeteran(); }
    static Value own(int key) { return net().getPlayerValue(key); }
    static bool isTicked() { return shown("btn_huanhua").as<CheckBox>().selected(); }
    static void tapAndWait(std::string_view node) { press(node); }
};

TEST_F(TransformedLook, TheSeventhPieceGivesTheLookOfTheLowest) {
    // The first piece completes the set; the second waits in the bag until it is swapped in near
    // the end.
    server.run(R"([["give", "HX3007007;HX3007002"]])");
    step();
    Player::tapFunctionButton("so_1013", "btn_8");
    Node page = LayerManager::getPanelByName("Panel_huanxing")->widget;
    tapAndWait("btn_huanhua");
    // One piece is missing, so the tick does not hold.
    EXPECT_FALSE(isTicked());

    tapAndWait("img_add");
    // Positions count from 0, so 6 is the seventh place.
    EXPECT_EQ(net().getItemInfo(46, 6)["id"], "HX3007007");
    EXPECT_EQ(page.get("Lv").children().at(0).fields()["text"], "H3A");
    EXPECT_EQ(page.get<ListView>("list_add_attr").item(1).get<RichText>("txt").plain(), "攻击：7650-15300");
    tapAndWait("btn_huanhua");
    EXPECT_EQ(own(net_fashion_cloth), "hx003");
    net().sendPbMsg(C_1291_UpFashionResp, {{"usedFashionId", "hx003"}, {"usedEquipId", "ws001"}, {"index", 1}});
    step();
    EXPECT_EQ(own(net_fashion_weapon), "ws001") << "it is worn with another weapon";

    // From here the test answers by itself. The list of sent requests is emptied so that an
    // earlier one cannot pass for the one expected next.
    serve(false);
    sent.clear();
    tap("btn_huanhua");
    EXPECT_SENT(C_1291_UpFashionResp, {{"usedFashionId", "-1"}});
    reply(-1);
    // The tap has asked to take the look off; the refusal brings the tick back.
    EXPECT_TRUE(isTicked());
    serve();
    tapAndWait("btn_huanhua");
    EXPECT_EQ(own(net_fashion_cloth), "");

    tapAndWait("btn_huanhua");
    // The lower piece takes the place of the higher one while the look is worn. The look is that
    // of the lowest piece, so it drops from hx003 to hx001 without another tap.
    server.run(R"([["move", "${items[id='HX3007002'].realId}", 46]])");
    step();
    EXPECT_EQ(own(net_fashion_cloth), "hx001") << "it follows its set";
    EXPECT_TRUE(isTicked());
    tapAndWait("img_icon");
    tapAndWait("卸下");
    // With one piece taken off the set is incomplete, and the page shows it as not activated.
    EXPECT_TRUE(page.get("img_weijihuo").visible());
    EXPECT_EQ(own(net_fashion_cloth), "") << "it ends with its set";
}

TEST_F(TransformedLook, AWeaponsLookIsActivatedAndTakesTheSuitOff) {
    net().sendPbMsg(C_1291_UpFashionResp, {{"usedFashionId", "fs020"}, {"index", 1}});
    step();
    // The suit must really be on, or the check further down that it comes off would prove nothing.
    ASSERT_EQ(own(net_fashion_cloth), "fs020");
    open("Panel_role", {{"tab", 9}});
    step(0.6);
    press("node_skin1", 2);
    // Listening starts before the tap, as the event is raised by the activation.
    listen(EVENT_HUANHUA_ACTIVE);
    tapAndWait("btn_active");
    EXPECT_EQ(events.at(0)["itemId"], "E0000010");
    // Activating the look uses up the one copy of the weapon.
    EXPECT_EQ(net().getAllItemCountById({}, "E0000010"), 0);
    tapAndWait("btn_huanhua");
    EXPECT_EQ(own(net_fashion_weapon), "E0000010");
    // The weapon's look cannot be seen with a suit, so wearing it clears the suit as well.
    EXPECT_EQ(own(net_fashion_cloth), "");
    tapAndWait("取消幻化");
    EXPECT_EQ(own(net_fashion_weapon), "");
}

TEST_F(TransformedLook, APieceNeedsItsLevelAndACopy) {
    server.run(R"([["give", "E0000015"]])");
    // The gift has to arrive while the server still answers, hence the step before this.
    step();
    serve(false);
    // The first piece is owned but below its level, the second is not owned at all. Each shows its
    // own mark, and in neither case may the button send a request.
    for (auto [piece, mark] : {std::pair{"E0000015", "4阶(未达成)"}, {"E0000005", "(未拥有)"}}) {
        open("Panel_huanhua_active", {{"item_id", piece}});
        EXPECT_NE(shown("txt_con").as<RichText>().plain().find(mark), std::string::npos) << piece;
        tap("btn_active");
        EXPECT_NOT_SENT(C_1297_Int2Str2Msg);
        shut("Panel_huanhua_active");
    }
}

}  // namespace
