// What the windows of the boss maps share: a boss's cell, its drops, and the server's word on which bosses are up.
//
//     <List name="list_mon"><MapBoss/></List>
//
//     MapBosses::showCell(cell, row["id"]);
//     MapBosses::ask(MapBosses::kEnchant);
//     on(S_2233_ShengLingMapResp, [this](const Value& event) { if (auto report = MapBosses::reportOf(event)) show(*report); });
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/node.h"

namespace MapBosses {

// ---- The cell

std::string shortName(const Value& monsterId);     // what follows the last "·" of its name
void showHead(Node image, const Value& monsterId);
// Head, name and stamina. The state is unknown again, and the floor's badge hidden.
void showCell(Node cell, const Value& monsterId, bool hideNoStamina = false);
void showFloor(Node cell, const std::string& picture, const Value& words);
void showFloor(Node cell, const Value& floor);     // 1 to 3
void showState(Node cell, bool isUp, const std::string& form = "%s");      // "已刷新" in green or "未刷新" in red, in "txt_state"

Value onFloor(const Value& rows, int floor);       // the rows whose "num" that is, and whose monster exists
void showDrops(Node list, const Value& itemIds);   // <Rewards/>

// ---- The server's word

inline constexpr int kConsecration = 1, kEnchant = 2, kCatastrophe = 3, kDizang = 4, kDemonForm = 5, kAwakening = 99;
void ask(int maps);

struct Report {
    int count = 0;                                 // entries made; of the catastrophe maps, the bosses
    struct Boss {
        std::string id;
        bool isUp = false;
    };
    std::vector<Boss> bosses;
    bool hasBody = false;
};
std::optional<Report> reportOf(const Value& event);            // nothing for a refusal

}  // namespace MapBosses
