/*
 * Turns a row of buttons into tabs, numbered from 1, with 0 for none. A tap and setSelected() both
 * end in State::choose(), which asks the callback first and then updates the selection and the
 * looks. The click handlers share the state, so the tabs go on working when the Com_tab itself is
 * gone.
 */
#include "app/ui/widgets/Com_tab.h"

#include "app/const/Const.h"
#include "app/ui/widgets/looks.h"

struct Com_tab::State {
    std::vector<Button> buttons;
    Select call;
    TabOptions options;
    int selected = 0, choices = 0;

    void choose(int index) {
        if (index < 1 || index > static_cast<int>(buttons.size())) return;
        int choice = ++choices;
        // During the call, selected is still the former tab. If the callback chooses another tab
        // itself, choices has moved on, and this outer choice must not overwrite the later one.
        const bool refused = call(index, buttons[static_cast<size_t>(index - 1)]) == false;
        if (refused || choice != choices) return;  // or it chose another itself
        selected = index;
        show(index);
    }

    void show(int index) const {
        for (int i = 1; const Button& button : buttons) {
            bool on = i++ == index;
            if (!showSelected(button, on) && !options.isNoBright) button.setBright(on);
            Color color = on ? Const::TAB_SELECTED_COLOR : Const::TAB_DEFAULT_COLOR;
            if (options.isButtonTitle) button.titleText().setColor(color);
            Node(button.fields()["titleText"]).setColor(color);
        }
    }
};

Com_tab::Com_tab(std::vector<Node> buttons, Select select, TabOptions options) : state_(std::make_shared<State>()) {
    state_->call = std::move(select);
    state_->options = options;
    for (const Node& node : buttons) {
        int index = static_cast<int>(state_->buttons.size()) + 1;
        state_->buttons.push_back(node.as<Button>());
        node.onClick([state = state_, index] { state->choose(index); });
    }
    state_->show(0);
    auto state = state_;
    state->choose(options.defaultIndex);
}

static std::vector<Node> buttonsIn(const Node& container) {
    std::vector<Node> buttons = container.children();
    std::erase_if(buttons, [](const Node& child) { return !scene::isKind(child, "Button"); });
    return buttons;
}

Com_tab::Com_tab(Node container, Select select, TabOptions options) : Com_tab(buttonsIn(container), std::move(select), options) {}

void Com_tab::setSelected(int index) const {
    // The local copy keeps the state alive through the callback, even if that replaces this
    // Com_tab.
    if (auto state = state_) state->choose(index);
}
int Com_tab::getSelected() const { return state_ ? state_->selected : 0; }
void Com_tab::setBright(int index) const {
    if (state_) state_->show(index);
}
