// Chance that is the same at every start, for what nature shapes.
#pragma once
#include <algorithm>
#include <array>
#include <cstdint>

namespace art {

// 0 up to low, 1 from high on, and smooth between them.
inline float ramp(float low, float high, float x) {
    const float t = std::clamp((x - low) / (high - low), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}

uint32_t scramble(int x, int y, int salt);
inline float chance(uint32_t bits) { return static_cast<float>(bits & 0xffff) / 65536; }

// Smooth random heights, 0 to 1, that repeat every 256 pixels.
class Noise {
public:
    Noise();
    float operator()(float x, float y) const {
        return values_[(static_cast<size_t>(static_cast<int64_t>(y) & 255) << 8) + static_cast<size_t>(static_cast<int64_t>(x) & 255)];
    }
    float smooth(float x, float y) const;          // also between its pixels, where it is much enlarged

private:
    std::array<float, 65536> values_;
};
const Noise& noise();

}  // namespace art
