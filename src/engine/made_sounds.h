// Sounds for files that are missing, computed from the few numbers that "res/sounds.txt" gives for each.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

namespace MadeSounds {

constexpr int kRate = 44100;                       // samples a second

bool has(std::string_view file);
std::vector<int16_t> make(std::string_view file);  // left and right in turn; empty when there is none

}  // namespace MadeSounds
