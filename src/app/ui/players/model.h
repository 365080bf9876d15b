// What stands on the stage of a window: a creature or a thing that is drawn by an effect, and its grade beside it.
#pragma once
#include <string>

#include "app/myutil/effects.h"

bool hasArt(const Value& effect);

// In place of all that is in the node. While the effect's art is missing a picture shows too: "emblem:blue paw -".
void showModel(Node place, const Value& effect, const std::string& standIn, const MyUtil::EffectOptions& options = {}, float largest = 190);

// The same picture, small, beside a figure whose mount or form is that effect. It takes the place of the one before.
void showStandIn(Node figure, const Value& effect, const std::string& picture);

// One character a line: 25 is "二\n十\n五\n阶".
std::string uprightGrade(int grade, const char* unit = "阶");

// The shine of a button that activates or breaks through, while its price is held.
void showAffordable(Node button, bool affordable, float scale = 0.7f);
