/*
 * Runs the page of one tier, taking its attribute keys, request number and config rows from tier_.
 * Init loads the layout and wires the buttons; onOpen then subscribes to attribute and item
 * changes and draws the whole page once. After that handleAttrChange redraws what a change
 * touches: the whole page for a new level, the bar for experience, the price for gold while the
 * tier is inactive. The buttons that activate and raise send the same request, and the page
 * changes when the new attributes arrive.
 */
#include "app/panels/transformation/transformation_page.h"

#include "app/manager/config/globals.h"
#include "app/manager/config/levels.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

namespace {

constexpr int kStepsOfARank = 10, kFirstStepEffect = 470380;
constexpr int kCurrentBox = 1, kNextBox = 2;

// A line is {attribute, value}, {last}, or empty.
void showAttributeLine(Node cell, const Value& line) {
    constexpr Color kName{190, 143, 85}, kValue{230, 212, 189};
    const Value attribute = line["attribute"];
    const bool isBlue = attribute == "mingzhong_zl";
    // The closing {last} line and the padding have no attribute, so name and value become empty
    // text instead of being looked up.
    const std::string name = attribute ? GameConfigManager::getMagicCfg(attribute)["name"].str() + ":" : "";
    const std::string value = attribute ? MyUtil::getMagicValueTxt(attribute, line["value"], MyUtil::Percent::OneDecimal) : "";
    cell.get<Text>("txt_name").set(name).setColor(isBlue ? Const::COLOR_LIGHT_BLUE : kName);
    cell.get<Text>("txt_value").set(value).setColor(isBlue ? Const::COLOR_LIGHT_BLUE : kValue);
    cell.get<Text>("txt_last").set(line["last"].str());
}

}  // namespace

Node TransformationPage::init(const Value&) {
    widget = LayerManager::LoadWidget(formatText("uilayout/UI_%s.csb", {tier_.key}));
    MyUtil::downAndLoadTexture(widget.get("img_bg"), tier_.backdrop, true);
    showAffordable(widget.get("btn_active"), true);
    // Step 1 plays effect 470380 and step 10 effect 470389. The node is looked up with find
    // because a layout may have no steps; a tier without them has to override refreshStarShowInfo,
    // which takes img_type_bg for granted.
    if (const Node steps = widget.find("img_type_bg"))
        for (int step = 1; step <= kStepsOfARank; ++step)
            MyUtil::showBinEffect(kFirstStepEffect + step - 1, steps.get("img_" + std::to_string(step)));
    slots_.bind(widget);

    MyUtil::bindHelp(widget.get("btn_desc"), tier_.key);
    widget.get("btn_active").onClick([this] { ask(tier_.request, requestBody()); });
    widget.get("btn_up").onClick([this] { clickLevelUp(); });
    widget.find("btn_get_exp").onClick([this] { getExp(); });
    return widget;
}

void TransformationPage::onOpen(const Value&) {
    on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChange(event["msg"]); });
    on(EVENT_ITEM_CHANGE, [this] { handleItemChanged(); });
    handleActiveSys();
}

void TransformationPage::handleAttrChange(const Value& changes) {
    if (changes.has(tier_.levelKey)) {
        endAsking();                               // the new level is all the answer that is owed
        handleActiveSys();
    }
    if (changes.has(tier_.expKey)) handleExpChanged();
    // The price matters only until activation, so its tint follows the purse at level 0 alone.
    if (tier_.level() <= 0 && (changes.has(Const::attr_gold) || changes.has(Const::attr_bind_gold))) refreshCostValue();
}

// What it shows ------------------------------------------------------------------------------------------------------

void TransformationPage::handleActiveSys() {
    const Value row = tier_.row();
    const bool isActive = tier_.level() > 0;
    refreshListAttr(row, kCurrentBox);
    refreshListAttr(tier_.nextRow(), kNextBox);
    widget.get("lay_activation").setVisible(!isActive);
    for (const char* node : {"panel_left", "bar_exp"}) widget.get(node).setVisible(isActive);
    widget.get("btn_up").setVisible(!checkIsFullLevel());
    widget.get("img_level_full_1").setVisible(checkIsFullLevel());
    // Below level 1 the left panel and the bar are hidden, so only the price is left to write.
    if (!isActive) return refreshCostValue();
    widget.get<Text>("txt_left_name").set(row["name"]);
    slots_.initEquipIndex();
    refreshStarShowInfo(row);
    refreshLoadingBar();
}

void TransformationPage::refreshListAttr(const Value& row, int box) const {
    constexpr size_t kLeastLines = 3;
    const Node list = widget.get("list_attr_" + std::to_string(box)).setVisible(bool(row));
    widget.get(box == kCurrentBox ? "img_not_active" : "img_level_full").setVisible(!row);
    if (!row) return;
    Value lines = Value::list();
    // "magic" and "value" are parallel lists counted from 1: entry 2 of one belongs to entry 2 of
    // the other.
    for (size_t at = 1; at <= row["magic"].size(); ++at) lines.push({{"attribute", row["magic"][at]}, {"value", row["value"][at]}});
    // Padding goes in before the last line is pushed, so that the line about equipment stands
    // below it.
    fillUp(lines, kLeastLines);
    lines.push({{"last", formatText("最高可穿戴%d阶%s", {row["maxlv"].i(), tier_.gear.titleOf(row["place"].i())})}});
    Com_listView(list, lines, {.fadeIn = false}, showAttributeLine);
}

void TransformationPage::refreshCostValue() const {
    const Value price = GameConfigManager::getGlobalPars(Key(std::string_view(tier_.price)));
    widget.get<Text>("txt_price").set(formatText("%d钻石", {price.i()})).setColor(metTint(hasDiamonds(price)));
}

void TransformationPage::refreshStarShowInfo(const Value& row) {
    const Node steps = widget.get("img_type_bg");
    for (int step = 1; step <= kStepsOfARank; ++step) steps.get("img_" + std::to_string(step)).setVisible(step <= row["chong"].i());
}

void TransformationPage::showFigure(const Value& effect, const std::string& standIn) {
    // An empty effect keeps the figure that shows, and the same effect again doesn't restart the
    // model.
    if (!effect || effect == figure_) return;
    figure_ = effect;
    showModel(widget.get("node_effect"), effect, standIn);
}

void TransformationPage::refreshLoadingBar() const {
    // Experience can change while the tier has no row yet, and then there is no target to measure
    // it against.
    if (!tier_.row()) return;
    const Com_progressBar bar(widget.get("bar_exp"));
    if (hasExpToGain()) bar.setAmount(playerValue(tier_.expKey), tier_.row()["exp"]);
    else bar.setAmount(0, 0, "MAX/MAX");
    RedNodeManager::showRed(widget.get("btn_up"), hasExpToGain() && canRise());
}

// Decides only the dot on "btn_up"; clickLevelUp sends its request without consulting it.
bool TransformationPage::canRise() const { return reaches(tier_.expKey, tier_.row()["exp"]); }

// What it does -------------------------------------------------------------------------------------------------------

bool TransformationPage::checkIsActive() const {
    // Asking has a side effect: an inactive tier shows a message, such as "请先激活化身". Use
    // tier_.level() where silence is wanted.
    if (tier_.level() <= 0) net().showErrTxt(std::string("请先激活") + tier_.word);
    return tier_.level() > 0;
}

void TransformationPage::clickLevelUp() {
    if (checkIsActive()) ask(tier_.request, requestBody());
}
