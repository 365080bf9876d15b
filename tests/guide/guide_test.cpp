// The guide's steps and its overlay, on rows of the tests' own; then the real rows, played by a new character.
#include "app/manager/config/guide.h"
#include "all_systems.h"
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/state.h"
#include "app/manager/opening/FunManager.h"
#include "app/util.h"
#include "client_test.h"
#include "core/clock.h"
#include "engine/input.h"
#include "engine/layout.h"
#include "native/world/avatars.h"

using namespace Const;
using namespace GameConfigManager;
using namespace GuideManager;

namespace {

// Gives an empty Node when no arrow with this id is standing, so a test can ask for its absence
// with EXPECT_FALSE.
Node pointer(const char* id) { return Node(LayerManager::callPanel("Panel_guide", "getArrowById", id)); }

// Puts a board with the buttons a and b on the screen and replaces the guide's rows by those of
// the test. Every tap that reaches a button is added to clicks, so the text tells which were hit
// and in what order. A tap that a pointer makes by itself shows up there like one by hand.
class GuideRows : public ClientTest {
protected:
    GuideRows() {
        standIn({"Panel_board"});
        enterGame({{"lv", 20}});
        board = open("Panel_board").widget;
        board.add(Layout::parse(R"(<Node flow="row" gap="40"><Button name="a" w="100" h="50"/><Button name="b" w="100" h="50"/></Node>)"));
        for (const char* name : {"a", "b"}) board.get(name).onClick([this, name] { clicks += name; });
    }
    // The tables outlive the test. Without this the next one would meet these rows in place of the
    // game's own.
    ~GuideRows() override {
        gameGuide.load();
        gameGuideArrow.load();
    }

    // The keys of the JSON object become the ids of the rows, and a default fills a field only
    // where the row has none. So {"step": {"trigger": ...}} gives a row "step" for levels 0 to
    // 999, and {"later": {"minLv": 21}} keeps its 21.
    static Value keyed(const char* json, const Value& defaults) {
        Value rows = parseJson(json);
        for (const auto& [id, row] : rows.fields()) {
            row.set("id", id.text());
            for (const auto& [field, value] : defaults.fields())
                if (!row.has(field)) row.set(field, value);
        }
        return rows;
    }
    static void setSteps(const char* json) {
        gameGuide.setRows(keyed(json, {{"minLv", 0}, {"maxLv", 999}}));
        // Has to follow the new rows, so that the guide works with them. The rows of arrows are
        // used without it.
        initData();
    }
    static void setArrows(const char* json) {
        gameGuideArrow.setRows(keyed(json, {{"panel", "Panel_board"}, {"node", "a"}, {"desc", "点击"}}));
    }
    // Takes the text as it stands in doThing: actions separated by ";", each a number, a colon and
    // its arguments.
    static void act(const char* actions) { doAction({{"cmd", util::splitList(actions)}}); }

    Node board;
    std::string clicks;
};

}  // namespace

