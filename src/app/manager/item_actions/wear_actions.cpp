// Putting equipment on and taking it off. The server answers both with a change of the bag.
#include <algorithm>

#include "app/const/ItemConst.h"
#include "app/manager/CmdManager.h"
#include "app/manager/config/items.h"
#include "app/manager/item_actions/item_refs.h"
#include "app/net/NetClient.h"
#include "app/net/state/item_place.h"

using namespace ItemConst;
using CmdManager::itemAt;

// Putting on -------------------------------------------------------------------------------------------------------

// Each type of equipment has its request. Most say where the item lies and to which container it goes, if that is not
// clear (-1); "PutOn" also names the place there.
enum class Form { Container, PutOn, Place };
struct Wear { int type, request; Form form = Form::Container; int container = -1; };
// clang-format off
static constexpr Wear kWears[]{
    {0, C_304_Int3StrMsg}, {5, C_304_Int3StrMsg}, {24, C_304_Int3StrMsg},
    {1, C_339_Int3StrMsg},
    {2, C_1198_Int2StrMsg, Form::Place},
    {3, C_341_EquipPutOn, Form::PutOn, reJieIndex},
    {4, C_331_Int3StrMsg},
    {6, C_2134_EquipPutOn, Form::PutOn, feisehngIndex_1},
    {7, C_2136_Int3StrMsg},
    {9, C_2309_Int3StrMsg},
    {10, C_2303_Int3StrMsg},
    {11, C_304_Int3StrMsg, Form::Container, kuafuIndex},
    {13, C_3120_EquipPutOn, Form::PutOn, yuansuFengIndex},
    {17, C_3120_EquipPutOn, Form::PutOn, yuansuHuoIndex},
    {18, C_3120_EquipPutOn, Form::PutOn, yuansuBingIndex},
    {19, C_3120_EquipPutOn, Form::PutOn, yuansuLeiIndex},
    {16, C_3243_Int3StrMsg},
    {21, C_3283_Int3StrMsg},
    {22, C_3090_Int3StrMsg},
    {23, C_304_Int3StrMsg, Form::Container, lianzhanEquipIndex},
    {25, C_304_Int3StrMsg, Form::Container, zhuanshiEquipIndex},
    {26, C_304_Int3StrMsg, Form::Container, longzhuEquipIndex},
    {27, C_304_Int3StrMsg, Form::Container, huanxingEquipIndex}};
// clang-format on

bool CmdManager::isWearable(int equipmentType) { return std::ranges::count(kWears, equipmentType, &Wear::type) > 0; }

ITEM_ACTION(wearEquip) {
    Value item = itemAt(params);
    Value row = GameConfigManager::getItemInfo(params["itemId"]);
    const Wear* wear = std::ranges::find(kWears, row["type"].i(), &Wear::type);
    if (!item || !row || wear == std::end(kWears)) return;
    if (wear->form == Form::PutOn) {
        return net().sendPbMsg(wear->request, {{"fromx", item["currentIndexX"]},
                                               {"fromy", item["currentIndexY"]},
                                               {"tox", wear->container},
                                               {"toy", row["place"]},
                                               {"realid", item["realId"]}});
    }
    Record body = itemPlace(item);
    if (wear->form == Form::Container) body.set("intValue3", wear->container);
    net().sendPbMsg(wear->request, body);
}

// Taking off -------------------------------------------------------------------------------------------------------

static void takeOff(int request, const Value& item) {
    if (item) net().sendPbMsg(request, itemPlace(item));
}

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
        default: return type == 10 ? C_2304_Int2StrMsg : type == 9 ? C_2310_Int2StrMsg : C_305_Int2StrMsg;
    }
}

static Value wornItem(const Value& params) { return params ? net().getItemById(params["posX"], params["itemId"]) : Value(); }

ITEM_ACTION(takeOffEquip) {
    Value type = GameConfigManager::getItemInfo(params["itemId"])["type"];
    takeOff(takeOffRequest(params["posX"].i(), type), wornItem(params));
}
ITEM_ACTION(takeOffEquip_fs1) { takeOff(C_2135_Int2StrMsg, wornItem(params)); }
ITEM_ACTION(takeOffEquip_fs2) { takeOff(C_2137_Int2StrMsg, wornItem(params)); }
ITEM_ACTION(takeOffWingEquip) { takeOff(C_1199_Int2StrMsg, itemAt(params)); }
ITEM_ACTION(taskOffQLEquip) { takeOff(C_332_Int2StrMsg, itemAt(params)); }
ITEM_ACTION(taskOffSHEquip) { takeOff(C_340_Int2StrMsg, itemAt(params)); }
ITEM_ACTION(downTeJie) {
    if (params)
        net().sendPbMsg(C_342_Int2StrMsg, {{"strValue", params["realId"]}, {"intValue", params["posX"]}, {"intValue2", params["posY"]}});
}
