/*
 * Draws one skill twice over, as a block in the page and as a dialog above it, both from the last
 * RaisedSkill that show was given. The control runs in a circle: the block's button opens the
 * dialog, the dialog's button runs the owner's callback, and the owner hands the new state to
 * show, which redraws both. Thus bind has to come before show, which draws into the bound page.
 */
#include "app/ui/raising/skill_up_box.h"

#include <algorithm>

#include "app/manager/config/skills.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"

namespace {

Value skillOf(const Value& row) { return GameConfigManager::getSkillById(row["skillId"]); }

Com_skill showIcon(Node place, const Value& row, int level) {
    Com_skill icon(place.child("skill_icon").id());
    // The icon is found again by its name, so a redraw changes the existing one instead of
    // stacking another on it.
    if (!icon) icon = place.add(Com_skill::create(), 0, "skill_icon").as<Com_skill>();
    icon.setData({.skillId = row["skillId"], .level = level}).regisTouchTips().setSide(place.width());
    icon.setPosition(place.width() / 2, place.height() / 2);
    return icon;
}

}  // namespace

void SkillUpBox::bind(Node page, std::function<void()> raise, std::string backdrop) {
    page_ = page;
    raise_ = std::move(raise);
    backdrop_ = std::move(backdrop);
    page.get("btn_shengjie").onClick([this] { openDialog(); });
}

void SkillUpBox::show(const RaisedSkill& skill) {
    skill_ = skill;
    updateSkill();
    // Until the dialog has been opened the handle is empty and only the block is drawn.
    if (dialog_) updateSkillUpPanel(dialog_, skill_);
}

void SkillUpBox::celebrate() const {
    constexpr int kLevelUp = 470039;
    MyUtil::showBinEffect(kLevelUp, dialog_, {.loop = 1});
}

void SkillUpBox::updateSkill() const {
    const bool learnt = skill_.level > 0;
    const int top = static_cast<int>(skill_.rows.size());
    const int promised = skill_.promisesTop ? top : 1;
    // Rows count from 1, so level 0 needs a substitute: with five rows an unlearnt skill shows row
    // 5 if it promises the top, else row 1, while level 3 shows row 3.
    const int shown = learnt ? skill_.level : promised;
    const Value row = skill_.rows[shown];
    const Node block = page_.get("node_skill");
    showIcon(block.get("node_icon"), row, shown).setGary(!learnt);
    block.get<UIRichText>("txt_skill")
        .setString(formatText("<font color = '#FF0000'>【%s】</font>%s", {skillOf(row)["name"], skillOf(row)["desc"]}));
    block.get<Text>("txt_skill_lv").set(formatText("LV.%d", {shown})).setColor(Color::hex(learnt ? 0x00FF00 : 0xF0F0F0));

    // Level 0 counts as 1 here, so a skill with a single row has no opener even before it is
    // learnt. With five rows, level 4 still rises and level 5 does not.
    const bool rises = std::max(skill_.level, 1) < top;
    const Node opener = page_.get("btn_shengjie").setVisible(rises);
    MyUtil::setButtonEnable(opener, learnt);
    // A given "red" replaces the test of learning and cost, but not "rises": at the top level
    // there is no dot in either case.
    RedNodeManager::showRed(opener, rises && skill_.red.value_or(learnt && holdsCost(row["itemId"])));
}

// The shade lies over the whole window, and goes with the page.
void SkillUpBox::openDialog() {
    constexpr int kOverTheWindow = 1000, kShadeOpacity = 125;
    const Node shade = coverScreen(windowOf(page_), kOverTheWindow);
    shade.children().front().setOpacity(kShadeOpacity);
    // The shade hangs in the window and not under the page, so it has to be told when the page
    // goes.
    page_.onRemoved([shade] { shade.remove(); });
    dialog_ = shade.add(Layout::load(kLayout), 1, "bg");
    dialog_.setAnchor({0.5f, 0.5f}).setPosition(shade.width() / 2, shade.height() / 2);
    if (!backdrop_.empty()) MyUtil::downAndLoadTexture(dialog_.get("bg1"), backdrop_, true);
    dialog_.get("btn_close").onClick([shade] { shade.remove(); });
    // This button raises the skill and leaves the dialog open; the next show then writes the new
    // level into it.
    dialog_.get("btn_cancle").onClick(raise_);
    updateSkillUpPanel(dialog_, skill_);
}

void SkillUpBox::updateSkillUpPanel(Node dialog, const RaisedSkill& skill) {
    // Level 0 borrows the words of row 1, with row 2 as the next, while the title and the icon
    // keep the real level. Beyond the last row "next" is empty, which brings up the words and the
    // picture for the full level.
    const int shown = std::max(skill.level, 1);
    const Value row = skill.rows[shown];
    const Value next = skill.rows[shown + 1];
    showIcon(dialog.get("img_skillicon"), row, skill.level);
    dialog.get<Text>("txt_skillname").set(formatText("%s Lv.%d", {skillOf(row)["name"], skill.level}));
    dialog.get<UIRichText>("node_lbnow").setString(skillOf(row)["desc"]);
    dialog.get<UIRichText>("node_lbnext").setString(next ? skillOf(next)["desc"].str() : "<font color='#FF0000'>已满级</font>");
    dialog.get("btn_cancle").setVisible(next || skill.buttonStays);
    dialog.get("img_level_full_1_0").setVisible(!next);

    // The row of the present level holds the price of leaving it. A missing next level, a hidden
    // cost or a row without an item all end in an empty id, which hides the whole cost area.
    const CostLine::Item cost = next && !skill.hidesCost ? CostLine::of(row["itemId"]) : CostLine::Item{};
    dialog.get("lay_cost").setVisible(bool(cost.id));
    if (!cost.id) return;
    MyUtil::setItemInfo(dialog.get("img_itemicon"), {.id = cost.id});
    dialog.get<UIRichText>("txt_itemname")
        .setString(formatText("<font>%s</font><font color = '%s'>*%s</font>",
                              {ItemConst::getItemName(cost.id), metColor(holds(cost.id, cost.need)), cost.need}));
}
