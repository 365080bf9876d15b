// What a strengthening page shows of a place, what may go into an attempt, and the attempt itself.
#include "app/panels/forge/strengthen_page.h"

#include <algorithm>

#include "app/manager/TipsManager.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/items/item_face.h"

namespace {

// Draws level, attributes, costs and chance of the selected place and sends attempts to raise it.
// setData takes costs and chance from the row of the present level and the gain from the row after
// it; no such row means the top. strengthen checks mayStrengthen, settles the aid and calls send.
// The result arrives as the event set_.answer, and refreshPanel selects the place again, which
// redraws it and takes out the placed material.
constexpr int kStars = 15;                         // the levels above show as 1S, 2S ...
constexpr int kFirstWithMaterial = 13, kLastWithMaterial = 15;         // levels that a material leads to

// The values go into the request as numbers, so their order is part of the message.
enum Aid { kNothing, kMaterial, kTalisman };       // "x" of the request

}  // namespace

Node StrengthenPage::init(const Value& args) {
    PlacePage::init(args);
    MyUtil::bindHelp(widget.get("btn_wenhao"), set_.help);
    widget.get("btn_add").onClick([this] { setAddMaterial(); });
    widget.get("Bbtn_shengjie").onClick([this] { strengthen(); });
    widget.get("lay_attempt").setVisible(set_.request != 0);
    widget.get("txt_closed").setVisible(set_.request == 0);
    on(set_.answer, [this](const Value& event) { refreshPanel(event); });
    return widget;
}

int StrengthenPage::checkItemIndex() const {
    // A place never raised counts as -1 and so comes before one at level 0. Among equals the first
    // in places() wins: levels 3, 0 and none give the third place.
    return *std::ranges::min_element(places(), {}, [this](int place) {
        Value level = levelAt(place);
        return level ? level.i() : -1;
    });
}

// What the page shows of a place ---------------------------------------------------------------------------------

std::string StrengthenPage::labelOf(int place) const {
    Value level = levelAt(place);
    if (!level) return "";
    // Level 15 shows as +15, level 16 as 1S.
    return level.i() > kStars ? formatText("%dS", {level.i() - kStars}) : "+" + level.str();
}

void StrengthenPage::setData() {
    Value row = rowAt(level());
    Value next = rowAt(level() + 1);
    // A row keeps the values of each place in a field of its own, such as Position3 for place 3.
    auto attributesIn = [this](const Value& ofLevel) {
        return Attributes{attributesOf(selected()), ofLevel["Position" + std::to_string(selected())]};
    };
    showStars();
    showStep(attributesIn(row), next ? std::optional(attributesIn(next)) : std::nullopt);
    showTalisman(next ? row : Value());

    picker_.parent().remove();                     // its material was meant for the level before
    widget.get("btn_add").setVisible(!material().empty());
    // Besides clearing the material, this writes the chance of the level now shown, so it is
    // needed even when none was placed.
    useAddMaterial("");
    if (next) showCosts(row);
    const std::string autoBuy = autoBuyWords(row["strengId"]);
    for (const char* label : {"txt_qhbuzu", "txt_xiaohaotishi"}) widget.get<Text>(label).set(autoBuy);
    Layout::arrange(widget.get("lay_rate"));
    Layout::arrange(widget.get("lay_cost"));
}

void StrengthenPage::showStars() const {
    const int lastRound = static_cast<int>(set_.stars.size()) - 1;
    for (int star = 0; const Node& node : widget.get("lay_star").children()) {
        // At level 17 stars 0 and 1 give 16 / 15 and 15 / 15, so they take the second picture,
        // while star 2 gives 14 / 15 and keeps the first. The clamp catches negative rounds at
        // level 0 and levels beyond the last picture.
        int round = std::clamp((level() - 1 - star) / kStars, 0, lastRound);
        node.as<Image>().load(set_.stars[static_cast<size_t>(round)]);
        node.setGray(star >= level());
        ++star;
    }
}

void StrengthenPage::showCosts(const Value& row) const {
    CostLine(widget.get("txt_cost")).show({.id = row["strengId"], .need = row["strengCount"], .byQuality = true, .bare = true});
}

