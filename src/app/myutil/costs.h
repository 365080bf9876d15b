// The questions behind "can this be done now?", for pages, red dots and hints alike: is a cost held, in each of the forms in which
// design rows write it; is there a next step; does the bag have something better.
//
//     anyPlace(12, [](int place) { return holdsCosts(costsAt(stepFrom(levelOf(place), getRowByLv), place)); })
#pragma once
#include <functional>

#include "core/value.h"

// ---- Items in the bag, bound or not

bool holds(const Value& itemId, const Value& count);
bool holdsAll(const Value& items, const Value& counts);    // two lists side by side
bool holdsCost(const Value& cost);                 // "I7701000,1" or ["I7701000", 1]; false without a cost
bool holdsCosts(const Value& costs);               // a list of those, or "I1,2;I3,4"; false without one
Value costsAt(const Value& row, int place);        // of a row that has a list for each place: "consume0", "consume1" ...
// The breakthrough item of a row ("tupoId", "tupoCount") where it has one, else its ordinary one ("itemId", "itemCount").
bool holdsStepItem(const Value& row, int countOtherwise = 1);

// ---- Currencies and the player's values. An amount that is missing is 0.

bool hasMoney(const Value& amount);
bool hasDiamonds(const Value& amount);             // bound ones too
bool hasXianli(const Value& amount);
double playerValue(int key);
bool reaches(int key, const Value& amount);
bool canPayAll(const Value& kinds, const Value& amounts);  // Const::consum... side by side; other kinds count as paid

// ---- Steps. The row of a level tells what it costs to leave it.

// That row; nothing at the top level, which is the one without a next row.
template <class RowAt> Value stepFrom(double level, const RowAt& rowAt) { return rowAt(level + 1) ? rowAt(level) : Value(); }

// Whether one of the numbers from first to last passes; it stops at the first that does.
template <class Test> bool anyOf(int first, int last, const Test& passes) {
    for (int number = first; number <= last; ++number)
        if (passes(number)) return true;
    return false;
}
template <class Test> bool anyPlace(int places, const Test& passes) { return anyOf(0, places - 1, passes); }

bool canOpenGemHole(int place, int hole);          // a closed one, 1 to 4: its stones are held and its level is reached
bool canOpenGemHole(int place);                    // any that is closed; the last one, 5, opens by other means

// ---- What the bag holds

using ItemTest = std::function<bool(const Value& item, const Value& row)>;
bool bagHas(const ItemTest& passes, const Value& container = {});
Value bestInBag(const ItemTest& fits);             // the item of the highest level that does; nothing without one
int levelWornAt(int container, int place);         // 0 for an empty place
// The highest equipment that "fits", for a place that is empty or holds a lower one. Of equals the first; nothing without any.
Value bestBagPiece(int container, int place, const ItemTest& fits);
ItemTest alsoGoesInto(int container);              // its row names the container in "otherIndex"
