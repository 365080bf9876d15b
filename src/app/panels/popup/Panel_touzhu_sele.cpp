// Stakes tickets on a guild of the league: {cost_info = {ticket, "lowest-highest"}, zhanqu_id, jieduan, family_id}.
#include <algorithm>

#include "app/manager/layers/LayerManager.h"
#include "app/myutil/items.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/count_picker.h"
#include "app/util.h"

// onOpen() sets the limits from the arguments and the picker keeps the count; bet() reads both
// only when the player confirms, which is why args_ and count_ are members.
class Panel_touzhu_sele : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_touzhu_sele.csb");
        widget.get("btn_sure").onClick([this] { bet(); });
        widget.get("btn_quxiao").onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        args_ = args;
        // Lists count from 1 here: the ticket is entry 1, the range entry 2.
        Value ticket = args["cost_info"][1];
        // "6-50" gives 6 and 50, "6" alone gives 6 and 99, and no parts at all give 0 and 99.
        auto range = util::split(args["cost_info"][2].str(), "-");
        int least = range.empty() ? 0 : static_cast<int>(numberOf(range[0], 0));
        int most = range.size() < 2 ? 99 : static_cast<int>(numberOf(range[1], 99));
        int held = net().getItemCountById({}, ticket);
        MyUtil::setItemInfo(widget.get("node_item"), {.id = ticket, .is_bind = true});
        widget.get<Text>("txt_name").set(ItemConst::getItemName(ticket)).setColor(MyUtil::getItemQualityColor4b(ticket));
        widget.get<Text>("txt_have").set(Value(held));
        // Tickets in the bag are used first and just the missing ones are priced. With 4 held, a
        // stake of 10 shows (10 - 4) * 200 = 1200; with 12 held it shows 0. The number held is the
        // one read at opening.
        auto showCost = [this, held](int count) { widget.get<Text>("txt_cost").set(Value(std::max(0, count - held) * kPrice)); };
        // The upper limit is never below the lower one: a range of "50-6" becomes 50 to 50.
        count_ = CountPicker(
            widget.get("lay_count"),
            {.least = least,
             .most = std::max(least, most),
             .step = kStep,
             .atLeast = "本轮最低投注%d张",
             .atMost = "本轮最高投注%d张",
             .typing = false,
             .changed = showCost});
    }

private:
    static constexpr int kStep = 2, kPrice = 200;  // diamonds for each ticket that is missing

    void bet() {
        const Record stake{
            {"intValue", args_["zhanqu_id"]},
            {"intValue2", args_["jieduan"]},
            {"intValue3", count_.count()},
            {"strValue", args_["family_id"]},
        };
        // The panel closes from the callback and not on the press, so it stays open while the
        // request is under way.
        ask(C_2257_Int3StrMsg, stake, [this] {
            net().showErrTxt("投注成功");
            close();
        });
    }

    Value args_;
    CountPicker count_;
};

static Value sample() { return {{"cost_info", List{"I2204001", "6-50"}}, {"zhanqu_id", 1}, {"jieduan", 1}, {"family_id", "f1"}}; }
PANEL(Panel_touzhu_sele, .layerLv = 3, .shade = 0, .sample = sample);
