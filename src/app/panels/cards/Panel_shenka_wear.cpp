// Picks the card for one place: {rank, pos, b_type = "wear" or "replace"}.
#include "app/panels/cards/cards.h"
#include "app/ui/window.h"

using namespace Cards;

// onOpen() collects the candidates once, a tap settles chosen_, and both buttons end in wear(),
// which sends the request. init() already needs the arguments, because "wear" renames one button
// and hides the other before the row of buttons is arranged.
class Panel_shenka_wear : public Panel {
public:
    Node init(const Value& args) override {
        tier_ = args["rank"].i();
        slot_ = args["pos"].i();
        widget = LayerManager::LoadWidget("UI_shenka_wear.csb");
        if (args["b_type"] == "wear") widget.get<Button>("btn_ok").setTitle("穿戴");
        widget.get("btn_off").setVisible(args["b_type"] != "wear");
        Layout::arrange(widget.get("lay_buttons"));
        return widget;
    }

    void onOpen(const Value&) override {
        // A card must match the tier and also the place that cardPlace() gives for this tier and
        // slot; the slot number itself is not compared.
        const Value candidates = records([this](const Value& card) {
            return card["rank"] == tier_ && card["place"] == cardPlace(tier_, slot_);
        });
        if (candidates.empty()) {
            MyUtil::showTxtTips("尚未获得神卡");
            return close();
        }
        // Lowest "lv" first. records() made this list for the caller, so sorting it disturbs
        // nobody else.
        candidates.sort([](const Value& a, const Value& b) { return cardOf(a)["lv"].i() < cardOf(b)["lv"].i(); });
        auto drawCard = [this](Node cell, const Value& record, int index) {
            // The item takes the tap, so it has to hand the selection on to the list, whose
            // listener sets chosen_.
            showRecord(cell.get("node_item"), record, [this, index] { list_.setSelected(index); });
            cell.get<Text>("txt_name").set(ItemConst::getItemName(record["id"])).setColor(gradeColor(cardOf(record)["lv"]));
        };
        list_ = Com_listView(widget.get("list_card"), candidates, {.repeatX = 2, .repeatY = 5}, drawCard);
        list_.addSelectListener([this](Node, const Value& record) { toggle(record); });
        widget.get("btn_ok").onClick([this] {
            if (chosen_) wear(chosen_["id"].str());
            else MyUtil::showTxtTips("尚未选择神卡");
        });
        widget.get("btn_off").onClick([this] { wear(""); });
    }

private:
    // Choosing the same record again clears the choice. Rows count from 1, so marking 0 leaves
    // none marked.
    void toggle(const Value& record) {
        chosen_ = chosen_ == record ? Value() : record;
        if (!chosen_) list_.markSelected(0);
    }

    void wear(const std::string& cardId) const {
        net().sendWearCard(cardId, tier_, slot_);
        close();
    }

    int tier_ = 1, slot_ = 1;
    Value chosen_;
    Com_listView list_;
};
PANEL(Panel_shenka_wear, .layerLv = 3, .shade = 1, .sample = [] { return Value{{"rank", 1}, {"pos", 1}, {"b_type", "replace"}}; },
      .sampleCommand = "gmcards");
