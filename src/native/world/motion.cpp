/*
 * Runs a figure through timed actions and moves its position along with them. Orders are only
 * noted down; update() spends the frame's time on the current action, and when that ends,
 * endAction() and beginNext() choose another through nextStep(). A step is a leg from one tile to
 * the next: advance() moves the position along it, and tile_ follows when it ends or is broken
 * off. Arrivals and new actions are told to the owner after the time is spent.
 */
#include "native/world/motion.h"

#include <cmath>
#include <limits>

namespace {

constexpr double kIdleTime = 600;                  // of one idle action
constexpr double kDieTime = 700;
constexpr double kForever = std::numeric_limits<double>::infinity();
constexpr float kDrift = 0.3f;                     // points a ms, back to the middle of the tile

// The server may name any tile.
Tile onMap(const WorldMap* map, Tile tile) {
    if (map) return map->within(tile);
    return {std::clamp(tile.x, 0, kLongestSide - 1), std::clamp(tile.y, 0, kLongestSide - 1)};
}

}  // namespace

// Leaves leg_ alone, so callers end the old leg before this and set a new one after it.
void Motion::begin(int state, double ms) {
    state_ = state;
    elapsed_ = 0;
    duration_ = ms;
    hurry_ = false;
    announce_ = true;
}

void Motion::place(WorldMap* map, Tile tile, int direction) {
    clearQueue();                                  // its steps were counted from the old tile
    // Dropped without breakLeg(), so the owner hears of no tile reached. A travel order survives,
    // and nextStep() finds its way anew from the new tile.
    leg_.reset();
    tile_ = onMap(map, tile);
    direction_ = direction & 7;
    if (map) position_ = map->logicPosToPixesPos(tile_);
    if (!dead()) begin(Const::STATE_IDLE, kIdleTime);
}

// Between two tiles it belongs to the one it is over.
void Motion::breakLeg(WorldMap* map) {
    if (!leg_) return;
    leg_.reset();
    if (map) tile_ = map->pixesPosToLogicPos(position_);
    owner_.tileReached();
}

void Motion::stop(WorldMap* map) {
    if (!leg_ && state_ != Const::STATE_WALK && state_ != Const::STATE_RUN) return;
    breakLeg(map);
    begin(Const::STATE_IDLE, kIdleTime);
}

void Motion::idle(WorldMap* map) {
    if (dead()) return;
    breakLeg(map);
    begin(Const::STATE_IDLE, kIdleTime);
}

void Motion::act(WorldMap* map, int state, double ms) {
    if (dead()) return;
    breakLeg(map);
    // A duration below zero would make update() take negative time and so add to what is left of
    // the frame.
    begin(state, std::max(ms, 1.0));
}

void Motion::slide(WorldMap* map, Tile to, int state, double ms) {
    if (dead()) return;
    breakLeg(map);
    begin(state, std::max(ms, 1.0));
    // Comes after begin(), which sets the elapsed time to 0 and the duration that the leg shares.
    leg_ = Leg{position_, onMap(map, to), 0, duration_, Way::Slide};
    clearQueue();
}

void Motion::die(WorldMap* map) {
    if (dead()) return;
    breakLeg(map);
    queue_.clear();
    travel_.reset();
    held_ = -1;
    begin(Const::STATE_DIE, kDieTime);
}

void Motion::travel(WorldMap& map, Tile to, bool running, int flag, bool oneAction) {
    clearQueue();                                  // the newer order holds
    done_.reset();
    travel_ = Travel{to, running, flag, oneAction};
    // A leg under way will end on its target, so the new way is counted from there.
    findWay(map, leg_ ? leg_->to : tile_);
    if (leg_ && leg_->way == Way::Travel) leg_->way = Way::None;   // the step under way is no part of the new one
    start_ = true;
}

// Who goes to talk to somebody stops before them.
void Motion::findWay(WorldMap& map, Tile from) {
    PathFinder& paths = map.paths();
    travel_->from = from;
    travel_->steps = paths.find(from, paths.reachable(from, travel_->wanted));
    bool toTalk = travel_->flag == Const::move_to_npc || travel_->flag == Const::walk_to_npc;
    // Steps are stored last first, so erasing at the front shortens the far end: of five steps
    // three remain, of one or two none.
    if (toTalk) travel_->steps.erase(travel_->steps.begin(), travel_->steps.begin() + std::min<ptrdiff_t>(2, std::ssize(travel_->steps)));
}

const std::vector<uint8_t>& Motion::steps() const {
    static const std::vector<uint8_t> kNone;
    return travel_ ? travel_->steps : kNone;
}

std::pair<Motion::Way, int> Motion::nextStep(WorldMap& map) {
    if (!queue_.empty()) return {Way::Queue, queue_.front().direction};    // another machine has looked at the ground
    PathFinder& paths = map.paths();
    if (held_ >= 0) {
        // Tries the direction itself, then its neighbours on either side: 3 gives 3, 4, 2.
        for (int turn : {0, 1, 7})                 // along a wall rather than against it
            if (paths.canStep(tile_, (held_ + turn) % 8)) return {Way::Held, (held_ + turn) % 8};
        return {Way::None, held_};
    }
    if (!travel_) return {Way::None, direction_};
    // The steps fit only the tile they were counted from. A slide, a queued walk or a newly closed
    // area calls for another search.
    if (!(travel_->from == tile_) || (!travel_->steps.empty() && !paths.canStep(tile_, travel_->steps.back()))) findWay(map, tile_);
    if (travel_->steps.empty()) return {Way::None, direction_};
    return {Way::Travel, travel_->steps.back()};
}

