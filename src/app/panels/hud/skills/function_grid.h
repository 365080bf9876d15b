// The buttons of the systems that belong to the skill area. On the phone a bottom row and columns above it, on the PC rows.
#pragma once
#include <functional>
#include <map>
#include <vector>

#include "engine/node.h"

class FunctionGrid {
public:
    static constexpr double moveTime = 0.3;

    void init(Node layer, std::function<void()> tapped = {});
    void onSysOpen(const Value& row);
    void slideIn() const;
    Vec2 getFunPos(const Value& row) const;        // on the screen: where the icon of a new system flies

private:
    void addButton(const Value& row);
    void arrange(int line, bool moving) const;

    Node layer_;
    std::function<void()> tapped_;
    std::map<int, std::vector<Node>> btn_list_;    // the buttons of each row or column, in their order
};
