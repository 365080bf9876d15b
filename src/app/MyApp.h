// The application: which scene runs, and what the host tells of keys, the window and the background.
#pragma once
#include <string>
#include <string_view>

#include "app/scenes/scene.h"

inline bool G_need_downLoad = false;               // pictures that the package leaves out are fetched while playing
inline std::string G_downLoadUrl;                  // from here
inline std::string G_downSaveUrl;                  // into this folder

namespace GAMEAPP {

void run();                                        // to the first scene; on a phone the channel's SDK leads there

// The scene takes the place of the running one before the next frame, so the caller can still set it up.
Scene& enterScene(std::string_view name);
Scene& enterLogin();                               // the one where this platform chooses a server
std::string nextScene();                           // that was entered and does not show yet, or ""; tests ask it
void forgetNextScene();                            // the one that was entered last and does not show yet never will
const std::string& runningScene();                 // "" until the first one shows

void endProcess();
bool ended();

}  // namespace GAMEAPP

void applicationDidEnterBackground();
void applicationWillEnterForeground();
std::string G_TRACKBACK(const std::string& message);   // every reported error comes here; answers the message with where it happened
