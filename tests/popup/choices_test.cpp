// Small dialogs between an item and the server.
#include "app/manager/config/honour.h"
#include "app/manager/config/items.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"
#include "engine/input.h"

// Opens the small dialogs that stand between an item and the server and checks what they show,
// which message a tap sends and when they close. The fixture enters the game at level 100, and its
// helpers build one item, lay it in container 1, and pick or list the choices of the open dialog.
// Where a dialog waits for the server, the test answers with reply() before it goes on, so the
// order of tap, expected message and reply matters. Tests that alter the shared configuration put
// it back at their end.
class ItemDialogs : public ClientTest {
protected:
    ItemDialogs() {
        standIn({"Panel_shop", "Panel_bag"});
        enterGame({{"lv", 100}});
    }

    // The two index fields are the container and the slot, and they come back as intValue and
    // intValue2 when the item is used, so the defaults give 1 and 3. The end of its time lies
    // 90000 ms after the server's clock, which a dialog shows as 00:01:30.
    static Value item(const char* id, int count = 1, int slot = 3) {
        return {
            {"id", id},           {"realId", "r7"},        {"count", count},
            {"currentIndexX", 1}, {"currentIndexY", slot}, {"lastTime", net().getServerTime() + 90000},
        };
    }
    static void hold(const char* id, int count) { net().setBagInfo(List{item(id, count)}, 1); }
    // An item like the chest of the table, whose use is this
    static void chest(const char* use, const Value& parameters) {
        // The row shares its data with the table, so set() on this local value changes what the
        // dialog will read. A test that calls this must put both fields back.
        Value row = GameConfigManager::getItemInfo("I4302006");
        row.set("useMPId", List{use});
        row.set("useMPPar", parameters);
    }
    // Positions count from 1, while the message sent to the server counts from 0: choose(2) ends
    // up as "1".
    static void choose(int position) { Input::tap(Com_listView(shown("list")).getItemAtIndex(position).worldBox().centre()); }
    static std::string choices() {                        // "item*count ..."
        std::string all;
        // Cells without an item id add nothing. Every other one adds its text and a space, so
        // expected strings end in a space.
        for (Node cell : Com_listView(shown("list")).getItems())
            if (const ItemParam& param = Com_item(cell).param(); param.itemId) all += param.itemId.str() + "*" + param.count.str() + " ";
        return all;
    }
};

TEST_F(ItemDialogs, UsedItemsTellWhatTheyGave) {
    auto row = [](const char* id, int count, const char* gains = "") {
        return Record{{"strValue", id}, {"intValue", count}, {"strValue2", gains}};
    };
    // The third row brings its own gains as "id,count&id,count", so it shows two icons instead of
    // a text. The others are judged by their id: 5 of the first make 500, 2 of the second 2000000,
    // and the last has nothing to tell.
    open("Panel_yijianshiyong",
         {{"title", "一键分解"},
          {"list", List{row("I2500001", 5), row("I3800009", 2), row("I4300012", 1, "I2600003,5&I2300001,20"), row("I2100001", 1)}}});
    EXPECT_EQ(textOf("txt_title"), "一键分解");
    auto rowAt = [](int position) { return shown("list").as<ListView>().item(position); };
    EXPECT_EQ(rowAt(1).get<Text>("txt_get").text(), "500仙力");
    EXPECT_EQ(rowAt(2).get<Text>("txt_get").text(), "2000000元宝");
    EXPECT_FALSE(rowAt(3).get("txt_get").visible());
    EXPECT_EQ(rowAt(3).get<ListView>("list_icon").items().size(), 2u);
    EXPECT_EQ(rowAt(4).get<Text>("txt_get").text(), "");
    LayerManager::close("Panel_yijianshiyong");
    step(0);
    // Opened without a list, the panel must not stay on the screen.
    LayerManager::open("Panel_yijianshiyong");
    EXPECT_FALSE(isOpen("Panel_yijianshiyong"));
}

