// The bag changes all the time, and most dots depend on it. So a change runs only the checks that its items can matter to: known
// by their ids, by the design tables that ask for them, or by their kind.
#include <algorithm>

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/server_days.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/items.h"
#include "app/manager/config/material_ids.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/config/treasures.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/manager/red_dots/parts.h"
#include "app/net/NetClient.h"
#include "app/util.h"

namespace RedNodeManager {

using namespace EquipType;
using namespace GameConfigManager;

namespace {

// What materials are for, by their ids without "_".
struct {
    Value fusionData = Record{};                   // -> the composites that are hinted at
    MaterialIds fabao_need_ids, zhenfa_need_ids;
} materials;

// Composites -----------------------------------------------------------------------------------------------------

bool isOffered(const Value& composite) { return composite["isShow"] == 1 && composite["openday"].num() <= game::getSvrOpenDay(); }

std::vector<std::string> materialsOf(const Value& composite) {
    std::vector<std::string> ids;
    for (const Value& cost : util::splitList(composite["item1"]).items()) ids.push_back(plainItemId(util::splitList(cost, ",")[1]));
    return ids;
}

void listUnder(const std::string& material, const Value& composite) {
    if (!materials.fusionData.has(material)) materials.fusionData.set(material, List{});
    materials.fusionData[material].push(composite["id"]);
}

// Routes by id ---------------------------------------------------------------------------------------------------

struct IdRoute {
    std::vector<std::string> ids;
    Checks checks;
};

void checkElementStrengthening() {
    constexpr int kElements = 4;
    for (int element = 1; element <= kElements; ++element) checkYuanSuQiangHua(element);
}

void checkActiveElementPet() {
    if (net().mYuanSuPetStatus != 0) run({checkPetYuanSuRedPoint, checkQH});
}

const IdRoute kIdRoutes[] = {
    {{"I2300001"}, {checkMainWing, checkYuanSuWing, checkQH}},
    {{"I4901001"}, {checkXiuLian, checkQH}},
    {{"I2600001", "I2600002"}, {checkQiangHua, checkDuanZao, checkQH}},
    {{"I2602001", "I2602002"}, {checkZhuLing, checkDuanZao, checkQH}},
    {{"I7300001"}, {checkLiuDaoQH, checkDuanZao, checkQH}},
    {{"I5600077"}, {checkXuMiBag}},
    {{"I2609102", "I2609101", "I2604001", "I2603001", "I2609103", "I2801001"}, {checkMainZaiBian}},
    {{"I4005001"}, {[] { checkCzthDdqg(); }}},
    {{"I2204001"}, {checkXBBoxState}},
    {{"I2600004"}, {checkFSQingHua, checkDuanZao, checkQH}},
    {{"I4010001", "I4010002", "I4010003", "I4010004", "I4010005", "I4010006", "I4010007", "I4010008"},
     {checkMainWing, checkWingSkill, checkWingSkillZhiHuan, checkBag, checkQH}},
    {{"I2608001", "I2608002", "I2608003", "I2608004"}, {checkKaiGuang, checkDuanZao, checkQH}},
    {{"I2609001", "I2609002", "I2609003"}, {checkEquipFuMo, checkDuanZao, checkQH}},
    {{"I2600012", "I2600016"}, {checkElementStrengthening, checkDuanZao, checkQH}},
    {{"I4205001", "I4205002", "I4205003", "I4205004", "I5600039", "I5600040"}, {checkActiveElementPet}},
    {{"I5711001", "I5712001", "I5712002", "I5712003", "I5712004", "I5712005", "I5712006"}, {checkYuanSuAnQi, checkYuanSu, checkQH}},
    {{"I5600070", "I5290004", "I5290028"}, {checkZuZhouHuanWu, checkQH}},
    {{"I5290029", "I5290030", "I5290031"}, {checkSHQP, checkQH}},
    {{"I7601001", "I7601002", "I7601003", "I7601004"}, {checkShenShouMain, checkQH}},
    {{"I8121001", "I8121002", "I8121003", "I8120001", "I8120002", "I8121033", "I8121034", "I8121035", "I8121036", "I8121037"},
     {checkZhuanShiMain, checkQH}},
    {{"I8171001", "I8171002", "I8171003", "I8171004"}, {checkXingXiuMain, checkQH}},
    {{"I2902001"}, {checkFashionRed, checkQH}},
    {{"I8010001", "I8010002", "I8010003", "I8010004", "I8010005"}, {checkMainJueXing, checkQH}},
};

// Bound or unbound.
bool holdsAny(const Value& changes, const std::vector<std::string>& ids) {
    return std::ranges::any_of(ids, [&](const std::string& id) { return changes.has(id) || changes.has("_" + id); });
}

void routeByIds(const Value& changes) {
    for (const IdRoute& route : kIdRoutes)
        if (holdsAny(changes, route.ids)) run(route.checks);
    if (Value pill = changes[net().mLevelUpNeed]; pill && pill["bType"] != Const::item_change_count) checkHead();
}

// Routes by design tables ----------------------------------------------------------------------------------------

bool holdsKeyOf(const Value& changes, const Value& table) {
    for (const auto& [id, change] : changes.fields())
        if (table.has(id)) return true;
    return false;
}

bool holdsKunCost(const Value& changes) {
    Value level = net().getPlayerValue(Const::attr_pet_kun_lv);
    Value next = level.isNumber() ? getGameKunCfg(level.i() + 1) : Value();
    return next["exp"] == 0 && changes.has(next["itemCount"][1][1]);
}

// Flying swords and strange beasts are mounts of one shape, and so are their skins.
bool holdsMountCost(const Value& changes, const Value& mount, const Find& rowOf) {
    return changes.has(rowOf(mount["type"], 0)["tupoId"]) || changes.has(plainItemId(rowOf(mount["type"], 1)["itemId"]));
}

bool holdsSkinCost(const Value& changes, const Value& skins, const Find& rowOf) {
    for (const Value& skin : skins.items())
        if (changes.has(rowOf(skin["type"], 0)["costType"][1])) return true;
    return false;
}

bool holdsSwordCost(const Value& changes) {
    for (const auto& [type, sword] : net().getFeiJianList().fields())
        if (holdsMountCost(changes, sword, getGameFeiJianByLevel)) return true;
    return holdsSkinCost(changes, net().getFeiJianHHInfo(), getGameFeiJianHuanHuaBySkinId);
}

bool holdsBeastCost(const Value& changes) {
    for (const Value& beast : net().getYiShouInfo().items())
        if (holdsMountCost(changes, beast, getGameYiShouByLevel)) return true;
    return false;
}

bool holdsPetSkinCost(const Value& changes) {
    for (const Value& skin : getHuanchong().items())
        if (changes.has(util::splitList(skin["items"], ",")[1])) return true;
    return false;
}

void routeByTables(const Value& changes) {
    auto hintAtBeast = [] { GuideManager::checkStrongYiShou(); };
    if (holdsKeyOf(changes, getGameZhenBao())) run({checkXszcSysRed, checkQH});
    if (holdsKunCost(changes)) run({checkPetKunPoint, checkQH});
    if (holdsSwordCost(changes)) run({checkYuanSuFeiJian, checkYuanSu, checkQH, [] { GuideManager::checkStrongFeiJian(); }});
    if (holdsBeastCost(changes)) run({checkPetYiShouRedPoint, checkYuanSu, checkQH, hintAtBeast});
    else if (holdsSkinCost(changes, net().getYiShouHHInfo(), getGameYiShouHHByLevel)) run({checkPetYiShouRedPoint, checkQH, hintAtBeast});
    if (holdsPetSkinCost(changes)) run({CheckPetHuanChongPoint, checkQH});
    if (holdsKeyOf(changes, getQiLingNeedItem())) checkHead();
}

// Routes by kind -------------------------------------------------------------------------------------------------

struct Item {
    Value id, row;
    bool is(int type) const { return row["type"] == type; }
    bool hasSubType(int first, int last) const { return row["type2"].num() >= first && row["type2"].num() <= last; }
};

struct KindRoute {
    bool (*fits)(const Item& item);
    Checks checks;
    std::vector<std::string> alsoIds = {};
};

template <int kType>
bool ofType(const Item& item) {
    return item.is(kType);
}

template <int kSubType>
bool ofSubType(const Item& item) {
    return item.row["type2"] == kSubType;
}

constexpr int kFirstDemonSlayer = 19, kFirstComposedSlayer = 21, kLastDemonSlayer = 28;    // sub-types
constexpr int kRebirthStone = 4613, kPanguStone = 4701, kHeavenOpeningStone = 4702, kHolyArtefactMaterial = 5290;

bool changesLooks(const Item& item) { return bool(getGameHuanHuaActiveCfgById(item.id)); }
bool isDemonSlayer(const Item& item) { return item.is(kRole) && item.hasSubType(kFirstDemonSlayer, kLastDemonSlayer); }
bool isAppraisedHonour(const Item& item) { return item.is(kHonour) && item.row["type3"] != kUnappraised; }
bool refinesHonour(const Item& item) { return bool(item.row["fashenExp"]); }
bool earnsRedPacket(const Item& item) { return getRedBagData().has(item.id); }
bool splits(const Item& item) { return checkCanSplit(item.row); }
bool isGem(const Item& item) { return item.is(ItemType::kGem) && isInlayGem(item.id); }
bool servesArtefact(const Item& item) { return item.is(ItemType::kArtefact) || item.row["otherIndex"]; }
bool isCard(const Item& item) { return item.is(ItemType::kCard) && getCardInfo(item.id); }
bool isEquipment(const Item& item) { return ItemConst::isEquipment(item.id); }
bool isFashion(const Item& item) { return item.row["useMPId"][1] == "M_Fashion" || item.row["useMPId"][1] == "m_AddTitle"; }
bool isElementEquipment(const Item& item) { return isOfElement(item.row["type"].i()); }
bool isElementGem(const Item& item) { return item.is(ItemType::kElementGem) || getGameYuanSuMineCfgById(item.id); }
bool forgesRebirth(const Item& item) { return item.is(ItemType::kSpecial) && ofSubType<kRebirthStone>(item); }
bool refinesPangu(const Item& item) { return item.id == "I4703001"; }

bool servesHolyArtefact(const Item& item) {
    return item.is(kHolyArtefact) || (item.is(ItemType::kTreasure) && ofSubType<kHolyArtefactMaterial>(item));
}

bool raisesTreasure(const Item& item) {
    const std::string id = item.id.str();
    return materials.fabao_need_ids.contains(id) || materials.zhenfa_need_ids.contains(id);
}

bool isComposed(const Item& item) {
    bool isFirstSlayer = item.is(kRole) && item.row["level"] == 1 && item.hasSubType(kFirstComposedSlayer, kLastDemonSlayer);
    return isFirstSlayer || materials.fusionData.has(item.id);
}

const KindRoute kKindRoutes[] = {
    // Transformations
    {changesLooks, {checkHuanHua, checkHead}, {"I6100001", "I6100002", "I6100003"}},
    {ofType<kAscension>, {checkMainHuaShen, checkQH}, {"I5500001", "I5500002", "I5500003"}},
    {ofType<kRing>, {checkHuaJie, checkMainHuaShen, checkQH}},
    {ofType<kGuard>, {checkHuaSheng, checkMainHuaShen, checkQH}},
    {isDemonSlayer, {checkHuaMo, checkMainHuaShen, checkQH, checkTuMoJingLian, checkHead}, {"I5500004"}},
    {isAppraisedHonour, {checkHuaYu, checkMainHuaShen, checkQH}, {"I5502001"}},

    // Equipment and what it is made of
    {refinesHonour, {initBagJingLianExp, checkWM}},
    {earnsRedPacket, {[] { checkRedBag(); }}},
    {ofType<kOrnament>, {checkWM, checkQH}},
    {ofType<kRing>, {checkRings, checkQH}},
    {splits, {checkBag}},
    {isComposed, {checkBag, checkFusion}},
    {isGem, {checkGem, checkDuanZao, checkQH}},
    {servesArtefact, {setShenQiNeedEquipLevel, checkShenQi, checkHead}},
    {isCard, {checkMainCardBtn, [] { checkCard(); }, checkCardShop, checkCardComPose, checkQH}},
    {raisesTreasure, {checkFaBao, checkQH}},
    {ofSubType<kPanguStone>, {checkPanGu, checkMainPanGu, checkQH}},
    {ofSubType<kHeavenOpeningStone>, {checkKaiTian, checkMainPanGu, checkQH}},
    {refinesPangu, {checkMainPanGu, checkPanGu, checkPanGuJingLian}},
    {isEquipment, {[] { checkWeekTask(); }, [] { checkMainWeek(); }}},
    {isFashion, {checkQH, checkFashionRed}},

    // The element chapter
    {ofType<ItemType::kElement>, {checkYuanSu, checkQH}},
    {isElementEquipment, {checkYuanSuRongLian, checkDuanZao, checkQH}},
    {ofType<kSixPaths>, {checkLiuDaoRongLian, checkDuanZao, checkQH}},
    {forgesRebirth, {checkZhuanShengQH, checkDuanZao, checkQH}, {"I2600001", "I2609102"}},
    {isElementGem, {checkYuanSuGem, checkYuanSuGemBag, checkQH}, {"I2712001"}},
    {ofType<kHolySoul>, {checkYuanSu, checkYuanSuShengHun, checkQH}},
    {servesHolyArtefact, {checkMainYSSQ, checkQH}},
};

void routeByKinds(const Value& changes) {
    std::vector<Item> items;
    for (const auto& [key, change] : changes.fields()) {
        Value id = change["itemId"];
        refreshItemCount(id);
        if (getRedBagData().has(id)) refreshRedHadData(id);
        if (Value row = getItemInfo(id)) items.push_back({id, row});
    }
    for (const KindRoute& route : kKindRoutes)
        if (std::ranges::any_of(items, route.fits) || holdsAny(changes, route.alsoIds)) run(route.checks);
}

}  // namespace

void handleBagChanged(const Value& event) {
    Value changes = event["msg"];                  // item id -> {itemId, bType, count, posX}
    routeByIds(changes);
    routeByTables(changes);
    routeByKinds(changes);
    checkMainSkill();
}

Value getFusionData() { return materials.fusionData; }

void initFusionData() {
    constexpr int kInSpiritStones = 3;
    materials.fusionData = Record{};
    for (const auto& [id, composite] : getGameComposite().fields()) {
        if (!isOffered(composite) || composite["isNotice"] != 1) continue;
        for (const std::string& material : materialsOf(composite)) listUnder(material, composite);
        if (!composite["item1"] && composite["consumeType"] == kInSpiritStones) listUnder("lingshi", composite);
    }
}

void addFusionData(const Value& id, bool noNotify) {
    if (Value composite = getGameCompositeById(id); isOffered(composite))
        for (const std::string& material : materialsOf(composite)) listUnder(material, composite);
    if (!noNotify) run({checkFusion, checkBag});
}

void removeFusionData(const Value& id) {
    if (Value composite = getGameCompositeById(id); isOffered(composite))
        for (const std::string& material : materialsOf(composite)) {
            Value made = materials.fusionData[material];
            for (size_t at = made.size(); at >= 1; --at)
                if (made[at] == id) made.remove(at);
        }
    run({checkFusion, checkBag});
}

void initUserConfigFusion() {
    for (const Value& id : UserConfig::getConf("FusionNotices").items()) addFusionData(id);
}

void initFaBaoNeedItemIds() { materials.fabao_need_ids = collectFaBaoMaterials(); }
void initZhenfaNeedItemIds() { materials.zhenfa_need_ids = collectZhenFaMaterials(); }

void forgetMaterials() { materials = {}; }

}  // namespace RedNodeManager
