// Putting equipment on and taking it off. The server answers both with a change of the bag.
#include <algorithm>

#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/manager/CmdManager.h"
#include "app/manager/config/items.h"
#include "app/manager/item_actions/item_refs.h"
#include "app/net/NetClient.h"
#include "app/net/state/item_place.h"

using namespace EquipType;
using namespace ItemConst;
using CmdManager::itemAt;

// Putting on -------------------------------------------------------------------------------------------------------

// Each type of equipment has its request. Most say where the item lies and to which container it goes, if that is not
// clear (-1); "PutOn" also names the place there.
enum class Form { Container, PutOn, Place };
// A row that names only type and request sends where the item lies, with -1 for the container.
// PutOn rows have to name a container, as theirs is sent as "tox".
struct Wear { int type, request; Form form = Form::Container; int container = -1; };
// One row for each type, since the search stops at the first. A new type needs only a row here, if
// one of the three forms suits its request.
static constexpr Wear kWears[]{
    {kRole, C_304_Int3StrMsg},
    {kPrimordial, C_304_Int3StrMsg},
    {kSixPaths, C_304_Int3StrMsg},
    {kGuard, C_339_Int3StrMsg},
    {kWing, C_1198_Int2StrMsg, Form::Place},
    {kRing, C_341_EquipPutOn, Form::PutOn, reJieIndex},
    {kSpirit, C_331_Int3StrMsg},
    {kAscension, C_2134_EquipPutOn, Form::PutOn, feisehngIndex_1},
    {kInnerAscension, C_2136_Int3StrMsg},
    {kOrnament, C_2309_Int3StrMsg},
    {kHonour, C_2303_Int3StrMsg},
    {kCrossServer, C_304_Int3StrMsg, Form::Container, kuafuIndex},
    {kWind, C_3120_EquipPutOn, Form::PutOn, yuansuFengIndex},
    {kFire, C_3120_EquipPutOn, Form::PutOn, yuansuHuoIndex},
    {kIce, C_3120_EquipPutOn, Form::PutOn, yuansuBingIndex},
    {kThunder, C_3120_EquipPutOn, Form::PutOn, yuansuLeiIndex},
    {kHolySoul, C_3243_Int3StrMsg},
    {kRebirth, C_3283_Int3StrMsg},
    {kHolyArtefact, C_3090_Int3StrMsg},
    {kCombo, C_304_Int3StrMsg, Form::Container, lianzhanEquipIndex},
    {kReincarnation, C_304_Int3StrMsg, Form::Container, zhuanshiEquipIndex},
    {kDragonPearl, C_304_Int3StrMsg, Form::Container, longzhuEquipIndex},
    {kStarTransform, C_304_Int3StrMsg, Form::Container, huanxingEquipIndex},
};

// Reads the same table as "wearEquip", so what windows offer and what can be sent cannot drift
// apart.
bool CmdManager::isWearable(int equipmentType) { return std::ranges::count(kWears, equipmentType, &Wear::type) > 0; }

ITEM_ACTION(wearEquip) {
    Value item = itemAt(params);
    Value row = GameConfigManager::getItemInfo(params["itemId"]);
    const Wear* wear = std::ranges::find(kWears, row["type"].i(), &Wear::type);
    // Without the item in its slot, its configuration or a row in the table, nothing is sent.
    if (!item || !row || wear == std::end(kWears)) return;
    if (wear->form == Form::PutOn) {
        // The target slot is the "place" of the configuration as it stands, without taking off a
        // first place.
        const Value request{
            {"fromx", item["currentIndexX"]}, {"fromy", item["currentIndexY"]}, {"tox", wear->container}, {"toy", row["place"]},
            {"realid", item["realId"]},
        };
        return net().sendPbMsg(wear->request, request);
    }
    Record body = itemPlace(item);
    // A kRole piece sends -1 here, a kCrossServer piece kuafuIndex. The Place form leaves the
    // field out, because its message has only two numbers.
    if (wear->form == Form::Container) body.set("intValue3", wear->container);
    net().sendPbMsg(wear->request, body);
}

// Taking off -------------------------------------------------------------------------------------------------------

static void takeOff(int request, const Value& item) {
    // All actions below but the last come through here, so an empty slot ends quietly without a
    // request.
    if (item) net().sendPbMsg(request, itemPlace(item));
}

// The container goes before the type: a piece in one of the listed containers uses that request
// whatever its type is. The type decides only for the rest, and C_305_Int2StrMsg serves what is
// left.
static int takeOffRequest(int container, const Value& type) {
    switch (container) {
        case huashenEquipIndex: return C_2135_Int2StrMsg;
        case huamoEquipIndex: return C_2147_Int2StrMsg;
        case yuansuFengIndex:
        case yuansuHuoIndex:
        case yuansuBingIndex:
        case yuansuLeiIndex: return C_3121_Int2StrMsg;
        case shenghunIndex: return C_3244_Int2StrMsg;
        case zhuanshengEquipIndex: return C_3284_Int2StrMsg;
        case shengqiEquipIndex: return C_3091_Int2StrMsg;
    }
    if (type == kHonour) return C_2304_Int2StrMsg;
    return type == kOrnament ? C_2310_Int2StrMsg : C_305_Int2StrMsg;
}

// Looks the piece up by container and item id, not by slot. The actions that use itemAt() instead
// need the slot in "posY".
static Value wornItem(const Value& params) { return params ? net().getItemById(params["posX"], params["itemId"]) : Value(); }

ITEM_ACTION(takeOffEquip) {
    // The type comes from the configuration, so it is known before the worn piece is looked up.
    Value type = GameConfigManager::getItemInfo(params["itemId"])["type"];
    takeOff(takeOffRequest(params["posX"].i(), type), wornItem(params));
}
// Has its request fixed, the same one that takeOffRequest() picks for huashenEquipIndex.
ITEM_ACTION(takeOffEquip_fs1) { takeOff(C_2135_Int2StrMsg, wornItem(params)); }
ITEM_ACTION(takeOffEquip_fs2) { takeOff(C_2137_Int2StrMsg, wornItem(params)); }
ITEM_ACTION(takeOffWingEquip) { takeOff(C_1199_Int2StrMsg, itemAt(params)); }
ITEM_ACTION(taskOffQLEquip) { takeOff(C_332_Int2StrMsg, itemAt(params)); }
ITEM_ACTION(taskOffSHEquip) { takeOff(C_340_Int2StrMsg, itemAt(params)); }
ITEM_ACTION(downTeJie) {
    if (params)
        net().sendPbMsg(C_342_Int2StrMsg, {{"strValue", params["realId"]}, {"intValue", params["posX"]}, {"intValue2", params["posY"]}});
}
