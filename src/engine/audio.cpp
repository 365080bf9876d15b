/*
 * Plays effects on the channels of SDL_mixer and one piece of music beside them, and keeps a table
 * from the handles it gives out to what sounds under them. A play call finds the file, opens the
 * device if that was not tried yet, starts the sound and enters it in the table. Calls that take a
 * handle first drop the ended entries and then look it up, so an old handle simply finds nothing.
 * Without a device the same table is kept, and the clock decides when a sound is over. All of this
 * shares one mixer object that has no lock.
 */
#include "engine/audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <map>
#include <optional>

#include "core/clock.h"
#include "core/report.h"
#include "engine/files.h"
#include "engine/made_sounds.h"

namespace {

constexpr int kChannels = 32, kMusic = -1;         // the music has a channel of its own
constexpr size_t kLoaded = 64, kRemembered = 100;
constexpr double kSilentMs = 1000;

struct Playing {
    int channel;
    bool loop;
    double volume;
    // Read only while there is no device; otherwise the mixer itself knows when a sound is over.
    double silentEnd;
    bool paused = false;
};

// "none" means that opening was tried and gave no usable device, which holds until close().
enum class Device { closed, none, open };

struct Mixer {
    Device device = Device::closed;
    std::map<Audio::Sound, Playing> sounds;
    Audio::Sound last = 0;
    std::map<std::string, Mix_Chunk*> chunks;
    std::map<std::string, std::vector<int16_t>> made;          // the samples of chunks that have no file
    Mix_Music* music = nullptr;
    bool muted = false;
    std::vector<Audio::Started> started;
};
Mixer mixer;

bool heard() { return mixer.device == Device::open; }

// The state becomes "none" before the attempt, so a failure is reported once and not tried again
// with each sound.
void openDevice() {
    if (mixer.device != Device::closed) return;
    const char* driver = SDL_getenv("SDL_AUDIODRIVER");
    mixer.device = Device::none;
    if (driver && std::string_view(driver) == "dummy") return;
    if (Mix_OpenAudio(MadeSounds::kRate, AUDIO_S16SYS, 2, 2048)) return reportError(std::string("no sound: ") + SDL_GetError());
    Mix_AllocateChannels(kChannels);
    mixer.device = Device::open;
}

// A paused channel still counts as playing for SDL_mixer, so a paused sound keeps its entry.
// Without a device a looping sound never ends by itself.
bool hasEnded(const Playing& sound) {
    if (!heard()) return !sound.loop && !sound.paused && Clock::now() >= sound.silentEnd;
    return !(sound.channel == kMusic ? Mix_PlayingMusic() : Mix_Playing(sound.channel));
}

void forgetEnded() {
    std::erase_if(mixer.sounds, [](const auto& entry) { return hasEnded(entry.second); });
}

Playing* find(Audio::Sound sound) {
    forgetEnded();
    auto found = mixer.sounds.find(sound);
    return found == mixer.sounds.end() ? nullptr : &found->second;
}

// Music needs its own branch: Mix_Volume() takes -1, the value of kMusic, as an order to all
// channels.
void applyVolume(int channel, double factor) {
    if (!heard()) return;
    int volume = mixer.muted ? 0 : static_cast<int>(std::clamp(factor, 0.0, 1.0) * MIX_MAX_VOLUME);
    if (channel == kMusic) Mix_VolumeMusic(volume);
    else Mix_Volume(channel, volume);
}

// A chunk must not be freed while a channel plays it, since that would cut the sound off.
// Mix_GetChunk() may still name the chunk a channel played last, so Mix_Playing() is asked as
// well.
void freeUnusedChunks() {
    std::erase_if(mixer.chunks, [](const auto& entry) {
        for (int i = 0; i < kChannels; ++i)
            if (Mix_Playing(i) && Mix_GetChunk(i) == entry.second) return false;
        Mix_FreeChunk(entry.second);
        return true;
    });
}

// In the form that openDevice() asks for.
Mix_Chunk* loadMade(const std::string& file) {
    // The chunk only points at these samples and does not copy them. They stay in mixer.made, even
    // after stopAll(), so that no chunk outlives its samples.
    std::vector<int16_t>& samples = mixer.made[file];
    if (samples.empty()) samples = MadeSounds::make(file);
    return Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(samples.data()), static_cast<Uint32>(samples.size() * sizeof(int16_t)));
}

Mix_Chunk* load(const std::string& path) {
    auto known = mixer.chunks.find(path);
    if (known != mixer.chunks.end()) return known->second;
    // At most 32 channels can hold a chunk each, so of 64 loaded ones at least 32 go here.
    if (mixer.chunks.size() >= kLoaded) freeUnusedChunks();
    Mix_Chunk* chunk = MadeSounds::has(path) ? loadMade(path) : Mix_LoadWAV(path.c_str());
    if (!chunk) reportError("cannot play " + path + ": " + Mix_GetError());
    // A failed load is stored as null too; the file is not tried and reported again until the
    // entry is dropped.
    return mixer.chunks[path] = chunk;
}

