/*
 * Turns an item into a small reference and back, reading the slot afresh each time, so that an
 * action delayed by a question or a window notices when its item has gone.
 */
#include "app/manager/item_actions/item_refs.h"

#include "app/manager/config/items.h"
#include "app/net/NetClient.h"

namespace CmdManager {

Record refOf(const Value& item) {
    return {{"posX", item["currentIndexX"]}, {"posY", item["currentIndexY"]}, {"itemId", item["id"]}, {"realId", item["realId"]}};
}

Value itemAt(const Value& ref) {
    using GameConfigManager::getItemInfo;
    // An empty reference gives an empty item.
    Value item = ref ? net().getItemInfo(ref["posX"], ref["posY"].i()) : Value();
    if (ref["realId"] && item["realId"] != ref["realId"]) return {};
    if (ref["itemId"] && getItemInfo(item["id"]) != getItemInfo(ref["itemId"])) return {};     // an id may have its "_"
    return item;
}

}  // namespace CmdManager
