/*
 * Keeps a figure of the map in step with its value record. Motion does the walking and calls back
 * into tileReached(), stepBegan(), actionBegan(), actionEnded() and arrived(), which write tile
 * and direction into the record, tell the server about the own figure and raise the game's events.
 * update() first obeys a tile written from outside, then moves, then draws anew what the record
 * marks as changed. A listener may take the figure off the map in the middle of this, so onMap is
 * asked again on the way.
 */
#include "native/world/figure.h"

#include "native/event_ids.h"
#include "native/events.h"
#include "native/world/monster_quality.h"
#include "native/world/world.h"

using namespace Const;

static constexpr double kStepTime = 615;           // ms of one walking action at speed 1

// Members start in the order of the class, so the kind is read before the record is moved into
// ghost. It has to stay declared above it.
Figure::Figure(std::string name, CCNetGhost record, bool isOwn)
    : id(std::move(name)), kind(record.NetAttr(net_type).i()), own(isOwn), ghost(std::move(record)) {
    place({number(net_x), number(net_y)}, number(net_dir));
    if (flag(net_dead) && walks()) motion.die(world().map.get());
    // The starting tile counts as known to the server, so tellRest() is silent until the figure
    // has left it.
    restTold_ = motion.tile();
}

void Figure::take(CCNetGhost record) {
    ghost = std::move(record);
    // Stands up first, so that somebody dead whose new record is alive can go on; the record's
    // flag then lays the others down again.
    motion.revive();
    place({number(net_x), number(net_y)}, number(net_dir));
    if (flag(net_dead) && walks()) motion.die(world().map.get());
    // Drawn in full, since the change marks say nothing of how this record differs from the one
    // before.
    dress();
    rename();
}

void Figure::leave() {
    if (!onMap) return;
    // Falls before the nodes go: a second call then does nothing, and the callbacks that ask for
    // it raise no more events.
    onMap = false;
    sprite.remove();
    artefact.remove();
    effects_.clear();
    if (kind == GHOST_FOLLOWER) NativeEvents::raise(EVENT::HOSTEVENT_FOLLOW_REMOVE);
}

void Figure::place(Tile tile, int direction) {
    motion.place(world().map.get(), tile, direction);
    // The record gets the tile at once, as update() could otherwise find the two apart and take
    // the figure back.
    tileReached();
}

void Figure::revive() {
    motion.revive();
    place({number(net_x), number(net_y)}, motion.direction());
    shownAt_ = {-1, -1};                           // a blow may have thrown the sprite elsewhere
}

void Figure::update(double ms) {
    if (walks()) {
        // Where somebody else has written it to be, there it is.
        Tile told{number(net_x), number(net_y)};
        // Tiles it reaches by walking are written to the record by tileReached(), so a difference
        // comes from another hand. It is put there without a walk.
        if (!(told == motion.tile())) place(told, motion.direction());
        if (statuses_[STATUS_TYPE_FREEZE] <= 0) {
            clock_ += ms;
            motion.update(world().map.get(), ms);
            tellRest();
        }
        if (!onMap) return;                        // what it told the game has taken it away
    }
    // Asking clears the marks, so it is done once and both bits are read from the copy.
    int changes = ghost.takeChanges();
    if (changes & CCNetGhost::Look) dress();
    if (changes & CCNetGhost::Plate) rename();
    if (walks()) pose();
}

int Figure::value(int slot) const {
    // Who has no destination has its own tile as target.
    Tile target = motion.destination().value_or(motion.tile());
    switch (slot) {
        case avatar_type: return kind;
        case avatar_state: return motion.state();
        case avatar_x: return motion.tile().x;
        case avatar_y: return motion.tile().y;
        case avatar_dir: return motion.direction();
        case avatar_target_x: return target.x;
        case avatar_target_y: return target.y;
        case avatar_automove_flag: return motion.travelFlag();
        default: return slot >= 0 && slot < avatar_attr_max ? values[static_cast<size_t>(slot)] : 0;
    }
}

bool Figure::flag(int key) const {
    Value value = ghost.NetAttr(key);
    return value.isNumber() ? value.num() > 0 : bool(value);
}

bool Figure::isFoe() const { return kind == GHOST_MONSTER && number(net_pk_relation) == PK_ENEMY; }

bool Figure::isBoss() const { return kind == GHOST_MONSTER && number(net_monster_quality) >= MonsterQuality::Boss; }

bool Figure::drawn() const { return own || !flag(net_shield); }

void Figure::changeStatus(int status, int value) {
    if (status < 0 || status >= static_cast<int>(statuses_.size())) return;
    int& counted = statuses_[static_cast<size_t>(status)];
    // Two freezes and one release leave 1, and update() holds the figure until the count is back
    // at 0.
    counted = status == STATUS_TYPE_YINSHEN ? value : counted + value;
}

double Figure::tileTime(bool running) const {
    double speed = ghost.NetAttr(net_speed).num();
    // A speed of 2 is a factor and gives 307.5 ms, 400 is the time itself. Running halves either:
    // 153.75 and 200 ms.
    const bool isTime = kind == GHOST_FOLLOWER || speed > 100;  // ms of an action, not a factor
    const double factor = speed > 0 ? speed : 1;
    const double action = isTime ? speed : kStepTime / factor;
    return running ? action / 2 : action;
}

bool Figure::mayMove() const { return values[avatar_disable_move] <= 0 && !motion.dead(); }

void Figure::tileReached() {
    if (!walks()) return;
    ghost.set(net_x, motion.tile().x);
    ghost.set(net_y, motion.tile().y);
    ghost.set(net_dir, motion.direction());
}

void Figure::stepBegan(Tile to) {
    ghost.set(net_dir, motion.direction());
    // Forgotten with each step, so that a figure that goes and comes back to the same tile reports
    // its rest again.
    restTold_.reset();
    if (own && world().sendStep) world().sendStep({motion.tile(), to, motion.direction(), motion.state() == STATE_RUN});
}

void Figure::tellRest() {
    // Called with each update that is not frozen, but tells a rest once: the tile is noted before
    // it is sent.
    if (!own || !onMap || motion.moving() || restTold_ == motion.tile()) return;
    restTold_ = motion.tile();
    if (world().sendRest) world().sendRest(motion.tile(), motion.direction());
}

void Figure::actionBegan() {
    if (!onMap) return;
    ghost.set(net_dir, motion.direction());
    NativeEvents::raise(EVENT::HOSTEVENT_DO_ACTION, id, motion.state(), kind);
    if (kind == GHOST_THIS || kind == GHOST_PLAYER) NativeEvents::raise("play_shenshou_action", id, motion.state());
    // The artefact gets as many seconds as the figure needs for its tile, 0.615 at speed 1, or 0.3
    // when it does not move.
    if (artefact) NativeEvents::raise("update_fabao_pos", id, motion.moving() ? tileTime(motion.state() == STATE_RUN) / 1000 : 0.3);
}

void Figure::actionEnded(int state) {
    if (own && onMap) NativeEvents::raise(EVENT::HOSTEVENT_MAINROLE_ACTIONEND, state);
}

void Figure::arrived(Tile wanted, int flag) {
    if (!onMap) return;
    tellRest();                                    // before anything that its arrival makes it ask for
    if (own) NativeEvents::raise(EVENT::HOSTEVENT_AUTOMOVE_END, wanted.x, wanted.y, flag);
    if (kind == GHOST_FOLLOWER) NativeEvents::raise(EVENT::HOSTEVENT_FOLLOW_AUTOMOVE_END, wanted.x, wanted.y);
}
