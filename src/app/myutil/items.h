// Item and skill icons in the places that a layout keeps for them: made once, filled with each call.
#pragma once
#include <vector>

#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_skill.h"

namespace MyUtil {

struct ItemInfo {                                  // in this order
    Value id;                                      // with a "_" the unbound form
    Value count = {};
    Value is_bind = {};                            // else as the id says
    bool showEffect = true, hideEquipEffect = false;
    Value quality = {};
    Callback<void(const Value& itemId, const Value& slot, const Value& container)> clickCall = {};   // in place of the tip
    int min_count = 2;
};
Com_item setItemInfo(Node place, const ItemInfo& info);        // in the middle, as large as the place
Com_item getItemIcon(Node place);                  // the one of setItemInfo; an empty handle before
Com_item setModeItem(Node place);                  // an empty slot

// Items with their counts, as tables and messages write them: "I1,5;I2,1" (also with "|"), {"I1", 5}, {id or itemId, count}, an
// id alone, or a list of any of these.
std::vector<ItemInfo> itemsOf(const Value& items);
void showItems(Node list, const Value& items);     // their icons side by side: <Rewards name="list_reward" w="300"/>

struct SkillInfo {
    Value skillId;                                 // with the level
    bool isJpg = false, hideBox = false;
    Value name = {}, desc = {};                    // for the place's texts "txt_name" and "txt_desc"; else the skill's own
    float txtWidth = 500;
};
Com_skill setSkillModeInfo(Node place, const SkillInfo& info);
Com_skill setSkillInfo(Node place, const Value& prefix, bool isJpg = false);   // as learnt, else its first level

// The parent itself when it is an icon, else the one in it.
Com_itemById showItem(Node parent, const Value& idOrName, Callback<void(Com_itemById icon, const Value& row)> known = {});
struct PosOptions { bool isOtherPlayer = false, noListenItemChange = false; };
Com_item showItemByPos(Node parent, const Value& container, const Value& slot, PosOptions options = {});

}  // namespace MyUtil
