// What the tip tells of each kind of skill, and the game masters' editor.
#include "app/manager/buff/BuffManager.h"
#include "skills/skills_test.h"

using SkillTips = SkillsTest;

TEST_F(SkillTips, ATapOnTheTipClosesItToo) {
    enter();
    open("Panel_skill_tips", {{"skill_id", 100005}});
    tap("item_info");
    EXPECT_FALSE(isOpen("Panel_skill_tips"));
}

// The four learn calls set up the cases that give no skill_lv, where the tip falls back on the
// learnt level: 100005 learnt at 2 with 30 experience reads "Lv.2" and "熟练度：30/400". A skill_lv in
// the arguments wins over it, even 0, and a skill that was not learnt, such as 100015, shows as
// Lv.0.
TEST_F(SkillTips, EachKindHasItsRows) {
    enter();
    learn(100005, 2, 30);
    learn(100010);
    learn(100002, 5);
    learn(260001);
    // These levels feed the "(2/3)" and "(0/3)" of skill 230001: 300 and 250 reach the Lv.250 that
    // it asks for while 120 does not, and none of the three reaches the Lv.500 of the next level.
    net().tbLunPanList.set(1, 300);
    net().tbLunPanList.set(2, 120);
    net().tbLunPanList.set(3, 250);
    net().tbLunPanList.set(14, 4);
    const struct {
        Value args;
        std::vector<const char*> told;
        const char* untold;
    } cases[] = {
        {{{"skill_id", "100005"}}, {"Lv.2", "5秒", "主动技能", "特殊效果：施放后5秒内", "下一级：Lv.3", "熟练度：30/400"}, "连招"},
        {{{"skill_id", 100005}, {"skill_lv", 0}}, {"Lv.0", "140%攻击", "下一级：Lv.1"}, "160%"},
        {{{"skill_id", 100005}, {"skill_lv", 3}}, {"Lv.3"}, "下一级"},
        {{{"skill_id", 100015}}, {"Lv.0", "旋风斩"}, "下一级"},
        {{{"skill_id", 100002}}, {"Lv.5"}, "下一级"},
        {{{"skill_id", 100010}}, {"升级需要穿戴：飞升内环武器·二阶和"}, "熟练度"},
        {{{"skill_id", 260001}}, {"被动技能"}, "下一级"},
        {{{"skill_id", 140003}, {"skill_lv", 3}}, {"15%几率造成600点真实伤害", "特殊效果：无"}, "%y"},
        {{{"skill_id", "132000"}}, {"Lv.0", "穿戴1阶连击装备8件", "下级级冷却时间："}, "已满级"},
        {{{"skill_id", 132000}, {"skill_lv", 5}}, {"18秒", "已满级"}, "穿戴"},
        {{{"skill_id", 131000}, {"skill_lv", 5}}, {"下级效果", "技能效果：已满级", "技能伤害：已满级"}, "技能说明"},
        {{{"skill_id", 230001}, {"skill_lv", 0}}, {"(2/3)", "Lv.250", "下级效果", "(0/3)", "Lv.500"}, "技能说明"},
        {{{"skill_id", 230002}, {"skill_lv", 1}}, {"本级效果"}, "下级效果"},
        {{{"skill_type", 1}, {"level", 0}}, {"觉醒者的意志", "Lv.0", "0秒", "被动技能", "韧性"}, "下一级"},
        {{{"skill_id", 250001}, {"skill_lv", 3}}, {"下级效果"}, "已满级"},
        {{{"skill_id", 250005}, {"skill_lv", 3}}, {"技能效果：已满级"}, "技能说明"},
        {{{"skill_id", 270010}, {"skill_lv", 2}}, {"技能效果：已满级"}, "技能说明"},
        {{{"skill_id", 999999}}, {"暂无技能说明"}, "下一级"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(toJson(one.args));
        open("Panel_skill_tips", one.args);
        std::string text = read("Panel_skill_tips");
        for (const char* part : one.told) EXPECT_TRUE(says(text, part));
        // A successful AssertionResult carries no text of its own, so the whole tip is streamed to
        // show where the unwanted part stands.
        EXPECT_FALSE(says(text, one.untold)) << text;
        // A drag that ends where it began must close the tip just as a tap does, and it clears the
        // way for the next case.
        drag(shown("item_info"), shown("item_info"));
        EXPECT_FALSE(isOpen("Panel_skill_tips"));
    }
}

using SkillEditor = SkillsTest;

TEST_F(SkillEditor, SavesTheLookIntoEveryLevel) {
    enter();
    open("Panel_skill_edit");
    tap("list_skill", 3);
    EXPECT_EQ(textOf("img_action"), "4,600,-1,-1");
    type("img_action", "");
    type("img_self1", "");
    // The three numbers are parsed one by one: the x is no number and is stored as 0, while the
    // two before it are kept.
    type("img_self2", "1,405007,x");
    tap("btn_save");
    // Only one entry was chosen in the list, so finding the new look at levels 1 and 5 shows that
    // saving writes to more than a single row.
    for (int level : {1, 5}) {
        Value row = GameConfigManager::getSkill(100005, level);
        EXPECT_TRUE(row["action"].empty());
        EXPECT_FALSE(row["selfEffect"][1]);
        EXPECT_TRUE(sameBody(row["selfEffect"][2], List{1, 405007, 0}));
        // Nothing was typed for the hit effect, so saving must leave it as it was.
        EXPECT_EQ(row["hitEffect"][1][2], 405007);
    }
    // Opening the page anew makes it read the stored row, so the x now comes back as 0.
    press("btn_close");
    open("Panel_skill_edit");
    EXPECT_EQ(textOf("img_self2"), "1,405007,0");
    // The editor changed the shared skill table in place; loading it again keeps the edited rows
    // from reaching later tests.
    GameConfigManager::gameSkills.load();
}

TEST_F(SkillEditor, TriesABuffOnTheOwnCharacter) {
    enter();
    open("Panel_skill_edit");
    tap("btn_buff");
    // Written in small letters on purpose: the filter has to find CombaBuff1 whatever the case.
    type("img_filter", "combabuff1");
    tap("btn_filter");
    tap("checkbox_attack");
    type("img_color", "ff00aa");
    tap("btn_add");
    // The seventh number is the typed colour as a decimal: 0xFF00AA is 255 * 65536 + 170 =
    // 16711850.
    EXPECT_EQ(textOf("img_result"), "0,1,0,0,0,0,16711850,0,0,0");
    EXPECT_TRUE(BuffManager::checkBuffByTemplateId(net().mId, "CombaBuff1"));
    tap("btn_remove");
    EXPECT_FALSE(BuffManager::checkBuffByTemplateId(net().mId, "CombaBuff1"));
    tap("list_skill", 1);
    EXPECT_EQ(textOf("img_color"), "FF00AA");

    type("img_filter", "no such buff");
    // A filter without a match leaves nothing chosen, so adding must give an empty result and no
    // buff, not repeat the buff that was chosen before.
    tap("btn_filter");
    tap("btn_add");
    EXPECT_EQ(textOf("img_result"), "");
    EXPECT_FALSE(BuffManager::checkBuffByTemplateId(net().mId, "CombaBuff1"));
    GameConfigManager::gameBuffs.load();
}
