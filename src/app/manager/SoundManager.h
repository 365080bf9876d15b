// Every sound of the client: taps, windows, what happens in the game, skills, and one looping track for each map. What the
// player switched off, and a client in the background, start nothing.
//
// Sounds are named as in SoundConst: files under "sound/". A sound that does not exist is silent.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"
#include "engine/audio.h"

namespace SoundManager {

void init();                                       // silence, full volumes, no cooldowns
void dispose();

bool isMusicOn();
bool isEffectOn();

// For "cooldown" seconds the sound does not start again. The sound's row in SOUND_RESOURCE takes the place of both numbers.
void playEffect(const std::string& sound, bool loop = false, double volume = 1, double cooldown = 0);
inline void play(const Value& sound, bool loop = false) { playEffect(sound.str(), loop); }
void playClickSound();
void playSkillSound(const std::string& sound, bool loop = false);              // below "sound/skill/"

// One at a time; false when it still sounds.
bool playPanelOpenSound(const std::string& panel);
bool playPanelCloseSound(const std::string& panel);
bool playPanelSound(const std::string& sound, double volume = 1, double cooldown = 60);

bool isSoundPlaying(Audio::Sound sound);
void stopAllEffects();
void resumeAllEffects();
void stopAll();

void playBackgroundMusic(const std::string& file);                             // in place of the track before
void playMapBgMusic(const Value& mapId);           // a map without music leaves the track as it is
void resumeBackgroundMusic();                      // that of the current map, from its start
void stopBackgroundMusic();

// Factors from 0 to 1, also for what sounds now.
void setSoundVolume(double volume);
void setMusicVolume(double volume);

void applySetting(std::string_view key, const Value& value, bool loading);     // a saved setting was loaded or changed

}  // namespace SoundManager
