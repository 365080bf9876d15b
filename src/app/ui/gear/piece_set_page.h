// A page of the skill window for seven pieces that are worn in a container of their own. Their attributes add up, and the lowest
// level of a whole set gives a skill.
//
//     <Node flow="row"><PieceRing hint="..."/><PieceAttributes title="..." none="..."/></Node>
#pragma once
#include "app/ui/panel.h"

void wearFromBag(const Value& item, int container);            // nothing without an item

class PieceSetPage : public Panel {
public:
    Node init(const Value& args) override;
    void onOpen(const Value&) override { updateSetAll(); }

protected:
    struct Shape {                                 // in this order
        std::string layout, background, help;
        int container = 0;
        std::string titles;                        // the text of LangConst that names the empty slots
        std::string emptyPicture = {}, wornPicture = {};       // of a slot
    };
    explicit PieceSetPage(Shape shape) : shape_(std::move(shape)) {}

    virtual Value rowOf(int level) const = 0;      // of a whole set, with its "skillId"
    virtual void TipsCallBack() const = 0;         // an empty slot was tapped
    virtual void explainLock() const = 0;
    virtual void updateSetAll() const;             // who overrides this calls it

    Value getEquipMinLvTb() const;                 // the set's row; nothing while a slot is empty

private:
    Node slotAt(int place) const { return widget.get("img_item_" + std::to_string(place)); }
    Value wornAt(int place) const;
    Value getMaxEquip(int place) const;
    void updateEquip(int place) const;
    void updateSkill() const;
    void updateAttr() const;
    void WearCallBack(int place) const { wearFromBag(getMaxEquip(place), shape_.container); }
    void handleEquipClicked(int place) const;

    Shape shape_;
};
