// The eight honour ornaments, and the god-form skill whose level the weakest of them decides.
#pragma once
#include "engine/node.h"

class OrnamentView : public Node {
public:
    OrnamentView() = default;
    explicit OrnamentView(Node root);

    void refresh() const;

private:
    void initPlayerEffect() const;
    void updateWearEquipsSS() const;
    void updateSSSkillInfo() const;
    void showSkill(const char* icon, const char* words, int level) const;
};
