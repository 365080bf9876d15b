// The server's record of notable drops: who got what from which boss.
#include <cmath>

#include "app/AppUtil.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// Requests the records once on opening and builds the list when the reply arrives. Nothing
// refreshes it afterwards, so later drops appear only after the panel is opened again.
class Panel_fight_drop : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bossjz_drop.csb");
        net().sendPacketCallBack(C_1020_NULL, {}, whileOpen([this](const Value& reply, int) { showRecords(reply); }));
        return widget;
    }

private:
    static constexpr int kEmptyRows = 15, kPinned = 1;

    void showRecords(const Value& reply) const {
        Value records = reply["list"] ? reply["list"] : List{};
        // The negated type puts higher types first, and within a type the earlier time leads. Type
        // 1 at 500 comes before type 0 at 100, which comes before type 0 at 300.
        auto order = [](const Value& record) { return std::pair(-record["type"].i(), record["time"].num()); };
        records.sort([&](const Value& a, const Value& b) { return order(a) < order(b); });
        // Fifteen rows are requested only if the reply itself is empty; a reply that merely lacks
        // a list gives 0.
        ListOptions options{.repeatX = 1, .repeatY = reply ? 0 : kEmptyRows, .showItemBg = true};
        Com_listView(widget.get("list_drop"), records, options, showRecord);
    }

    static void showRecord(Node row, const Value& record) {
        Value item = record["itemId"];
        row.get("img_top").setVisible(record["type"] == kPinned);
        // Milliseconds become whole seconds, rounded down: 1999 gives 1.
        row.get<Text>("txt_time").set(AppUtil::formatSeconds2Date(std::floor(record["time"].num() / 1000)));
        row.get<UIRichText>("txt_drop")
            .setString(LangConst("rich_text_drop", MyUtil::shownName(record["name"]), getMapInfo(record["mapId"])["name"].str(),
                                 getMonster(record["monsterId"])["name"].str(), MyUtil::getItemQualityColor(item), item.str(),
                                 ItemConst::getItemName(item)));
    }
};
PANEL(Panel_fight_drop);
