/*
 * Photographs windows and pages one after another, then lays the pictures out on captioned sheets.
 * takeShots asks a Showcase for the sights, shows and saves each wanted one, and notes which part
 * of its picture holds the window. Only then does saveSheets clear the game away, because each
 * sheet replaces the scene and sizes the view to itself. A sight that fails to show does not stop
 * the others; the exception at the end names it.
 */
#include "practice/shots.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <regex>
#include <span>
#include <stdexcept>

#include "app/exits.h"
#include "core/format.h"
#include "core/report.h"
#include "engine/files.h"
#include "engine/skin.h"
#include "engine/textures.h"
#include "engine/view.h"
#include "practice/player.h"
#include "practice/showcase.h"

namespace {

namespace fs = std::filesystem;

constexpr int kColumns = 2, kRows = 3;
constexpr size_t kOnSheet = kColumns * kRows;
constexpr Size kCell{1000, 664};                   // a large window keeps nearly its own size
constexpr float kCaption = 34, kGap = 6;

struct Shot {
    std::string name, file;
    Rect part;                                     // what a sheet shows of it, in pixels from the upper left corner
};

// The window and some of what is around it.
Rect partOf(const Sight& sight, Size pixels) {
    constexpr float kAround = 24, kAbove = 48;     // the purse may stand over it
    Rect window = Showcase::windowOf(sight).worldBox();
    Rect whole{0, 0, pixels.w, pixels.h};
    if (window.w < 1 || window.h < 1) return whole;
    Vec2 centre = window.centre() - View::origin();
    float density = pixels.w / View::visible().w;
    // A crop is at least as large as a cell's room for a picture, so a small window is shown with
    // more of its surroundings instead of being enlarged. At density 1 a window of 400 by 300
    // would need 448 by 372 and gets 988 by 624.
    float w = std::max((window.w + 2 * kAround) * density, kCell.w - 2 * kGap);
    float h = std::max((window.h + kAround + kAbove) * density, kCell.h - kCaption - kGap);
    float left = std::clamp(centre.x * density - w / 2, 0.f, std::max(0.f, pixels.w - w));
    // Scene heights grow upwards but picture rows downwards, hence the subtraction from pixels.h.
    // The middle moves up by 12 units because more is kept above the window than below. The inner
    // max keeps the upper bound from falling under zero when the crop is larger than the picture.
    float top = std::clamp(pixels.h - (centre.y + (kAbove - kAround) / 2) * density - h / 2, 0.f, std::max(0.f, pixels.h - h));
    return Rect{std::floor(left), std::floor(top), std::floor(w), std::floor(h)}.cut(whole);
}

void save(const std::string& file) {
    View::frame();
    if (!View::savePicture(file)) throw std::runtime_error("the picture can't be saved: " + file);
}

void saveSheet(std::span<const Shot> shots, const std::string& file) {
    // Rounds up: five shots make (5 + 1) / 2 = 3 rows.
    size_t rows = (shots.size() + kColumns - 1) / kColumns;
    Size size{kCell.w * static_cast<float>(std::min<size_t>(kColumns, shots.size())), kCell.h * static_cast<float>(rows)};
    Node sheet = scene::replaceRoot("sheet");
    View::open({.window = false, .design = size, .pixels = size});
    for (size_t i = 0; i < shots.size(); ++i) {
        const Shot& shot = shots[i];
        Vec2 top{kCell.w * (static_cast<float>(i % kColumns) + 0.5f), size.h - kCell.h * static_cast<float>(i / kColumns)};
        sheet.add(Text::create(shot.name, 24, Skin::textGold)).setPosition(top.x, top.y - kCaption / 2);
        // Shrinks a picture to fit its cell but never enlarges it.
        float scale = std::min({1.f, (kCell.w - 2 * kGap) / shot.part.w, (kCell.h - kCaption - kGap) / shot.part.h});
        sheet.add(Image::create(shot.file).setRegion(shot.part)).setAnchor({0.5f, 1}).setPosition(top.x, top.y - kCaption).setScale(scale);
    }
    save(file);
    Textures::purgeUnused();
    std::puts(file.c_str());
}

void saveSheets(std::span<const Shot> shots, const fs::path& folder) {
    game::cleanGame();
    View::clearFrameHandlers();
    Files::purgeCache();
    auto fileOf = [&](size_t index) { return folder / formatText("sheet-%02d.png", {index + 1}); };
    size_t index = 0;
    for (size_t first = 0; first < shots.size(); first += kOnSheet)
        saveSheet(shots.subspan(first, std::min(kOnSheet, shots.size() - first)), fileOf(index++).string());
    while (fs::remove(fileOf(index))) ++index;     // of an earlier, longer run
}

}  // namespace

void takeShots(const std::string& folder, const std::string& pattern, Size screen) {
    const std::regex wanted(pattern);
    const fs::path place = fs::absolute(folder);
    fs::create_directories(place);
    Player::enterAsVeteran();
    Showcase showcase;
    const std::vector<Sight> sights = showcase.survey();
    std::vector<Shot> shots;
    std::string failed;
    for (size_t i = 0; i < sights.size(); ++i) {
        const Sight& sight = sights[i];
        const std::string name = sight.name();
        // A window whose tabs come next in the list is left out, since the pictures of its pages
        // show it too. This relies on survey() putting a host before its pages.
        bool pagesFollow = i + 1 < sights.size() && sights[i + 1].window == sight.window && sights[i + 1].tabs.size() > sight.tabs.size();
        bool named = std::regex_search(name, wanted) || std::regex_match(Showcase::systemOf(sight.subject), wanted);
        if (pagesFollow || !named) continue;
        Turn turn(name);
        try {
            showcase.show(sight);
            std::string file = (place / (name + ".png")).string();
            save(file);
            // The part is measured while the window is still open, so this has to come before
            // clear().
            shots.push_back({name, file, partOf(sight, screen)});
        } catch (const std::runtime_error& error) {
            failed += name + ": " + error.what() + "\n";
        }
        showcase.clear();
    }
    // Sheets come before the exceptions, so a failure does not cost the pictures that worked. With
    // no shots at all this still removes old sheets, beginning at sheet-01.png.
    saveSheets(shots, place);
    if (!failed.empty()) throw std::runtime_error(failed + "these have no picture");
    if (shots.empty()) throw std::runtime_error("no window or page has a name with \"" + pattern + "\"");
}
