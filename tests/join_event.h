// The way from the HUD to a running event.
#pragma once
#include "app/ui/widgets/Com_listView.h"
#include "practice/ways.h"

inline void openCalendar() {
    Player::tapTopButton("日常");
    Player::tap("活动日历");
    Player::pass(0.5);
}

inline void joinEvent(std::string_view name) {
    int rows = Com_listView(Player::find("List_huodong").id()).getItemNums();
    // If the wanted event already stands on the right, no row is tapped; otherwise the rows are
    // tapped from 1 on until its name appears or the list ends.
    for (int row = 1; row <= rows && Player::textOf("txt_rightname") != name; ++row) Player::tap("List_huodong", row);
    Player::until(name, [name] { return Player::textOf("txt_rightname") == name; }, 1);
    Player::tap("btn_join");
}
