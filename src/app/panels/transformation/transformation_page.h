// The page of a transformation tier: activated for diamonds, raised by experience, and wearing a family of equipment.
#pragma once
#include "app/panels/transformation/tier_slots.h"
#include "app/ui/panel.h"

class TransformationPage : public Panel {
public:
    Node init(const Value& args) override;
    void onOpen(const Value& args) override;

protected:
    explicit TransformationPage(const TransformationTier& tier) : tier_(tier), slots_(tier) {}

    // ---- What a tier may decide

    virtual void refreshStarShowInfo(const Value& row);        // its steps and its figure; else ten steps
    virtual void getExp() {}                       // a tap on "btn_get_exp"
    virtual bool hasExpToGain() const { return bool(tier_.row()["exp"]); }
    virtual bool canRise() const;                  // for the dot on "btn_up"
    virtual void handleActiveSys();                // all anew: at the opening, and after a change of level
    virtual void handleExpChanged() { refreshLoadingBar(); }
    virtual void handleItemChanged() { slots_.initEquipIndex(); }
    virtual Value requestBody() const { return {}; }

    // ---- What it may do

    bool checkIsFullLevel() const { return !tier_.nextRow(); }
    bool checkIsActive() const;                    // else the player is told
    void refreshLoadingBar() const;
    void showFigure(const Value& effect, const std::string& standIn);

    const TransformationTier& tier_;

private:
    void handleAttrChange(const Value& changes);
    void refreshListAttr(const Value& row, int box) const;
    void refreshCostValue() const;
    void clickLevelUp();

    TierSlots slots_;
    Value figure_;                                 // the effect that shows
};
