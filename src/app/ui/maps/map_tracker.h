// What a dungeon or an event shows while the player is on its map: a band in place of the HUD's task list.
//
//     <Node>
//       <Band title="个人首领">
//         <BandClock/>
//         <BandLine label="当前积分" value="txt_score"/>
//         <BandText name="txt_desc"/>
//         <BandButtons><BandButton name="btn_guwu" text="鼓舞"/><BandLeave/></BandButtons>
//       </Band>
//       <Node name="lay_score" x="0" y="0">...</Node>         what stays when the band hides: see pin()
//     </Node>
//
//     class Panel_fight_geren_boss : public MapTracker {
//         Node init(const Value&) override {
//             setUp(LayerManager::LoadWidget("UI_bossjz_geren_map.csb"));
//             bindLeave("确认退出此副本？");
//             on(S_3011_Int2Str2Msg, [this](const Value& event) { countDown(event["msg"]["intValue"].num() / 1000, AppUtil::kShortClock, AtZero::Leave); });
//             return widget;
//         }
//     };
//     MAP_TRACKER(Panel_fight_geren_boss, .maps = {"m81401"});
//
// MapControl opens it on its maps, and on those that a table lists (control/map_trackers.cpp), borrows the tab for it, and closes it.
// The band has room for 232 points of height on a phone, title included; the joystick begins below that.
#pragma once
#include "app/myutil/numbers.h"
#include "app/ui/panel.h"

class MapTracker : public Panel {
public:
    static constexpr PanelAlign kPlace{.anchor = {0, 1}, .screen = {0, 0.5f}, .offset = {4, 151}};  // under the HUD's tabs

    static PanelDef row(PanelDef def);  // at the trackers' place; without a sampleMap: the first of its maps

    // Gives the tab to the tracker that had it before, or back, unless another has it by now. Who overrides this calls it.
    void onClose(bool byDispose) override;

protected:
    enum class Tab { Fight, Boss };                // in place of the tasks, or of the team
    enum class AtZero { Stay, Leave, Close };      // Leave: the map; Close: the tracker

    void setUp(Node layout, Tab tab = Tab::Fight);  // first of all, in init: the layout becomes the widget
    void takeTab() const;  // for a tracker whose opener does not
    void setTitle(const Value& title) const;
    void fitBand() const;  // after lines were hidden, shown or grew

    // The button beside the title shows an entry of the text "txt_sys_desc". Hidden until then; a later call replaces the entry.
    void bindHelp(std::string_view entry) const;
    // <BandLeave/> leaves the map: after this question, or at once without one.
    void bindLeave(const Value& question = {});
    // Leaves after a yes. Who has left meanwhile is asked no more.
    void askToLeave(const Value& question, const std::function<void()>& leave = leaveMap);
    static void leaveMap();
    void closeAndLeave();

    // On <BandClock/>, in a form of AppUtil::formatTimer. A later call takes the place of this one.
    void countDown(double seconds, MyUtil::SecondsFormat format = AppUtil::kClock, AtZero atZero = AtZero::Stay);
    bool hasClock() const { return hasClock_; }  // a count was started

    // Keeps a child of the layout's root at a place of the screen. In init.
    void pin(Node part, const PanelAlign& place);
    void pinAboveHud(Node part);  // in the middle, above the HUD's round buttons and the banner of automatic play

    Node band;

private:
    void showBand(bool shown) const;

    Tab tab_ = Tab::Fight;
    Value leaveQuestion_;
    bool hasClock_ = false;
    int ending_ = 0;
};

#define MAP_TRACKER(Class, ...) PANEL(Class, MapTracker::row(PanelDef{__VA_ARGS__}))
