// Offers to compose the level pill as soon as material and money suffice, to players who have ticked "自动合成".
#include "app/UserConfig.h"
#include "app/const/item_ids.h"
#include "app/manager/config/heros.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/state.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"

namespace GuideManager {

constexpr char kNewItem[] = "Panel_new_item";

static bool popUpOpen() { return LayerManager::isPanelOpened(kNewItem) || LayerManager::isPanelOpened("Panel_hight_equip"); }

void checkAuToComPoseDan(bool noPrompt) {
    var.hasPillMaterial = holds(ItemId::kLevelPillPart, net().mLevelDanNum);
    if (!noPrompt) checkPromptComPose();
}

void checkPromptComPose() {
    if (UserConfig::getConf("AutoComposeDan").i() == 0) return;
    if (!var.hasPillMaterial) checkAuToComPoseDan(true);
    Value recipe = GameConfigManager::getGameCompositeById(net().mLevelUpNeed);
    Value material = net().getItemById({}, ItemId::kLevelPillPart);
    if (!*var.hasPillMaterial || !material || !recipe || !hasMoney(recipe["needMoney"])) return;

    if (LayerManager::callPanel(kNewItem, "getShowItemInfo")["id"] == ItemId::kLevelPillPart)
        LayerManager::callPanel(kNewItem, "showComPoseDan");
    else if (popUpOpen()) net().newItemTips.insert(1, material);           // the next one that the open pop-up shows
    else LayerManager::open(kNewItem, {{"itemInfo", material}});
}

}  // namespace GuideManager
