// Sounds by what they are for.
#pragma once
#include <string>

namespace SoundManager {

void playPanelOpenSound(const std::string& panel);
void playPanelCloseSound(const std::string& panel);
void playClickSound();

}  // namespace SoundManager
