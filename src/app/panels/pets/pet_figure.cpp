/*
 * Hands a pet's design row to the creature drawing, facing down and to the right.
 */
#include "app/panels/pets/pet_figure.h"

#include "app/const/Const.h"
#include "app/myutil/creatures.h"

void showPetFigure(Node place, const Value& row, Vec2 offset) {
    MyUtil::showCreature(place, row["bigResId"], row["name"], {.offX = offset.x, .offY = offset.y, .dir = Const::DIR_DOWN_RIGHT});
}
