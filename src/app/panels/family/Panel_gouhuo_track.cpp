// At the guild's bonfire: the time left, the contribution earned, the worship and the next gift box.
#include <algorithm>
#include <optional>

#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/commands.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/util.h"
#include "core/random.h"

namespace {

// Seconds; none after the last box.
std::optional<double> untilNextBox(double secondsLeft) {
    // The configured minutes count from the start, while secondsLeft counts down to the end, so
    // each minute is turned round: minute 5 becomes (15 - 5) * 60 = 600 seconds left. With 700
    // left the wait is 100; with 500 left that box is past and the next minute is tried. The first
    // match wins, so the minutes must be listed in ascending order.
    constexpr double kMinutes = 15;                // of the whole bonfire
    for (const Value& minute : util::splitList(GameConfigManager::getGameFamilyconst("familygouhuotime"), ",").items()) {
        double fallsAt = (kMinutes - minute.num()) * 60;
        if (secondsLeft >= fallsAt) return secondsLeft - fallsAt;
    }
    return {};
}

void worship() {
    constexpr char kBonfire[] = "cj8020103";
    Value fire = GameConfigManager::getMonster(kBonfire);
    Value tiles = fire["referPoints"];
    // Without tiles the random pick below would have the range 1 to 0.
    if (tiles.empty()) return;
    Value tile = tiles[randomInt(1, static_cast<int>(tiles.size()))];
    MyUtil::clickTaskAction(List{"monster", kBonfire, tile["x"], tile["y"], fire["transferId"], fire["mapId"]});
}

}  // namespace

// Asks for the state of the bonfire at each opening and draws everything from the answer. show()
// takes in whether the player has worshipped, then starts a countdown whose tick also refreshes
// the gift line. worshipped_ lets that tick choose between the worship button and the gift box
// without asking again.
class Panel_gouhuo_track : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_gouhuo_track.csb"));
        bindHelp("gouhuo");
        widget.get<UIRichText>("txt_szmj_refresh").setString(LangConst("txt_hd_szmj_txt2"));
        widget.get("btn_mobai").onClick(worship);
        on(S_3030_FirePanelResp, ifGranted([this](const Value& bonfire) { show(bonfire); }));
        return widget;
    }

    void onOpen(const Value&) override {
        takeTab();
        net().sendPbMsg(C_3030_NULL);
    }

private:
    void show(const Value& bonfire) {
        bool worshipped = bonfire["lv"].i() > 0;
        // Acts only when the answer turns from not worshipped to worshipped, so later answers
        // leave a fight begun since then alone.
        if (worshipped && !worshipped_) MainRole::stopAutoFight();      // which the way to the fire began
        worshipped_ = worshipped;
        if (bonfire["time"].num() == 0) return;    // none burns
        // All entries write to the same label, so the last one stays.
        for (const Value& earned : bonfire["list"].items()) widget.get<Text>("txt_gongxian_value").set(earned["intValue"]);

        auto tick = [this](double left) {
            showGift(left);
            return AppUtil::formatTimer(left, AppUtil::kClock);
        };
        auto end = [] { ActiveManager::showActive("hd021", false); };
        // The server sends the end as a time in milliseconds: 1000600000 / 1000 - 1000000 leaves
        // 600 seconds. An end already past counts as zero.
        double left = std::max(0.0, bonfire["time"].num() / 1000 - net().getServerTimeSecond());
        // If showCountDown answers false, the activity is switched off here at once.
        if (!MyUtil::showCountDown(widget.get("txt_time_value"), left, tick, end)) end();
    }

    void showGift(double secondsLeft) const {
        std::optional<double> wait = untilNextBox(secondsLeft);
        if (wait)
            widget.get<Text>("txt_goldgiftvalue").set(LangConst("family_txt_1", AppUtil::formatTimer(*wait, AppUtil::kMinutesInWords)));
        widget.get("btn_mobai").setVisible(!worshipped_);
        // The box needs both: a worship done and a box still to fall. Before the worship the
        // button shows instead.
        widget.get("lay_gift").setVisible(wait && worshipped_);
    }

    bool worshipped_ = false;
};
MAP_TRACKER(Panel_gouhuo_track, .sampleMap = "m80201");
