// The world boss: who has done how much of its damage, on the map's tracker and in a window.
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

namespace {

constexpr char kMap[] = "m85901";

// The server counts in hundredths of a percent: 3120 becomes "31.20%".
std::string shareText(const Value& hundredths) { return formatText("%0.2f%%", {hundredths.num() / 100}); }

void showRanking(Node list, const Value& ranking, const char* shareNode) {
    constexpr Color kOwn{0, 255, 0}, kOthers{190, 143, 85};
    // "count" holds the player's own place, not the number of rows; the row at that place is drawn
    // in kOwn.
    int ownPlace = ranking["count"].i();
    // Captures by value, since the list may fill rows after this function has returned. shareNode
    // is only a pointer, so callers pass literals.
    auto showRow = [=](Node cell, const Value& player, int place) {
        Color color = place == ownPlace ? kOwn : kOthers;
        cell.get<Text>("txt_rank").set(place).setColor(color);
        cell.get<Text>("txt_name").set(net().getRealName(player["strValue"])).setColor(color);
        cell.get<Text>(shareNode).set(shareText(player["intValue"])).setColor(color);
    };
    // Has to be read before the list is built anew below, or the player's scrolling would be lost
    // at each update.
    float scrolled = list.as<ListView>().offset();             // the server sends it again and again
    Com_listView(list.setVisible(true), ranking["list"], {.fadeIn = false}, showRow).moveListBy(scrolled, 0, 0);
}

}  // namespace

// Asks for the ranking when it opens and redraws at each granted answer. It keeps the last ranking
// for the window, which gets it on opening and then listens to the same message itself.
class Panel_shijie_boss_track : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_shijie_boss_track.csb"));
        bindHelp("shijieboss");
        widget.get("btn_rank").onClick([this] { LayerManager::open("Panel_shijie_boss_rank", {{"msg", ranking_}}); });
        widget.get("btn_out").onClick([this] { askToLeave(LangConst("tips_title_shijie_boss"), [this] { closeAndLeave(); }); });
        on(S_3037_Czlb, ifGranted([this](const Value& ranking) { show(ranking); }));
        return widget;
    }

    void onOpen(const Value&) override { net().sendPbMsg(C_3037_NULL); }

private:
    void show(const Value& ranking) {
        // An answer without a body is still drawn below, with place 0, but doesn't replace what
        // the window will be given.
        if (ranking) ranking_ = ranking;
        widget.get<Text>("txt_rank_index").set(ranking["count"].i());
        widget.get<Text>("txt_score").set(shareText(ranking["status"]));
        showRanking(widget.get("list_rank"), ranking, "txt_damage");
    }

    Value ranking_;                                // the last one that had a body
};
MAP_TRACKER(Panel_shijie_boss_track, .maps = {kMap});

// {msg} is the ranking as far as it is known.
class Panel_shijie_boss_rank : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_shijie_boss_rank.csb");
        // Draws what the tracker already knows, so the window isn't empty until the next message;
        // it sends no request of its own.
        show(args["msg"]);
        on(S_3037_Czlb, ifGranted([this](const Value& ranking) { show(ranking); }));
        return widget;
    }

private:
    void show(const Value& ranking) const { showRanking(widget.get("list_rank"), ranking, "txt_fenshu"); }
};

// Shares fall by three tenths from row to row, in whole numbers: 3120, 2184, 1528. The seven
// together stay below 10000, the whole damage. With count 3 the third row appears as the player's
// own.
static Value someRanking() {
    List players;
    int share = 3120;
    for (const char* name : {"青云子", "月下独酌", "一剑霜寒", "白露", "清风", "血手", "小荷"}) {
        players.push({{"strValue", name}, {"intValue", share}});
        share = share * 7 / 10;
    }
    return Record{{"msg", Record{{"list", players}, {"count", 3}}}};
}
PANEL(Panel_shijie_boss_rank, .sample = someRanking);
