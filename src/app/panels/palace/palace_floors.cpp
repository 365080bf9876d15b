// The floors of the demon king's palace: their tracker, and the dialog of the NPC who leads to the next one.
#include <cmath>

#include "app/const/ItemConst.h"
#include "app/manager/config/vip.h"
#include "app/manager/config/welfare.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using GameConfigManager::getMoWangByFloor;

namespace {

// Shows the palace in two panels that are fed by the same request, C_1007_NULL. The tracker sends
// it on each update, draws the answer and keeps the floor's row, so that later messages about
// bosses or items can be drawn without asking again. The dialog asks when it opens, offers the
// reward once, threefold or fivefold, and sends the choice. The helpers here serve both; this one
// takes the floor as claimed if the palace's list names the current map.
bool isClaimedToday(const Value& palace) {
    for (const Value& floor : palace["list"].items())
        if (floor["strValue"] == net().mCurMapId) return true;
    return false;
}

void showGoodOrBad(Text text, bool isGood) { text.setColor(metTint(isGood)); }

// The floor must have an "item", whose first value is the token's id and whose second is the
// number needed; callers check this first. Holding 2 of 3 gives "2/3" in the tint for unmet, 3 of
// 3 the one for met.
void showTokens(Text text, const Value& floor) {
    int held = net().getItemCountById(ItemConst::packgeIndex, floor["item"][1]);
    int needed = floor["item"][2].i();
    showGoodOrBad(text.set(formatText("%d/%d", {held, needed})), held >= needed);
}

std::string rewardOf(const Value& floor) { return ItemConst::getItemName(floor["reward"][1]) + "*" + floor["reward"][2].str(); }

}  // namespace

class Panel_lord_tab : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_mowang_track.csb"));
        bindHelp("mowang");
        bindLeave("要退出魔王殿吗");
        widget.get("btn_next").onClick([this] {
            // The row is read at the click, so the button leads to the NPC of the floor last
            // shown. Before the first answer, or on a floor without an NPC, it does nothing.
            if (floor_["npcId"]) MyUtil::clickTaskAction(List{"npc", floor_["npcId"]});
        });
        on(S_1007_GetErenguStatusResp, ifGranted([this](const Value& palace) { showPalace(palace); }));
        // The message carries the same two numbers as "count" and "status" in the palace's answer,
        // so the boss lines alone are redrawn.
        on(S_1010_Int2IdMsg, [this](const Value& event) {
            if (event["msg"]) showBosses(event["msg"]["intValue"].i(), event["msg"]["intValue2"].i());
        });
        on(EVENT_ITEM_CHANGE, [this] {
            if (floor_["item"]) showTokens(widget.get<Text>("txt_num"), floor_);
        });
        return widget;
    }

    void onUpdate(const Value&) override { net().sendPbMsg(C_1007_NULL); }     // on each floor

private:
    void showPalace(const Value& palace) {
        constexpr int kLastFloor = 10;
        Value floor = getMoWangByFloor(palace["index"]);
        // An unknown floor leaves the last one on view, and floor_ as it was.
        if (!floor) return;
        floor_ = floor;
        // Milliseconds are rounded up to whole seconds, 1500 to 2, so the countdown doesn't end
        // before the time is up.
        countDown(std::ceil(palace["time"].num() / 1000));
        widget.get<Text>("txt_floor").set(palace["index"]);
        showBosses(palace["count"].i(), palace["status"].i());

        // A floor that asks for no tokens shows neither the token line nor the reward line.
        bool hasReward = bool(floor["item"]);
        // Floor 10 leads nowhere, so the words on the skill take the place of the button.
        bool isLast = palace["index"] == kLastFloor;
        for (const char* line : {"lay_tokens", "lay_reward"}) widget.get(line).setVisible(hasReward);
        if (hasReward) {
            showTokens(widget.get<Text>("txt_num"), floor);
            widget.get<Text>("txt_reward").set(rewardOf(floor));
        }
        widget.get("img_reward").setVisible(isClaimedToday(palace));
        widget.get("btn_next").setVisible(!isLast);
        widget.get("txt_skill").setVisible(isLast);
        fitBand();
    }

    // Phases 1 and 2 speak of the final boss, and the count is then ignored. With 3 left and phase
    // 0 the line shows a golden 3; phase 1 shows the boss as up, phase 2 as dead, in opposite
    // tints.
    void showBosses(int ordinaryLeft, int phase) const {
        constexpr int kFinalBossUp = 1, kFinalBossDead = 2;
        constexpr Color kGold = Color::hex(0xFFC94D);
        bool isFinal = phase == kFinalBossUp || phase == kFinalBossDead;
        Text state = widget.get<Text>("txt_left_boss");
        widget.get<Text>("txt_title_5").set(isFinal ? "终极BOSS:" : "普通BOSS:");
        if (isFinal) showGoodOrBad(state.set(phase == kFinalBossUp ? "(已刷新)" : "(已死亡)"), phase == kFinalBossUp);
        else state.set(ordinaryLeft).setColor(kGold);
    }

    Value floor_;                                  // its row of GameMoWang, once the server has named it
};
MAP_TRACKER(Panel_lord_tab, .sampleMap = "m81202");

