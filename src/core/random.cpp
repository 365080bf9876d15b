#include "core/random.h"

#include <random>
#include <utility>

namespace {
std::mt19937_64 source{std::random_device{}()};
}

void seedRandom(uint64_t seed) { source.seed(seed); }

int randomInt(int low, int high) {
    if (low > high) std::swap(low, high);
    // For 1 to 6 the product runs from 0 to below 6, and is cut to 0 to 5. The span is computed as
    // double because it may exceed an int.
    return static_cast<int>(low + static_cast<int64_t>(randomReal() * (static_cast<double>(high) - low + 1)));
}

// The top 53 bits, as many as a double holds exactly, are scaled by 2 to the power of -53.
double randomReal() { return static_cast<double>(source() >> 11) * 0x1.0p-53; }
