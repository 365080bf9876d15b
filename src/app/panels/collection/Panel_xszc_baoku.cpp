// The storehouse of the treasures: one tap wears the best of them, another splits those that are no improvement.
#include <map>

#include "app/const/GlobalDef.h"
#include "app/manager/config/treasures.h"
#include "app/net/once.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// Gathers the treasures of one bag into a grid and offers two bulk actions that share one test,
// isBatterZhenBao: what passes it may be worn, what fails it is split. Both read the bag afresh
// through heldTreasures and so don't depend on what the grid shows. Wearing sends a request for
// each place and announces each success by an event, while splitting sends one request for all ids
// and draws the grid again on its answer.
Value rowOf(const Value& record) { return getGameZhenBao(record["id"].str()); }

// Records without a row in the treasure table are left out, so callers can read place, lv and
// decomposeEssence from rowOf without a check.
Value heldTreasures() {
    List held;
    for (const auto& [slot, record] : net().getBagItemInfo(ItemConst::xiShiZhenBaoIndex).fields())
        if (rowOf(record)) held.push(record);
    return held;
}

void showTreasure(Node cell, const Value& record) {
    // The id is tested first, so a cell without a treasure is never put to isBatterZhenBao.
    MyUtil::setItemInfo(cell, {.id = record["id"], .count = record["count"], .is_bind = record["isBinded"].i()})
        .setIsBetter(record["id"] && net().isBatterZhenBao(record["id"]));
}

// Each treasure counts as worn by its own answer, also when the window has closed.
void wear(const Value& row) {
    auto answered = [id = row["id"]](const Value&, int result) {
        if (result != 0) return;
        net().updateZhenBaoInfo(id);
        net().dispatchEvent(EVENT_XSZC_EQUIP_CHANGED);
    };
    sendUnlessDoubleTapped(C_3393_IntStrMsg, {{"strValue", row["id"]}, {"intValue", row["place"]}}, answered);
}

void wearBest() {
    std::map<int, Value> best;                     // by place
    for (const Value& record : heldTreasures().items()) {
        if (!net().isBatterZhenBao(record["id"])) continue;
        const Value row = rowOf(record);
        // A place seen for the first time gets an empty Value here, which the next line takes as
        // nothing kept yet. Only a higher level replaces the kept row: of levels 3, 5 and 5 for
        // one place the first 5 stays.
        Value& kept = best[row["place"].i()];
        if (!kept || row["lv"].num() > kept["lv"].num()) kept = row;
    }
    if (best.empty()) net().showErrTxt("没有可以穿戴的装备");
    for (const auto& [place, row] : best) wear(row);
}

}  // namespace

class Panel_xszc_baoku : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xszc_baoku.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/xszc_bg_2.png", true);
        widget.get("btn_wear").onClick(wearBest);
        widget.get("btn_split").onClick([this] { split(); });
        grid_ = Com_listView(widget.get("list_item"), List{}, {.fadeIn = false, .scrollbar = WINDOWS_APP}, showTreasure);
        return widget;
    }

    void onOpen(const Value&) override { showGrid(); }

private:
    void showGrid() const {
        constexpr int kColumns = 6, kLeastRows = 6;
        grid_.setData(inWholeRows(heldTreasures(), kColumns, kLeastRows));
    }

    void split() {
        List ids, results;
        for (const Value& record : heldTreasures().items()) {
            // Spares whatever wearBest would still consider, even if a stronger treasure for the
            // same place lies beside it.
            if (net().isBatterZhenBao(record["id"])) continue;
            ids.push({{"strValue", record["id"]}});
            // What the whole stack yields, as item id and amount: an essence of 20 and a count of
            // 3 give "I7702000,60". It is worked out now because the window of results is filled
            // from this list and not from the answer.
            const std::string essence = "I7702000," + numberText(rowOf(record)["decomposeEssence"].num() * record["count"].num());
            results.push({{"strValue", record["id"]}, {"intValue", record["count"]}, {"strValue2", essence}});
        }
        if (ids.empty()) return net().showErrTxt("没有可以分解的装备");
        auto levelOf = [](const Value& result) { return getGameZhenBao(result["strValue"])["lv"].num(); };
        results.sort([&](const Value& a, const Value& b) { return levelOf(a) > levelOf(b); });
        // Holds a copy of results, since the answer comes after split has returned and its local
        // lists are gone.
        auto tellGains = whileOpen([results] {
            LayerManager::open("Panel_yijianshiyong",
                               {{"list", results}, {"title", "一键分解"}, {"title1", "分解道具"}, {"title2", "分解结果"}});
        });
        ask(C_3392_KaPaiFenJieResp, {{"list", ids}}, {.store = tellGains, .draw = [this] { showGrid(); }});
    }

    Com_listView grid_;
};
PAGE(Panel_xszc_baoku);
