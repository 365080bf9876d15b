// Washes beast equipment: the server rolls the attributes of a piece anew. The forging window has no tab for it.
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/ui/attributes/washed.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/window.h"

namespace {

using namespace ItemConst;

// Lists the worn beast pieces, then those in the bag, lets the player select one and asks the
// server to wash it. piece_ holds the selection: showEquip sets it, refreshItem exchanges it for
// the player's current record and draws name, attributes and cost, and wash sends its realId. The
// answer's list goes into that record, and refreshItem reads it from there.
bool isBeastEquipment(const Value& item) {
    Value row = GameConfigManager::getItemInfo(item["id"]);
    return isEquipment(item["id"]) && row["type"] == 0 && row["place"].i() >= HUNDUN && row["place"].i() <= TAOWU;
}

// The player's own record of it, wherever it lies by now.
Value findPiece(const Value& realId) {
    // Worn pieces are searched before the bag, so a piece that was put on or taken off after its
    // selection is still found.
    Value worn = net().getItemByRealId(equipIndex, realId.str());
    return worn ? worn : net().getItemByRealId(packgeIndex, realId.str());
}

}  // namespace

class Panel_casting_wash : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kBeastBosses = 6;
        widget = LayerManager::LoadWidget("UI_zhuzao_xs.csb");
        MyUtil::downAndLoadTexture(widget.get("imgbg"), "imgbg/bg_xilian.jpg", true);
        MyUtil::bindHelp(widget.get("btn_wenhao"), "xilian");
        widget.get<Text>("txt_tips").set(LangConst["pc_xiongshouxl4"]);
        widget.get("btn_xilian").onClick([this] { wash(); });
        widget.get("btn_boss").onClick([] { LayerManager::open("Panel_jzboss_base", {{"grade", kBeastBosses}}); });
        initPanel(initData());
        refreshItem();
        return widget;
    }

    Value subject() const override { return piece_["realId"]; }

private:
    static Value initData() {
        List pieces;
        // A place with nothing worn is skipped, so the list has no gaps and the bag's pieces
        // follow directly.
        for (int place = HUNDUN; place <= TAOWU; ++place)
            if (Value worn = net().getItemInfo(equipIndex, place)) pieces.push(worn);
        Value bagged = bagItems(isBeastEquipment);
        for (const Value& item : bagged.items()) pieces.push(item);
        return pieces;
    }

    void initPanel(const Value& pieces) {
        constexpr int kCells = 75;
        // The list is captured by value, as cells may be drawn after initPanel has returned. Cells
        // beyond the last piece stay empty, and showEquip ignores a click on them.
        auto drawPiece = [this, pieces](Com_item cell, const Value&, int index) {
            Value piece = pieces[index];
            cell.set({.itemInfo = piece, .minCount = 99, .clickCall = [this, piece, index] { showEquip(piece, index); }});
            cell.setEquiped(piece && piece["currentIndexX"] == equipIndex);
        };
        cells_ = Com_listTable(widget.get("list_bag"), kCells, {.itemModel = Com_item::create(), .spaceX = 8, .spaceY = 5}, drawPiece);
    }

    void showEquip(const Value& piece, int index) {
        if (!piece) return;
        piece_ = piece;
        cells_.markSelected(index);
        refreshItem();
    }

    void refreshItem() {
        // When the piece is neither worn nor in the bag any more, the record from before stays on
        // show.
        if (Value own = findPiece(piece_["realId"])) piece_ = own;
        widget.get("txt_choose").setVisible(!piece_);
        if (piece_) {
            showItemRecord(widget.get("node_item"), piece_);
            showItemName(widget.get("txt_name"), piece_["id"]);
        }
        // Entries count from 1, so the first line takes list[1]. A line whose entry has no id
        // hides.
        for (int i = 1; const Node& line : widget.get("lay_attrs").children()) showAttribute(line, piece_["list"][i++]);

        Value cost = piece_ ? GameConfigManager::getBeastLevelById(piece_["id"]) : Value();
        CostLine(widget.get("txt_cost")).show({.id = cost["consume"], .need = cost["count"], .bare = true});
    }

    static void showAttribute(Node line, const Value& entry) {
        WashedAttribute washed(entry);
        line.setVisible(washed.id);
        if (!washed.id) return;
        line.get<Text>("txt_attr").set(GameConfigManager::getMagicNameById(washed.id).str() + ":");
        line.get<Text>("txt_lv").set(LangConst("pc_xiongshouxl3", washed.level));
        line.get<Text>("txt_value").set(washed.value ? MyUtil::getMagicValueTxt(washed.id, washed.value) : "");
    }

    void wash() {
        if (!piece_) return net().showErrTxt("请先选择一件凶兽装备");
        // The piece is looked up by the realId that was sent, not by piece_, because the player
        // may select another one before the answer comes.
        auto storeAnswer = [](const Value& answer, const Value& sent) {
            if (Value piece = findPiece(sent["strValue"])) piece.set("list", answer["list"]);
        };
        ask(C_1279_IdMsg, {{"strValue", piece_["realId"]}}, {.store = storeAnswer, .draw = [this] { refreshItem(); }});
    }

    Com_listTable cells_;
    Value piece_;                                  // the selected one
};
PAGE(Panel_casting_wash);
