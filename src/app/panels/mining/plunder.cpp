// The miners that can be plundered, and the plunders that were. Each window's argument is the server's list.
#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/panels/mining/miners.h"
#include "app/ui/window.h"
#include "core/durations.h"

using GameConfigManager::getGameMines;

namespace {

// The rows of a list of miners or records; one whose level has no miner is left out.
void showRows(Node window, const char* list, const Value& entries, Key level, CellCall fill) {
    // The fill callbacks look the level up again and use its name unchecked, and fillRecord also
    // indexes the colour table with it, so unknown levels have to be dropped before the list view
    // sees them.
    List known;
    for (const Value& entry : entries.items())
        if (getGameMines(entry[level])) known.push(entry);
    Com_listView(window.get(list), known, std::move(fill));
}

// A walk that is still under way would lead out of the raid's map again.
void raid(int request, const Value& id) {
    MainRole::stopAutoMove();
    // Both requests carry their id in strValue: a plunder sends the miner's strValue, a taking
    // back sends the record's id.
    net().sendPbMsg(request, {{"strValue", id}});
}

Value sampleMiners() {
    List miners;
    for (const char* name : {"清风", "血手", "小荷", "云游子", "铁牛"})
        miners.push({{"strValue", name}, {"strValue2", std::string("yy_s2.") + name}, {"intValue", 4 - miners.size() % 4}});
    return miners;
}

Value sampleRecords() {
    List records;
    for (int at = 0; at < 3; ++at) {
        // The three records cover the states of a row: at 0 another's raid that can be taken back,
        // at 1 the player's own raid, at 2 another's raid already taken back, since 2 / 2 gives 1.
        // Their levels are 4, 3 and 2.
        records.push({{"id", "record"},
                      {"time", net().getServerTime() - at * kHourMs},
                      {"robId", at == 1 ? net().mId : "r3"},
                      {"robName", "yy_s7.血手"},
                      {"minerName", "yy_s2.小荷"},
                      {"minerLv", 4 - at},
                      {"duohui", at / 2}});
    }
    return records;
}

}  // namespace

class Panel_kuangchang_list : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_kuangchang1.csb"); }

    void onOpen(const Value&) override { widget.get<Text>("txt_left").set(Value(Mining::plundersLeft())); }

    void onUpdate(const Value& miners) override {
        showRows(widget, "list_mine", miners, "intValue", [this](Node cell, const Value& miner) {
            cell.get<Text>("mine_name").set(getGameMines(miner["intValue"])["name"]);
            cell.get<Text>("player_name").set(net().getRealName(miner["strValue2"]));
            // The click comes long after the row was filled, so the handler keeps its own copy of
            // the id and not the reference to the row.
            cell.get("btn").onClick([this, id = miner["strValue"]] {
                raid(C_1412_IdMsg, id);
                close();
            });
        });
    }
};
PANEL(Panel_kuangchang_list, .daily = true, .sample = sampleMiners);

class Panel_kuangchang_ld : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_kuangchang5.csb"); }

    void onUpdate(const Value& records) override {
        showRows(widget, "list", records, "minerLv", [this](Node cell, const Value& record) { fillRecord(cell, record); });
    }

private:
    void fillRecord(Node cell, const Value& record) const {
        // This decides the whole row: an own raid names the miner and shows the state picture, a
        // raid by someone else names the robber and shows the button instead.
        bool isOwnRaid = record["robId"] == net().mId;
        bool isTakenBack = record["duohui"].i() != 0;
        const char* color = Const::color_quality_mine[record["minerLv"].i()];
        Value miner = getGameMines(record["minerLv"])["name"];
        // The record's time is in milliseconds, the formatter wants whole seconds.
        cell.get<Text>("txt_time").set(AppUtil::formatSeconds2Date(std::floor(record["time"].num() / 1000)));
        cell.get<UIRichText>("txt_player")
            .setString(isOwnRaid ? LangConst("txt_ld_format_1", MyUtil::shownName(record["minerName"]), color, miner)
                                 : LangConst("txt_ld_format_2", MyUtil::shownName(record["robName"]), color, miner));
        cell.get("img_state").setVisible(isOwnRaid);

        Button takeBack = cell.get<Button>("btn_get_back");
        takeBack.setTitle(isTakenBack ? LangConst("txt_title_text_2") : LangConst("txt_title_text_1")).setVisible(!isOwnRaid);
        takeBack.onClick([this, id = record["id"]] {
            raid(C_1413_IdMsg, id);
            close();
        });
        // A record that was taken back keeps its button in view under the other title, but
        // disabled, so that 1413 is not sent for it again.
        MyUtil::setButtonEnable(takeBack, !isTakenBack);
    }
};
PANEL(Panel_kuangchang_ld, .sample = sampleRecords);
