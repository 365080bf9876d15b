/*
 * Covers learnt skills, the quick bar, privileges and saved settings in net(). skillInfo is keyed
 * by the first six digits of a skill's id, and the last three are its level: 110002002 is 110002
 * at level 2. Messages add, raise or withdraw skills, skills on the bar have to be learnt, and
 * changes show up as events. The clock is set by hand, so the ends of cooldowns can be compared
 * exactly.
 */
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/server_days.h"
#include "net/net_test.h"

namespace {

constexpr int kStrike = 110002, kGodForm = Const::SKILL_TIANSHEN;

class Skills : public NetTest {
protected:
    Skills() {
        auto row = [](int id, int lv, const Record& more = {}) {
            Record made{{"id", id}, {"lv", lv}};
            for (const auto& [key, value] : more.fields()) made.set(key, value);
            return made;
        };
        // Level 2 of kStrike names 110003 as its secondSkill, which is how that skill gets learnt
        // below. An id or level without a row, such as 999001 or 110002009, is ignored when a
        // message brings it.
        GameConfigManager::gameSkills.setRows(
            List{row(210001, 1), row(kStrike, 1), row(kStrike, 2, {{"previd", kStrike}, {"secondSkill", 110003}}), row(110003, 2),
                 row(kGodForm, 1), row(kGodForm, 2), row(Const::SKILL_CARD, 1)});
        UserConfig::Data = Record{};
        net().mainGhost = CCNetGhost::create();
        for (Key event : {Key(EVENT_SKILL_CHANGE), Key(EVENT_SKILL_EXP_CHANGE), Key(EVENT_SKILL_ADD_OR_REMOVE), Key(EVENT_SKILL_CDSHOW),
                          Key(EVENT_QUICK_CHANGE)})
            listen(event);
    }
    ~Skills() override {
        GameConfigManager::gameSkills.drop();
        UserConfig::Data = {};
        // _initQuickBar moves this to the card's slot, and as a static it would stay there for the
        // next test.
        Const::QUICK_CARD = 9;
    }
    std::string learnt() {                         // "prefix/level:full id ..."
        std::string all;
        for (const auto& [prefix, skill] : net().skillInfo.fields())
            all += numberText(prefix.number()) + "/" + skill["lv"].str() + ":" + skill["id"].str() + " ";
        return all;
    }
    std::string bar() {
        std::string all;
        for (const auto& [slot, entry] : net().quickBarList.fields()) all += numberText(slot.number()) + ":" + entry["id"].str() + " ";
        return all;
    }
};

}  // namespace

TEST_F(Skills, LoginFillsSkillsAndThenTheBar) {
    // An id without a level counts as level 1, and time is in seconds here: 3 makes an end 3000 ms
    // from now.
    net()._initSkillInfo(List{{{"id", "210001"}}, {{"id", "110002002"}, {"currentExp", 40}, {"time", 3}}, {{"id", "999001"}}});
    EXPECT_EQ(learnt(), "210001/1:210001001 110002/2:110002002 ");
    EXPECT_EQ(net().getSkill(kStrike)["cdEndTime"], game::getTime() + 3000);
    auto slot = [](int type, int at, const char* id) {
        return Record{{"intValue", type}, {"intValue2", at}, {"strValue", id}, {"intValue3", 1}};
    };
    // Type 2 is a skill, type 1 an item. 110003 is not learnt and falls out; 150001 takes no place
    // on the bar but sets QUICK_CARD to its slot, 4.
    net()._initQuickBar(List{slot(2, 1, "110002"), slot(2, 2, "110003"), slot(1, 21, "I1"), slot(2, 4, "150001"), slot(2, 11, "210001")});
    EXPECT_EQ(bar(), "1:110002 21:I1 11:210001 ") << "a slot needs a learnt skill";
    EXPECT_EQ(Const::QUICK_CARD, 4);
    EXPECT_EQ(net().getQuickIndexById(kStrike), 1);
    EXPECT_EQ(net().getQuickIndexById("I1"), 21);
    net().sendSaveQuickBarData();
    // Skills are saved with their level, though the bar holds only the prefix, and slot 11 with
    // the first skill is not sent.
    EXPECT_SENT(C_323_QuickBarMoveControlerResp, ({{"list", List{{{"intValue", 2}, {"intValue2", 1}, {"strValue", "110002002"}},
                                                                 {{"intValue", 1}, {"intValue2", 21}, {"strValue", "I1"}}}}}));
}

