// A page on which the places of worn equipment rise level by level for items, once the whole has been activated: the slots,
// the chosen one with its attributes now and next, its costs, and beside them the sets that the levels earn.
//
//     <PlaceLevelFrame>                           UI_fumo_sys.xml is an example
//       <Node flow="stack"><PlaceLevelLock text="..."/><Box name="lay_left"> <PlaceSlot name="img_item_0"/> ... <PlaceStep/></Box></Node>
//       <Box name="lay_right"> the sets </Box>
//     </PlaceLevelFrame>
//
// The kinds of the consecration table have the rest written too: ui/raising/consecration_page.h.
#pragma once
#include <optional>
#include <string>

#include "app/ui/panel.h"
#include "app/ui/widgets/Com_listView.h"

class PlaceLevelPage : public Panel {
public:
    Node init(const Value& args) override;

protected:
    struct Shape {                                 // in this order
        std::string layout;
        int slots = 0;                             // they count from 0
        int firstPlace = 0;                        // the place of equipment that slot 0 stands for
        std::string unit = "阶";                   // of a level
        bool buttonStaysAtTop = false;
        std::string background = "imgbg/img_kg_bg.jpg", lockedBackground = "imgbg/img_kg_clock.jpg";
    };
    explicit PlaceLevelPage(Shape shape) : shape_(std::move(shape)) {}

    struct Level {
        Value attributes, values;                  // side by side
        Value costs;                               // of leaving it, each {item id, count}; nothing at the top
    };
    virtual bool isActive() const = 0;
    virtual int levelOf(int slot) const = 0;
    virtual std::optional<Level> levelAt(int slot, int level) const = 0;       // nothing where the table has no row
    virtual void activate() = 0;
    virtual void raise(int slot) = 0;
    virtual void showSets() = 0;
    virtual void showChosen(int slot, Node largeIcon) = 0;     // its picture, and what else the page tells of it
    virtual Value slotName(int slot) const;        // that of its place of equipment
    virtual bool canRise(int slot) const;          // its costs are held

    void refreshCostItem();
    void updateUI();                               // after a level or the activation has changed
    Node slotIcon(int slot) const { return widget.get("img_item_" + std::to_string(slot)); }
    int slotCount() const { return shape_.slots; }
    int placeOf(int slot) const { return shape_.firstPlace + slot; }

private:
    void refreshActiveState();
    void handleSeleIndex(int slot);
    void refreshAttrList();
    void refreshRedPoint();
    void refreshEquipLevelByIndex(Node icon, int slot) const;

    Shape shape_;
    int chosen_ = 0;
    Com_listView costs_;
    float costsX_ = 0;                             // as the layout has it
};
