/*
 * Shows a skill as a square of stacked children and keeps the SkillShow it was drawn from in a
 * SkillPart on the node. create() lays down the frame and the icon, then setData() stores the
 * values, loads the picture, renews the mark and ends in setLevel(). The children are found again
 * by their names "_box", "_icon", "_mark" and "_level", so these must stay the same throughout.
 */
#include "app/ui/widgets/Com_skill.h"

#include <cmath>

#include "app/manager/layers/LayerManager.h"
#include "engine/textures.h"

namespace {

struct SkillPart {
    SkillShow show;
    std::string box;
    bool tips = false;
    void cloneTo(Node clone) const {
        // The copy starts with tips off, and regisTouchTips() turns them on while binding the tap
        // to the clone, so that it reads the clone's data and not the original's.
        clone.attach<SkillPart>(*this).tips = false;
        if (tips) Com_skill(clone.id()).regisTouchTips();
    }
};

SkillPart& partOf(const Com_skill& skill) {
    // A node without a part gets an empty one on first use, so data() and setLevel() also work
    // before setData().
    SkillPart* part = skill.part<SkillPart>();
    return part ? *part : skill.attach<SkillPart>();
}

// 131006 of 131006 and of 131006003
int64_t prefixOf(const Value& skillId) { return skillId.i64() > 999999 ? skillId.i64() / 1000 : skillId.i64(); }

}  // namespace

Com_skill Com_skill::create(const SkillShow& show) {
    Node node = Node::create();
    node.setSize({kSide, kSide}).setAnchor({0.5f, 0.5f}).setKind(kKind);
    Com_skill skill(node.id());
    skill.add(Image::create("cell").setSize({kSide, kSide}).setPosition(kSide / 2, kSide / 2), 0, "_box");
    skill.add(Image::create().setSize({kSide, kSide}).setPosition(kSide / 2, kSide / 2), 1, "_icon");
    return skill.setData(show);
}

const Com_skill& Com_skill::setData(const SkillShow& show) const {
    if (!*this) return *this;
    partOf(*this).show = show;
    // An icon given outright wins over the skill id. Without one, 131006003 leads to
    // "skill/131006.png"; with neither, the path stays empty.
    std::string picture;
    if (show.icon) picture = show.icon.str();
    else if (show.skillId) picture = "skill/" + std::to_string(prefixOf(show.skillId)) + (show.isJpg ? ".jpg" : ".png");
    Image icon = getWidght();
    icon.load(picture);
    // Only a picture that was asked for and failed to load hides the frame; an empty slot keeps it
    // unless hideBox is set.
    setBoxHide(show.hideBox || (!picture.empty() && !icon.loaded()));      // a stand-in brings its own frame
    std::string mark = show.smallicon && show.smallicon.num() > 0 ? getTypeIcon(show.smallicon) : "";
    // Removed before the check, so a skill without a mark does not keep that of the one shown
    // before.
    removeChild("_mark");
    if (Textures::exists(mark)) add(Image::create(mark).setPosition(width() * 0.2f, height() * 0.8f), 2, "_mark");
    return setLevel(show.level);
}

const Com_skill& Com_skill::show2(const Value& skillId, const Value& smallicon, bool isJpg, bool, const Value& level,
                                  const Value& icon) const {
    // The unnamed bool has no effect, and hideBox stays at its default.
    return setData({.skillId = skillId, .smallicon = smallicon, .isJpg = isJpg, .level = level, .icon = icon});
}

const SkillShow& Com_skill::data() const { return partOf(*this).show; }

const Com_skill& Com_skill::setLevel(const Value& level) const {
    // Stored as well as drawn, because the tips read the level from here.
    partOf(*this).show.level = level;
    removeChild("_level");
    if (!level || level == "") return *this;
    // The letters grow with the node: a width of 200 gives a size of 47.
    Text text = Text::create(level.str(), std::round(width() * 0.235f)).setOutline({8, 10, 16, 235}, 1);
    add(text.setAnchor({1, 0}).setPosition(width() * 0.93f, height() * 0.03f), 2, "_level");
    return *this;
}

const Com_skill& Com_skill::setBoxHide(bool hide) const {
    child("_box").setVisible(!hide);
    return *this;
}
const Com_skill& Com_skill::setBoxTexture(std::string_view picture) const {
    // Shows the frame even if it was hidden; the next setData() decides on that anew.
    Image(child("_box").id()).load(picture).setVisible(true);
    return *this;
}
const Com_skill& Com_skill::setSide(float points) const {
    setScale(points / kSide);
    return *this;
}
Image Com_skill::getWidght() const { return Image(child("_icon").id()); }

const Com_skill& Com_skill::regisTouchTips() const {
    // Remembered so that cloneTo() knows to register the tap on a copy too.
    partOf(*this).tips = true;
    onClick([skill = *this] {
        // Read at the tap, so one registration serves whatever skill is set later.
        const SkillShow& show = skill.data();
        if (!show.skillId) return;
        constexpr int64_t kLastPrefix = 999'999, kLevels = 1000;       // a longer id ends in the level
        Value level = show.level;
        // A level set by hand goes first. Otherwise 131006003 gives 3, while 131006 is too short
        // to hold one and the level stays empty.
        if (!level && show.skillId.i64() > kLastPrefix) level = show.skillId.i64() % kLevels;
        LayerManager::open("Panel_skill_tips",
                           {{"skill_id", prefixOf(show.skillId)}, {"skill_lv", level}, {"smallicon", show.smallicon}, {"isJpg", show.isJpg}});
    });
    return *this;
}

std::string Com_skill::getTypeIcon(const Value& smallicon) { return "skill_type_" + smallicon.str() + ".png"; }
