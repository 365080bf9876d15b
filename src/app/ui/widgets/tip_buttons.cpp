/*
 * Fills a column with one button for each action, discarding actions last, and hides the column
 * when there are none.
 */
#include "app/ui/widgets/tip_buttons.h"

#include "app/manager/CmdManager.h"
#include "app/manager/SoundManager.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/fit_to_rows.h"

Value inOrderOfUse(const Value& actions) {
    // Two lists keep the given order within each group: drop, use, sell becomes use, sell, drop.
    List first, last;
    for (const Value& action : actions.items()) (throwsAway(action) ? last : first).push(action);
    for (const Value& action : last.items()) first.push(action);
    return first;
}

void showTipButtons(ListView column, const Value& given, const std::function<void()>& close) {
    column.setVisible(!given.empty());
    if (given.empty()) return;
    const Value actions = inOrderOfUse(given);
    fitToRows(column, actions.size());
    Com_listView(column, actions, [close](Node cell, const Value& action) {
        // Each picture falls back on its own, so an action may name just one of the two.
        auto picture = [&](Key field, const char* otherwise) { return action[field] ? action[field].str() : otherwise; };
        Button button = cell.get<Button>("btn_action");
        button.setTitle(action["name"].str()).load(picture("norImg", "btntongyon2.png"), picture("preImg", "btntongyong2_01.png"));
        // The listener holds its own copy of close, so it can outlive this call.
        CmdManager::addEventListenerTo(button, action["actType"].str(), action["params"], [close] {
            close();
            SoundManager::playClickSound();
        });
    });
}
