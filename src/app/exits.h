// The ways out of the game world.
#pragma once

namespace game {

// Ways out of the game. Each clears it away and enters a scene of the login.
void ExitToRelogin();
void ExitToReSelect();                             // to the choice of characters
void ExitToAutoSelectRole();                       // the same character again, without a tap
void ExitToLogout(bool bySdk = false);             // true: the SDK has logged out already
void ExitToUpdate();
void cleanGame();                                  // what all of them begin with
void dircetRelogin(double secondsAway);            // stays in the game: connects again after a loss in the background

}  // namespace game
