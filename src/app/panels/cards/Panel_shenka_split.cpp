// Splits all copies of up to fifteen cards into card-spirit value.
#include <algorithm>

#include "app/manager/config/items.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/cards/card_grid.h"
#include "app/ui/window.h"

using namespace Cards;

// Gathers card records in chosen_, by tap or through putIn, and sends their ids to the server to
// be split. After each change showChosen sorts the list and redraws the desk, the grid's marks and
// the expected gain from it. Records are told apart by card id alone, so a second record of the
// same card counts as chosen already.
class Panel_shenka_split : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenka_fenjie.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/shenka_bg1.jpg", true);
        auto toggleRecord = [this](const Value& record) { toggle(record); };
        grid_.init(widget, {.isChosen = [this](const Value& record) { return isChosen(record); }, .tapped = toggleRecord});
        limit_ = dropDown(widget.get("img_limit"), {.choices = gradeLimits(), .chosen = kLowestLimit});
        desk_ = Com_listView(widget.get("list_chosen"), 0, {.fadeIn = false}, [this](Node cell, const Value&, int index) {
            // The desk keeps fifteen cells and counts them from 1. With three cards chosen, cell 3
            // reads chosen_[2] and cell 4 gets an empty record.
            const Value record = index <= std::ssize(chosen_) ? chosen_[static_cast<size_t>(index) - 1] : Value();
            showRecord(cell, record, [this, record] { toggle(record); });
        });
        desk_.setNoMove(true);
        widget.get("btn_put").onClick([this] { putIn(); });
        widget.get("btn_split").onClick([this] { split(); });
        bindHelp(widget.get("btn_help"), LangConst["tips_hunka2"]);
        followSpirit(widget.get("txt_exp"));
        showChosen();
        return widget;
    }

private:
    static constexpr size_t kMost = 15;

    static auto sameCardAs(const Value& record) {
        return [id = record["id"]](const Value& other) { return other["id"] == id; };
    }
    bool isChosen(const Value& record) const { return std::ranges::any_of(chosen_, sameCardAs(record)); }

    void add(const Value& record) {
        // A full desk or a card already on it leaves the list as it is, without a message.
        if (chosen_.size() < kMost && !isChosen(record)) chosen_.push_back(record);
    }

    void toggle(const Value& record) {
        // erase_if returns how many it removed; 0 means that the card was not chosen, so it is
        // added.
        if (!std::erase_if(chosen_, sameCardAs(record))) add(record);
        showChosen();
    }

    void putIn() {
        // Adds to what is already chosen, in the order of the records, until the desk is full.
        for (const Value& record : records([this](const Value& card) { return card["lv"].i() <= limit_.chosen().i(); }).items())
            add(record);
        showChosen();
    }

    // The server splits every copy of a card, also those of another record.
    double gain() const {
        double sum = 0;
        // This relies on each id being in chosen_ once. A card held as 3 and 1 copies at a value
        // of 10 gives 4 * 10 = 40; with both records in the list it would give 80.
        for (const Value& record : chosen_) sum += cardOf(record)["decomposeExp"].num() * copiesOf(record["id"]);
        return sum;
    }

    void showChosen() {
        // Sorts by quality, lowest first; cards of equal quality stay in the order in which they
        // were chosen.
        std::ranges::stable_sort(chosen_, {}, [](const Value& record) {
            return GameConfigManager::getItemInfo(record["id"])["quality"].i();
        });
        desk_.setData(kMost);
        grid_.refresh();
        widget.get<Text>("txt_gain").set(gain());
    }

    void split() {
        if (chosen_.empty()) return net().showErrTxt("未选择分解神卡");
        List ids;
        for (const Value& record : chosen_) ids.push({{"strValue", record["id"]}});
        // The gain is worked out before the request goes, because it depends on the copies held,
        // and those are gone once the server has split them.
        ask(C_2153_KaPaiFenJieResp, {{"list", ids}}, [this, gained = gain()] {
            PromptManager::showPrompt(formatText("分解获得%d卡灵值", {gained}), {}, {}, {{"buttonNum", 1}});
            chosen_.clear();
            showChosen();
        });
    }

    std::vector<Value> chosen_;
    CardGrid grid_;
    Com_listView desk_;
    DropDown limit_;
};
PANEL(Panel_shenka_split);
