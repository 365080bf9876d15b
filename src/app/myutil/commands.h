// Link commands: how design tables, tasks, broadcasts and texts send the player somewhere or open a screen.
//
// A command is a list of a verb and its arguments, as {"goto", "m10101", 40, 46}; commands.cpp has the verbs. One that was
// split from the text of a link has texts for all arguments. What follows the last argument is for others.
#pragma once
#include <string>

#include "core/value.h"

namespace MyUtil {

void clickTaskAction(const Value& command);        // a way takes the place of what the main role still had to do
void doLinkCmd(const Value& command);              // knows a few more verbs, for links and the buttons of the HUD

void OpenPanel(const std::string& panel, const Value& args = {});      // a number, also as a text, is the tab
bool digWithBestMap();                             // false: the bag has none that the player can use
void openUrlWeb(const std::string& address);       // in the system's browser
void openJzBoss(int grade);                        // the boss hall, by the grade of the boss or by its level
void openJzBossByLevel(int level);

}  // namespace MyUtil
