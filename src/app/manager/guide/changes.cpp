// The bag and the player's values change all the time. So a change runs only the checks of the hints that it can matter to.
#include <algorithm>

#include "app/const/Const.h"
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
constexpr int kFirstDemonSlayer = 19, kLastDemonSlayer = 28, kPanguStone = 4701, kHeavenOpeningStone = 4702;    // sub-types

template <int kType> bool ofType(const Item& item) { return item.is(kType); }
template <int kSubType> bool ofSubType(const Item& item) { return item.row["type2"] == kSubType; }

bool isDemonSlayerPiece(const Item& item) {
    const double subType = item.row["type2"].num();
    return item.is(EquipType::kRole) && subType >= kFirstDemonSlayer && subType <= kLastDemonSlayer;
}

bool isAppraisedHonour(const Item& item) { return item.is(EquipType::kHonour) && item.row["type3"] != EquipType::kUnappraised; }
bool changesLooks(const Item& item) { return bool(getGameHuanHuaActiveCfgById(item.id)); }

const ItemRoute kItemRoutes[]{
    {{"skill"}, {}, ofType<ItemType::kBook>},
    {{"gem"}, {"I2712001"}, ofType<ItemType::kGem>},
    {{"ryss_equip"}, {}, ofType<EquipType::kOrnament>},
    {{"pgjl"}, {"I4703001"}, ofSubType<kPanguStone>},
    {{"qianghua"}, {"I2600001", "I2600002"}},
    {{"ysqianghua"}, {}, [](const Item& item) { return item.id == "I2600012" && net().checkIsActiveYuanSu(); }},
    {{"fsqianghua"}, {"I2600004"}},
    {{"xiulian"}, {"I4901001"}},
    {{"wing_skill"}, {"I4010001", "I4010002", "I4010003", "I4010004", "I4010005", "I4010006", "I4010007", "I4010008"}},
    {{"wing_ys"}, {"I2300001"}},
    {{"anqi_level"}, {"I5711001"}},
    {{"anqi_skill"}, {"I5712001", "I5712002", "I5712003", "I5712004", "I5712005", "I5712006"}},
    {{"jinglian_tumo"}, {"I2800001", "I2606001", "I2606002"}},
    {{"zuzhou_huanwu"}, {"I5600070", "I5290004", "I5290028"}},
    {{"sanhun_qipo"}, {"I5290029", "I5290030", "I5290031"}},
    {{"rumo"}, {"I5240001", "I5240002", "I5240003", "I5240004", "I5240005", "I5240006", "I5240007", "I5240008", "I52400001", "I52400002"}},
    {{"juexing"}, {}, [](const Item& item) { return item.id.starts_with("I801"); }},
    {{"liudao"}, {"I7300001"}},
    {{"liudaoronglian"}, {}, ofType<EquipType::kSixPaths>},
    {{"xinghe"}, {"I7500001", "I7500002", "I7500003", "I7500004", "I7500005"}},
    {{"shenshou"}, {"I7601001", "I7601002", "I7601003"}},
    {{"lunpan"}, {"I7701000"}},
    {{"shenji"}, {"I9000001"}},
    {{"zhuanshi"}, {"I8120001", "I8120002", "I8121001", "I8121002", "I8121003", "I8121033", "I8121034", "I8121035", "I8121036", "I8121037"}},
    {{"xingxiu"}, {"I8171001", "I8171002", "I8171003", "I8171004"}},
    {{"shenjian"}, {"I5207101", "I5207201", "I5207301", "I5207401", "I5207501", "I5207601", "I5207701", "I5290032"}},
    {{"huanhua_lv", "huanhua_active"}, {"I6100001", "I6100002", "I6100003"}, changesLooks},
    {{"fabao"}, {}, [](const Item& item) { return var.fabao_need_ids.contains(item.id); }},
    {{"zhenfa"}, {}, [](const Item& item) { return var.zhenfa_need_ids.contains(item.id); }},
    {{"pangu"}, {}, ofSubType<kPanguStone>},
    {{"kaitian"}, {}, ofSubType<kHeavenOpeningStone>},
    {{"hm_level", "jinglian_tumo", "hm_equip"}, {"I5500004"}, isDemonSlayerPiece},
    {{"hy_level", "hy_equip"}, {"I5502001"}, isAppraisedHonour},
    {{"ys_task"}, {}, ofType<ItemType::kElement>},
    {{"hs_exp"}, {"I5500001", "I5500002", "I5500003"}},
    {{"hs_equip"}, {}, ofType<EquipType::kAscension>},
    {{"hj_equip"}, {}, ofType<EquipType::kRing>},
    {{"hss_equip"}, {}, ofType<EquipType::kGuard>},
    {{"gem_mine"}, {"I5906001", "I5906002"}, [](const Item& item) { return bool(getGameYuanSuMineCfgById(item.id)); }},
    {{"shouhu_zaibian", "shenjie_zaibian", "feisheng_zaibian", "rongyu_zaibian", "tumo_zaibian"},
     {"I2609101", "I2609102", "I2609103", "I2604001", "I2603001"}},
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
    {{attr_money},
     {"hero", "fumo", "xldh", "fsxw", "shentong", "kaikongshi", "rydh", "hj_exp", "hss_exp", "ys_duihuan", "ysfumo", "ysshentong"}},
    {{attr_money}, {"rysj"}, [](const Changes&) { return playerValue(attr_rongyu_lv) == 0; }},
    {{attr_money}, {"yuanshenup"}, [](const Changes& changes) { return changes.has(net_yuanshen_exp); }},
    {{attr_XuanBingExp}, {"xuanbing"}},
    {{attr_LingBaoExp}, {"lingbao"}},
    {{attr_XueYuExp}, {"xueyu"}},
    {{attr_feisheng_count_duihuan}, {"fsxw"}},
    {{attr_FairyBuyRe}, {"xldh"}},
    {{attr_FairyNum}, {"xianban", "pangu", "kaitian", "yuanshenup"}},
    {{attr_FairyNum}, {"shentong", "ysfumo", "ysshentong"}, [](const Changes& changes) { return !changes.has(attr_money); }},
    {{attr_ShenTong}, {"shentong"}},
    {{net_yuanshen_exp}, {"yuanshenup"}},
    {{attr_feisheng_exp}, {"feishengup"}},
    {{attr_ling_count}, {"xiulian"}},
    {{attr_zhuanjing_num}, {"zhiye_zhuanjing"}},
};

