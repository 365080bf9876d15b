// The ways of growing stronger that the player's level has reached, by category.
#include <map>

#include "app/manager/config/welfare.h"
#include "app/ui/widgets/stronger_way.h"
#include "app/ui/window.h"

class Panel_stronger : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_woyaobianqiang.csb");
        // Starts empty; selecting a category is what fills it.
        Com_listView ways(widget.get("list_sub"), List{},
                          [this](Node cell, const Value& row) { showStrongerWay(cell, row, [this] { close(); }); });
        Com_listView types(widget.get("list_type"), categories(),
                           [](Node cell, const Value& rows) { cell.get<Text>("title").set(rows[1]["type"]); });
        types.addSelectListener([ways](Node, const Value& rows) { ways.setData(rows).jumpToTop(); });
        // Needs the listener above to be in place already. At a level that no row reaches there is
        // no category, and nothing is selected.
        if (types.getItemNums() > 0) types.setSelected(1);
        return widget;
    }

private:
    static Value categories() {                    // each a list of rows
        // A type gets its entry with its first fitting row, so no list is empty and reading row 1
        // of a category is sound.
        std::map<std::string, List> byType;
        for (const Value& row : GameConfigManager::gameStronger.rows().items())
            if (row["level"].i() <= net().mLevel) byType[row["type"].str()].push(row);
        List all;
        for (const auto& [type, rows] : byType) {
            rows.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
            all.push(rows);
        }
        // Categories are ordered by the id of their first row. The rows must therefore be sorted
        // by index before this, as that decides which one is first.
        all.sort([](const Value& a, const Value& b) { return a[1]["id"].num() < b[1]["id"].num(); });
        return all;
    }
};
PANEL(Panel_stronger);
