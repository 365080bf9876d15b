/*
 * Turns effect names and colours into effect ids and shows them, either in one holder panel over
 * the windows or on a widget. Names and colours are looked up in two constant tables, and one
 * without a row shows nothing. Between init() and dispose() it also listens for level changes and
 * opens the level-up panel.
 */
#include "app/manager/EffectManager.h"

#include <algorithm>
#include <iterator>

#include "app/Notify.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/dispatcher.h"
#include "engine/view.h"

namespace EffectManager {

namespace {

struct EffectRow {
    std::string_view name;
    int id;
    std::optional<Vec2> place = {};                // from the middle of the screen
    bool noNeedPanel = false;                      // shows without a window, and stays when the windows close
    float scaleX = 1;
};
// clang-format off
constexpr EffectRow effectData[]{
    {"taskAccept", 470021, Vec2{0, 190}, true},
    {"taskFinish", 470022, Vec2{0, 190}, true},
    {"qiangHua", 900005, Vec2{-180, 110}},
    {"levelUp", 470089, Vec2{0, 195}},
    {"xianbanUp", 470039, Vec2{20, 140}},
    {"xiangQian", 900007, Vec2{-200, 50}},
    {"shengXing", 900008, Vec2{-130, 50}},
    {"shengJie", 470035, Vec2{-185, 85}},
    {"zhuansheng", 900016, Vec2{-140, 75}},
    {"skillUp", 900017, Vec2{-200, 75}},
    {"jinSheng", 821001, Vec2{-200, 75}},
    {"heroup", 900009, Vec2{-10, -100}, false, 2},
    {"jmai", 900029, Vec2{-50, -150}},
    {"qianghuaZi", 900006, Vec2{-170, -90}},
    {"xingxing", 900026},
    {"tjShengJie", 900009, Vec2{-100, 35}},
    {"chengjiu", 470035, Vec2{-145, 150}},
    {"anqiSuccess", 409031, Vec2{330, 210}},
    {"anqiFail", 409032, Vec2{330, 210}},
};
// clang-format on

struct ColorRow { uint32_t color; int id; std::string_view mType; };
// The colour must match exactly to find its row; there is no nearest shade.
constexpr ColorRow ColorEffects[]{
    {0x00FF00, 900041, "green"}, {0xD271FF, 900042, "purple"}, {0xFFA500, 900043, "orange"}, {0xFF0000, 900044, "red"}};

constexpr char kHolder[] = "Panel_effect";
EventProxy events;

// "field" is a pointer to the member to compare, so one search serves both tables and either
// column. The result points into a constant table and stays valid; null means no such row.
template <class Row, size_t N, class Field, class Wanted> const Row* find(const Row (&rows)[N], Field field, const Wanted& wanted) {
    auto found = std::ranges::find(rows, wanted, field);
    return found == std::end(rows) ? nullptr : &*found;
}

// As the holder wants it
Value recordOf(const EffectRow& row) {
    Value record = Record{{"name", row.name}, {"id", row.id}, {"loop", 1}, {"noNeedPanel", row.noNeedPanel ? Value(true) : Value()}};
    // Left out at the normal width, so the holder gets a scaleX only from rows that stretch, such
    // as "heroup" with 2.
    if (row.scaleX != 1) record.set("scaleX", row.scaleX);
    // A row without a place, such as "xingxing", passes no anchor and no position.
    if (!row.place) return record;
    // With the centre at (640, 360), "qiangHua" with its offset (-180, 110) lands at (460, 470).
    Vec2 at = View::centre() + *row.place;
    record.set("anchor", Record{{"x", 0.5}, {"y", 0.5}});
    record.set("x", at.x);
    record.set("y", at.y);
    return record;
}

void handleLevelChanged(const Value& event) {
    if (!event["is_sub"]) LayerManager::open("Panel_level_up");            // open already, it counts one more
}

}  // namespace

void init() {
    // Drops the listener of an earlier init(), or one level change would be handled twice.
    dispose();
    events.addEventListener(EVENT_LEVEL_CHANGE, handleLevelChanged);
}

void dispose() { events.removeAllEventListeners(); }

void showEffect(std::string_view name) {
    const EffectRow* row = find(effectData, &EffectRow::name, name);
    // Without a visible window of level 2 or 3 the effect is dropped, not kept for later, unless
    // its row has noNeedPanel.
    if (row && (row->noNeedPanel || LayerManager::hasOpenedAndVisiblePanels(2) || LayerManager::hasOpenedAndVisiblePanels(3)))
        LayerManager::open(kHolder, recordOf(*row));
}

bool isPlayingEffect() { return LayerManager::isPanelOpened(kHolder); }

Image showBinEffect(Node widget, std::string_view name, std::optional<MyUtil::EffectOptions> options, std::function<void()> ended) {
    const EffectRow* row = find(effectData, &EffectRow::name, name);
    if (!row) return {};
    // Options from the caller replace the row's defaults as a whole: "heroup" is stretched to 2
    // only when none are given.
    return MyUtil::showBinEffect(row->id, widget, options.value_or(MyUtil::EffectOptions{.scaleX = row->scaleX, .loop = 1}),
                                 std::move(ended));
}

Image showColorEffect(Node widget, uint32_t color, const MyUtil::EffectOptions& options, std::function<void()> ended) {
    const ColorRow* row = find(ColorEffects, &ColorRow::color, color);
    // For an unknown colour "ended" is not called, so nothing may wait for it.
    return row ? MyUtil::showBinEffect(row->id, widget, options, std::move(ended)) : Image();
}

uint32_t getColorCode(std::string_view kind) {
    const ColorRow* row = find(ColorEffects, &ColorRow::mType, kind);
    // White has no row of its own, so showColorEffect shows nothing for this fallback.
    return row ? row->color : 0xFFFFFF;
}

void removeBinEffectFrom(Node widget) { MyUtil::removeBinEffectFrom(widget); }

}  // namespace EffectManager
