/*
 * Puts a box with one or two buttons over a parent, on a dark shade as large as the visible
 * screen. Both kinds of alert build it through show and wire the buttons through bind. The
 * returned node is the shade, so removing it closes the whole prompt.
 */
#include "app/ui/Com_prompt.h"

#include "engine/layout.h"
#include "engine/view.h"
#include "engine/widgets.h"

namespace Com_prompt {

constexpr int kOnTop = 100000;

static Node show(Node parent, std::string_view text) {
    ColorLayer shade = ColorLayer::create({0, 0, 0, 150}, View::visible());
    // The centre of the screen is converted to the parent's own coordinates, as the parent may lie
    // elsewhere.
    shade.setAnchor({0.5f, 0.5f}).setPosition(parent.toLocal(View::centre())).setTouchable(true);
    Node box = shade.add(Layout::load("UI_alert.csb"));
    box.setAnchor({0.5f, 0.5f}).setPosition(shade.width() / 2, shade.height() / 2);
    box.get<Text>("txt_desc").set(text);
    return parent.add(shade, kOnTop, "Com_prompt");
}

static void bind(Node box, const char* button, std::string_view title, std::function<void()> call) {
    box.get<Button>(button).setTitle(title).onClick([box, call = std::move(call)] {
        box.remove();
        // An empty callback is allowed and leaves a button that just closes the prompt.
        if (call) call();
    });
}

Node alert(Node parent, std::string_view text, std::function<void()> ok, std::function<void()> cancel, std::string_view okTitle, std::string_view cancelTitle, int) {
    Node box = show(parent, text);
    bind(box, "btn_ok", okTitle, std::move(ok));
    bind(box, "btn_cancel", cancelTitle, std::move(cancel));
    return box;
}

Node alertOk(Node parent, std::string_view text, std::function<void()> ok, std::string_view okTitle, int) {
    Node box = show(parent, text), left = box.get("btn_cancel"), right = box.get("btn_ok");
    left.setVisible(false);
    // The single button moves midway between the two: from 100 and 300 to 200.
    right.setX((left.x() + right.x()) / 2);
    bind(box, "btn_ok", okTitle, std::move(ok));
    return box;
}

}  // namespace Com_prompt
