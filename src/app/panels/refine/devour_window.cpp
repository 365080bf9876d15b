/*
 * Feeds bag pieces to a chosen equipment slot and previews what their experience would bring. A
 * derived window supplies its layout and flags in shape_ and answers hooks such as progressOf,
 * rowAt and devours, so the arithmetic here knows no particular equipment. Choosing a slot sets
 * chosen_ and, unless the slots share pieces, reads the bag into pieces_; clicks and grade buttons
 * then fill picks_. Nothing watches these three, so code that changes them must call refreshScore
 * to bring the bars and attributes up to date. refine sends the picks, and its answer is stored
 * before the page is drawn again.
 */
#include "app/panels/refine/devour_window.h"

#include <algorithm>

#include "app/manager/EffectManager.h"
#include "app/manager/config/items.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/art/place_drawing.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

static Value rowOf(const Value& item) { return GameConfigManager::getItemInfo(item["id"]); }
// Such pieces are marked in the grid and left out by handleTextSelect, but a click on the cell can
// still pick them.
static bool beatsWorn(const Value& item) { return net().isBatterthanWear(item, true); }

Node DevourWindow::init(const Value&) {
    widget = LayerManager::LoadWidget(shape_.layout);
    cells_ = Com_listView(widget.get("list_bag"), 0, {.itemModel = Com_item::create()}, [this](Com_item cell, const Value&, int index) {
        showCell(cell, pieces_[index]);
    });
    for (int slot = 0; slot < shape_.slots; ++slot) slotIcon(slot).onClick([this, slot] { handleSelectPlace(slot); });
    widget.get("btn_up").onClick([this] { refine(); });
    on(EVENT_BAG_CHANGE, [this] { dropGonePieces(); });
    initPlaceLevel();
    // With shared pieces handleSelectPlace does not read the bag, so it is read here; otherwise
    // the next line does it for the chosen slot.
    if (shape_.slotsSharePieces) refreshItemBag();
    handleSelectPlace(chosen_);
    refreshRedNode();
    return widget;
}

// The slots ------------------------------------------------------------------------------------------------------

void DevourWindow::initPlaceLevel() {
    for (int slot = 0; slot < shape_.slots; ++slot) updatePlaceLevel(slotIcon(slot), slot);
}

// Draws a slot's icon as well as the large one, which have the same child nodes. Level 0 shows no
// number.
void DevourWindow::updatePlaceLevel(Node icon, int slot) const {
    int level = progressOf(slot).level;
    icon.get<Text>("text").set(LangConst[shape_.slotNames][slot]);
    showPlaceDrawing(icon, LangConst[shape_.slotNames][slot]);
    icon.get<Text>("txt_lv").set(formatText("+%d", {level})).setVisible(level > 0);
}

void DevourWindow::handleSelectPlace(int slot) {
    // Picks are dropped just when the slot really changes. Choosing the same slot again, as init
    // and refine do to redraw, keeps them.
    bool isAnother = std::exchange(chosen_, slot) != slot;
    if (!shape_.slotsSharePieces) {
        if (isAnother) picks_.clear();
        refreshItemBag();
    }
    for (int other = 0; other < shape_.slots; ++other) slotIcon(other).get("img_light").setVisible(other == slot);
    Node largeIcon = widget.get(shape_.largeNode);
    updatePlaceLevel(largeIcon, slot);
    showChosen(slot, largeIcon);
    refreshScore();
}

// A mark needs something left of the day's count, and is judged by the experience in the whole
// bag, not by the picks.
void DevourWindow::refreshRedNode() {
    for (int slot = 0; slot < shape_.slots; ++slot) {
        Progress now = progressOf(slot);
        Value row = stepFrom(now.level, [&](double level) { return rowAt(slot, static_cast<int>(level)); });
        RedNodeManager::showRed(slotIcon(slot), countLeft() > 0 && RedNodeManager::canRefineSlot(row, now.exp, bagExperience(slot)));
    }
}

// Builds one block per tier from the current levels of the slots. The caller's gives writes what a
// tier grants, which is where the windows differ.
std::string DevourWindow::suitText(const Value& tiers, int namesPerLine,
                                   const std::function<std::string(const SetText&, const Value&)>& gives) const {
    SetText set{.perLine = namesPerLine};
    for (int slot = 0; slot < shape_.slots; ++slot) set.add(LangConst[shape_.slotNames][slot], progressOf(slot).level);
    return set.text(tiers, [&](const Value& tier) {
        return set.block(formatText("所有装备部位精炼+%d:", {tier["lv"]}), tier["lv"].i(), gives(set, tier));
    });
}

