// The mine's secretary, whom a week's recharge activates until Sunday ends: the mine page's second view.
#pragma once
#include <string>

#include "engine/node.h"

namespace MineSecretary {

void describe(Node view);                          // figure, condition, texts and attributes
void showState(Node view);
std::string remainingTime();                       // as markup

}  // namespace MineSecretary
