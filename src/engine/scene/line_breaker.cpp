/*
 * Fills lines from left to right, adding up widths and remembering the last place where the line
 * may end. When the next character or picture would pass the limit, wrap() carries what stands
 * behind that place to a new line; without such a place the line ends right there.
 */
#include "engine/scene/line_breaker.h"

#include <algorithm>
#include <utility>

void LineBreaker::startLine() {
    lines_.emplace_back();
    used_ = 0;
    break_.reset();
    before_ = '\n';
}

void LineBreaker::addGap(float width) {
    if (!line().empty()) used_ += width;
}

void LineBreaker::addPicture(const Run& run, float width) {
    markBreak();
    if (overflows(width)) wrap();
    line().push_back({&run, {}, used_, width});
    used_ += width;
    before_ = U'图';                               // a line may end behind a picture, as behind a Chinese character
}

void LineBreaker::addWords(std::string_view text, const Glyphs::Ruler& ruler, const Run* run) {
    for (size_t end = 0; end < text.size();) {
        const size_t start = end;
        const char32_t character = Glyphs::next(text, end);
        const float advance = ruler.width(character);
        if (Glyphs::mayBreak(before_, character)) markBreak();
        // A space may hang over the limit, so that it does not open the next line.
        if (overflows(advance) && character != ' ') wrap();
        // An empty view at this character, which the lines below lengthen in place.
        if (line().empty() || line().back().run != run) line().push_back({run, text.substr(start, 0), used_, 0});
        Piece& piece = line().back();
        piece.text = {piece.text.data(), piece.text.size() + (end - start)};
        piece.width += advance;
        used_ += advance;
        before_ = character;
    }
}

void LineBreaker::markBreak() {
    if (!line().empty()) break_ = Break{line().size(), line().back().text.size(), used_};
}

// Moves what stands behind the last break to the next line.
void LineBreaker::wrap() {
    if (!break_) return startLine();
    // A break serves once. Until another is marked, the next overflow cuts the word.
    const Break stays = *std::exchange(break_, std::nullopt);
    Line rest;
    Piece& cut = line()[stays.pieces - 1];
    if (stays.bytesOfLast < cut.text.size()) {
        const float kept = stays.width - cut.x;
        rest.push_back({cut.run, cut.text.substr(stays.bytesOfLast), 0, cut.width - kept});
        cut.text = cut.text.substr(0, stays.bytesOfLast);
        cut.width = kept;
    }
    for (size_t i = stays.pieces; i < line().size(); ++i) {
        rest.push_back(line()[i]);
        rest.back().x -= stays.width;
    }
    line().resize(stays.pieces);
    // With 90 used and the break at 60, the new line starts with 30 used.
    used_ -= stays.width;
    lines_.push_back(std::move(rest));
}

std::vector<std::string> breakLines(std::string_view text, const Glyphs::Style& style, float width) {
    const Glyphs::Ruler ruler(style);
    LineBreaker breaker(width);
    // A text that ends in "\n" gives an empty last line, and an empty text gives one empty line.
    for (size_t start = 0, end = 0; end < text.size(); start = end + 1) {
        end = std::min(text.find('\n', start), text.size());
        breaker.addWords(text.substr(start, end - start), ruler);
        if (end < text.size()) breaker.startLine();
    }
    std::vector<std::string> lines;
    // The runs are null here, so a line has one piece at the most.
    for (const LineBreaker::Line& line : std::move(breaker).lines()) lines.emplace_back(line.empty() ? "" : line.front().text);
    return lines;
}
