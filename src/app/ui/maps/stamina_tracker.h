// The tracker of a boss map on which the stay is paid with stamina: the map's name, the stamina, and which bosses are up.
// When the stamina is spent it counts down to the end of the stay, and offers to restore it.
//
//     <Node><StaminaBand><BossStates h="140"/></StaminaBand></Node>
//
//     class Panel_dizangmaptab : public StaminaTracker {
//     public:
//         Panel_dizangmaptab() : StaminaTracker({.layout = "UI_dizang_track.csb", .help = "sanhun"}) {}
//     protected:
//         int restoreKind() const override { return 3; }
//     };
//     MAP_TRACKER(Panel_dizangmaptab, .maps = {"m82015"});
#pragma once
#include <string>

#include "app/MsgProtocol.h"
#include "app/ui/maps/boss_state_list.h"
#include "app/ui/maps/map_tracker.h"

class StaminaTracker : public MapTracker {
public:
    Node init(const Value& args) override;
    void onOpen(const Value& args) override;
    void onUpdate(const Value& args) override;
    void onClose(bool byDispose) override;

protected:
    struct Options {                               // in this order
        std::string layout, help;
        int request = C_2232_NULL;                 // answered by a ShengXiaoMapResp of the same id
        bool byLevel = true;                       // the weakest boss first; else as they came
        size_t mostBosses = 0;                     // 0: all
        bool showsMapExit = true;                  // the player leaves by the button of the HUD's map strip
    };
    explicit StaminaTracker(Options options) : options_(std::move(options)) {}

    // The type of the rows of GameKaiGuangMapEnter that price a restore on this map. 0: none is offered.
    virtual int restoreKind() const { return 0; }
    virtual std::string bossName(const Value& monster) const;
    virtual std::string waitText(double /*milliseconds*/) const { return "未刷新"; }
    virtual void showEndOfStay(int seconds) const;

private:
    void handleReceiveInfo(const Value& report);
    void handleReceiveLeftTime(const Value& spent);
    void handleResetTili() const;
    void withdrawEndOfStay() const;
    void offerRestore(int seconds, int restoresMade);
    void showState(Text state, double wait) const;
    void schedulHanler() const;

    Options options_;
    int counter_ = 100;                            // the most stamina
    int count_ = 100;
    Value boss_list_ = List{};                     // {strValue = monster, upAt, wait = ms; below 0 it is up}
    BossStateList bosses_;
    Value offer_;                                  // the question whether to restore it
};
