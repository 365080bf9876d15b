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
} materials;

// Composites -----------------------------------------------------------------------------------------------------

bool isOffered(const Value& composite) { return composite["isShow"] == 1 && composite["openday"].num() <= game::getSvrOpenDay(); }

// Each cost in "item1" is a list parted by commas with the id in second place. The ids are stored
// plain, so that one key serves both forms of an item.
std::vector<std::string> materialsOf(const Value& composite) {
    std::vector<std::string> ids;
    for (const Value& cost : util::splitList(composite["item1"]).items()) ids.push_back(plainItemId(util::splitList(cost, ",")[1]));
    return ids;
}

// Does not look whether the composite is already there; a second call lists it twice.
// removeFusionData reckons with that.
void listUnder(const std::string& material, const Value& composite) {
    if (!materials.fusionData.has(material)) materials.fusionData.set(material, List{});
    materials.fusionData[material].push(composite["id"]);
}

// Routes by id ---------------------------------------------------------------------------------------------------

struct IdRoute {
    std::vector<std::string> ids;
    Checks checks;
};

// With status 0 the materials of the element pets change nothing, so neither check is run.
void checkActiveElementPet() {
    if (net().mYuanSuPetStatus != 0) run({checkPetYuanSuRedPoint, checkQH});
}

// Write the ids without "_": holdsAny tries the other form itself. Each route with a match runs,
// not just the first.
const IdRoute kIdRoutes[] = {
    {{"I2300001"}, {checkMainWing, checkYuanSuWing, checkQH}},
    {{"I5600077"}, {checkXuMiBag}},
    {{"I4005001"}, {[] { checkCzthDdqg(); }}},
    {{"I2204001"}, {checkXBBoxState}},
    {{"I4010001", "I4010002", "I4010003", "I4010004", "I4010005", "I4010006", "I4010007", "I4010008"},
     {checkMainWing, checkWingSkill, checkWingSkillZhiHuan, checkBag, checkQH}},
    {{"I4205001", "I4205002", "I4205003", "I4205004", "I5600039", "I5600040"}, {checkActiveElementPet}},
    {{"I5600070", "I5290004", "I5290028"}, {checkZuZhouHuanWu, checkQH}},
    {{"I7601001", "I7601002", "I7601003", "I7601004"}, {checkShenShouMain, checkQH}},
    {{"I8121001", "I8121002", "I8121003", "I8120001", "I8120002", "I8121033", "I8121034", "I8121035", "I8121036", "I8121037"},
     {checkZhuanShiMain, checkQH}},
    {{"I8171001", "I8171002", "I8171003", "I8171004"}, {checkXingXiuMain, checkQH}},
    {{"I8010001", "I8010002", "I8010003", "I8010004", "I8010005"}, {checkMainJueXing, checkQH}},
};

// Bound or unbound.
bool holdsAny(const Value& changes, const std::vector<std::string>& ids) {
    // An empty list matches nothing, which lets a kind route go without further ids.
    return std::ranges::any_of(ids, [&](const std::string& id) { return changes.has(id) || changes.has("_" + id); });
}

void routeByIds(const Value& changes) {
    for (const IdRoute& route : kIdRoutes)
        if (holdsAny(changes, route.ids)) run(route.checks);
}

// Routes by design tables ----------------------------------------------------------------------------------------

bool holdsKeyOf(const Value& changes, const Value& table) {
    // Walks through the few changes and looks each up in the table, instead of going through the
    // whole table.
    for (const auto& [id, change] : changes.fields())
        if (table.has(id)) return true;
    return false;
}

// Looks one level ahead: at level 4 the row of level 5 counts. The item matters only if that row
// asks for no experience. Without a numeric level there is no row to look at.
bool holdsKunCost(const Value& changes) {
    Value level = net().getPlayerValue(Const::attr_pet_kun_lv);
    Value next = level.isNumber() ? getGameKunCfg(level.i() + 1) : Value();
    return next["exp"] == 0 && changes.has(next["itemCount"][1][1]);
}

