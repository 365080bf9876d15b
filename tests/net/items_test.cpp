/*
 * Plays server pushes into the shared net() object and checks what the player then holds, which
 * tips and events come out, which requests go back and which pop-ups open. The fixture fills
 * global config tables, records tips and events, and empties the tables afterwards. A test usually
 * loads a container with fill(), alters it with change(), then reads it through holds(),
 * eventNames() or the questions asked of net(). State carries over from step to step within a
 * test, so the order of pushes is part of what is checked.
 */
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "net/net_test.h"

using namespace ItemConst;

namespace {

// The realId joins id and slot, so item("I1", 1, 2) is known as "I1#2" wherever a test looks for
// that very piece. currentIndexX and currentIndexY say where it lies now. In a changeList, indexX
// and indexY passed through more say where it ends up, and without them the piece leaves.
Record item(const char* id, int container, int slot, const Record& more = {}) {
    Record made{{"id", id},
                {"realId", id + std::string("#") + std::to_string(slot)},
                {"count", 1},
                {"currentIndexX", container},
                {"currentIndexY", slot}};
    // Set after the defaults, so a field in more wins: {{"count", 5}} replaces the count of 1.
    for (const auto& [key, value] : more.fields()) made.set(key, value);
    return made;
}

// The level also serves as needLv, and type2 repeats place. Rows that differ in level alone
// therefore let a test see what level decides. Fields in more override these defaults, as for the
// pieces whose type is not 0.
Record equip(const char* id, int place, int level, const Record& more = {}) {
    Record row{
        {"id", id},       {"name", id},   {"type", 0},       {"type2", place}, {"place", place},
        {"level", level}, {"quality", 1}, {"needLv", level}, {"fenJiePar", 1}, {"iconId", List{1}},
    };
    for (const auto& [key, value] : more.fields()) row.set(key, value);
    return row;
}

// Small config world for the item tests. The tables are globals shared with other tests, so what
// the constructor sets the destructor has to drop.
class Items : public NetTest {
protected:
    Items() {
        // Most ids tell kind and level: W20 is a weapon of level 20, H10 a hat of level 10. W30b
        // matches W30 but for its name and a type3 of 0. S1 and S2 fit two places, "3;18", and
        // differ only in quality.
        GameConfigManager::equipConfigs.setRows(table({
            equip("W10", WEAPON, 10),
            equip("W20", WEAPON, 20),
            equip("W30", WEAPON, 30),
            equip("W30b", WEAPON, 30, {{"type3", 0}}),
            equip("H10", HAT, 10),
            equip("B5", HUNDUN, 5),
            equip("S1", 0, 1, {{"type", 4}, {"place", "3;18"}, {"quality", 2}}),
            equip("S2", 0, 1, {{"type", 4}, {"place", "3;18"}, {"quality", 5}}),
            equip("R1", 2, 1, {{"type", 10}}),
            equip("R9", 2, 9, {{"type", 10}}),
            equip("X8", 2, 1, {{"type", 8}}),
        }));
        // I1 and I2 share the cooldown group "Hp", so using one must hold back the other.
        GameConfigManager::itemConfigs.setRows(table(
            {Record{{"id", "I1"}, {"name", "药"}, {"type", 20}, {"type2", 2000}, {"cdTime", 5000}, {"cdGroup", "Hp"}, {"iconId", List{1}}},
             Record{{"id", "I2"}, {"name", "水"}, {"type", 20}, {"type2", 2000}, {"cdTime", 5000}, {"cdGroup", "Hp"}, {"iconId", List{1}}},
             Record{{"id", "I2401002"}, {"name", "血玉"}, {"type", 24}, {"useAll", 1}, {"iconId", List{1}}}}));
        GameConfigManager::gamePrompt.setRows(table({Record{{"id", "I1"}, {"itemId", "I1"}, {"minlevel", 20}, {"levelUpCheck", 1}}}));
        // The one suit needs both W10 and H10, which is why the set test can break and complete it
        // by moving the hat alone.
        GameConfigManager::gameEquipSuit.setRows(List{Record{{"id", 1}, {"items", List{"W10", "H10"}}}});
        // Ten bag slots in all. The free-slot count and the recycling tests depend on this number.
        GameConfigManager::GlobalPars.setRows(List{Record{{"bagMax", 10}}});
        for (Key event : {Key(EVENT_BAG_CHANGE), Key(EVENT_ITEM_CHANGE), Key(EVENT_SUIT_LOSE), Key(EVENT_TAOZHUANG_ACTIVE)}) listen(event);
        net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& e) {
            std::string text = e["params"]["text"].str();
            // Keeps only what follows the last closing font tag, 7 being the length of that tag. A
            // gain of three is thus recorded as "*3 " without its colour markup or name.
            tips += text.substr(text.rfind("</font>") + 7) + " ";
        });
        UserConfig::Data = Record{};
        // High enough for every needLv in the table, so no piece is turned down for the player's
        // level.
        net().mLevel = 50;
    }
    ~Items() override {
        using namespace GameConfigManager;
        for (Table* rows : {&equipConfigs, &itemConfigs, &gamePrompt, &gameEquipSuit, &GlobalPars, &shenluModel}) rows->drop();
        UserConfig::Data = {};
    }
    // Keys each row by its id, for the tables that are looked up that way. The suits and global
    // parameters are passed as plain lists instead.
    static Value table(const std::vector<Value>& rows) {
        Value keyed = Record{};
        for (const Value& row : rows) keyed.set(row["id"], row);
        return keyed;
    }
    void fill(int container, const List& items) { push(S_314_InitItemsControlerResp, {{"type", container}, {"addList", items}}); }
    void change(const Record& what) { push(S_308_ItemChangeResp, what); }
    std::string holds(int container) {             // "slot:id*count ..."
        std::vector<std::string> all;
        for (const auto& [slot, held] : net().getBagItemInfo(container).fields())
            all.push_back(numberText(slot.number()) + ":" + held["id"].str() + "*" + held["count"].str());
        // Sorting makes the text independent of the order of fields(). It compares text, so slot
        // 10 would come before slot 2; the expected strings here stay with single digits.
        std::ranges::sort(all);
        std::string text;
        for (const std::string& one : all) text += (text.empty() ? "" : " ") + one;
        return text;
    }
    // The two panels keep their item in different places: one offers a getShowItemInfo function,
    // the other holds equip_info in its args. Panel_new_item is always named first, whichever
    // opened earlier.
    std::string openPanels() {
        std::string names;
        for (const char* panel : {"Panel_new_item", "Panel_hight_equip"})
            if (Panel* open = LayerManager::getPanelByName(panel)) {
                Value shown = open->var.has("getShowItemInfo") ? open->var["getShowItemInfo"]() : open->var["args"]["equip_info"];
                names += std::string(panel) + " " + shown["realId"].str() + " ";
            }
        return names;
    }
    std::string tips;
};

}  // namespace

