// The tour's record: what a player would notice of each window, as text. tools/compare sets the records of two commits side by
// side, so whatever a change does to the player shows, also where no test looks.
#pragma once
#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "engine/node.h"

// One file for each window, in the folder that the variable TOUR_RECORD names. Each happening is a chapter: its title, then what
// was noticed, a line each.
class TourRecord {
public:
    static bool wanted();                          // the variable is set

    void begin(const std::string& device, const std::string& window);
    void add(std::string line) { lines_.push_back(std::move(line)); }
    void addChange(const std::multiset<std::string>& before, const std::multiset<std::string>& after);
    bool isEmpty() const { return lines_.empty(); }
    void end(const std::string& title);            // of what was added since the last one

private:
    std::filesystem::path file_;
    std::vector<std::string> lines_;
};

// What the player sees there, a line for each thing: its words, its picture, whether it is grey, ticked or has a red dot.
// Clocks are masked, and what moves is left out.
std::multiset<std::string> thingsIn(const Node& root);
// These alone, in the same words, also those on what is folded away.
std::multiset<std::string> redDotsIn(const Node& root);

// Empty when both folders hold the same.
std::string differences(const std::filesystem::path& before, const std::filesystem::path& after);
