#include "native/art/terrain.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "native/art/brush.h"
#include "native/world/map.h"

namespace {

struct Rgb { float r, g, b; };
Rgb rgb(uint32_t hex) { return {static_cast<float>(hex >> 16), static_cast<float>(hex >> 8 & 255), static_cast<float>(hex & 255)}; }
Rgb mix(Rgb a, Rgb b, float t) { return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t}; }
Rgb scaled(Rgb a, float k) { return {a.r * k, a.g * k, a.b * k}; }
float ramp(float low, float high, float x) {
    float t = std::clamp((x - low) / (high - low), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}

uint32_t scramble(uint32_t x) {
    x = (x ^ 61) ^ (x >> 16);
    x *= 9;
    x ^= x >> 4;
    x *= 0x27d4eb2d;
    return x ^ (x >> 15);
}
uint32_t scramble(int x, int y, int salt) {
    return scramble(static_cast<uint32_t>(x) * 73856093u ^ static_cast<uint32_t>(y) * 19349663u ^ static_cast<uint32_t>(salt) * 83492791u);
}
float chance(uint32_t bits) { return static_cast<float>(bits & 0xffff) / 65536; }

// Smooth random heights, 0 to 1, that repeat every 256 pixels.
class Noise {
public:
    Noise() {
        std::vector<float> sum(256 * 256, 0);
        float weight = 1, total = 0;
        for (int cell : {64, 32, 16, 8, 4}) {
            for (int y = 0; y < 256; ++y)
                for (int x = 0; x < 256; ++x) {
                    int cells = 256 / cell, cx = x / cell, cy = y / cell;
                    auto at = [&](int i, int j) { return chance(scramble(i % cells, j % cells, cell)); };
                    float fx = ramp(0, 1, static_cast<float>(x % cell) / static_cast<float>(cell));
                    float fy = ramp(0, 1, static_cast<float>(y % cell) / static_cast<float>(cell));
                    float top = at(cx, cy) + (at(cx + 1, cy) - at(cx, cy)) * fx,
                          low = at(cx, cy + 1) + (at(cx + 1, cy + 1) - at(cx, cy + 1)) * fx;
                    sum[static_cast<size_t>(y * 256 + x)] += (top + (low - top) * fy) * weight;
                }
            total += weight;
            weight *= 0.55f;
        }
        for (size_t i = 0; i < sum.size(); ++i) values_[i] = std::clamp((sum[i] / total - 0.5f) * 1.7f + 0.5f, 0.f, 1.f);
    }
    float operator()(float x, float y) const {
        return values_[(static_cast<size_t>(static_cast<int64_t>(y) & 255) << 8) + static_cast<size_t>(static_cast<int64_t>(x) & 255)];
    }

private:
    std::array<float, 65536> values_;
};
const Noise& noise() {
    static const Noise noise;
    return noise;
}

struct Picture {                                   // what is painted onto
    int x, y, width, height;
    uint8_t* out;
    void dot(float px, float py, Rgb color, float much) const {
        int i = static_cast<int>(px) - x, j = static_cast<int>(py) - y;
        if (i < 0 || j < 0 || i >= width || j >= height || much <= 0) return;
        uint8_t* at = out + (static_cast<size_t>(j) * static_cast<size_t>(width) + static_cast<size_t>(i)) * 4;
        at[0] = static_cast<uint8_t>(at[0] + (color.r - at[0]) * much);
        at[1] = static_cast<uint8_t>(at[1] + (color.g - at[1]) * much);
        at[2] = static_cast<uint8_t>(at[2] + (color.b - at[2]) * much);
    }
    void oval(float cx, float cy, float rx, float ry, Rgb color, float much, float edge) const {
        for (float j = std::floor(cy - ry); j <= cy + ry; ++j)
            for (float i = std::floor(cx - rx); i <= cx + rx; ++i) {
                float far = std::hypot((i - cx) / rx, (j - cy) / ry);
                if (far < 1) dot(i, j, color, much * std::min(1.f, (1 - far) / edge));
            }
    }
};

}  // namespace

struct Terrain::Look {
    explicit Look(const GroundLook& of)
        : grass(rgb(of.grass)),
          shade(rgb(of.shade)),
          light(rgb(of.light)),
          earth(rgb(of.earth)),
          stone(rgb(of.stone)),
          shallow(rgb(of.shallow)),
          deep(rgb(of.deep)),
          sand(rgb(of.sand)),
          flowers{rgb(of.flowers[0]), rgb(of.flowers[1]), rgb(of.flowers[2])} {}

