// The sounds of the interface, as files under "sound/".
#pragma once
#include <string_view>

namespace SoundConst {

inline constexpr char click[] = "ui/click.mp3", DEATH_SE_1[] = "ui/man_death.mp3", DEATH_SE_0[] = "ui/feman_death.mp3", Run[] = "ui/run.mp3",
    Skill[] = "ui/skill.mp3", UPDATE_SE[] = "ui/lvup.mp3", Transfer[] = "ui/transmit.mp3", ACCEPT_TASK_SE[] = "ui/jierenwu.mp3",
    COMPLETE_TASK_SE[] = "ui/jiaorenwu.mp3", Collect[] = "ui/caiji.mp3", DIALOG_SHOW_SE[] = "ui/openUI.mp3",
    DIALOG_HIDE_SE[] = "ui/closeUI.mp3", BAG_SHOW_SE[] = "ui/OpenBag.mp3", SKILL_SHOW_SE[] = "ui/OpenSkillUi.mp3";

// In place of what a caller asks for: seconds in which the sound does not play again, and its volume from 0 to 1.
struct Resource { double cd, vol; };
inline const Resource* SOUND_RESOURCE(std::string_view sound) {
    static constexpr struct { std::string_view sound; Resource resource; } rows[]{{Run, {0.3, 1}}, {UPDATE_SE, {0.5, 1}}};
    for (const auto& row : rows) if (row.sound == sound) return &row.resource;
    return nullptr;
}

}  // namespace SoundConst
