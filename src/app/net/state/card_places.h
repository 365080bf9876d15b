// The places of the divine cards: each rank, from 1, has six slots, from 1. The server counts all places from 0.
#pragma once
#include "core/value.h"

inline constexpr int kCardSlots = 6;

inline int cardPlace(int rank, int slot) { return (rank - 1) * kCardSlots + slot - 1; }
bool beatsWornCard(const Value& card);             // a row of GameCard, in its place
