/*
 * Turns bytes into Base64, hexadecimal digests and percent escapes, and reads Base64 and gzip
 * back. The functions keep no state between calls; decoders answer nothing for broken input
 * instead of a partial result.
 */
#include "engine/codes.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <algorithm>
#include <array>
#include <cctype>

namespace {

constexpr std::string_view kBase64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

void appendHex(std::string& text, unsigned char byte, std::string_view digits) {
    text += digits[byte >> 4];
    text += digits[byte & 15];
}

std::string digestHex(std::string_view bytes, const EVP_MD* kind) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr);
    std::string text;
    for (unsigned i = 0; i < size; ++i) appendHex(text, digest[i], "0123456789abcdef");
    return text;
}

}  // namespace

std::string base64Encode(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t group = 0;
        // Missing bytes count as zero bits, and their places become "=". For the single byte "M",
        // 0x4D, the group is 0x4D0000: its first two sixes are 19 and 16, and the text is "TQ==".
        for (size_t j = 0; j < 3; ++j) group = group << 8 | (i + j < bytes.size() ? static_cast<unsigned char>(bytes[i + j]) : 0);
        for (size_t j = 0; j < 4; ++j) text += i + j > bytes.size() ? '=' : kBase64[group >> (18 - 6 * j) & 63];
    }
    return text;
}

// Padding and white space are cut from the end only; a "=" or a blank further in makes the text
// invalid.
std::optional<std::string> base64Decode(std::string_view text) {
    static const auto values = [] {
        std::array<signed char, 256> table;
        table.fill(-1);
        for (size_t i = 0; i < kBase64.size(); ++i) table[static_cast<unsigned char>(kBase64[i])] = static_cast<signed char>(i);
        return table;
    }();
    while (!text.empty() && (text.back() == '=' || std::isspace(static_cast<unsigned char>(text.back())))) text.remove_suffix(1);
    std::string bytes;
    bytes.reserve(text.size() * 3 / 4);
    uint32_t bits = 0;
    int count = 0;
    for (unsigned char c : text) {
        if (c == '\n' || c == '\r') continue;
        if (values[c] < 0) return {};
        bits = bits << 6 | static_cast<uint32_t>(values[c]);
        count += 6;
        // After each step fewer than 8 bits are still waiting, so what is shifted out of the top
        // of "bits" was used before. "TQ" brings 12 bits: one byte goes out and 4 bits stay, which
        // are dropped at the end.
        if (count >= 8) bytes += static_cast<char>(bits >> (count -= 8) & 0xff);
    }
    // Six bits left over mean a last group of a single character, which cannot hold a byte.
    if (count == 6) return {};
    return bytes;
}

std::string md5Hex(std::string_view bytes) { return digestHex(bytes, EVP_md5()); }

bool hasDigest(std::string_view bytes, std::string_view hex) {
    std::string own = digestHex(bytes, hex.size() == 32 ? EVP_md5() : EVP_sha256());
    // The lengths are compared as well, so an empty or shortened digest never matches. Only "hex"
    // needs lowering, as our own digits are lowercase.
    return std::equal(own.begin(), own.end(), hex.begin(), hex.end(),
                      [](char a, char b) { return a == std::tolower(static_cast<unsigned char>(b)); });
}

std::string percentEncode(std::string_view text, std::string_view keep) {
    std::string encoded;
    for (unsigned char c : text) {
        // The test for ASCII keeps the locale from letting other letters through. UTF-8 is escaped
        // byte by byte: "é" becomes "%C3%A9".
        bool plain = (c < 0x80 && std::isalnum(c)) || c == '-' || c == '_' || c == '.' || c == '~' ||
                     keep.find(static_cast<char>(c)) != std::string_view::npos;
        if (plain) {
            encoded += static_cast<char>(c);
        } else {
            encoded += '%';
            appendHex(encoded, c, "0123456789ABCDEF");
        }
    }
    return encoded;
}

std::optional<std::string> gunzip(std::string_view bytes, size_t limit) {
    z_stream stream{};
    // Adding 16 makes zlib accept a gzip header and no other.
    if (inflateInit2(&stream, 16 + MAX_WBITS) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string content;
    int result = Z_OK;
    // The output grows by 64 KiB a round and stops once past the limit, so a small input cannot
    // fill the memory. When the input is cut off, inflate() makes no more progress and returns an
    // error, which ends the loop without Z_STREAM_END.
    while (result == Z_OK && content.size() <= limit) {
        size_t done = content.size();
        content.resize(done + 65536);
        stream.next_out = reinterpret_cast<Bytef*>(content.data() + done);
        stream.avail_out = 65536;
        result = inflate(&stream, Z_NO_FLUSH);
        content.resize(content.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END || content.size() > limit) return {};
    return content;
}
