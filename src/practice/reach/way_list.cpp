/*
 * Reads the two lists into one, spells out each way from the login on, and checks that every
 * subject of the showcase has one. Completion waits until both files are read, since a way may
 * begin with a window that stands further down or in the other file.
 */
#include "practice/reach/way_list.h"

#include <algorithm>
#include <iterator>
#include <sstream>
#include <stdexcept>

#include "engine/files.h"
#include "practice/showcase.h"

namespace Reach {

namespace {

const std::string kByTaps = "res/reach/by_taps.txt", kNotByTaps = "res/reach/not_by_taps.txt";

// The bag holds only some of the veteran's materials at a time, so fetching the others counts as his own doing.
bool isPlayers(const std::string& step) {
    // "gmsupply;" also begins with gm, so it has to be let through before isCommand() would turn
    // it down.
    return step.starts_with("gmsupply;") || !(isCircumstance(step) || isServerStep(step) || isCommand(step));
}

const Way* find(const std::vector<Way>& ways, const std::string& window) {
    auto found = std::ranges::find(ways, window, &Way::window);
    return found == ways.end() ? nullptr : &*found;
}

void read(const std::string& file, bool pc, std::vector<Way>& ways) {
    // A file that can't be read counts as empty; its windows then turn up as missing in
    // readWays().
    std::istringstream lines(Files::read(file).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        const size_t reason = line.find('#');
        std::istringstream words(line.substr(0, reason));
        Way way;
        if (!(words >> way.window)) continue;
        way.steps.assign(std::istream_iterator<std::string>(words), {});
        // Lines for the other device are dropped before the check for duplicates, so a window may
        // have one line for each device.
        if (std::erase(way.steps, pc ? "(phone)" : "(pc)")) continue;
        std::erase(way.steps, pc ? "(pc)" : "(phone)");
        auto need = [&](bool holds, const char* fault) {
            if (!holds) throw std::runtime_error(file + ", " + way.window + ": " + fault);
        };
        need(!find(ways, way.window), "it is listed twice");
        if (file == kByTaps) {
            // The way is not completed yet: the name of a window it starts from passes here as a
            // tap.
            need(std::ranges::all_of(way.steps, isPlayers), "its way is not one of taps");
        } else {
            need(reason != std::string::npos, "say why no tap opens it");
            way.kind = way.steps.empty() ? Way::Kind::onlyListed : Way::Kind::afterCause;
        }
        ways.push_back(way);
    }
}

// A way that begins with another window's name goes on from there.
void complete(Way& way, const std::vector<Way>& ways) {
    for (size_t depth = 0; !way.steps.empty(); ++depth) {
        const Way* before = find(ways, way.steps.front());
        if (!before) return;
        // With ways for A "x", B "A y" and C "B z", C becomes "A y z" and then "x y z". More
        // rounds than there are ways can only mean a circle.
        if (depth > ways.size() || before == &way || before->kind == Way::Kind::onlyListed)
            throw std::runtime_error("res/reach, " + way.window + ": no way leads to " + before->window);
        way.steps.erase(way.steps.begin());
        way.steps.insert(way.steps.begin(), before->steps.begin(), before->steps.end());
        // Kind's values are in rising order, so a way that goes on from one with a cause needs
        // that cause too.
        way.kind = std::max(way.kind, before->kind);
    }
}

}  // namespace

std::vector<Way> readWays(bool pc) {
    std::vector<Way> ways;
    read(kByTaps, pc, ways);
    read(kNotByTaps, pc, ways);
    for (Way& way : ways) complete(way, ways);
    // All the missing ones are gathered first, so that one run names them all.
    std::string missing;
    for (const std::string& subject : Showcase::subjects())
        if (!find(ways, subject)) missing += " " + subject;
    if (!missing.empty()) throw std::runtime_error(kByTaps + " has no way to" + missing);
    return ways;
}

bool isServerStep(const std::string& step) { return step.starts_with('[') && step.ends_with(']'); }
bool isCommand(const std::string& step) { return step.starts_with("gm"); }
// A server step may hold an equals sign in its text, so it is ruled out first.
bool isCircumstance(const std::string& step) { return !isServerStep(step) && step.find('=') != std::string::npos; }

}  // namespace Reach
