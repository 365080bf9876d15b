// Feeds experience items to a divine beast, and shows beforehand how far they carry it: {b_type}.
#include <algorithm>

#include "app/manager/config/companions.h"
#include "app/manager/config/levels.h"
#include "app/net/once.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// Ready-made texts for one attribute: its present value, and what the chosen food would add to it.
struct Gain { std::string value, added; };

// Three forms. A range "10,20" growing to "30,45" gives "10-20" and "20-25". An attribute flagged
// isPercent going from 0.05 to 0.08 gives "5.0%" and "3.0%". Other numbers give the value and the
// plain difference.
Gain gainOf(const Value& key, const Value& now, const Value& then) {
    if (!now.isNumber()) {
        const Value from = util::splitList(now, ",");
        const Value to = util::splitList(then, ",");
        return {from[1].str() + "-" + from[2].str(), numberText(to[1].num() - from[1].num()) + "-" + numberText(to[2].num() - from[2].num())};
    }
    const double added = then.num() - now.num();
    if (getMagicCfg(key)["isPercent"] == 1) return {formatText("%.1f%%", {now.num() * 100}), formatText("%.1f%%", {added * 100})};
    return {now.str(), numberText(added)};
}

}  // namespace

// Keeps a choice of food in foods_ and previews its effect without changing the beast's record.
// Each change of the choice goes through changeCostTypeNums() and redraws the preview; feed()
// sends the choice. When the beast has changed, updateUI() starts over from the new record, with a
// new choice.
class Panel_shenshou_up : public Panel {
public:
    Node init(const Value& args) override {
        type_ = args["b_type"] ? args["b_type"].i() : 1;
        widget = LayerManager::LoadWidget("uilayout/UI_shenshou_up.csb");
        widget.get("btn_up").onClick([this] { feed(); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_SHENSHOU_CHANGED, [this] { handleShenShouChanged(); });
        // The answer ends the wait of feeding_, as does the change of the beast, whichever comes.
        on(C_3388_ShenbingResp, [this] { feeding_.told(); });
        on(EVENT_BAG_CHANGE, [this] { showHeld(); });
        updateUI();
    }

private:
    struct Food {
        Value id;
        double add_exp = 0;
        int sele_num = 0;
        CountPicker picker = {};

        // Asks the bag each time, so limits follow items that were gained or spent while the panel
        // is open.
        int held() const { return net().getItemCountById({}, id); }
    };

    Value record() const { return net().tbShenShouList[type_]; }
    // An empty row for level + 1 is how this panel recognises the top level.
    Value rowAt(int level) const { return getGameShenShouCfgByTypeAndLv(type_, level); }

    // The order matters: a beast that can't be fed closes the panel first, initCostItems()
    // compares its choice with max_need_, and the preview adds up that choice.
    void updateUI() {
        if (record()["lv"].i() <= 0) return leave("暂未激活该神兽");
        if (!rowAt(record()["lv"].i() + 1)) return leave("已达到满级，不可使用经验丹");
        widget.get<Text>("txt_name").set(rowAt(1)["name"]);
        setMaxNeedExp();
        initCostItems();
        refreshLoadBar();
    }

    void leave(const char* why) const {
        net().showErrTxt(why);
        close();
    }

    // The new record is the answer, whether or not the request gets one of its own.
    void handleShenShouChanged() {
        endAsking();
        feeding_.told();
        updateUI();
        LayerManager::cameUnderTheFinger();        // items that the player had spared are chosen again
    }

    // Adds the needs of all levels from the present one to the last but one, less what is already
    // gathered. At level 3 with 40 gathered, needs of 100 and 200 and level 5 as the top, that is
    // -40 + 100 + 200 = 260.
    void setMaxNeedExp() {
        max_need_ = -record()["exp"].num();
        for (int level = record()["lv"].i(); rowAt(level + 1); ++level) max_need_ += rowAt(level)["needExp"].num();
    }

    // The choice -------------------------------------------------------------------------------------------------

    void initCostItems() {
        foods_.clear();
        // The constant holds entries separated by ";", and each entry has the item's id and then
        // its experience, separated by ",".
        for (const std::string& entry : util::split(getShenShouConst("jingyan").str(), ";")) {
            const size_t index = foods_.size();
            const Node place = widget.find("img_item_" + std::to_string(index + 1));
            // The layout sets the limit: entries without a slot of their own are left out.
            if (!place) break;
            const Value parts = util::splitList(entry, ",");
            // This reference is good for this round only, because the vector may move its elements
            // when it grows. The handlers below therefore keep the index.
            Food& food = foods_.emplace_back(Food{parts[1], parts[2].num()});
            // One of each kind held is chosen in advance, until the kinds before it already reach
            // the top level.
            food.sele_num = food.held() > 0 && getAddValue() < max_need_ ? 1 : 0;
            showItemName(place.get("txt_item"), food.id);
            // The picker reports a total, which is turned into a step: typing 7 with 4 chosen
            // gives +3.
            auto typed = [this, index](int count) { changeCostTypeNums(foods_[index], count - foods_[index].sele_num); };
            food.picker = CountPicker(place, {.least = 0, .start = food.sele_num, .loose = true, .changed = typed});
            place.get("btn_sub").onClick([this, index] { changeCostTypeNums(foods_[index], -1); });
            place.get("btn_add").onClick([this, index] { changeCostTypeNums(foods_[index], 1); });
        }
        showHeld();
    }

    // The items may leave the bag only after the beast has grown.
    void showHeld() {
        for (size_t index = 0; index < foods_.size(); ++index) {
            const Node place = widget.get("img_item_" + std::to_string(index + 1));
            MyUtil::setItemInfo(place.get("node_item"), {.id = foods_[index].id, .count = foods_[index].held()});
            foods_[index].picker.setLimits(0, foods_[index].held());
        }
    }

    // The test comes before the step, so the last one may go beyond the top level.
    void changeCostTypeNums(Food& food, int step) {
        // Also ends the round trip if setting the picker below reports its count back, as the
        // count then equals sele_num.
        if (step == 0) return;
        if (step > 0 && getAddValue() >= max_need_) net().showErrTxt("已可达到满级");
        else food.sele_num = std::clamp(food.sele_num + step, 0, food.held());
        // Brings the picker back into line when a typed number was refused or cut down.
        if (food.picker.count() != food.sele_num) food.picker.set(food.sele_num);
        refreshLoadBar();
    }

    double getAddValue() const {
        double sum = 0;
        for (const Food& food : foods_) sum += food.add_exp * food.sele_num;
        return sum;
    }

    void feed() {
        List list;
        for (const Food& food : foods_)
            if (food.sele_num > 0) list.push(Record{{"strValue", food.id}, {"intValue", food.sele_num}});
        // With nothing chosen no request is sent. The list is captured by reference, so pay() has
        // to call this before feed() returns.
        if (!list.empty()) feeding_.pay([&] { return ask(C_3388_ShenbingResp, {{"type", type_}, {"list", list}}); });
    }

    // The preview ------------------------------------------------------------------------------------------------

    void refreshLoadBar() const {
        const Value row = rowAt(record()["lv"].i());
        const double exp = record()["exp"].num();
        const double added = getAddValue();
        const double need = row["needExp"].num();
        // The gathered experience is included because getResultCfg() counts from the start of the
        // present level.
        const Value result = getResultCfg(exp + added);
        widget.get<Text>("txt_yulan").set(formatText("%d-%d级预览属性", {row["lv"], result["lv"]}));
        widget.get<UIRichText>("txt_percent")
            .setString(
                added > 0 ? formatText("%d<font color='#00FF00'>+%d</font>/%d", {exp, added, need}) : formatText("%d/%d", {exp, need}));
        Com_progressBar(widget.get("node_bar")).setAmount(exp, need);
        // May exceed the need when the food carries the beast over more than one level.
        Com_progressBar(widget.get("node_bar_add")).setAmount(exp + added, need);
        refreshAttr(row, result);
    }

    // Walks up while the total exceeds the summed needs. At level 3 with needs of 100 and 200, a
    // total of 140 passes the first 100, stays below 300 and gives the row of level 4. Without a
    // further row the walk ends, so any surplus still shows the top level.
    Value getResultCfg(double total) const {
        int level = record()["lv"].i();
        for (double sum = 0; rowAt(level + 1); ++level) {
            sum += rowAt(level)["needExp"].num();
            if (sum >= total) break;
        }
        return rowAt(level);
    }

    void refreshAttr(const Value& row, const Value& result) const {
        // The rows are captured by copy, so the cells don't depend on the caller's variables.
        // Position indexes both rows, which must list their attributes in the same order.
        Com_listView(widget.get("list_now"), row["magicIds"], {.fadeIn = false}, [=](Node cell, const Value& key, int position) {
            const Gain gain = gainOf(key, row["magicPars"][position], result["magicPars"][position]);
            cell.get<Text>("txt_attr").set(getMagicCfg(key)["name"].str() + ":");
            cell.get<Text>("txt_value").set(gain.value);
            cell.get<Text>("txt_add").set(gain.added);
        });
    }

    int type_ = 1;
    double max_need_ = 0;                          // experience up to the top level
    std::vector<Food> foods_;
    SlowPayment feeding_;
};
PANEL(Panel_shenshou_up, .layerLv = 3, .shade = 0);
