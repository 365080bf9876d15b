#include "app/panels/operator/task_tiles_page.h"

#include "app/control/MainRole.h"
#include "app/manager/RedNodeManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/wardrobe.h"
#include "app/ui/looks.h"
#include "app/ui/worded_art.h"
#include "app/util.h"

using Const::Active_HasGet;

namespace {

constexpr int kTasks = 4;
constexpr int kFreeGift = 5;                       // its row

}  // namespace

void showFashionOfItem(Node place, const Value& itemId, Vec2 offset) {
    const Value fashion = GameConfigManager::getItemInfo(itemId)["useMPPar"][1][1];
    if (!fashion) return;
    const Value shown = GameConfigManager::getFashionShowId(fashion, MainRole::getAttr(Const::net_gender).i(), MainRole::getAttr(Const::net_job).i());
    if (shown) MyUtil::showBinCloth(place, shown, {.offX = offset.x, .offY = offset.y, .isBig = true});
}

void TaskTilesPage::build() {
    widget.get("panel_tips").onClick([this] {
        if (const Value fashion = row(1)["rewards"][1]) TipsManager::show(fashion["id"]);
    });
    Node gift = widget.get("txt_free");
    showWords(gift, LangConst("txt_bfzs_1"));
    gift.onClick([this] { claim(row(kFreeGift), {}); });
}

void TaskTilesPage::draw() {
    for (int number = 1; number <= kTasks; ++number) {
        Node tile = widget.get("task_" + std::to_string(number)).setVisible(bool(row(number)));
        if (row(number)) drawTile(tile, row(number), number);
    }
    drawMainReward(row(1));
    drawFashion(row(1)["rewards"][1]["id"]);
    widget.get("txt_free").setVisible(row(kFreeGift) && row(kFreeGift)["status"] != Active_HasGet);
}

// "conditoDesc" is "text&format^picture of the button", "para" is "target:tab to go to", and the target may be "x,target".
void TaskTilesPage::drawTile(Node tile, const Value& task, int number) {
    const Value para = paraOf(task);
    const Value targets = util::splitList(para[1], ",");
    const double target = (targets[2] ? targets[2] : targets[1]).num();
    const bool done = task["counter"].num() >= target;
    const Value looks = util::splitList(task["conditoDesc"], "^");
    const Value words = util::splitList(looks[1], "&");

    const std::string progress = formatText(words[2].str(), {std::min(task["counter"].num(), target)});
    const char* color = done ? MyUtil::kMetColor : MyUtil::kNotMetColor;
    showWords(tile.get("txt"), formatText("%s<font color='%s'>%s</font>", {words[1], color, progress}));
    MyUtil::loadTextureToVirutalSize(tile.get("img_task"), formatText("bfzs_task_%d.png", {number}), true);
    tile.get("img_get").setVisible(done);

    const Value tab = para[2];
    Button go = tile.get<Button>("btn_get");
    showWordedArt(go.get("img_words"), looks[2].str(), "前往");
    go.onClick([this, tab] { goToTab(tab); }).setVisible(tab && !done);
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
    widget.get<Text>("txt_name").set(ItemConst::getItemName(itemId));
    showFashionOfItem(widget.get("node_effect"), itemId, {-30, -100});
}
