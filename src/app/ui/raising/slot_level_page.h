// A page on which slots rise level by level for a stone and fairy power, and make the equipment worn in them stronger.
//
//     <Node flow="row">                           Panel_kaitian.cpp and UI_kaitian.xml are an example
//       <Box> <LevelSlot name="item_0"/> ... <Button name="btn_tips"/></Box>
//       <SlotLevelStep/>
//     </Node>
#pragma once
#include "app/ui/panel.h"
#include "app/ui/raising/slot_picker.h"
#include "app/ui/widgets/set_text.h"

class SlotLevelPage : public Panel {
public:
    Node init(const Value& args) override;

protected:
    struct Family {                                // in this order
        std::string layout;
        std::string background;                    // for "Image_1"
        SlotPicker::Slots slots;
        int container = 0;                         // of the equipment that it raises: its number in the request
        std::string event;                         // tells of a new level
        bool (*canRise)(int slot);                 // now, with what the player has
    };
    explicit SlotLevelPage(Family family) : family_(std::move(family)) {}

    virtual int levelOf(int slot) const = 0;
    virtual Value rowAt(int slot, int level) const = 0;        // what the level gives, and what it costs to leave it
    virtual void showSuitDesc() = 0;
    virtual void handleLevelChanged();             // who overrides this calls it

    SetText withSlots(SetText form) const;         // their names and levels added

private:
    Value stepOf(int slot) const;                  // nothing at the top
    void setCurIndexShowInfo() const;
    void setRedNode() const;
    void sendLevelUp();
    void handleAttrChanged(const Value& changes) const;
    void showPossible() const;

    Family family_;
    SlotPicker slots_;
};
