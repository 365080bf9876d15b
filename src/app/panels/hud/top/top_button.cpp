/*
 * Fills a button of the top grid from its row and answers its tap. The row, a status and a forced
 * flag are kept in the node's fields, so each copy of a TopButton reads the same state. show()
 * writes them first; setStatus(), setForced() and tap() then switch the one red dot by status and
 * flag.
 */
#include "app/panels/hud/top/top_button.h"

#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/manager/SoundManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/effects.h"
#include "app/panels/hud/shared/art.h"
#include "app/panels/hud/shared/system_button.h"

namespace {

constexpr int kAttentionEffect = 470330;

std::string pictureOf(const Value& row) {
    constexpr int kOfTheOperator = 1;
    std::string file = SystemButton::picture(row);
    if (row["id"] == SystemId::kChannelWelfare) return artOr("activity/" + file, "emblem:pink star " + row["name"].str());
    return row["activityType"] == kOfTheOperator ? "activity/" + file : file;
}

void runCommand(const Value& row) {
    if (!row["cmd"]) PromptManager::showPrompt("活动尚未配置 " + row["name"].str(), {}, {}, {{"buttonNum", 1}});
    else if (row["id"] == SystemId::kSixPathsMap && !ActiveManager::activeIsOpen("hd036")) LayerManager::open("Panel_liudaomap_base");
    else MyUtil::doLinkCmd(row["cmd"]);
}

}  // namespace

void TopButton::show(const Value& row) const {
    Value own = fields();
    own.set("data", row);
    own.set("imgred", dot());
    own.set("status", Const::Active_NotGet);
    setName((row["node"] ? row["node"] : row["name"]).str());     // the red dots look for some by another name
    load(pictureOf(row));
    child("txt_time").setVisible(false);
    child("img_bg").setVisible(false);

    // This has to come before the loop: setForced() sets the dot on or off, while the loop can
    // just switch it on for a reward that waits under either id.
    setForced(RedNodeManager::isForceShowRed(row["id"]));
    for (const Value& id : {row["id"], row["activityId"]})
        if (id && ActiveManager::getActiveStatus(id) == Const::Active_CanGet) setStatus(Const::Active_CanGet);
    if (row["showEffct"] == 1) MyUtil::showBinEffect(kAttentionEffect, *this, {.offset = {0, -5}});
    onClick([button = *this] { button.tap(); });
}

void TopButton::setStatus(int status) const {
    fields().set("status", status);
    // A waiting reward shows the dot whatever the flag says. With another status the flag is asked
    // for anew, and a forced dot stays.
    if (status == Const::Active_CanGet) return showDot(true);
    bool forced = RedNodeManager::isForceShowRed(row()["id"]);
    fields().set("isForceShowRed", forced);
    if (!forced) showDot(false);
}

void TopButton::setForced(bool on) const {
    fields().set("isForceShowRed", on);
    showDot(on);
}

void TopButton::tap() const {
    SoundManager::playClickSound();
    Value system = row();
    if (fields()["isForceShowRed"]) {
        // Where the sub-status needs checking, the forced dot outlives the tap. Otherwise
        // setForced(false) takes the dot away, and the next line brings it back if a reward still
        // waits.
        if (!RedNodeManager::needCheckSubStatus(system["id"])) {
            setForced(false);
            showDot(fields()["status"] == Const::Active_CanGet);
        }
        RedNodeManager::updateForceRedStatus(system["id"]);
    }
    MyUtil::removeBinEffectFrom(*this);
    runCommand(system);
}
