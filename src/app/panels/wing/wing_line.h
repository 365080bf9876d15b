// The two lines of wings, the ordinary one and that of the elements, as their window needs them.
#pragma once
#include <string>

#include "core/value.h"

class WingLine {
public:
    explicit WingLine(bool ofElements = false) : ofElements_(ofElements) {}

    bool ofElements() const { return ofElements_; }
    int lowest() const { return ofElements_ ? 1 : 0; }
    int upgradeRequest() const;
    int showRequest() const;

    // The player's
    int level() const;
    int shownLevel() const;                        // whose look the figure wears
    double blessing() const;
    double blessingEnd() const;                    // server time in ms, on a level whose blessing does not last

    // Of a level
    Value row(int level) const;                    // nothing beyond the top
    int grade(int level) const { return level - lowest() + 1; }        // as the player counts
    std::string name(int level) const;
    std::string namePicture(int level) const;
    std::string attributeLines(int level, const std::string& valueColor = {}) const;       // unless an attribute has its own

private:
    bool ofElements_;
};
