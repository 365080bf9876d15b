/*
 * Ties a box to a stored setting: a tap changes the box, and its change handler writes the field
 * and the setting.
 */
#include "app/myutil/boxes.h"

#include "app/UserConfig.h"

namespace MyUtil {

void createCheckBox(CheckBox box, std::string_view key) {
    bindText2CheckBox(box);
    bool on = UserConfig::getConf(key) == 1;
    box.setSelected(on).fields().set("is_play", !on);
    // The key is copied into the handler, since the view may not outlive this call.
    box.onChange([box, key = std::string(key)](bool selected) {
        box.fields().set("is_play", !selected);
        UserConfig::setConf(key, selected ? 1 : 0);
        UserConfig::save();
    });
}

void bindText2CheckBox(CheckBox box, bool event) { bindNode2CheckBox(box.child("txt"), box, event); }

void bindNode2CheckBox(Node node, CheckBox box, bool event) {
    if (!node || !box) return;
    node.onClick([box, event] {
        if (event) box.toggle();
        else box.setSelected(!box.selected());
    });
}

}  // namespace MyUtil
