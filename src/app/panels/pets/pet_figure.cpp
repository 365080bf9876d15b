#include "app/panels/pets/pet_figure.h"

#include "app/const/Const.h"
#include "app/myutil/figures.h"
#include "native/art/creature.h"
#include "native/art/sheets.h"

// Without art it is painted as the animal that its name tells of, as on the map.
void showPetFigure(Node place, const Value& row, Vec2 offset) {
    constexpr int kFacing = Const::DIR_DOWN_RIGHT;
    const int model = row["bigResId"].i();
    const art::Creature animal = art::creatureNamed(row["name"].str(), model);
    CCCacheManager::addImage("cloth/" + std::to_string(model * 100) + ".png", {.creature = static_cast<int>(animal)}, kFacing);
    MyUtil::showBinCloth(place, model, {.offX = offset.x, .offY = offset.y, .dir = kFacing});
}
