/*
 * Lists the wing skills, shows the selected one in detail and sends the request to learn or raise
 * it. A position, from 1 to kSkills, stands for a skill throughout, and the helpers derive id,
 * level and row from it. Selecting a cell fills the details through setCurSeleSkill; the button
 * raises whatever is selected. After the server's answer handleChange refreshes the list and
 * selects the same position again, which renews the details.
 */
#include "app/panels/wing/wing_skills.h"

#include "app/manager/config/skills.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

namespace {

constexpr int kFirstSkill = 140004, kSkills = 8;

// Position 1 is 140004 and position 8 is 140011, so the ids have to stay consecutive.
int skillAt(int position) { return kFirstSkill + position - 1; }
int levelAt(int position) { return net().getSkill(skillAt(position))["lv"].i(); }
// Level 0 stands for a skill not yet learnt; its row still supplies the name and the cost of
// learning. With ahead = 1 the result is nothing at the highest level.
Value rowAt(int position, int ahead = 0) { return GameConfigManager::getSkill(skillAt(position), levelAt(position) + ahead); }

void showIcon(Node icon, int position) {
    MyUtil::loadTextureToVirutalSize(icon, formatText("skill/%d.png", {skillAt(position)}), true).setGray(levelAt(position) == 0);
}

void setSkillItem(Node cell, int position) {
    const int level = levelAt(position);
    const Node mark = cell.get("img_mark").setVisible(GuideManager::canRaiseWingSkill(position));
    showWordedArt(mark, level > 0 ? "wing_level.png" : "wing_learn.png", level > 0 ? "可升级" : "可学习", "button.danger");
    showIcon(cell.get("img_icon"), position);
    cell.get<Text>("txt_name").set(rowAt(position)["name"]);
    cell.get<Text>("txt_lv").set(formatText("Lv.%d", {level}));
}

}  // namespace

void WingSkills::bind(Panel& window, int first) {
    page_ = window.widget.get("lay_skill");
    list_ = Com_listView(page_.get("list_skill"), kSkills, [](Node cell, const Value&, int position) { setSkillItem(cell, position); });
    // Added before the first selection below, so that this one can fill the details too.
    list_.addSelectListener([this](Node, const Value&, int position) { setCurSeleSkill(position); });
    list_.setSelected(first >= 1 && first <= kSkills ? first : 1);
    page_.get("btn_skill").onClick([this, &window] { raise(window); });
}

// A late answer brings back no skill that the player has left: the next tap would raise that one.
void WingSkills::handleChange(const Value& skillId) {
    // 140006 becomes position 3. Skills of other kinds fall outside 1 to 8 and leave the list
    // alone, but the red dots are checked for them too.
    const int position = GameConfigManager::getSkillById(skillId)["id"].i() - kFirstSkill + 1;
    if (position >= 1 && position <= kSkills) list_.refresh().setSelected(list_.getSelected());
    RedNodeManager::checkBag();
}

void WingSkills::setCurSeleSkill(int position) const {
    const int level = levelAt(position);
    const Value row = rowAt(position);
    // Its absence means the highest level: the text says so, the button disappears and the cost
    // line gets an empty item.
    const Value next = rowAt(position, 1);
    showIcon(page_.get("img_skill"), position);
    page_.get<Text>("txt_skill_name").set(row["name"]);
    page_.get<Text>("txt_skill_lv").set(formatText("Lv.%d", {level}));

    std::string words = "<font color='#FFA735'>当前等级:</font><br/>";
    words += level > 0 ? row["desc"].str() + "<br/>" : "<font color='#FF0000'>未学习</font><br/>";
    words += "<font color='#FFA735'>下一等级:</font><br/>";
    words += next ? next["desc"].str() : "<font color='#FF0000'>已满级</font>";
    page_.get<UIRichText>("txt_skill_desc").setString(words);

    page_.get<Button>("btn_skill").setTitle(level > 0 ? "技能升级" : "技能学习").setVisible(bool(next));
    CostLine(page_.get("txt_skill_cost")).show(next ? CostLine::of(row["lvUpCostPar"][1]) : CostLine::Item{});
}

void WingSkills::raise(Panel& window) const {
    const int position = list_.getSelected();
    const int level = levelAt(position);
    // The cost stands in the row of the present level, not in that of the level it leads to.
    const Value cost = rowAt(position)["lvUpCostPar"][1];
    if (!holdsCost(cost)) return net().showError("e_cloakbooknotenough", List{CostLine::of(cost).id});
    // The id is followed by the present level in three digits: the first skill at level 2 is sent
    // as "140004002". The number beside it is 1 to raise and 0 to learn.
    window.ask(C_2121_IntStrMsg, {{"strValue", formatText("%s%03d", {skillAt(position), level})}, {"intValue", level > 0 ? 1 : 0}});
}
