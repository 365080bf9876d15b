/*
 * Runs a page whose tier is described by a Shape: init builds the nodes, onOpen subscribes and
 * draws for the first time. A tap sends the request, and its answer only plays an effect. The new
 * state arrives as a change of the player's attributes, and handleAttrChanged decides from the
 * changed keys how much is drawn again: everything, the bar or the activation price.
 */
#include "app/ui/raising/tier_page.h"

#include "app/manager/EffectManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

std::vector<std::string> TierPage::namedSlots() {
    return {"img_item_ren", "img_item_jia", "img_item_tou", "img_item_lian", "img_item_jie",
            "img_item_wan", "img_item_xi",  "img_item_dai", "img_item_tui",  "img_item_xue"};
}

Node TierPage::init(const Value&) {
    constexpr int kShine = 470017;
    widget = LayerManager::LoadWidget(shape_.layout);
    MyUtil::downAndLoadTexture(widget.get("img_left_bg"), shape_.background, true);
    MyUtil::showBinEffect(kShine, widget.get("btn_active"));
    // Slots and titles are matched by position from 0, so the order of shape_.slots must be that
    // of the text list.
    for (int place = 0; const std::string& slot : shape_.slots) {
        const Value title = LangConst[shape_.slotTitles][place++];
        widget.get(slot).get<Text>("text").set(title);
        showPlaceDrawing(widget.get(slot), title);
    }

    // One request serves both buttons, as setNodeOpenState hides "btn_up" at level 0 and
    // "btn_active" above it.
    for (const char* button : {"btn_active", "btn_up"}) widget.get(button).onClick([this] { ask(shape_.request, {}); });
    widget.get("btn_charge").onClick([this] {
        if (hasExchangesLeft()) LayerManager::open(shape_.exchange);
        else MyUtil::showTxtTips("剩余兑换次数不足");
    });
    return widget;
}

void TierPage::onOpen(const Value&) {
    on(shape_.request, ifGranted([] { EffectManager::showEffect("xianbanUp"); }));
    on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChanged(event["msg"]); });
    showLevel();
}

int TierPage::level() const { return net().getPlayerValue(shape_.levelKey).i(); }

void TierPage::handleAttrChanged(const Value& changes) {
    using namespace Const;
    // The order counts: a message with both a new level and new experience redraws the whole page,
    // bar included, so the later cases can be skipped. Experience matters only above level 0,
    // where the bar stands, and money only at level 0, where it colours the price.
    if (changes.has(shape_.levelKey)) showLevel();
    else if (level() > 0 && changes.has(shape_.expKey)) setLevelUpBar();
    else if (level() == 0 && (changes.has(attr_money) || changes.has(attr_gold) || changes.has(attr_bind_gold))) showActivationCost();
}

// The level --------------------------------------------------------------------------------------------------------

void TierPage::showLevel() {
    // This has to come first: it shows the bar and "btn_up" at every level above 0, and
    // setLevelUpBar, called by the next step, hides them again where the top is reached.
    setNodeOpenState();
    setLevelShowInfo();
    setLevelAttr();
    updateWearEquips();
}

void TierPage::setNodeOpenState() const {
    const bool isActive = level() > 0;
    for (const char* node : {"txt_name", "node_effect", "btn_charge", "img_bar_bg", "btn_up"}) widget.get(node).setVisible(isActive);
    for (const std::string& node : shape_.whileActive) widget.get(node).setVisible(isActive);
    for (const char* node : {"btn_active", "img_not_active", "lay_invitation"}) widget.get(node).setVisible(!isActive);
}

void TierPage::setLevelShowInfo() {
    showRank(shape_.rowAt(level()));
    if (level() > 0) setLevelUpBar();
    else showActivationCost();
}

