// Which edition runs, on which channel.
#pragma once
#include <string>
#include <string_view>

namespace game {

// Editions and channels
bool isWindow();                                   // neither Android nor iOS
bool isEqualPid(std::string_view channelId);
bool isKZGame();                                   // the game hall's edition
bool isZekGame();
bool isGameBT();
bool isTW();                                       // traditional Chinese
bool isOBRT();                                     // the ad-buy channels
bool isOBRTTest();                                 // their review package
bool checkCanChangeAccount();
bool isVantor();
bool isTempForbidden();                            // a store's review: hides features, uses review resources
bool isForbiddenRecharge();
std::string getLoadingPath(int type = 1);          // "" when the channel has no pictures of its own

}  // namespace game
