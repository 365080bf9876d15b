// Takes items out of the XuMi bag, bound or unbound ones: {param = {strValue = the item, intValue bound, intValue2 unbound}}.
#include <algorithm>

#include "app/const/Const.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/boxes.h"
#include "app/myutil/colored.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/UIRichText.h"
#include "app/ui/widgets/count_picker.h"
#include "core/format.h"

// The tick box chooses which of the two stocks is meant. kind(), most() and the picker's limits
// all follow from it, so it must be set before the picker is made and the limits corrected
// whenever it changes.
class Panel_xumi_quchu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xumi_quchu.csb");
        check_auto_ = widget.get<CheckBox>("check_auto");
        MyUtil::bindText2CheckBox(check_auto_);
        check_auto_.onChange([this](bool) { correctCount(); });
        widget.get("btn_ok").onClick([this] { take(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        // Must come first: most() reads the two stocks from entry_.
        entry_ = args["param"];
        Value item = entry_["strValue"];
        int bound = entry_["intValue"].i(), unbound = entry_["intValue2"].i();
        bool preferred = GameConfigManager::getGameXuMuBagCfgById(item)["isBinding"] == 1;
        // Bound items are preselected if there are some and either the item's configuration
        // prefers them or there are no others. With 120 bound and 16 unbound the configuration
        // decides; with 120 and 0 the box is ticked; with 0 bound it is not.
        check_auto_.setSelected(bound > 0 && (preferred || unbound == 0));
        MyUtil::setItemInfo(widget.get("node_item"), {.id = item});
        auto color = [](int count) { return metColor(count > 0); };
        UIRichText::create({.width = 400, .fontSize = 18, .fontColor = "#E5E5E5", .spaceX = 3, .anchor = Vec2{0.5f, 0.5f}, .align = 1},
                           widget.get("node_count"))
            .setString(formatText("绑定:<font color='%s'>%d</font> 非绑定:<font color='%s'>%d</font>",
                                  {color(bound), bound, color(unbound), unbound}));
        count_ = CountPicker(widget.get("lay_count"), {.most = most(), .loose = true});
    }

private:
    // These numbers go to the server as "intValue2" and into the event as "is_bind", so Bound must
    // stay 0 and Unbound 1.
    enum Kind { Bound, Unbound };
    Kind kind() const { return check_auto_.selected() ? Bound : Unbound; }
    int most() const { return entry_[kind() == Bound ? Key("intValue") : Key("intValue2")].i(); }

    // Runs after the other stock was chosen. A count too high for it drops to 0 and is not cut to
    // the limit: 100 chosen from 120 bound becomes 0 when 16 unbound are left. A count of 0 goes
    // back to 1, or stays 0 if that stock is empty.
    void correctCount() {
        int count = count_.count();
        count_.setLimits(1, most());
        if (count > most()) count_.set(0);
        else if (count <= 0) count_.set(std::min(1, most()));
    }

    void take() {
        Value item = entry_["strValue"];
        int count = count_.count(), bind = kind();
        // Item, count and kind are copied into the callback, as close() below does not wait for
        // the answer and these locals are gone by then. The event is sent for result 0 alone.
        auto answered = [=](const Value&, int result) {
            if (result == 0)
                net().dispatchEvent(EVENT_XUMI_GETITEM, {{"msg", Record{{"item_id", item}, {"count", count}, {"is_bind", bind}}}});
        };
        // A count of 0 sends nothing, yet the panel closes in this case too.
        if (count <= 0) net().showErrTxt("不可取出数量为0的道具");
        else net().sendPacketCallBack(C_3098_Int2StrMsg, {{"strValue", item}, {"intValue", count}, {"intValue2", bind}}, answered);
        close();
    }

    Value entry_;
    CheckBox check_auto_;
    CountPicker count_;
};

static Value sample() { return {{"param", Record{{"strValue", "I2600003"}, {"intValue", 120}, {"intValue2", 16}}}}; }
PANEL(Panel_xumi_quchu, .layerLv = 3, .shade = 0, .sample = sample);
