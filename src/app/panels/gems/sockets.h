// The gems of the bag and those in the sockets of the equipment's places, and which goes where.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"

namespace Gems {

inline constexpr int kPlaces = 12;
inline constexpr int kGemSockets = 4, kQilinSocket = 5;        // they count from 1

struct Loose {
    std::string id;
    Value item, stone;                             // as it lies in the bag, and its row of GameStone
    int quality = 0;
};
using Bag = std::vector<Loose>;
Bag inBag();                                       // the best first

inline bool isQilin(const Value& stone) { return stone["qilin"] == 1; }

// Those of one place, as they are now. Each colour stands in at most one of them.
class Sockets {
public:
    explicit Sockets(int place);

    bool isLocked(int socket) const;
    bool isEmpty(int socket) const;
    Value gemIn(int socket) const;                 // its item id; nothing without one
    Value stoneIn(int socket) const;
    bool hasAllGems() const;                       // the qilin stone aside

    const Loose* betterThan(int socket, const Bag& bag) const;
    const Loose* newColour(const Bag& bag) const;
    int socketFor(const Value& stone) const;       // that of its colour, else the first empty one; 0 when there is none

private:
    int socketOf(const Value& colour) const;

    Value entries_;
};

// What the gems of all places give, the qilin stones aside; also the attributes that none gives yet.
struct Attribute {
    std::string key;
    double low = 0, high = 0;
    bool isRange = false;
};
std::vector<Attribute> attributes();

std::string totalLevelText();                      // the bonus that the sum of their levels earns, and the next one

}  // namespace Gems
