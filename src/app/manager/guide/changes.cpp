// The bag and the player's values change all the time. So a change runs only the checks of the hints that it can matter to.
#include <algorithm>

#include "app/const/Const.h"
#include "app/const/item_ids.h"
#include "app/const/item_types.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/items.h"
#include "app/manager/config/treasures.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/guide/state.h"
#include "app/net/NetClient.h"
#include "app/myutil/costs.h"

using namespace Const;
using namespace GameConfigManager;

namespace GuideManager {

namespace {

void add(HintKeys& due, const HintKeys& keys) {
    for (std::string_view key : keys)
        if (std::ranges::find(due, key) == due.end()) due.push_back(key);
}

// The bag ----------------------------------------------------------------------------------------------------------

struct Item {
    std::string id;                                // without "_"
    Value row;
    int change;                                    // an item_change_ constant

    bool is(int type) const { return row["type"] == type; }
    bool added() const { return change == item_change_add; }
};

struct ItemRoute {
    HintKeys hints;
    std::vector<std::string_view> ids;
    bool (*fits)(const Item& item) = nullptr;      // besides those

    bool takes(const Item& item) const { return std::ranges::find(ids, item.id) != ids.end() || (fits && fits(item)); }
};

constexpr int kLevelPill = 70;                     // a type

template <int kType> bool ofType(const Item& item) { return item.is(kType); }

const ItemRoute kItemRoutes[]{
    {{"skill"}, {}, ofType<ItemType::kBook>},
    {{"wing_skill"}, {"I4010001", "I4010002", "I4010003", "I4010004", "I4010005", "I4010006", "I4010007", "I4010008"}},
    {{"wing_ys"}, {"I2300001"}},
    {{"zuzhou_huanwu"}, {"I5600070", "I5290004", "I5290028"}},
    {{"juexing"}, {}, [](const Item& item) { return item.id.starts_with("I801"); }},
    {{"xinghe"}, {"I7500001", "I7500002", "I7500003", "I7500004", "I7500005"}},
    {{"shenshou"}, {"I7601001", "I7601002", "I7601003"}},
    {{"lunpan"}, {"I7701000"}},
    {{"shenji"}, {"I9000001"}},
    {{"zhuanshi"}, {"I8120001", "I8120002", "I8121001", "I8121002", "I8121003", "I8121033", "I8121034", "I8121035", "I8121036", "I8121037"}},
    {{"xingxiu"}, {"I8171001", "I8171002", "I8171003", "I8171004"}},
};

std::vector<Item> itemsOf(const Value& changes) {
    std::vector<Item> items;
    for (const auto& [id, change] : changes.fields())
        if (Value row = getItemInfo(change["itemId"])) items.push_back({plainItemId(change["itemId"]), row, change["bType"].i()});
    return items;
}

// The player's values ----------------------------------------------------------------------------------------------

struct Changes {
    Value byKey;                                   // {newValue, oldValue}

    bool has(int key) const { return byKey.has(key); }
    double gain(int key) const { return byKey[key]["newValue"].num() - byKey[key]["oldValue"].num(); }
    bool leftZero(int key) const { return has(key) && byKey[key]["oldValue"].num() == 0 && gain(key) > 0; }
    // A gain matters only to a hint that is off, and a loss only to one that is on.
    bool canTurn(int key, std::string_view hint) const { return hasHint(hint) ? gain(key) < 0 : gain(key) > 0; }
};

struct ValueRoute {
    std::vector<int> keys;
    HintKeys hints;
    bool (*applies)(const Changes& changes) = nullptr;
};

// These hints are checked only when the value has moved the way that can turn them on or off: see canTurn.
const ValueRoute kAmountRoutes[]{
    {{attr_money}, {"hero", "xldh", "fsxw", "kaikongshi"}},
    {{attr_feisheng_count_duihuan}, {"fsxw"}},
    {{attr_FairyBuyRe}, {"xldh"}},
    {{attr_zhuanjing_num}, {"zhiye_zhuanjing"}},
};

// These are checked whichever way the value has moved.
const ValueRoute kValueRoutes[]{
    {{attr_feisheng}, {"fsxw"}, [](const Changes& changes) { return changes.leftZero(attr_feisheng); }},
    {{attr_fs_jx_num, attr_fs_jx_reward}, {"fsjx"}},
    {{attr_gold, attr_bind_gold}, {"shouhun_active"}},
};

bool takes(const ValueRoute& route, const Changes& changes) {
    return std::ranges::any_of(route.keys, [&](int key) { return changes.has(key); }) && (!route.applies || route.applies(changes));
}

HintKeys hintsTouchedBy(const Changes& changes) {
    HintKeys due;
    for (const ValueRoute& route : kAmountRoutes) {
        if (!takes(route, changes)) continue;
        for (std::string_view hint : route.hints)
            if (changes.canTurn(route.keys.front(), hint)) add(due, {hint});
    }
    for (const ValueRoute& route : kValueRoutes)
        if (takes(route, changes)) add(due, route.hints);
    return due;
}

void pointAtRechargeReward() {
    if (!ActiveManager::activeIsOpen(Activity_First_j)) return;
    doAction({{"cmd", List{LayerManager::isPanelOpened("Panel_firstrecharge_f") ? "1:goto20soon3" : "1:goto20soon2"}}});
}

}  // namespace

void handleBagChanged(const Value& event) {
    std::vector<Item> items = itemsOf(event["msg"]);
    Value addList = Record{};
    for (const Item& item : items)
        if (item.added()) addList.set(item.id, true);

    if (std::ranges::any_of(items, [](const Item& item) { return item.is(kLevelPill); })) triggerGuildByType(guide_type_level, event);
    checkStrongLevelUp();
    if (!addList.empty()) triggerGuildByType(guide_type_bagItemAdd, {{"addList", addList}});
    if (net().isBagFull()) triggerGuildByType(guide_type_bagFull);

    HintKeys due;
    for (const ItemRoute& route : kItemRoutes)
        if (std::ranges::any_of(items, [&](const Item& item) { return route.takes(item); })) add(due, route.hints);
    checkHints(due);
    if (auto material = std::ranges::find(items, ItemId::kLevelPillPart, &Item::id); material != items.end())
        checkAuToComPoseDan(material->change == item_change_del);

    triggerGuildByType(guide_type_bagItemChange);
    if (!net().checkBossTreasureArrow()) net().dispatchEvent(EVENT_GUIDE_CLOSE, {{"groupId", "bossTreasureArrow"}});
}

void handleAttrChanged(const Value& event) {
    Changes changes{event["msg"]};
    if (double change = changes.gain(attr_money); change != 0)
        triggerGuildByType(change < 0 ? guide_type_moneySub : guide_type_moneyAdd, {{"change", change}});
    checkHints(hintsTouchedBy(changes));
    if (changes.has(attr_money)) checkPromptComPose();
    if (changes.has(net_vip)) {
        var.vipChange = true;
        triggerGuildByType(guide_type_vipLevelChange);
    }
    if (changes.has(attr_Vip_Exp)) pointAtRechargeReward();
}

}  // namespace GuideManager
