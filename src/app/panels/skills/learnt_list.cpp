/*
 * Filters and sorts the player's learnt skills into a list of prefixes, and fills list cells by
 * looking each prefix up again.
 */
#include "app/panels/skills/learnt_list.h"

#include "app/net/NetClient.h"
#include "app/panels/skills/skill_parts.h"

namespace Skills {

Value learntRow(const Value& prefix) { return net().getSkill(prefix)["model"]; }

bool isCastByHand(const Value& row) { return row["type"] != kPassive && !row["previd"] && row["pos"]; }

Value learntWhere(const std::function<bool(const Value& row)>& passes) {
    List prefixes;
    for (const auto& [prefix, skill] : net().skillInfo.fields())
        if (passes(skill["model"])) prefixes.push(prefix.number());
    // "pro" is negated so that the highest comes first, and 9 stands for every job: pro 9 at pos 5
    // gives (-9, 5), which sorts before (-1, 2) for pro 1 at pos 2.
    auto rank = [](const Value& prefix) { return std::pair(-learntRow(prefix)["pro"].i(), learntRow(prefix)["pos"].i()); };
    prefixes.sort([&](const Value& a, const Value& b) { return rank(a) < rank(b); });
    return prefixes;
}

Com_listView showLearnt(Node list, const Value& prefixes, const char* nameText) {
    return Com_listView(list, prefixes, [nameText](Node cell, const Value& prefix) {
        showIcon(cell.get("Image_icon"), learntRow(prefix));
        cell.get<Text>(nameText).set(learntRow(prefix)["name"]);
    });
}

}  // namespace Skills
