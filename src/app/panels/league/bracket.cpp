/*
 * Holds the knock-out rounds of 32 guilds and draws them as a bracket, 16 names on each side with
 * lines running towards the middle. The constructor sorts the reply into rounds, and what a guild
 * has won is read from its presence in the round after. draw() rebuilds the nodes and fills
 * touch_tab with the area of each named guild, which markBets() then goes through, so bets have to
 * be marked again after each drawing.
 */
#include "app/panels/league/bracket.h"

#include <algorithm>
#include <cmath>

#include "app/myutil/effects.h"
#include "app/panels/league/league.h"

namespace {

constexpr size_t kGuilds = 32, kPerSide = kGuilds / 2, kRoundsWithLines = 4;
constexpr float kLineLength = 42, kLineWidth = 2;
constexpr Color kOwnGuild{255, 26, 248}, kWon{255, 201, 77}, kNotWon{84, 78, 70};
constexpr int kBetEffect = 470301;

bool holds(const Bracket::Teams& teams, const std::string& team) { return std::ranges::find(teams, team) != teams.end(); }

// The middle of the name at this place of a column, counted from 0.
float heightOf(size_t name, float column, float match) {
    // Each side has 8 matches of two names, and heights count from the bottom. In a column of 800
    // with matches 40 high the pitch is 100, so names 0 and 1 lie at 760 and 740, and name 2 at
    // 660.
    float pitch = column / (kPerSide / 2);
    return column - (static_cast<float>(name / 2) + 0.5f) * pitch + (name % 2 == 0 ? match : -match) / 4;
}

}  // namespace

Bracket::Bracket(const Value& reply) {
    constexpr std::string_view kLists[]{"list32", "list16", "list8", "list4", "list2", "list1"};
    for (size_t round = 0; round < rounds_.size(); ++round)
        for (const Value& entry : reply[kLists[round]].items())
            if (rounds_[round].size() < kGuilds >> round) rounds_[round].push_back(entry["strValue"].str());
}

const Bracket::Teams& Bracket::findTouZhuTeam() const {
    // The search starts at the last pair, as the champion has no match left, and goes back to the
    // latest round that has guilds. If list32 and list16 are filled and list8 is not, it ends at
    // list16. Round 0 is returned even if empty.
    size_t round = rounds_.size() - 2;
    while (round > 0 && rounds_[round].empty()) --round;
    return rounds_[round];
}

std::string Bracket::champion() const { return rounds_.back().empty() ? "" : rounds_.back().front(); }
// The round must have another after it, so the last one may not be asked for. An empty name has
// won nothing.
bool Bracket::hasWon(size_t round, const std::string& team) const { return !team.empty() && holds(rounds_[round + 1], team); }

void Bracket::markBets(const std::function<bool(const std::string& guildId)>& hasBet) const {
    for (const auto& [id, area] : touch_tab) {
        area.get("txt_bet").setVisible(hasBet(id));
        if (hasBet(id)) MyUtil::showBinEffect(kBetEffect, area, {.zOrder = -1});
        else MyUtil::removeBinEffectFrom(area);
    }
}

// Drawing ----------------------------------------------------------------------------------------------------------

void Bracket::draw(Node place, Node nameModel, const Tapped& tapped) {
    place.removeChildren();
    // The old areas were removed with the children, so their entries must go too.
    touch_tab.clear();
    if (!rounds_[0].empty()) drawLines(place, nameModel.size());
    drawNames(place, nameModel, tapped);
}

void Bracket::drawNames(Node place, Node nameModel, const Tapped& tapped) {
    const Teams& teams = rounds_[0];
    for (size_t first = 0; first < teams.size(); first += 2) {
        bool isRight = first >= kPerSide;
        Node match = place.add(nameModel.clone(), 1, "item_name_team_" + std::to_string(first / 2 + 1));
        float top = heightOf(first % kPerSide, place.height(), match.height());
        // The height is that of the upper name's middle, which lies at three quarters of the
        // match's height; hence the anchor of 0.75.
        match.setVisible(true).setAnchor({isRight ? 1.f : 0.f, 0.75f}).setPosition(isRight ? place.width() : 0, top);

        for (size_t seat : {0, 1}) {
            std::string team = first + seat < teams.size() ? teams[first + seat] : "";
            FullName guild = FullName::ofTeam(team);
            Text name = match.get<Text>("name_" + std::to_string(seat + 1)).set(guild.withChannel());
            if (League::isOwnGuild(guild)) name.setColor(kOwnGuild);

            Node area = match.get("lay_" + std::to_string(seat + 1));
            // Only guilds of the latest round can be tapped, and only if a handler was given.
            area.setVisible(tapped && !team.empty() && holds(findTouZhuTeam(), team)).onClick([=] { tapped(team, area); });
            if (!team.empty()) touch_tab[guild.id] = area;
            if (!isRight) continue;
            // The right side mirrors the places of the marks, but only the arrow's picture is
            // flipped.
            for (const Node& mark : area.children()) mark.setX(area.width() - mark.x()).setFlip(mark.name() == "img_arrow", false);
        }
    }
}

// Each guild's line of a round runs inwards from where its last one ended, and turns to meet that of its rival.
void Bracket::drawLines(Node place, Size match) const {
    auto middleOf = [&](size_t firstName, size_t names) {
        return (heightOf(firstName, place.height(), match.h) + heightOf(firstName + names - 1, place.height(), match.h)) / 2;
    };
    for (size_t round = 0; round < kRoundsWithLines; ++round) {
        size_t names = size_t{1} << round;         // that a place of this round stands for
        for (size_t position = 0; position < kGuilds / names; ++position) {
            bool won = position < rounds_[round].size() && hasWon(round, rounds_[round][position]);
            bool isRight = position * names >= kPerSide;
            size_t firstName = position * names % kPerSide;
            // A line starts at the middle of the names it stands for and turns to the middle of
            // the block twice that size. In round 1, position 3 covers names 6 and 7 and heads for
            // the middle of names 4 to 7; with the column of 800 that is from 450 to 500.
            float from = middleOf(firstName, names);
            float to = middleOf(firstName - firstName % (2 * names), 2 * names);
            float start = match.w + static_cast<float>(round) * kLineLength;

            // Won lines lie above the others, so the winner's colour stays on top where two
            // rivals' lines meet.
            Node line = place.add(Node::create(won ? "line_" + std::to_string(round + 1) : "line"), won ? 1 : 0);
            auto stroke = [&](float x, float y, Size size) {
                Node part = line.add(ColorLayer::create(won ? kWon : kNotWon, size));
                part.setAnchor({0, 0}).setPosition(isRight ? place.width() - x - size.w : x, y - kLineWidth / 2);
            };
            stroke(start, from, {kLineLength, kLineWidth});
            // The extra line width lets the upright cover the full thickness of the strokes at
            // both its ends: from 450 to 500 it reaches from 449 to 501.
            stroke(start + kLineLength - kLineWidth, std::min(from, to), {kLineWidth, std::abs(to - from) + kLineWidth});
        }
    }
}