    Rgb grass, shade, light, earth, stone, shallow, deep, sand;
    std::array<Rgb, 3> flowers;
};

const GroundLook& groundLook(std::string_view name) {
    static constexpr GroundLook kLooks[]{
        {"meadow", 0x7fae55, 0x5d9148, 0x9cc468, 0xc9a878, 0x989488, 0x6fc4c8, 0x2f7f9e, 0xdcc896, 0x3e764a, {0xfff6e0, 0xf6a6c0, 0xffd85a}},
        {"bamboo", 0x5f9a5a, 0x3f7a4f, 0x86b870, 0xb09a76, 0xa2a8a2, 0x62b8b0, 0x286f7c, 0xc4bc92, 0x2f6642, {0xf0f4ff, 0xb8a0f0, 0xa8e0ff}},
        {"autumn", 0xa88e4e, 0x8a7039, 0xc2a55e, 0xb88e62, 0xa69a8e, 0x78b8b8, 0x386f88, 0xd8bc8a, 0xb85c34, {0xe8703a, 0xf2b03c, 0xd04a3a}},
        {"steppe", 0x9c9a60, 0x7c7f4c, 0xb4ac72, 0xb89468, 0xa69e90, 0x6fb0ac, 0x386f80, 0xcdb686, 0x4c6c46, {0xf4ecd0, 0xe0b860, 0xc89ad0}},
        {"snow", 0xa9bccb, 0x8ba3ba, 0xc2d0da, 0x8e8a88, 0x86909e, 0x84bcd4, 0x3c749e, 0xccd8e0, 0x41705e, {0xffffff, 0xe6f2ff, 0xf6c8d8}},
        {"dusk", 0x5c6478, 0x444a64, 0x707c88, 0x7c6c70, 0x7c7c8c, 0x5c6c9c, 0x2c305c, 0x78748a, 0x2c4a48, {0xc8a0ff, 0x90e0ff, 0xff8cb0}},
        {"cave", 0x5e5852, 0x48443f, 0x6e675e, 0x7c6a56, 0x7e7a76, 0x3c7c84, 0x1c3c50, 0x756c60, 0x2c4a48, {0x7ce0e8, 0xb89cff, 0xffc860}},
        {"palace", 0x5e8a58, 0x466e4a, 0x78a068, 0xa88c68, 0x8e8a90, 0x4c98a8, 0x22506e, 0x9a968e, 0xd888a8, {0xfff6e0, 0xf6a6c0, 0xffd85a}},
    };
    auto found = std::ranges::find(kLooks, name, &GroundLook::name);
    return found == std::end(kLooks) ? kLooks[0] : *found;
}

Terrain::Terrain(const WorldMap& map) : look_(groundLook(map.file().look)), width_(map.LogicWidth()), height_(map.LogicHeight()) {
    kinds_.resize(static_cast<size_t>(width_ * height_), Grass);
    shadows_.resize(kinds_.size(), 0);
    auto of = [](Ground ground) {
        switch (ground) {
            case Ground::Tall: return Tall;
            case Ground::Earth: return Earth;
            case Ground::Stone: return Stone;
            case Ground::Water: return Water;
            case Ground::Bridge: return Bridge;
            default: return Grass;
        }
    };
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
            auto at = static_cast<size_t>(y * width_ + x);
            Ground ground = map.ground({x, y});
            kinds_[at] = of(ground);
            shadows_[at] = ground == Ground::House ? 2 : ground == Ground::Tree || ground == Ground::Rock || ground == Ground::Lantern;
            if (ground == Ground::Lantern && x + 1 < width_) kinds_[at] = of(map.ground({x + 1, y}));   // stands on what lies beside it
        }
}

Terrain::Kind Terrain::kind(int x, int y) const {
    x = std::clamp(x, 0, width_ - 1);
    y = std::clamp(y, 0, height_ - 1);
    return kinds_[static_cast<size_t>(y * width_ + x)];
}

