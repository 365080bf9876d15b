// People: players, townsfolk and human-like monsters, painted in eight directions.
#pragma once
#include "native/art/brush.h"

namespace art {

enum Job { Fighter, Swordsman, Taoist };
enum class Hat { None, Official, Straw, Helmet };
enum class Kin { Human, Demon, Undead };

struct PersonLook {
    int job = Fighter;
    bool male = true;
    int robe = 0;                                  // which colours
    Kin kin = Kin::Human;
    bool old = false;
    Hat hat = Hat::None;
    int costume = 0;                               // a number: worn in place of the robe, with what belongs to it
};

// What the limbs do in one frame of an action (Const::STATE_...).
struct PersonPose {
    float stride = 0;                              // -1 to 1: the legs and arms
    float bob = 0, lean = 0;
    float reach = 0.35f;                           // the weapon hand: radians from straight down, forward
    float other = 0.15f;
    float swept = 0;                               // radians through which the weapon has just come down
    static PersonPose at(int state, float moment); // moment: 0 up to 1 through the action
};

// Directions 0 up to 4 down, turning over the right side.
void paintPerson(Brush brush, const PersonLook& look, int direction, const PersonPose& pose);
void paintWeapon(Brush brush, int job, int style, int direction, const PersonPose& pose);
void paintWings(Brush brush, int style, int direction, const PersonPose& pose);

}  // namespace art
