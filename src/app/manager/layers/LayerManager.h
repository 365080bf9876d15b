// Shows every screen of the client: HUD parts, windows, pop-ups and tips, each opened and closed by name on one of
// five layers.
#pragma once
#include <string>
#include <string_view>

#include "app/ui/panel.h"

namespace LayerManager {

enum PSTATE { Init, ToOpen, Opening, Loading, Creating, Updating, Opened, ToClose, Closing, Closed, Cleaned };

Node init();                                       // when the game scene is built; answers the root of the interface
void dispose();                                    // on every road out of the game

// Answers the panel when the call got past every gate, null when it was refused. An open panel gets onUpdate again.
Panel* open(const std::string& name, const Value& args = {}, bool autoClose = false, bool skipSystemCheck = false);
inline std::function<void(const std::string& name)> onUnknownPanel;    // open() was asked for a name that no panel has
// For hosts: a panel as their page. It stands in the middle of "place" without sound, animation, backdrop and money bar; without
// a place, where its own row says. Null when it was refused or could not be built.
Panel* openPage(const std::string& name, const Value& args, Node place, const std::string& host, const HostTab& tab);
void close(const std::string& name, bool noSound = false, bool byDispose = false);
void closePanelsByLv(int level);
void closeAll(bool byDispose = false);

// A window, or another price: the second half of a double tap does not mean it.
void cameUnderTheFinger();

PanelRow* getComponentByName(const std::string& name);
int getPanelState(const std::string& name);
// These, and getTargetNode, also find the page that an open host shows.
Panel* getPanelByName(const std::string& name);
Value callPanel(const std::string& name, Key function, const Value& args = {});   // one that the panel keeps in its "var"
bool isPanelOpened(const std::string& name);
bool hasOpenedAndVisiblePanels(int level);
void setPanelVisible(const std::string& name, bool visible);
bool isPanelVisible(const std::string& name);
int getPanelLv(const std::string& name);           // -1 for an unknown panel
Panel* getMiniCenter();
Panel* getMiniSkill();

struct BaseLayer { Node layer; int level = -1; };
BaseLayer getLayerByName(std::string_view key);    // "bottom_layer", "board_layer", "center_layer", "top_layer", "tips_layer"
void addToLayer(Node node, std::string_view key, Value z = {});
void setTopLayerVisible(bool visible);
void setBottomVisible(bool visible);
bool isBottomVisible();

Node LoadWidget(std::string_view path);            // an empty node when there is no such layout

// A node of an open panel: a name, or a list that is walked from node to node; numbers count list items from 1.
Node getTargetNode(const std::string& panel, const Value& path);

// Tip balls of the HUD, spectator mode, and what greets the player after login.
void addTipsButton(std::string_view name, std::string_view image, std::function<void(Node ball)> onClick, const std::string& guardPanel = "");
void removeBtnTipsByName(std::string_view name);
void enterWatchWarModel();
void leaveWatchWarModel();
void showGuajiOrVipPanel();

}  // namespace LayerManager