// Changes --------------------------------------------------------------------------------------------------------

TEST_F(Items, ChangesMoveCountAndRemove) {
    fill(1, {item("I1", 1, 1), item("I2", 1, 2, {{"count", 5}}), item("W10", 1, 3)});
    struct Case { const char* what; Record change; const char* bag; const char* tips; };
    // The cases run on one bag, each starting from what the one before left, so they can't be
    // reordered. "more of one" finds 5 of I2 and sets 8, which gives the tip "*3"; the next sets
    // 9, but its source of 5 keeps it quiet.
    const Case cases[]{
        {"two change places",
         {{"changeList",
           List{item("I1", 1, 1, {{"indexX", 1}, {"indexY", 2}}), item("I2", 1, 2, {{"count", 5}, {"indexX", 1}, {"indexY", 1}})}}},
         "1:I2*5 2:I1*1 3:W10*1",
         ""},
        {"more of one", {{"changeList", List{item("I2", 1, 1, {{"count", 8}, {"indexX", 1}, {"indexY", 1}})}}}, "1:I2*8 2:I1*1 3:W10*1", "*3 "},
        {"silently more",
         {{"source", 5}, {"changeList", List{item("I2", 1, 1, {{"count", 9}, {"indexX", 1}, {"indexY", 1}})}}},
         "1:I2*9 2:I1*1 3:W10*1",
         ""},
        {"one leaves", {{"changeList", List{item("I1", 1, 2)}}}, "1:I2*9 3:W10*1", ""},
        {"an empty slot is removed",
         {{"removeList", List{Record{{"intValue", 1}, {"intValue2", 7}}, Record{{"intValue", 77}, {"intValue2", 7}}}}},
         "1:I2*9 3:W10*1",
         ""},
        {"added, but not to the hunt's store",
         {{"addList", List{item("I1", 1, 4, {{"count", 2}}), item("I1", 4, 1)}}},
         "1:I2*9 3:W10*1 4:I1*2",
         "*2 "},
        {"one comes and one moves to where others leave",
         {{"addList", List{item("H10", 1, 3)}},
          {"changeList", List{item("I1", 1, 4, {{"count", 2}, {"indexX", 1}, {"indexY", 1}}), item("I2", 1, 1), item("W10", 1, 3)}}},
         "1:I1*2 3:H10*1",
         "*1 "},
    };
    // Exactly one pair of events is expected per message, however many entries it has, and even
    // when it removes nothing that was there.
    for (const Case& c : cases) {
        tips.clear();
        change(c.change);
        EXPECT_EQ(holds(1), c.bag) << c.what;
        EXPECT_EQ(tips, c.tips) << c.what;
        EXPECT_EQ(eventNames(), "EVENT_BAG_CHANGE EVENT_ITEM_CHANGE") << c.what;
    }
    // The last case leaves I1 and H10, so 2 of the 10 slots are taken and 8 are free.
    EXPECT_EQ(net().getBagCount(), 2);
    EXPECT_EQ(net().getLeftBagNum(), 8);
    fill(1, {});
    EXPECT_EQ(net().getBagCount(), 0);
}

