// What many buttons of the HUD do before their own work.
#pragma once
#include <functional>

#include "app/control/main_role/MainRole.h"
#include "app/manager/SoundManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/net/NetClient.h"

inline void onClickWithSound(Node button, std::function<void()> handler) {
    button.onClick([handler = std::move(handler)] {
        SoundManager::playClickSound();
        handler();
    });
}

inline void opensWithSound(Node button, std::string panel, const Value& args = {}) {
    onClickWithSound(button, [panel = std::move(panel), args] { LayerManager::open(panel, args.copy()); });
}

// A buff leads the figure: tells the player so.
inline bool refusedForNoControl() {
    if (MainRole::notControl) PromptManager::showNoControlTxt();
    return MainRole::notControl;
}