// Flying swords and strange beasts are mounts of one shape, and so are their skins.
bool holdsMountCost(const Value& changes, const Value& mount, const Find& rowOf) {
    // A mount has two materials: "tupoId", read from row 0 of its type, and "itemId", read from
    // row 1 and compared without "_". The mount's present level is not considered.
    return changes.has(rowOf(mount["type"], 0)["tupoId"]) || changes.has(plainItemId(rowOf(mount["type"], 1)["itemId"]));
}

// The material of a skin is read from row 0 of its type; one match is enough.
bool holdsSkinCost(const Value& changes, const Value& skins, const Find& rowOf) {
    for (const Value& skin : skins.items())
        if (changes.has(rowOf(skin["type"], 0)["costType"][1])) return true;
    return false;
}

bool holdsBeastCost(const Value& changes) {
    for (const Value& beast : net().getYiShouInfo().items())
        if (holdsMountCost(changes, beast, getGameYiShouByLevel)) return true;
    return false;
}

// "items" is parted by commas and has the id in second place, like the costs of the composites.
bool holdsPetSkinCost(const Value& changes) {
    for (const Value& skin : getHuanchong().items())
        if (changes.has(util::splitList(skin["items"], ",")[1])) return true;
    return false;
}

void routeByTables(const Value& changes) {
    auto hintAtBeast = [] { GuideManager::checkStrongYiShou(); };
    if (holdsKeyOf(changes, getGameZhenBao())) run({checkXszcSysRed, checkQH});
    if (holdsKunCost(changes)) run({checkPetKunPoint, checkQH});
    // A beast's material runs all that a skin's material would, and checkYuanSu besides. Hence the
    // else: the skins need no look once the beasts have matched.
    if (holdsBeastCost(changes)) run({checkPetYiShouRedPoint, checkYuanSu, checkQH, hintAtBeast});
    else if (holdsSkinCost(changes, net().getYiShouHHInfo(), getGameYiShouHHByLevel)) run({checkPetYiShouRedPoint, checkQH, hintAtBeast});
    if (holdsPetSkinCost(changes)) run({CheckPetHuanChongPoint, checkQH});
}

// Routes by kind -------------------------------------------------------------------------------------------------

struct Item {
    // Keeps the design row beside the id, so that the tests of the routes need not look it up
    // again for each item.
    Value id, row;
    bool is(int type) const { return row["type"] == type; }
    bool hasSubType(int first, int last) const { return row["type2"].num() >= first && row["type2"].num() <= last; }
};

// A route runs if an item passes the test or if one of the further ids is among the changes.
struct KindRoute {
    bool (*fits)(const Item& item);
    Checks checks;
    std::vector<std::string> alsoIds = {};
};

// Makes a plain function for each type. The route holds a function pointer, which a lambda that
// captures the type could not become.
template <int kType>
bool ofType(const Item& item) {
    return item.is(kType);
}

constexpr int kFirstComposedSlayer = 21, kLastDemonSlayer = 28;    // sub-types

bool earnsRedPacket(const Item& item) { return getRedBagData().has(item.id); }
bool splits(const Item& item) { return checkCanSplit(item.row); }
bool isCard(const Item& item) { return item.is(ItemType::kCard) && getCardInfo(item.id); }
bool isEquipment(const Item& item) { return ItemConst::isEquipment(item.id); }

// Two ways lead here: a demon slayer of level 1 with a sub-type from 21 to 28, or an id listed as
// a material. A slayer of level 2 therefore counts only if it is listed.
bool isComposed(const Item& item) {
    bool isFirstSlayer = item.is(kRole) && item.row["level"] == 1 && item.hasSubType(kFirstComposedSlayer, kLastDemonSlayer);
    return isFirstSlayer || materials.fusionData.has(item.id);
}

