/*
 * Shows the pet button with a picture that follows the hero's status; a tap only sends a message.
 */
#include "app/panels/hud/shared/pet_button.h"

#include "app/const/system_ids.h"
#include "app/manager/SoundManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/net/NetClient.h"

namespace PetButton {

void bind(Button button) {
    // A status other than 0 or 1 keeps this first picture.
    button.load("chuzhan.png").setVisible(FunManager::isOpenById(SystemId::kPets));
    button.onClick([] {
        SoundManager::playClickSound();
        if (net().hero) net().sendPbMsg(C_1173_NULL);
    });
    handlePetState(button);
}

void handlePetState(Button button) {
    Value status = net().getHeroInfo()["status"];
    if (status == 0) button.load("xiuxi.png");
    else if (status == 1) button.load("chuzhan.png");
}

}  // namespace PetButton
