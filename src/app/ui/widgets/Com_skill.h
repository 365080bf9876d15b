// A skill's icon with its level; a tap can open the skill's tip. Skills are named by their prefix, or with the level in
// three more digits.
#pragma once
#include <string>

#include "core/value.h"
#include "engine/widgets.h"

struct SkillShow {                                 // in this order
    Value skillId = {};
    Value smallicon = {};                          // the tier of its level: a mark in the corner
    bool isJpg = false;                            // the large form of the picture
    bool hideBox = false;
    Value level = {};                              // written on it
    Value icon = {};                               // a picture in place of the skill's own
};

class Com_skill : public Node {
public:
    WIDGET(Com_skill, Node)
    static constexpr float kSide = 79;
    static Com_skill create(const SkillShow& show = {});

    const Com_skill& setData(const SkillShow& show) const;
    const Com_skill& show2(const Value& skillId, const Value& smallicon = {}, bool isJpg = false, bool = false, const Value& level = {},
                           const Value& icon = {}) const;
    const Com_skill& showByLvAndType(const Value& skillId, const Value& level, const Value& smallicon) const {
        return show2(skillId, smallicon, false, false, level);
    }
    const Com_skill& showFake(const Value& icon) const { return setData({.icon = icon}); }
    const SkillShow& data() const;

    const Com_skill& setLevel(const Value& level) const;
    const Com_skill& setGary(bool gray) const {
        setGray(gray);
        return *this;
    }
    const Com_skill& setBoxHide(bool hide = true) const;
    const Com_skill& setBoxTexture(std::string_view picture) const;
    const Com_skill& setIconScaleXY(float x, float y) const {
        getWidght().setScale({x, y});
        return *this;
    }
    const Com_skill& setIconPosition(float x, float y) const {
        getWidght().setPosition(x, y);
        return *this;
    }
    const Com_skill& setIconSize(float w, float h) const {
        getWidght().setSize({w, h});
        return *this;
    }
    const Com_skill& setSide(float points) const;  // smaller or larger, with all that is on it
    Image getWidght() const;                       // the picture

    const Com_skill& regisTouchTips() const;
    static std::string getTypeIcon(const Value& smallicon);
};
