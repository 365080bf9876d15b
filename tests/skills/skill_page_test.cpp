// The skill window, its list, and the greeting of a new skill.
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/skills.h"
#include "app/myutil/commands.h"
#include "app/net/state/skill_list.h"
#include "app/server_days.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "skills/skills_test.h"

using SkillPage = SkillsTest;

// A space follows each id, the last one too, so the expected strings end in a space.
static std::string listed() {
    std::string text;
    for (const Value& entry : SkillList::getData().items()) text += entry["id"].str() + " ";
    return text;
}

TEST_F(SkillPage, ListsTheSkillsOfTheJobAndThoseOfAllWhoseDayHasCome) {
    enter();
    EXPECT_EQ(listed(), "100001 100005 100010 100002 100015 100020 100035 100040 100025 100030 130000 140000 160000 190001 ");
    // While so_1057 is closed, 100010, 100020, 100040 and 100030 drop out; 190001 goes because the
    // loop below sets its opening day one past the server's.
    FunManager::getOpenByDataId("so_1057").set("isOpen", false);
    FunManager::getOpenByDataId("so_1057").set("par", List{999});
    for (const Value& row : GameConfigManager::getGameSkills().items())
        if (row["id"] == 190001) row.set("openday", game::getSvrOpenDay() + 1);
    EXPECT_EQ(listed(), "100001 100005 100002 100015 100035 100025 130000 140000 160000 ");
    // The loop wrote into the rows of the shared table, so it is loaded afresh before anything
    // else reads it.
    GameConfigManager::gameSkills.load();
}

TEST_F(SkillPage, TheLastCostThatIsNotMetIsTheErrorTold) {
    enter();
    // 99 is one short of the practice that level 1 asks for. The books are missing as well, yet
    // practice is the error told; at 100 the books are what is left, until two I4004001 arrive.
    learn(100005, 1, 99);
    learn(140000, 1, 0);
    learn(100002, 5);
    EXPECT_EQ(SkillList::checkLvup(100005).errorCode, "e_shuliandu");
    EXPECT_EQ(SkillList::checkLvup("140000").errorCode, "e_tianbooknotenough");
    learn(100005, 1, 100);
    EXPECT_EQ(SkillList::checkLvup(100005).errorCode, "e_11012");
    give("I4004001", 2);
    EXPECT_TRUE(SkillList::checkLvup(100005).canLvup);
    EXPECT_FALSE(SkillList::checkLvup(100002).canLvup) << "at its top";
    // A skill at its top cannot rise, but the error code stays empty, so callers must look at
    // canLvup and not at the code alone.
    EXPECT_EQ(SkillList::checkLvup(100002).errorCode, "");
}

TEST_F(SkillPage, TheLinkOpensOnTheFirstSkillThatCanRiseWhichIsPaidOnce) {
    enter();
    learn(100002, 5);
    learn(100005, 1, 100);
    give("I4004001", 2);
    // 100002 is at level 5, its top, so the window opens on 100005, which has its practice and its
    // books.
    MyUtil::clickTaskAction(List{"open", "Panel_skill_upgrade"});
    EXPECT_TRUE(says(read(in("Panel_skill_upgrade", "Image_next")), "四方剑法 Lv.2"));
    tap("btn_duihuan_0");
    // The second tap falls before the answer and must send nothing. EXPECT_SENT takes one message
    // away, so the check after it would find a second.
    tap("btn_duihuan_0");
    EXPECT_SENT(C_361_IntStrMsg, {{"intValue", 1}, {"strValue", "100005001"}});
    EXPECT_NOT_SENT(C_361_IntStrMsg);
    reply(0, {{"strValue", "100005002"}});
    EXPECT_TRUE(says(read(in("Panel_skill_upgrade", "Image_now")), "四方剑法 Lv.2"));
    // Practice reads 0 from the answer until the push brings the 240, and with 0 of 400 a tap
    // sends nothing.
    EXPECT_TRUE(says(read(shown("ListView_1", 2)), "0/400"));
    tap("btn_duihuan_0");
    EXPECT_NOT_SENT(C_361_IntStrMsg);
    push(S_394_IntStrMsg, {{"strValue", "100005002"}, {"intValue", 240}});
    EXPECT_TRUE(says(read(shown("ListView_1", 2)), "240/400")) << "what was left of it";

    tap("ListView_1", 4);
    EXPECT_TRUE(says(read(shown("ListView_1", 4)), "MAX"));
    EXPECT_TRUE(says(read(in("Panel_skill_upgrade", "Image_next")), "已满级"));
    tap("btn_close");
    EXPECT_FALSE(isOpen("Panel_skill_upgrade"));
}