TEST_F(ItemDialogs, AChestGivesOneOfItsRewards) {
    // Both fields are kept before chest() replaces them in the shared row, and the last two lines
    // of the test restore them.
    Value row = GameConfigManager::getItemInfo("I4302006"), use = row["useMPId"], parameters = row["useMPPar"];
    auto openChest = [&](int count) {
        LayerManager::close("Panel_sele_item");
        step(0);
        open("Panel_sele_item", {{"itemInfo", item("I4302006", count)}});
    };
    openChest(3);
    tap("btn_ok");
    EXPECT_TRUE(isOpen("Panel_sele_item")) << "nothing was chosen";
    choose(2);
    // Four taps are more than the stack of 3 allows, so the count stops at 3. At the other end a
    // typed 0 is raised to 1.
    for (int i = 0; i < 4; ++i) tap("btn_add");
    EXPECT_EQ(textOf("edit_count"), "3");
    type("edit_count", "0");
    EXPECT_EQ(textOf("edit_count"), "1");
    tap("btn_max");
    tap("btn_ok");
    // Container 1, slot 3, all 3 chests, and the second reward as index "1".
    EXPECT_SENT(C_307_Int3Str2Msg, {{"intValue", 1}, {"intValue2", 3}, {"intValue3", 3}, {"strValue", "r7"}, {"strValue2", "1"}});
    EXPECT_FALSE(isOpen("Panel_sele_item"));
    openChest(1);
    choose(1);
    tap("btn_ok");
    // A single chest goes out in another message, one that has no field for a count.
    EXPECT_SENT(C_303_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 3}, {"strValue", "r7"}, {"strValue2", "0"}});

    // In this form the count of an item stands at the head of the entry after it: I2100001 takes
    // the 5 from the second entry, I2100002 the 2 from the third, and I2100003 the bare 9 at the
    // end. The "x" in front counts for nothing.
    chest("M_Optional4", List{List{"x:I2100001", "5:I2100002", "2:I2100003", "9"}});
    openChest(1);
    EXPECT_EQ(choices(), "I2100001*5 I2100002*2 I2100003*9 ");
    // Here each list begins with a range, and the player's 4 falls into 3-5, so the second list is
    // offered. The range fills the place of the first item's count, which is then 1, while the 7
    // belongs to the item in its own entry.
    chest("M_FaShenOptional",
          List{List{"1-2:I2100001", "3:I2100002", "0"}, List{"3-5:I2100002", "7:I2100003", "0"}, List{"6-9:I2100003", "0"}});
    Value level = 4;
    net().setPlayerValue(Const::attr_rongyu_lv, level);
    // The lookup needs a row for level 4, so the table is replaced by this one row until drop().
    GameConfigManager::gameRongYuCfg.setRows(Record{{"4", Record{{"lv", 4}, {"jie", 4}}}});
    openChest(5);
    EXPECT_EQ(choices(), "I2100002*1 I2100003*7 ");
    // Five chests are held, yet this kind offers no way to raise the count.
    EXPECT_FALSE(shown("btn_add"));
    GameConfigManager::gameRongYuCfg.drop();
    row.set("useMPId", use);
    row.set("useMPPar", parameters);
}

TEST_F(ItemDialogs, StoredItemsAreTakenOutBoundOrUnbound) {
    auto openStore = [&](int bound, int unbound) {
        open("Panel_xumi_quchu", {{"param", Record{{"strValue", "I2600001"}, {"intValue", bound}, {"intValue2", unbound}}}});
    };
    auto count = [] { return shown("edit_count").as<EditBox>().text(); };
    Value told;
    net().addEventListener(EVENT_XUMI_GETITEM, [&](const Value& event) { told = event["msg"]; });
    openStore(0, 4);
    // The box starts on the side that has something in store: 0 bound and 4 unbound leave it
    // unselected, and 3 bound and 0 unbound further down select it.
    EXPECT_FALSE(shown("check_auto").as<CheckBox>().selected());
    tap("btn_max");
    EXPECT_EQ(count(), "4");
    // Switching sides sets the count anew for the other stock, and none is bound, so it falls to
    // 0.
    tap("check_auto");
    EXPECT_EQ(count(), "0");
    tap("txt");                                    // the words turn it back
    EXPECT_EQ(count(), "1");
    tap("btn_add");
    tap("btn_ok");
    // The count went back to 1 with the switch and one tap made it 2. The unselected box goes out
    // as 1 in intValue2, and the event later carries the same 1.
    EXPECT_SENT(C_3098_Int2StrMsg, {{"strValue", "I2600001"}, {"intValue", 2}, {"intValue2", 1}});
    EXPECT_FALSE(isOpen("Panel_xumi_quchu"));
    step(0.1);
    // The dialog is closed by now, so the event has to come from the answer without its help.
    reply(0);
    EXPECT_TRUE(told.same(Record{{"item_id", "I2600001"}, {"count", 2}, {"is_bind", 1}}));
    openStore(3, 0);
    EXPECT_TRUE(shown("check_auto").as<CheckBox>().selected());
    // An emptied field is no count, and confirming it must send nothing.
    type("edit_count", "");
    tap("btn_ok");
    EXPECT_NOT_SENT(C_3098_Int2StrMsg);
}

