// What a row of GameRecycle pays, as the screens show it.
#pragma once
#include "app/const/LangConst.h"
#include "app/manager/config/welfare.h"
#include "core/format.h"

// Turns the recycling type of a row and a gold figure into an amount and its word. The log passes
// the gold of its entry; the short constructor takes the row's own.
struct RecyclePrice {
    RecyclePrice(const Value& row, const Value& gold) {
        const auto reward = GameConfigManager::getRealRecycleType(row["recycletype"].i(), gold.num());
        amount = numberText(reward.amount);
        word = LangConst["recyle_desc"][reward.type].str();
    }
    explicit RecyclePrice(const Value& row) : RecyclePrice(row, row["gold"]) {}
    std::string text() const { return amount + word; }

    std::string amount, word;
};
