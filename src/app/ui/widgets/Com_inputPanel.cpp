/*
 * Builds a shade over the whole screen with an input box on it, and hands the typed text to the
 * caller's callback. Enter and the OK button share one closure; the close button only removes the
 * shade, so the callback stays silent.
 */
#include "app/ui/widgets/Com_inputPanel.h"

#include "app/ui/widgets/Com_prompt.h"
#include "engine/layout.h"
#include "engine/widgets.h"

Com_inputPanel::Com_inputPanel(InputOptions options) {
    constexpr int kOnTop = 90000;
    shade_ = coverScreen(scene::root(), kOnTop).setName("Com_inputPanel");
    Node box = shade_.add(Layout::load("UI_input.csb"));
    box.setAnchor({0.5f, 0.5f}).setPosition(shade_.width() / 2, shade_.height() * 0.6f);  // the keyboard of a phone comes from below
    box.get<Text>("txt_title").set(options.inputMode ? "请输入数字" : "请输入");
    EditBox edit = box.get<EditBox>("edit");
    edit.set(options.lastContent.str()).setPlaceholder(options.placeHolder).setMaxLength(options.maxLen).setNumeric(options.inputMode);
    auto done = [shade = shade_, edit, call = std::move(options.callback)] {
        // Once the shade is gone, a second confirmation does nothing. The text is read before the
        // removal, which takes the edit box along.
        if (!shade) return;
        std::string text = edit.text();
        shade.remove();
        if (call) call(text);
    };
    edit.onEvent([done](std::string_view event) {
        if (event == "enter") done();
    });
    box.get("btn_ok").onClick(done);
    box.get("btn_close").onClick([shade = shade_] { shade.remove(); });
    edit.focus();
}
