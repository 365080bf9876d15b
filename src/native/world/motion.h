// How a figure moves and acts: one action after another, in the time of the frames. It draws nothing.
//
// A walking action covers one tile, a running one two where the way is straight. What somebody asked for comes in
// this order: queued walks, the held direction, the way to a tile; without any of them the figure stands, in idle
// actions that follow each other.
#pragma once
#include <deque>
#include <optional>
#include <utility>

#include "native/const.h"
#include "native/world/map.h"

class Motion {
public:
    class Owner {
    public:
        virtual ~Owner() = default;
        virtual double tileTime(bool running) const = 0;   // ms
        virtual bool mayMove() const = 0;
        virtual void tileReached() = 0;
        // These come from update() alone, never inside another call.
        virtual void stepBegan(Tile to) = 0;
        virtual void actionBegan() = 0;
        virtual void actionEnded(int state) = 0;
        virtual void arrived(Tile wanted, int flag) = 0;
    };

    explicit Motion(Owner& owner) : owner_(owner) {}
    void update(WorldMap* map, double ms);

    Tile tile() const { return tile_; }            // the last one reached
    int direction() const { return direction_; }
    Vec2 position() const { return position_; }    // in points; ahead of the tile while moving
    int state() const { return state_; }
    double elapsed() const { return elapsed_; }    // ms of the action
    double duration() const { return duration_; }
    bool moving() const { return leg_.has_value(); }
    bool dead() const { return state_ == Const::STATE_DIE; }

    void place(WorldMap* map, Tile tile, int direction);       // at once, standing
    void turn(int direction) { direction_ = direction & 7; }
    void stop(WorldMap* map);                      // where it stands; the way it was on is kept
    void idle(WorldMap* map);
    void act(WorldMap* map, int state, double ms); // in place of whatever it does
    void slide(WorldMap* map, Tile to, int state, double ms);  // straight there, without a look at the ground
    void die(WorldMap* map);                       // and lie there, whatever comes, until revive()
    void revive() {
        if (dead()) state_ = Const::STATE_IDLE;
    }
    void next() { hurry_ = true; }                 // ends the action with the next frame

    void queueWalk(int direction, int tiles) {
        queue_.push_back({direction & 7, tiles});
        start_ = true;
    }
    void clearQueue() { queue_.clear(); }
    void hold(int direction) {                     // -1 lets go
        held_ = direction;
        start_ = true;
    }

    // To a tile, or the nearest one that can be reached. "arrived" tells the tile that was wanted.
    void travel(WorldMap& map, Tile to, bool running, int flag, bool oneAction = false);
    void clearTravel() {
        travel_.reset();
        done_.reset();
    }
    const std::vector<uint8_t>& steps() const;     // still ahead, the first one last
    std::optional<Tile> destination() const { return travel_ ? std::optional(travel_->wanted) : std::nullopt; }
    int travelFlag() const { return travel_ ? travel_->flag : 0; }

private:
    enum class Way { None, Queue, Held, Travel, Slide };
    struct Walk { int direction, tiles; };
    struct Travel { Tile wanted; bool running; int flag; bool oneAction; Tile from{}; std::vector<uint8_t> steps{}; bool begun = false; };
    struct Leg { Vec2 start; Tile to; double begun, ms; Way way; };     // from one tile to the next

    void begin(int state, double ms);
    void setOut(WorldMap* map);
    bool endAction(WorldMap* map);
    void beginNext(WorldMap* map);
    void findWay(WorldMap& map, Tile from);
    std::pair<Way, int> nextStep(WorldMap& map);   // and its direction
    void beginLeg(WorldMap& map, Way way, int direction);
    void endLeg();
    bool goOn(WorldMap* map);                      // the next tile of a running action
    void breakLeg(WorldMap* map);
    void advance(WorldMap* map, double ms);

    Owner& owner_;
    Tile tile_;
    int direction_ = Const::DIR_DOWN;
    Vec2 position_;
    int state_ = Const::STATE_IDLE;
    double elapsed_ = 0, duration_ = 0;
    int tilesLeft_ = 0;                            // of a running action
    bool hurry_ = false;                           // the action ends with the next frame
    bool start_ = false;                           // there is something to do instead of standing
    bool announce_ = false;                        // the action has not been told yet
    std::optional<Leg> leg_;
    std::deque<Walk> queue_;
    std::optional<Travel> travel_, done_;
    int held_ = -1;
};