// The pieces -----------------------------------------------------------------------------------------------------

void DevourWindow::refreshItemBag() {
    pieces_ = bagItems([this](const Value& item) { return rowOf(item)[shape_.experience] && devours(chosen_, rowOf(item)); }).copy();
    // Low level comes first, then low quality, so handleTextSelect, which walks the list in order,
    // spends the cheapest pieces first.
    auto rank = [](const Value& item) { return std::pair(rowOf(item)["level"].i(), rowOf(item)["quality"].i()); };
    pieces_.sort([&](const Value& a, const Value& b) { return rank(a) < rank(b); });
    cells_.setData(cellsInWholeRows(pieces_.size(), shape_.columns, shape_.leastRows));
}

// Bag changes that take none of the listed pieces are ignored. Lost picks must go before the
// redraw, or their experience would still be counted.
void DevourWindow::dropGonePieces() {
    if (!anyHasLeftBag(pieces_)) return;
    picks_.removeIf(&hasLeftBag);
    refreshItemBag();
    refreshScore();
    refreshRedNode();
}

void DevourWindow::showCell(const Com_item& cell, const Value& item) {
    cell.set({.itemInfo = item, .clickCall = [this, cell, item] { handleItemClicked(cell, item); }});
    cell.setIsBetter(item && beatsWorn(item));
    showPicked(cell, item && picks_.has(item));
}

void DevourWindow::handleItemClicked(const Com_item& cell, const Value& item) {
    if (!item) return;
    // A picked piece can be taken back at any time. The test for enough experience, which also
    // shows a message, runs just when one is to be added.
    if (picks_.has(item) || !checkIsEnoughScore()) showPicked(cell, picks_.toggle(item));
    refreshScore();
}

// Adds pieces up to the given level to the picks already made, and leaves out those better than
// the worn ones. Both limits are checked before each piece, and the first one met ends the walk.
void DevourWindow::handleTextSelect(int grade) {
    bool found = false;
    bool stopped = false;                          // and the player was told why
    for (const Value& item : pieces_.items()) {
        if (rowOf(item)["level"].i() > grade || beatsWorn(item)) continue;
        found = true;
        stopped = checkIsDailyLimit() || checkIsEnoughScore();
        if (stopped) break;
        picks_.add(item);
    }
    if (!found && shape_.noneToPick) net().showErrTxt(shape_.noneToPick);
    else if (!stopped) checkIsEnoughScore();
    cells_.refresh();
    refreshScore();
}

// With 5 left, the fifth piece is admitted because 4 are picked, and the sixth is refused.
bool DevourWindow::checkIsDailyLimit() const {
    if (picks_.size() < countLeft()) return false;
    net().showErrTxt("今日吞噬数量已达上限");
    return true;
}

// The last piece that is admitted may carry the sum beyond the need.
bool DevourWindow::checkIsEnoughScore() const {
    // With 100 needed and 90 picked, a piece worth 30 is still admitted; at 120 the next is
    // refused.
    bool atTop = progressOf(chosen_).level >= topLevel(chosen_);
    if (!atTop && pickedScore() < maxNeedScore()) return false;
    net().showErrTxt(atTop ? "当前已经精炼至满级" : "当前已经足够精炼至满级");
    return true;
}

double DevourWindow::pickedScore() const {
    double sum = 0;
    for (const Value& item : picks_.items().items()) sum += rowOf(item)[shape_.experience].num();
    return sum;
}

// Sums the needs of the levels up to the top, less the experience already held. At level 3 with 20
// held, a top of 5 and needs of 100 and 150, the result is 230.
double DevourWindow::maxNeedScore() const {
    Progress now = progressOf(chosen_);
    double need = -now.exp;
    for (int level = now.level; level < topLevel(chosen_); ++level) need += rowAt(chosen_, level)["cumCount"].num();
    return need;
}

// The preview ----------------------------------------------------------------------------------------------------