// These are checked whichever way the value has moved.
const ValueRoute kValueRoutes[]{
    {{attr_feisheng}, {"fsxw"}, [](const Changes& changes) { return changes.leftZero(attr_feisheng); }},
    {{attr_rongyu_lv}, {"rydh"}, [](const Changes& changes) { return changes.leftZero(attr_rongyu_lv); }},
    {{attr_rongyu_lv}, {"ryss_equip"}},
    {{attr_rongyu_count}, {"rydh"}},
    {{attr_rongyu_lv, attr_rongyu_exp}, {"rysj"}},
    {{attr_FairyNum}, {"rongyu_zaibian"}},
    {{attr_FMLevel}, {"fumo", "shentong"}, [](const Changes& changes) { return changes.canTurn(attr_FMLevel, "fumo"); }},
    {{net_yuanshen_lv}, {"yuanshenup"}},
    {{attr_lingshi_count, attr_yuansu_shenghun_lv, attr_yuansu_shenghun_exp}, {"shenghun_exp", "shenghun_lv"}},
    {{attr_feisheng}, {"feishengup", "hs_equip"}},
    {{attr_xiulian_lv}, {"xiulian"}},
    {{attr_fs_jx_num, attr_fs_jx_reward}, {"fsjx"}},
    {{attr_huashen_lv, attr_huashen_exp}, {"hs_level", "hs_equip"}},
    {{attr_huajie_lv, attr_huajie_exp}, {"hj_level", "hj_equip"}},
    {{attr_huasheng_lv, attr_huasheng_exp}, {"hss_level", "hss_equip"}},
    {{attr_huamo_lv, attr_huamo_exp}, {"hm_level", "hm_equip"}},
    {{attr_huayu_lv, attr_rongyu_exp}, {"hy_level", "hy_equip"}},
    {{attr_duihuan_ys}, {"ys_duihuan"}},
    {{attr_yuansu_exp, attr_yuansu_lv}, {"ys_level"}},
    {{attr_gold, attr_bind_gold}, {"shenjie_zaibian", "shouhu_zaibian", "feisheng_zaibian", "huanhua_lv", "shenghun_lv", "shouhun_active"}},
    {{attr_zhuansheng_lv, attr_zhuansheng_exp, attr_zhuansheng_num}, {"zhuansheng_exp", "zhuansheng_lv"}},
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

void collectMaterials() {
    var.fabao_need_ids = collectFaBaoMaterials();
    var.zhenfa_need_ids = collectZhenFaMaterials();
}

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
    if (auto material = std::ranges::find(items, "I3500000", &Item::id); material != items.end())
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
