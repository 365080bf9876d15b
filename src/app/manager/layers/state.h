// What the files of LayerManager keep for one game scene.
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

struct State {
    std::unordered_map<std::string, PanelRow> components;
    std::vector<std::pair<std::string, std::shared_ptr<Panel>>> panel_list;   // open ones, the oldest first
    Node baseLayers[kLevels];
    ColorLayer shade;
    std::vector<Node> clickAnim;
    EventProxy events;
    std::shared_ptr<Panel> failed;                 // the last one that could not be built: open() answered it
    int releaseFramesTimer = 0;
    double lastReleaseTime = -1;                   // ms
    struct {                                       // the window that last closed without the player's doing
        double at = -1e9;                          // ms
        Rect box;
        std::vector<Rect> buttons;
    } gone;
    double closedByHandAt = -1e9;                  // ms
};
extern std::unique_ptr<State> state;

bool isInside(const Panel& panel);                 // a page that stands in its host's widget, not on a layer

// placing.cpp
void fillScreen(Node node);
void place(const PanelRow& row, Node widget, const Value& wanted);
void animate(const PanelRow& row, Node widget, std::function<void()> firstStep);
Vec2 notchOffset(const PanelRow& row);
void addOwnShade(const PanelRow& row, Node widget, Vec2 place, const Value& args);
void addClickAnim(Vec2 point);

// sheets.cpp
inline constexpr double ReleaseGap = 30;           // s
void autoReleaseUnusedFrames();

}  // namespace LayerManager::parts