TEST_F(GuideRows, AllEntriesOfATriggerCountUnlessOneDecides) {
    // An entry [1, "#3"] asks for three of the item named here. Three are in the bag, so "#3"
    // passes and "#4" does not, even if the window of the second entry fits.
    net().mLevelUpNeed = "I7002001";
    net().getBagItemInfo().set(0, {{"id", "I7002001"}, {"count", 3}});
    net().mTasks.set("held", {{"id", "held"}, {"status", TASK_STATE_ACCEPTED}});
    // Entries are joined by "and", but 6 with an accepted task and 7 without an argument settle it
    // alone: they pass on a null event, though [2, "X"] finds no window. For 12 one of the ids
    // joined by "#" is enough. A kind that is unknown, such as "soon", fails.
    struct { const char *trigger, *event; bool passes; } cases[]{
        {R"([[9, 1], [3, "Panel_pet"], [4, 1]])", R"({"change": 1})", true},
        {R"([[9, 1], [3, "Panel_pet"], [4, 1]])", R"({"pName": "Panel_pet"})", false},
        {R"([[1, "#3"], [2, "X"]])", R"({"pName": "X"})", true},
        {R"([[1, "#4"], [2, "X"]])", R"({"pName": "X"})", false},
        {R"([[1, "#0"]])", "null", false},
        {"[[5, -100]]", R"({"change": -50})", true},
        {"[[5, -100]]", R"({"change": -500})", false},
        {R"([[2, "X"], [6, "held"]])", "null", true},
        {R"([[7, "held"]])", "null", false},
        {R"([[2, "X"], [7]])", "null", true},
        {R"([[12, "I1#I2"]])", R"({"addList": {"I2": true}})", true},
        {R"([[12, "I1#I2"]])", R"({"addList": {"I3": true}})", false},
        {R"([["soon", 1]])", "null", false},
    };
    for (auto [trigger, event, passes] : cases) {
        setSteps((std::string(R"({"step": {"trigger": )") + trigger + "}}").c_str());
        EXPECT_EQ(checkGuideById("step", parseJson(event)), passes) << trigger << " " << event;
    }
}

TEST_F(GuideRows, ChecksAreAlternativesOfConjunctions) {
    NEEDS_ALL_SYSTEMS();
    UserConfig::setConf("recycleGrade", List{1});
    net().hero = {};
    TaskControl::addTaskById("T20101001", TASK_STATE_COMPLETE);
    struct Case { const char* checks; bool passes; };
    // A ";" separates alternatives and a "," the checks that must all hold, while "#" divides the
    // arguments. 99 is no known check and fails, so "37,99" is refused and "99;37" passes. 10 is
    // the opposite of 2: the task that has status 2 fails "10:T20101001#2" and passes with "#1".
    const Case cases[]{
        {"2:T20101001#2", true},
        {"2:T20101001#2#none#0", false},
        {"10:T20101001#2", false},
        {"10:T20101001#1", true},
        {"9:6#1#1#2", true},
        {"44:0", false},
        {"7:m10101", true},
        {"7:m1#m10101", false},
        {"32:m1#0#m10101#0", false},
        {"5:Panel_board#1#Panel_up_tips#0", true},
        {"5:Panel_nowhere#0", false},
        {"41:1#1#2#0", true},
        {"40:1#1#3#0", true},
        {"40:1#0", false},
        {"39:1", false},
        {"39:999", true},
        {"39", false},
        {"11:0,43:1,45:0,46:1,36:0,47:1,34:0", true},
        {"37,99", false},
        {"99;37", true},
        {"35:1", false},
    };
    for (auto [checks, passes] : cases) {
        setSteps((std::string(R"({"step": {"checkGroup": ")") + checks + "\"}}").c_str());
        EXPECT_EQ(checkGuideById("step"), passes) << checks;
    }
    setSteps(R"({"vip": {"checkGroup": "37;42:1"}, "later": {"minLv": 21}})");
    // Asking uses up this flag. The step would pass by 37 alone, and yet 42 says no directly
    // afterwards, so whoever asks first gets the only yes.
    var.vipChange = true;
    EXPECT_TRUE(checkGuideById("vip"));
    EXPECT_FALSE(getCheckResult(List{42, 1}));
    EXPECT_FALSE(checkGuideById("later"));
}

TEST_F(GuideRows, AnItemGoesToItsSlotOfTheQuickBarOrTheFirstFreeOne) {
    for (int slot = 1; slot <= QUICK_ITEM; ++slot) net().quickBarList.remove(QUICK_ITEM_INDEX + slot);
    // I2100001 takes slot 2 as wished. I2205001 wants it too and goes to the first free one, 1.
    // The second call for I2100001 changes nothing, as the item is on the bar already. I2206001
    // names no slot and gets 3.
    act("5:I2100001#2;5:I2205001#2;5:I2100001#3;5:I2206001;5:I2600001");
    for (auto [slot, item] : {std::pair{1, "I2205001"}, {2, "I2100001"}, {3, "I2206001"}})
        EXPECT_EQ(net().quickBarList[QUICK_ITEM_INDEX + slot]["id"], item);
}

TEST_F(GuideRows, ActionsOpenAndCloseWindowsAndHoldTheMainTask) {
    act("7:Panel_board;14:1;15:0");
    step(0.6);
    // Action 7 closes a window and 2 opens one, where a name that does not exist does no harm to
    // the actions after it. 8 lets the main task go on or holds it. Windows take time to come and
    // go, so they are looked at after a step, while autoStatus changes at once.
    EXPECT_FALSE(isOpen("Panel_board") || TaskControl::autoStatus);
    EXPECT_TRUE(isOpen("Panel_goto_level"));
    act("2:Panel_nowhere;2:Panel_board,3;8:1");
    step(0.6);
    EXPECT_TRUE(isOpen("Panel_board") && TaskControl::autoStatus);
    act("8:0");
    EXPECT_FALSE(TaskControl::autoStatus);
}

TEST_F(GuideRows, APointerStandsBesideItsTargetUntilThatIsTapped) {
    setArrows(R"({"left": {"dir": 0, "isLight": 1, "nextId": "above"}, "above": {"dir": 3, "arrowtype": 1, "node": "b"}})");
    showArrowById("left");
    // The second call for an arrow that is already standing must not add another.
    showArrowById("left");
    Node a = board.get("a"), b = board.get("b");
    EXPECT_EQ(board.childCount(), 2u);
    // With dir 0 the pointer's right edge touches the left edge of its target. The light is 120
    // wide around a button of 100, which is 10 more on either side.
    EXPECT_NEAR(pointer("left").toWorld({pointer("left").width(), 0}).x, a.toWorld({}).x, 0.1);
    EXPECT_EQ(a.child("arrow_light").width(), 120);

    tap("b");
    EXPECT_TRUE(pointer("left"));
    // The tap does two things: it reaches the button and it ends the pointer with its light, after
    // which the arrow of nextId appears. A tap elsewhere, as on b before, leaves the pointer
    // standing.
    tap("a");
    step(0.3);
    EXPECT_EQ(clicks, "ba");
    EXPECT_FALSE(a.child("arrow_light"));
    ASSERT_TRUE(pointer("above"));
    EXPECT_NEAR(pointer("above").toWorld({}).y, b.toWorld({0, b.height()}).y + 3, 0.1);
    LayerManager::close("Panel_board");
    step(0.4);
    EXPECT_FALSE(isOpen("Panel_guide"));
}

TEST_F(GuideRows, ATimedPointerTapsForThePlayerButNeverAfterThem) {
    // The time is in milliseconds, and the key is spelled this way in the rows. After 1.1 seconds
    // the pointer has tapped a, and "beside", which points at the same button, is gone as well.
    setArrows(R"({"arrow": {"tirggerTime": 1000}, "bubble": {"tirggerTime": 1000, "arrowtype": 1}, "beside": {}})");
    for (const char* id : {"arrow", "bubble"}) {
        clicks.clear();
        showArrowById(id);
        showArrowById("beside");
        step(1.1);
        EXPECT_EQ(clicks, "a");
        EXPECT_FALSE(pointer("beside"));
        // Now the player is quicker. Two seconds later clicks must hold one more "a" and not two,
        // so the waiting tap has been dropped together with the pointer.
        showArrowById(id);
        tap("a");
        step(2);
        EXPECT_EQ(clicks, "aa");
    }
}

TEST_F(GuideRows, ATimedPointerLeadsBackToTheMainTaskButNotOutOfAFight) {
    setArrows(R"({"arrow": {"tirggerTime": 1000, "clickPars": -1},
                  "task": {"tirggerTime": 1000, "arrowtype": 1, "groupid": 2, "node": "b"}})");
    push(S_158_SwitchMapResp, {{"mapId", "m30204"}, {"x", 20}, {"y", 20}});
    step(0);
    TaskControl::addTaskById("T10101613", TASK_STATE_ACCEPTED);
    for (const char* struck : {"m1", ""}) {
        MainRole::stopMoveAndFight();
        // With a target under attack both pointers let their time pass: nothing is tapped and no
        // way to the task is begun. Without one b is tapped, while the arrow with clickPars -1
        // leaves a alone, and the character sets out for the task.
        MainRole::_attackTargetId = *struck ? Value(struck) : Value();
        for (const char* id : {"arrow", "task"}) showArrowById(id);
        step(1.1);
        EXPECT_EQ(MainRole::_taskTarget.isList(), !*struck);
        EXPECT_EQ(clicks, *struck ? "" : "b");
    }
}

TEST_F(GuideRows, TheMainTaskGoesOnAfterAnInstanceUnlessThePlayerHasFlownToAPlaceOfHisChoice) {
    TaskControl::addTaskById("T10101613", TASK_STATE_ACCEPTED);
    struct Case { const char* map; bool hasFlown, goesOn; };
    // _taskTarget is a list when the character is on its way to the task. The flag for a flight
    // stops this on m30204, but not on m10101. It is set after the instance has been entered, so
    // that it belongs to the way out.
    for (const Case& each : {Case{"m30204", false, true}, {"m10101", true, true}, {"m30204", true, false}}) {
        push(S_158_SwitchMapResp, {{"mapId", "m81201"}, {"x", 20}, {"y", 20}});
        step();
        MainRole::stopMoveAndFight();
        net().need_play_turnmap = each.hasFlown;
        push(S_158_SwitchMapResp, {{"mapId", each.map}, {"x", 20}, {"y", 20}});
        step();
        EXPECT_EQ(MainRole::_taskTarget.isList(), each.goesOn) << each.map;
    }
}

TEST_F(GuideRows, AChainPassesOverFailingRowsRepeatsAndEndsInACircle) {
    setSteps(R"({"never": {"checkGroup": "99"}, "young": {"maxLv": 20}})");
    // "one" fails its check and hands over to "two" at once. The rows "round" and "about" both
    // fail and name each other: the search has to stop there, or the call would never return.
    setArrows(R"({"one": {"check": "never", "nextId": "two"}, "two": {"nextCheckId": "young", "nextId": "three"}, "three": {"node": "b"},
                  "round": {"check": "never", "nextId": "about"}, "about": {"check": "never", "nextId": "round"}})");
    showArrowById("round");
    showArrowById("one");
    tap("a");
    step(0.3);
    EXPECT_TRUE(pointer("two"));
    // At level 20 the step "young" holds, so the tapped "two" comes back. At 21 it fails, and the
    // same tap leads on to "three".
    net().mLevel = 21;
    tap("a");
    step(0.3);
    EXPECT_FALSE(pointer("two"));
    EXPECT_TRUE(pointer("three"));
}

TEST_F(GuideRows, AGroupGoesWithoutItsFollowers) {
    // The groups are the number 2 and the text "2". Action 3 removes the first and leaves the
    // second, so the type counts. Nor does "next" appear, which would follow "number" after a tap.
    setArrows(R"({"number": {"groupid": 2, "nextId": "next"}, "text": {"groupid": "2"}, "next": {}})");
    act("1:number;1:text;1:missing");
    step(0.2);
    act("3:2");
    step(0.3);
    EXPECT_FALSE(pointer("number") || pointer("next"));
    EXPECT_TRUE(pointer("text"));
}

TEST_F(GuideRows, ABossTreasureIsPointedAtAgainAfterTenMinutes) {
    setArrows(R"({"bossTreasureArrow": {"groupid": "bossTreasureArrow"}})");
    serve();
    server.run(R"([["give", "I4306001"]])");
    step();
    ASSERT_TRUE(pointer("bossTreasureArrow"));
    tap("a");
    step(5);
    EXPECT_FALSE(pointer("bossTreasureArrow"));
    // The 600 seconds are the ten minutes of the pause, during which the treasure stays in the
    // bag. When it is gone, the pointer goes at once and needs no tap.
    Clock::step(600);
    step();
    EXPECT_TRUE(pointer("bossTreasureArrow"));
    server.run(R"([["pay", "I4306001"]])");
    step();
    EXPECT_FALSE(pointer("bossTreasureArrow"));
}

TEST_F(ClientTest, TheGuidesRowsNameEachOther) {
    enterGame();
    // Of each action the number is entry 1 and its argument entry 2. Only action 1 names an arrow,
    // so the others are passed over.
    for (const Value& row : gameGuide.rows().items())
        for (const Value& text : util::splitList(row["doThing"]).items())
            if (Value action = util::splitList(text, ":"); action[1] == "1") EXPECT_TRUE(getGameGuideArrow(action[2])) << text.str();
    for (const Value& row : gameGuideArrow.rows().items()) {
        SCOPED_TRACE(row["id"].str());
        EXPECT_TRUE(!row["nextId"] || getGameGuideArrow(row["nextId"]));
        // Both fields name a step of the guide, whose conditions then decide about the arrow. An
        // empty one means that there is no condition.
        for (const Value& check : {row["check"], row["nextCheckId"]}) EXPECT_TRUE(!check || getGameGuideById(check));
    }
}

TEST_F(ClientTest, AnArrowBringsOutATopButtonFromBehindMore) {
    enterAsVeteran();
    Value row = getGameGuideArrow("shouchong2guide");
    int found = 0;
    for (const Value& system : FunManager::getSysOpenedData().items()) {
        // One arrow is turned to each opened system in its place. It must show exactly where the
        // top bar can give a target. Were no button found at all, both sides would agree on false
        // each time, hence the count at the end.
        row.set("node", system["id"]);
        showArrowById("shouchong2guide");
        step();
        found += pointer("shouchong2guide").shown();
        EXPECT_EQ(pointer("shouchong2guide").shown(), bool(LayerManager::callPanel("minitop", "getGuideTarget", List{system["id"]})));
        // The arrow has to go before the next round, because showing one that is still standing
        // changes nothing.
        LayerManager::callPanel("Panel_guide", "removeArrowByGroup", "tuijian");
    }
    EXPECT_GT(found, 3);
    // This test has the plain fixture, which does not restore the table, so it does so itself.
    gameGuideArrow.load();
}

TEST_F(ClientTest, AnArrowFollowsItsHintThroughTheList) {
    enterGame();
    auto hint = [](const char* title) { return Value(Record{{"title", title}, {"cmd", List{}}}); };
    open("Panel_up_tips", {{"list", Record{{"hero", hint("宠物可升级")}}}});
    showArrowById("firstPetArrow2");
    step(1);
    auto target = [] { return Node(pointer("firstPetArrow2").fields()["target"]).name(); };
    ASSERT_EQ(target(), "宠物可升级");
    net().dispatchEvent(EVENT_STRONGER_PLAYER, {{"list", Record{{"hero", hint("宠物可升级")}, {"wing", hint("翅膀可进阶")}}}});
    step(1);
    // Another entry has joined the list, and the arrow must stay with its own hint, not with a
    // position. When that hint is gone, the arrow goes too.
    EXPECT_EQ(target(), "宠物可升级");
    net().dispatchEvent(EVENT_STRONGER_PLAYER, {{"list", Record{{"wing", hint("翅膀可进阶")}}}});
    step(1);
    EXPECT_FALSE(pointer("firstPetArrow2"));
}

namespace {

// Plays the first steps of a new character with the game's own guide rows and the practice server.
// Each test runs once for every device named at the end, as a phone and a PC lay out the screen
// differently and partly have arrows of their own.
class NewCharacter : public ClientTest, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override {
        startClient(GetParam());
        rich = true;
        enterGame();
        serve();
        step();
        initData();                                // the steps that the tests skip
    }

    static void awaitPointer(const char* id) {
        Player::until(id, [id] { return pointer(id).shown(); });
    }

    // The player taps at the tip of a bubble, or a little beyond that of an arrow.
    void follow(const char* id) {
        awaitPointer(id);
        step(1);
        Node arrow = pointer(id);
        // The anchor is given as a share of the arrow's size, so this is its tip in its own
        // coordinates. An arrow is tapped a little further out: an anchor of (1, 0.5) gives half
        // of 60, that is 30, to the side. A bubble carries its tip as a child and is tapped there.
        Vec2 tip{arrow.anchor().x * arrow.width(), arrow.anchor().y * arrow.height()};
        if (Node ofBubble = arrow.child("arrow")) Input::tap(ofBubble.toWorld({ofBubble.width() / 2, 0}));
        else Input::tap(arrow.toWorld(tip + (arrow.anchor() - Vec2{0.5f, 0.5f}) * 60));
        step();
        // If the tap had missed the target, the pointer would still be standing.
        EXPECT_FALSE(pointer(id)) << id;
    }
    // Some arrows exist twice, with 2 at the end for Windows and 1 for the phone.
    static std::string onTask(const char* id) { return id + std::string(WINDOWS_APP ? "2" : "1"); }
};

}  // namespace

TEST_P(NewCharacter, IsRemindedToHandInASideTask) {
    server.run(R"([["gm", "gmfinishpretask T10102036"]])");                    // the phone lists side tasks from here on
    step(1);
    MainRole::stopMoveAndFight();
    server.run(R"([["do", "hand out task", "T11001101"], ["do", "hand out task", "T11001105"]])");      // a letter, at once
    Player::until("the reminder", [] { return pointer("sideTaskArrow2").shown(); }, 60);
    step(30);                                      // he may be looking at somebody, and is not led away yet
    // Nothing may have happened in the first 30 seconds. After that 15 more are allowed for
    // setting out to the person of the task.
    Player::until("the healer", [] { return MainRole::isAutoMoving && MainRole::_taskTarget[2] == "N1010101"; }, 15);
}

TEST_P(NewCharacter, IsLedToTheFirstTaskAndBackToItWhenIdle) {
    open("Panel_welcome");
    tap("btn_go");
    // The text made by onTask lives until this call has returned, so the pointer to it holds for
    // the whole wait.
    awaitPointer(onTask("firstTaskArrow").c_str());
    follow("talkArrow1");
    Player::until("the next task", [] { return TaskControl::hasTask("T10101001"); });
    EXPECT_FALSE(pointer(onTask("firstTaskArrow").c_str()));
    EXPECT_TRUE(net().getQuickIndexById("I2100001"));

    step(1);
    MainRole::stopMoveAndFight();
    std::string idle = onTask("idleTaskArrow");
    // After 13 idle seconds it must still be too early for the arrow. It comes later, and if
    // nobody taps it the character goes by itself, which takes the arrow away.
    step(13);
    EXPECT_FALSE(pointer(idle.c_str()));
    awaitPointer(idle.c_str());
    Player::until("the way to the wolves", [] { return MainRole::isAutoMoving; }, 46);
    EXPECT_FALSE(pointer(idle.c_str()));
}

TEST_P(NewCharacter, IsLedToTheBagAndFromTheFirstStonesToTheForge) {
    server.run(R"json([["for", "level in range(2, 12)", [["set", "net_level", "${level}"]]], ["gm", "gmfinishpretask T10101102"]])json");
    follow("wearArrow1");
    awaitPointer("wearArrow2");
    // The second arrow is not followed: the bag is closed by hand, and the guide must still go on
    // with the next task.
    LayerManager::close("Panel_bag");
    server.run(R"([["gm", "gmfinishpretask T10101202"]])");
    follow("strongerArrow1");
    follow("strongerArrow2");
    follow("strengthenArrow1");
    // Shows that the last tap really hit the button of the forge, since it sent the request.
    EXPECT_TRUE(takeSent(C_1244_EquipIntensifyReq));
}

TEST_P(NewCharacter, IsShownHowToGrowAfterADefeat) {
    server.run(R"([["set", "net_level", 12], ["give", {"I2600001": 20}], ["gm", "gmdie"]])");
    Player::until("the ways back to life", [] { return isOpen("Panel_relive"); });
    step(3);
    tap("btn_huicheng");
    follow("defeatArrow1");
    EXPECT_TRUE(isOpen("Panel_up_tips"));
}

TEST_P(NewCharacter, IsLedThroughTheTargetListToTheMonsterOfItsTask) {
    // Keeps the other steps of the guide out of the way, so that the idle event sent below brings
    // only these two arrows.
    skipSteps();
    TaskControl::setStopAutoTaskStatus(false);
    server.run(R"([["gm", "gmfinishpretask T10101594"], ["go", "m30301", 27, 24]])");
    Player::until("the cave", [] { return net().mCurMapId == "m30301"; });
    MainRole::stopMoveAndFight();
    shut("Panel_new_item");
    if (shown("Panel_mubiao")) tap("btn_near");    // on a phone it opens by itself
    net().dispatchEvent(EVENT_IDLE_TIME);
    follow("pointboss1");
    follow("pointboss2");
    // The list must have made the monster the character's target, not merely have been tapped. The
    // name may hold more than these characters, so a part of it is enough.
    std::string name = MainRole::getAimGhost().NetAttr(net_name).str();
    EXPECT_NE(name.find("鹤仙"), std::string::npos) << name;
}

INSTANTIATE_TEST_SUITE_P(Guide, NewCharacter, testing::Values("android", "windows1"));

TEST_F(ClientTest, TheStrongerButtonGoesWhenTheStonesAreSpent) {
    enterGame({{"lv", 3}});
    serve();
    Node button = LayerManager::getTargetNode("miniskill", "btn_tisheng");
    EXPECT_FALSE(button.visible());
    // Gives exactly what the first strengthening costs, as the server's own table says. One tap
    // therefore spends it all, and the button has no reason left to show.
    server.run(R"([["give", ["${Strengthens[0].strengId}", "${Strengthens[0].strengCount}"]]])");
    step();
    EXPECT_TRUE(button.visible());
    open("Panel_casting_base");
    tap("Bbtn_shengjie");
    Player::until("no hint", [&] { return !button.visible(); });
}
