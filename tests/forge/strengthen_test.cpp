#include "app/manager/config/strengthen.h"
#include "client_test.h"

class StrengthenTest : public ClientTest {
protected:
    void begin(std::initializer_list<std::pair<int, int>> levels) {    // of places; others were never strengthened
        enterGame();
        net().intensifyList = Record{};
        for (auto [place, level] : levels) net().intensifyList.set(place, {{"index", place}, {"lv", level}});
        openSystems();
        open("Panel_casting_base");
    }
    static void hold(const char* id, int count) {
        static int slot = 40;
        ++slot;
        net().setBagItemInfo(slot, {{"id", id}, {"realId", id}, {"count", count}, {"currentIndexX", 1}, {"currentIndexY", slot}}, 1);
    }
    static std::string request(int place, int with, const char* material = "") {
        return toJson(Record{{"index", place}, {"type", 0}, {"x", with}, {"y", 0}, {"id", material}});
    }
    std::string attempt() {
        tap("Bbtn_shengjie");
        Value sent = takeSent(C_1244_EquipIntensifyReq);
        return sent ? toJson(sent) : "";
    }
};

TEST_F(StrengthenTest, BeginsWithTheWeakestPlace) {
    struct { std::initializer_list<std::pair<int, int>> levels; const char* name; } cases[]{
        {{}, "武器"},
        {{{0, 3}, {2, 3}, {1, 5}, {3, 5}, {4, 5}, {5, 5}, {6, 5}, {7, 5}, {8, 5}, {9, 5}, {10, 5}, {11, 5}}, "武器"},
        {{{0, 3}, {2, 1}, {1, 5}, {3, 5}, {4, 5}, {6, 5}, {7, 5}, {8, 5}, {9, 5}, {10, 5}, {11, 5}}, "护肩"}};
    for (const auto& [levels, name] : cases) {
        begin(levels);
        EXPECT_EQ(textOf("txt_selectName"), name);
        LayerManager::close("Panel_casting_base");
        step();
    }
}

TEST_F(StrengthenTest, AnAttemptCarriesWhatWasChosen) {
    begin({{0, 12}});
    tap("img_item_0");
    EXPECT_EQ(textOf("txt_qhlv"), "16%");
    EXPECT_EQ(attempt(), request(0, 0));

    tap("CheckBox_2");                             // three talismans, of which one is there
    hold("I2600003", 1);
    listen(EVENT_QUICK_BUY);
    EXPECT_EQ(attempt(), "");
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["count"], 2);
    hold("I2600003", 2);
    EXPECT_EQ(attempt(), request(0, 2));

    hold("I2601013", 1);
    tap("btn_add");
    shown("node_item").child("icon").click();
    tap("使用");
    EXPECT_EQ(textOf("txt_qhlv"), "100%");
    EXPECT_EQ(attempt(), request(0, 1, "I2601013"));

    push(S_1244_Int3IdMsg, {{"intValue", 13}, {"intValue2", 0}, {"intValue3", 0}});
    EXPECT_EQ(textOf("txt_lv"), "+13");
    EXPECT_EQ(textOf("txt_qhlv"), "9%") << "the material is used up";
    push(S_1244_Int3IdMsg, {{"intValue", 16}, {"intValue2", 0}, {"intValue3", 0}});
    EXPECT_EQ(textOf("txt_lv"), "1S");
    EXPECT_FALSE(shown("Bbtn_shengjie")) << "there is no higher level";
}

TEST_F(StrengthenTest, TheSetShowsItsReachedAndItsNextStep) {
    auto steps = [&] {
        tap("btn_gongming");
        std::string text = textOf("txt_suit") + "|" + (shown("lay_coming") ? shown("lay_coming").get<Text>("txt_suit").text() : "");
        shown("txt_suit").parent().parent().parent().click();          // beside the box
        step();
        return text;
    };
    begin({{0, 9}});
    EXPECT_EQ(steps(), "所有装备部位强化+5（1/12）|");
    for (int place = 0; place < 12; ++place) net().intensifyList.set(place, {{"lv", place ? 5 : 9}});
    EXPECT_EQ(steps(), "所有装备部位强化+5（12/12）|所有装备部位强化+8（1/12）");
    for (int place = 0; place < 12; ++place) net().intensifyList.set(place, {{"lv", 15}});
    EXPECT_EQ(steps(), "所有装备部位强化+15（12/12）|");
}
