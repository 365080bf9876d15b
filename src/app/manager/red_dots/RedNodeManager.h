// The red dots that tell the player where something can be done. Nothing is remembered of a dot but its picture on the node:
// a check (red_dots/checks.h) finds out anew whether its dot shows, whenever something happened that may change the answer.
//
// A check names its dot by a key. A system says where the dots of its keys sit, beside the window that has the nodes:
//
//     RED_DOTS({"zhuzaoQH", "Panel_casting_base", "tab_1"},
//              {"cardShop", "Panel_shenka", "listview/5", {.offset = {-4, -4}}});
//
// A dot that no check draws is drawn by its window: RedNodeManager::showRed(button, canClaim).
#pragma once
#include <initializer_list>
#include <string>

#include "app/manager/red_dots/checks.h"
#include "engine/node.h"

namespace RedNodeManager {

void init();                                       // listens, and runs the first checks; the login record must be there
void drawOnNewHud();                               // the server may have told everything before the HUD was there
void dispose();

// ---- Where the dots sit

struct RedNodeStyle {
    Vec2 offset = {};                              // from the node's upper right corner
    float scale = 1;
    std::string panel1 = {}, node1 = {};           // its place in PC client mode, where that is another
};
struct RedNodeRow {                                // of RedNodeData
    std::string key;
    std::string panel;                             // a window, a part of the HUD or a page
    std::string node;                              // a name, or a path "lay_fun/so_1027"; a number counts the items of a list
    RedNodeStyle style = {};
};
struct RedNodes { RedNodes(std::initializer_list<RedNodeRow> rows); };
#define RED_DOTS(...) \
    static const RedNodeManager::RedNodes redNodes { __VA_ARGS__ }

RedNodeRow* getRedNodeData(std::string_view key);  // the live row; null for a key that has none

// ---- Drawing. A key whose window is closed, or a node that is not there, does nothing.

bool checkAddOrRemove(std::string_view key, bool show);      // answers "show", so that a check can end with it
void showRed(Node node, bool show, Vec2 offset = {});
void createRedPoint(std::string_view key);
void createRedPoint(Node node, Vec2 offset = {});
void removeRedPoint(std::string_view key);
void removeRedPoint(Node node);
bool checkIsShowRed(std::string_view key);
bool checkIsShowRed(Node node);

// ---- Dots that show until the player has looked: once a day, once a login or once ever.

bool isForceShowRed(const Value& id, const Value& subId = {});          // of a system or an activity, or of a page of it
void updateForceRedStatus(const Value& id, const Value& subId = {});    // it was seen
bool needCheckSubStatus(const Value& id);                               // its pages decide, not a tap on it
bool isForceNodeShowRed(const Value& key);
void updateForceNodeRedStatus(const Value& key);
bool needCheckForceNodeStatus(const Value& key);

// ---- The composites that are hinted at

Value getFusionData();                             // material id without "_", or "lingshi" -> the ids of what is made of it
void addFusionData(const Value& composite, bool noNotify = false);
void removeFusionData(const Value& composite);

}  // namespace RedNodeManager
