/*
 * Holds the one state that the checks share between runs, which resetChecks puts back to its
 * defaults, and helps them to draw several dots in one go or to read a day from a global
 * parameter.
 */
#include "app/manager/red_dots/check_parts.h"

namespace RedNodeManager {

CheckState& kept() {
    static CheckState state;
    return state;
}

void resetChecks() { kept() = {}; }

bool drawEach(std::string_view prefix, int first, int last, const std::function<bool(int)>& isRed) {
    bool any = false;
    // The |= does not short-circuit, so the numbers after a red one are still drawn.
    for (int number = first; number <= last; ++number) any |= checkAddOrRemove(std::string(prefix) + std::to_string(number), isRed(number));
    return any;
}

bool drawAll(std::initializer_list<std::string_view> keys, bool red) {
    for (std::string_view key : keys) checkAddOrRemove(key, red);
    return red;
}

void drawOnTopBar(std::string_view key, bool red) {
    checkAddOrRemove(key, red);
    LayerManager::callPanel("minitop", "refreshBtnOpenImgRed");
}

int dayIn(Key parameter, int position) { return util::splitList(getGlobalPars(parameter), ",")[position].i(); }

}  // namespace RedNodeManager
