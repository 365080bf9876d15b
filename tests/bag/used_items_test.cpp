// What the veteran gets for using the items that belong to no other system.
#include "all_systems.h"
#include "app/const/ItemConst.h"
#include "app/manager/CmdManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/monsters.h"
#include "app/ui/widgets/Com_listView.h"
#include "bag/bag_fixture.h"
#include "core/format.h"
#include "engine/input.h"

// Uses items against the practice game, entered as the veteran, and compares what the bag and the
// server's state hold before and after. use gives one item by a server script, lets it arrive,
// uses it through the client and waits for the outcome. Several tests walk the whole item table,
// so a new row is tested without being named here; they empty the bag before a row so that neither
// leftovers nor a lack of room decide the result. Some send the request or run the server's use
// directly, which leaves the client's own checks out.
class UsedItems : public BagTest {
protected:
    void SetUp() override { enterAsVeteran(); }

    // Takes the items of container 1 one by one by their realId; worn gear in other containers
    // stays. It does not wait for the client, which hears of it in the next step.
    void emptyBag() { server.run(R"-([["for", "item in itemsIn(1)", [["take", "${item.realId}"]]]])-"); }
    void use(const std::string& id) {
        server.run(R"([["give", "%s"]])", {id});
        // useItem looks for the item in the client's bag, so the gift has to arrive first. The
        // second wait is for the answer, which callers read right after.
        step(0.5);
        CmdManager::useItem(id);
        step(0.5);
    }
};

TEST_F(UsedItems, PacksAndChestsGiveWhatTheyHold) {
    const struct {
        const char* pack;
        std::vector<const char*> taps;
        const char* gift;
        int count;
    } cases[]{
        {"I4304009", {}, "I2604001", 3},
        {"I4306002", {"btn_free", "确定"}, "I2100003", 5},
        {"I7501002", {}, "I7300001", 2},
    };
    for (const auto& [pack, taps, gift, count] : cases) {
        // The veteran may own some of the gift already, so the gain is measured and not the total.
        const int before = held(gift);
        use(pack);
        for (const char* button : taps) slowTap(button);
        step(0.5);
        EXPECT_EQ(held(pack), 0) << pack;
        EXPECT_EQ(held(gift), before + count) << pack;
    }
}

TEST_F(UsedItems, WhateverHoldsGoodsCanBeOpened) {
    for (const Value& row : GameConfigManager::itemConfigs.rows().items()) {
        // Lists of Value count from 1, so this compares the first entry of useMPId.
        if (row["canUse"] != 1 || row["useMPId"][1] != "M_LIBAOXG") continue;
        emptyBag();
        use(row["id"].str());
        EXPECT_EQ(held(row["id"].str()), 0) << row["name"][1].str();
    }
}

TEST_F(UsedItems, TheSummoningBannerCallsABossOfThePlayersLevel) {
    // The boss is of a level not above the player's, 600 for 650 and 170 for 180. Level 20 lies
    // below the lowest and still gets one of level 50.
    for (const auto& [level, called] : {std::pair{650, 600}, {180, 170}, {20, 50}}) {
        server.run(R"([["set", "net_level", %d]])", {level});
        use("I3900024");
        const Value nearby = server.state()["sight"]["monsters"];
        // The summoned boss is the last one in the list of monsters in sight.
        EXPECT_EQ(GameConfigManager::getMonster(nearby[nearby.size()]["templateId"])["lv"], called) << level;
    }
}

TEST_F(UsedItems, WhoCannotUseOneIsToldWhy) {
    std::string used, vague;
    // The listener hears the tips of all uses below and notes the item named in used at that
    // moment. Collecting the names makes one failure list all rows that answer with the vague
    // text.
    net().addEventListener(EVENT_TEXT_TIPS, [&](const Value& event) {
        if (event["params"]["text"].str().find("条件不足") != std::string::npos) vague += used + " ";
    });
    for (const Value& row : GameConfigManager::itemConfigs.rows().items()) {
        // Items that open a window and level pills are left out here; both have tests of their
        // own.
        if (row["canUse"] != 1 || row["openType"] || ItemConst::isDengJiDan(row["type"].i())) continue;
        used = row["name"][1].str();
        emptyBag();
        use(row["id"].str());
    }
    EXPECT_EQ(vague, "");
}

TEST_F(UsedItems, WhatIsSpentInAWindowLeadsThere) {
    NEEDS_ALL_SYSTEMS();
    for (const Value& row : GameConfigManager::itemConfigs.rows().items()) {
        const Value way = row["openType"];
        // The first entry of openType is the way of opening, the second the name of the window.
        if (way[1] != "open" && way[1] != "opennobag") continue;
        emptyBag();
        use(row["id"].str());
        EXPECT_TRUE(isOpen(way[2].str())) << row["name"][1].str();
        // Without closing, a window left by an earlier row could pass for the one this row should
        // open.
        LayerManager::closeAll();
    }
}