TEST_F(Skills, LevelsKeepARunningCooldown) {
    TestScreen screen{"Panel_skill_open"};
    push(S_361_Int2StrMsg, {{"strValue", "210001001"}});
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_skill_open")) << "everybody has the first skill";
    push(S_361_Int2StrMsg, {{"strValue", "110002001"}});
    EXPECT_TRUE(LayerManager::isPanelOpened("Panel_skill_open"));
    // A mark that must survive the rise to level 2, where exp goes back to 0.
    net().getSkill(kStrike).set("cdEndTime", 5);
    push(S_394_IntStrMsg, {{"strValue", "110002001"}, {"intValue", 7}});
    // 110003 is not learnt yet, so this raises no event.
    push(S_394_IntStrMsg, {{"strValue", "110003001"}, {"intValue", 7}});
    EXPECT_EQ(net().getSkill(kStrike)["exp"], 7);
    push(S_2121_IntStrMsg, {{"strValue", "110002002"}});
    push(S_361_Int2StrMsg, {{"strValue", "110002009"}});
    EXPECT_EQ(learnt(), "210001/1:210001001 110002/2:110002002 110003/2:110003002 ");
    EXPECT_EQ(net().getSkill(kStrike)["exp"], 0);
    EXPECT_EQ(net().getSkill(kStrike)["cdEndTime"], 5);
    EXPECT_EQ(eventNames(), "EVENT_SKILL_CHANGE EVENT_SKILL_CHANGE EVENT_SKILL_EXP_CHANGE EVENT_SKILL_CHANGE");

    // Type 1 touches the listed skills only, and time is in milliseconds here. Type 2 clears the
    // cooldowns of the three learnt skills, hence three events.
    push(S_396_ResetCD, {{"type", 1}, {"list", List{"110002", "5"}}, {"time", 2000}});
    EXPECT_EQ(net().getSkill(kStrike)["cdEndTime"], game::getTime() + 2000);
    EXPECT_EQ(std::exchange(events, {}).size(), 1u);
    push(S_396_ResetCD, {{"type", 2}});
    EXPECT_EQ(net().getSkill(kStrike)["cdEndTime"], 0);
    EXPECT_EQ(events.size(), 3u);
}

TEST_F(Skills, TheGodFormTakesAFreeSlotAndLeavesIt) {
    // Type 0 lends the skill for lefttime milliseconds, type 1 takes it back.
    auto lend = [this](const char* id, int type) {
        push(S_363_AddSkillResp, {{"id", id}, {"type", type}, {"status", 1}, {"lefttime", 60000}});
    };
    TestScreen screen{"Panel_skill_open"};
    net().quickBarList.set(1, {{"index", 1}, {"type", 1}, {"id", "I1"}});
    // Type -1 marks the slot as free.
    net().quickBarList.set(2, {{"index", 2}, {"type", -1}});
    lend("151001001", 0);
    EXPECT_TRUE(LayerManager::isPanelOpened("Panel_skill_open")) << "the first time only";
    EXPECT_EQ(bar(), "1:I1 2: ");
    EXPECT_EQ(net().getSkill(kGodForm)["invaildTime"], game::getTime() + 60000);
    lend("151001002", 0);
    EXPECT_EQ(bar(), "1:I1 2:151001 ");
    lend("151001002", 0);
    EXPECT_EQ(bar(), "1:I1 2:151001 ") << "other ornaments lend it again";
    lend("151001001", 1);
    EXPECT_EQ(learnt() + bar(), "151001/2:151001002 1:I1 2:151001 ") << "another level stays";
    // takeSent returns the oldest request, so saves of the bar from before must go first.
    sent.clear();
    lend("151001002", 1);
    EXPECT_EQ(learnt() + bar(), "1:I1 ");
    EXPECT_SENT(C_323_QuickBarMoveControlerResp, ({{"list", List{{{"intValue", 1}, {"intValue2", 1}, {"strValue", "I1"}}}}}));
}

TEST_F(Skills, PrivilegesEndWithTheirCard) {
    net().setServerTime(5000);
    net().setPlayerValue(Const::net_vip, 3);
    EXPECT_TRUE(net().checkVipLevel(1, 3));
    EXPECT_FALSE(net().checkVipLevel(1, 4));
    UserConfig::setConf("IsRecycle", 4);
    // At server time 5000 the 9000 still runs, the empty one counts as none and 100 is long past.
    push(S_1271_Str3Msg, {{"strValue", "9000"}, {"strValue2", ""}, {"strValue3", "100"}});
    EXPECT_EQ(UserConfig::getConf("IsRecycle"), 4);
    EXPECT_TRUE(net().checkVipLevel(2, 1));
    EXPECT_FALSE(net().checkVipLevel(2, 3));
    push(S_1271_Str3Msg, {{"strValue2", "6000"}});
    EXPECT_EQ(UserConfig::getConf("IsRecycle"), 4);
    // Brings the server time from 5000 to 6000: an end that is just reached already counts as
    // over.
    Clock::step(1);
    net().checkVipFun();
    EXPECT_EQ(UserConfig::getConf("IsRecycle"), 0);
}

TEST_F(Skills, TheServerKeepsSettings) {
    listen(EVENT_ZZFL_UPDATE);
    net().sendSaveSetInfo("so_1012", 1);
    EXPECT_SENT(C_18_CommonSettingUpdate, ({{"list", List{{{"strValue", "so_1012"}, {"strValue2", "1"}}}}}));
    EXPECT_EQ(net().getSettingInfo("so_1012"), 1);
    // The local value was the number 1, while the server's stays text. Of the two keys only the
    // one below raises the event.
    push(S_17_NoticeAddExp, {{"list", List{{{"strValue", "so_1012"}, {"strValue2", "2"}}}}});
    EXPECT_EQ(net().getSettingInfo("so_1012"), "2");
    EXPECT_EQ(eventNames(), "");
    push(S_17_NoticeAddExp, {{"list", List{{{"strValue", "xfys_ent_time"}, {"strValue2", "9"}}}}});
    EXPECT_EQ(eventNames(), "EVENT_ZZFL_UPDATE");
}
