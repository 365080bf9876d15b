// A grid of the wardrobe: fashions, titles, auras or shields, padded with empty entries. Its entries are rows with an "id".
#pragma once
#include <functional>

#include "app/panels/wardrobe/fashions.h"
#include "app/ui/widgets/Com_listView.h"

namespace Wardrobe {

class LookList {
public:
    LookList(const LookList&) = delete;
    virtual ~LookList() = default;

    void refresh() const;                          // its rows anew, as they stand
    void clearSelection() const { list_.markSelected(0); }
    std::string selectedId() const;                // "" without a selection

protected:
    // "body" names what a cell shows of an entry; an empty one shows "lay_wu".
    LookList(Node list, const char* body);

    virtual void drawRow(Node cell, const Value& row) = 0;
    virtual void choose(const Value& row) = 0;     // by a tap or by select()

    static Value ownedFirst(const Value& rows, const LookKind& kind);
    void fill(const Value& rows, size_t leastEntries = 0);
    bool isFilled() const { return !list_.getData().empty(); }
    int indexOf(const Value& id) const;            // 0 when it is not listed

    static void showRefinement(Node cell, const LookKind& kind, const Value& id);      // "+3" and the red dot
    static void dim(Node art, bool on);            // what is not owned
    // The tick only shows what the server has granted; a tap on it asks for the change, and selects the row.
    void showTick(Node cell, const Value& row, bool offered, bool set, std::function<void()> ask);

    Com_listView list_;
};

}  // namespace Wardrobe