TEST_F(ItemDialogs, BetsStayWithinTheRound) {
    hold("I2204001", 3);
    open("Panel_touzhu_sele", {{"cost_info", List{"I2204001", "2-10"}}, {"zhanqu_id", 2}, {"jieduan", 12}, {"family_id", "f9"}});
    std::string counts;
    // Each round notes the count before it taps. "2-10" gives both the start and step of 2 and the
    // limit, so the fifth tap, made at 10, changes nothing.
    for (int i = 0; i < 6; ++i) {
        counts += textOf("edit_count") + " ";
        tap("btn_add");
    }
    EXPECT_EQ(counts, "2 4 6 8 10 10 ");
    EXPECT_EQ(textOf("txt_cost"), "1400");
    tap("btn_sure");
    EXPECT_SENT(C_2257_Int3StrMsg, {{"intValue", 2}, {"intValue2", 12}, {"intValue3", 10}, {"strValue", "f9"}});
    tap("btn_sure");
    EXPECT_NOT_SENT(C_2257_Int3StrMsg);            // a second tap does not stake again
    // An answer of 1 is a refusal: the dialog stays and the same bet can be sent again. An answer
    // of 0 closes it.
    reply(1);
    tap("btn_sure");
    EXPECT_SENT(C_2257_Int3StrMsg, {{"intValue", 2}, {"intValue2", 12}, {"intValue3", 10}, {"strValue", "f9"}});
    reply(0);
    EXPECT_FALSE(isOpen("Panel_touzhu_sele"));
}

TEST_F(ItemDialogs, DiceShowTheirFaceWhenTheyHaveRolled) {
    net().mShaizi = 30;
    open("Panel_shaizi", {{"itemId", "I4601001"}});
    EXPECT_EQ(textOf("txt_costvalue"), "0/1");
    tap("btn_yao");
    EXPECT_SENT(C_43_IdMsg, {{"strValue", "I4601001"}});
    // The first roll has not been answered yet, so this tap must not send another.
    tap("btn_yao");
    EXPECT_NOT_SENT(C_43_IdMsg);
    // The answer brings the new total and not the face: 34 after the earlier 30 makes a 4.
    reply(0, {{"intValue", 34}});
    // The roll ends between 1 and 1.3 seconds after the answer. Until then the face is hidden and
    // the button takes no touch.
    step(1);
    EXPECT_FALSE(shown("img_result"));
    EXPECT_FALSE(shown("btn_yao").touchable());
    step(0.3);
    EXPECT_EQ(shown("img_result").as<Image>().picture(), "shaizi_4.png");
    EXPECT_EQ(textOf("txt_attackvalue"), "0-34");
    EXPECT_TRUE(shown("btn_yao").touchable());
}

TEST_F(ItemDialogs, ABookNeedsTwentyPages) {
    // One page short, the dialog closes just as it does with enough, but no message goes out. The
    // pages lie in slot 4 because the book has slot 3.
    for (auto [pages, learns] : {std::pair{19, false}, {20, true}}) {
        net().setBagInfo(List{item("I4002001"), item("I4005001", pages, 4)}, 1);
        open("Panel_qiege_skill", {{"itemInfo", item("I4002001")}});
        EXPECT_EQ(textOf("txt_time"), "00:01:30");
        tap("btn_ok");
        EXPECT_EQ(bool(takeSent(C_303_Int2Str2Msg)), learns) << pages;
        EXPECT_FALSE(isOpen("Panel_qiege_skill"));
        step(0);
    }
    // A time of 1 ms is long past for the server's clock.
    open("Panel_qiege_skill", {{"itemInfo", Record{{"id", "I4002001"}, {"lastTime", 1}}}});
    EXPECT_EQ(textOf("txt_time"), "已过期");
}

TEST_F(ItemDialogs, RecycledMoneyIsCountedAndGoes) {
    for (int gain : {0, 5000}) {
        open("Panel_recycle_money", {{"text", gain}});             // 0.6 s pass
        // A gain has to be counted up and gets 1.2 seconds, while 0 is there at once. Half a
        // second later the panel must have closed by itself in both cases.
        step(gain ? 1.2 : 0.3);
        EXPECT_EQ(textOf("gold_text"), std::to_string(gain));
        step(0.5);
        EXPECT_FALSE(isOpen("Panel_recycle_money")) << gain;
    }
}