void TierPage::showLevelEffect(const Value& effect, const std::string& standIn, Vec2 offset, float scale) {
    // Other redraws of the same level's look would load the model anew, so an unchanged effect is
    // skipped. An empty one leaves the present model standing.
    if (!effect || effect == effect_id_) return;
    effect_id_ = effect;
    showModel(widget.get("node_effect"), effect, standIn, {.offset = offset, .scale = scale});
}

void TierPage::showActivationCost() const {
    const Value cost = activationCost();
    const Text price = widget.get<Text>("txt_active_cost");
    // The number comes with its currency, and a cost of 0 hides both the price and the label
    // beside it.
    price.set(cost.str() + (shape_.costsMoney ? "元宝" : "钻石")).setVisible(cost.num() > 0);
    price.setColor(metTint(shape_.costsMoney ? hasMoney(cost) : hasDiamonds(cost)));
    widget.get("Text_1").setVisible(cost.num() > 0);
}

void TierPage::setLevelUpBar() const {
    // The top is the level after which no row exists. There "btn_up" always goes, but the bar
    // gives way to the picture for the full level only if the shape hides it; otherwise it stays,
    // measured against the need of the present row.
    const bool hasNext = bool(shape_.rowAt(level() + 1));
    const bool showsBar = hasNext || !shape_.hidesBarAtTop;
    const Value need = needOf(shape_.rowAt(level()));
    widget.get("img_bar_bg").setVisible(showsBar);
    widget.get("img_level_full_1").setVisible(!showsBar);
    widget.get("btn_up").setVisible(hasNext);
    Com_progressBar(widget.get("node_bar")).setAmount(playerValue(shape_.expKey), need);
    // A shape without canRise leaves the dot untouched.
    if (shape_.canRise) RedNodeManager::showRed(widget.get("btn_up"), level() > 0 && shape_.canRise());
}

// Attributes and gear ------------------------------------------------------------------------------------------------

void TierPage::setLevelAttr() const {
    const Value next = shape_.rowAt(level() + 1);
    setAttrList(widget.get("bg_now").get("list_attr"), shape_.rowAt(level()));
    setAttrList(widget.get("bg_next").get("list_attr"), next);
    widget.get("img_level_full").setVisible(!next);
}

void TierPage::setAttrList(Node list, const Value& row) const {
    constexpr size_t kLinesAboveGrade = 3;
    // The row after the top level is empty and so has no "magicId"; its list is hidden rather than
    // left with the lines of the level before.
    list.setVisible(bool(row["magicId"]));
    if (!row["magicId"]) return;
    List lines;
    // "magicId" and "magicPar" run in parallel, and the second is read by a position that counts
    // from 1.
    for (int position = 1; const Value& attribute : row["magicId"].items()) {
        lines.push(Record{{"name", GameConfigManager::getMagicCfg(attribute)["name"].str() + ":"},
                          {"value", MyUtil::getMagicValueTxt(attribute, row["magicPar"][position++], MyUtil::Percent::OneDecimal)}});
    }
    // With two attributes and padding, one blank line follows and the grade stands fourth. Without
    // padding the grade comes third, and a grade of 0 gets no line.
    if (shape_.padsLines) fillUp(lines, kLinesAboveGrade);
    const int grade = row[shape_.gradeColumn].i();
    if (shape_.padsLines || grade > 0) lines.push(Record{{"grade", formatText(shape_.gradeLine, {grade})}});

    // A line holds either a name with its value or a grade, so each cell writes all three texts.
    Com_listView(list, lines, {.fadeIn = false}, [](Node cell, const Value& line) {
        cell.get<Text>("txt_name").set(line["name"]);
        cell.get<Text>("txt_value").set(line["value"]);
        cell.get<Text>("txt_grade").set(line["grade"]);
    });
}

void TierPage::updateWearEquips() const {
    // Gear is asked for by the same position from 0 that chose the titles in init.
    for (int place = 0; const std::string& slot : shape_.slots) shape_.gear.show(widget.get(slot), place++);
}
