// What the scenes before the game share: one background, pages over it, short messages.
#pragma once
#include <string_view>

#include "engine/node.h"

namespace LoginScreen {

void addBackground(Node scene);                    // the channel's picture when it has one
Node addPage(Node scene, std::string_view layout); // as large as the screen, also after a resize
Node addWindow(Node scene, std::string_view layout);   // over the page, which takes no touches meanwhile; its cross closes it
void showTips(Node scene);                         // from now on: error texts of the server and the client, which the HUD shows later

}  // namespace LoginScreen
