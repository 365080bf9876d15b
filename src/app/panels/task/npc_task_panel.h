// What the windows of the NPCs' daily tasks share. Each has its messages, and says for each state what its buttons do.
// None of them refuses for a price: it shows in red, and the server judges.
#pragma once
#include <functional>
#include <string>

#include "app/ui/panel.h"

class NpcTaskPanel : public Panel {
protected:
    struct Choice {                                // without an action there is no button
        std::string title = {};
        std::function<void()> act = {};
        bool glows = false;                        // it is what the player came for
    };
    static void offer(Node button, const Choice& choice);

    static void showPrice(Node text, const Value& diamonds);       // green or red
    static void showLeft(Node text, int left);                     // red at 0
    static bool savesDiamonds();                   // the buff of the daily recharge: its note stands in place of prices

    // Before the way to a task that the server says is taken: the answer that gave it may have gone with the line.
    static void holdTask(const Value& id);
    // Those of the type that the server's list, {strValue = id, intValue = state}, no longer has under way. No message tells of each
    // end: a card finishes one, a refresh deals it away, a new day takes several.
    static void dropEnded(int type, const Value& listed);

    // What is to be done and how far it is. "usualTarget" counts where the row names none.
    static std::string describe(const Value& row, int state, int usualTarget);
    static Value rewardsOf(const Value& row);      // a list of {itemId, count}
    static void showInMiddle(Node list, const Value& rewards);     // their icons, in the middle of what holds the list

    // The equipment that a recycling task takes, a list of {intValue = level, intValue2 = place}; grey is what the bag lacks.
    static std::string idOfPiece(const Value& piece);
    static void showPieces(Node list, const Value& pieces);
};
