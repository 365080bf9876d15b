// Code, tables and the practice game name windows in links, guides and the functions of NPCs, of which the tour taps only some.
// So their files are read for names too.
#include "tour/panel_names.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <sstream>

#include "all_systems.h"
#include "app/ui/panel.h"
#include "engine/files.h"
#include "practice/showcase.h"
#include "tour/missing_panels.h"

namespace {

using Names = std::set<std::string>;
using Leads = std::initializer_list<std::string_view>;

// Those that follow one of the leads. In a comment they are only examples.
Names panelsNamedIn(const std::string& line, Leads leads) {
    Names names;
    if (line.starts_with("//")) return names;
    for (const std::string_view start : {"Panel_", "panel_"}) {
        for (size_t at = line.find(start, 1); at != std::string::npos; at = line.find(start, at + 1)) {
            size_t end = at;
            while (line[end] == '_' || (line[end] > 0 && std::isalnum(line[end]))) ++end;
            const bool isLed = std::ranges::any_of(leads, [&](std::string_view lead) { return line.substr(0, at).ends_with(lead); });
            if (isLed && end - at > start.size()) names.insert(line.substr(at, end - at));
        }
    }
    return names;
}

Names panelsNamedUnder(const std::string& folder, Leads leads = {"\"", ",", "&"}) {
    Names names;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Files::packagePath() + folder)) {
        if (!file.is_regular_file()) continue;
        std::istringstream text(Files::read(file.path().string()).value_or(""));
        for (std::string line; std::getline(text, line);) names.merge(panelsNamedIn(line, leads));
    }
    return names;
}

TEST(Tour, KnowsThePanelsThatCodeAndTablesName) {
    Names named = panelsNamedUnder("src/app");
    named.merge(panelsNamedUnder("res/practice"));
    EXPECT_TRUE(named.contains("Panel_bag"));
    for (const std::string& name : Showcase::subjects()) named.erase(name);
    for (const std::string& name : kMissingPanels)
        EXPECT_TRUE(named.contains(name)) << name << " exists, or nothing names it: take it off the list";
    for (const std::string& node : panelsNamedUnder("uilayout")) named.erase(node);        // nodes have such names too
    std::erase_if(named, [](const std::string& name) { return name.starts_with("panel_"); });      // and those that code makes
    tellUnknown(named, "code or tables name");
}

// A page has no window of its own: a link must name its host.
TEST(Tour, LinksOpenWindowsAndNotPages) {
    Names opened;
    for (const char* folder : {"src/app", "res/practice"})
        opened.merge(panelsNamedUnder(folder, {"open,", "openUI&", "\"open\", \"", "\"openName\": [\"", "LayerManager::open(\""}));
    EXPECT_TRUE(opened.contains("Panel_bag"));
    for (const PanelRow& row : Panels::rows()) opened.erase(row.name);
    tellUnknown(opened, "are opened as windows");
}

}  // namespace

void tellUnknown(Names names, const std::string& by) {
    for (const std::string& name : kMissingPanels) names.erase(name);
    if (names.empty()) return;
    std::string line = "no panel has these names, which " + by + ":";
    for (const std::string& name : names) line += " \"" + name + "\"";
    if (hasAllSystems()) ADD_FAILURE() << line;
    else std::printf("note: %s\n", line.c_str());
}
