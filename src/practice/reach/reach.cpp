/*
 * Checks that the windows can be reached by the ways written down for them. walkWays() chooses the
 * ways by a pattern, walkInParts() deals them out to forked processes, and each process walks its
 * part and leaves its faults in a text file that the parent gathers. Within one process, what
 * showed along a way is remembered, which spares walking shorter ones. Faults end in one
 * exception; without them a sentence with the counts is returned.
 */
#include "practice/reach/reach.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "core/format.h"
#include "core/report.h"
#include "native/device.h"
#include "practice/reach/taps.h"
#include "practice/reach/visit.h"
#include "practice/showcase.h"

namespace Reach {

namespace {

using Seen = std::map<Steps, std::set<std::string>>;           // what showed after these steps

void walk(const Way& way, const std::string& folder, Seen& seen) {
    Visit visit(folder, way.steps);
    Steps taken;
    for (const std::string& step : way.steps) {
        // What shows is noted for the steps so far only if the visit's circumstances are those
        // that these steps name. The visit is given the whole way at its start, and a window that
        // owes itself to a circumstance named later must not count for a shorter way.
        if (!isCircumstance(step) && visit.circumstances == circumstancesOf(taken)) seen[taken] = shownPanels();
        visit.take(step);
        taken.push_back(step);
    }
    waitFor("it does not show at the end of its way", [&] { return shownPanels().contains(way.window); });
    seen[taken] = shownPanels();
}

// Answers what failed, a line for each fault.
std::string walkAll(std::vector<Way> ways, const std::string& folder) {
    // The longest first: a shorter way that ends on one of them need not be walked again.
    std::ranges::stable_sort(ways, std::greater(), [](const Way& way) { return way.steps.size(); });
    Seen seen;
    std::string faults;
    std::set<std::string> errors;                  // each is told once, with the first way that met it
    for (const Way& way : ways) {
        // Steps not met before get an empty set here, which contains nothing, so the way is
        // walked.
        if (seen[way.steps].contains(way.window)) continue;
        auto blame = [&](const std::string& fault) { faults += "\n  " + way.window + ": " + fault; };
        const ErrorHandler before = setErrorHandler([&](const std::string& error) {
            // insert tells whether the error is new; a repeated one is not blamed on later ways.
            if (errors.insert(error).second) blame(error);
        });
        try {
            walk(way, folder, seen);
        } catch (const std::runtime_error& error) {
            // A failed way ends here, and the next is walked all the same. What it noted before
            // failing stays in seen.
            blame(error.what());
        }
        // The handler refers to blame, which lives only for this round, so the former one must be
        // back before the round ends.
        setErrorHandler(before);
    }
    return faults;
}

// In a process of its own, which leaves its faults in a file.
[[noreturn]] void walkApart(const std::vector<Way>& ways, const std::string& folder, const std::string& file) noexcept {
    // The stream is a temporary and closes at the end of this statement. That must come before
    // _exit, which flushes nothing. Because of noexcept, an exception that gets this far ends the
    // process with a status other than 0, which the parent reports.
    std::ofstream(file) << walkAll(ways, folder);
    _exit(0);
}

// The same on all cores: each part of the ways in a process of its own.
std::string walkInParts(std::vector<Way> ways, const std::string& folder) {
    constexpr size_t kWaysOfAPart = 12;
    // Processes do not share what they have seen, so a way is spared only if the longer one stands
    // in the same part.
    std::ranges::stable_sort(ways, {}, &Way::steps);           // those that begin alike stay together
    // The library may answer 0 when it does not know the number, and then one process at a time is
    // used.
    const size_t cores = std::max(1u, std::thread::hardware_concurrency());
    std::map<pid_t, std::string> running;          // and the file for the faults
    std::string faults;
    auto takeOne = [&] {
        int status = 0;
        // Takes whichever child ends first and removes it from the running ones, which makes room
        // for the next. An empty answer means that wait() failed or named a process not started
        // here.
        const auto ended = running.extract(wait(&status));
        if (ended.empty()) throw std::runtime_error("a walk was lost");
        std::ostringstream told;
        told << std::ifstream(ended.mapped()).rdbuf();
        faults += told.str();
        if (status != 0) faults += "\n  a walk broke off: walk with a pattern to find it";
    };
    std::filesystem::create_directories(folder);
    // Thirty ways make parts beginning at 0, 12 and 24, the last with six. The beginning also
    // names the part's folder and its file, so no two parts share them.
    for (size_t first = 0; first < ways.size(); first += kWaysOfAPart) {
        if (running.size() == cores) takeOne();
        const std::string place = folder + "/" + std::to_string(first);
        const pid_t child = fork();
        if (child < 0) throw std::runtime_error("the system starts no more processes");
        if (child > 0) {
            running[child] = place + ".txt";
            continue;
        }
        // From here on only the child runs. walkApart does not return, so the child never goes on
        // with the parent's loop.
        const auto from = ways.begin() + static_cast<long>(first);
        walkApart({from, from + static_cast<long>(std::min(kWaysOfAPart, ways.size() - first))}, place, place + ".txt");
    }
    while (!running.empty()) takeOne();
    return faults;
}

}  // namespace

std::string walkWays(const std::string& folder, const std::string& pattern) {
    const std::regex wanted(pattern);
    std::vector<Way> ways = readWays(Device::platform() == "windows1");
    std::erase_if(ways, [&](const Way& way) {
        // Part of a window's name is enough, but a system's name must match as a whole: "bag"
        // takes Panel_bag, and a system only if it is called just that.
        return !std::regex_search(way.window, wanted) && !std::regex_match(Showcase::systemOf(way.window), wanted);
    });
    if (ways.empty()) throw std::runtime_error("no window or page has a name with \"" + pattern + "\"");
    auto count = [&](Way::Kind kind) { return static_cast<int>(std::ranges::count(ways, kind, &Way::kind)); };
    // Counted before the ways that are only listed are dropped, since the sentence names them too.
    const std::string told = formatText("the veteran reached %d windows and pages by taps and %d after their cause; %d are only listed",
                                        {count(Way::Kind::byTaps), count(Way::Kind::afterCause), count(Way::Kind::onlyListed)});
    std::erase_if(ways, [](const Way& way) { return way.kind == Way::Kind::onlyListed; });
    const std::string faults = walkInParts(std::move(ways), folder);
    if (!faults.empty()) throw std::runtime_error("these ways of res/reach fail:" + faults);
    return told;
}

}  // namespace Reach
