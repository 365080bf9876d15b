/*
 * Carries out the game's orders to one figure through a handle that may be empty. Most orders go
 * through FIGURE and are dropped, not kept for later, while the figure is off the map; getters
 * answer with an empty or zero value when there is no figure. Movement is left to the figure's
 * Motion, looks to the figure itself, and lasting state such as death is written to its ghost. The
 * methods are const because they change the figure, not the handle.
 */
#include "native/world/avatar.h"

#include "native/events.h"
#include "native/world/figure.h"
#include "native/world/world.h"

using namespace Const;

// Orders reach only figures that are on the map.
#define FIGURE \
    if (figure_ && figure_->onMap) figure_
// Holds the whole return statement, so nothing after it in a method is reached.
#define NODE(member) return figure_ ? Node(figure_->member) : Node()

namespace {

// Null while no map is loaded; callers that dereference it check first.
WorldMap* map() { return world().map.get(); }

// Others stay where the server has thrown them, while the own figure goes on to the tile that was tapped.
void slide(Figure& figure, Tile to, int state, double ms) {
    if (!figure.own) figure.motion.clearTravel();
    figure.motion.slide(map(), to, state, ms);
}

}  // namespace

CCNetGhost Avatar::getNetGhost() const { return figure_ ? figure_->ghost : CCNetGhost(); }
int Avatar::PAttr(int slot) const { return figure_ ? figure_->value(slot) : 0; }
void Avatar::addPAttr(int slot, int change) const {
    // The range is checked before the cast, which would turn a negative slot into a huge index.
    if (figure_ && slot >= 0 && slot < avatar_attr_max) figure_->values[static_cast<size_t>(slot)] += change;
}

void Avatar::startAutoMoveToPos(int x, int y, int flag) const {
    bool walking = flag == walk_to_pos || flag == walk_to_npc;
    // FIGURE is itself an "if", so an "else" written after this line would belong to it and not to
    // the check of the map.
    if (map()) FIGURE->motion.travel(*map(), {x, y}, !walking, flag);
}
void Avatar::autoMoveOneStep(int x, int y) const {
    if (map()) FIGURE->motion.travel(*map(), {x, y}, true, 0, true);
}
void Avatar::clearAutoMove() const { FIGURE->motion.clearTravel(); }
void Avatar::moveInDirection(int direction) const {
    // A real direction gives up the travel under way; a negative one goes to hold() alone and
    // leaves the travel be.
    if (direction >= 0) clearAutoMove();
    FIGURE->motion.hold(direction);
}
void Avatar::addWalkPath(int direction, int tiles) const {
    if (tiles > 0) FIGURE->motion.queueWalk(direction, tiles);
}

// Looks through the square around the target, 9 tiles for a range of 1, for the nearest free tile
// that the figure can get to. Nothing when there is none, or when figure, target or map is
// missing.
std::optional<Tile> Avatar::findAttackPosition(const Value& ghostId, int range) const {
    FigureRef target = world().find(ghostId);
    if (!figure_ || !target || !map()) return std::nullopt;
    PathFinder& paths = map()->paths();
    Tile own = figure_->motion.tile(), at = target->motion.tile();
    std::optional<Tile> best;
    for (int y = at.y - range; y <= at.y + range; ++y)
        for (int x = at.x - range; x <= at.x + range; ++x) {
            Tile tile{x, y};
            // The cheap checks come first, so that a path is searched only for a tile that would
            // beat the best so far. Of equally near tiles the first found stays, by rows from the
            // smallest y.
            if (paths.blocked(tile) || (best && distance(own, tile) >= distance(own, *best))) continue;
            // reachable() may answer with another tile than the one asked for; only an exact match
            // counts.
            if (paths.reachable(own, tile) == tile) best = tile;
        }
    return best;
}

