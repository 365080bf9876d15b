/*
 * Reads fashions and titles through two tables of functions and field names, so that lists, tips
 * and refinement can treat both alike. It turns config rows and the player's own entries into
 * attributes, remaining time and art, and draws that art into a node. It keeps no state of its
 * own: ownership, job and server time are fetched from net() at each call. Config lists are read
 * from index 1, which is why a job, counted from 0, is raised by one.
 */
#include "app/panels/wardrobe/fashions.h"

#include <algorithm>

#include "app/manager/config/refine.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/window.h"

namespace Wardrobe {

using namespace GameConfigManager;

// The initialisers must keep the order in which LookKind declares its fields. The lambdas capture
// nothing, so they serve as plain function pointers, and net() is asked only when one is called.
const LookKind kFashions{
    .rowOf = [](const Value& id) { return getFashionById(id); },
    .owned = [](const Value& id) { return net().fashionList[id]; },
    .levelRow = [](const Value& id, int level) { return getFashionJingLianByIdAndLevel(id, level); },
    .isRefinable = RedNodeManager::checkFashionJLById,
    .nameField = "showName",
    .expiryField = "validTime",
    .onlyOwnedField = "show",
    .refineRequest = C_1295_IdMsg,
    .noRefinement = "txt_error_fashion_1",
    .noneChosen = "txt_error_fashion_2",
    .notOwned = "txt_error_fashion_3",
    .timed = "txt_error_fashion_4"};

// Same fields as above for titles. Code that takes a LookKind works for both, as long as it reads
// names and expiry through these keys.
const LookKind kTitles{
    .rowOf = [](const Value& id) { return getGameTitleById(id); },
    .owned = [](const Value& id) { return net().titleList[id]; },
    .levelRow = [](const Value& id, int level) { return getTitleJingLianByIdAndLevel(id, level); },
    .isRefinable = RedNodeManager::checkTitleJLById,
    .nameField = "name",
    .expiryField = "invaildTime",
    .onlyOwnedField = "statusShow",
    .refineRequest = C_1227_IdMsg,
    .noRefinement = "txt_error_title_1",
    .noneChosen = "txt_error_title_2",
    .notOwned = "txt_error_title_3",
    .timed = "txt_error_title_4"};

// Both times are in milliseconds: an expiry of 65000 at server time 5000 leaves 60 seconds. One
// already past gives 0 and no negative time.
double LookKind::secondsLeft(const Value& id) const { return std::max(0.0, (owned(id)[expiryField].num() - net().getServerTime()) / 1000); }

bool isSuit(const Value& fashion) { return fashion["suitDisplay"] == 1; }
// At least 1, so that a player without an element still gets a valid index into lists that count
// from 1.
int wornElement() { return std::max(1, net().getPlayerValue(Const::attr_fashion_ys).i()); }
Value shieldArt(const Value& fashion) { return fashion["smallResId"][net().mJob + 1]; }

int suitFootprint(const Value& fashion, int element) {
    Value lists = fashion["relatedFootPrint"];
    // A single list serves all elements. With several, element 3 and job 1 read lists[3][2].
    return lists[lists.size() > 1 ? element : 1][net().mJob + 1].i();
}

// Attributes -----------------------------------------------------------------------------------------------------

Value Attribute::buffWord() const { return values[1] ? getBuffWords(values[1]) : Value(); }

std::vector<Attribute> attributesOf(const Value& fashion, int most) {
    std::vector<Attribute> all;
    for (int number = 1; number <= most; ++number) {
        Attribute one{fashion["attname" + std::to_string(number)], fashion["attvalue" + std::to_string(number)]};
        // A missing name or value ends the search: with attname1 and attname3 but no attname2,
        // only the first is returned.
        if (!one.key || !one.values) break;
        all.push_back(one);
    }
    return all;
}

std::vector<Attribute> attributesOfLevel(const Value& level) {
    std::vector<Attribute> all;
    // Name and value are paired by index and taken as they are, with no check for missing ones as
    // in attributesOf().
    for (size_t i = 1; i <= level["magic"].size(); ++i) all.push_back({level["magic"][i], level["magicPar"][i]});
    return all;
}

std::string guessedValueText(const Value& values) {
    // Two values make a range, 100 and 200 giving "100-200", and are not tested for percentages.
    if (values[2]) return values[1].str() + "-" + values[2].str();
    const double number = values[1].num();
    // 0.05 is told as a percentage, while 1 and above, and negative numbers, are told as they
    // stand.
    return number >= 0 && number < 1 ? MyUtil::percentText(number) : values[1].str();
}

// Art ------------------------------------------------------------------------------------------------------------

static void showPicture(Node place, const Value& name, Size size) {
    Node picture = place.add(Image::create().setSize(size), 1, "img_art");
    MyUtil::loadTextureToVirutalSize(picture, name).setPosition(place.width() / 2, place.height() / 2);
}

void showArt(Node place, const Value& effect, const std::string& standIn, const MyUtil::EffectOptions& options) {
    constexpr float kLargest = 130;
    showModel(place, effect, standIn, options, kLargest);
}

void showTitle(Node place, const Value& title) {
    constexpr int kAnimated = 2;
    constexpr Size kBanner{150, 40};               // of a picture that is missing: it shows the title's name
    // Done before the check for a title, so that passing none clears the place.
    place.removeChildren();
    if (!title) return;
    const bool animated = title["viewType"] == kAnimated;
    if (animated) MyUtil::showBinEffect(title["icoUrl"].num(), place);
    // An animated title with its art shows the effect alone. Without the art it also gets the
    // picture, above the glow, and a title that is not animated gets just the picture.
    if (!animated || !hasArt(title["icoUrl"])) showPicture(place, title["icoUrl"], kBanner);
}

}  // namespace Wardrobe
