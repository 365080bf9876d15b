// A window in which the slots of a kind of equipment rise by devouring pieces of the bag: the pieces to pick from, the slots,
// and a preview of what the picked ones would bring. The server decides the outcome.
#pragma once
#include <string>

#include "app/ui/items/item_picks.h"
#include "app/ui/panel.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/set_text.h"

class DevourWindow : public Panel {
public:
    Node init(const Value& args) override;

protected:
    struct Shape {                                 // in this order
        std::string layout;
        std::string slotNode;                      // with a slot's number, the name of its icon
        std::string largeNode;                     // the icon of the chosen slot
        std::string slotNames;                     // a text of LangConst
        int slots = 0, firstChosen = 0;            // they count from 0
        std::string experience;                    // the field of an item's row that tells what devouring it gives
        int columns = 0, leastRows = 0;            // of the grid
        int request = 0;
        bool slotsSharePieces = false;             // else another slot has a grid of its own, and nothing picked
        bool hidesFullBar = false;                 // at the top level
        const char* noneToPick = nullptr;          // told when picking by grade finds no piece
    };
    explicit DevourWindow(Shape shape) : shape_(std::move(shape)), chosen_(shape_.firstChosen) {}

    struct Progress {
        int level = 0;
        double exp = 0;                            // within that level
    };
    virtual Progress progressOf(int slot) const = 0;
    virtual void store(int slot, Progress progress) = 0;       // also when the window has closed
    virtual Value rowAt(int slot, int level) const = 0;
    virtual int topLevel(int slot) const = 0;
    virtual double bagExperience(int slot) const = 0;          // that the red dots count on
    virtual bool devours(int /*slot*/, const Value& /*itemRow*/) const { return true; }
    virtual int countLeft() const { return INT_MAX; }          // pieces that may still be devoured today
    virtual bool breaksThrough() const { return false; }       // a full bar is refined without pieces
    virtual void showChosen(int /*slot*/, Node /*largeIcon*/) {}
    virtual void onRefined() {}                    // while the window is open

    void handleTextSelect(int grade);              // picks all up to that grade
    void refreshRedNode();
    Node slotIcon(int slot) const { return widget.get(shape_.slotNode + std::to_string(slot)); }
    Value chosenRow() const { return rowAt(chosen_, progressOf(chosen_).level); }
    // The reached tier and the next one; "gives" writes what a tier gives.
    std::string suitText(const Value& tiers, int namesPerLine,
                         const std::function<std::string(const SetText&, const Value& tier)>& gives) const;

private:
    void handleSelectPlace(int slot);
    void initPlaceLevel();
    void updatePlaceLevel(Node icon, int slot) const;
    void refreshItemBag();
    void dropGonePieces();
    void showCell(const Com_item& cell, const Value& item);
    void handleItemClicked(const Com_item& cell, const Value& item);
    bool checkIsDailyLimit() const;                // and tells the player so
    bool checkIsEnoughScore() const;               // likewise
    double pickedScore() const;
    double maxNeedScore() const;
    Value getResultCfg() const;
    void refreshScore();
    void refreshLoadBar(const Value& row);
    void refreshAttr(const Value& row, const Value& next);
    bool canBreakThrough() const;
    void refine();

    Shape shape_;
    int chosen_;
    Value pieces_;                                 // as the bag held them when the grid was built
    ItemPicks picks_;
    Com_listView cells_;
};