void StrengthenPage::showTalisman(const Value& row) const {
    Node boxes = widget.get("panel_2item");
    Value talisman = row["strengBaoDiId"];
    if (talisman) {
        // The tick is cleared only when the box returns after a level without a talisman.
        // visible() must therefore be asked before setVisible below changes it.
        if (!boxes.visible() && !set_.keepsTalisman) boxes.get<CheckBox>("CheckBox_2").setSelected(false);
        std::string itemName = ItemConst::getItemRichName(talisman, net().mJob, true);
        boxes.get<UIRichText>("txt_xiaohaotishi01").setString(LangConst("strengthens_item", itemName, row["strengBaoDiCount"]));
    }
    boxes.setVisible(bool(talisman));
    widget.get("panel_1item").setVisible(!talisman);
}

// The material that makes an attempt certain ---------------------------------------------------------------------

std::string StrengthenPage::material() const {
    // The material goes by the level aimed at: from level 12 the target is 13 and the id I2601013,
    // while from level 15 the target is 16 and there is none.
    int target = level() + 1;
    bool exists = set_.takesMaterial && target >= kFirstWithMaterial && target <= kLastWithMaterial;
    return exists ? formatText("I26010%02d", {target}) : "";
}

void StrengthenPage::setAddMaterial() {
    picker_ = popUp(widget, "UI_zhuzao_material.csb");
    std::string id = material();
    showItemName(picker_.get("txt_item"), id);
    List buttons;
    if (net().getItemCountById({}, id) > 0) {
        // The picker is captured by value, as picker_ may hold another box by the time the tip's
        // button is pressed.
        buttons.push(TipsManager::tipButton("使用", [this, id, picker = picker_] {
            if (!picker) return;                   // the tip has outlived it
            picker.parent().remove();
            useAddMaterial(id);
        }));
    }
    auto showTip = [id, buttons] { TipsManager::show(id, {}, buttons); };
    MyUtil::setItemInfo(picker_.get("node_item"), {.id = id, .is_bind = 1, .clickCall = showTip}).setGray(buttons.size() == 0);
}

// "" takes it out.
void StrengthenPage::useAddMaterial(const std::string& id) {
    materialId_ = id;
    widget.get<Text>("txt_qhlv").set(id.empty() ? MyUtil::percentText(rowAt(level())["strengRate"]) : "100%");
    Node place = widget.get("btn_add").get("node_item");
    place.setVisible(!id.empty());
    if (id.empty()) return;
    MyUtil::setItemInfo(place, {.id = id, .is_bind = 1, .clickCall = [this, id] {
        TipsManager::show(id, {}, List{TipsManager::tipButton("取消", whileOpen([this] { useAddMaterial(""); }))});
    }});
}

// The attempt ----------------------------------------------------------------------------------------------------

// Whether the stones are there is for the server to say: it may buy what is missing.
void StrengthenPage::strengthen() {
    if (!mayStrengthen()) return;
    Value row = rowAt(level());
    Value talisman = row["strengBaoDiId"];
    // Both panels have a CheckBox_1, so the ticks must be read from the one that is on show.
    Node boxes = widget.get(talisman ? "panel_2item" : "panel_1item");

    Aid aid = kNothing;
    // A placed material goes before a ticked talisman, which is then neither counted nor
    // requested.
    if (!materialId_.empty()) aid = kMaterial;
    else if (talisman && boxes.get<CheckBox>("CheckBox_2").selected()) aid = kTalisman;

    // With 3 needed and 1 owned, 2 are missing: the player is offered these and no attempt is
    // sent. A surplus gives a negative number and passes.
    int missing = aid == kTalisman ? row["strengBaoDiCount"].i() - net().getItemCountById({}, talisman) : 0;
    if (missing > 0) return offerToBuy(talisman, missing);
    int buys = boxes.get<CheckBox>("CheckBox_1").selected() ? 1 : 0;
    send({{"index", set_.firstIndex + selected()}, {"type", set_.type}, {"x", static_cast<int>(aid)}, {"y", buys}, {"id", materialId_}});
}

void StrengthenPage::refreshPanel(const Value& event) {
    constexpr int kSuccessEffect = 470037, kFailureEffect = 470038;
    auto [index, succeeded] = outcomeOf(event["msg"]);
    MyUtil::showBinEffect(succeeded ? kSuccessEffect : kFailureEffect, widget.get("img_xuanzhong"), {.offset = set_.effectOffset, .loop = 1});
    // The player may have selected another place since asking, so the label follows the answer's
    // index, less the firstIndex that strengthen added.
    showLabel(index - set_.firstIndex);
    // This must precede clickItem, whose setData empties materialId_.
    if (!materialId_.empty()) LayerManager::cameUnderTheFinger();          // the next attempt is not certain
    clickItem(selected());
}
