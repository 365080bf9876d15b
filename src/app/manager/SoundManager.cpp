#include "app/manager/SoundManager.h"

namespace SoundManager {

void playEffect(const std::string&) {}
void playPanelOpenSound(const std::string&) {}
void playPanelCloseSound(const std::string&) {}
void playClickSound() {}

}  // namespace SoundManager
