// Buttons of which one is chosen, for the pages of a window:
//
//     Com_tab tab(widget.get("lay_tab"), [this](int index) { showPage(index); }, {.defaultIndex = 2});
//
// The default tab is chosen at once. An answer of false refuses the choice, and the former tab stays. Buttons of the
// layout with the picture "tab" look right by themselves; others may name their pictures in the fields "normalImg" and
// "selectImg", and a text that follows the state in "titleText".
#pragma once
#include <memory>
#include <vector>

#include "core/callback.h"
#include "engine/widgets.h"

struct TabOptions {
    int defaultIndex = 1;                          // 0: none yet
    bool isButtonTitle = false;                    // the title takes the colour of the state
    bool isNoBright = false;                       // buttons without a picture for the state are not dimmed
};

class Com_tab {
public:
    using Select = Callback<Value(int index, Button button)>;
    Com_tab() = default;
    Com_tab(std::vector<Node> buttons, Select select, TabOptions options = {});
    Com_tab(Node container, Select select, TabOptions options = {});               // its buttons, in their order

    void setSelected(int index) const;             // as a tap does, also when it is chosen already
    int getSelected() const;                       // 0: none
    void setBright(int index) const;               // the chosen look, without a choice

private:
    struct State;
    std::shared_ptr<State> state_;
};