// The event body is keyed by item id, so several changes of one item leave a single entry. I2 is
// removed once and added twice and ends as an addition; I1 falls from 5 to 3 and reports -2. In
// container 15 the reported count is the gain in currentExp, 25 - 10 = 15, although the item's own
// count changes too.
TEST_F(Items, ListenersLearnTheLastChangeOfEachItem) {
    fill(1, {item("I1", 1, 1, {{"count", 5}}), item("I2", 1, 2)});
    fill(15, {item("K1", 15, 1, {{"currentExp", "10"}})});
    change({{"removeList", List{Record{{"intValue", 1}, {"intValue2", 2}}}},
            {"addList", List{item("I2", 1, 3), item("I2", 1, 4)}},
            {"changeList", List{item("I1", 1, 1, {{"count", 3}, {"indexX", 1}, {"indexY", 1}}),
                                item("K1", 15, 1, {{"count", 2}, {"currentExp", "25"}, {"indexX", 15}, {"indexY", 1}})}}});
    Value entries = events[0]["msg"];
    EXPECT_EQ(entries.size(), 3u);
    EXPECT_TRUE(sameBody(entries["I2"], Record{{"itemId", "I2"}, {"bType", Const::item_change_add}, {"posX", 1}}));
    EXPECT_TRUE(sameBody(entries["I1"], Record{{"itemId", "I1"}, {"bType", Const::item_change_count}, {"posX", 1}, {"count", -2}}));
    EXPECT_TRUE(sameBody(entries["K1"], Record{{"itemId", "K1"}, {"bType", Const::item_change_count}, {"posX", 15}, {"count", 15}}));
}

// A change with source 4 is held back, with no event and no item in the bag, until
// checkChouJiangTips() plays the held ones in order of arrival. All three name slot 1 with counts
// 1, 2 and 3, so playing them in another order would leave the wrong count. A second call finds
// nothing held and raises no event.
TEST_F(Items, DrawResultsAreAppliedInOrderWhenTheirAnimationEnds) {
    for (int count : {1, 2, 3}) change({{"source", 4}, {"addList", List{item("I1", 1, 1, {{"count", count}})}}});
    EXPECT_EQ(holds(1), "");
    EXPECT_EQ(eventNames(), "");
    net().checkChouJiangTips();
    EXPECT_EQ(holds(1), "1:I1*3") << "the newest tells the count";
    eventNames();
    net().checkChouJiangTips();
    EXPECT_EQ(eventNames(), "");
}

