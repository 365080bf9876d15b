// An item's slot: frame in the colour of its quality, icon, count and marks; a tap can open the item's tip.
//
//     Com_item item = Com_item::create({.itemId = "I2100001", .count = 20, .autoClick = true});
//     widget.get("node_item").add(item);
//
// It is a node like any other, also the model of a list, whose cells are then Com_items. To put one into a place of the
// layout, MyUtil::setItemInfo (myutil/items.h) takes one line and makes the icon once.
#pragma once
#include <string>

#include "app/const/ItemConst.h"
#include "core/callback.h"
#include "engine/widgets.h"

// What a slot shows. Given in this order; what is left out is off. Without an item the slot is empty.
struct ItemParam {
    Value itemId;
    Value itemInfo;                                // an item of the player's, or of a message: its id, count and bound state
    Value posX, posY;                              // or its container (the bag) and slot
    Value count;
    int minCount = 2;                              // smaller counts are not written; 999 for what is worn
    Value quality;                                 // in place of the item's own
    Value isBind;
    bool showEffect = false;                       // the frame of a precious item shines
    bool hideEquipEffect = false;                  // but not that of equipment
    bool autoClick = false;                        // a tap opens the tip
    Callback<void(const Value& itemId, const Value& slot, const Value& container)> clickCall;   // or does this, on an empty slot too
    int job = ItemConst::ownJob;                   // whose form of the item
    Value poX;                                     // the container that the tip looks in
};

class Com_item : public Image {
public:
    WIDGET(Com_item, Image)
    static constexpr float kSide = 79;
    static Com_item create(const ItemParam& param = {});

    const Com_item& set(const ItemParam& param) const;
    const Com_item& setItemInfo2(const ItemParam& param = {}) const { return set(param); }
    const Com_item& updateItem(const ItemParam& param = {}) const { return set(param); }
    const ItemParam& param() const;                // as it was last set
    Value getItemID() const;                       // nothing for an empty slot
    Value itemInfo() const;
    std::string getIconPath() const;
    static std::string getItemName(const Value& itemId, int job = ItemConst::ownJob) { return ItemConst::getItemName(itemId, job); }

    // Marks. They stay when another item is shown, until reset().
    const Com_item& setCount(const Value& count) const;
    const Com_item& setBinded(bool on) const;
    const Com_item& setIsBetter(bool on) const;    // better than what is worn
    const Com_item& setEquiped(bool on) const;
    const Com_item& setSelected(bool on) const;
    const Com_item& setShowRedPoint(bool on) const;
    const Com_item& setClock(bool on) const;       // a slot that is not open yet
    bool isClock() const;
    const Com_item& setGray(bool on) const {
        Node::setGray(on);
        return *this;
    }
    bool isGray() const { return gray(); }
    const Com_item& setGrade(std::string_view text) const;         // in place of the equipment's own, such as "10级"
    const Com_item& setTextTypeText(std::string_view text) const;  // "+3"
    const Com_item& setQuality(const Value& quality) const;
    const Com_item& runProgress(double seconds, double from = 1) const;    // a cool-down: the seconds left, and their share of the whole
    const Com_item& showCoolDown() const;          // that of its item, if one runs

    // Looks
    const Com_item& setSide(float points) const;   // smaller or larger, with all that is on it
    const Com_item& loadImgBg(std::string_view picture) const;     // in place of the frame
    const Com_item& setImgBgVisible(bool on) const;
    const Com_item& setSelectBgEnable(bool on) const;              // off: a selection does not show
    const Com_item& removeIconEffect() const;

    const Com_item& setDoubleClickFunc(Callback<void(const Value& itemId)> call) const;
    const Com_item& onPick(std::function<void()> call) const;      // each tap, besides the above: for the list it is in
    // Shows what lies there now and, unless told not to, what comes to lie there later.
    const Com_item& setPos(const Value& container, const Value& slot, bool noListen = false) const;
    const Com_item& setOtherPlayer(bool on) const; // the tip is that of somebody else's item

    const Com_item& clean() const;                 // lets go of the slot it follows, and of its effect
    const Com_item& reset() const;                 // as new
};

// An icon set by id, which tells the item's definition.
class Com_itemById : public Com_item {
public:
    using Com_item::Com_item;
    static Com_itemById create(const Value& itemId = {});
    const Com_itemById& setID(const Value& itemId, Callback<void(Com_itemById icon, const Value& row)> known = {}) const;
    const Com_itemById& clearBg() const {
        setImgBgVisible(false);
        return *this;
    }
    void destroy() const { remove(); }
};
