/*
 * Makes repeatable randomness by hashing coordinates, and from it a table of heights summed from
 * five grids of finer and finer cells. The table is filled when noise is first called and is
 * shared afterwards; smooth blends four of its entries for points in between.
 */
#include "native/art/noise.h"

#include <cmath>
#include <vector>

namespace art {

uint32_t scramble(int x, int y, int salt) {
    uint32_t bits = static_cast<uint32_t>(x) * 73856093u ^ static_cast<uint32_t>(y) * 19349663u ^ static_cast<uint32_t>(salt) * 83492791u;
    bits = (bits ^ 61) ^ (bits >> 16);
    bits *= 9;
    bits ^= bits >> 4;
    bits *= 0x27d4eb2d;
    return bits ^ (bits >> 15);
}

Noise::Noise() {
    std::vector<float> sum(256 * 256, 0);
    float weight = 1, total = 0;
    for (int cell : {64, 32, 16, 8, 4}) {
        for (int y = 0; y < 256; ++y)
            for (int x = 0; x < 256; ++x) {
                const int cells = 256 / cell;
                const int cx = x / cell;
                const int cy = y / cell;
                // The remainder makes the last cell use the first one's corners, so the table
                // repeats without a seam.
                auto at = [&](int i, int j) { return chance(scramble(i % cells, j % cells, cell)); };
                const float fx = ramp(0, 1, static_cast<float>(x % cell) / static_cast<float>(cell));
                const float fy = ramp(0, 1, static_cast<float>(y % cell) / static_cast<float>(cell));
                const float top = std::lerp(at(cx, cy), at(cx + 1, cy), fx);
                const float low = std::lerp(at(cx, cy + 1), at(cx + 1, cy + 1), fx);
                sum[static_cast<size_t>(y * 256 + x)] += std::lerp(top, low, fy) * weight;
            }
        total += weight;
        weight *= 0.55f;
    }
    // Sums of grids crowd around 0.5, so they are stretched: 0.7 becomes 0.84, and beyond about
    // 0.21 and 0.79 they are cut off.
    for (size_t i = 0; i < sum.size(); ++i) values_[i] = std::clamp((sum[i] / total - 0.5f) * 1.7f + 0.5f, 0.f, 1.f);
}

float Noise::smooth(float x, float y) const {
    const float left = std::floor(x), top = std::floor(y);
    auto along = [&](float row) { return (*this)(left, row) + ((*this)(left + 1, row) - (*this)(left, row)) * (x - left); };
    const float above = along(top);
    return above + (along(top + 1) - above) * (y - top);
}

const Noise& noise() {
    static const Noise noise;
    return noise;
}

}  // namespace art
