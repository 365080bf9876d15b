// Membership of the game-hall platform: its marks beside a player's name, and the button that leads to it.
#pragma once
#include <string>

#include "engine/widgets.h"

namespace MyUtil {

// A status is the text "level,yearly,super" or a record {type, currentX, currentY} of the same numbers.
struct Membership { int level = 0, year = 0, super = 0; };
Membership getKZLZState(const Value& status);

void setKZLZIcon(Node panel, const Value& status); // its images "img_lz" and "img_year"; hidden for others
struct MemberIcons { std::string level, year; };
MemberIcons getKZLZIconPath(const Value& status);
std::string getKZLZIconHtmlTxt(const Value& status);
void setKZLZBtn(Button button, int type);          // 1 becoming a member, 2 the yearly form
void openMembershipPage(int kind);                 // of ActiveManager::getKZLZUrl

}  // namespace MyUtil
