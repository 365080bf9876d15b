// Consecrates the twelve places of the worn equipment: a page of the forging window.
#include "app/ui/raising/consecration_page.h"
#include "app/ui/window.h"

// Holds settings only: a layout with twelve slots, the wording, the RefineState members that read
// and write a place's level, and two set effects, at six and at twelve pieces. They all go to the
// constructor of ConsecrationPage, which is where the behaviour of the page comes from.
class Panel_kaiguang : public ConsecrationPage {
    static inline const Set kShelter{
        .pieces = 6, .name = "庇护", .skill = 142001, .effect = "PK减伤<font color='#00A400'>+%s</font>", .isShare = true};
    // Like the other effect, this text keeps one %s for the value, inside the colour tag.
    static inline const Set kGodSlayer{
        .pieces = 12,
        .name = "诛神",
        .skill = 142101,
        .effect = "击杀玩家有<font color='#00A400'>%s</font>概率额外爆出对方一件装备",
        .isShare = true,
    };

public:
    Panel_kaiguang()
        : ConsecrationPage(
              {.layout = "uilayout/UI_kaiguang_sys.csb", .slots = 12, .buttonStaysAtTop = true},
              {
                  .type = 1,
                  .word = "开光",
                  .help = "kaiguangsys_lv",
                  .mapArgs = {},
                  .active = &RefineState::mIsActiveKG,
                  .level = &RefineState::getEquipKaiGuangLevel,
                  .setLevel = &RefineState::setEquipKaiGuangLevel,
                  .sets = {kShelter, kGodSlayer},
              }) {}
};
PAGE(Panel_kaiguang);
