/*
 * Shows eight ornament slots around a figure, the skill their set gives now and the one it gives
 * next, and a tip on the set. The constructor loads what does not change: pictures, slot names and
 * effects. refresh then redraws the slots and skills from what is worn, and has to be called again
 * after a change of items. wornSet gathers the levels for both the skills and the tip, so the two
 * rest on the same figures.
 */
#include "app/panels/honour/ornament_view.h"

#include <algorithm>

#include "app/manager/config/honour.h"
#include "app/manager/config/skills.h"
#include "app/myutil/costs.h"
#include "app/ui/gear/gear_ring.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

constexpr int kOrnaments = 8;
constexpr GearRing kRing{ItemConst::rongyuShenShiIndex, C_2309_Int3StrMsg};

// The slots are added in the order of their places, which pairs each title with the level worn
// there.
SetText wornSet() {
    SetText set;
    for (int place = 0; place < kOrnaments; ++place) set.add(LangConst["equipRYSSTitle"][place], levelWornAt(kRing.container, place));
    return set;
}

// The names of the ornaments from the grade "greenFrom" on are green.
std::string describeTier(const SetText& set, int tier, int greenFrom) {
    std::string text = formatText("<font face='simhei.ttf' color='#BE8F55'>%d阶套装(%d/8)</font><br/>", {tier, set.count(tier)});
    // A line break follows each group of perLine names. The first name gets wider padding than the
    // others.
    for (int place = 0; const SetText::Slot& slot : set.slots) {
        text += formatText(
            place == 0 ? "<font face='simhei.ttf' color='%s'>%s     </font>" : "<font face='simhei.ttf' color='%s'>%s   </font>",
            {slot.level >= greenFrom ? set.reached : set.missing, slot.name});
        if (++place == set.perLine) text += "<br/>";
    }
    // The effect of the tier is left out if the skill has no text for it, and is coloured by
    // whether the whole set reaches the tier.
    if (const Value gives = getSkill(Const::SKILL_TIANSHEN, tier)["desc2"])
        text += formatText("<br/><font face='simhei.ttf' color='%s'>%s</font>", {set.complete(tier) ? "#ae00ff" : "#AAAAAA", gives});
    return text;
}

void try2showSuitTips() {
    constexpr int kHighestTier = 10;
    const SetText set = wornSet();
    // A set whose lowest level is 0 is described as tier 1, so the tip has something to aim for.
    const int tier = std::clamp(set.lowest(), 1, kHighestTier);
    std::string text = SetText::kNoneApart;
    // In this block a name is green from level 1 on, so it tells which ornaments are worn at all.
    if (getRongYuSSSkillIdByLevel(tier)) text = describeTier(set, tier, 1);
    // The next tier is stricter: at tier 2 this block describes tier 3, and an ornament of level 2
    // that was green above is now shown as missing. Without a row for that tier the block is left
    // out.
    if (getRongYuSSSkillIdByLevel(tier + 1)) text += SetText::kNextApart + describeTier(set, tier + 1, tier + 1);
    SetText::showTip("荣誉神饰套装", text);
}

}  // namespace

OrnamentView::OrnamentView(Node root) : Node(root) {
    MyUtil::downAndLoadTexture(get("bg_0"), "imgbg/img_ry_ss_left.jpg", true);
    for (const char* icon : {"img_skill_1", "img_skill_2"}) get(icon).get<Image>("Image_3").load("skill/151001.jpg");
    for (int place = 0; place < kOrnaments; ++place)
        get(formatText("img_item_%d", {place})).get<Text>("text").set(LangConst["equipRYSSTitle"][place]);
    get("btn_suit_tips").onClick(try2showSuitTips);
    // The effects are created once. updateWearEquipsSS later shows or hides their nodes.
    initPlayerEffect();
}

// The effect of each ornament reaches from its slot to the figure.
void OrnamentView::initPlayerEffect() const {
    constexpr int kFigure = 470500;
    // The order matters: the first entry belongs to node_0, the second to node_1 and so on.
    constexpr struct {
        int id;
        Vec2 offset;
    } kEffects[kOrnaments] = {{470504, {119, -210}},  {470508, {152, -84}},   {470507, {139, 10}},   {470506, {110, 116}},
                              {470503, {-139, -206}}, {470505, {-185, -107}}, {470502, {-182, -16}}, {470501, {-157, 98}}};
    showModel(get("node_effect_player"), kFigure, "emblem:gold crown -", {.offset = {0, -40}});
    for (int place = 0; const auto& effect : kEffects)
        MyUtil::showBinEffect(effect.id, get(formatText("node_%d", {place++})), {.offset = effect.offset});
}

void OrnamentView::refresh() const {
    updateWearEquipsSS();
    updateSSSkillInfo();
}

void OrnamentView::updateWearEquipsSS() const {
    for (int place = 0; place < kOrnaments; ++place) {
        // The effect of a place is visible while an ornament lies in it.
        kRing.show(get(formatText("img_item_%d", {place})), place);
        get(formatText("node_%d", {place})).setVisible(bool(net().getItemInfo(kRing.container, place)));
    }
}

void OrnamentView::updateSSSkillInfo() const {
    const Value rows = getAllRongYuSSSkill();
    // The last digit of the reached row's skillId is used as the level, so an id ending in 3 gives
    // 3.
    const int skill_lv = wornSet().tiers(rows).reached["skillId"].i() % 10;
    const bool isAtTop = skill_lv >= static_cast<int>(rows.size());
    get("img_noactive_1").setVisible(skill_lv == 0);
    get("img_noactive_2").setVisible(isAtTop);
    showSkill("img_skill_1", "txt_tips_6", skill_lv);
    // At the top there is no next skill. Passing 0 makes showSkill hide the second icon and its
    // words; below the top, level 3 shows skill 4 here.
    showSkill("img_skill_2", "txt_tips_12", isAtTop ? 0 : skill_lv + 1);
}

// Level 0 stands for no skill and hides both icon and words.
void OrnamentView::showSkill(const char* icon, const char* words, int level) const {
    get(icon).setVisible(level > 0).onClick([level] {
        LayerManager::open("Panel_skill_tips", {{"isJpg", false}, {"skill_lv", level}, {"skill_id", Const::SKILL_TIANSHEN}});
    });
    const Value row = getRongYuSSSkillIdByLevel(level);
    get(words).setVisible(level > 0);
    get(words).get<UIRichText>("txt_skill").setString(row["name"]);
    get(words).get<UIRichText>("txt_desc").setString(row["desc"]);
}