class Panel_lord_next : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_mowangdian.csb");
        for (auto [button, times] : {std::pair{"btn_enter_1", 1}, {"btn_enter_2", 3}, {"btn_enter_3", 5}})
            widget.get(button).onClick([this, times] { goOn(times); });
        // Decided here for the time before the answer, and again in showFloor, which also knows
        // whether the reward is claimed.
        widget.get("btn_enter_3").setVisible(mayTakeFivefold());
        Layout::arrange(widget.get("lay_buttons"));
        on(EVENT_ITEM_CHANGE, [this] {
            // No row is kept here: the floor's number is read back from the label that showFloor
            // filled. If it names no floor with tokens, nothing is drawn.
            if (Value floor = getMoWangByFloor(widget.get<Text>("txt_floor").text()); floor["item"])
                showTokens(widget.get<Text>("txt_lingpai"), floor);
        });
        return widget;
    }

    void onOpen(const Value&) override {
        net().sendPacketCallBack(C_1007_NULL, {}, whileOpen([this](const Value& palace, int result) {
            if (result == 0) showFloor(palace);
        }));
    }

private:
    // The values are positions in the floor's "price" list, which counts from 1.
    enum Offer { kThreefold = 1, kFivefold };

    static bool mayTakeFivefold() { return GameConfigManager::getVipInfoByLv(net().getPlayerValue(Const::net_vip))["mowangGet"] == 1; }

    void showFloor(const Value& palace) const {
        Value floor = getMoWangByFloor(palace["index"]);
        // On a floor without tokens the dialog stays as it was loaded.
        if (!floor["item"]) return;
        bool claimed = isClaimedToday(palace);
        widget.get<Text>("txt_floor").set(palace["index"]);
        widget.get<Text>("txt_left_boss").set(palace["count"].i());
        showTokens(widget.get<Text>("txt_lingpai"), floor);
        showGoodOrBad(widget.get<Text>("txt_reward").set(claimed ? "本层奖励今日已领取" : rewardOf(floor)), !claimed);
        // btn_enter_1 is left out, so it stays even when the reward is claimed: one can still go
        // on, but the dearer offers are gone.
        for (auto [name, offer] : {std::pair{"btn_enter_2", kThreefold}, {"btn_enter_3", kFivefold}}) {
            Node button = widget.get(name);
            Value price = floor["price"][offer][2];
            tintWhile(button.get<Text>("txt_cost").set(price.str() + LangConst("common_diamond")), [price] { return hasDiamonds(price); });
            button.setVisible(!claimed && (offer == kThreefold || mayTakeFivefold()));
        }
        // Arranged again, because the loop may have hidden or shown buttons.
        Layout::arrange(widget.get("lay_buttons"));
    }

    // Sends 1, 3 or 5 and closes at once, without waiting for the answer.
    void goOn(int timesRewarded) {
        ask(C_1009_IntIdMsg, {{"intValue", timesRewarded}});
        close();
    }
};
PANEL(Panel_lord_next, .noTop = true, .sampleMap = "m81202");
