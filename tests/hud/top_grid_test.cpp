// The top grid: its rows, the fold, dots, badges and the drop-down of a group.
#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "client_test.h"
#include "engine/input.h"

namespace {

class TopGridTest : public ClientTest {
protected:
    // An empty grid beside the boss button; rows of the test's own come with add().
    void start(std::string_view platform = "android") {
        startClient(platform);
        enterGame({{"lv", 5}});
        // The opened rows are closed first. The boss button comes back alone, because slotOf
        // measures from it.
        for (const Value& row : FunManager::getSysOpenedData().items()) close(row);
        openRow("so_403");
    }
    Value add(const std::string& id, int rowId, int colId, const Value& more = Record{}) {
        Record row{{"id", id}, {"name", id}, {"aid", 0}, {"rowId", rowId}, {"colId", colId}, {"btnId", "sys_201"}};
        // Given fields replace the defaults. The row is returned so that a test can close it
        // again.
        for (const auto& [key, value] : more.fields()) row.set(key, value);
        net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", row}});
        return row;
    }
    // Opens a row of the table, whatever its rule, with a command that needs no window.
    void openRow(const std::string& id) {
        Value row = FunManager::getOpenByDataId(id);
        row.set("cmd", List{"open", "Panel_sys_desc"});
        row.set("isOpen", true);
        net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", row}});
    }
    static void close(const Value& row) { net().dispatchEvent(EVENT_SYSTEM_CLOSE, {{"data", row}}); }
    static Node layer() { return LayerManager::getPanelByName("minitop")->widget; }
    static Node button(std::string_view name) { return layer().find(name); }
    // A hidden time reads as an empty text, whatever it still holds.
    static std::string badge(std::string_view name) {
        Text time = button(name).get<Text>("txt_time");
        return time.visible() ? time.text() : "";
    }
    static std::pair<int, int> slotOf(std::string_view name) {         // column and line
        Vec2 at = button(name).position();
        return {std::lround((button("btn_boss").x() - at.x) / 77), std::lround((763 - at.y) / 87) + 1};
    }
    static void setStatus(const char* id, int status) { net().dispatchEvent(EVENT_ACTIVE_STATUS_CHANGE, {{"id", id}, {"status", status}}); }
};

TEST_F(TopGridTest, RowsFillFromTheRightAndTheSecondSpillsIntoTheThird) {
    start();
    Value first = add("a1", 2, 5);
    // Together with a1 these fill the ten places of the second line.
    for (int i = 2; i <= 10; ++i) add("a" + std::to_string(i), 2, 5 + i);
    add("late", 2, 1);
    add("own", 3, 0);
    // The second "own" must not take another place, or "late" would be third in its line.
    add("own", 3, 0);
    for (const char* alike : {"b", "a"}) add(alike, 1, 1);             // their places do not follow who came first
    step(0.5);
    EXPECT_EQ(slotOf("a"), std::pair(1, 1));
    EXPECT_EQ(slotOf("a1"), std::pair(1, 2));
    EXPECT_EQ(slotOf("a10"), std::pair(10, 2));
    // "late" has a lower column than the ten but comes to a full line, so it spills into the
    // third, behind "own".
    EXPECT_EQ(slotOf("late"), std::pair(2, 3));
    EXPECT_FALSE(shown("btn_more"));

    close(first);
    EXPECT_FALSE(button("a1"));
    // The place that a1 leaves brings "late" back to the second line. There its column 1 counts
    // again and puts it before a2.
    EXPECT_EQ(slotOf("late"), std::pair(1, 2));
    EXPECT_EQ(slotOf("a2"), std::pair(2, 2));
}

TEST_F(TopGridTest, FoldingKeepsThePinnedButtonsAndGathersTheOthersDots) {
    start();
    for (const char* id : {"so_201", "so_202", "so_211", "so_208", "so_206"}) openRow(id);
    add("other", 1, 9, {{"activityId", "hd1"}, {"activityType", 1}});
    // Folds the grid. "other" disappears, and the pinned buttons close up in their lines.
    press("btn_show");
    EXPECT_FALSE(shown("other"));
    EXPECT_EQ(slotOf("日常"), std::pair(2, 1));
    EXPECT_EQ(slotOf("首充"), std::pair(2, 2));
    EXPECT_EQ(slotOf("开服活动"), std::pair(1, 3));            // the third of its row

    setStatus("hd1", Const::Active_CanGet);
    // The button of hd1 is folded away, so its dot shows on the grid itself and goes when the
    // reward is taken.
    EXPECT_TRUE(layer().child("redImg").visible());
    setStatus("hd1", Const::Active_HasGet);
    EXPECT_FALSE(layer().child("redImg").visible());

    // Entering a map unfolds the grid. The event without fields folds it again, and with show it
    // unfolds.
    net().dispatchEvent(EVENT_MAP_ENTER);
    EXPECT_TRUE(shown("other"));
    net().dispatchEvent(EVENT_SHOW_TOPBTN);
    EXPECT_FALSE(shown("other"));
    net().dispatchEvent(EVENT_SHOW_TOPBTN, {{"show", true}});
    EXPECT_TRUE(shown("other"));
}

TEST_F(TopGridTest, ATapRunsTheCommandOrSaysThatThereIsNone) {
    start();
    add("with", 2, 1, {{"cmd", List{"open", "Panel_sys_desc"}}});
    add("without", 2, 2);
    step(0.5);
    tap("without");
    EXPECT_EQ(promptText(), "活动尚未配置 without");
    // The prompt is closed first, so that the next tap reaches the button below it.
    confirm();
    tap("with");
    EXPECT_TRUE(isOpen("Panel_sys_desc"));
}

TEST_F(TopGridTest, ABadgeCountsDownAndEndsItsActivity) {
    start();
    listen(EVENT_ACTIVE_TIME_OVER);
    auto addEnding = [&](const char* id, double left, bool hideTime) {
        add(id, 1, 1, {{"activityId", id}, {"activityType", 3}, {"endTime", net().getServerTimeSecond() + left}, {"hideTime", hideTime}});
    };
    addEnding("soon", 3, false);
    addEnding("over", 0.5, false);
    addEnding("silent", 1, true);
    // Of the three only "soon" has a badge: "over" has less than a second left and "silent" hides
    // its time.
    EXPECT_EQ(badge("soon") + badge("over") + badge("silent"), "00:00:03");
    step(3.2);
    EXPECT_EQ(badge("soon"), "");
    // "over" ends first and then "soon". "silent" has run out as well but sends no event.
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0]["id"].str() + events[1]["id"].str(), "oversoon");
}

