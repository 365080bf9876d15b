// A chest from which the player takes one of several rewards: {itemInfo = the chest}.
#include <algorithm>

#include "app/const/ItemConst.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/net/state/item_place.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/count_picker.h"
#include "app/util.h"

namespace {

// The texts of a chest's row are "count:item", one after the other. Those of tiers begin with "low-high:item".
struct Choice { std::string before, after; };
// Cuts at the first colon: "5:I4302006" gives "5" and "I4302006". Without a colon the whole text
// lands in before and after stays empty.
Choice split(const Value& text) {
    std::string all = text.str();
    size_t colon = all.find(':');
    return colon == std::string::npos ? Choice{all, ""} : Choice{all.substr(0, colon), all.substr(colon + 1)};
}

Value choice(const std::string& count, const std::string& id) { return {{"id", id}, {"count", numberOf(count, 1)}}; }

// Values are indexed from 1 here, so stopping short of the size leaves out the last text: four
// texts give three choices.
Value allButLast(const Value& texts) {
    List choices;
    for (int i = 1; i < static_cast<int>(texts.size()); ++i) choices.push(choice(split(texts[i]).before, split(texts[i]).after));
    return choices;
}

// The last group whose lowest tier the player has reached
Value ofTier(const Value& groups, int tier) {
    // Starting with the first group gives a player below all tiers something to choose from.
    Value chosen = groups[1];
    // A later match replaces an earlier one, so the groups must stand in rising order: with lowest
    // tiers of 1, 4 and 7, a player at tier 5 gets the second group.
    for (const Value& group : groups.items())
        if (numberOf(util::split(split(group[1]).before, "-")[0], 0) <= tier) chosen = group;
    return allButLast(chosen);
}

// Here each count stands in the text after that of its item.
Value shifted(const Value& texts) {
    List choices;
    // The texts "1:A", "5:B" and "9:" give 5 of A and 9 of B. The first number and whatever
    // follows the last colon go unused.
    for (int i = 2; i <= static_cast<int>(texts.size()); ++i) choices.push(choice(split(texts[i]).before, split(texts[i - 1]).after));
    return choices;
}

}  // namespace

// The kind in the chest's row decides how its texts become rewards, the list reports the selected
// one into chosen_, and take sends that choice together with the place of the chest.
class Panel_sele_item : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_sele_item.csb");
        widget.get("btn_ok").onClick([this] { take(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        if (!args) return close();
        chest_ = args["itemInfo"];
        // Has to be set before the list is built, because choices reads the kind and the groups
        // from it.
        row_ = GameConfigManager::getItemInfo(chest_["id"]);
        auto showReward = [](Com_item icon, const Value& reward) {
            auto showTip = [](const Value& id) { TipsManager::show(id, {}, {}, true); };
            icon.set({.itemId = reward["id"], .count = reward["count"], .clickCall = showTip});
        };
        Com_listView list(widget.get("list"), choices(),
                          {.itemModel = Com_item::create(), .spaceX = 14, .spaceY = 14, .hideTailItem = true}, showReward);
        list.addSelectListener([this](Node, const Value& reward, int index) {
            chosen_ = index;
            widget.get<Text>("txt_choice").set(ItemConst::getItemName(reward["id"]));          // pictures of a kind look alike
        });
        // A chest record without a count still allows one.
        count_ = CountPicker(widget.get("lay_count"), {.most = std::max(1, chest_["count"].i())});
    }

private:
    // One kind has its counts shifted by a text, and two have groups by tier, chosen by the
    // player's honour or ascension. Those two also lose the count controls, which is why this
    // changes the layout as well as returning the rewards. Any other kind uses its first group as
    // it is.
    Value choices() {
        Value kind = row_["useMPId"][1];
        Value groups = row_["useMPPar"];
        if (kind == "M_Optional4") return shifted(groups[1]);
        bool honour = kind == "M_FaShenOptional";
        bool ascension = kind == "M_FeiShengOptional";
        if (!honour && !ascension) return allButLast(groups[1]);
        hideCount();
        return ofTier(groups, honour ? GameConfigManager::getRongYuCfgByLevel(net().getPlayerValue(Const::attr_rongyu_lv))["jie"].i()
                                     : GameConfigManager::getFeiShengCfg(net().getPlayerValue(Const::attr_feisheng))["feishengLv"].i());
    }

    void hideCount() {
        Node controls = widget.get("lay_count"), ok = widget.get("btn_ok");
        controls.setVisible(false);
        // Moves the button halfway towards the place of the hidden controls: from 40, with the
        // controls at 120, it goes to 80.
        ok.setY((ok.y() + controls.y()) / 2);
    }

    void take() {
        // Indexes count from 1, so 0 means that nothing was selected; the window then stays open
        // for another try.
        if (chosen_ == 0) return net().showErrTxt("请选择物品");
        // The request counts choices from 0, unlike the list: the third reward is sent as "2".
        Record request = itemPlace(chest_, "strValue2", std::to_string(chosen_ - 1));
        // The message with a count is used only for more than one chest and where the row permits
        // it; otherwise the request carries no count.
        if (count_.count() > 1 && row_["useAll"]) {
            request.set("intValue3", count_.count());
            net().sendPbMsg(C_307_Int3Str2Msg, request);
        } else net().sendPbMsg(C_303_Int2Str2Msg, request);
        close();
    }

    Value chest_, row_;
    CountPicker count_;
    int chosen_ = 0;                               // counts from 1
};

static Value sample() { return {{"itemInfo", Record{{"id", "I4302006"}, {"count", 5}, {"currentIndexX", 1}}}}; }
PANEL(Panel_sele_item, .layerLv = 3, .shade = 0, .sample = sample);
