#include "app/panels/prompt/number_prompt.h"

#include <algorithm>
#include <utility>

#include "app/manager/LayerManager.h"
#include "engine/rich_text.h"

constexpr double kMost = 9999;                     // where the question names no highest number

Node NumberPrompt::load(const char* layout) {
    widget = LayerManager::LoadWidget(layout);
    edit_count_ = widget.get<EditBox>("edit_count");
    edit_count_.setAlign(Align::Centre).onEvent([this](std::string_view event) {
        if (event == "changed") take(numberOf(edit_count_.text(), lowest_));
        else if (event == "ended") show(number_);
    });
    for (auto [button, direction] : {std::pair{"btn_add", 1}, {"btn_sub", -1}})
        widget.get(button).onClick([this, direction] { show(number_ + direction * (options_["stepAdd"] ? options_["stepAdd"].num() : 1)); });
    for (auto [button, action] : {std::pair{"btn_ok", Key("okFun")}, {"btn_cancel", Key("cancelFun")}})
        widget.get(button).onClick([this, action] {
            request_[action](number_);
            close();
        });
    return widget;
}

void NumberPrompt::onUpdate(const Value& request) {
    if (!request) return;
    request_ = request, options_ = request["params"];
    widget.get<RichText>("txt_desc").set(request["msg"].str());
    if (options_["panelTitle"]) widget.get<Text>("txt_title").set(options_["panelTitle"]);
    if (options_["okTitle"]) widget.get<Button>("btn_ok").setTitle(options_["okTitle"].str());
    if (options_["cancelTitle"]) widget.get<Button>("btn_cancel").setTitle(options_["cancelTitle"].str());
    edit_count_.setTouchable(!options_["noInput"]);
    lowest_ = options_["minInput"] ? options_["minInput"].num() : 1;
    highest_ = std::max(lowest_, options_["maxInput"] ? options_["maxInput"].num() : kMost);
    number_ = std::clamp(options_["init"] ? options_["init"].num() : lowest_, lowest_, highest_);
    show(number_);
}

void NumberPrompt::take(double number) {
    number = std::clamp(number, lowest_, highest_);
    if (std::exchange(number_, number) != number) options_["inputListener"](number);
}

void NumberPrompt::show(double number) {
    take(number);
    edit_count_.set(numberText(number_));
}