TEST_F(SkillPage, ASecondStageTellsItsGearAndHasNoButtons) {
    enter();
    learn(100010);
    give("FS3010002", 1, 13, 0);
    open("Panel_skill_baseExt");
    shown("ListView_1", 3).click();
    std::string advice = read(in("Panel_skill_upgrade", "bg_skill_22"), true);
    EXPECT_TRUE(says(advice, "升级需要穿戴："));
    // The worn piece is named first in green, the other after the joining word in grey. find gives
    // npos for a missing colour, which would fail the comparison, so this also proves that green
    // is there.
    EXPECT_LT(advice.find("#00FF00"), advice.find("和"));
    EXPECT_TRUE(says(advice.substr(advice.find("和")), "#AAAAAA"));
    EXPECT_FALSE(in("Panel_skill_upgrade", "btn_duihuan_0").visible());
}

TEST_F(SkillPage, TheStealthSwitchGoesToServerAndSettings) {
    enter();
    learn(Const::SKILL_YINSHEN);
    open("Panel_skill_upgrade");
    tap("auto_use");
    EXPECT_SENT(C_18_CommonSettingUpdate, {{"list", List{Record{{"strValue", "0"}, {"strValue2", "0"}}}}});
    EXPECT_EQ(G_IsAutoYinShenSkill, 0);
}

TEST_F(SkillPage, ItsHotKeyTakesTheWindowAlong) {
    enter("windows1");
    open("Panel_skill_baseExt");
    Input::key(Input::keyCode('J'), true);
    Input::key(Input::keyCode('J'), false);
    step();
    EXPECT_FALSE(isOpen("Panel_skill_baseExt"));
}

// A new skill ----------------------------------------------------------------------------------------------------

static void greet(int prefix) { LayerManager::open("Panel_skill_open", {{"model", GameConfigManager::getSkill(prefix, 1)}}); }

TEST_F(SkillPage, ANewSkillTakesItsSlot) {
    enter();
    // 100005 takes the first free slot from 1 on, and with 1 to 11 full it gets none, though 0 is
    // free. 130000 takes slot 0 and drops the 7 there; 140000 gets no slot. SKILL_CARD takes free
    // slot 2, but with 1 to 5 full it takes slot 1, whose skill moves to 6. SKILL_TIANSHEN takes
    // slot 0 and sends the 7 there on to slot 2.
    const struct {
        std::initializer_list<std::pair<int, int>> before;
        int gained;
        const char* after;
    } cases[] = {
        {{{1, 1}}, 100005, "1:1 2:100005"},
        {{{0, 7}}, 130000, "0:130000"},
        {{}, 140000, ""},
        {{{1, 1}}, Const::SKILL_CARD, "1:1 2:150001"},
        {{{1, 1}, {2, 2}, {3, 3}, {4, 4}, {5, 5}}, Const::SKILL_CARD, "1:150001 2:2 3:3 4:4 5:5 6:1"},
        {{{1, 1}, {2, 2}}, Const::SKILL_TIANSHEN, "0:151001 1:1 2:2"},
        {{{0, 7}, {1, 1}}, Const::SKILL_TIANSHEN, "0:151001 1:1 2:7"},
        {{{1, 1}, {2, 1}, {3, 1}, {4, 1}, {5, 1}, {6, 1}, {7, 1}, {8, 1}, {9, 1}, {10, 1}, {11, 1}},
         100005,
         "1:1 2:1 3:1 4:1 5:1 6:1 7:1 8:1 9:1 10:1 11:1"},
    };
    for (const auto& one : cases) {
        setBar(one.before);
        greet(one.gained);
        // Read before the window is closed, as the slot is given on opening.
        EXPECT_EQ(bar(), one.after);
        press("Panel_1");
        EXPECT_FALSE(isOpen("Panel_skill_open"));
    }
}