void Terrain::paint(int left, int top, int width, int rows, uint8_t* out) const {
    const Noise& n = noise();
    const Look look(look_);
    float mapWidth = static_cast<float>(width_ * kTileWidth), mapHeight = static_cast<float>(height_ * kTileHeight);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < width; ++column, out += 4) {
            float x = static_cast<float>(left + column), y = static_cast<float>(top + row);
            float patch = n(x * 0.23f + 40, y * 0.31f), rough = n(x * 0.9f, y * 1.3f), grain = n(x * 2.3f + 11, y * 3.7f + 5);

            // How much of each kind lies here: that of the four tiles around, with borders that wander.
            float tx = (x + (rough - 0.5f) * 46) / kTileWidth - 0.5f,
                  ty = (y + (n(x * 0.9f + 131, y * 1.3f + 77) - 0.5f) * 34) / kTileHeight - 0.5f;
            int ix = static_cast<int>(std::floor(tx)), iy = static_cast<int>(std::floor(ty));
            Kind around[] = {kind(ix, iy), kind(ix + 1, iy), kind(ix, iy + 1), kind(ix + 1, iy + 1)};
            float share[kKinds] = {};
            if (around[0] == around[1] && around[0] == around[2] && around[0] == around[3]) share[around[0]] = 1;
            else {
                float fx = ramp(0, 1, tx - static_cast<float>(ix)), fy = ramp(0, 1, ty - static_cast<float>(iy));
                share[around[0]] += (1 - fx) * (1 - fy);
                share[around[1]] += fx * (1 - fy);
                share[around[2]] += (1 - fx) * fy;
                share[around[3]] += fx * fy;
            }

            Rgb color = mix(mix(look.grass, look.shade, ramp(0.45f, 0.8f, patch)), look.light, ramp(0.55f, 0.9f, 1 - patch) * 0.6f);
            color = scaled(color, 0.95f + (grain - 0.5f) * 0.13f + (rough - 0.5f) * 0.06f);
            if (share[Tall] > 0.2f) color = mix(color, look.shade, ramp(0.2f, 0.7f, share[Tall]) * 0.55f);

            if (float earth = share[Earth] + share[Stone]; earth > 0.25f) {
                color = scaled(color, 1 - 0.16f * ramp(0.25f, 0.42f, earth));
                Rgb soil = scaled(look.earth, 0.93f + (grain - 0.5f) * 0.16f + (patch - 0.5f) * 0.14f);
                color = mix(color, soil, ramp(0.4f, 0.52f, earth));
            }
            if (float stone = share[Stone]; stone > 0.25f) {
                int line = static_cast<int>(y) / 24, shift = line % 2 * 23, slab = (static_cast<int>(x) + shift) / 46;
                float inX = static_cast<float>((static_cast<int>(x) + shift) % 46), inY = static_cast<float>(static_cast<int>(y) % 24);
                float edge = std::min(std::min(inX, 45 - inX), std::min(inY, 23 - inY));
                Rgb slabs = scaled(look.stone,
                                   0.92f + chance(scramble(slab, line, 3)) * 0.08f + (grain + patch - 1) * 0.1f + (inY < 3 ? 0.03f : 0));
                slabs = scaled(slabs, 0.86f + 0.14f * std::min(1.f, edge / 1.6f + (rough - 0.5f)));
                color = scaled(color, 1 - 0.2f * ramp(0.25f, 0.45f, stone));
                color = mix(color, slabs, ramp(0.44f, 0.5f, stone));
            }
            if (float water = share[Water] + share[Bridge] * 0.75f; water > 0.2f) {
                Rgb shore = scaled(look.sand, 0.94f + (grain - 0.5f) * 0.14f);
                color = mix(color, shore, ramp(0.22f, 0.36f, water));
                float wave = n(x * 0.8f + 17, y * 2.6f);
                Rgb sea = mix(look.shallow, look.deep, ramp(0.5f, 1.f, water) * 0.85f + (patch - 0.5f) * 0.12f);
                sea = mix(sea, {235, 250, 250}, ramp(0.68f, 0.8f, wave) * 0.22f);
                float foam = ramp(0.4f, 0.45f, water) * (1 - ramp(0.46f, 0.52f, water));
                color = mix(color, sea, ramp(0.4f, 0.46f, water));
                color = mix(color, {244, 252, 248}, foam * 0.65f);
            }
            if (kind(static_cast<int>(x) / kTileWidth, static_cast<int>(y) / kTileHeight) == Bridge) {
                float inside = static_cast<float>(static_cast<int>(x) % 14), plank = chance(scramble(static_cast<int>(x) / 14, 1, 7));
                color = scaled(mix(rgb(0xa8764a), rgb(0x8a5c3a), plank), (inside < 1.5f ? 0.6f : 1) * (0.92f + (grain - 0.5f) * 0.2f));
                float inY = static_cast<float>(static_cast<int>(y) % kTileHeight);
                bool first = kind(static_cast<int>(x) / kTileWidth, static_cast<int>(y) / kTileHeight - 1) != Bridge;
                bool last = kind(static_cast<int>(x) / kTileWidth, static_cast<int>(y) / kTileHeight + 1) != Bridge;
                if ((first && inY < 6) || (last && inY > 41)) color = scaled(rgb(0x6a4228), inY < 2 || inY > 45 ? 0.7f : 1.1f);
            }
            float border = std::min(std::min(x, mapWidth - x), std::min(y, mapHeight - y));
            color = scaled(color, 0.45f + 0.55f * ramp(-20, 130, border));
            out[0] = static_cast<uint8_t>(std::clamp(color.r, 0.f, 255.f));
            out[1] = static_cast<uint8_t>(std::clamp(color.g, 0.f, 255.f));
            out[2] = static_cast<uint8_t>(std::clamp(color.b, 0.f, 255.f));
            out[3] = 255;
        }
}

