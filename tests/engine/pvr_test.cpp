/*
 * Builds small textures byte by byte, in both header versions and with or without zlib packing,
 * and reads them back. Only the last pixel is compared, because it comes out right only if the
 * header size, pixel size and row length were all understood. A result of 0 stands for a refused
 * texture, so the good samples all end in a pixel that isn't 0. The damaged ones are cut short or
 * claim sizes their data can't have.
 */
#include <SDL.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include "engine/scene/pvr.h"

namespace {

// Lowest byte first, whatever the machine's own order.
std::string number(uint32_t value) {
    return {static_cast<char>(value), static_cast<char>(value >> 8), static_cast<char>(value >> 16), static_cast<char>(value >> 24)};
}

// Height comes before width. The fields add up to the 52 bytes named in the first one: six
// numbers, 20 zeros, the mark and one more number.
std::string version2(uint32_t format, uint32_t width, uint32_t height, const std::string& pixels) {
    return number(52) + number(height) + number(width) + number(0) + number(format) + number(static_cast<uint32_t>(pixels.size())) +
           std::string(20, '\0') + "PVR!" + number(1) + pixels;
}

// Thirteen numbers make 52 bytes. The last is the length of the extra data, here the 3 bytes
// "abc", so the pixels start at 55.
std::string version3(uint32_t order, uint32_t bits, uint32_t flags, uint32_t width, uint32_t height, const std::string& pixels) {
    return number(0x03525650) + number(flags) + number(order) + number(bits) + number(0) + number(0) + number(height) + number(width) +
           number(1) + number(1) + number(1) + number(1) + number(3) + "abc" + pixels;
}

std::string packed(const std::string& bytes) {
    // compressBound gives the largest size the result can have; compress then sets the real one,
    // and the rest is cut off.
    std::string result(compressBound(bytes.size()), '\0');
    uLongf size = result.size();
    compress(reinterpret_cast<Bytef*>(result.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    result.resize(size);
    std::string length = number(static_cast<uint32_t>(bytes.size()));
    // The packed header wants the length with its highest byte first, the reverse of number().
    std::reverse(length.begin(), length.end());
    // The explicit 12 is needed because the text contains zeros, at which it would otherwise end.
    return std::string("CCZ!\0\0\0\2\0\0\0\0", 12) + length + result;
}

// The colour of the last pixel as 0xRRGGBBAA, 0 when the texture can't be read.
uint32_t lastPixel(const std::string& bytes) {
    SDL_Surface* surface = Pvr::read(bytes);
    if (!surface) return 0;
    // Rows may be padded, so the step down uses the pitch and not the width.
    auto* pixel = static_cast<uint8_t*>(surface->pixels) + (surface->h - 1) * surface->pitch + (surface->w - 1) * 4;
    uint32_t color = static_cast<uint32_t>(pixel[0]) << 24 | static_cast<uint32_t>(pixel[1]) << 16 | static_cast<uint32_t>(pixel[2]) << 8 |
                     pixel[3];
    // The surface belongs to the caller, so the colour is taken before it is freed.
    SDL_FreeSurface(surface);
    return color;
}

}  // namespace

TEST(PackedTextures, AllUncompressedFormatsOfBothVersions) {
    std::string start4(8, '\0'), start2(4, '\0');  // two pixels before the last one
    // Read from the lowest byte, the letters are r, g, b, a, the order of the channels; the number
    // beside it gives the bits of each in the same order.
    constexpr uint32_t kRgba = 0x61626772, kRgb = 0x00626772;
    EXPECT_EQ(lastPixel(packed(version2(0x12, 3, 1, start4 + "\x10\x20\x30\x40"))), 0x10203040u);
    // The two bytes make 0xf03f: red f, green 0, blue 3, opacity f, and each digit is doubled to
    // fill a byte.
    EXPECT_EQ(lastPixel(packed(version2(0x10, 1, 3, start2 + "\x3f\xf0"))), 0xff0033ffu);
    EXPECT_EQ(lastPixel(packed(version2(0x13, 3, 1, start2 + std::string("\x00\xf8", 2)))), 0xff0000ffu);
    EXPECT_EQ(lastPixel(version3(kRgba, 0x08080808, 0, 3, 1, start4 + "\x10\x20\x30\x40")), 0x10203040u);
    // Dividing by the opacity 0x80 of 0xff about doubles the colours: 0x10 becomes 0x20 and 0x40
    // becomes 0x80.
    EXPECT_EQ(lastPixel(packed(version3(kRgba, 0x08080808, 2, 3, 1, start4 + "\x10\x20\x40\x80"))), 0x20408080u) << "weighted by opacity";
    EXPECT_EQ(lastPixel(packed(version3(kRgba, 0x04040404, 0, 3, 1, start2 + "\x3f\xf0"))), 0xff0033ffu);
    EXPECT_EQ(lastPixel(packed(version3(kRgb, 0x00050605, 0, 3, 1, start2 + std::string("\x1f\x00", 2)))), 0x0000ffffu);
}

TEST(PackedTextures, DamagedOnesAreRefused) {
    std::string good = version2(0x12, 4, 4, std::string(64, 'x'));
    ASSERT_NE(lastPixel(good), 0u);
    // The whole is 52 + 64 = 116 bytes, and the cuts fall in the header as well as in the pixels.
    for (size_t size = 0; size < good.size(); size += 7) EXPECT_EQ(lastPixel(good.substr(0, size)), 0u);
    for (size_t size = 0; size < packed(good).size(); size += 3) EXPECT_EQ(lastPixel(packed(good).substr(0, size)), 0u);
    // Four bytes for each of these pixels come to just over 2^64, so the size must be checked
    // without trusting a plain product.
    EXPECT_EQ(lastPixel(version2(0x12, 0xffffffff, 0x40000001, std::string(64, 'x'))), 0u);
    EXPECT_EQ(lastPixel(version2(0x18, 4, 4, std::string(64, 'x'))), 0u);
    std::string far = version3(0x61626772, 0x08080808, 0, 4, 4, std::string(64, 'x'));
    // Offset 48 is the length of the extra data. In 32 bits, 52 + 0xfffffff0 wraps round to 36,
    // which would look like a place inside the file.
    far.replace(48, 4, number(0xfffffff0));
    EXPECT_EQ(lastPixel(far), 0u);
}
