// The tracker of the nine heavens: stones and kills on the ordinary floors, the holders of the three titles on the top one.
#include "app/manager/config/GameConfigManager.h"
#include "app/ui/answers.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/maps/top_strip.h"
#include "app/ui/window.h"

// The nine maps registered below share this one panel. onUpdate asks for the state,
// S_2054_JctPanelInfo brings it, and showState merges it into the figures before redrawing. A
// state may leave parts out, so the fields hold the numbers last told.
class Panel_kuafu_jtc : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_jct_track.csb"));
        bindHelp("jct");
        bindLeave(LangConst["popu_9ct"]);
        strip_ = TopStrip(widget.get("img_top"));
        pin(strip_, TopStrip::place());
        widget.get("btn_find").onClick([seize = widget.get("img_find")] { seize.setVisible(!seize.visible()); });
        fitBand();
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_2054_JctPanelInfo, ifGranted([this](const Value& body) { showState(body); }));
        // Answers the C_2053_IdMsg that a seize button in showHolders sends: the two numbers are
        // the goal for walkTo on the map where the player is now.
        on(S_2053_Int2IdMsg,
           ifGranted([](const Value& place) { CrossMaps::walkTo(net().mCurMapId, place["intValue"].i(), place["intValue2"].i()); }));
        // showHolders puts titles over avatars. An empty title replaces that of the dead player,
        // until a later list sets the titles again.
        on(EVENT_GHOST_DIE, [](const Value& event) { net().showAvatarMapTitle(CCNetGhost(event["par"]).NetAttr(Const::net_id), ""); });
        on(EVENT_SELF_DEAD, [] { net().showAvatarMapTitle({}, ""); });
    }

    void onUpdate(const Value&) override { net().sendPbMsg(C_2054_NULL); }     // on each floor

    void onClose(bool byDispose) override {
        // showFigures hands the kill numbers to net(), outside this panel, so closing calls
        // updateSelfKill again, this time without numbers. Disposal skips that call, but the base
        // class is told of the closing in both cases.
        if (!byDispose) net().updateSelfKill();
        MapTracker::onClose(byDispose);
    }

private:
    // The values match "type" in the state, so their order must not change. A type below 0 says
    // nothing about the floor.
    enum FloorType { Ordinary, Top };
    static constexpr int kTopFloorShown = 8, kOutputSeconds = 10;

    // An empty text and a number below 0 mean "as before".
    void showState(const Value& state) {
        auto take = [&](int& figure, Key field) {
            // Zero is a real figure and overwrites: after 12 players, an "lv" of -1 keeps 12,
            // while an "lv" of 0 shows 0.
            if (state[field].i() >= 0) figure = state[field].i();
        };
        take(left_count, "lv");
        take(cur_skill, "x");
        take(all_skill, "y");
        take(all_score, "index");
        take(cur_score, "counter");
        showTimes(state);
        if (state["count"].i() > 0 || state["type"].i() >= 0) showFloor(state);
        showFigures();
    }

    void showTimes(const Value& state) {
        if (!state["time"].str().empty()) countDown(CrossMaps::secondsOf(state["time"]));
        // The lower bound matters when the moment has already passed: the difference would be
        // negative, and the clock starts at 0 instead.
        if (!state["lefttime"].str().empty())
            MyUtil::showCountDown(widget.get("txt_condition"), std::max(0.0, CrossMaps::secondsOf(state["lefttime"])), AppUtil::kClock);
        if (state["opentime"].num() > 0)
            LayerManager::open("Panel_time_altas", {{"panel", name}, {"time", CrossMaps::secondsOf(state["opentime"])}, {"open_type", 1}});
    }

    void showFloor(const Value& state) const {
        int type = state["type"].i();
        // On the top floor the title ignores "count": type 1 gives 8, while type 0 with a count of
        // 3 gives 3. A floor of 0 leaves the title as it was.
        int floor = type == Top ? kTopFloorShown : state["count"].i();
        if (floor > 0) setTitle(formatText("八重天%d层", {floor}));
        widget.get("lay_1").setVisible(type == Ordinary);
        for (const char* ofTop : {"list_title", "btn_find", "img_find"}) widget.get(ofTop).setVisible(type == Top);
        // Without a list in the state, the holders drawn earlier stay.
        if (!state["list"].empty()) showHolders(state["list"]);
        fitBand();
    }

    // In a holder, strValue is the player's name, strValue2 the player's id and strValue3 the id
    // of the title. Both lists show the same holders: one names them, the other has the buttons to
    // seize their titles.
    void showHolders(const Value& holders) const {
        auto titleOf = [](const Value& holder) { return GameConfigManager::getGameTitleById(holder["strValue3"])["name"]; };
        Com_listView(widget.get("list_title"), holders, {.fadeIn = false}, [=](Node cell, const Value& holder) {
            cell.get<Text>("txt_honour").set(titleOf(holder));
            cell.get<Text>("txt_player").set(holder["strValue"].str().empty() ? "暂无" : net().getRealName(holder["strValue"]));
        });
        Com_listView(widget.get("item_list"), holders, {.fadeIn = false}, [=](Node cell, const Value& holder) {
            cell.get<Button>("btn_seize").setTitle(titleOf(holder).str()).onClick([holder] {
                // A title that the player holds already needs no request.
                if (holder["strValue2"] != net().mId) net().sendPbMsg(C_2053_IdMsg, {{"strValue", holder["strValue3"]}});
            });
        });
        for (const Value& holder : holders.items())
            if (!holder["strValue2"].str().empty()) net().showAvatarMapTitle(holder["strValue2"], holder["strValue3"]);
    }

    void showFigures() const {
        // Runs after every state, even one that tells nothing new, so it draws from the fields and
        // not from the message. An all_score of 5 reads "5/10秒".
        net().updateSelfKill(cur_skill, all_skill);
        widget.get<Text>("txt_score").set(Value(cur_score));
        widget.get<Text>("txt_time").set(formatText("%d/%d秒", {all_score, kOutputSeconds}));
        strip_.show(formatText("本层剩余人数:<font color='#00FF00'>%d  </font>灵石产量:<font color='#00FF00'>%d/%d秒  </font>"
                               "累计灵石:<font color='#00FF00'>%d</font>",
                               {left_count, all_score, kOutputSeconds, cur_score}));
    }

    TopStrip strip_;
    int left_count = 0;                            // players on this floor
    int cur_skill = 0, all_skill = 0;              // kills, and how many lead up
    int all_score = 0, cur_score = 0;              // stones of each period, and those gathered
};
MAP_TRACKER(Panel_kuafu_jtc, .maps = {"m82301", "m82302", "m82303", "m82304", "m82305", "m82306", "m82307", "m82308", "m82309"},
            .sampleMap = "m82309");
