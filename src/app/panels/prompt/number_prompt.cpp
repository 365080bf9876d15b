/*
 * Asks for a number and hands it to a function from the request. load() binds the buttons once,
 * while each onUpdate() stores a new request and builds a new picker from its options; a click
 * reads both as they are at that moment.
 */
#include "app/panels/prompt/number_prompt.h"

#include <algorithm>
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "engine/rich_text.h"

constexpr int kMost = 9999;                        // where the question names no highest number

Node NumberPrompt::load(const char* layout) {
    widget = LayerManager::LoadWidget(layout);
    // Cancelling passes the number on as well, only to another function.
    for (auto [button, action] : {std::pair{"btn_ok", Key("okFun")}, {"btn_cancel", Key("cancelFun")}})
        widget.get(button).onClick([this, action] {
            request_[action](number_.count());
            close();
        });
    return widget;
}

void NumberPrompt::onUpdate(const Value& request) {
    if (!request) return;
    request_ = request;
    options_ = request["params"];
    widget.get<UIRichText>("txt_desc").setString(request["msg"].str());
    if (options_["panelTitle"]) widget.get<Text>("txt_title").set(options_["panelTitle"]);
    if (options_["okTitle"]) widget.get<Button>("btn_ok").setTitle(options_["okTitle"].str());
    if (options_["cancelTitle"]) widget.get<Button>("btn_cancel").setTitle(options_["cancelTitle"].str());
    int least = options_["minInput"] ? options_["minInput"].i() : 1;
    // Reset before the picker is built, so that the first number it reports for this request
    // counts as the first.
    told_.reset();
    auto tell = [this](int number) {               // not the first one
        // Reports of 5, 5 and 6 reach the listener only as 6.
        if (std::exchange(told_, number).value_or(number) != number) options_["inputListener"](number);
    };
    number_ = CountPicker(
        widget.get("lay_count"),
        {.least = least,
         .most = std::max(least, options_["maxInput"] ? options_["maxInput"].i() : kMost),
         .start = options_["init"] ? options_["init"].i() : least,
         .step = options_["stepAdd"] ? options_["stepAdd"].i() : 1,
         .typing = !options_["noInput"],
         .changed = tell});
}
