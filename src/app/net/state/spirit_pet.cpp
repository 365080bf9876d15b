/*
 * Keeps the record of the pet that picks up drops and switches the player's own picking to match.
 * A full record from the server passes through setEyePet; the two short answers change one field
 * each through change(), which recomputes the picking. The pet's figure on the map is added or
 * removed by the message handlers, not by the setters.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/server_days.h"

constexpr int kFirstDays = 7;                      // of the server: in these a prompt tells that the pet's time is over

static bool isOver(const Value& pet) { return pet["time"].str() == "0"; }

void SpiritPetState::setEyePet(const Value& pet) {
    // No record, a time that is up and a status of -1 all end as an empty eyePet.
    eyePet = !pet || isOver(pet) || pet["status"] == -1 ? Value() : pet;
    if (eyePet) {
        eyePet.extend();
        eyePet.set("gameTime", game::getTime());
        updateEyePickStatus();
    }
    net().dispatchEvent(EVENT_JINRITUIJIAN_LINGCHONG_CHANGE);
}

static void change(Key field, const Value& value) {
    // Without a pet there is no record to write to, so late answers are dropped.
    if (!net().eyePet) return;
    net().eyePet.set(field, value);
    net().updateEyePickStatus();
}

void SpiritPetState::setEyePetStatus(const Value& status) const { change("status", status); }
void SpiritPetState::setEyePetAuto1(int picksUp) const { change("auto1", picksUp); }

void SpiritPetState::updateEyePickStatus() const {
    // The player stops picking up only while the pet is out and its auto1 is 1; either one alone
    // is not enough.
    MainRole::setAutoPlayerPick(!(eyePet["status"] == Const::HERO_ATTACK && eyePet["auto1"] == 1));
}

SERVER_MESSAGE(S_1186_IntIdMsg) {                  // sent out or called back
    if (result != 0) return;
    net().setEyePetStatus(msg["intValue"].i());
    if (net().eyePet["status"] == Const::HERO_ATTACK) net().addEyeHero();
    else net().ghostRemoveEyePet();
    net().dispatchEvent(EVENT_EYE_PET_CHANGE);
}

SERVER_MESSAGE(S_1187_NULL) {                      // the player picks up by itself again, or not any more
    if (result != 0) return;
    // The answer carries no value, so the local one is flipped: 1 becomes 0, anything else 1.
    net().setEyePetAuto1(net().eyePet["auto1"] == 1 ? 0 : 1);
    net().dispatchEvent(EVENT_EYE_PET_CHANGE);
}

SERVER_MESSAGE(S_1188_EyePet) {
    if (msg["status"] == Const::HERO_ATTACK && !isOver(msg)) {
        // The record is handed over because eyePet still holds the old one until setEyePet at the
        // end.
        net().addEyeHero(msg);
    } else {
        net().ghostRemoveEyePet();
        auto openOffer = [] { LayerManager::open("Panel_hd_sclb_base", {{"type", 5}}); };
        // On the server's days 1 to 7 an expired pet brings a prompt that leads to the offer; from
        // day 8 it goes silently.
        if (isOver(msg) && game::getSvrOpenDay() <= kFirstDays)
            PromptManager::showPrompt(LangConst("lingchong_3"), openOffer, {}, {{"buttonNum", 1}});
    }
    net().setEyePet(msg);
}
