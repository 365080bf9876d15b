// Insurance: charges for the places of equipment, bought with diamonds.
#include <map>

#include "app/const/GlobalDef.h"
#include "app/const/system_ids.h"
#include "app/manager/config/items.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

namespace {

// Sells charges for equipment places, one place at a time or a whole tab at once. A tab picks a
// Kind, showKind lists its places and asks for their charges, and takeCharges puts the answer into
// left_counts_, from which the cells are drawn. Selecting a row sets what buy sends and what
// showCost multiplies. After a single purchase the counts are raised here; after one for the whole
// tab they are asked for again.
struct Kind {
    const char* tab;
    int type;
    const char* system;
    Key placeNames;
};
// The order matters: tab n uses entry n - 1. The type is the key to the configuration and also
// what the requests send.
const Kind kKinds[]{{"tab_1", 0, SystemId::kBag, "equipTitle"}, {"tab_3", 12, SystemId::kAscension, "qianghuaFsTitle"}};

}  // namespace

class Panel_bag_toubao : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_toubao.csb");
        MyUtil::downAndLoadTexture(widget.get("img_fenjie_bg"), "imgbg/bg_tb_right.jpg", true);
        auto countChanged = [this](int count) { showCost(count); };
        count_ = CountPicker(widget.get("lay_count"),
                             {.most = max_count, .atLeast = "单次最少投保1次", .atMost = "单次最多投保%d次", .changed = countChanged});
        places_ = Com_listView(widget.get("list_item"), {}, {.hideTailItem = true, .scrollbar = WINDOWS_APP},
                               [this](Node cell, const Value& row) { showPlace(cell, row); });
        places_.addSelectListener([this](Node, const Value& row) { select(row); });
        widget.get("btn_toubao").onClick([this] { buy(); });
        widget.get("btn_toubao_all").onClick([this] { offerAll(); });
        on(S_2162_ToubaoListResp, ifGranted([this](const Value& body) { takeCharges(body["list"]); }));

        std::vector<Node> tabs;
        // A tab whose system is closed is hidden but stays in the vector, so the numbers still
        // match kKinds.
        for (const Kind& kind : kKinds) tabs.push_back(widget.get(kind.tab).setVisible(FunManager::isOpenById(kind.system)));
        // Made last, as its callback showKind works on places_.
        tabs_ = Com_tab(tabs, [this](int tab) { showKind(kKinds[tab - 1]); });
        return widget;
    }

private:
    static constexpr int max_count = 99, kEveryPlace = -1;

    static void queryCharges(int type) { net().sendPbMsg(C_2162_IntIdMsg, {{"intValue", type}}); }

    void showKind(const Kind& kind) {
        // Comparing addresses is enough, since each kind exists once in kKinds. Choosing the
        // current tab again keeps the selection and sends no query.
        if (kind_ == &kind) return;
        // Must be set before the list gets its data: drawing a cell calls nameOf, which reads
        // kind_.
        kind_ = &kind;
        places_.setData(GameConfigManager::getTouBaoAllCfgs()[kind.type]).setSelected(1);
        queryCharges(kind.type);
    }

    Value nameOf(const Value& row) const { return LangConst[kind_->placeNames][row["place"]]; }

    void showPlace(const Node& cell, const Value& row) {
        // A place not heard of yet gets an entry of 0 by this lookup and shows 0 until the answer
        // comes.
        int left = left_counts_[{row["type"].i(), row["place"].i()}];
        cell.get<Text>("txt_type").set(nameOf(row));
        MyUtil::checkTextColor(cell.get<Text>("txt_value").set(std::to_string(left)), left > 0);
    }

    void select(const Value& row) {
        if (row == cur_sele_data_) return;
        cur_sele_data_ = row;
        widget.get("lay_buy").get<Text>("txt_type").set(nameOf(row));
        // Follows the new selection, because showCost reads the price from it; a price of 20 and a
        // count of 3 show 60. Selecting the same row again leaves the count alone.
        count_.set(1);
    }

    void showCost(int count) const { widget.get<Text>("txt_diamond").set(numberText(count * cur_sele_data_["gold"].num())); }

    void takeCharges(const Value& entries) {
        // Counts are replaced, not added, and places the answer doesn't list keep theirs.
        for (const Value& entry : entries.items()) left_counts_[{entry["intValue"].i(), entry["intValue2"].i()}] = entry["intValue3"].i();
        places_.refresh();
    }

    void buy() {
        if (!cur_sele_data_) return;
        auto storeAnswer = [this](const Value&, const Value& sent) {
            // Adds what was sent rather than what is selected now, as the player may have changed
            // row or count before the answer.
            left_counts_[{sent["intValue"].i(), sent["intValue2"].i()}] += sent["intValue3"].i();
            places_.refresh();                 // also behind another tab: the page is kept
        };
        ask(C_2161_Int3IdMsg, {{"intValue", cur_sele_data_["type"]}, {"intValue2", cur_sele_data_["place"]}, {"intValue3", count_.count()}},
            {.store = storeAnswer});
    }

    void offerAll() {
        if (!cur_sele_data_) return;
        double cost = 0;
        // One charge for each row of the current tab, whatever the count picker says.
        for (const Value& row : places_.getData().items()) cost += row["gold"].num();
        // The type is fixed when the offer is made, so changing the tab under an open prompt
        // doesn't change what is bought for the price shown.
        auto buyAll = [this, type = kind_->type] {
            // One request covers the whole tab, so the new counts are fetched from the server
            // instead of being worked out here.
            ask(C_2161_Int3IdMsg, {{"intValue", type}, {"intValue2", kEveryPlace}, {"intValue3", 1}},
                {.store = whileOpen([type] { queryCharges(type); })});
        };
        std::string offer = formatText("是否花费<font color='#00FF00'>%d</font>钻石将当前页签所有装备投保一次", {cost});
        PromptManager::showPrompt(offer, whileOpen(buyAll));
    }

    const Kind* kind_ = nullptr;
    Value cur_sele_data_;                          // a row of GameTouBaoCfgs
    std::map<std::pair<int, int>, int> left_counts_;       // by kind and place
    Com_tab tabs_;
    Com_listView places_;
    CountPicker count_;
};
PAGE(Panel_bag_toubao);