TEST_F(UsedItems, LevelPillsAreSpentForLevelsAloneAndTheRestGivesFragments) {
    struct Case { int level, reached, left, fragments; const char* pill; };
    // A pill is worth one level. From 298, two of 30 reach 300 and the other 28 turn into 280
    // fragments, ten each. From 999, one reaches 1000 and 29 are kept; at 1000 all 30 stay.
    for (const Case& c : {Case{298, 300, 0, 280, "I7002001"}, {999, 1000, 29, 0, "I7009001"}, {1000, 1000, 30, 0, "I7009001"}}) {
        emptyBag();
        // The script runs the server's use with the full count of 30, so neither the client's
        // choice of count nor its questions play a part.
        server.run(
            R"([["set", "net_level", %d], ["give", ["%s", 30]], ["do", "use", {"realId": "${items[id='%s', currentIndexX=1].realId}", "count": 30}]])",
            {c.level, c.pill, c.pill});
        step();
        EXPECT_EQ(net().mLevel, c.reached);
        EXPECT_EQ(held(c.pill), c.left) << c.level;
        EXPECT_EQ(held("I3500000"), c.fragments) << c.level;
    }
}

TEST_F(UsedItems, TheFallenDrinkNothing) {
    const int before = held("I2100002");
    server.run(R"([["set", "net_hp", 0]])");
    // The request is sent directly, so it is the server that has to refuse. Neither may the drink
    // be spent nor health rise from 0.
    net().sendPbMsg(C_303_Int2Str2Msg, {{"strValue", net().getItemById(1, "I2100002")["realId"]}});
    step();
    EXPECT_EQ(held("I2100002"), before);
    EXPECT_EQ(server.state()["player"]["curHp"], 0);
}

TEST_F(UsedItems, GearStaysOnWhenTheBagIsFull) {
    // Fills the remaining places with gear, so the worn piece has nowhere to go. It must still be
    // worn after the refusal, not lost.
    server.run(R"([["give", ["E3001003", "${room}"]]])");
    step();
    hearFloatingTexts();
    net().sendPbMsg(C_305_Int2StrMsg, {{"strValue", "worn-0"}});
    step();
    EXPECT_EQ(told(), "背包已满，请先整理背包");
    EXPECT_EQ(wornAt(0, 0), "E3000035");
}

TEST_F(UsedItems, WhatHasNoUseIsKept) {
    const char* kStone = "I2600001";               // for strengthening
    const int before = held(kStone);
    net().sendPbMsg(C_303_Int2Str2Msg, {{"strValue", net().getItemById({}, kStone)["realId"]}});
    step(0.5);
    EXPECT_EQ(held(kStone), before);
}

TEST_F(UsedItems, ASkillBookWaitsUntilItsSkillIsLearnt) {
    // The one learnt skill is not the book's, so the book is kept. The second call of use gives
    // another one, and once the skill is there both are spent: 2000 experience, with the first
    // skill still at 0.
    server.run(R"([["set", "player.list", [{"id": "100005002", "currentExp": 0}]]])");
    use("I4000001");
    EXPECT_EQ(held("I4000001"), 1);
    server.run(R"([["append", "player.list", {"id": "100002001", "currentExp": 0}]])");
    use("I4000001");
    EXPECT_EQ(held("I4000001"), 0);
    const Value skills = server.state()["player"]["list"];
    EXPECT_EQ(skills[1]["currentExp"], 0);
    EXPECT_EQ(skills[2]["currentExp"], 2000);      // of two books
}

TEST_F(UsedItems, WhatTheyBestowIsThereAtTheNextLogin) {
    const std::pair<const char*, const char*> bestowed[]{{"I5600041", "Player_alphaGo"}, {"I3900020", "Exp_2"}};
    for (const auto& [item, buff] : bestowed) {
        use(item);
        // The buff is ended on the server and checked to be gone from the client. What is found
        // after the event below can then only have come from that event and not be left from the
        // use.
        server.run(R"([["do", "end buff", {"id": "${player.id}", "instance": "${combat.lastBuff.%s}"}]])", {buff});
        step();
        EXPECT_FALSE(BuffManager::checkBuffByTemplateId(net().mId, buff));
    }
    server.run(R"([["emit", "seen"]])");
    step();
    for (const auto& [item, buff] : bestowed) EXPECT_TRUE(BuffManager::checkBuffByTemplateId(net().mId, buff)) << item;
}

