// What the files of LayerManager keep for one game scene, and what they offer each other.
#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "app/manager/layers/LayerManager.h"
#include "app/net/dispatcher.h"
#include "engine/widgets.h"

namespace LayerManager::parts {

// The layers from the bottom up; a panel names its own as "layerLv".
enum Level { kHudLevel, kBoardLevel, kWindowLevel, kOverWindowsLevel, kTipsLevel, kLevels };

struct LayerKind { const char* key; const char* node; };
// clang-format off
inline constexpr LayerKind kLayers[] = {           // by level
    {"bottom_layer", "UI_BOTTOM_LAYER"}, {"board_layer", "UI_BOARD_LAYER"}, {"center_layer", "UI_CENTER_LAYER"},
    {"top_layer", "UI_TOP_LAYER"}, {"tips_layer", "UI_TIPS_LAYER"}};
// clang-format on

struct Pressed {
    Vec2 point;
    double time = 0, restsUntil = 0;               // ms
    std::string caption;                           // of the button there, by now
};

struct State {
    std::unordered_map<std::string, PanelRow> components;
    std::vector<std::pair<std::string, std::shared_ptr<Panel>>> panel_list;   // open ones, the oldest first
    Node baseLayers[kLevels];
    ColorLayer shade;
    std::vector<Node> clickAnim;
    EventProxy events;
    std::shared_ptr<Panel> failed;                 // the last one that could not be built: open() answered it
    Node doubleTaps;                               // over all else; takes the taps that nobody means
    Rect resting;                                  // takes no taps for a moment
    double restsUntil = 0;                         // ms
    Pressed pressed;                               // by the last tap, or a quick row of them
    int releaseFramesTimer = 0;
    double lastReleaseTime = -1;                   // ms
};
extern std::unique_ptr<State> state;

// lookup.cpp
std::shared_ptr<Panel> panelOf(const std::string& name);       // an open one
bool isInside(const Panel& panel);                 // a page that stands in its host's widget, not on a layer

// placing.cpp
void fillScreen(Node node);
void place(const PanelRow& row, Node widget, const Value& wanted);
void animate(const PanelRow& row, Node widget, std::function<void()> firstStep);
Vec2 notchOffset(const PanelRow& row);
void addOwnShade(const PanelRow& row, Node widget, Vec2 place, const Value& args);
void addClickAnim(Vec2 point);
void refreshAdaptPanel();

// hud.cpp and keys.cpp
void showBottomUI();                               // the HUD parts and what else shows when the game scene starts
void onKeyboard(const Value& event);

// sheets.cpp
inline constexpr double ReleaseGap = 30;           // s
void autoReleaseUnusedFrames();

}  // namespace LayerManager::parts