TEST_F(TopGridTest, AnActivityThatGoesOnKeepsItsButton) {
    start();
    auto announce = [this](double leftMs) {
        push(S_1002_HuodongOpenOrCloseResp, {{"list", List{Record{{"id", "kf_yjcf"}, {"type", 1}, {"time", leftMs}}}}});
    };
    announce(3000);
    openRow("so_261");
    step(1.5);
    // 1.5 seconds are left and shown as 2, so the count rounds up.
    EXPECT_EQ(badge("御剑之力"), "00:00:02");
    announce(86'400'000);                          // a moment before the count is through
    // The first count would have ended within these four seconds. The new time of a day must
    // replace it, or the button would go with the old end.
    step(4);
    EXPECT_EQ(badge("御剑之力"), "23:59:56");
    EXPECT_TRUE(ActiveManager::activeIsOpen("kf_yjcf"));
}

TEST_F(TopGridTest, OffersAndPhasesHaveTimesOfTheirOwn) {
    start();
    for (const char* id : {"so_248", "so_208", "so_346"}) openRow(id);
    double now = net().getServerTimeSecond();
    auto setOfferEnd = [](double end) {
        net().mSsayLikeHdEndTime.set(Const::Activity_cwfj, end);
        net().dispatchEvent(EVENT_ACTIVE_SSAY_REFRESH, {{"msg", Const::Activity_cwfj}});
    };
    EXPECT_EQ(badge("神兽奥义"), "");
    setOfferEnd(now + 49 * 3600 + 300);
    // Hours run on beyond a day: 49 hours and 300 seconds read 49:05:00. An end of 1 is long past
    // and clears the badge.
    EXPECT_EQ(badge("神兽奥义"), "49:05:00");
    setOfferEnd(1);
    EXPECT_EQ(badge("神兽奥义"), "");

    net().settingList.set(Const::net_set_auto_zzfl, numberText(now + 2));
    net().dispatchEvent(EVENT_ZZFL_UPDATE);
    // This end is in milliseconds, while the setting above holds seconds as text. 3725 seconds are
    // an hour, two minutes and five seconds, of which the badge shows the minutes and seconds.
    net().mKfLsJieDuanTime = net().getServerTime() + 3'725'000;
    net().dispatchEvent(EVENT_KUAFULIANSAI_TIME);
    EXPECT_EQ(badge("首充") + " " + badge("跨服联赛"), "00分02秒 02分05秒");
    step(2.5);
    EXPECT_EQ(badge("首充"), "");
    // When its time is through the button stays and changes its picture.
    EXPECT_EQ(button("首充").as<Button>().picture(), "sc2.png");
}

