// What the other players have got: the home page with the day's total and two feeds, and the log of recycling.
#include "app/AppUtil.h"
#include "app/const/ItemConst.h"
#include "app/control/MapControl.h"
#include "app/editions.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/panels/red_packet/recycle_price.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// {text, time} of the entries whose row is known.
Value logLines(const Value& entries) {
    List lines;
    for (const Value& entry : entries.items()) {
        const Value row = getRecycleModelById(entry["id"]);
        if (!row) continue;
        // The price is worked out from the gold of the entry, not from that of the row, so a line
        // tells what was paid in that case.
        const RecyclePrice price(row, entry["gold"]);
        const std::string who = MyUtil::shownName(entry["name"]);
        // A row with a set name stands for a whole set and is called by it; any other is called by
        // the name of its single piece.
        const std::string text = row["suitName"]
                                     ? LangConst("hongbao_desc3", who, row["suitName"], price.amount, price.word)
                                     : LangConst("hongbao_desc2", who, ItemConst::getItemName(row["equipId"]), price.amount, price.word);
        lines.push(Record{{"text", text}, {"time", entry["time"]}});
    }
    return lines;
}

// A record is left out if its monster or its item is unknown, since the sentence needs both names.
// The map is not a condition. These lines carry no time, which the home page does not show.
Value dropLines(const Value& records) {
    List lines;
    for (const Value& record : records.items()) {
        const Value monster = getMonster(record["monsterId"]);
        const Value item = getItemInfo(record["itemId"]);
        if (!monster || !item) continue;
        const std::string map = MapControl::getMapNameNoPre(getMapInfo(record["mapId"])["name"].str());
        lines.push(Record{{"text", LangConst("hongbao_desc1", MyUtil::shownName(record["name"]), map, monster["name"], item["name"][1])}});
    }
    return lines;
}

void showLine(Node cell, const Value& line) { cell.get<UIRichText>("txt_line").setString(line["text"]); }

}  // namespace

class Panel_hongbaofuli_shouye : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(game::isTW() ? "uilayout/UI_redpacket_shouye_tw.csb" : "uilayout/UI_redpacket_shouye.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"),
                                   game::isEqualPid("pqd") ? "imgbg/redPacket_bg1_pqd.jpg" : "imgbg/redPacket_bg2.jpg", true);
        // The page is returned before the answer comes, and the total and both feeds are filled in
        // later. The callback uses widget, hence whileOpen().
        net().sendPacketCallBack(C_2024_NULL, {}, whileOpen([this](const Value& body, int result) {
            // After a failed or empty answer the page stays as the layout has it.
            if (result != 0 || !body) return;
            showTotal(body["intValue"].i());
            Com_listView(widget.get("left_list"), dropLines(body["records"]), showLine);
            Com_listView(widget.get("right_list"), logLines(body["logs"]), showLine);
        }));
        return widget;
    }

private:
    // The box of the units always says 0, and the first one takes all that is above the millions.
    void showTotal(int total) const {
        // The digits are peeled off from the right, starting with the tens in box 2. A total of
        // 12345678 becomes 1234567; boxes 2 to 6 get 7, 6, 5, 4 and 3, and box 7 gets the
        // remaining 12. A negative total counts as 0, so that no minus sign lands in a box.
        constexpr int kBoxes = 7;
        int rest = std::max(0, total) / 10;
        // The last box takes the rest undivided, so a large total loses no leading digits.
        for (int box = 2; box <= kBoxes; ++box, rest /= 10)
            widget.get<Text>("txt_num" + std::to_string(box)).set(std::to_string(box == kBoxes ? rest : rest % 10));
    }
};
PAGE(Panel_hongbaofuli_shouye);

// Uses the same lines as the right feed of the home page, and adds the time that logLines() has
// kept for each.
class Panel_hongbaofuli_log : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_redpacket_log.csb");
        net().sendPacketCallBack(C_2021_NULL, {}, whileOpen([this](const Value& body, int) {
            const Value lines = logLines(body["list"]);
            Com_listView(widget.get("list_item"), lines, [](Node cell, const Value& line) {
                showLine(cell, line);
                // The entries carry milliseconds, while the formatter takes seconds: 5000 becomes
                // 5.
                cell.get<Text>("txt_time").set(AppUtil::formatSeconds2Date(line["time"].num() / 1000));
            });
        }));
        return widget;
    }
};
PAGE(Panel_hongbaofuli_log);
