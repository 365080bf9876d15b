// What the worn tumo set and the ancient set of the cross server give now and at their next level, as markup.
#pragma once
#include <string>

namespace Role {

std::string tumoReadout();
std::string ancientReadout();

}  // namespace Role