TEST_F(SkillPage, NewSkillsWaitTheirTurnAndOnThePcBeginAtSlotZero) {
    enter("windows1");
    learn(100005);
    learn(130000);
    greet(100005);
    greet(130000);
    // The second greeting waits, so its skill has no slot until the first window is pressed away.
    EXPECT_EQ(bar(), "0:100005");
    EXPECT_SENT(C_323_QuickBarMoveControlerResp, {{"list", List{Record{{"intValue", 2}, {"intValue2", 0}, {"strValue", "100005001"}}}}});
    listen(EVENT_QUICK_CHANGE);
    press("Panel_1");
    EXPECT_EQ(bar(), "0:100005 1:130000");
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["index"], 0);
}

// Walks the tree from node down until an entry of type 2 has this id. The default argument is
// evaluated at each call, so the HUD's present widget is searched.
static bool hudShows(int prefix, Node node = LayerManager::getMiniSkill()->widget) {
    Value entry = node.fields()["data"];
    if (entry["type"] == 2 && entry["id"].i() == prefix) return true;
    return std::ranges::any_of(node.children(), [prefix](const Node& child) { return hudShows(prefix, child); });
}

TEST_F(SkillPage, TheVeteranLearnsRaisesAndArranges) {
    enterAsVeteran();
    int books = net().getAllItemCountById({}, "I4004001");
    EXPECT_TRUE(hudShows(100002, LayerManager::getMiniSkill()->widget.get("image1")));
    Player::tapFunctionButton("so_1013");
    tap("ListView_1", 11);
    press("学习");
    tap("Panel_1");
    EXPECT_TRUE(scene::root().has("flying_skill"));
    step(0.5);
    EXPECT_FALSE(scene::root().has("flying_skill"));
    EXPECT_TRUE(hudShows(130000));
    press("升级");
    EXPECT_EQ(net().getSkill(130000)["lv"], 2);
    // Learning and raising to level 2 cost three books together.
    EXPECT_EQ(net().getAllItemCountById({}, "I4004001"), books - 3);

    Input::tap(shown("ListView_1", 11).get("Image_20").worldBox().centre());
    step();
    EXPECT_TRUE(says(read("Panel_skill_tips"), "下一级：Lv.3"));
    tap("键位设置");
    EXPECT_FALSE(isOpen("Panel_skill_tips"));
    tap("默认设置");
    // The first press closes the key window and the second the skill window; the HUD and the
    // server's list are read after both.
    press("btn_close");
    press("btn_close");
    EXPECT_TRUE(says(bar(), "0:130000 1:100005 2:100002 3:100015 4:100035 5:100025"));
    EXPECT_TRUE(hudShows(130000, LayerManager::getMiniSkill()->widget.get("image1")));
    EXPECT_TRUE(says(toJson(server.state()["pre"]["quickBarList"]), "\"100035\""));
}

TEST_F(SkillPage, ASkillThatIsNotLearntLeadsToWhereItIsHad) {
    enterAsVeteran();
    const struct {
        int prefix;
        bool isOnOffer;
        const char* source;
    } cases[]{{130000, true, "Panel_xianshi_task"}, {190001, true, "Panel_hd_ssay"}, {190001, false, "Panel_bag_compose"}};
    for (auto [prefix, isOnOffer, source] : cases) {
        // 190001 is looked up twice, with the activity on and then off, and leads to a different
        // window each time.
        ActiveManager::showActive(Const::Activity_cwfj, isOnOffer);
        open("Panel_skill_baseExt");
        Value entries = SkillList::getData();
        // Entries and rows both count from 1, so a place in the data is also the place in
        // ListView_1.
        for (int place = 1; place <= std::ssize(entries); ++place)
            if (entries[place]["id"] == prefix) tap("ListView_1", place);
        press("获取途径");
        EXPECT_TRUE(isOpen(source)) << source;
        press("btn_close");
        EXPECT_TRUE(shown("获取途径")) << "back from " << source;
    }
}
