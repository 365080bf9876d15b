/*
 * Answers with HAS_ALL_SYSTEMS for the macros that leave tests out.
 */
#include "all_systems.h"

bool hasAllSystems() { return HAS_ALL_SYSTEMS; }
