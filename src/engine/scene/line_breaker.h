// Breaks texts into lines: where they allow it, also between two runs. A word that is longer than the line is cut.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/glyphs.h"
#include "engine/scene/markup.h"

class LineBreaker {
public:
    struct Piece {                                 // a run's share of one line
        const Run* run;
        std::string_view text;
        float x, width;
    };
    using Line = std::vector<Piece>;

    explicit LineBreaker(float limit) : limit_(limit) {}  // 0: lines of any length

    void startLine();
    void addGap(float width);
    void addPicture(const Run& run, float width);
    void addWords(std::string_view text, const Glyphs::Ruler& ruler, const Run* run = nullptr);    // the text has to last
    std::vector<Line> lines() && { return std::move(lines_); }

private:
    struct Break {                                 // what stays on the line if it ends here
        size_t pieces, bytesOfLast;
        float width;
    };

    Line& line() { return lines_.back(); }
    bool overflows(float width) { return limit_ > 0 && used_ + width > limit_ + 0.5f && !line().empty(); }
    void markBreak();
    void wrap();

    float limit_;
    std::vector<Line> lines_ = std::vector<Line>(1);
    float used_ = 0;                               // of the last line
    std::optional<Break> break_;
    char32_t before_ = '\n';
};

// A text of one look. Width 0: it breaks only at "\n".
std::vector<std::string> breakLines(std::string_view text, const Glyphs::Style& style, float width);