// One item may fit several rows, and each of them runs; the order does not make one row hide
// another.
const KindRoute kKindRoutes[] = {
    // Equipment and what it is made of
    {earnsRedPacket, {[] { checkRedBag(); }}},
    {ofType<kRing>, {checkRings, checkQH}},
    {splits, {checkBag}},
    {isComposed, {checkBag, checkFusion}},
    {isCard, {checkMainCardBtn, [] { checkCard(); }, checkCardShop, [] { checkCardComPose(); }, checkQH}},
    {isEquipment, {[] { checkWeekTask(); }, [] { checkMainWeek(); }}},
};

// Works in two passes. All the changes are taken in first, and only then do checks run, so that
// none of the checks started here meets counts from before a later change in the same event.
void routeByKinds(const Value& changes) {
    std::vector<Item> items;
    for (const auto& [key, change] : changes.fields()) {
        Value id = change["itemId"];
        refreshItemCount(id);
        if (getRedBagData().has(id)) refreshRedHadData(id);
        // Items without a design row are left out, since the tests read it. Their ids can still
        // match through the further ids of a route.
        if (Value row = getItemInfo(id)) items.push_back({id, row});
    }
    // A route runs once at most, however many of the items fit it.
    for (const KindRoute& route : kKindRoutes)
        if (std::ranges::any_of(items, route.fits) || holdsAny(changes, route.alsoIds)) run(route.checks);
}

}  // namespace

void handleBagChanged(const Value& event) {
    Value changes = event["msg"];                  // item id -> {itemId, bType, count, posX}
    routeByIds(changes);
    routeByTables(changes);
    routeByKinds(changes);
    watchBag(changes);
    // Asked at every change, whatever the items are.
    checkMainSkill();
}

Value getFusionData() { return materials.fusionData; }

// Starts from an empty record, so composites that addFusionData had added are gone afterwards and
// must be added again.
void initFusionData() {
    constexpr int kInSpiritStones = 3;
    materials.fusionData = Record{};
    for (const auto& [id, composite] : getGameComposite().fields()) {
        // Only composites marked with "isNotice" enter here. Others come in by their id through
        // addFusionData, which does not ask for that mark.
        if (!isOffered(composite) || composite["isNotice"] != 1) continue;
        for (const std::string& material : materialsOf(composite)) listUnder(material, composite);
        // A composite with no material items but paid in spirit stones has no id to stand under,
        // so it gets the fixed key "lingshi".
        if (!composite["item1"] && composite["consumeType"] == kInSpiritStones) listUnder("lingshi", composite);
    }
}

// An unknown composite or one not offered yet adds nothing, though the checks still run. Pass
// noNotify to leave them out, for instance when more ids follow.
void addFusionData(const Value& id, bool noNotify) {
    if (Value composite = getGameCompositeById(id); isOffered(composite))
        for (const std::string& material : materialsOf(composite)) listUnder(material, composite);
    if (!noNotify) run({checkFusion, checkBag});
}

void removeFusionData(const Value& id) {
    // Goes through the same materials as addFusionData did, because the id stands under each of
    // them.
    if (Value composite = getGameCompositeById(id); isOffered(composite))
        for (const std::string& material : materialsOf(composite)) {
            // Goes from the end to the front, since a removal shifts what follows it, and takes
            // out every copy. Places count from 1: with 7, 9, 9 and id 9, places 3 and 2 go and 7
            // stays.
            Value made = materials.fusionData[material];
            for (size_t at = made.size(); at >= 1; --at)
                if (made[at] == id) made.remove(at);
        }
    run({checkFusion, checkBag});
}

// Adds the ids from the configuration to what is listed already. It has to come after
// initFusionData, which would wipe them out.
void initUserConfigFusion() {
    for (const Value& id : UserConfig::getConf("FusionNotices").items()) addFusionData(id);
}

// Afterwards the record is an empty one and not null, so it can be searched and filled at once.
void forgetMaterials() { materials = {}; }

}  // namespace RedNodeManager
