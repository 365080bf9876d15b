/*
 * Turns what a window shows into sorted lines of text, keeps them in one file per device and
 * window, and tells how two folders of such files differ. The node walkers give multisets of
 * lines, which addChange subtracts from each other. It gathers the result in lines_ until end
 * appends it to the file as a chapter: a title, then indented lines. So begin comes first for each
 * window, and end after the changes of each chapter. Reading relies on the same indent and on the
 * same device/window layout of the folders that the writing side produces.
 */
#include "tour/record.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <map>
#include <regex>
#include <sstream>

#include "engine/inspect.h"
#include "engine/widgets.h"
#include "tour/texts.h"

namespace fs = std::filesystem;

namespace {

constexpr char kIndent[] = "  ";                   // of a line within its chapter

// Masks what differs from run to run: "01:20:00" and "30秒" both become "#". 分钟 stands before 分 in
// the pattern because the first alternative that matches wins, and 钟 would be left over otherwise.
// Line breaks become spaces, since the record is read back line by line.
std::string withoutClocks(const std::string& words) {
    static const std::regex clock("[0-9]+(:[0-9]+)+|[0-9]+(秒|分钟|分)");
    std::string masked = std::regex_replace(words, clock, "#");
    std::ranges::replace(masked, '\n', ' ');
    return masked;
}

std::string pictureOf(const Node& node) {
    if (scene::isKind(node, "Image")) return node.as<Image>().picture();
    return scene::isKind(node, "Button") ? node.as<Button>().picture() : "";
}

// Within its window, whose name the record's file bears.
std::string placeOf(const Node& node) {
    // Cuts off the first part of the path: "Panel_bag/list/icon" gives "list/icon". A path without
    // a slash is the window itself and is called "ground".
    const std::string path = pathOf(node);
    size_t end = path.find('/');
    return end == std::string::npos ? "ground" : path.substr(end + 1);
}

bool isRedDot(const Node& node) { return scene::isKind(node, "Image") && node.as<Image>().picture() == "rednode.png"; }
std::string redDot(const Node& dot) { return placeOf(dot.parent()) + " has a red dot"; }

using Words = std::map<uint32_t, std::string>;     // by node

// A hidden node hides all that is below it. A red dot is told by its parent's place and ends the
// walk there. A node that has no words, picture or state to tell adds no line, but its children
// are still visited.
void collect(const Node& node, const Words& words, std::multiset<std::string>& things) {
    if (!node.visible()) return;
    if (isRedDot(node)) {
        things.insert(redDot(node));
        return;
    }
    std::string looks;
    if (auto text = words.find(node.id().index); text != words.end()) looks += " \"" + withoutClocks(text->second) + "\"";
    if (std::string picture = pictureOf(node); !picture.empty()) looks += " " + picture;
    if (node.gray()) looks += " grey";
    if (scene::isKind(node, "CheckBox")) looks += node.as<CheckBox>().selected() ? " ticked" : " not ticked";
    if (!looks.empty()) things.insert(placeOf(node) + looks);
    if (scene::isKind(node, "RichText")) return;
    for (const Node& child : node.children()) collect(child, words, things);
}

}  // namespace

std::multiset<std::string> thingsIn(const Node& root) {
    Words words;
    for (const Inspect::Writing& text : Inspect::writings(root))
        if (!text.moving) words[text.node.id().index] = text.words;
    std::multiset<std::string> things;
    collect(root, words, things);
    return things;
}

// Unlike collect, this goes on below hidden nodes and asks the dot alone whether it is visible.
std::multiset<std::string> redDotsIn(const Node& root) {
    std::multiset<std::string> dots;
    std::function<void(const Node&)> look = [&](const Node& node) {
        if (isRedDot(node) && node.visible()) dots.insert(redDot(node));
        for (const Node& child : node.children()) look(child);
    };
    look(root);
    return dots;
}

// Writing --------------------------------------------------------------------------------------------------------

static const char* folder() { return std::getenv("TOUR_RECORD"); }

// begin may be called only when this holds, since it makes a path of the folder's name, which is
// null when TOUR_RECORD is not set.
bool TourRecord::wanted() { return folder(); }

void TourRecord::begin(const std::string& device, const std::string& window) {
    lines_.clear();
    file_ = fs::path(folder()) / device / window;
    fs::create_directories(file_.parent_path());
    std::ofstream(file_, std::ios::trunc);
}

// Duplicates count: from {a, a, b} to {a, c} it adds "no longer a", "no longer b" and "now c".
// With nothing before, the lines are a first look and go without "now".
void TourRecord::addChange(const std::multiset<std::string>& before, const std::multiset<std::string>& after) {
    std::vector<std::string> gone, come;
    std::ranges::set_difference(before, after, std::back_inserter(gone));
    std::ranges::set_difference(after, before, std::back_inserter(come));
    for (const std::string& thing : gone) add("no longer " + thing);
    for (const std::string& thing : come) add((before.empty() ? "" : "now ") + thing);
}

// The title must not begin with the indent, or read would take it for a line of the chapter
// before.
void TourRecord::end(const std::string& title) {
    std::ofstream out(file_, std::ios::app);
    out << title << "\n";
    for (const std::string& line : lines_) out << kIndent << line << "\n";
    lines_.clear();
}

// Comparing ------------------------------------------------------------------------------------------------------

