// What changes of the bag and of the player's values mean to the steps of the guide.
#include <algorithm>

#include "app/const/Const.h"
#include "app/const/item_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/items.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/state.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"

using namespace Const;
using namespace GameConfigManager;

namespace GuideManager {

namespace {

// One change of the bag, together with the row of its item.
struct Item {
    std::string id;                                // without "_"
    Value row;
    int change;                                    // an item_change_ constant
};

// Changes of items that have no row are left out, so the row of an Item is never empty.
std::vector<Item> itemsOf(const Value& changes) {
    std::vector<Item> items;
    for (const auto& [id, change] : changes.fields())
        if (Value row = getItemInfo(change["itemId"])) items.push_back({plainItemId(change["itemId"]), row, change["bType"].i()});
    return items;
}

void pointAtRechargeReward() {
    if (!ActiveManager::activeIsOpen(Activity_First_j)) return;
    // Builds a step that has nothing but a "cmd", so the arrow takes the same way as those from
    // the table. Which arrow it is depends on whether the recharge window is already open.
    doAction({{"cmd", List{LayerManager::isPanelOpened("Panel_firstrecharge_f") ? "1:goto20soon3" : "1:goto20soon2"}}});
}

}  // namespace

void handleBagChanged(const Value& event) {
    constexpr int kLevelPill = 70;                 // a type
    std::vector<Item> items = itemsOf(event["msg"]);
    // Used as a set: the ids are the keys, so an item that was added twice appears once.
    Value addList = Record{};
    for (const Item& item : items)
        if (item.change == item_change_add) addList.set(item.id, true);

    auto isLevelPill = [](const Item& item) { return item.row["type"] == kLevelPill; };
    // A pill that was used up triggers this as well as a new one, but one event triggers it once,
    // however many pills changed.
    if (std::ranges::any_of(items, isLevelPill)) triggerGuildByType(guide_type_level, event);
    if (!addList.empty()) triggerGuildByType(guide_type_bagItemAdd, {{"addList", addList}});
    if (net().isBagFull()) triggerGuildByType(guide_type_bagFull);

    if (auto material = std::ranges::find(items, ItemId::kLevelPillPart, &Item::id); material != items.end())
        checkAuToComPoseDan(material->change == item_change_del);

    triggerGuildByType(guide_type_bagItemChange);
    if (!net().checkBossTreasureArrow()) net().dispatchEvent(EVENT_GUIDE_CLOSE, {{"groupId", "bossTreasureArrow"}});
}

void handleAttrChanged(const Value& event) {
    const Value changes = event["msg"];
    const Value money = changes[attr_money];
    // An event without money reads as 0 on both sides and triggers nothing. From 500 to 300 the
    // change is -200, which triggers guide_type_moneySub.
    if (double change = money["newValue"].num() - money["oldValue"].num(); change != 0)
        triggerGuildByType(change < 0 ? guide_type_moneySub : guide_type_moneyAdd, {{"change", change}});
    if (changes.has(attr_money)) checkPromptComPose();
    if (changes.has(net_vip)) {
        // Must be set before the trigger: the vipLevel check reads this flag while the steps are
        // tested, and clears it.
        var.vipChange = true;
        triggerGuildByType(guide_type_vipLevelChange);
    }
    if (changes.has(attr_Vip_Exp)) pointAtRechargeReward();
}

}  // namespace GuideManager
