// The slots of a tier's page, "item_0" and on: locked, empty up to a grade, or worn; marked where the bag has a better piece.
#pragma once
#include "app/panels/transformation/tiers.h"
#include "engine/node.h"

class TierSlots {
public:
    explicit TierSlots(const TransformationTier& tier) : tier_(tier) {}

    void bind(Node page);
    void initEquipIndex() const;                   // draws them all

private:
    Node frameOf(int slot) const { return page_.get("item_" + std::to_string(slot)); }
    std::string lockTip(int place) const;
    void refreshEquipIndex(int slot) const;
    void checkIsHeightEquip(int slot) const;
    void handleEquipIndexClick(int slot) const;
    void handleEquipClicked(const Value& worn, int slot) const;

    const TransformationTier& tier_;
    Node page_;
};