TEST_F(TopGridTest, AGroupsButtonDropsItsMembersDown) {
    start();
    Value members = FunManager::getOpenUnitData();
    // The members belong to the button by their unitType, which is the name in its command.
    for (std::string id : {"m1", "m2", "m3", "m4", "m5", "m6", "m7", "m8"})
        members.set(id, {{"id", id}, {"name", id}, {"unitType", "group"}, {"activityType", 1}, {"btnId", "sys_226"}});
    add("group", 2, 4, {{"cmd", List{"open_unit_hd", "group"}}});
    step(0.5);
    press("group");
    setStatus("m2", Const::Active_CanGet);
    EXPECT_TRUE(hasDot("m2"));

    members.remove("m2");
    // The list is drawn again while it is open, so the cell of m2 can pass to m3. A late status of
    // m2 must not put its dot there.
    net().dispatchEvent(EVENT_YUNYING_UPDATE, {{"id", "group"}, {"not_change", true}});
    step();
    setStatus("m2", Const::Active_CanGet);         // its cell may show another one by now
    EXPECT_FALSE(shown("m2"));
    EXPECT_FALSE(hasDot("m3"));
    // A second tap on the group closes the list.
    tap("group");
    EXPECT_FALSE(shown("m1"));
}

class FullTopGridTest : public TopGridTest, public testing::WithParamInterface<const char*> {};

TEST_P(FullTopGridTest, EveryButtonHasRoomBesideTheOtherParts) {
    startClient(GetParam());
    enterAsVeteran();
    std::vector<Node> buttons;
    // Opens the rows with an aid of 0 whatever their rules say, so the grid is as full as the
    // table allows.
    for (const auto& [id, row] : FunManager::getAllData().fields())
        if (row["aid"] == 0) openRow(row["id"].str());
    // The times belong to the test, as a badge makes its button larger.
    net().mKfLsJieDuanTime = net().getServerTime() + 3'725'000;
    net().dispatchEvent(EVENT_KUAFULIANSAI_TIME);
    add("timed", 2, 0, {{"activityType", 3}, {"endTime", net().getServerTimeSecond() + 99999}});
    add("timed1", 1, 0, {{"activityType", 3}, {"endTime", net().getServerTimeSecond() + 99999}});
    net().showTimeDown({{"time", 30}});
    step(0.5);
    for (const Node& node : layer().children())
        if (node.fields()["data"]) buttons.push_back(node);
    // With few or no buttons the loops below would pass without having checked anything.
    ASSERT_GT(buttons.size(), 55u);
    for (const Node& one : buttons) {
        // Buttons without a place on the grid are hidden until btn_more is tapped.
        if (!one.visible()) continue;
        EXPECT_GE(one.worldBox().x, 340) << one.name();                            // the player's card
        EXPECT_GE(one.worldBox().y, View::visible().h * 0.72f) << one.name();      // the map
    }

    tap("btn_more");
    for (const Node& one : buttons) {
        EXPECT_TRUE(one.shown()) << one.name();
        for (const Node& other : buttons) {
            Rect both = one.worldBox().cut(other.worldBox());
            // Two buttons may touch: the common part then has a width or height of 0, and so no
            // area.
            EXPECT_TRUE(one == other || both.w * both.h == 0) << one.name() << other.name();
        }
    }
    tap("幸运转盘");
    EXPECT_TRUE(isOpen("Panel_sys_desc"));
    // A tap on a button also closes the part that btn_more had opened.
    EXPECT_FALSE(layer().child("img_more").visible());
}
// The two platforms lay out the grid differently, so the same checks run on each.
INSTANTIATE_TEST_SUITE_P(Hud, FullTopGridTest, testing::Values("android", "windows1"));

}  // namespace
