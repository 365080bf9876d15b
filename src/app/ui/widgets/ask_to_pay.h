// Asks before one tap spends a large sum of diamonds: "是否花费6888钻石激活鲲吞？"
//
//     askToPay(6888, "激活鲲吞", whileOpen([this] { activate(); }));
//
// Without a price it asks without the number.
#pragma once
#include <functional>
#include <string>

#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"

inline void askToPay(const Value& diamonds, const std::string& what, std::function<void()> pay) {
    const std::string sum = diamonds ? colored(diamonds.str() + "钻石", hasDiamonds(diamonds)) : "钻石";
    PromptManager::showPrompt("是否花费" + sum + what + "？", std::move(pay));
}
