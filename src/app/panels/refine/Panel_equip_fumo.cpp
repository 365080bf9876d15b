// Enchants the ten places of the demon-slayer set: a page of the forging window.
#include "app/ui/raising/consecration_page.h"
#include "app/ui/window.h"

// The class holds no logic of its own and only describes the page to ConsecrationPage: ten slots
// counted from place 19, the RefineState members through which levels are read and written, and
// two sets of 5 and 10 pieces.
class Panel_equip_fumo : public ConsecrationPage {
    // The %s leaves room for the figure, and the font tag colours just that and the plus sign.
    static inline const Set kHeavensEye{.pieces = 5, .name = "天眼", .skill = 142002, .effect = "命中<font color='#00A400'>+%s</font>"};
    static inline const Set kBlessing{
        .pieces = 10,
        .name = "神佑",
        .skill = 142102,
        .effect = "被玩家击杀有<font color='#00A400'>%s</font>概率抵抗诛神效果",
        .isShare = true,
    };

public:
    Panel_equip_fumo()
        : ConsecrationPage(
              {.layout = "UI_fumo_sys.csb", .slots = 10, .firstPlace = 19},
              {
                  .type = 2,
                  .word = "附魔",
                  .help = "fumosys_lv",
                  .mapArgs = {{"tab", 2}},
                  .active = &RefineState::mIsActiveFuMo,
                  .level = &RefineState::getEquipFumoLevel,
                  .setLevel = &RefineState::setEquipFuMoLevel,
                  .sets = {kHeavensEye, kBlessing},
              }) {}
};
PAGE(Panel_equip_fumo);