void stopMusic() {
    if (mixer.music) Mix_FreeMusic(mixer.music);
    mixer.music = nullptr;
    std::erase_if(mixer.sounds, [](const auto& entry) { return entry.second.channel == kMusic; });
}

bool startMusic(const std::string& path, double volume) {
    mixer.music = Mix_LoadMUS(path.c_str());
    // Set before playing, so that the first moment is not heard at the volume of the music before.
    applyVolume(kMusic, volume);
    if (mixer.music && Mix_PlayMusic(mixer.music, -1) == 0) return true;
    reportError("cannot play " + path + ": " + Mix_GetError());
    return false;
}

// The channel, nothing when the file cannot be played or all channels sound already.
std::optional<int> startEffect(const std::string& path, bool loop, double volume) {
    Mix_Chunk* chunk = load(path);
    int channel = chunk ? Mix_GroupAvailable(-1) : -1;
    if (channel < 0) return {};
    applyVolume(channel, volume);
    if (Mix_PlayChannel(channel, chunk, loop ? -1 : 0) < 0) return {};
    return channel;
}

Audio::Sound add(int channel, bool loop, double volume) {
    // An older entry with this channel has ended, but would seem to play again now that the
    // channel is busy. If handle 5 ended on channel 2 and handle 9 starts there, 5 has to go, or
    // stopping 5 would silence 9.
    std::erase_if(mixer.sounds, [&](const auto& entry) { return entry.second.channel == channel || hasEnded(entry.second); });
    mixer.sounds[++mixer.last] = {channel, loop, volume, Clock::now() + kSilentMs};
    return mixer.last;
}

void remember(std::string_view file, bool loop, double volume) {
    if (mixer.started.size() == kRemembered) mixer.started.erase(mixer.started.begin());
    mixer.started.push_back({std::string(file), loop, volume});
}

}  // namespace

namespace Audio {

bool exists(std::string_view file) { return Files::exists(file) || MadeSounds::has(file); }

Sound play(std::string_view file, bool loop, double volume) {
    std::string path = Files::resolve(file);
    if (path.empty() && MadeSounds::has(file)) path = file;
    if (path.empty()) return 0;
    openDevice();
    if (heard()) {
        auto channel = startEffect(path, loop, volume);
        return channel ? add(*channel, loop, volume) : 0;
    }
    remember(file, loop, volume);
    // With no real channels, the last handle serves as a channel number that no other entry has: 0
    // for the first sound, 1 for the second. add() therefore throws out no sound that still lasts.
    return add(static_cast<int>(mixer.last), loop, volume);
}

Sound playMusic(std::string_view file, double volume) {
    std::string path = Files::resolve(file);
    if (path.empty()) return 0;
    openDevice();
    // A missing file has returned by now and leaves the old music on; a file that cannot be played
    // still ends it.
    stopMusic();
    if (heard() && !startMusic(path, volume)) return 0;
    if (!heard()) remember(file, true, volume);
    return add(kMusic, true, volume);
}

void stop(Sound sound) {
    Playing* playing = find(sound);
    if (!playing) return;
    // stopMusic() erases the entry itself, so "playing" must not be used after it.
    if (playing->channel == kMusic) return stopMusic();
    if (heard()) Mix_HaltChannel(playing->channel);
    mixer.sounds.erase(sound);
}

void pause(Sound sound) {
    Playing* playing = find(sound);
    if (!playing) return;
    playing->paused = true;
    if (!heard()) return;
    if (playing->channel == kMusic) Mix_PauseMusic();
    else Mix_Pause(playing->channel);
}

void resume(Sound sound) {
    Playing* playing = find(sound);
    if (!playing) return;
    playing->paused = false;
    if (!heard()) return;
    if (playing->channel == kMusic) Mix_ResumeMusic();
    else Mix_Resume(playing->channel);
}

void setVolume(Sound sound, double volume) {
    Playing* playing = find(sound);
    if (!playing) return;
    playing->volume = volume;
    applyVolume(playing->channel, volume);
}

double volume(Sound sound) {
    Playing* playing = find(sound);
    return playing && !mixer.muted ? playing->volume : 0;
}

State state(Sound sound) {
    Playing* playing = find(sound);
    if (!playing) return State::ended;
    return playing->paused ? State::paused : State::playing;
}

void mute(bool muted) {
    // The entries keep the volumes they were given, and applyVolume() turns them into 0 while this
    // is set. Sounds started in the meantime are silent too and come back with the others.
    mixer.muted = muted;
    for (const auto& [sound, playing] : mixer.sounds) applyVolume(playing.channel, playing.volume);
}

void stopAll() {
    stopMusic();
    for (const auto& [path, chunk] : mixer.chunks) Mix_FreeChunk(chunk);   // ends its sounds too
    mixer.chunks.clear();
    mixer.sounds.clear();
}

void close() {
    // Chunks and music have to be freed while the mixer is still open.
    stopAll();
    if (heard()) {
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    // The next sound opens the device anew.
    mixer.device = Device::closed;
}

std::vector<Started>& started() { return mixer.started; }

}  // namespace Audio