// A prize held for a slot must not land on top of something newer. News for slot 2 or for
// container 0 leaves it waiting; news for its own slot settles it first.
TEST_F(Items, AHeldPrizeIsAppliedBeforeWhatComesIntoItsSlot) {
    change({{"source", 4}, {"addList", List{item("I1", 1, 1)}}});
    change({{"addList", List{item("I2", 1, 2)}}});
    fill(0, {});
    EXPECT_EQ(holds(1), "2:I2*1") << "they touch no prize";
    // Slot 1 is emptied and refilled here. Had the I1 prize stayed held, the next
    // checkChouJiangTips() would put it over the I2 that has just come.
    change({{"removeList", List{Record{{"intValue", 1}, {"intValue2", 1}}}}, {"addList", List{item("I2", 1, 1)}}});
    net().checkChouJiangTips();
    EXPECT_EQ(holds(1), "1:I2*1 2:I2*1");
    change({{"source", 4}, {"addList", List{item("I1", 1, 3)}}});
    fill(1, {item("I2", 1, 3)});                   // the prize was used at once with all the rest
    net().checkChouJiangTips();
    EXPECT_EQ(holds(1), "3:I2*1");
}

// Taking the hat off announces the loss before the bag change, and putting it back announces the
// completed set after it. The last message swaps hats: the outgoing one is listed first, yet no
// loss is reported, because the set is judged once the whole message is in.
TEST_F(Items, SetsAreLostAndCompleted) {
    fill(0, {item("W10", 0, WEAPON), item("H10", 0, HAT)});
    change({{"changeList", List{item("H10", 0, HAT, {{"indexX", 1}, {"indexY", 5}})}}});
    EXPECT_EQ(eventNames(), "EVENT_SUIT_LOSE EVENT_BAG_CHANGE EVENT_ITEM_CHANGE");
    change({{"changeList", List{item("H10", 1, 5, {{"indexX", 0}, {"indexY", HAT}})}}});
    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[1]["msg"]["suit_cfg"]["id"], 1);
    EXPECT_EQ(eventNames(), "EVENT_BAG_CHANGE EVENT_TAOZHUANG_ACTIVE EVENT_ITEM_CHANGE");
    change({{"changeList", List{item("H10", 0, HAT, {{"indexX", 1}, {"indexY", 5}}), item("H10", 1, 6, {{"indexX", 0}, {"indexY", HAT}})}}});
    EXPECT_EQ(eventNames(), "EVENT_BAG_CHANGE EVENT_TAOZHUANG_ACTIVE EVENT_ITEM_CHANGE") << "one hat for another";
}

// Questions ------------------------------------------------------------------------------------------------------

TEST_F(Items, CountsTellBoundFromUnbound) {
    fill(1, {item("I1", 1, 1, {{"count", 5}, {"isBinded", 1}}), item("I1", 1, 2, {{"count", 3}})});
    EXPECT_EQ(net().getItemCountById(1, "_I1").all, 8);
    EXPECT_EQ(net().getItemCountById({}, "I1").bound, 5);
    EXPECT_EQ(net().getItemCountById1({}, "_I1"), 3);
    EXPECT_EQ(net().getItemCountById1({}, "I1"), 8);
    EXPECT_EQ(net().getItemCountByType2(2000), 8);
    EXPECT_FALSE(net().getAllItemById({}, "I9"));
}

TEST_F(Items, AUseStartsTheCooldownOfItsGroup) {
    fill(1, {item("I1", 1, 1), item("I2", 1, 2)});
    net().sendUseItem(1, 1);
    EXPECT_SENT(C_303_Int2Str2Msg, ({{"intValue", 1}, {"intValue2", 1}, {"strValue", "I1#1"}}));
    // The use is confirmed before I2 is tried, so what blocks I2 is the group's cooldown and not
    // an open request.
    reply(0);
    net().sendUseItemById("I2");
    EXPECT_NOT_SENT(C_303_Int2Str2Msg);
    // Five steps of the clock cover the cdTime of 5000, after which I2 may be used.
    Clock::step(5);
    net().sendUseItemById("I2");
    EXPECT_TRUE(takeSent(C_303_Int2Str2Msg));
}

// Better than worn -----------------------------------------------------------------------------------------------