void Avatar::handleNotifyUseSkill(int state, int x, int y, double ms, int, int, int) const {
    if (!figure_ || !figure_->onMap) return;
    Motion& motion = figure_->motion;
    // Turns before the slide begins, as the direction is reckoned from the tile where the figure
    // stands now.
    handleNotifyTurn(directionTo(motion.tile(), Tile{x, y}, motion.direction()));
    if (state == STATE_WALK || state == STATE_RUN) slide(*figure_, {x, y}, state, ms);
    else motion.act(map(), state, ms);
}
void Avatar::handleNotifyHitBack(int x, int y, int state, double ms) const {
    // The slide takes half the time given: 300 ms become 150.
    if (figure_ && figure_->onMap) slide(*figure_, {x, y}, state, ms / 2);
}
void Avatar::handleNotifyTurn(int direction) const {
    if (!figure_ || !figure_->onMap) return;
    figure_->motion.turn(direction);
    // Keeps the ghost's direction within 0 to 7: 9 becomes 1 and -1 becomes 7.
    figure_->ghost.set(net_dir, direction & 7);
}
void Avatar::handleNotifyStop(int direction, int x, int y) const {
    if (!figure_ || !figure_->onMap) return;
    // 0, 0 stands for "no position": the figure then stops where it is and only turns.
    if (x || y) return figure_->place({x, y}, direction);
    figure_->motion.stop(map());
    handleNotifyTurn(direction);
}
void Avatar::handleNotifyDie(int) const {
    if (!figure_) return;
    // Written even while the figure is off the map, so that the ghost counts as dead there too;
    // only the motion needs the map.
    figure_->ghost.setNetValue(net_dead, true);
    FIGURE->motion.die(map());
}
void Avatar::handleNotifyRelive() const {
    if (!figure_) return;
    // As with dying, the ghost changes in any case and only the revival needs the map.
    figure_->ghost.setNetValue(net_dead, false);
    FIGURE->revive();
}
void Avatar::nextAction() const { FIGURE->motion.next(); }
void Avatar::remAllAction() const { FIGURE->motion.clearQueue(); }
void Avatar::doIdle() const { FIGURE->motion.idle(map()); }
void Avatar::handleStatusChange(int status, int value) const { FIGURE->changeStatus(status, value); }

Node Avatar::getSprite() const { NODE(sprite); }
Node Avatar::getSprite2() const { NODE(body); }
Node Avatar::getNameSprite() const { NODE(plate); }
Node Avatar::getDressSprite(int part) const {
    // Parts are 0 to 2; others give an empty node instead of an index out of range.
    if (part < 0 || part > 2) return {};
    NODE(dresses[static_cast<size_t>(part)]);
}
Node Avatar::getWingEffectSprite() const { NODE(wingEffect); }
Node Avatar::getFaBaoSprite() const { NODE(artefact); }
float Avatar::getCurHeight() const { return figure_ ? figure_->height() : 0; }

void Avatar::handleAvatarChange() const { FIGURE->dress(); }
void Avatar::updateName(bool) const { FIGURE->rename(); }
void Avatar::updateFaBaoPos() const {
    // A sprite that is there proves that figure_ is set, so it needs no check of its own.
    if (getFaBaoSprite()) NativeEvents::raise("update_fabao_pos", figure_->id, 0);
}
void Avatar::showBloodBar(double change, bool) const {
    if (!figure_) return;
    figure_->showBlood();
    // Only a loss makes a figure flinch, and never the own one; the bar shows on any change.
    if (change < 0 && !figure_->own) figure_->flinch();
}
void Avatar::setShowHide(bool shown) const {
    // The ghost holds the opposite, whether the figure is hidden, and takes it off the map too.
    if (figure_) figure_->ghost.setNetValue(net_shield, !shown);
}
void Avatar::setShaderName(std::string_view name) const { FIGURE->setShader(name); }
void Avatar::setColor(Color color) const { FIGURE->setTint(color); }

void Avatar::addEffect(const Value& key, int effect, int order, float x, float y, float scale, bool, bool) const {
    FIGURE->addEffect(key.str(), effect, order, {x, y}, scale);
}
// Finds the effect by the same text of the key under which addEffect() put it.
void Avatar::remEffect(const Value& key) const { FIGURE->remEffect(key.str()); }

void Avatar::initEffectIds(int appearing, int then, int top, int bottom, int topLoop, int bottomLoop) const {
    FIGURE->layTrap({appearing, then, top, bottom, topLoop, bottomLoop});
}
// Has to be called once the figure is on the map; an earlier call draws nothing later on.
void Avatar::initRangePars(int, int width, int height) const { FIGURE->drawRange(width, height); }
