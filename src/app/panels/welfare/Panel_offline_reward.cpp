// What has gathered while the player was away, beside the ladder of tiers by which it gathers.
#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/table_files.h"
#include "app/manager/guide/hints.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/welfare/welfare_dots.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "app/util.h"

using GameConfigManager::getMapInfo;

namespace {

// Two lists fill the window from different sources. The ladder comes from configuration and the
// player's attributes, so it is drawn at once, while the gathered rewards, their time and the
// price of a double claim wait for the 3001 answer. Both claim buttons send the same 3002 request
// with a different number. Each answer ends in setRewardWaits(), which stores whether a reward is
// still waiting and has the dots and the guide checked again.
constexpr int kMinute = 60;

bool isStrongEnough(const Value& tier) { return MainRole::getAttr(Const::attr_Fight).num() >= tier["zhandouli"].num(); }

// The flag is stored before the checks run, so that a check which reads it meets the new value.
void setRewardWaits(bool waits) {
    net().setOfflineRewardWaits(waits);
    checkWelfareDots();
    GuideManager::checkStrongGuaJi();
}

}  // namespace

class Panel_offline_reward : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_free_guaji.csb");
        widget.get("btn_wenhao").onClick([] { LayerManager::open("Panel_sys_desc", {{"desc", LangConst["offline_desc"]}}); });
        widget.get("btn_lingqu").onClick([this] { claim(0); });
        widget.get("btn_double").onClick([this] { claim(1); });
        showTiers();
        // The handler is in place before the request goes out, so the answer cannot arrive
        // unheard.
        on(S_3001_OpenOfflineResp, ifTold([this](const Value& body) { onRecvMsg_3001(body); }));
        net().sendPbMsg(C_3001_NULL);
        return widget;
    }

private:
    // The current tier is the last one whose power and level are both met, not the one before the
    // first failure. It is kept as a position counted from 1 among the rows shown, so 0 means that
    // no tier is met: no row is then marked and the list does not jump.
    void showTiers() const {
        List tiers;
        int current = 0;
        for (const Value& tier : game::reload("GameOffline").items()) {
            const Value map = getMapInfo(tier["map"]);
            // A tier without a map row is left out here, so the cell code below can read the map
            // without a check, and positions count shown rows rather than table rows.
            if (!map) continue;
            tiers.push(tier);
            if (isStrongEnough(tier) && MainRole::getAttr(Const::net_level).num() >= map["playerLv"].num())
                current = static_cast<int>(tiers.size());
        }
        const Com_listView ladder(widget.get("listview"), tiers, [current](Node cell, const Value& tier, int index) {
            const Value map = getMapInfo(tier["map"]);
            cell.get<Text>("txt_map").set(formatText("%s[%d级]", {map["name"], map["playerLv"].i()}));
            Text power = cell.get<Text>("txt_zhanli").set("战斗力>" + tier["zhandouli"].str());
            power.setColor(metTint(isStrongEnough(tier)));
            // The table holds an amount per minute and the cell shows it per hour: 50 in the table
            // reads as 3000.
            cell.get<Text>("txt_diaoluo").set(numberText(util::splitList(tier["reward"][1], ",")[2].num() * kMinute));
            cell.get("sp_current").setVisible(index == current);
        });
        constexpr Vec2 kTop{0.5f, 1};
        if (current > 0) ladder.jumpToItem(current, kTop, kTop);
    }

    void onRecvMsg_3001(const Value& offer) const {
        const bool waits = !offer["list"].empty();
        widget.get("txt_tips").setVisible(!waits);
        widget.get("lay_claim").setVisible(waits);
        Com_listView(widget.get("listview_shouyi"), offer["list"], {.hideTailItem = true}, [](Node cell, const Value& reward) {
            MyUtil::setItemInfo(cell, {.id = reward["strValue"], .count = reward["intValue"]});
        });
        widget.get<Text>("txt_time").set(AppUtil::formatTimer(offer["time"].num() * kMinute, AppUtil::kLongWords));
        const Text price = widget.get<Text>("txt_money").set(formatText("%d钻石", {offer["money"].i()}));
        // The callback keeps its own text and amount, because the offer is a reference that
        // belongs to this handler alone.
        followPurse(price, [price, amount = offer["money"]] { MyUtil::checkTextColor(price, hasDiamonds(amount)); });
        setRewardWaits(waits);
    }

    void claim(int doubled) {
        ask(C_3002_IntIdMsg, {{"intValue", doubled}}, {.store = [this] { onRecvMsg_3002(); }});
    }

    void onRecvMsg_3002() const {
        setRewardWaits(false);
        // The answer may come when the window is gone. The flag above must be cleared even then;
        // what follows needs the widgets.
        if (!widget) return;
        MyUtil::setButtonEnable(widget.get("btn_lingqu"), false);
        MyUtil::setButtonEnable(widget.get("btn_double"), false);
        widget.get<Text>("txt_money").set("");
    }
};
PAGE(Panel_offline_reward);
