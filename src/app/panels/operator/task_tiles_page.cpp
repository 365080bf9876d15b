/*
 * Fills a page of up to four task tiles around one main reward and a free gift. build() sets the
 * taps once, and they look up their rows when tapped. Each draw() turns the task rows into a Task
 * by taskOf() and hands it to the subclass's drawTile(), then draws the main reward and the
 * fashion from row 1. The gift's node shows until row 5 is claimed.
 */
#include "app/panels/operator/task_tiles_page.h"

#include "app/control/main_role/MainRole.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/util.h"

using Const::Active_HasGet;

namespace {

constexpr int kTasks = 4;
constexpr int kFreeGift = 5;                       // its row

}  // namespace

void TaskTilesPage::build() {
    widget.get("panel_tips").onClick([this] {
        if (const Value fashion = row(1)["rewards"][1]) TipsManager::show(fashion["id"]);
    });
    widget.get(giftNode_).onClick([this] { claim(row(kFreeGift), {}); });
}

void TaskTilesPage::draw() {
    for (int number = 1; number <= kTasks; ++number) {
        // A task without a row hides its tile, and drawTile() is not called for it.
        Node tile = widget.get("task_" + std::to_string(number)).setVisible(bool(row(number)));
        if (row(number)) drawTile(tile, taskOf(row(number)), number);
    }
    drawMainReward(row(1));
    const Value fashion = row(1)["rewards"][1]["id"];
    widget.get<Text>("txt_name").set(ItemConst::getItemName(fashion));
    drawFashion(fashion);
    widget.get(giftNode_).setVisible(row(kFreeGift) && row(kFreeGift)["status"] != Active_HasGet);
}

// "conditoDesc" is "text&format^picture of the button", "para" is "target:tab to go to", and the target may be "x,target".
TaskTilesPage::Task TaskTilesPage::taskOf(const EventPageRow& row) {
    const Value para = paraOf(row);
    const Value targets = util::splitList(para[1], ",");
    // "3,10" has a second part, so the target is 10; a plain "10" has none and is the target
    // itself.
    const double target = (targets[2] ? targets[2] : targets[1]).num();
    // A counter of 14 with a target of 10 shows 10, and the comparison below still finds the task
    // done.
    const double progress = std::min(row["counter"].num(), target);
    const Value looks = util::splitList(row["conditoDesc"], "^");
    const Value words = util::splitList(looks[1], "&");
    // The format receives the progress only, so a target that should be read beside it has to be
    // in the text already.
    const std::string count = colored(formatText(words[2].str(), {progress}), progress >= target);
    return {progress, target, words[1].str() + count, para[2], looks[2].str()};
}

// The button is never grey: the server says what is missing.
void TaskTilesPage::drawMainReward(const Value& reward) {
    Node place = widget.get("lay_reward");
    const bool taken = reward["status"] == Active_HasGet;
    Button button = place.get<Button>("btn_get");
    button.onClick([this, reward] { claim(reward, {.dot = TabDot::GoesOut}); }).setVisible(reward && !taken);
    RedNodeManager::showRed(button, reward["status"] == Const::Active_CanGet);
    place.get("img_get").setVisible(taken);
}

void TaskTilesPage::drawFashion(const Value& itemId) {
    // The item's first "useMPPar" entry leads to the fashion. An item without one leaves the model
    // node as it was.
    const Value fashion = GameConfigManager::getItemInfo(itemId)["useMPPar"][1][1];
    if (!fashion) return;
    const int sex = MainRole::getAttr(Const::net_gender).i();
    // The same fashion has different models by sex and job; with none for this player nothing is
    // drawn.
    const Value model = GameConfigManager::getFashionShowId(fashion, sex, MainRole::getAttr(Const::net_job).i());
    if (model) MyUtil::showBinCloth(widget.get("node_effect"), model, {.offX = kModelOffset.x, .offY = kModelOffset.y, .isBig = true});
}
