// What the server and the game tell in passing: rewards, offers, attacks, lost sets; and one item that uses itself.
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/prompts/parts.h"
#include "app/net/NetClient.h"
#include "app/net/state/item_place.h"
#include "app/server_days.h"
#include "engine/actions.h"
#include "engine/widgets.h"

namespace PromptManager {

using namespace Const;
using parts::state;

constexpr double kWarnGap = 2000;                  // ms
constexpr char kFreeLevel[] = "I7000001";          // lifts low characters by a level
constexpr int kFreeLevelUntil = 60, kFreeLevelNotice = 12;
constexpr double kFreeLevelWait = 60;              // s

// Attacks and control --------------------------------------------------------------------------------------------

static void fightBack() {
    // The mode changes here only after the server has answered with 0; on any other result the
    // player stays in the old mode and is told nothing by this code.
    net().sendPacketCallBack(C_371_IntIdMsg, {{"intValue", ATTACK_MODE_GOODBAD}}, [](const Value&, int result) {
        if (result != 0) return;
        net().setAttackMode(ATTACK_MODE_GOODBAD);
        net().showError("e_17003", List{LangConst("pc_pkname1")});
        net().dispatchEvent(EVENT_PKMODE_CHANGE);
    });
}

static void handlePlayerAttackSelf(const Value& player) {
    if (!player) return;
    // Outside peace mode the attacker is shown at once and each time. In peace mode the player is
    // asked whether to change the mode, at most once per kWarnGap.
    if (net().mAttackMode != ATTACK_MODE_PEACE) {
        LayerManager::open("Panel_attack_self", {{"attack_player", player}});
    } else if (game::getTime() - state().last_prompt_time >= kWarnGap) {
        // One button and the cross: OK runs fightBack, the cross leaves the mode alone.
        showPrompt(LangConst("txt_player_attack_self"), fightBack, {}, {{"buttonNum", 1}, {"showClose", 1}});
        // Stored only when a question was made, so steady attacks do not push the next one away:
        // after a warning at 5000 ms, an attack at 6500 is skipped and one at 7000 warns again.
        state().last_prompt_time = game::getTime();
    }
}

void showNoControlTxt() {
    // The first effect found decides the text; with neither of them nothing is shown.
    if (BuffManager::checkBuffByTemplateId(net().mId, "SDDX_JGZ_1")) net().showErrTxt("被魅惑中，无法操控");
    else if (BuffManager::checkBuffByTemplateId(net().mId, "MHW_JGZ_1")) net().showErrTxt("中了紧箍咒，无法操控");
}

static void handleLoseSuitAttr() {
    Node layer = LayerManager::getLayerByName("tips_layer").layer;
    // The name serves as a lock: while one picture is on the layer, further losses add none.
    if (layer.child("LoseSuit")) return;
    Image image = Image::create("imgscene/img_lose_suit.png");
    image.setPosition(rightBottom(-420, 420)).setOpacity(0);
    // The picture rises and fades in for 0.3 s, stands for 2 s and leaves within 0.5 s, the longer
    // of its last two moves: 2.8 s in all. removeSelf has to come last, since it also frees the
    // name for the next picture.
    image.run(act::sequence({act::together({act::fadeIn(0.3), act::moveBy(0.3, {0, 100})}), act::delay(2),
                             act::together({act::fadeOut(0.3), act::moveBy(0.5, {0, 100})}), act::removeSelf()}));
    layer.add(image, 1000, "LoseSuit");
}

// The free level ---------------------------------------------------------------------------------------------------

static void useFreeLevel() {
    // The item is looked up again, because it may have been used or lost during the wait.
    Value item = net().getItemById(ItemConst::packgeIndex, kFreeLevel);
    if (!item) return;
    net().sendPbMsg(C_307_Int3Str2Msg, wholeStack(item));
    net().showErrTxt("免费升级丹已自动使用");
}

static void handleBagChanged(const Value& changes) {
    // The change may also be the loss of the item, so it must still be in the bag. Level 60 still
    // qualifies, 61 does not.
    if (!changes.has(kFreeLevel) || !net().getItemById(ItemConst::packgeIndex, kFreeLevel) || net().mLevel > kFreeLevelUntil) return;
    // Further changes during the wait neither repeat the notice nor start the 60 seconds anew.
    if (state().auto_use_timer) return;
    net().showTvByCode({{"type", kFreeLevelNotice}});
    state().auto_use_timer = Scheduler::once(kFreeLevelWait, useFreeLevel);
}

// ----------------------------------------------------------------------------------------------------------------

void parts::listenForReactions() {
    EventProxy& events = state().events;
    // Registers a message that opens a panel, but only for result 0; "arguments" turns the event
    // into what the panel gets. The inner lambda copies panel and arguments because it outlives
    // this function.
    auto opens = [&events](Key message, const char* panel, auto arguments) {
        events.addEventListener(message, [=](const Value& event) {
            if (event["result"] == 0) LayerManager::open(panel, arguments(event));
        });
    };
    opens(S_26_EyePlayer, "Panel_other_msg", [](const Value& event) { return Record{{"player_info", event["msg"]}}; });
    opens(S_1122_Int2StrMsg, "Panel_trialfinish", [](const Value& event) { return Record{{"msg", event["msg"]}}; });

    events.addEventListener(S_1730_NoticePiaoBaoResp, [](const Value& event) {
        Value reward = event["msg"];
        // Types outside 1 to 6 are ignored without a word.
        if (reward["type"].i() >= 1 && reward["type"].i() <= 6)
            LayerManager::open("Panel_prompt_item", {{"list", reward["list"]}, {"b_type", reward["type"]}});
    });
    events.addEventListener(S_2175_IntIdMsg, [](const Value& event) { LayerManager::open("Panel_prompt_caiji", event); });
    events.addEventListener(S_655_SkillTanlentLvUp, [](const Value& event) { LayerManager::open("Panel_prompt_list", event); });
    events.addEventListener(S_3031_NULL, [](const Value& event) {
        // Success alone is not enough: the player's state must be exactly 1 at the moment the
        // message arrives.
        if (event["result"] == 0 && net().getPlayerValue(attr_shenqi_state) == 1) LayerManager::open("Panel_shenqi_zhuanpan");
    });

    events.addEventListener(EVENT_PLAYER_ATTACK_SELF, [](const Value& event) { handlePlayerAttackSelf(event["par"]); });
    events.addEventListener(EVENT_SUIT_LOSE, [](const Value&) { handleLoseSuitAttr(); });
    events.addEventListener(EVENT_BAG_CHANGE, [](const Value& event) { handleBagChanged(event["msg"]); });
    events.addEventListener(EVENT_PANEL_OPENED, [](const Value& event) {
        // Only the running wait ends; a later bag change that includes the item can start a new
        // one.
        if (event["pName"] == "Panel_role_level") state().auto_use_timer = {};     // the player takes care of it
    });
}

}  // namespace PromptManager
