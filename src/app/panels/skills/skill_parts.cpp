/*
 * Builds the skill icons, frames and requirement texts shared by the skill windows; showIcon fills
 * the icon that iconIn finds or makes.
 */
#include "app/panels/skills/skill_parts.h"

#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/net/state/skill_list.h"
#include "engine/textures.h"

namespace Skills {

Com_skill iconIn(Node place) {
    // The icon is found again by its child name, so repeated redraws reuse one icon instead of
    // stacking new ones.
    if (Node made = place.child("_skill")) return made.as<Com_skill>();
    Com_skill icon = Com_skill::create();
    icon.setSide(place.width()).setPosition(place.width() / 2, place.height() / 2);
    place.add(icon, 0, "_skill");
    return icon;
}

Com_skill showIcon(Node place, const Value& row) {
    Com_skill icon = iconIn(place);
    icon.setVisible(bool(row));
    // A row at level 0 is shown without a level number.
    return icon.showByLvAndType(row["id"], row["lv"].i() > 0 ? row["lv"] : Value(), row["smallicon"]).regisTouchTips();
}

Node floatingIcon(const Value& row) { return Com_skill::create({.skillId = row["id"], .smallicon = row["smallicon"]}); }

void loadFrame(Image image, std::string_view art, std::string_view surface) { image.load(Textures::exists(art) ? art : surface); }

std::string howToRaise(const Value& prefix) {
    Value own = LangConst["desc_skill_" + prefix.str()];
    return own ? own.str() : LangConst("desc_skill_common");
}

std::string gearText(const Value& row, bool isLearnt, GearColor color) {
    auto link = [color](const Value& id) {
        const char* tint = "";
        // With GearColor::Quality the tint stays empty; otherwise it tells whether the piece, or a
        // better one, is worn.
        if (color != GearColor::Quality) tint = SkillList::wearsAtLeast(id) ? kMet : kUnmet;
        return ItemConst::getItemRichName(id, ItemConst::ownJob, true, tint);
    };
    Value gear = SkillList::gearNeed(row);
    if (gear.empty()) return "";
    // The second piece is optional: with two the links are joined by "和", with one it stands
    // alone.
    std::string pieces = gear[2] ? formatText("%s和%s", {link(gear[1]), link(gear[2])}) : link(gear[1]);
    return formatText(isLearnt ? "升级需要穿戴：%s" : "学习需要穿戴：%s", {pieces});
}

}  // namespace Skills
