// A set of equipment is complete: its pieces and what it grants. {suit_cfg = the row of GameEquipSuit}. Any tap closes it.
#include <algorithm>

#include "app/colours.h"
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/ui/window.h"
#include "engine/view.h"

// Collects all lines first and lays them out at the end, as their common left edge depends on the
// widest one. Each closing, also the early one for a missing piece, announces EVENT_TZJH_CLOSE.
class Panel_tzjh : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_tzjh.csb");
        widget.get("touch_panel").setSize(View::visible()).onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        Value suit = args["suit_cfg"];
        std::vector<Line> lines;
        for (int piece = 1; const Value& id : suit["items"].items()) {
            Value worn = net().getItemByType(ItemConst::equipIndex, id);
            // A piece that is not worn means the set is not complete, so the window closes before
            // any line is shown.
            if (!worn) return close();
            Node icon = widget.get("item_" + std::to_string(piece++)).get("item_icon");
            MyUtil::setItemInfo(icon, {.id = id, .count = 1, .is_bind = worn["isBinded"].i()});
            lines.push_back({pieceText(id)});
        }
        // A written description takes the place of the attribute lines; the two are not mixed.
        if (suit["desc"]) {
            lines.push_back({"【套装效果】"});
            lines.push_back({suit["desc"].str()});
        } else {
            // magicId and magicPar run in parallel, and both count from 1.
            for (int i = 1; const Value& attribute : suit["magicId"].items())
                lines.push_back(attributeLine(attribute, suit["magicPar"][i++]));
        }
        showLines(lines);
    }

    void onClose(bool) override { net().dispatchEvent(EVENT_TZJH_CLOSE); }

private:
    struct Line {
        std::string text;
        Color color{0, 255, 0};
        bool rises = false;
    };

    static std::string pieceText(const Value& id) {
        Value row = GameConfigManager::getItemInfo(id);
        return "[" + row["leftbottom"].str() + "]" + Com_item::getItemName(id) + "(" + LangConst["equipTitle"][row["type2"]].str() + ")";
    }

    static Line attributeLine(const Value& attribute, const Value& value) {
        Value row = GameConfigManager::getMagicCfg(attribute);
        // An attribute without a colour of its own gets this default.
        Color color = row["sysColor"] ? game::getColor(static_cast<uint32_t>(row["sysColor"].i64())) : Color{255, 228, 178};
        return {row["name"].str() + ": " + MyUtil::getMagicValueTxt(attribute, value, MyUtil::Percent::Raw), color, true};
    }

    // As one block in the middle, whose lines begin at the same edge.
    void showLines(const std::vector<Line>& lines) const {
        constexpr int kRows = 5;
        constexpr float kRowHeight = 23, kMarkGap = 20;
        int count = static_cast<int>(lines.size());
        // The callback holds its own copy of the lines and so does not depend on the caller's
        // vector. List indexes count from 1, the vector from 0.
        Com_listView list(widget.get("listview"), count, [lines](Node row, const Value&, int index) {
            const Line& line = lines[static_cast<size_t>(index) - 1];
            row.get<Text>("txt").set(line.text).setColor(line.color);
            row.get("img_tisheng").setVisible(line.rises);
        });
        float widest = 0;
        // Two passes, since the widest text must be known before any is placed. In a row 300 wide
        // with a widest text of 200, all begin at x = 50; a text 120 wide has its mark at 50 + 120
        // + 20 = 190.
        for (const Node& row : list.getItems()) widest = std::max(widest, row.get<Text>("txt").textSize().w);
        for (const Node& row : list.getItems()) {
            Text text = row.get<Text>("txt");
            text.setX((row.width() - widest) / 2);
            row.get("img_tisheng").setX(text.x() + text.textSize().w + kMarkGap);
        }
        // Fewer than five rows are moved by half the height that is missing: 3 lines give 2 * 23 /
        // 2 = 23. Five or more stay in place.
        if (count < kRows) list.setY(list.y() - static_cast<float>(kRows - count) * kRowHeight / 2);
    }
};

static Value sample() {
    return {{"suit_cfg", Record{{"items", List{"E3002035", "E3003035"}},
                                {"magicId", List{"mixAttack_zl_a", "hp_zl_a"}},
                                {"magicPar", List{List{688, 1375}, List{52800}}}}}};
}
PANEL(Panel_tzjh, .layerLv = 3, .shade = 1, .sample = sample);