TEST_F(Items, BetterThanWorn) {
    fill(0, {item("W30", 0, WEAPON)});
    // Both places an S piece fits are taken by S1 of quality 2. Another S1 gains nothing, while S2
    // with quality 5 does.
    fill(7, {item("S1", 7, 3), item("S1", 7, 18)});
    fill(21, {item("R1", 21, 2, {{"scoreVP", 100}})});
    struct Case { const char* id; bool better; };
    const Case cases[]{
        {"W20", false}, {"W30", false}, {"W30b", true}, {"H10", true}, {"S1", false},
        {"S2", true},   {"R9", true},   {"R1", false},  {"X8", true},  {"I1", false},
    };
    // With true as second argument a bare id is judged from its config row, without the player
    // holding it. H10 wins because no hat is worn, X8 because nothing of its type 8 is, and I1
    // loses as it is no equipment at all.
    for (const Case& c : cases) EXPECT_EQ(net().isBatterthanWear(c.id, true), c.better) << c.id;

    // Without that argument an id the player doesn't hold is never better. A record is judged by
    // where it lies: container 1 counts, container 2 does not.
    EXPECT_FALSE(net().isBatterthanWear("H10"));
    EXPECT_TRUE(net().isBatterthanWear(item("H10", 1, 1)));
    EXPECT_FALSE(net().isBatterthanWear(item("H10", 2, 1))) << "in the storehouse";
    // While no R9 was held its higher level beat the worn R1. Now a real piece exists, and its
    // scoreVP of 90 loses to the worn 100.
    fill(1, {item("R9", 1, 1, {{"scoreVP", 90}})});
    EXPECT_FALSE(net().isBatterthanWear("R9", true)) << "the score of the piece in the bag decides";
    change({{"changeList", List{item("S1", 7, 18, {{"indexX", 1}, {"indexY", 2}})}}});
    EXPECT_TRUE(net().isBatterthanWear("S1", true)) << "a slot is free";
}

// Quality decides first: L4 beats L3 although no level is given for it and the worn one has level
// 5. At equal quality the level must be higher, so 5 against 5 fails and 6 passes. A free slot
// helps only when its status is 1.
TEST_F(Items, SoulSlotsCompareQualityThenLevel) {
    GameConfigManager::itemConfigs.setRows(
        table({Record{{"id", "L3"}, {"place", 1}, {"quality", 3}}, Record{{"id", "L4"}, {"place", 1}, {"quality", 4}},
               Record{{"id", "M1"}, {"place", 2}, {"quality", 1}}}));
    auto slot = [](int status, const char* id, int level) { return Record{{"status", status}, {"itemId", id}, {"level", level}}; };
    net().liehunEquipInfo.set("equipList", List{slot(1, "L3", 5), slot(0, "", 0)});
    EXPECT_TRUE(net().isBatterthanLieHunWear("L4"));
    EXPECT_FALSE(net().isBatterthanLieHunWear("L3", 5));
    EXPECT_TRUE(net().isBatterthanLieHunWear("L3", 6));
    EXPECT_FALSE(net().isBatterthanLieHunWear("M1")) << "the free slot is locked";
    // These lists count from 1, so [2] is the second, still empty slot.
    net().liehunEquipInfo["equipList"][2].set("status", 1);
    EXPECT_TRUE(net().isBatterthanLieHunWear("M1"));
}

