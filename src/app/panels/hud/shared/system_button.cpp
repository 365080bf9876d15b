/*
 * Makes buttons from rows of data and runs the rows' commands.
 */
#include "app/panels/hud/shared/system_button.h"

#include "app/myutil/commands.h"

namespace SystemButton {

std::string picture(const Value& row) { return (row["btnId"] ? row["btnId"].str() : "qyzms") + ".png"; }

Button create(const Value& row) {
    Button button = Button::create({}, picture(row));
    button.setSize({kSide, kSide}).setName(row["id"].str());
    button.fields().set("data", row);
    return button;
}

void runOpeningCommand(const Value& row, bool again) {
    // A repeated opening prefers notifyCmd and falls back to cmd where the row has none.
    if (row["needOpen"] == 1) MyUtil::doLinkCmd(again && row["notifyCmd"] ? row["notifyCmd"] : row["cmd"]);
}

}  // namespace SystemButton
