/*
 * Builds the markup for two sets of worn gear. Each readout first finds the set's level from the
 * worn pieces, then looks up the configuration for that level and for the one after it, and writes
 * a section for each that exists. A section lists the piece names through SetText, then the bonus
 * lines, coloured by whether enough pieces are worn. Pieces are counted anew against each
 * section's own level, so the same gear can meet a bonus in the current section and miss it in the
 * next.
 */
#include "app/panels/role/set_readouts.h"

#include <algorithm>

#include "app/manager/config/guide.h"
#include "app/manager/config/items.h"
#include "app/manager/config/league.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/role/role_parts.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace Role {

namespace {

constexpr char kBlue[] = "#379AFF", kPurple[] = "#ae00ff";

std::string attributeLine(const Value& attribute, const Value& value, const char* color) {
    return MyUtil::getMagicAttrTxt(attribute, value, {.color = color, .value_color = color, .colon = ":"});
}

// The tumo set ---------------------------------------------------------------------------------------------------

constexpr int kFirstTumoSlot = 19, kTumoSlots = 10, kHighestCurrentLevel = 4;
// Must stay ascending and end at kTumoSlots: tumoReadout searches it with lower_bound and
// dereferences the result unchecked, so a count above the last band would read past the end.
constexpr int kBands[] = {4, 8, 10};               // so many pieces earn a bonus

// With 5 pieces, band 4 is met and shows (4/4) in colour, while band 8 shows (5/8) in grey. The
// count is capped at the band, so 9 pieces never read as (9/4).
std::string tumoBands(int level, int count, const char* skillColor) {
    std::string text;
    for (int band : kBands) {
        Value row = getgameTMSuitByLv(level, band);
        bool met = count >= band;
        // Lists in a Value count from 1, hence the start at 1 and the inclusive end.
        for (size_t i = 1; i <= row["magicId"].size(); ++i) {
            text += "<br/>";
            std::string line = attributeLine(row["magicId"][i], row["magicPar"][i], met ? kBlue : kGrey);
            if (!line.empty()) text += line + " " + colored(formatText("(%d/%d)", {std::min(count, band), band}), met ? kMetColor : kGrey);
        }
        if (row["tipsskill"]) text += "<br/>" + colored(row["tipsskill"], met ? skillColor : kGrey);
    }
    return text;
}

std::string tumoSection(const SetText& set, const Value& row, const char* skillColor) {
    int level = row["lv"].i();
    return formatText("<font face='simhei.ttf' color='#BE8F55'>%s(%d/10)</font><br/>", {row["name"], set.count(level)}) + set.names(level) +
           tumoBands(level, set.count(level), skillColor);
}

// The ancient set ------------------------------------------------------------------------------------------------

std::string ancientBonus(const Value& row, int worn) {
    constexpr std::string_view kRare[] = {"appendZengShangLv_zl", "appendRedJianShang_zl", "kangbaoji_zl"};
    int need = row["count"].i();
    std::string text = formatText("<br/><font face='simhei.ttf' color='#BE8F55'>%s(%d/%d)</font>", {row["name"], std::min(worn, need), need});
    for (size_t i = 1; i <= row["magicId"].size(); ++i) {
        // The listed attributes turn blue once reached and the others take the usual met colour;
        // below the needed count both kinds are grey.
        const char* reached = std::ranges::count(kRare, row["magicId"][i].str()) ? kBlue : kMetColor;
        text += "<br/>" + attributeLine(row["magicId"][i], row["magicPar"][i], worn >= need ? reached : kGrey);
    }
    return text;
}

// The rows are keyed by the number of pieces they need. The names come from the row for 4 alone,
// and a count without a row simply adds no bonus. SetText gets 1 for a worn piece and 0 otherwise,
// so that asking it for level 1 means "worn" whatever the section's real level.
std::string ancientSection(const Value& rowsByCount, bool spacesShortNames) {
    constexpr int kCounts[] = {4, 8};
    SetText pieces{.perLine = 3, .gap = " "};      // level 1: worn
    for (const Value& id : rowsByCount[kCounts[0]]["names"].items()) {
        Value piece = getItemInfo(id);
        // A piece of a higher level in the same place counts too. The floor of 1 keeps an empty
        // place from counting when the table gives the piece level 0.
        bool worn = levelWornAt(ItemConst::kuafuIndex, piece["place"].i()) >= std::max(1, piece["level"].i());
        pieces.add(ItemConst::getItemName(id) + (spacesShortNames && piece["level"] == 1 ? "    " : ""), worn ? 1 : 0);
    }
    std::string text = "<font size='15'>" + pieces.names(1) + "</font>";       // three names fit a line
    for (int count : kCounts)
        if (Value row = rowsByCount[count]) text += ancientBonus(row, pieces.count(1));
    return text;
}

}  // namespace

// The set is of the lowest level that is worn, so the current section's names are green for every worn piece.
std::string tumoReadout() {
    SetText set{.perLine = 5, .gap = "   "};
    int level = 0;
    for (int slot = kFirstTumoSlot; slot < kFirstTumoSlot + kTumoSlots; ++slot) {
        int worn = levelWornAt(ItemConst::equipIndex, slot);
        set.add(LangConst["equipTitle"][slot], worn);
        // Empty slots are skipped, or they would pull the minimum to 0. The first worn piece is
        // compared with the cap: levels 6 and 5 give 4, levels 3 and 2 give 2. The cap leaves
        // level 5 as the highest that can appear as the next one.
        if (worn > 0) level = std::min(worn, level > 0 ? level : kHighestCurrentLevel);
    }
    // The smallest band not below the number of worn pieces: 0 gives 4, 5 gives 8, 9 gives 10. The
    // row found by it supplies the section's heading; tumoBands looks up every band for itself.
    int band = *std::ranges::lower_bound(kBands, set.count(1));
    Value current = getgameTMSuitByLv(level, band);
    std::string text = current ? tumoSection(set, current, kPurple) : SetText::kNoneApart;
    if (Value next = getgameTMSuitByLv(level + 1, band)) text += SetText::kNextApart + tumoSection(set, next, kBlue);
    return text;
}

std::string ancientReadout() {
    constexpr int kNothingWorn = 99, kOutsideTheSet = 1110;
    int level = kNothingWorn;
    // The weakest worn piece sets the level. Pieces of the excluded type don't take part, nor do
    // items without a configuration row.
    for (const auto& [slot, item] : net().getBagItemInfo(ItemConst::kuafuIndex).fields())
        if (Value row = getItemInfo(item["id"]); row && row["type2"] != kOutsideTheSet) level = std::min(level, row["level"].i());
    Value current = getGameYGEquipSuitByLv(level);
    std::string text = current ? ancientSection(current, true) : SetText::kNoneApart;
    // Without a current row the level may still be the 99 that the search started from, so the
    // next section begins at level 1 instead of level + 1.
    if (Value next = getGameYGEquipSuitByLv(current ? level + 1 : 1)) text += SetText::kNextApart + ancientSection(next, false);
    return text;
}

}  // namespace Role
