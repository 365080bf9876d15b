// Asks the player before something happens, and tells what came, went or is missing.
//
//     PromptManager::showPrompt("是否花费100钻石？", [] { buy(); }, {}, {{"check", Const::DIAMOND_OPEN_LH}});
//
// One question shows at a time; others wait, and an equal one that waits already is dropped. All options may be left out:
//     buttonNum      1 OK alone, 2 OK and cancel, 3 also the cross, which does neither, 4 OK and the cross
//     showClose      the cross in any case
//     panelTitle, okTitle, cancelTitle, cancelIcon {normal, pressed}, align (0 left, 1 centre, 2 right)
//     check          a type that the player can silence until the next login: from then on OK happens by itself
//     desc2          a second text; title_id: a title shown over the window
//     time_down      seconds until it closes and does neither; down_pos {x, y} and format_fun(seconds) of that text
//     countDown, countDownText   the same on the OK button, "%d秒后退出"; with callOk it then does OK
//     cancelTimer    seconds that cancel counts down after a tap; cancelNoclose: cancel leaves the window open
//     cmd, pName     "open" and a panel that OK opens, too
//     ofToday        it names a price of the day, and goes when a new day begins
//     mType          "input" asks for a number, "use" how many of an item (mTypeID) to use; OK gets the number. Neither waits.
//     minInput, maxInput, stepAdd, init, noInput (buttons only), inputListener(number)
#pragma once
#include "core/callback.h"
#include "engine/node.h"

namespace PromptManager {

void init();                                       // no questions, nothing silenced
void dispose();

void showPrompt(const Value& text, Callback<void(const Value& number)> ok = {}, std::function<void()> cancel = {}, const Value& options = {});
void withdrawPrompt(const Value& text);            // it closes without an answer, or waits no more
void checkNextPrompt();                            // the oldest question that waits

// What the player silenced until the next login, questions and hints.
void addNoPrompt(const Value& type);
void delNoPrompt(const Value& type);
bool checkNoPromptByType(const Value& type);
void resetNoPromptList();

// What is missing
void showHelp(const Value& deficiency);            // "help,<entry or item>", "bagfull" or "recharge"
void checkPromptBagFull();
void checkDoubleRechargePromt(const Value& bagChange);         // before the change is applied

// What came and went. Coins and diamonds fly to the latest currency bar, or to the player's card.
void showAttrChange(const Value& changes);         // attribute -> {newValue, oldValue}
void showGoldChange(const Value& change, const Value& cost);   // diamonds after a draw of this cost
void runGoldAction();
void runDiamondAction();
void reSetTopNode();                               // not to the bar that shows now

void checkshowPromptStrong();                      // ways to grow stronger, for who is too weak for the enemy
void showNoControlTxt();                           // why the player cannot move

}  // namespace PromptManager
