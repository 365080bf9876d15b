// Figures inside widgets: the player's own, and previews of clothes, weapons and wings. A whole player with all
// effects, also another one, is a PlayerFigure (ui/players/player_figure.h).
#pragma once
#include <optional>
#include <string_view>

#include "app/myutil/look.h"
#include "engine/widgets.h"

namespace MyUtil {

struct FigureOptions {                             // in this order
    std::optional<Vec2> pos = {};                  // in the widget; else its middle
    float offX = 0, offY = 0;
    std::optional<int> zOrder = {};
    int dir = 4, state = 0;                        // directions 0 up to 7 clockwise; a Const::STATE_
    float scale = 1;
    bool isBig = false;
    std::string_view cType = {};                   // "weapon", "wing", else clothes
    double delay = 0;                              // seconds a frame
};

// One part of a figure, moving. With "ended" it moves once and keeps its last frame.
Node showBinCloth(Node widget, const Value& partId, const FigureOptions& options = {}, std::function<void()> ended = {});

struct FigureParts { Node cloth, weapon, wing; };
FigureParts showPlayerModal(Node widget, const Value& clothId, const Value& weaponId, const Value& wingId, FigureOptions options = {},
                            std::function<void()> ended = {});

struct SelfOptions {                               // in this order; ids in place of what the player wears
    int dir = 1;
    bool isBig = false;
    std::optional<float> offX = {}, offY = {};
    Value clothId = {}, weaponId = {}, wingId = {};
    Value feiJianId = {};                          // a flying sword below the feet
    std::optional<float> feijian_offX = {}, feijian_offY = {};
    Value ruMoId = {};                             // a demon form
    std::optional<float> rumo_offX = {}, rumo_offY = {};
};
void showSelfPlayerModal(Node node, const SelfOptions& options = {});          // in place of all that is in the node
void showRuMo(Node node, const SelfOptions& options = {});

}  // namespace MyUtil
