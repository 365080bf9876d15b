#include "app/manager/SoundManager.h"

namespace SoundManager {

void playPanelOpenSound(const std::string&) {}
void playPanelCloseSound(const std::string&) {}
void playClickSound() {}

}  // namespace SoundManager
