// The one source of random numbers; a test seeds it.
#pragma once
#include <cstdint>

void seedRandom(uint64_t seed);
int randomInt(int low, int high);                  // both ends included
double randomReal();                               // from 0, below 1