TEST_F(UsedItems, CharmsForThePetAddUpToTen) {
    constexpr int kMost = 10;
    emptyBag();
    // The loop includes 0 and so runs eleven times. Ten charms add up in one buff; the last is
    // given but not taken.
    for (int used = 0; used <= kMost; ++used) use("I4203001");
    EXPECT_EQ(BuffManager::getBuffByTemplateId(net().mId, "heroAttackBUff")["count"], kMost);
    EXPECT_EQ(held("I4203001"), 1) << "the eleventh is kept";
}

TEST_F(UsedItems, AChestOfChoiceGivesTheChosenThing) {
    const int before = held("I2300001");
    use("I4302006");
    Input::tap(Com_listView(shown("list")).getItemAtIndex(2).worldBox().centre());
    slowTap("btn_ok");
    step(0.5);
    EXPECT_EQ(held("I2300001"), before + 30);
}

TEST_F(UsedItems, AGemAndATreasureMapLeadToTheirPlaceAndAreKept) {
    for (const char* id : {"I2700001", "I3000001"}) {
        const int before = held(id);
        use(id);
        // use has added one itself, so one more than before means that nothing was spent.
        EXPECT_EQ(held(id), before + 1) << id;
    }
}

TEST_F(UsedItems, TheCardRenamesAndTheDiceAreCounted) {
    hearFloatingTexts();
    use("I4604001");
    // The field is still empty: the press brings a tip, and the window stays for the name typed
    // next.
    slowTap("btn_ok");
    EXPECT_EQ(told(), "请输入新的名字");
    type("img_input", "星河");
    slowTap("btn_ok");
    step(0.5);
    EXPECT_EQ(net().mName, "星河");
    EXPECT_EQ(held("I4604001"), 0);

    use("I4601001");
    slowTap("btn_yao");
    step(2);
    EXPECT_GT(net().mShaizi, 0);
    EXPECT_EQ(textOf("txt_left_count"), "4");
}

TEST_F(UsedItems, TenAtOnceAreWorthTenSingleOnes) {
    // Answers with the changes of the server's state as text. Both ways start from an emptied bag
    // with the same ten items, and the map sorts by name, so equal changes give equal texts
    // whatever order they came in.
    auto worth = [this](const Value& id, int uses, int count) {
        emptyBag();
        server.run(R"([["give", "%s,%d"]])", {id, uses * count});
        auto state = [this] {
            std::map<std::string, double> all;
            // Entries without a count, or with 0, are taken as one piece, so that a gift of single
            // gear does not vanish from the sum.
            for (const Value& item : server.state()["items"].items()) all["items"] += std::max(1.0, item["count"].num());
            for (const auto& [name, value] : server.state()["player"].fields())
                if (value.isNumber()) all[std::string(name.text())] += value.num();
            return all;
        };
        auto before = state();
        for (int use = 0; use < uses; ++use)
            server.run(R"([["do", "use", {"realId": "${items[id='%s', currentIndexX=1].realId}", "count": %d}]])", {id, count});
        std::string change;
        // A name that was missing before reads as 0 here, so a value that appears through the use
        // is listed in full.
        for (const auto& [name, value] : state())
            if (value != before[name]) change += name + " " + numberText(value - before[name]) + "; ";
        return change;
    };
    constexpr int kChest = 43;
    for (const Value& row : GameConfigManager::itemConfigs.rows().items()) {
        // Chests of this type without useMPId are left out, since two draws need not bring the
        // same.
        const bool isLottery = row["type"] == kChest && !row["useMPId"];
        if (!row["useAll"] || isLottery) continue;
        const std::string singly = worth(row["id"], 10, 1), atOnce = worth(row["id"], 1, 10);
        EXPECT_EQ(singly, atOnce) << row["id"].str() << " " << row["name"][1].str();
    }
}

TEST_F(UsedItems, WhatIsNotUsedInStacksIsUsedOneByOne) {
    constexpr int kHeld = 10;
    for (const Value& row : GameConfigManager::itemConfigs.rows().items()) {
        if (row["canUse"] != 1 || row["useAll"] || row["openType"] || row["maxNum"].num() < kHeld) continue;
        emptyBag();
        server.run(R"([["give", "%s,%d"]])", {row["id"], kHeld});
        step(0.2);
        CmdManager::useItem(row["id"]);
        step(0.2);
        // Nine or more have to remain: a use may spend one, or none where it is refused, but it
        // must not swallow the stack.
        EXPECT_GE(held(row["id"].str()), kHeld - 1) << row["id"].str() << " " << row["name"][1].str();
    }
}
