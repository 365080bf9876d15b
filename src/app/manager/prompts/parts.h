// The files of PromptManager among themselves.
#pragma once
#include <set>

#include "app/net/dispatcher.h"
#include "engine/scheduler.h"

namespace PromptManager::parts {

struct State {
    Value notPromptList = Record{};                // the types that the player silenced
    EventProxy events;

    // Gains
    bool forbiddenGoldAnimation = false;
    double start_time = 0;                         // server ms of the last flight
    Node passed_over;                              // a currency bar that flights do not go to
    std::set<int> told;                            // attributes whose first change, their value at login, has come

    // Reactions
    double last_prompt_time = 0;                   // ms: the last warning of an attack
    OwnedTimer auto_use_timer;
};
State& state();

void listenForShortage();
void listenForGains();
void listenForReactions();

}  // namespace PromptManager::parts
