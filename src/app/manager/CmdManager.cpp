/*
 * Maps action names to functions and runs them for buttons and other callers. Row objects fill the
 * map while static objects are built, and a name is looked up only when its action runs.
 */
#include "app/manager/CmdManager.h"

#include <map>
#include <string>

#include "app/const/LangConst.h"
#include "app/net/NetClient.h"

namespace CmdManager {

// A static inside the function, so the map exists for the first Row, whichever source file
// initialises first.
static std::map<std::string, void (*)(const Value&), std::less<>>& actions() {
    static std::map<std::string, void (*)(const Value&), std::less<>> all;
    return all;
}

Row::Row(const char* action, void (*run)(const Value&)) { actions()[action] = run; }

void execute(std::string_view action, const Value& params, std::function<void()> done) {
    auto found = actions().find(action);
    // "done" is not called either.
    if (found == actions().end()) return;
    found->second(params);
    if (done) done();
}

void addEventListenerTo(Node button, std::string_view action, const Value& params, std::function<void()> done,
                        std::function<void()> preCall, const Value& endTime) {
    button.onClick([=, action = std::string(action)] {
        if (preCall) preCall();
        // With an endTime of 1000 a click at second 999 still runs and one at 1000 is refused;
        // preCall has run in both cases.
        if (endTime && endTime.num() <= net().getServerTimeSecond()) return net().showErrTxt(LangConst("com_tips_err1"));
        execute(action, params, done);
    });
}

}  // namespace CmdManager

// What a screen itself does with the item
ITEM_ACTION(bagUseItem2) { params["clickUse"](params["iteminfo"]); }
