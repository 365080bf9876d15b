/*
 * Draws a player from six pieces and redraws only those whose id changed. The state hangs on the
 * node as a Figure, not in the PlayerFigure object, so a short-lived PlayerFigure made anew for
 * the same node finds the pieces already drawn. show() and showOwn() both end in draw() and differ
 * in the own flag, which decides whether a change of avatar redraws the figure.
 */
#include "app/ui/players/player_figure.h"

#include "app/myutil/effects.h"
#include "app/myutil/figures.h"
#include "app/net/dispatcher.h"

namespace {

struct Piece {
    int id = 0;
    Node node;

    // One that stays goes on moving.
    template <class Make> void show(int wanted, Make make) {
        // The same id with a live node is left alone, so its animation does not start over. An id
        // of 0 or less just removes the piece.
        if (wanted == id && node) return;
        node.remove();
        id = wanted;
        node = wanted > 0 ? Node(make()) : Node();
    }
};

struct Figure {
    PlayerFigureOptions options;
    bool own = false;
    Piece cloth, weapon, wing, mount, demon, aura;
};

}  // namespace

PlayerFigure::PlayerFigure(Node place, const PlayerFigureOptions& options) : Node(place) {
    if (!place) return;
    // Only the first construction on a node attaches the state and listens; otherwise each further
    // one would add another listener. The options are replaced every time, and show() or showOwn()
    // must follow to draw with them.
    if (!part<Figure>()) {
        attach<Figure>();
        EventProxy(place).addEventListener(EVENT_AVATAR_CHANGE, [self = *this](const Value&) {
            if (self && self.part<Figure>()->own) self.showOwn();
        });
    }
    part<Figure>()->options = options;
}

const PlayerFigure& PlayerFigure::show(const Look& look) const {
    if (auto* figure = part<Figure>()) {
        // Cleared before drawing, so that a later change of the own avatar does not replace the
        // look shown here.
        figure->own = false;
        draw(look);
    }
    return *this;
}

const PlayerFigure& PlayerFigure::showOwn() const {
    if (auto* figure = part<Figure>()) {
        figure->own = true;
        draw(Look::own(figure->options.wingFromLevel));
    }
    return *this;
}

void PlayerFigure::draw(const Look& look) const {
    // From back to front: wing, demon, cloth at 0, weapon, aura. The mount's order comes from the
    // options and is -10 by default, level with the demon.
    constexpr int kWingOrder = -100, kDemonOrder = -10, kWeaponOrder = 1, kAuraOrder = 2;
    Figure& figure = *part<Figure>();
    const PlayerFigureOptions& options = figure.options;
    auto body = [&](Piece& piece, int id, std::string_view kind, int direction, int order) {
        MyUtil::FigureOptions how{
            .offX = options.offset.x, .offY = options.offset.y, .zOrder = order, .dir = direction, .isBig = options.isBig, .cType = kind};
        piece.show(id, [&] { return MyUtil::showBinCloth(*this, id, how); });
    };
    auto effect = [&](Piece& piece, int id, Vec2 offset, int order) {
        piece.show(id, [&] { return MyUtil::showBinEffect(id, *this, {.offset = offset, .zOrder = order, .forceCreate = true}); });
    };
    body(figure.cloth, look.cloth, "", options.dir, 0);
    body(figure.weapon, look.weapon, "weapon", options.dir, kWeaponOrder);
    body(figure.wing, look.wing, "wing", options.wingDir, kWingOrder);
    // A switched-off effect is passed as id 0, which also removes one drawn earlier.
    effect(figure.mount, options.mount ? look.mount : 0, options.mountOffset, options.mountOrder);
    effect(figure.demon, options.demon ? look.demon : 0, options.demonOffset, kDemonOrder);
    effect(figure.aura, options.aura ? look.aura : 0, options.auraOffset, kAuraOrder);
}
