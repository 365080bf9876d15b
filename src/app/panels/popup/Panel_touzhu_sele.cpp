// Stakes tickets on a guild of the league: {cost_info = {ticket, "lowest-highest"}, zhanqu_id, jieduan, family_id}.
#include <algorithm>

#include "app/manager/LayerManager.h"
#include "app/myutil/items.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/format.h"

class Panel_touzhu_sele : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_touzhu_sele.csb");
        widget.get("btn_add").onClick([this] { count_ >= most_ ? refuse("本轮最高投注%d张", most_) : show(count_ + kStep); });
        widget.get("btn_sub").onClick([this] { count_ <= least_ ? refuse("本轮最低投注%d张", least_) : show(count_ - kStep); });
        widget.get("btn_max").onClick([this] { show(most_); });
        widget.get("btn_sure").onClick([this] { bet(); });
        widget.get("btn_quxiao").onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        args_ = args;
        Value ticket = args["cost_info"][1];
        auto range = util::split(args["cost_info"][2].str(), "-");
        least_ = range.empty() ? 0 : static_cast<int>(numberOf(range[0], 0));
        most_ = range.size() < 2 ? 99 : static_cast<int>(numberOf(range[1], 99));
        held_ = net().getItemCountById({}, ticket);
        MyUtil::setItemInfo(widget.get("node_item"), {.id = ticket, .is_bind = true});
        widget.get<Text>("txt_name").set(ItemConst::getItemName(ticket)).setColor(MyUtil::getItemQualityColor4b(ticket));
        widget.get<Text>("txt_have").set(Value(held_));
        on(S_2257_NULL, [this](const Value& event) {
            if (event["result"] != 0) return;
            net().showErrTxt("投注成功");
            close();
        });
        show(least_);
    }

private:
    static constexpr int kStep = 2, kPrice = 200;  // diamonds for each ticket that is missing

    static void refuse(const char* why, int limit) { net().showErrTxt(formatText(why, {limit})); }

    void show(int count) {
        count_ = std::clamp(count, least_, std::max(least_, most_));
        widget.get<Text>("txt_num").set(Value(count_));
        widget.get<Text>("txt_cost").set(Value(std::max(0, count_ - held_) * kPrice));
    }

    void bet() {
        net().sendPbMsg(C_2257_Int3StrMsg, {{"intValue", args_["zhanqu_id"]}, {"intValue2", args_["jieduan"]}, {"intValue3", count_}, {"strValue", args_["family_id"]}});
    }

    Value args_;
    int least_ = 0, most_ = 0, held_ = 0, count_ = 0;
};

static Value sample() { return {{"cost_info", List{"I2204001", "6-50"}}, {"zhanqu_id", 1}, {"jieduan", 1}, {"family_id", "f1"}}; }
PANEL(Panel_touzhu_sele, .layerLv = 3, .shade = 0, .sample = sample);
