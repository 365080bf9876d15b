/*
 * Reads textures from bytes in memory into new RGBA32 surfaces. Pvr::read() unpacks a packed file
 * first and then hands the plain bytes to readPlain(), which finds out the version, looks the
 * pixel format up in a table, checks the sizes and lets SDL convert the pixels. Whatever fails on
 * the way goes through fail() or leaves SDL's own error, and gives null.
 */
#include "engine/scene/pvr.h"

#include <SDL.h>
#include <zlib.h>

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <vector>

namespace {

constexpr size_t kHeader = 52, kPackedHeader = 16;
// The byte limit is 268439552, which still fits into 32 bits; the 4096 leave room for headers.
constexpr uint32_t kMostPixels = 8192 * 8192, kMostBytes = kMostPixels * 4u + 4096;

// Neither reader checks the length, so callers make sure that four bytes are there.
uint32_t littleEndian(std::string_view bytes, size_t at) {
    uint32_t value = 0;
    for (size_t i = 0; i < 4; ++i) value |= static_cast<uint32_t>(static_cast<uint8_t>(bytes[at + i])) << (8 * i);
    return value;
}

uint32_t bigEndian(std::string_view bytes, size_t at) {
    uint32_t value = 0;
    for (size_t i = 0; i < 4; ++i) value = value << 8 | static_cast<uint8_t>(bytes[at + i]);
    return value;
}

SDL_Surface* fail(const char* why) {
    SDL_SetError("%s", why);
    return nullptr;
}

// In version 2 the low byte of the flags is compared with version2, in version 3 the words at 8
// and 12 with order and bits. The last field is the size of one stored pixel.
struct Format { uint32_t version2, order, bits, sdl, bytes; };     // version 3 names the channels and counts their bits
// clang-format off
constexpr Format kFormats[] = {
    {0x12, 0x61626772, 0x08080808, SDL_PIXELFORMAT_RGBA32, 4}, {0x1a, 0x61726762, 0x08080808, SDL_PIXELFORMAT_BGRA32, 4},
    {0x15, 0x00626772, 0x00080808, SDL_PIXELFORMAT_RGB24, 3},  {0x10, 0x61626772, 0x04040404, SDL_PIXELFORMAT_RGBA4444, 2},
    {0x11, 0x61626772, 0x01050505, SDL_PIXELFORMAT_RGBA5551, 2}, {0x13, 0x00626772, 0x00050605, SDL_PIXELFORMAT_RGB565, 2}};
// clang-format on

// Colours of some textures are weighted by their opacity already; the renderer does that itself.
void unweigh(SDL_Surface& surface) {
    for (int y = 0; y < surface.h; ++y) {
        auto* pixel = static_cast<uint8_t*>(surface.pixels) + y * surface.pitch;
        // Divides with rounding: 64 at opacity 128 becomes (16320 + 64) / 128 = 128. Opacity 0
        // can't be divided by and 255 changes nothing; the limit catches colours that are greater
        // than their opacity.
        for (int x = 0; x < surface.w; ++x, pixel += 4)
            if (int a = pixel[3]; a > 0 && a < 255)
                for (int i = 0; i < 3; ++i) pixel[i] = static_cast<uint8_t>(std::min(255, (pixel[i] * 255 + a / 2) / a));
    }
}

SDL_Surface* readPlain(std::string_view bytes) {
    if (bytes.size() < kHeader) return fail("the texture is cut off");
    bool third = littleEndian(bytes, 0) == 0x03525650;
    if (!third && (littleEndian(bytes, 0) != kHeader || bytes.substr(44, 4) != "PVR!"))
        return fail("this is no texture of a known version");
    uint32_t height = littleEndian(bytes, third ? 24 : 4);
    uint32_t width = littleEndian(bytes, third ? 28 : 8);
    uint32_t flags = littleEndian(bytes, third ? 4 : 16);
    const Format* format = std::find_if(std::begin(kFormats), std::end(kFormats), [&](const Format& f) {
        return third ? f.order == littleEndian(bytes, 8) && f.bits == littleEndian(bytes, 12) : f.version2 == (flags & 0xff);
    });
    if (format == std::end(kFormats)) return fail("the texture has a pixel format that only some graphics cards know");
    // The sides are checked before the product: up to 16384 each, it is at most 268435456 and
    // can't overflow 32 bits.
    if (!width || !height || width > 16384 || height > 16384 || width * height > kMostPixels)
        return fail("the texture has an impossible size");
    // Version 3 may have extra data between header and pixels, and its length stands at 48.
    size_t start = kHeader + (third ? static_cast<size_t>(littleEndian(bytes, 48)) : 0);
    size_t row = static_cast<size_t>(width) * format->bytes;
    // The first test keeps the subtraction from wrapping around. Bytes beyond the first picture
    // are allowed and ignored.
    if (start > bytes.size() || bytes.size() - start < row * height) return fail("the texture is cut off");

    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, static_cast<int>(width), static_cast<int>(height), 32, SDL_PIXELFORMAT_RGBA32);
    if (!surface) return nullptr;
    SDL_ConvertPixels(surface->w, surface->h, format->sdl, bytes.data() + start, static_cast<int>(row), SDL_PIXELFORMAT_RGBA32,
                      surface->pixels, surface->pitch);
    // In version 2 this bit belongs to the format number, 0x12 for example has it set, so it
    // counts in version 3 only.
    if (third && (flags & 2)) unweigh(*surface);
    return surface;
}

}  // namespace

bool Pvr::isOne(std::string_view bytes) {
    // The length is tested before substr(), which throws when it starts beyond the end.
    return bytes.starts_with("CCZ!") || bytes.starts_with("PVR\x03") || (bytes.size() >= kHeader && bytes.substr(44, 4) == "PVR!");
}

SDL_Surface* Pvr::read(std::string_view bytes) {
    if (!bytes.starts_with("CCZ!")) return readPlain(bytes);
    if (bytes.size() < kPackedHeader || bytes[4] || bytes[5]) return fail("the texture is packed in an unknown way");
    uLongf size = bigEndian(bytes, 12);
    // The size comes from the file, so it is limited before that much memory is taken.
    if (size > kMostBytes) return fail("the texture has an impossible size");
    std::vector<char> plain(size);
    int result = uncompress(reinterpret_cast<Bytef*>(plain.data()), &size, reinterpret_cast<const Bytef*>(bytes.data() + kPackedHeader),
                            bytes.size() - kPackedHeader);
    if (result != Z_OK) return fail("the packed texture is damaged");
    // uncompress() has set size to the number of bytes it really wrote, which may be less than the
    // header announced.
    return readPlain({plain.data(), size});
}