TEST_F(Items, RecyclingTakesWhatThePlayerGaveUp) {
    // This table is not among those the fixture drops, so the test drops it itself at its end.
    GameConfigManager::gameShengShouCfg.setRows(List{Record{{"ssIndex", 16}, {"ssLevel", 0}, {"equipLevel", List{1, 100}}}});
    struct Case { const char* what; int role, beast; bool artefact; const char* taken; };
    const Case cases[]{
        {"off", 0, 0, false, ""},
        {"role equipment up to level 10", 2, 0, false, "H10#2 W10#1 "},
        {"weapons from 20 on only with an artefact", 4, 0, false, "H10#2 W10#1 "},
        {"with one", 4, 0, true, "H10#2 W10#1 W20#3 "},
        {"beasts alone leave role equipment", 0, 7, false, "B5#4 "},
        {"beasts up to level 4", 0, 2, false, ""},
    };
    for (const Case& c : cases) {
        // Every case starts afresh, since a request still open from the case before would keep the
        // next from being sent.
        net().initFields();
        fill(0, {item("W30", 0, WEAPON), item("H10", 0, HAT), item("B5", 0, HUNDUN)});
        // Six items in ten slots leave four free, few enough for recycling to start. Both I1 only
        // take up room and are never sent.
        fill(1, {item("W10", 1, 1), item("H10", 1, 2), item("W20", 1, 3), item("B5", 1, 4), item("I1", 1, 5), item("I1", 1, 6)});
        net().mShenQiState = List{int(c.artefact), 0, 0, 0, 0};
        // The artefact already carries a better weapon and an equal hat, so W20 is of no use to it
        // and can go once role setting 4 and the artefact are both there.
        fill(16, {item("W30", 16, WEAPON), item("H10", 16, HAT)});
        UserConfig::setConf("IsRecycle", c.role);
        UserConfig::setConf("IsRecycleMonster", c.beast);
        // Drops whatever the setup itself sent, so that only the explicit check below is measured.
        sent.clear();
        net().checkRecycleEquip();
        std::vector<std::string> taken;
        for (const Value& one : takeSent(C_1234_Recycle)["list"].items()) taken.push_back(one["strValue"].str());
        // The order within the request is not part of the test; sorting lets the list be compared
        // as one text.
        std::ranges::sort(taken);
        std::string all;
        for (const std::string& one : taken) all += one + " ";
        EXPECT_EQ(all, c.taken) << c.what;
    }
    change({{"removeList", List{Record{{"intValue", 1}, {"intValue2", 5}}}}});
    EXPECT_NOT_SENT(C_1234_Recycle) << "five free slots";
    GameConfigManager::gameShengShouCfg.drop();
}

TEST_F(Items, GearThatOnlyALaterArtefactCanWearIsKept) {
    auto artefact = [](int container, int highest) {
        return Record{{"ssIndex", container}, {"ssLevel", 0}, {"equipLevel", List{1, highest}}};
    };
    // The first artefact takes gear up to level 10, the second up to 20. W20 is of use to the
    // second alone and W30 to neither. Once the second wears a W20, another one is no longer
    // better.
    GameConfigManager::gameShengShouCfg.setRows(List{artefact(16, 10), artefact(17, 20)});
    net().svrVersion = 1;
    net().mShenQiState = List{1, 1, 0, 0, 0};
    EXPECT_TRUE(net().isBatterthanShenQiWear("W20"));
    EXPECT_FALSE(net().isBatterthanShenQiWear("W30"));
    fill(17, {item("W20", 17, WEAPON)});
    EXPECT_FALSE(net().isBatterthanShenQiWear("W20"));
    GameConfigManager::gameShengShouCfg.drop();
}

TEST_F(Items, WhatIsBeingRecycledIsNotSentAgainBeforeTheAnswer) {
    UserConfig::setConf("IsRecycle", 2);
    fill(0, {item("W30", 0, WEAPON)});
    fill(1, {item("W10", 1, 1), item("I1", 1, 2), item("I1", 1, 3), item("I1", 1, 4), item("I1", 1, 5), item("I1", 1, 6)});
    sent.clear();
    net().checkRecycleEquip();
    EXPECT_TRUE(takeSent(C_1234_Recycle));
    // Nothing has changed in the bag, so only the unanswered request holds this one back. The
    // refusal at reply(1) must release W10 again, or it could not be sent a second time.
    net().checkRecycleEquip();
    EXPECT_NOT_SENT(C_1234_Recycle);
    reply(1);
    net().checkRecycleEquip();
    EXPECT_TRUE(takeSent(C_1234_Recycle)) << "it was refused, and still lies there";
}

// Pop-ups --------------------------------------------------------------------------------------------------------