void Motion::beginLeg(WorldMap& map, Way way, int direction) {
    direction_ = direction;
    Tile to = tile_ + kSteps[direction];
    // Needs state_ to be set already, as running has its own tile time. The lower limit also keeps
    // advance() from dividing by zero.
    double ms = std::max(20.0, owner_.tileTime(state_ == Const::STATE_RUN));
    leg_ = Leg{position_, to, elapsed_, ms, way};
    // Added to the time already spent, so the second tile of a run lengthens the same action.
    duration_ = elapsed_ + ms;
    // Only queued steps can lead off the map, as canStep() refuses the others; the figure then
    // walks on the spot.
    if (!map.inside(to)) leg_->to = tile_;
    if (way == Way::Travel) travel_->begun = true;
    owner_.stepBegan(to);
}

void Motion::beginNext(WorldMap* map) {
    start_ = false;
    if (dead()) {
        duration_ = kForever;
        return;
    }
    bool allowed = map && owner_.mayMove();
    auto [way, direction] = allowed ? nextStep(*map) : std::pair(Way::None, direction_);
    if (way == Way::None) {
        if (held_ >= 0) direction_ = direction;
        else if (allowed && travel_) {
            if (!travel_->oneAction) done_ = travel_;
            travel_.reset();
        }
        return begin(Const::STATE_IDLE, kIdleTime);
    }
    bool running = way == Way::Held || (way == Way::Travel && travel_->running);
    begin(running ? Const::STATE_RUN : Const::STATE_WALK, 0);
    tilesLeft_ = running ? 2 : 1;
    beginLeg(*map, way, direction);
}

void Motion::endLeg() {
    tile_ = leg_->to;
    // A walk of three tiles leaves the queue after its third leg; until then nextStep() keeps
    // finding it at the front.
    if (leg_->way == Way::Queue && !queue_.empty() && --queue_.front().tiles <= 0) queue_.pop_front();
    if (leg_->way == Way::Travel && travel_ && !travel_->steps.empty()) {
        travel_->steps.pop_back();
        travel_->from = tile_;
    }
    leg_.reset();
    owner_.tileReached();
}

bool Motion::goOn(WorldMap* map) {
    // tilesLeft_ starts at 2 for a run: the first leg leaves 1 and may go on, the second leaves 0
    // and ends the action.
    if (!map || state_ != Const::STATE_RUN || --tilesLeft_ <= 0 || !owner_.mayMove()) return false;
    auto [way, direction] = nextStep(*map);
    if (way == Way::None || direction != direction_) return false;
    beginLeg(*map, way, direction);
    return true;
}

void Motion::advance(WorldMap* map, double ms) {
    elapsed_ += ms;
    if (!map) return;
    if (leg_) {
        auto share = static_cast<float>(std::clamp((elapsed_ - leg_->begun) / leg_->ms, 0.0, 1.0));
        position_ = leg_->start + (map->logicPosToPixesPos(leg_->to) - leg_->start) * share;
        return;
    }
    Vec2 left = map->logicPosToPixesPos(tile_) - position_;
    float far = std::hypot(left.x, left.y);
    float step = kDrift * static_cast<float>(ms);
    // The first case also covers a distance of zero, which must not become a divisor.
    position_ = far <= step ? position_ + left : position_ + left * (step / far);
}

// Whoever stands sets out at once. Where that leads nowhere, the idle action goes on as if nothing had been asked.
void Motion::setOut(WorldMap* map) {
    // beginNext() starts a fresh idle action even when there is nowhere to go, so the old time and
    // announcement are put back.
    double elapsed = elapsed_;
    bool announce = announce_;
    beginNext(map);
    if (state_ != Const::STATE_IDLE) return;
    elapsed_ = elapsed;
    announce_ = announce;
}

// True where the next action may end in the same frame. After a long pause one idle action stands for all.
bool Motion::endAction(WorldMap* map) {
    bool slid = leg_ && leg_->way == Way::Slide;
    if (leg_) endLeg();
    if (!slid && goOn(map)) return true;
    int ended = state_;
    if (travel_ && travel_->oneAction && travel_->begun) travel_.reset();
    beginNext(map);
    // Told after beginNext(), so the owner already sees the new action and gets the old state as
    // the argument.
    owner_.actionEnded(ended);
    return ended != Const::STATE_IDLE && ended != Const::STATE_DIE;
}

void Motion::update(WorldMap* map, double ms) {
    bool more = true;
    while (more) {
        if (start_ && state_ == Const::STATE_IDLE) setOut(map);
        if (hurry_) {
            breakLeg(map);
            // Leaves no time to take, so endAction() follows in this same pass.
            duration_ = elapsed_;
        }
        double take = std::min(ms, duration_ - elapsed_);
        advance(map, take);
        ms -= take;
        if (elapsed_ < duration_) break;
        more = endAction(map);
    }
    if (done_) {
        // Emptied before the call, so that an order given from within arrived() is not lost.
        Travel done = *std::exchange(done_, std::nullopt);
        owner_.arrived(done.wanted, done.flag);
    }
    // However many actions fit into one frame, only the one current at its end is announced.
    if (std::exchange(announce_, false)) owner_.actionBegan();
}
