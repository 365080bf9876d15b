/*
 * Finds which set the worn pieces amount to, which one comes next, and writes either as coloured
 * markup. judgeSatisfy() picks the current set, nextSet() takes that result to find the one above
 * it, and showTzText() renders a set against the same list of worn rows. Two measures are used:
 * judging wants the listed piece itself, while the text also accepts a piece of the same position
 * with an equal or higher grade. Nothing is kept between calls; the rows come from the
 * configuration tables.
 */
#include "app/panels/primordial/sets.h"

#include <algorithm>

#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/yuanshen.h"
#include "app/myutil/numbers.h"
#include "app/util.h"
#include "core/format.h"

using namespace GameConfigManager;

namespace Primordial {

namespace {

constexpr int kSmallSet = 4, kWholeSet = 8;

const char* colorOf(bool reached) { return reached ? "#00FF00" : "#F0F0F0"; }

// In "YS3034002" it is "34".
std::string positionCode(const Value& pieceId) {
    // Characters 5 and 6 of the id. An id of fewer than six characters has no position and gives
    // an empty string.
    std::string id = pieceId.str();
    return id.size() >= 6 ? id.substr(4, 2) : "";
}

bool holds(const Value& set, const Value& listedId, const Value& worn) {
    // The id must be the listed one, and the level of its row must not be below that of the set.
    for (const Value& row : worn.items())
        if (row["id"] == listedId && row["level"].i() >= set["level"].i()) return true;
    return false;
}

int countHeld(const Value& set, const Value& worn) {
    int held = 0;
    // Each listed id adds 0 or 1, so wearing the same piece twice doesn't count twice.
    for (const Value& id : set["equiplist"].items()) held += holds(set, id, worn);
    return held;
}

// The worn pieces of that position and at least that grade.
int countMatches(const Value& listedId, const Value& worn) {
    int matches = 0;
    for (const Value& row : worn.items())
        matches += positionCode(row["id"]) == positionCode(listedId) && gradeDigit(row["id"]) >= gradeDigit(listedId);
    return matches;
}

bool isArmourShare(const Value& key) { return key == "neijiamianshang_zl" || key == "neijiaRecovery_zl_p" || key == "neijia_zl_p"; }
bool isShare(const Value& key) { return getMagicCfg(key)["isPercent"] == 1; }

// Each bonus is "key,value" or "key,low#high".
std::string bonusLines(const Value& bonuses, const char* color, bool (*isPercent)(const Value& key)) {
    std::string lines;
    for (const Value& bonus : bonuses.items()) {
        // Parts count from 1. A value of "5#8" becomes "5-8", and a share has each end turned into
        // a percentage before they are joined.
        Value parts = util::splitList(bonus, ",");
        std::string value;
        for (const std::string& number : util::split(parts[2].str(), "#"))
            util::addPart(value, "-", isPercent(parts[1]) ? MyUtil::percentText(number) : number);
        lines += formatText("<font color = '%s'>%s: %s</font><br/>", {color, getMagicNameById(parts[1]), value});
    }
    return lines;
}

}  // namespace

int gradeDigit(const Value& pieceId) {
    // The grade is the last character of the id: "YS3034002" gives 2, and an empty id gives 0.
    std::string id = pieceId.str();
    return id.empty() ? 0 : Value(id.substr(id.size() - 1)).i();
}

Value judgeSatisfy(const Value& worn) {
    Value lowest;
    int sum = 0;
    // The pieces of all sets are added up, but the lowest set among them is the one that counts.
    // Three pieces of a level 2 set and one of a level 1 set make 4, and the level 1 set is
    // returned; without that fourth piece there is none.
    for (const auto& [key, set] : getYuanShenEquips().fields()) {
        int held = countHeld(set, worn);
        sum += held;
        if (held > 0 && (!lowest || set["level"].i() < lowest["level"].i())) lowest = set;
    }
    return sum >= kSmallSet ? lowest : Value();
}

Value nextSet(const Side& side, const Value& current) {
    Value next;
    for (const Value& set : getYuanShenByType(side.type).items()) {
        // Seeks the lowest level that is still above the current one. Without a current set that
        // is the lowest of the side; above the highest there is nothing, and the result is empty.
        bool isHigher = !current || set["level"].i() > current["level"].i();
        if (isHigher && (!next || set["level"].i() < next["level"].i())) next = set;
    }
    return next;
}

std::string showTzText(const Value& set, const Value& worn, bool isCurrent) {
    constexpr int kNamesInALine = 3;
    if (!set) return "";
    std::string text;
    int matches = 0;
    for (int position = 1; const Value& id : set["equiplist"].items()) {
        int found = countMatches(id, worn);
        matches += found;
        // Every third name ends its line, so eight names stand in rows of 3, 3 and 2.
        bool endsLine = position++ % kNamesInALine == 0;
        const char* pattern = endsLine ? "<font color = '%s'>%s</font>%s" : "<font color = '%s'>%s </font>%s";
        text += formatText(pattern, {colorOf(found > 0), getItemInfo(id)["name"][1], endsLine ? "<br/>" : ""});
    }

    // The current set may be made up of mixed pieces, so its first count is simply the number
    // worn, capped at four: six pieces read 4/4. The next set counts its matches. The count for
    // eight below uses matches in both cases.
    int count4 = isCurrent ? std::min(static_cast<int>(worn.size()), kSmallSet) : matches;
    const char* c4 = colorOf(count4 >= kSmallSet);
    text += formatText("<br/><font color = '%s'>%s4件套装(%s/4)</font><br/>", {c4, set["name"], count4});
    text += bonusLines(set["magic4"], c4, isArmourShare);
    if (!set["magic8"]) return text;
    const char* c8 = colorOf(matches >= kWholeSet);
    text += formatText("<br/><font color = '%s'>%s8件套装(%s/8)</font><br/>", {c8, set["name"], matches});
    return text + bonusLines(set["magic8"], c8, isShare);
}

}  // namespace Primordial