TEST_F(Items, OnePopUpAtATimeAndTheRestWait) {
    TestScreen screen{"Panel_hight_equip"};
    fill(0, {item("W10", 0, WEAPON)});
    // Three things worth showing arrive at once, but only W20 opens; W30 and I1 queue behind it.
    change({{"addList", List{item("W20", 1, 1), item("W30", 1, 2), item("I1", 1, 3)}}});
    EXPECT_EQ(openPanels(), "Panel_hight_equip W20#1 ");
    // Puts W20 on and W10 into the bag while the panel is open. W30 is measured anew against W20
    // when its turn comes, not against the weapon worn when it arrived.
    change({{"changeList",
             List{item("W20", 1, 1, {{"indexX", 0}, {"indexY", WEAPON}}), item("W10", 0, WEAPON, {{"indexX", 1}, {"indexY", 1}})}}});
    LayerManager::close("Panel_hight_equip");
    View::frame(false);
    net().checkIsNextHightEquip();
    EXPECT_EQ(openPanels(), "Panel_hight_equip W30#2 ") << "still better than what is worn now";
    LayerManager::close("Panel_hight_equip");
    View::frame(false);
    net().checkIsNextHightEquip();
    EXPECT_EQ(openPanels(), "Panel_new_item I1#3 ");
    change({{"addList", List{item("W30b", 1, 5)}}});
    change({{"removeList", List{Record{{"intValue", 1}, {"intValue2", 5}}}}});             // sold before its turn came
    // The same slot twice in one message must queue one pop-up only, so the loop below sees I1#4
    // once and then nothing. W30b, gone from slot 5, is passed over.
    change({{"addList", List{item("I1", 1, 4), item("I1", 1, 4)}}});
    for (const char* next : {"Panel_new_item I1#4 ", ""}) {
        LayerManager::close("Panel_new_item");
        View::frame(false);
        EXPECT_EQ(openPanels(), next);
    }
}

TEST_F(Items, ItemsOfAFullFurnaceAreNeitherOfferedNorUsed) {
    // Two rows of type 1 make 2 the highest level, so level 1 still has room and level 2 is full.
    GameConfigManager::shenluModel.setRows(List{Record{{"type", 1}, {"index", 1}}, Record{{"type", 1}, {"index", 2}}});
    GameConfigManager::gamePrompt.setRows(table({Record{{"id", "I2401002"}, {"itemId", "I2401002"}, {"autoUse", 1}, {"defaultUseCount", -1}},
                                                 Record{{"id", "I1"}, {"itemId", "I1"}, {"autoUse", 1}}}));
    net().mainGhost = CCNetGhost::create();
    net().setPlayerValue(Const::attr_XueYuLv, 1);
    EXPECT_EQ(net().isShenLuMaxByItem("I2401002"), "");
    fill(1, {item("I2401002", 1, 1, {{"count", 5}}), item("I1", 1, 2)});
    // A defaultUseCount of -1 uses the whole stack, here 5, in one request that carries the count.
    // I1 has no such setting and goes out through C_303_Int2Str2Msg.
    EXPECT_SENT(C_307_Int3Str2Msg, ({{"intValue", 1}, {"intValue2", 1}, {"intValue3", 5}, {"strValue", "I2401002#1"}}));
    // Takes away the use of I1 from this first round, so that the check at the end can only be met
    // by a new one.
    takeSent(C_303_Int2Str2Msg);

    net().setPlayerValue(Const::attr_XueYuLv, 2);
    EXPECT_EQ(net().isShenLuMaxByItem("I2401002"), "当前血玉等级已满");
    fill(1, {item("I2401002", 1, 1, {{"count", 5}}), item("I1", 1, 2)});
    EXPECT_NOT_SENT(C_307_Int3Str2Msg);
    EXPECT_TRUE(takeSent(C_303_Int2Str2Msg)) << "the others are used all the same";
}

// Gains announced with addWaitItemId() are kept quiet until the animation asks for them. Waits of
// 1 and 2 swallow the gain of 3, which then appears as "*1" and "*2". If the animation ends before
// the gain is known, nothing shows at that point, and the later gain is told at once.
TEST_F(Items, GainsWaitForTheAnimationThatShowsThem) {
    change({{"addList", List{item("I1", 1, 1)}}});
    EXPECT_EQ(std::exchange(tips, ""), "*1 ");
    net().addWaitItemId("I1", 1);
    net().addWaitItemId("I1", 2);
    net().showGetItemText("I1", 3);
    EXPECT_EQ(tips, "");
    net().showWaittingItem("I1", 1);
    EXPECT_EQ(std::exchange(tips, ""), "*1 ");
    net().showAllWaittingItem();
    EXPECT_EQ(std::exchange(tips, ""), "*2 ");
    net().addWaitItemId("I1", 2);
    net().showWaittingItem("I1", 2);
    EXPECT_EQ(tips, "") << "the gain itself comes later";
    net().showGetItemText("I1", 2);
    EXPECT_EQ(tips, "*2 ");
}