// The row of the level that the picked pieces would lead to.
Value DevourWindow::getResultCfg() const {
    Progress now = progressOf(chosen_);
    double left = now.exp + pickedScore();
    // With 20 held, 100 picked and needs of 100 and 150 from level 3, 20 is left after the first
    // and the second is not met, so the row of level 4 is returned. An exact fit returns the row
    // just filled, not the one after.
    for (int level = now.level; level < topLevel(chosen_); ++level) {
        Value row = rowAt(chosen_, level);
        left -= row["cumCount"].num();
        if (left <= 0) return row;
    }
    return rowAt(chosen_, topLevel(chosen_));
}

void DevourWindow::refreshScore() {
    // The preview is at least one level ahead, even with nothing picked. If the table has no row
    // there, next is empty: refreshAttr shows img_full, and the bar is hidden where hidesFullBar
    // asks for it.
    int nextLevel = std::max(progressOf(chosen_).level + 1, getResultCfg()["lv"].i());
    Value next = rowAt(chosen_, nextLevel);
    widget.get("img_bar_bg").setVisible(next || !shape_.hidesFullBar);
    refreshLoadBar(chosenRow());
    refreshAttr(chosenRow(), next);
}

// One bar shows the experience held and the other adds the picks to it, both against the need of
// the current level. With 20 held, 80 picked and 100 needed, the text reads 20+80/100.
void DevourWindow::refreshLoadBar(const Value& row) {
    double exp = progressOf(chosen_).exp;
    double added = pickedScore();
    Value need = row["cumCount"].num();
    Com_progressBar(widget.get("node_bar")).setAmount(exp, need);
    Com_progressBar(widget.get("node_bar_add")).setAmount(exp + added, need);
    widget.get<UIRichText>("txt_percent")
        .setString(
            picks_.empty() ? formatText("%d/%d", {exp, need}) : formatText("%d<font color='#00FF00'>+%d</font>/%d", {exp, added, need}));
}

// An empty row hides its title and its list, which is how the next column vanishes at the top
// level.
void DevourWindow::refreshAttr(const Value& row, const Value& next) {
    auto show = [this](const char* title, const char* list, const Value& of, const char* color) {
        MyUtil::AttrStyle style{.value_color = color, .colon = ":", .percent = MyUtil::Percent::OneDecimal};
        widget.get<Text>(title).set(of["lv"].str() + "级").setVisible(bool(of));
        widget.get<UIRichText>(list).setString(MyUtil::getMagicAttrLines(of["basicMagicPropertyId"], of["add"], style)).setVisible(bool(of));
    };
    show("txt_lv_now", "list_now", row, MyUtil::kValueColor);
    show("txt_lv_next", "list_next", next, kMetColor);
    widget.get("img_full").setVisible(!next);
}

// Refining -------------------------------------------------------------------------------------------------------

bool DevourWindow::canBreakThrough() const { return breaksThrough() && progressOf(chosen_).exp >= chosenRow()["cumCount"].num(); }

void DevourWindow::refine() {
    if (picks_.empty() && !canBreakThrough()) return net().showErrTxt("请选择材料进行精炼");
    // The slot comes from the request that was sent, since another may have been chosen by the
    // time of the answer. The levels are compared before store, which overwrites the old one.
    auto storeAnswer = [this](const Value& answer, const Value& sent) {
        if (answer.empty()) return;
        int slot = sent["index"].i();
        if (answer["intValue"].i() > progressOf(slot).level) EffectManager::showEffect("xianbanUp");
        store(slot, {answer["intValue"].i(), answer["intValue2"].num()});
    };
    auto drawAnswer = [this](const Value& answer) {
        if (answer.empty()) return;
        // The new progress is already stored here, so this asks whether the next press of the
        // button would be a break-through.
        if (canBreakThrough()) LayerManager::cameUnderTheFinger();     // which costs something else
        // handleSelectPlace gets the same slot and would keep the picks, so the devoured pieces
        // are cleared here before the grid and the sums are drawn.
        picks_.clear();
        initPlaceLevel();
        if (shape_.slotsSharePieces) refreshItemBag();
        handleSelectPlace(chosen_);
        onRefined();
        refreshRedNode();
    };
    ask(shape_.request, {{"index", chosen_}, {"list", picks_.entries()}}, {.store = storeAnswer, .draw = drawAnswer});
}
