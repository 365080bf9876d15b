// Sound effects and music. Without a sound device everything works silently. Where an effect's file is missing, a sound is made
// for it ("res/sounds.txt").
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Audio {

using Sound = int64_t;                             // 0 is none; never used again
enum class State { ended, playing, paused };

bool exists(std::string_view file);                // an effect: as a file, or made

// 0 when there is no such file. Volumes go from 0 to 1.
Sound play(std::string_view file, bool loop = false, double volume = 1);
Sound playMusic(std::string_view file, double volume = 1);   // looping, in place of the music before

void stop(Sound sound);
void pause(Sound sound);
void resume(Sound sound);
void setVolume(Sound sound, double volume);
double volume(Sound sound);                        // as heard: 0 while muted or ended
State state(Sound sound);

void mute(bool muted);                             // over all volumes, which come back with false
void stopAll();                                    // and forgets what was loaded
void close();                                      // before the program ends

// What was started lately, kept only while there is no sound device ("dummy" counts as none). A sound then
// lasts one second of the clock.
struct Started { std::string file; bool loop; double volume; };
std::vector<Started>& started();

}  // namespace Audio
