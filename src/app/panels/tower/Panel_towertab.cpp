// On a floor of the tower: its time and reward, and after the last pick-up the way on to the next one.
#include <algorithm>
#include <cmath>

#include "app/control/main_role/MainRole.h"
#include "app/geometry.h"
#include "app/manager/config/digging.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/tower/floors.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

class Panel_towertab : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_zhutiantower_track.csb"));
        bindHelp("tower");
        bindLeave(LangConst["tips_title_tower"]);
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_1201_IdMsg, ifTold([this](const Value& time) {
            countDown(std::min<double>(std::ceil(time["strValue"].num() / 1000), Tower::secondsFor(number())));
        }));
        on(S_1202_Int2IdMsg, ifTold(takeResult));
        on(EVENT_GHOST_DIE, [] { MainRole::startAutoFight(); });
        on(EVENT_ADD_DROPITEMS, [this] { pickUpSoon(); });
        on(EVENT_PICK_FINISH, [this] { goOn(); });
    }

    // It stays open where the server takes the player from one floor to another.
    void onUpdate(const Value&) override {
        if (floor_["mapId"] == net().mCurMapId) return;
        for (const Value& row : GameConfigManager::gameTower.rows().items())
            if (row["mapId"] == net().mCurMapId) floor_ = row;
        goesOn_ = false;
        widget.stopTimer(leaving_);
        widget.setVisible(true);
        band.get<Text>("txt_floorvalue").set(LangConst("tower_floor_1", number()));
        band.get<Text>("font_moneyvalue").set(floor_["rewards"][2]);
        band.get<Text>("txt_left_time").set(Tower::secondsFor(number()) > 60 ? "00:01:60" : "00:00:60");
        net().sendPbMsg(C_1201_NULL);
    }

private:
    int number() const { return floor_["num"].i(); }

    static void takeResult(const Value& fight) {
        if (fight["intValue"].i() == 0) PromptManager::showPrompt(LangConst("pc_mota7"), {}, {}, {{"buttonNum", 1}});
        else if (fight["intValue"] == 1) net()._setPlayerAtrByOne(Const::attr_tower_floor, fight["intValue2"]);
    }

    // All at once, a second after the last of them has dropped.
    void pickUpSoon() {
        constexpr int kFromFloor = 31, kReach = 10;
        if (number() < kFromFloor) return;
        widget.stopTimer(picking_);
        picking_ = widget.after(1, [] {
            MainRole::sendPickUpItems(NetCC::getGhostsAroundPos(MainRole::mX, MainRole::mY, Const::GHOST_ITEM, kReach));
        });
    }

    void goOn() {
        constexpr double kRun = 3;                 // s to the stairs
        if (std::exchange(goesOn_, true)) return;
        widget.setVisible(false);
        LayerManager::close("Panel_prompt");       // whether to leave
        Value next = GameConfigManager::getGameTower(number() + 1);
        if (!next) return endClimb("后续关卡暂未开放，少侠敬请期待！");
        if (next["challengeLv"].i() > net().mLevel)
            return endClimb(formatText("    等级升至<font color='#ff0000'>%d级</font>方能继续挑战", {next["challengeLv"]}));
        runToStairs(kRun);
        leaving_ = widget.after(kRun, [this, map = next["mapId"]] {
            close();
            net().enterMap(map);
        });
    }

    // As far as the ground allows.
    static void runToStairs(double seconds) {
        constexpr Tile kStairs{50, 34};
        constexpr int kTiles = 12;                 // in that time
        Avatar self = MainRole::updateAttr();
        if (!self) return;
        const Tile from{MainRole::mX, MainRole::mY};
        const Tile to = MainRole::findDirAttackPos(from.x, from.y, game::getLogicDirection(from, kStairs), kTiles, true);
        const int tiles = distance(from, to);
        if (tiles > 0) self.handleNotifyUseSkill(Const::STATE_RUN, to.x, to.y, seconds * 1000 * tiles / kTiles);
    }

    // Also for who has closed the notice with the Escape key: nothing else on this floor leads out by now.
    void endClimb(const std::string& reason) {
        constexpr int kSeconds = 10;
        leaving_ = widget.after(kSeconds, leaveMap);
        Record options{{"buttonNum", 1}, {"countDown", kSeconds}, {"countDownText", "%ds后退出"}};
        PromptManager::showPrompt(reason, whileOpen([] { leaveMap(); }), {}, options);
    }

    Value floor_;
    bool goesOn_ = false;
    int picking_ = 0, leaving_ = 0;                // timers
};
MAP_TRACKER(Panel_towertab, .closeNoDelay = true, .sampleMap = "m82101");
