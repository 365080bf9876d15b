// Asks for a number.
#include "app/panels/prompt/number_prompt.h"

// Gives the shared number prompt its own layout; the picker, its limits and the answer callbacks
// come from NumberPrompt.
class Panel_prompt_input : public NumberPrompt {
public:
    Node init(const Value&) override { return load("UI_prompt_input.csb"); }
};

static Value sample() {
    return {{"msg", "请输入要购买的次数<br/>每次花费<font color='#FF6000'>20钻石</font>"}, {"params", Record{{"maxInput", 10}}}};
}
PANEL(Panel_prompt_input, .layerLv = 4, .zorder = 10, .shade = 0, .closeNoDelay = true, .sample = sample);