namespace {

struct Chapter {
    std::string title;
    std::multiset<std::string> lines;
};
using Chapters = std::vector<Chapter>;

// A file that can't be opened gives no chapters, which compare takes for a window that this side
// lacks.
Chapters read(const fs::path& file) {
    Chapters chapters;
    std::ifstream in(file);
    auto chapter = chapters.end();
    for (std::string line; std::getline(in, line);) {
        if (line.starts_with(kIndent)) {
            // The size of the array counts its closing zero, hence the minus one.
            if (chapter != chapters.end()) chapter->lines.insert(line.substr(sizeof kIndent - 1));
            continue;
        }
        chapter = std::ranges::find(chapters, line, &Chapter::title);          // a tap may be made again
        // insert may move the whole vector, so the iterator it returns replaces the old one.
        if (chapter == chapters.end()) chapter = chapters.insert(chapter, {line});
    }
    return chapters;
}

// The order makes a whole list of differences usable as a map's key, and equality lets write count
// repeated lines.
struct Difference {
    std::string chapter, line;                     // the line begins with "- " or "+ "
    auto operator<=>(const Difference&) const = default;
};
using Differences = std::vector<Difference>;

// The title comes from after, because before is an empty Chapter when the tap is new.
void compare(const Chapter& before, const Chapter& after, Differences& found) {
    std::vector<std::string> gone, come;
    std::ranges::set_difference(before.lines, after.lines, std::back_inserter(gone));
    std::ranges::set_difference(after.lines, before.lines, std::back_inserter(come));
    for (const std::string& line : gone) found.push_back({after.title, "- " + line});
    for (const std::string& line : come) found.push_back({after.title, "+ " + line});
}

// A chapter that only one side has is a tap that has come or gone.
Differences compare(const Chapters& before, const Chapters& after) {
    if (before.empty()) return {{"a new window", ""}};
    if (after.empty()) return {{"this window is gone", ""}};
    Differences found;
    auto in = [](const Chapters& chapters, const Chapter& like) { return std::ranges::find(chapters, like.title, &Chapter::title); };
    for (const Chapter& old : before)
        if (in(after, old) == after.end()) found.push_back({old.title, "- (this can't be done any more)"});
    // A new chapter is told with all its lines, as it is compared with an empty one. Of a chapter
    // that is gone, the title is enough.
    for (const Chapter& chapter : after) {
        auto old = in(before, chapter);
        if (old == before.end()) found.push_back({chapter.title, "+ (this is new)"});
        compare(old == before.end() ? Chapter() : *old, chapter, found);
    }
    return found;
}

std::string joined(const std::set<std::string>& names) {
    std::string text;
    for (const std::string& name : names) text += (text.empty() ? "" : ", ") + name;
    return text;
}

// Equal entries must be neighbours to be counted together, as they are when they come from sorted
// sets: three times "- a" becomes "- a (3 times)". A chapter's name is written when it changes.
void write(std::ostream& out, const std::string& heading, const Differences& list) {
    out << heading << "\n";
    std::string chapter;
    for (size_t i = 0; i < list.size(); ++i) {
        size_t times = 1;
        while (i + 1 < list.size() && list[i + 1] == list[i]) ++times, ++i;
        if (chapter != list[i].chapter) out << "  " << (chapter = list[i].chapter) << "\n";
        if (!list[i].line.empty()) out << "    " << list[i].line << (times > 1 ? " (" + std::to_string(times) + " times)" : "") << "\n";
    }
    out << "\n";
}

}  // namespace

std::string differences(const fs::path& before, const fs::path& after) {
    // Both sides are searched, so a window that just one of them has is compared too. Both folders
    // must exist, or the iterator throws.
    std::map<std::string, std::set<std::string>> windows;          // and the devices on which each was seen
    for (const fs::path& side : {before, after})
        for (const auto& entry : fs::recursive_directory_iterator(side))
            if (entry.is_regular_file()) windows[entry.path().filename()].insert(entry.path().parent_path().filename());

    // Devices whose differences are identical fall under one key and are reported once, with their
    // names joined.
    std::map<std::string, std::map<Differences, std::set<std::string>>> ofWindows;         // with the devices that share them
    std::map<std::string, std::set<std::string>> places;           // of each line
    for (const auto& [window, devices] : windows)
        for (const std::string& device : devices) {
            Differences found = compare(read(before / device / window), read(after / device / window));
            // A place is a window and a chapter, so the same line on two devices or twice in one
            // chapter still counts as one.
            for (const Difference& one : found) places[one.line].insert(window + ", " + one.chapter);
            if (!found.empty()) ofWindows[window][found].insert(device);
        }

    constexpr size_t kCommon = 6;                  // what so many places share is told once
    std::ostringstream out;
    // Lines that occur in exactly the same set of places share one heading.
    std::map<std::set<std::string>, Differences> common;
    for (const auto& [line, where] : places)
        if (where.size() >= kCommon && !line.empty()) common[where].push_back({*where.begin(), line});
    for (const auto& [where, lines] : common) write(out, "In " + std::to_string(where.size()) + " places, first in", lines);
    for (const auto& [window, variants] : ofWindows)
        for (const auto& [found, devices] : variants) {
            Differences own;
            // A line found in six places was told above and is dropped here, while one found in
            // five stays with each window. An empty line marks a new or vanished window and stays
            // however many there are.
            std::ranges::copy_if(found, std::back_inserter(own), [&](const Difference& one) {
                return one.line.empty() || places[one.line].size() < kCommon;
            });
            if (!own.empty()) write(out, window + " (" + joined(devices) + ")", own);
        }
    return out.str();
}
