/*
 * Turns packed colour numbers into Color values or hex text, and strips markup from texts.
 */
#include "app/colours.h"

#include "app/util.h"

namespace game {

Color getColor(uint32_t rgb) { return Color::hex(rgb); }
Color getColor4(uint32_t rgb) { return Color::hex(rgb); }
Color getColorAndAlpha(uint32_t argb) {
    Color color = Color::hex(argb);
    // 0x80FF0000 gets alpha 0x80; up to 0xFFFFFF the alpha stays as Color::hex() gives it.
    if (argb > 0xFFFFFF) color.a = static_cast<uint8_t>(argb >> 24);
    return color;
}

std::string getColor16(const Value& red, const Value& green, const Value& blue) {
    // Only the low byte counts: 256 becomes 0.
    auto part = [](const Value& value) { return value.isNumber() ? static_cast<uint32_t>(value.i64() & 0xFF) : 255u; };
    return util::getColorHex(part(red) << 16 | part(green) << 8 | part(blue));
}

PlainText clearHtmlText(std::string_view text) {
    PlainText plain{{}, 0};
    for (size_t at = 0; at < text.size(); ++at) {
        // A '<' that is never closed is dropped alone and counts as no tag: "a<b" gives "ab" and
        // 0.
        size_t end = text[at] == '<' ? text.find('>', at) : std::string_view::npos;
        if (end != std::string_view::npos) {
            at = end;
            ++plain.tags;
        } else if (text[at] != '<' && text[at] != '>') {
            plain.text += text[at];
        }
    }
    return plain;
}

}  // namespace game
