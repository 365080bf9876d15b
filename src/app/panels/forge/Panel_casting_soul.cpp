// Soul infusion: a second level of the twelve places of worn equipment, told as stage and star. It never fails.
#include "app/const/Const.h"
#include "app/manager/config/strengthen.h"
#include "app/myutil/colored.h"
#include "app/panels/forge/place_page.h"
#include "app/ui/items/item_face.h"

// Shows the infusion of the selected place now and one level on, with its price, and sends the
// request for the next level. Selecting a place runs setData(), which redraws the glow, both
// stages, the attributes and the costs. The answer comes as an event and goes through
// refreshPanel(); a change in the bag redraws the costs alone, since only the held counts depend
// on it.
class Panel_casting_soul : public PlacePage {
public:
    Panel_casting_soul()
        : PlacePage({
              .layout = "UI_zhuzao_zhuling.csb",
              .picture = "imgbg/bg_zhuling.jpg",
              .suit = {.title = "name", .attributes = "magic", .values = "value"},
          }) {}

    Node init(const Value& args) override {
        PlacePage::init(args);
        widget.get("btn_zhuling").onClick([this] { ask(C_1260_EquipZhulingReq, {{"currentIndexY", selected()}, {"type", 0}}); });
        on(EVENT_ZHULING_REQ, [this](const Value& event) { refreshPanel(event["msg"]["intValue"].i()); });
        on(EVENT_BAG_CHANGE, [this] { showCosts(); });
        return widget;
    }

private:
    Value levelAt(int place) const override { return net().zhulingList[place]["lv"]; }
    std::string labelOf(int place) const override { return stageOf(rowOf(place)); }
    Value suits() const override { return GameConfigManager::getZhulingSuit(); }
    // No place is sought out by its materials; the answer is 0 whatever the bag holds.
    int checkItemIndex() const override { return 0; }

    // The level is itself the index into the rows of the place: at level 5 an ahead of 1 reads row
    // 6. Past the last row the value is empty, which is how the callers notice the top.
    Value rowOf(int place, int ahead = 0) const { return GameConfigManager::getZhulingInfoByPart(place)[levelAt(place).i() + ahead]; }
    static std::string stageOf(const Value& row) { return row ? LangConst("pc_zhuling_2", row["rank"], row["star"]) : ""; }
    static Attributes attributesIn(const Value& row) { return {row["basicMagicPropertyId"], row["add"]}; }

    void setData() override {
        Value row = rowOf(selected());
        Value next = rowOf(selected(), 1);
        showGlow();
        widget.get<Text>("txt_selectLv").set(stageOf(row));
        widget.get("lay_dangqian").get<Text>("txt_stage").set(stageOf(row));
        widget.get("lay_next").get<Text>("txt_stage").set(stageOf(next));
        // At the top there is no next row, and nullopt says so, where an empty set of attributes
        // could pass for a real step.
        showStep(attributesIn(row), next ? std::optional(attributesIn(next)) : std::nullopt, {.colon = ":", .percent = MyUtil::Percent::Raw});
        showCosts();
    }

    void showGlow() const {
        constexpr int kGlow = 470054;
        // The slot that glowed before is not remembered, so the glow is taken off all of them
        // first.
        for (int place : places()) MyUtil::removeBinEffectFrom(slotOf(place));
        MyUtil::showBinEffect(kGlow, slotOf(selected()), {.offset = {2, -8}});
    }

    void showCosts() const {
        if (!rowOf(selected(), 1)) return;         // at the top they are hidden
        // The price of the next level stands in the row of the present one.
        Value row = rowOf(selected());
        Node costs = widget.get("lay_cost");
        // The first child takes entry 1 of cumId, the second entry 2, and so on. Children without
        // an entry are hidden but still counted, which keeps the pairs in step.
        for (int i = 1; const Node& cost : costs.children()) {
            Value id = row["cumId"][i];
            cost.setVisible(bool(id));
            if (id) showCost(cost, id, row["cumCount"][i].i());
            ++i;
        }
        // Only after the loop is it settled which costs are visible.
        Layout::arrange(costs);
    }

    static void showCost(Node cost, const Value& id, int need) {
        int held = net().getItemCountById({}, id);
        MyUtil::setItemInfo(cost.get("node_item"), {.id = id});
        showItemName(cost.get("txt_item"), id);
        cost.get<Text>("txt_count").set(formatText("%d/%d", {held, need})).setColor(metTint(held >= need));
    }

    void refreshPanel(int place) {
        constexpr int kInfused = 470041;
        // Played once for each answer, unlike the glow, which stays on the selected slot.
        MyUtil::showBinEffect(kInfused, widget.get("img_xuanzhong"), {.offset = {10, -30}, .loop = 1});
        // The answer names its own place, and the player may have selected another meanwhile. So
        // the label is renewed for the answered place, and the page is redrawn for the selected
        // one.
        showLabel(place);
        clickItem(selected());
    }
};
PAGE(Panel_casting_soul);
