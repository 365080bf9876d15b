// The named actions that buttons of item tips run, each written where it belongs:
//
//     ITEM_ACTION(putToDepot) { net().sendPbMsg(..., {{"intValue", params["posY"]}}); }
#pragma once
#include <functional>
#include <string_view>

#include "engine/node.h"

namespace CmdManager {

void execute(std::string_view action, const Value& params = {}, std::function<void()> done = {});  // an unknown action does nothing

// A click runs the action. "endTime" is the server second from which on it is refused.
void addEventListenerTo(Node button, std::string_view action, const Value& params, std::function<void()> done = {},
                        std::function<void()> preCall = {}, const Value& endTime = {});

void useItem(const Value& itemId);                 // the first one in the bag, as its tip would; item_actions.cpp

struct Row { Row(const char* action, void (*run)(const Value& params)); };

}  // namespace CmdManager

#define ITEM_ACTION(name)                                                \
    static void action_##name(const Value& params);                      \
    static const CmdManager::Row actionRow_##name(#name, action_##name); \
    static void action_##name([[maybe_unused]] const Value& params)
