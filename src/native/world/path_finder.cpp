/*
 * Finds shortest ways over a grid of free and blocked tiles. setBlocks() must come first and
 * discards what was derived from the old grid. reachable() turns a wish into a tile that can be
 * walked to, using regions of connected tiles that are worked out on first need; find() then
 * searches a way there with A*. Both rely on canStep() for the rule about corners.
 */
#include "native/world/path_finder.h"

#include <array>
#include <limits>

namespace {

// A diagonal is about 1.4 times as long as a straight step; whole numbers let the costs serve as
// bucket indices.
constexpr uint32_t kStraight = 10, kDiagonal = 14;

// The cost if nothing were in the way: 5 across and 2 down give 50 + 8 = 58, two diagonals and
// three straight steps. It never exceeds the true cost, which the search needs to find a shortest
// way.
uint32_t estimate(Tile a, Tile b) {
    auto dx = static_cast<uint32_t>(std::abs(a.x - b.x));
    auto dy = static_cast<uint32_t>(std::abs(a.y - b.y));
    return kStraight * std::max(dx, dy) + (kDiagonal - kStraight) * std::min(dx, dy);
}

// Tiles to go on from, those on the shortest expected way first. A step raises the expected cost of the whole way by at
// most twice a diagonal, so a ring of buckets sorts them.
class Frontier {
public:
    explicit Frontier(uint32_t least) : least_(least) {}
    bool empty() const { return waiting_ == 0; }
    void add(Tile tile, uint32_t expected) {
        buckets_[expected % kBuckets].push_back(tile);
        ++waiting_;
    }
    // Must not be called when empty, as the loop would find no bucket to stop at.
    Tile take() {
        while (buckets_[least_ % kBuckets].empty()) ++least_;
        std::vector<Tile>& bucket = buckets_[least_ % kBuckets];
        Tile tile = bucket.back();
        bucket.pop_back();
        --waiting_;
        return tile;
    }

private:
    // Waiting costs lie between least_ and least_ + 28, so 32 buckets never mix two different
    // costs.
    static constexpr uint32_t kBuckets = 32;
    std::array<std::vector<Tile>, kBuckets> buckets_;
    size_t waiting_ = 0;
    uint32_t least_;                               // no expected cost is below it
};

}  // namespace

void PathFinder::setBlocks(int width, int height, std::vector<uint8_t> blocked) {
    width_ = width;
    height_ = height;
    blocked_ = std::move(blocked);
    regions_.clear();
    visits_.assign(blocked_.size(), {});
    search_ = 0;
}

// A diagonal needs both tiles beside it free, so nobody cuts a corner. The start itself is not
// tested, which lets a figure leave a blocked tile.
bool PathFinder::canStep(Tile from, int direction) const {
    Tile step = kSteps[direction];
    if (blocked(from + step)) return false;
    return direction % 2 == 0 || (!blocked({from.x + step.x, from.y}) && !blocked({from.x, from.y + step.y}));
}

void PathFinder::findRegions() {
    regions_.assign(blocked_.size(), 0);
    uint32_t region = 0;
    std::vector<Tile> open;
    auto claim = [&](Tile tile) {
        if (blocked(tile) || regions_[at(tile)]) return;
        // Marked when added rather than when taken, so no tile enters the list twice. 0 stays for
        // blocked tiles.
        regions_[at(tile)] = region;
        open.push_back(tile);
    };
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
            if (blocked({x, y}) || regions_[at({x, y})]) continue;
            ++region;
            claim({x, y});
            while (!open.empty()) {
                const Tile tile = open.back();
                open.pop_back();
                // A diagonal step needs the straight ones beside it, so these are enough.
                for (int direction = 0; direction < 8; direction += 2) claim(tile + kSteps[direction]);
            }
        }
}

Tile PathFinder::reachable(Tile from, Tile wanted) {
    if (regions_.empty()) findRegions();
    if (!inside(from)) return from;
    // Somebody put onto a blocked tile may leave it for any free one beside it.
    auto open = [&](Tile tile) {
        if (tile == from) return true;
        if (blocked(tile)) return false;
        if (regions_[at(from)]) return regions_[at(tile)] == regions_[at(from)];
        for (int direction = 0; direction < 8; ++direction)
            if (canStep(from, direction) && regions_[at(from + kSteps[direction])] == regions_[at(tile)]) return true;
        return false;
    };
    wanted = {std::clamp(wanted.x, 0, width_ - 1), std::clamp(wanted.y, 0, height_ - 1)};
    if (open(wanted)) return wanted;
    Tile best = from;
    constexpr int kTies = 4096;
    auto far = [&](Tile tile) {                    // as the eye sees it; among equals the one nearer to the start
        int dx = tile.x - wanted.x, dy = tile.y - wanted.y;
        // The second part stays below kTies, so it decides only between equal distances. On large
        // maps the product exceeds 32 bits.
        return (static_cast<int64_t>(dx) * dx + static_cast<int64_t>(dy) * dy) * kTies + std::min(kTies - 1, distance(tile, from));
    };
    int64_t least = far(best);
    // Tiles of a ring are at least ring away from the wanted one. With a free tile found one step
    // off diagonally, least is below 3 * 4096, and ring 2, at 4 * 4096, is not searched.
    for (int ring = 1; static_cast<int64_t>(ring) * ring * kTies <= least; ++ring)
        for (int side = 0; side < 4; ++side)
            for (int i = -ring; i < ring; ++i) {
                Tile around[4] = {{i, -ring}, {ring, i}, {-i, ring}, {-ring, -i}};
                Tile tile = wanted + around[side];
                if (inside(tile) && far(tile) < least && open(tile)) {
                    best = tile;
                    least = far(tile);
                }
            }
    return best;
}

std::vector<uint8_t> PathFinder::find(Tile from, Tile to) {
    if (from == to || !inside(from) || blocked(to)) return {};
    // Visits with an older number count as unseen, which saves clearing the whole grid before a
    // search.
    ++search_;
    visits_[at(from)] = {search_, 0, 0, false};
    Frontier frontier(estimate(from, to));
    frontier.add(from, estimate(from, to));
    while (!frontier.empty()) {
        Tile tile = frontier.take();
        if (tile == to) return visitedWay(from, to);
        Visit& here = visits_[at(tile)];
        // A tile is added again when a cheaper way to it turns up; the dearer entry is skipped
        // here.
        if (here.done) continue;
        here.done = true;
        for (uint8_t direction = 0; direction < 8; ++direction) {
            if (!canStep(tile, direction)) continue;
            Tile next = tile + kSteps[direction];
            uint32_t cost = here.cost + (direction % 2 ? kDiagonal : kStraight);
            Visit& there = visits_[at(next)];
            if (there.search == search_ && (there.done || there.cost <= cost)) continue;
            there = {search_, cost, direction, false};
            frontier.add(next, cost + estimate(next, to));
        }
    }
    return {};
}

// Walks back from the goal, where adding 4 reverses a direction: a tile entered by 6 is left by 2.
// The last step therefore comes first, and Motion takes its next one from the back.
std::vector<uint8_t> PathFinder::visitedWay(Tile from, Tile to) const {
    std::vector<uint8_t> steps;
    for (Tile tile = to; !(tile == from);) {
        uint8_t direction = visits_[at(tile)].direction;
        steps.push_back(direction);
        tile = tile + kSteps[(direction + 4) % 8];
    }
    return steps;
}
