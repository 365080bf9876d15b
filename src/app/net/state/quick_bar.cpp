/*
 * Fills the quick bar from the login record, changes its slots and sends the whole bar back to the
 * server. In the list a skill stands under its prefix; only on sending is that turned into the
 * full id, by way of the player's skills.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/net/state/quick_entry.h"

using namespace QuickEntry;

constexpr int kComboSlot = 11;                     // the combo skill stands there by itself

static bool holdsSkill(const Value& entry, const Value& prefix) { return entry["type"] == kSkill && entry["id"].num() == prefix.num(); }

void QuickBarState::_initQuickBar(const Value& entries) const {
    for (const Value& entry : entries.items()) {
        int slot = entry["intValue2"].i();
        const Value& id = entry["strValue"];
        // Noted before the check below, so the card's slot is remembered even when the skill
        // itself is not placed.
        if (id.num() == Const::SKILL_CARD) Const::QUICK_CARD = slot;
        if (entry["intValue"] == kSkill && !net().getSkill(id)) continue;
        quickBarList.set(slot, {{"index", slot}, {"type", entry["intValue"]}, {"id", id}, {"isOpen", entry["intValue3"]}});
    }
}

Value QuickBarState::getQuickIndexById(const Value& id) const {
    for (const auto& [slot, entry] : quickBarList.fields())
        if (entry["type"] != kEmpty && entry["id"].str() == id.str()) return slot.number();     // an emptied one keeps its id
    return {};
}

void QuickBarState::sendSaveQuickBarData() const {
    List entries;
    for (const auto& [slot, entry] : quickBarList.fields()) {
        Value id = entry["id"];
        if (slot.number() == kComboSlot) continue;
        if (entry["type"] == kSkill) {
            if (id.num() == Const::SKILL_CARD) Const::QUICK_CARD = entry["index"].i();
            // A skill the player does not have yields no id and is left out. An emptied slot is
            // still sent, with type -1 and the id it kept.
            id = net().getSkill(id)["id"];
            if (!id) continue;
        }
        entries.push({{"intValue", entry["type"]}, {"intValue2", entry["index"]}, {"strValue", id.str()}});
    }
    net().sendPbMsg(C_323_QuickBarMoveControlerResp, {{"list", entries}});
}

void QuickBarState::emptySlot(int slot) const {
    if (Value entry = quickBarList[slot]) entry.set("type", kEmpty);
}

void QuickBarState::putSkill(const Value& prefix) const {
    for (const auto& [slot, entry] : quickBarList.fields())
        if (holdsSkill(entry, prefix)) return;     // it is lent again
    for (int slot = 1; slot <= Const::QUICK_SKILL; ++slot) {
        Value entry = quickBarList[slot];
        // A slot is free when it has no entry or an emptied one. If slots 1 to QUICK_SKILL are all
        // taken, the skill is not placed.
        if (entry && entry["type"] != kEmpty) continue;
        return quickBarList.set(slot, skill(slot, prefix.num()));
    }
}

void QuickBarState::takeSkill(const Value& prefix) const {
    for (const auto& [slot, entry] : quickBarList.fields())
        if (holdsSkill(entry, prefix)) quickBarList.remove(slot);
}
