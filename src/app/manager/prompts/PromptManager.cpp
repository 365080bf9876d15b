/*
 * Puts questions to the player one at a time and keeps the rest in a queue, oldest first. A
 * request goes to the window if that is free, else into the queue, from which checkNextPrompt()
 * takes one per call; the two input kinds skip the queue. Silenced types and listeners live in the
 * state shared with the other parts, which init() clears before it registers anything.
 */
#include "app/manager/prompts/PromptManager.h"

#include <algorithm>
#include <deque>

#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/parts.h"

namespace PromptManager {

static std::deque<Value> PromptTable;              // questions that wait

parts::State& parts::state() {
    static auto& current = *new State;             // never deleted: it holds a timer
    return current;
}

static void withdrawWhere(const std::function<bool(const Value& request)>& holds) {
    // The queue is filtered before the window closes, so whatever is shown next cannot be a
    // question that was just withdrawn.
    std::erase_if(PromptTable, holds);
    const Panel* question = LayerManager::getPanelByName("Panel_prompt");
    if (question && holds(question->var["request"])) LayerManager::close("Panel_prompt");
}

void init() {
    // Clearing first keeps a second init() from registering every listener twice.
    dispose();
    parts::state().events.addEventListener(EVENT_DAY_UPDATE, [](const Value&) {
        withdrawWhere([](const Value& request) { return bool(request["params"]["ofToday"]); });
    });
    parts::listenForShortage();
    parts::listenForGains();
    parts::listenForReactions();
}

void dispose() {
    parts::state().events.removeAllEventListeners();
    parts::state() = {};
    PromptTable.clear();
}

void showPrompt(const Value& text, Callback<void(const Value& number)> ok, std::function<void()> cancel, const Value& options) {
    // A silenced question counts as answered with OK, so ok runs at once and gets an empty value
    // instead of a number.
    if (options["check"] && checkNoPromptByType(options["check"])) return ok({});
    std::string msg = text.str();
    if (msg.empty()) return;
    Record request{{"msg", msg}, {"params", options}};
    if (ok) request.set("okFun", [ok](const Value& number) { ok(number); });
    if (cancel) request.set("cancelFun", cancel);

    // Only text and options are compared, not the callbacks: of two equal requests the one that
    // waits keeps its own. The question on show is not compared, so its equal can still queue up
    // once.
    auto isSame = [&](const Value& waiting) { return waiting["msg"] == msg && waiting["params"].same(options); };
    if (options["mType"] == "input") LayerManager::open("Panel_prompt_input", request);
    else if (options["mType"] == "use") LayerManager::open("Panel_prompt_use", request);
    else if (!LayerManager::isPanelOpened("Panel_prompt")) LayerManager::open("Panel_prompt", request);
    else if (std::ranges::none_of(PromptTable, isSame)) PromptTable.push_back(request);
}

void checkNextPrompt() {
    if (PromptTable.empty()) return;
    Value next = PromptTable.front();
    PromptTable.pop_front();
    LayerManager::open("Panel_prompt", next);
}

void withdrawPrompt(const Value& text) {
    withdrawWhere([&](const Value& request) { return request["msg"] == text; });
}

void addNoPrompt(const Value& type) { parts::state().notPromptList.set(type, true); }
void delNoPrompt(const Value& type) { parts::state().notPromptList.remove(type); }
bool checkNoPromptByType(const Value& type) { return parts::state().notPromptList.has(type); }
void resetNoPromptList() { parts::state().notPromptList.clear(); }

}  // namespace PromptManager
