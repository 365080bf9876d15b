// Forging the divine weapon.
#include "app/control/task/TaskControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/monsters.h"
#include "app/panels/divine_weapon/task_line.h"
#include "with_items.h"

namespace {

// Plays the server for the forging window: it answers the request for tasks, hands out buffs and
// grants the skill that a test wants.
class Forging : public WithItems {
protected:
    void show(const std::vector<std::string>& ids) {
        open("Panel_shenbingzhuzao");
        answerTasks(ids);
    }
    // Expects the request before it replies, so it serves for the opening of the window as well as
    // for the new request after a finished stage.
    void answerTasks(const std::vector<std::string>& ids) {
        List entries;
        for (const std::string& id : ids) entries.push({{"strValue", id}, {"intValue", 1}});
        EXPECT_SENT(C_2034_NULL, {});
        reply(0, {{"list", entries}});
        step(0.3);
    }
    // Sends one push for each buff, with the same id for the buff itself and for its template.
    void own(const std::vector<std::string>& buffs) {
        for (const std::string& id : buffs)
            push(392, {{"id", net().mId}, {"buffers", List{Record{{"id", id}, {"buffid", id}, {"count", 1}, {"lastTime", -1}}}}});
    }
    // The reply carries the granted skill; the last stage answers with 0, as it gives the weapon
    // instead.
    void activate(int skillId) {
        tap("btn_active");
        EXPECT_SENT(C_2035_NULL, {});
        reply(0, {{"intValue", skillId}});
    }
    // Makes the client hold the task as unfinished (status 1) with the given count. A task of the
    // window's list that is not held counts as done.
    static void hold(const char* id, int count) {
        TaskControl::addTaskById(id, 1);
        TaskControl::updateTask({{"id", id}, {"status", 1}, {"index", 0}, {"count", count}});
    }
    const std::vector<std::string> first{"TSB1001", "TSB1002", "TSB1003", "TSB1004"};
};

TEST_F(Forging, EachKindOfTaskCountsInItsOwnWay) {
    enter();
    put(0, "JE3000001", 1, true, 11);
    put(5, "JE3005001", 1, true, 11);
    struct Case { const char *id, *text; };
    const Case cases[]{
        {"TSB1001", "#FF0000'>(1/160)"},
        {"TSB1002", "穿戴8件装备<br/><font color='#FF0000'>(1/8)"},
        {"TSB1003", "(1/5)"},
        {"TSB4004", "(2/5)"},
        {"TSB2002", "(1/5)"},
        {"TSB3002", "(1/1)"},
        {"TSB4002", "(0/12)"},
        {"TSB5002", "<u>复活神戒</u><font color='#FF0000'>(1/5)"},
    };
    // Each task is held with a stored count of 1, yet TSB4004 shows 2/5 and TSB4002 shows 0/12, so
    // some kinds work out their own number.
    for (const auto& [id, text] : cases) {
        const Value row = GameConfigManager::getTask(id);
        EXPECT_EQ(forgingTaskText(row).find("#FF0000"), std::string::npos) << id << " is not held, so it is done";
        hold(id, 1);
        EXPECT_NE(forgingTaskText(row).find(text), std::string::npos) << forgingTaskText(row);
    }
}

TEST_F(Forging, OnlyFourFinishedTasksOfTheHighestStageCanBeActivated) {
    enter();
    // Only TSB2003 and TSB2001 are of stage 2, so there are two lines, no third, and no button,
    // which needs four. The unknown id must do no harm.
    show({"TSB1001", "TSB1002", "TSB2003", "unknown", "TSB2001", "TSB1004"});
    EXPECT_NE(shown("txt_task_1").as<RichText>().markup().find("200级"), std::string::npos);
    EXPECT_FALSE(shown("txt_task_3") || shown("btn_active"));
    shut("Panel_shenbingzhuzao");

    hold("TSB1003", 4);
    show(first);
    EXPECT_FALSE(shown("btn_active"));
    // Status 2 finishes the last open task, and the button has to appear without opening the
    // window again.
    TaskControl::updateTask({{"id", "TSB1003"}, {"status", 2}, {"index", 0}, {"count", 5}});
    EXPECT_TRUE(shown("btn_active"));
}

TEST_F(Forging, AChangeOfTasksDoesNotFreeTheButtonButARefusalDoes) {
    enter();
    show(first);
    tap("btn_active");
    EXPECT_SENT(C_2035_NULL, {});
    // Task changes redraw the window at any time. If that also ended the wait for the reply, the
    // second tap would send the request twice.
    net().dispatchEvent(EVENT_TASK_CHANGE);
    tap("btn_active");
    EXPECT_NOT_SENT(C_2035_NULL);
    reply(-1);
    tap("btn_active");
    EXPECT_SENT(C_2035_NULL, {});
}

TEST_F(Forging, TheDrawGoesThreeRoundsAndStopsOnTheGrantedSkill) {
    enter();
    own({"SB_buff1"});
    show(first);
    activate(5);
    // The buff of the granted skill arrives in the middle of the draw and must not cut it short:
    // the result is still hidden after 1.9 s and there after 2.9 s.
    own({"SB_buff5"});
    step(1.9);
    EXPECT_FALSE(shown("lay_show"));
    step(1);
    ASSERT_TRUE(shown("lay_show"));
    EXPECT_EQ(shown("btn_skill_3").as<Image>().picture(), "btn_sb_l_df.png");
    EXPECT_EQ(shown("btn_skill_2").as<Image>().picture(), "btn_sb_g_fz.png");
    tap("btn_know");
    // Closing the result asks for tasks again, and the list of the next stage must not bring the
    // result back.
    answerTasks({"TSB3001"});
    EXPECT_FALSE(shown("lay_show"));
}

TEST_F(Forging, ASkillThatCountsAsOwnedShowsAtOnce) {
    enter();
    for (const auto& owned : {std::vector<std::string>{"SB_buff1"}, {"SB_buff2", "SB_buff4", "SB_buff5"}}) {
        own(owned);
        show(first);
        // No time passes between the reply and the check, so the result has to come without the
        // rounds of the draw.
        activate(1);
        EXPECT_TRUE(shown("lay_show"));
        shut("Panel_shenbingzhuzao");
    }
}

TEST_F(Forging, TheWeaponEndsTheSystem) {
    enter();
    show({"TSB5001", "TSB5002", "TSB5003", "TSB5004"});
    activate(0);
    step(kSettles);
    press("btn_know");
    EXPECT_FALSE(isOpen("Panel_shenbingzhuzao"));
    EXPECT_FALSE(FunManager::getOpenByDataId("so_118")["isOpen"]);
}

TEST_F(Forging, InThePracticeGameTheFirstSkillClosesTheWindowAndKillsFinishTheNextStage) {
    enterAsVeteran();
    const Value mainTask = TaskControl::getMainTaskId();
    // Drops the main task and reports it as finished with message 702, so that nothing of the main
    // line is left. Both places take the same id.
    server.run(R"([["do", "drop task", "%s"], [702, {"id": "%s"}]])", {mainTask, mainTask});
    step();
    net().mXuanShangEnd = true;                    // the main line and bounties would have the task card
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
    step(1);
    shut("Panel_finishtask");                      // it tells that the main line has ended
    press("panel_task");
    tap("btn_active");
    // Longer than the draw, which is over within 2.9 s.
    step(4);
    press("btn_know");
    EXPECT_FALSE(isOpen("Panel_shenbingzhuzao"));
    EXPECT_TRUE(BuffManager::getBuffByTemplateId(net().mId, "SB_buff1"));
    EXPECT_TRUE(Node(LayerManager::callPanel("Panel_guide", "getArrowById", "buffArrow")));

    press("panel_task");
    EXPECT_FALSE(shown("btn_active"));
    // The text of a task is a link: it opens the page where the task is done and closes this
    // window.
    press("txt_task_2");
    EXPECT_TRUE(isOpen("Panel_shenjie") && !isOpen("Panel_shenbingzhuzao"));
    shut("Panel_shenjie");
    for (int kill = 0; kill < 4; ++kill) server.run(R"([["emit", "kill", {"templateId": "Mb3010101"}]])");
    open("Panel_shenbingzhuzao");
    step(0.5);
    EXPECT_TRUE(shown("btn_active"));
}

}  // namespace
