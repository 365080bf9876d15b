// What the wardrobe and its tips know of fashions and titles.
#pragma once
#include <string>
#include <vector>

#include "app/myutil/effects.h"
#include "app/ui/players/model.h"

namespace Wardrobe {

enum FashionType { kCloth = 0, kFootprint = 1, kWeapon = 2, kWing = 3, kShield = 4 };

inline constexpr double kFrameDelay = 0.07;        // s, of the figures
inline constexpr int kLeagueSwordArt = 409003;

// Fashions and titles are owned, listed and refined alike; this is where they differ.
struct LookKind {
    Value (*rowOf)(const Value& id);
    Value (*owned)(const Value& id);               // the player's entry; nothing when it is not owned
    Value (*levelRow)(const Value& id, int level); // of its refinement
    bool (*isRefinable)(const Value& id);          // now, with what the bag holds
    Key nameField, expiryField;
    Key onlyOwnedField;                            // 1: it is listed only while it is owned
    int refineRequest;
    Key noRefinement, noneChosen, notOwned, timed; // texts

    int levelOf(const Value& id) const { return owned(id)["jlLv"].i(); }
    bool isTimed(const Value& id) const { return owned(id)[expiryField].num() > 0; }
    double secondsLeft(const Value& id) const;     // of a timed one; 0 once it has run out
};
extern const LookKind kFashions, kTitles;

bool isSuit(const Value& fashion);                 // a row that covers the whole figure
int wornElement();                                 // 1 to 4
int suitFootprint(const Value& fashion, int element);          // 0: none
Value shieldArt(const Value& fashion);

struct Attribute {
    Value key;
    Value values;                                  // one, or the two ends of a range
    Value buffWord() const;                        // the row that stands for it, where its first value names one
};
std::vector<Attribute> attributesOf(const Value& fashion, int most);           // up to the first that is missing
std::vector<Attribute> attributesOfLevel(const Value& level);
// Without asking whether the attribute is a percentage: a single number below 1 is taken for one.
std::string guessedValueText(const Value& values);

// An effect in place of all that is in the node. Without its art an effect is a mere glow, so the picture stands in it.
void showArt(Node place, const Value& effect, const std::string& standIn, const MyUtil::EffectOptions& options = {});
void showTitle(Node place, const Value& title);    // its effect or its picture, likewise; nothing empties the place

}  // namespace Wardrobe
