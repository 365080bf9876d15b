// A player drawn large in a window, with wing, mount, demon form and the aura of the Pangu set.
//
//     <PlayerFigure name="node_effect" w="300" h="340"/>              or any node with a size
//
//     PlayerFigure(widget.get("node_effect")).showOwn();              // and again whenever the own look changes
//     PlayerFigure(widget.get("node_effect"), {.demon = false, .aura = false}).showOwn();
//     PlayerFigure(cell.get("node_modle")).show(Look::ofPlayer(record));
//
// Who looks how is told by Look (myutil/look.h). To preview something, change that part of a Look and show it. A figure
// takes the place of the one before and leaves all else in the node alone.
#pragma once
#include "app/myutil/look.h"
#include "engine/node.h"

struct PlayerFigureOptions {                       // in this order
    bool mount = true, demon = true, aura = true;  // which of the effects show
    int wingFromLevel = Look::kWingLevel;          // of showOwn()
    bool isBig = true;
    int dir = 4, wingDir = 0;
    // From the node's middle, for the art. A figure without art fills the node.
    Vec2 offset{-30, -100}, mountOffset{-30, -138}, demonOffset{0, -100}, auraOffset{0, -120};
    int mountOrder = -10;
};

class PlayerFigure : public Node {
public:
    PlayerFigure() = default;
    explicit PlayerFigure(Node place, const PlayerFigureOptions& options = {});

    const PlayerFigure& show(const Look& look) const;          // {} is nobody
    const PlayerFigure& showOwn() const;

private:
    void draw(const Look& look) const;
};
