// Sounds by what they are for.
#pragma once
#include <string>

namespace SoundManager {

void playEffect(const std::string& sound);         // a name of SoundConst
void playPanelOpenSound(const std::string& panel);
void playPanelCloseSound(const std::string& panel);
void playClickSound();

}  // namespace SoundManager
