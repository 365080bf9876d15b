/*
 * Fills the cells of boss lists from monster rows and turns the server's answer into a Report.
 * showCell() comes first for a cell, since it clears the state and hides the floor badge;
 * showFloor() and showState() then fill in what is known. ask() sends the request, and reportOf()
 * reads the event that answers it.
 */
#include "app/ui/maps/map_bosses.h"

#include "app/manager/config/monsters.h"
#include "app/myutil/colored.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/window.h"

using GameConfigManager::getMonster;

namespace MapBosses {

std::string shortName(const Value& monsterId) {
    constexpr std::string_view kDot = "·";
    std::string name = getMonster(monsterId)["name"].str();
    size_t dot = name.rfind(kDot);
    // Skips the whole dot, which is more than one byte in UTF-8. "上古·赤月恶魔" gives "赤月恶魔", and a
    // name without a dot stays whole.
    return dot == std::string::npos ? name : name.substr(dot + kDot.size());
}

void showHead(Node image, const Value& monsterId) { showMonsterHead(image, getMonster(monsterId)); }

void showCell(Node cell, const Value& monsterId, bool hideNoStamina) {
    int stamina = getMonster(monsterId)["stamina"].i();
    showHead(cell.get("img_icon"), monsterId);
    cell.get<Text>("txt_title").set(shortName(monsterId));
    cell.get<Text>("txt_state").set("");
    cell.get("img_floor_bg").setVisible(false);
    // The stamina badge hides only when the cost is 0 and the caller asked for that; otherwise a 0
    // is shown.
    cell.get("img_tl").setVisible(stamina != 0 || !hideNoStamina).get<Text>("txt").set(std::to_string(stamina));
}

void showFloor(Node cell, const std::string& picture, const Value& words) {
    Image badge = cell.get<Image>("img_floor_bg");
    // A picture that does not load is replaced, so the floor's words still have a badge behind
    // them.
    if (!badge.load(picture).loaded()) badge.load("button.danger");
    badge.setVisible(true).get<Text>("txt_floor").set(words);
}

void showFloor(Node cell, const Value& floor) {
    const List words{"一层", "二层", "三层"};
    // Lists count from 1, so floor 2 takes "img_kg_floor_2.png" and "二层".
    showFloor(cell, formatText("img_kg_floor_%d.png", {floor}), words[floor]);
}

Value onFloor(const Value& rows, int floor) {
    List found;
    for (const Value& row : rows.items())
        if (row["num"] == floor && GameConfigManager::getMonster(row["id"])) found.push(row);
    return found;
}

void showState(Node cell, bool isUp, const std::string& form) {
    cell.get<Text>("txt_state").set(formatText(form, {isUp ? "已刷新" : "未刷新"})).setColor(metTint(isUp));
}

void showDrops(Node list, const Value& itemIds) { MyUtil::showItems(list, itemIds); }

void ask(int maps) { net().sendPbMsg(C_2233_IntIdMsg, {{"intValue", maps}}); }

std::optional<Report> reportOf(const Value& event) {
    if (event["result"].i() != 0) return std::nullopt;
    Value body = event["msg"];
    // hasBody tells an answer without a body from one that reports a count of 0, as both leave
    // count at 0 and bosses empty.
    Report report{.count = body["count"].i(), .bosses = {}, .hasBody = !body.empty()};
    // An entry is up when its "strValue2" is the text "-1"; other values count as not up.
    for (const Value& entry : body["list"].items()) report.bosses.push_back({entry["strValue"].str(), entry["strValue2"] == "-1"});
    return report;
}

}  // namespace MapBosses
