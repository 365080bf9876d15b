// The knock-out rounds of the league: 32 guilds in two columns, and the lines of those who won, towards the middle.
#pragma once
#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/node.h"

class Bracket {
public:
    using Teams = std::vector<std::string>;        // team texts; 2m-1 and 2m meet in match m

    explicit Bracket(const Value& reply = {});

    const Teams& findTouZhuTeam() const;             // the last one before the champion that has guilds
    std::string champion() const;                  // "" before the final

    // In place of the drawing before. The guilds of the betting round take taps where there is a handler.
    using Tapped = std::function<void(const std::string& team, Node area)>;
    void draw(Node place, Node nameModel, const Tapped& tapped);
    void markBets(const std::function<bool(const std::string& guildId)>& hasBet) const;

private:
    bool hasWon(size_t round, const std::string& team) const;
    void drawNames(Node place, Node nameModel, const Tapped& tapped);
    void drawLines(Node place, Size match) const;

    std::array<Teams, 6> rounds_;                  // of 32, 16, 8, 4, 2 and 1
    std::map<std::string, Node> touch_tab;         // by guild id
};
