// The second page of the combo tab: the skills of the four pairs are dragged into the order in which the combo casts them.
#pragma once
#include <functional>

#include "engine/node.h"

namespace ComboOrder {

void initLayerDrag(Node page, std::function<void()> saved);    // every drag is saved at once
void refreshSkillSet(Node page);

}  // namespace ComboOrder
