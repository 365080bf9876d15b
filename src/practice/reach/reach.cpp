#include "practice/reach/reach.h"

#include <algorithm>
#include <map>
#include <regex>
#include <stdexcept>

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
        if (!isCircumstance(step) && visit.circumstances == circumstancesOf(taken)) seen[taken] = shownPanels();
        visit.take(step);
        taken.push_back(step);
    }
    waitFor("it does not show at the end of its way", [&] { return shownPanels().contains(way.window); });
    seen[taken] = shownPanels();
}

}  // namespace

std::string walkWays(const std::string& folder, const std::string& pattern) {
    const std::regex wanted(pattern);
    std::vector<Way> ways = readWays(Device::platform() == "windows1");
    std::erase_if(ways, [&](const Way& way) {
        return !std::regex_search(way.window, wanted) && !std::regex_match(Showcase::systemOf(way.window), wanted);
    });
    if (ways.empty()) throw std::runtime_error("no window or page has a name with \"" + pattern + "\"");
    // The longest first: a shorter way that ends on one of them need not be walked again.
    std::ranges::stable_sort(ways, std::greater(), [](const Way& way) { return way.steps.size(); });

    Seen seen;
    std::string faults;
    std::set<std::string> errors;                  // each is told once, with the first way that met it
    for (const Way& way : ways) {
        if (way.kind == Way::Kind::onlyListed || seen[way.steps].contains(way.window)) continue;
        auto blame = [&](const std::string& fault) { faults += "\n  " + way.window + ": " + fault; };
        const ErrorHandler before = setErrorHandler([&](const std::string& error) {
            if (errors.insert(error).second) blame(error);
        });
        try {
            walk(way, folder, seen);
        } catch (const std::runtime_error& error) {
            blame(error.what());
        }
        setErrorHandler(before);
    }
    if (!faults.empty()) throw std::runtime_error("these ways of res/reach fail:" + faults);
    auto count = [&](Way::Kind kind) { return static_cast<int>(std::ranges::count(ways, kind, &Way::kind)); };
    return formatText("the veteran reached %d windows and pages by taps and %d after their cause; %d are only listed",
                      {count(Way::Kind::byTaps), count(Way::Kind::afterCause), count(Way::Kind::onlyListed)});
}

}  // namespace Reach
