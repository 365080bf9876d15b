/*
 * Starts and stops effects and music through Audio, and keeps the handles needed to change them
 * later. Everything hangs on state, which exists between init and dispose; without it nothing is
 * started. Named effects pass through playEffect, which checks the switches, the sound's row and
 * its cooldown before start plays the file; skill sounds skip the row and the cooldown. Entering a
 * map starts its track, and applySetting carries changed settings to what is playing.
 */
#include "app/manager/SoundManager.h"

#include <memory>
#include <unordered_map>

#include "app/const/GlobalDef.h"
#include "app/const/SoundConst.h"
#include "app/manager/config/maps.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/session.h"
#include "engine/files.h"

namespace SoundManager {

namespace {

struct State {
    Audio::Sound bgMusic = 0;
    std::unordered_map<std::string, Audio::Sound> effects;     // the last one started under each name
    std::unordered_map<std::string, double> soundGaps;         // ms: not again before
    double soundVolume = 1, musicVolume = 1;
    EventProxy events;
};
std::unique_ptr<State> state;

void start(const std::string& sound, const std::string& file, bool loop, double volume) {
    // A missing file leaves the earlier handle under this name.
    if (Audio::exists(file)) state->effects[sound] = Audio::play(file, loop, volume);
}

bool stillPlaying(const std::string& sound) {
    auto last = state->effects.find(sound);
    return last != state->effects.end() && isSoundPlaying(last->second);
}

bool playOnce(const std::string& sound, double volume, double cooldown) {
    if (!state || stillPlaying(sound)) return false;
    playEffect(sound, false, volume, cooldown);
    // True says that the sound was not playing. The switches or the cooldown may still have kept
    // playEffect from starting it.
    return true;
}

const char* openSoundOf(std::string_view panel) {
    if (panel == "Panel_bag") return SoundConst::BAG_SHOW_SE;
    if (panel == "Panel_skill_upgrade" || panel == "Panel_skill_baseExt") return SoundConst::SKILL_SHOW_SE;
    if (panel == "Panel_caijiprogress") return SoundConst::Collect;
    return SoundConst::DIALOG_SHOW_SE;
}

}  // namespace

void init() {
    // Ends the sounds and listeners of an earlier init, so that entering a map is not handled
    // twice.
    dispose();
    state = std::make_unique<State>();
    state->events.addEventListener(EVENT_MAP_ENTER, [](const Value&) { playMapBgMusic(net().mCurMapId); });
}

void dispose() {
    if (!state) return;
    stopAll();
    state->events.removeAllEventListeners();
    state.reset();
}

bool isMusicOn() { return state && game::isInGame && G_IsOpenMusic != 0; }
// Effects also need a volume setting above 0; music goes by its switch alone.
bool isEffectOn() { return state && game::isInGame && G_IsOpenSound != 0 && G_soundValue > 0; }

// Effects --------------------------------------------------------------------------------------------------------

void playEffect(const std::string& sound, bool loop, double volume, double cooldown) {
    if (!isEffectOn()) return;
    if (const SoundConst::Resource* row = SoundConst::SOUND_RESOURCE(sound)) {
        volume = row->vol;
        // A row without a cooldown leaves the caller's in force, while its volume always replaces
        // the caller's.
        if (row->cd > 0) cooldown = row->cd;
    }
    if (cooldown > 0) {
        double now = game::getTime();
        auto [gap, isNew] = state->soundGaps.try_emplace(sound, 0);
        // A name seen for the first time is let through. With 60 s at 5000 ms the next start is
        // possible from 65000 ms on; a refused call does not push that back.
        if (!isNew && now < gap->second) return;
        gap->second = now + cooldown * 1000;
    }
    // A row's 0.5 at a setting of 0.8 plays at 0.4.
    start(sound, "sound/" + sound, loop, volume * state->soundVolume);
}

void playClickSound() { playEffect(SoundConst::click); }

void playSkillSound(const std::string& sound, bool loop) {
    if (isEffectOn()) start(sound, "sound/skill/" + sound, loop, state->soundVolume);
}

bool playPanelOpenSound(const std::string& panel) { return playOnce(openSoundOf(panel), 1, 0); }
bool playPanelCloseSound(const std::string&) { return playOnce(SoundConst::DIALOG_HIDE_SE, 1, 0); }
bool playPanelSound(const std::string& sound, double volume, double cooldown) {
    return !sound.empty() && playOnce(sound, volume, cooldown);
}

bool isSoundPlaying(Audio::Sound sound) { return sound && Audio::state(sound) == Audio::State::playing; }

void stopAllEffects() {
    if (!state) return;
    for (const auto& [name, sound] : state->effects) Audio::stop(sound);
    state->effects.clear();
}

void resumeAllEffects() {
    if (isEffectOn())
        for (const auto& [name, sound] : state->effects) Audio::resume(sound);
}

void stopAll() {
    Audio::stopAll();
    if (!state) return;
    state->effects.clear();
    state->bgMusic = 0;
}

// Music ----------------------------------------------------------------------------------------------------------

void playBackgroundMusic(const std::string& file) {
    // Checked before the stop: with music off or the file missing, a running track is not cut
    // here.
    if (!isMusicOn() || !Files::exists(file)) return;
    stopBackgroundMusic();
    state->bgMusic = Audio::playMusic(file, state->musicVolume);
}

void playMapBgMusic(const Value& mapId) {
    Value map = GameConfigManager::getMapInfo(mapId);
    // bgMusic goes first; bgsound stands in where it is not set.
    Value file = map["bgMusic"] ? map["bgMusic"] : map["bgsound"];
    if (file) playBackgroundMusic("sound/map/" + file.str());
}

void resumeBackgroundMusic() { playMapBgMusic(net().mCurMapId); }

void stopBackgroundMusic() {
    // The handle is cleared in the same step, so that a later volume change does not address a
    // stopped track.
    if (state) Audio::stop(std::exchange(state->bgMusic, 0));
}

// Settings -------------------------------------------------------------------------------------------------------

void setSoundVolume(double volume) {
    if (!state) return;
    state->soundVolume = volume;
    for (const auto& [name, sound] : state->effects) Audio::setVolume(sound, volume);
}

void setMusicVolume(double volume) {
    if (!state) return;
    state->musicVolume = volume;
    Audio::setVolume(state->bgMusic, volume);
}

// Volumes come in percent: 80 becomes 0.8. For the switches, G_IsOpenMusic and G_IsOpenSound must
// hold the new value before the call, since resuming asks isMusicOn or isEffectOn.
void applySetting(std::string_view key, const Value& value, bool loading) {
    if (key == "musicValue") setMusicVolume(value.num() / 100);
    else if (key == "soundValue") setSoundVolume(value.num() / 100);
    else if (loading) return;                      // the switches themselves say what starts from now on
    else if (key == "IsOpenMusic") value == 0 ? stopBackgroundMusic() : resumeBackgroundMusic();
    else if (key == "IsOpenSound") value == 0 ? stopAllEffects() : resumeAllEffects();
}

}  // namespace SoundManager
