// Turns beast-soul pieces whose attempts are all spent into money.
#include "app/panels/refine/beast_soul.h"
#include "app/ui/answers.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/items/recycled.h"
#include "app/ui/widgets/Com_top_money.h"
#include "app/ui/widgets/empty_list.h"
#include "app/ui/window.h"

using namespace BeastSoul;

namespace {

// Ties a checkbox node to a range of levels, with both ends included: "btn_11-14" holds 11 and 14
// but not 10 or 15.
struct Band {
    const char* node;
    int first, last;                               // levels

    bool holds(const Value& item) const { return levelOf(item) >= first && levelOf(item) <= last; }
};
// The ranges do not overlap, so a piece belongs to one band at most. A piece outside levels 1 to
// 18 has no checkbox and can be picked just by its cell.
constexpr Band kBands[]{{"btn_01-10", 1, 10}, {"btn_11-14", 11, 14}, {"btn_15-16", 15, 16}, {"btn_17", 17, 17}, {"btn_18", 18, 18}};

// attemptsLeft stops at zero, so a piece whose hunShouCount is 8 or more counts as spent. The row
// must also carry fenJiePar.
bool isRecyclable(const Value& item) { return isPiece(item) && rowOf(item)["fenJiePar"] && attemptsLeft(item) == 0; }

}  // namespace

class Panel_hunshou_fenjie : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hunshou_fenjie.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/hunshou_bg2.jpg", true);
        // The grid is filled up to whole rows, so an index may lie past the last piece. showCell
        // and pick therefore test the item before using it.
        cells_ = Com_listView(widget.get("list_bag"), 0, {.itemModel = Com_item::create()}, [this](Com_item cell, const Value&, int index) {
            showCell(cell, pieces_[index]);
        });
        for (const Band& band : kBands) widget.get<CheckBox>(band.node).onChange([this, band](bool ticked) { setBand(band, ticked); });
        widget.get("btn_huishou").onClick([this] { recycle(); });
        on(S_1234_RecycleResp, ifGranted([this](const Value& body) { showRecycled(body); }));
        readBag();
        return widget;
    }

    // Inside a host window the money bar goes onto the host's widget; without one it goes onto
    // this page.
    void onOpen(const Value&) override { Com_top_money::createTo(host.empty() ? widget : LayerManager::getPanelByName(host)->widget); }

private:
    void readBag() {
        pieces_ = bagItems(isRecyclable).copy();
        updateUI();
    }

    void updateUI() {
        cells_.setData(cellsFor(pieces_));
        sayIfEmpty(cells_, pieces_.empty());
        widget.get<Text>("txt_money").set(MyUtil::formatNum(picks_.yield(ItemPicks::kMoney)));
    }

    void showCell(const Com_item& cell, const Value& item) {
        cell.set({.itemInfo = item, .clickCall = [this, item] { pick(item); }});
        cell.setIsBetter(item && net().isBatterthanWear(item));
        showPicked(cell, item && picks_.has(item));
    }

    void pick(const Value& item) {
        if (!item) return;
        if (!ItemConst::isEquipment(item["id"])) return net().showErrTxt("此物品不可以回收");
        if (net().isBatterthanWear(item)) return net().showErrTxt("装备属性高于身上装备，不可以回收");
        picks_.toggle(item);
        updateUI();
    }

    // Ticking passes over pieces better than the worn one without a message, where pick would show
    // one. Unticking drops each piece of the band, also one picked by hand.
    void setBand(const Band& band, bool ticked) {
        for (const Value& item : pieces_.items()) {
            if (!band.holds(item)) continue;
            if (!ticked) picks_.remove(item);
            else if (!net().isBatterthanWear(item)) picks_.add(item);
        }
        updateUI();
    }

    // The picks stay as they are until the answer comes, because showRecycled still needs them to
    // show the gains.
    void recycle() {
        const Value entries = picks_.entries();
        if (entries.empty()) return net().showErrTxt("未选中任何装备");
        ask(C_1234_Recycle, {{"list", entries}});
    }

    // Also after the bag's automatic recycling.
    void showRecycled(const Value& answer) {
        // This needs the old pieces, picks and cells, so it must run before the bag is read again.
        // The delay keeps the spent pieces in the grid while the burst plays.
        showRecycleGains(answer, pieces_, picks_, cells_);
        widget.after(kRecycleBurstSeconds, [this, freed = answer["list"]] {
            // Picks are matched by bag slot, the answer's intValue against currentIndexY, rather
            // than cleared. An automatic recycling may free other slots, and picks outside them
            // must survive.
            for (const Value& slot : freed.items())
                picks_.removeIf([&](const Value& item) { return item["currentIndexY"].i() == slot["intValue"].i(); });
            readBag();
        });
    }

    Value pieces_;                                 // copies: they stay in the grid for a moment after they have left the bag
    ItemPicks picks_;
    Com_listView cells_;
};
PANEL(Panel_hunshou_fenjie);