void Terrain::scatter(int left, int top, int width, int height, uint8_t* out) const {
    Picture picture{left, top, width, height, out};
    const Look look(look_);
    for (int ty = top / kTileHeight - 2; ty <= (top + height) / kTileHeight + 2; ++ty)
        for (int tx = left / kTileWidth - 3; tx <= (left + width) / kTileWidth + 3; ++tx) {
            if (tx < 0 || ty < 0 || tx >= width_ || ty >= height_) continue;
            float x0 = static_cast<float>(tx * kTileWidth), y0 = static_cast<float>(ty * kTileHeight);
            if (uint8_t tall = shadows_[static_cast<size_t>(ty * width_ + tx)]; tall == 2)
                picture.oval(x0 + 48, y0 + 12, 142, 52, {18, 34, 40}, 0.5f, 0.4f);
            else if (tall) picture.oval(x0 + 42, y0 + 30, 44, 19, {18, 34, 40}, 0.42f, 0.7f);
            Kind here = kind(tx, ty);
            if (here == Earth || here == Stone) {
                for (int i = 0; i < 3; ++i) {
                    uint32_t bits = scramble(tx, ty, i + 20);
                    if (here == Stone || bits % 3) continue;
                    float px = x0 + chance(bits >> 3) * 66, py = y0 + chance(bits >> 11) * 44;
                    picture.oval(px + 1, py + 1.5f, 4, 2.6f, {90, 66, 46}, 0.5f, 0.5f);
                    picture.oval(px, py, 3.4f, 2.3f, {214, 202, 184}, 0.9f, 0.4f);
                }
                continue;
            }
            if (here != Grass && here != Tall) continue;
            int tufts = here == Tall ? 16 : 4;
            for (int i = 0; i < tufts; ++i) {
                uint32_t bits = scramble(tx, ty, i);
                float px = x0 + chance(bits) * 70, py = y0 + chance(bits >> 13) * 48;
                float high = here == Tall ? 9 + chance(bits >> 7) * 7 : 4 + chance(bits >> 7) * 3;
                Rgb blade = mix(look.shade, look.light, chance(bits >> 5));
                for (int stalk = -1; stalk <= 1; ++stalk)
                    for (float up = 0; up < high; ++up)
                        picture.dot(px + static_cast<float>(stalk) * (1.5f + up * 0.28f), py - up, scaled(blade, 0.72f + 0.42f * up / high),
                                    0.75f);
            }
            if (uint32_t bits = scramble(tx, ty, 99); bits % 7 == 0) {     // a few flowers together
                Rgb petal = look.flowers[bits / 7 % 3];
                for (int i = 0; i < 5; ++i) {
                    uint32_t more = scramble(tx, ty, 100 + i);
                    float px = x0 + 18 + chance(more) * 36, py = y0 + 14 + chance(more >> 13) * 22;
                    picture.oval(px + 0.8f, py + 2, 3, 2, {30, 60, 30}, 0.35f, 0.6f);
                    picture.oval(px, py, 2.9f, 2.5f, petal, 1, 0.35f);
                    picture.dot(px, py, {250, 200, 70}, 0.9f);
                }
            }
        }
}
