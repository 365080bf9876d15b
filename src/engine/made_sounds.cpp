/*
 * Turns rows of numbers in a text file into 16-bit stereo samples. The first call of either public
 * function reads the file into a map from sound name to voices, and later calls share that map. To
 * make a sound, its voices are added into one buffer of doubles, which is then clamped and written
 * out twice per sample, for left and right.
 */
#include "engine/made_sounds.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <sstream>
#include <string>

#include "engine/files.h"

namespace {

// One tone or noise. Its pitch glides from the first number to the second, and it fades like something that was struck.
struct Voice {
    std::string wave;                              // sine, bell or noise
    double from, to;                               // Hz
    double start, length;                          // ms
    double loud;                                   // 0 to 1
};

using Voices = std::vector<Voice>;

const std::map<std::string, Voices, std::less<>>& sounds() {
    // Read once, so later edits of the file have no effect while the program runs. Without the
    // file the map stays empty and no sound is found.
    static const auto all = [] {
        std::map<std::string, Voices, std::less<>> read;
        std::istringstream text(Files::read("res/sounds.txt").value_or(""));
        std::string name;
        for (std::string row; std::getline(text, row);) {
            std::istringstream words(row);
            Voice voice;
            if (row.starts_with('#')) continue;
            // The whole row is the key. A name enters the map with its first readable voice, so
            // one without voices counts as absent.
            if (row.starts_with("sound/")) name = row;
            else if (words >> voice.wave >> voice.from >> voice.to >> voice.start >> voice.length >> voice.loud)
                read[name].push_back(voice);
        }
        return read;
    }();
    return all;
}

constexpr double kAttackMs = 4;
constexpr double kTurn = 2 * std::numbers::pi;

void mix(std::vector<double>& samples, const Voice& voice) {
    const auto first = static_cast<size_t>(voice.start * MadeSounds::kRate / 1000);
    const auto count = static_cast<size_t>(voice.length * MadeSounds::kRate / 1000);
    uint32_t dice = 12345;                         // the same hiss each time
    double phase = 0, hiss = 0;
    for (size_t i = 0; i < count; ++i) {
        const double part = static_cast<double>(i) / static_cast<double>(count);
        // The glide is even in ratio, not in Hz: from 400 to 100 it passes 200 halfway. So neither
        // pitch may be 0.
        const double pitch = voice.from * std::pow(voice.to / voice.from, part);
        // Summed step by step, because the pitch changes and the wave must not jump.
        phase += kTurn * pitch / MadeSounds::kRate;
        double wave = std::sin(phase);
        if (voice.wave == "bell") wave = wave * 0.7 + std::sin(phase * 2.76) * 0.2 * (1 - part) + std::sin(phase * 5.4) * 0.1 * (1 - part);
        if (voice.wave == "noise") {
            dice = dice * 1664525 + 1013904223;
            const double smooth = std::min(1.0, kTurn * pitch / MadeSounds::kRate);    // keeps what lies below the pitch
            hiss += (static_cast<double>(dice) / 2147483648.0 - 1 - hiss) * smooth;
            // Smoothing makes low noise quieter; this evens out the loudness.
            wave = hiss / std::sqrt(smooth);
        }
        const double attack = std::min(1.0, static_cast<double>(i) * 1000 / MadeSounds::kRate / kAttackMs);
        samples[first + i] += wave * voice.loud * attack * std::exp(-4 * part) * (1 - part);
    }
}

}  // namespace

namespace MadeSounds {

bool has(std::string_view file) { return sounds().contains(file); }

std::vector<int16_t> make(std::string_view file) {
    auto found = sounds().find(file);
    if (found == sounds().end()) return {};
    double length = 0;
    for (const Voice& voice : found->second) length = std::max(length, voice.start + voice.length);
    std::vector<double> samples(static_cast<size_t>(length * kRate / 1000) + 2);
    for (const Voice& voice : found->second) mix(samples, voice);

    std::vector<int16_t> both;
    both.reserve(samples.size() * 2);
    for (double sample : samples) {
        // Voices that overlap can add up to more than 1, which would not fit into 16 bits.
        const auto value = static_cast<int16_t>(std::clamp(sample, -1.0, 1.0) * 32767);
        both.insert(both.end(), {value, value});
    }
    return both;
}

}  // namespace MadeSounds
