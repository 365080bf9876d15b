// What many buttons of the HUD do before their own work.
#pragma once
#include <functional>

#include "app/control/main_role/MainRole.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/SoundManager.h"
#include "app/net/NetClient.h"
#include "engine/input.h"

inline void onClickWithSound(Node button, std::function<void()> handler) {
    button.onClick([handler = std::move(handler)] {
        SoundManager::playClickSound();
        handler();
    });
}

inline void opensWithSound(Node button, std::string panel, const Value& args = {}) {
    onClickWithSound(button, [panel = std::move(panel), args] { LayerManager::open(panel, args.copy()); });
}

// Escape folds in what the player has unfolded, where no window takes the key. "fold" answers whether there was anything.
inline void foldsOnEscape(Node part, std::function<bool()> fold) {
    EventProxy(part).addEventListener(EVENT_KEYBOARD_DOWN, [fold = std::move(fold)](const Value& event) {
        if (event["key"] == Input::kEscape && !event["taken"] && fold()) event.set("taken", true);
    });
}

// A buff leads the figure: tells the player so.
inline bool refusedForNoControl() {
    if (MainRole::notControl) PromptManager::showNoControlTxt();
    return MainRole::notControl;
}
