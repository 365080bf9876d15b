// For the page of the flying swords, whose buttons have the same dots as its tab.
#pragma once

namespace RedNodeManager {

bool swordCanRise(int kind);                       // its next step can be paid; the last sword also asks for all others

}  // namespace RedNodeManager
