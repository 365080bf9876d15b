// The controls of the settings pages. Each shows one key of UserConfig, also after EVENT_SETTING_CHANGE, and hands what the
// player chooses to "write"; the pages differ in what they do then.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "app/ui/panel.h"
#include "app/ui/widgets/drop_down.h"

namespace SettingControls {

using Write = std::function<void(std::string_view key, const Value& value)>;

// A box for 0 and 1, also toggled by the text in it. "allowed" may keep the player from checking it.
CheckBox check(CheckBox box, std::string_view key, Write write, std::function<bool()> allowed = {});

// A slider from 0 to 100 and its number. The number can also be typed when there is a place for that.
struct Percent {
    Slider slider;
    Text number;
    std::string unit = "%";
    Node typed = {};
    bool digitsOnly = true;
};
void percent(const Percent& row, std::string_view key, Write write);

// A drop-down, and the name of its list.
using Choice = DropDown::Choice;
DropDown choice(Node ground, const char* list, std::vector<Choice> choices, std::string_view key, Write write);

// The button puts the page's settings back to their defaults.
void restoring(Button button, std::function<void()> restore);

}  // namespace SettingControls
