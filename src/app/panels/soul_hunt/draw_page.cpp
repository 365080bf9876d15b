/*
 * Runs the page on which souls are drawn into a grid of twenty cells and then devoured or picked
 * up. The server owns the state: its answers fill grid_ and tiers_, and the show functions redraw
 * cells and tiers from these. A draw goes from the touch or the automatic hunt through
 * try2SendChouJiang() to takeDraw(), which stores the soul, lets its icon fly and plans the next
 * automatic step. Taps that send requests pass through betweenDraws(), which holds them back until
 * a running draw is answered. Editions and subclasses supply requests, texts, prices and looks.
 */
#include "app/panels/soul_hunt/draw_page.h"

#include <cmath>
#include <ranges>
#include <set>
#include <utility>

#include "app/UserConfig.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/soul_hunt/soul_view.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/actions.h"

namespace {

// Positions run from 0 to 19, as the server counts them; the list widget shows them in rows of ten
// and counts its items from 1.
constexpr int kGridCells = 20;

bool isInGrid(int position) { return position >= 0 && position < kGridCells; }
// The node's middle, by way of world coordinates, in the coordinates of another node, so that
// points from different parents can be compared.
Vec2 centreOf(Node node, Node space) { return space.toLocal(node.toWorld({node.width() / 2, node.height() / 2})); }
double distance(Vec2 a, Vec2 b) { return std::hypot(a.x - b.x, a.y - b.y); }

}  // namespace

Node SoulDrawPage::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    for (int tier = 1; tier <= SoulEdition::kTiers; ++tier) {
        tierNode(tier).get("btn_tier").onTouch([this, tier](const Touch& touch) { touchTier(tier, touch); });
        // Nothing is known of the tiers yet, so this draws them unlit and with the edition's first
        // price text.
        showTier(tier);
    }
    Com_listView(widget.get("list_grid"), kGridCells, {.repeatX = kGridCells / 2}, [this](Node cell, const Value&, int index) {
        // The list's index starts at 1 and a position at 0, hence the subtraction. Cells start
        // untouchable; showCell() opens them to taps once they hold something.
        showArtOr(cell.get("img_slot"), "itemcommon.png", "item").onClick([this, index] { tapCell(index - 1); }).setTouchable(false);
    });
    bindDevourQuality();
    MyUtil::bindHelp(widget.get("btn_wenhao"), edition_.texts.drawHelp);
    return widget;
}

void SoulDrawPage::onOpen(const Value&) {
    on(edition_.requests.open, ifGranted([this](const Value& state) { takeState(state); }));
    on(edition_.requests.lightTier, ifGranted([this] {
        // Without a list of tiers there is nothing to mark, and writing one entry would make
        // tiers_ look known. onTierLit() runs before showTier() because a subclass may change the
        // price in it.
        if (tiers_.empty()) return;
        tiers_[kPaidTier].isLit = true;
        onTierLit();
        showTier(kPaidTier);
    }));
    // The price follows the number of lightings made, and its tint follows the gold held.
    on(EVENT_ATTRIBUTE_CHANGE, ifChanged({edition_.attrTimesLit, Const::attr_gold, Const::attr_bind_gold}, [this] { showLightingPrice(); }));
    widget.get("btn_light").onClick([this] { betweenDraws([this] { tapLighting(); }); });
    widget.get("btn_tunshi").onClick([this] { betweenDraws([this] { sendAllTunShi(); }); });
    widget.get("btn_get").onClick([this] { betweenDraws([this] { sendAllGet(); }); });
    // Needs no betweenDraws(): when a request is under way, startAutoLH() itself waits and tries
    // again.
    widget.get("btn_auto").onClick([this] { startAutoLH(); });
    showLightingPrice();
    // Last, since it may send the request whose answer the handlers above must catch.
    refreshActiveState();
}

void SoulDrawPage::onClose(bool) {
    // The choice of quality is only set when picked, so it is saved here, together with the end of
    // the hunt.
    stopAuto();
    UserConfig::save();
}

// What the server tells ---------------------------------------------------------------------------------------------

void SoulDrawPage::requestState() const { net().sendPbMsg(edition_.requests.open); }

// Replaces the whole state. The grid is emptied first and all cells are redrawn, so those that
// have become empty are cleared too. The count is taken as it is, while takeDraw() adds to it.
void SoulDrawPage::takeState(const Value& state) {
    grid_.clear();
    for (const Value& entry : state["itemList"].items()) put(entry["intValue"].i(), entry["strValue"].str());
    for (int position = 0; position < kGridCells; ++position) showCell(position);
    takeTiers(state["typeList"]);
    drawCount_ = state["count"].num();
    showCount();
}

void SoulDrawPage::put(int position, const std::string& itemId) {
    // Each stored soul gets a new serial, even the same item in the same cell. tapCell() relies on
    // this to notice that a cell's content has changed behind an open tip.
    if (isInGrid(position) && !itemId.empty()) grid_[position] = {itemId, ++lastSerial_};
}

// Fills every tier in one go, so a non-empty tiers_ means that all of them are known. Other
// methods test just that before they use an entry.
void SoulDrawPage::takeTiers(const Value& typeList) {
    for (int tier = 1; tier <= SoulEdition::kTiers; ++tier) {
        tiers_[tier] = {.isLit = typeList[tier]["intValue"] == 1, .price = typeList[tier]["strValue"].num()};
        showTier(tier);
    }
}

void SoulDrawPage::showTier(int tier) const {
    constexpr int kLitEffect = 470368;
    const bool isKnown = tiers_.contains(tier);
    const Tier state = isKnown ? tiers_.at(tier) : Tier{};
    Image button = tierNode(tier).get<Image>("btn_tier");
    // Pictures are counted from 0 and tiers from 1: tier 4 takes picture 3.
    button.load(std::string(edition_.pictures.tiers[static_cast<size_t>(tier) - 1]) + (state.isLit ? "_n.png" : "_g.png"));
    if (state.isLit) MyUtil::showBinEffect(kLitEffect, button, {.offset = {2, -6}, .zOrder = 0, .blend = true});
    else MyUtil::removeBinEffectFrom(button);
    tierNode(tier).get("img_lit").setVisible(state.isLit);
    // The words are a function, so that their colour can follow the currency. It holds copies of
    // this tier's state; a new state needs another showTier().
    followWords(tierNode(tier).get("txt_price"), [=, this] {
        return isKnown ? priceText(state.price, metColor(edition_.currency() >= state.price)) : std::string(edition_.texts.firstPrice);
    });
}

Node SoulDrawPage::cellAt(int position) const {
    // Position 0 is list item 1, and position 19 is item 20.
    return Com_listView(widget.get("list_grid").id()).getItemAtIndex(position + 1).get("img_slot");
}

// Draws one cell from grid_, so grid_ must be changed before the call. An empty cell takes no taps
// and loses its selection mark.
void SoulDrawPage::showCell(int position) const {
    const bool isFilled = grid_.contains(position);
    Node cell = cellAt(position).setTouchable(isFilled);
    Node place = cell.get("node_item").setVisible(isFilled);
    if (isFilled) showItem(place, grid_.at(position).itemId);
    else cell.get("img_se").setVisible(false);
}

void SoulDrawPage::showCount() const { widget.get<Text>("txt_count").set(numberText(drawCount_)); }

void SoulDrawPage::bindDevourQuality() {
    std::vector<DropDown::Choice> choices;
    for (int quality : {1, 3, 4, 5, 6, 7})
        choices.push_back({quality, LangConst["quality_word"][quality].str() + "及以下", Const::color_quality_4b[quality]});
    const char* setting = edition_.settings.devourQuality;
    // Captures the setting's key and not the page. Only the value is set here; onClose() saves it.
    auto keepChoice = [setting](const Value& quality) { UserConfig::setConf(setting, quality); };
    dropDown(widget.get("img_quality"), {.choices = choices, .chosen = UserConfig::getConf(setting), .picked = keepChoice});
}

// Drawing -----------------------------------------------------------------------------------------------------------

void SoulDrawPage::touchTier(int tier, const Touch& touch) {
    // Pressing shows the tier's description. A phase other than Began or Moved closes it, so a
    // cancelled touch leaves no tip behind.
    if (touch.phase == Touch::Began)
        LayerManager::open("Panel_touch_tips", {{"desc", LangConst[std::string_view(edition_.texts.tierDescriptions)][tier]}});
    else if (touch.phase != Touch::Moved) LayerManager::close("Panel_touch_tips");
    // Only a touch that ends properly draws; a cancelled one does not.
    if (touch.phase == Touch::Ended) try2SendChouJiang(tier);
}

void SoulDrawPage::try2SendChouJiang(int tier) {
    // Besides sparing a useless request, this keeps tiers_[tier] below from adding an entry to an
    // empty map, which would then pass for known.
    if (tiers_.empty()) return;
    if (!tiers_[tier].isLit) return net().showErrTxt("此档位未激活");
    // Too little currency or a full grid ends the automatic hunt, which would otherwise repeat the
    // same message at every step.
    if (edition_.currency() < tiers_[tier].price) {
        stopAuto();
        return net().showError(edition_.texts.currencyShort);
    }
    if (grid_.size() == kGridCells) {
        stopAuto();
        return net().showErrTxt(edition_.texts.gridFull);
    }
    // The draw is taken in before the waiting tap runs, so that devouring or picking up all
    // includes the soul just drawn. A refusal must release the waiting tap as well.
    auto draw = [this, tier](const Value& answer) {
        takeDraw(answer, tier);
        runWaitingTap();
    };
    auto refused = [this] {
        stopAuto();
        runWaitingTap();
    };
    // Set only when the request really went out. It lets betweenDraws() tell a running draw from
    // other requests.
    if (ask(edition_.requests.draw, {{"intValue", tier}}, {.draw = draw, .refused = refused})) isDrawing_ = true;
}

void SoulDrawPage::takeDraw(const Value& answer, int tier) {
    constexpr double kSpeed = 2400;                // points a second
    // An answer without content changes nothing and ends the automatic hunt.
    if (answer.empty()) return stopAuto();
    const int position = answer["index"].i();
    const std::string itemId = answer["equipId"].str();
    if (!itemId.empty() && isInGrid(position)) {
        // The soul is in grid_ at once, but its cell is drawn only when the icon lands.
        put(position, itemId);
        Node icon = flyingIcon(itemId, tierNode(tier).get("btn_tier"));
        Vec2 target = centreOf(cellAt(position), widget);
        // The time follows from the way: 600 points at 2400 a second take 0.25 seconds. On landing
        // showCell() reads grid_ again, so a soul devoured or picked up during the flight does not
        // reappear.
        icon.run(act::sequence({act::moveTo(distance(icon.position(), target) / kSpeed, target),
                                act::call([this, position] { showCell(position); }), act::removeSelf()}));
    }
    // Before the next step is planned, since a draw can change which tiers are lit and
    // startAutoLH() chooses by that.
    takeTiers(answer["typeList"]);
    if (isAutomatic_) continueAuto();
    ++drawCount_;
    showCount();
}

// One step, at the highest lit tier. However often it is started, one timer carries it on.
void SoulDrawPage::startAutoLH() {
    // Drops a step still waiting, so that another tap on the button does not start a second chain.
    // It also leaves the hunt off when no tier is lit.
    stopAuto();
    // The map is sorted by tier, so going backwards finds the highest lit one first: with 1 and 3
    // lit it draws at 3.
    for (const auto& [tier, state] : tiers_ | std::views::reverse) {
        if (!state.isLit) continue;
        // Must be set before the draw is tried, because try2SendChouJiang() may call stopAuto()
        // and that has to have the last word.
        isAutomatic_ = true;
        // While any request is unanswered this only sets the timer again and tries 0.14 seconds
        // later.
        return isAsking() ? continueAuto() : try2SendChouJiang(tier);
    }
}

void SoulDrawPage::continueAuto() {
    constexpr double kBetweenDraws = 0.14;
    // nextStep_ holds one timer; without stopping the old one first, it could no longer be
    // cancelled and two chains would run.
    widget.stopTimer(nextStep_);
    nextStep_ = widget.after(kBetweenDraws, [this] { startAutoLH(); });
}

void SoulDrawPage::stopAuto() {
    isAutomatic_ = false;
    widget.stopTimer(nextStep_);
}

// An automatic hunt has a draw under way about half of the time, and a tap must not get lost in it.
void SoulDrawPage::betweenDraws(std::function<void()> act) {
    // There is room for one waiting action, so a later tap replaces an earlier one. When no draw
    // is under way the action runs at once.
    if (isDrawing_ && isAsking()) waitingTap_ = std::move(act);
    else act();
}

void SoulDrawPage::runWaitingTap() {
    isDrawing_ = false;
    // The slot is emptied before the action runs, so that the action may itself send a request or
    // be followed by a new waiting tap without running twice.
    if (auto act = std::exchange(waitingTap_, nullptr)) act();
}

// Lighting the fourth tier ------------------------------------------------------------------------------------------

void SoulDrawPage::tapLighting() {
    // The order matters: isPaidTierLit() reads the tier with at(), which throws while the tiers
    // are unknown.
    if (!tiers_.empty() && !isPaidTierLit()) payForLighting();
}

// An automatic hunt goes on behind the question, and may light the tier by itself.
void SoulDrawPage::sendLighting() {
    betweenDraws([this] {
        // Checked inside the waiting action, so it sees the state after a running draw and not
        // that at the time of the answer to the question.
        if (!isPaidTierLit()) ask(edition_.requests.lightTier, {});
    });
}

// Not a silent test: when the tier is lit it also tells the player so.
bool SoulDrawPage::isPaidTierLit() const {
    const bool isLit = tiers_.at(kPaidTier).isLit;
    if (isLit) net().showErrTxt("此档位已激活");
    return isLit;
}

// The schedule is "lightings made,price;...", rising.
int SoulDrawPage::getDiamondCost() const {
    Value price;
    // The last step reached wins, which is why the steps must rise. With "0,10;5,20;10,50" and 7
    // lightings made, 10 is taken first, then 20, and the third step is not reached, so the price
    // is 20. The first step counts even when not reached, as a starting value.
    for (const Value& step : util::splitList(edition_.tierRow(kPaidTier)["diamond"]).items())
        if (Value pair = util::splitList(step, ","); !price || reaches(edition_.attrTimesLit, pair[1])) price = pair[2];
    return price.i();
}

// Devouring and picking up ------------------------------------------------------------------------------------------

void SoulDrawPage::tapCell(int position) {
    if (!grid_.contains(position)) return;
    // Marks the tapped cell and clears the mark of the others.
    for (int each = 0; each < kGridCells; ++each) cellAt(each).get("img_se").setVisible(each == position);

    // An automatic hunt goes on behind the tip.
    const Drawn drawn = grid_.at(position);
    // Wraps a button's action in two guards: the page must still be open, and the cell must still
    // hold the soul with this serial. The second is tested after any wait for a draw, as the cell
    // may have been emptied and filled again meanwhile. The inner function copies what it needs,
    // since it outlives this call.
    auto ifStillThere = [&](std::function<void()> act) {
        auto checked = [this, position, serial = drawn.serial, act = std::move(act)] {
            if (grid_.contains(position) && grid_.at(position).serial == serial) act();
        };
        return whileOpen([this, checked] { betweenDraws(checked); });
    };
    Value pickUp = SoulView::greenButton("拾取", ifStillThere([this, position] { sendAllGet(position); }));
    // An item without a row for level 1 is no soul of this edition: it gets the ordinary tip and
    // can be picked up but not devoured.
    if (!edition_.levelRow(drawn.itemId, 1)) return TipsManager::show(drawn.itemId, {}, List{pickUp});
    Value devourOne = TipsManager::tipButton("吞噬", ifStillThere([this, position] { devour({position}, false); }));
    SoulView::openTip(edition_, drawn.itemId, 1, List{devourOne, pickUp});
}

void SoulDrawPage::sendAllTunShi() {
    const int highest = UserConfig::getConf(edition_.settings.devourQuality).i();
    std::vector<int> positions;
    for (const auto& [position, drawn] : grid_) {
        Value row = GameConfigManager::getItemInfo(drawn.itemId);
        // Takes equipment up to the chosen quality, and equipment without a "place" whatever its
        // quality. With 4 chosen, a soul of quality 5 with a place stays, and one without is
        // devoured. Other items are never taken.
        if (ItemConst::isEquipment(drawn.itemId) && (row["quality"].i() <= highest || !row["place"])) positions.push_back(position);
    }
    if (positions.empty()) net().showErrTxt(edition_.texts.nothingToDevour);
    else devour(positions, true);
}

// Of several positions each has a comma before it, the first too.
void SoulDrawPage::devour(const std::vector<int>& positions, bool isOneKey) {
    constexpr int kFromGrid = 1;
    std::string named;
    // Positions 3 and 7 in one go are sent as ",3,7", while a single devouring of 3 is sent as
    // "3".
    for (int position : positions) named += (isOneKey ? "," : "") + std::to_string(position);
    // Uses the edition and no member of the page, so storing the experience does not depend on the
    // page. Drawing is kept apart in the function below.
    auto store = [&edition = edition_, isOneKey](const Value& answer) {
        if (answer["strValue"]) (net().*edition.setExp)(answer["strValue"].num());
        if (isOneKey && &edition == &lieHun()) net().dispatchEvent(EVENT_LIEHUN_EQUIP_CHANGED);
        else edition.checkDots();
    };
    // Works on a copy of the positions sent, so souls drawn into other cells in the meantime stay.
    // Each is erased before its cell is shown.
    auto draw = [this, positions] {
        for (int position : positions) {
            grid_.erase(position);
            showCell(position);
        }
    };
    ask(edition_.requests.devour, {{"intValue", kFromGrid}, {"strValue", named}}, {.store = store, .draw = draw});
}

void SoulDrawPage::sendAllGet(int position) {
    // The answer is handled alike for one position and for all: it lists what remains, not what
    // was taken.
    ask(edition_.requests.pickUp, {{"intValue", position}}, [this](const Value& answer) { takePickUp(answer["itemList"]); });
}

// The server keeps what the bag has no room for.
void SoulDrawPage::takePickUp(const Value& kept) {
    // Positions the server still holds. An entry with an empty "strValue" is an empty cell and
    // does not count.
    std::set<int> stays;
    for (const Value& entry : kept.items())
        if (!entry["strValue"].str().empty()) stays.insert(entry["intValue"].i());
    // Goes through a copy, because erasing from the map being walked would invalidate the
    // iterator. With souls at 0, 1 and 2 and only 1 kept, 0 and 2 leave the grid.
    for (const auto& [position, drawn] : std::map(grid_)) {
        if (stays.contains(position)) continue;
        grid_.erase(position);
        showCell(position);
        if (ItemConst::isEquipment(drawn.itemId)) flyToBag(position, drawn.itemId);
    }
}

// The soul bag is behind the window's second tab.
void SoulDrawPage::flyToBag(int position, const std::string& itemId) const {
    constexpr double kSpeed = 1000;
    constexpr float kLastScale = 0.2f;
    Node tab = LayerManager::getTargetNode(edition_.window, List{"tab_2"});
    // Without the tab there is nowhere to fly to. Only the animation is skipped; the soul has
    // already left the grid.
    if (!tab) return;
    Node icon = flyingIcon(itemId, cellAt(position));
    Vec2 target = centreOf(tab, widget);
    double seconds = distance(icon.position(), target) / kSpeed;
    // Moving and shrinking share one duration, 0.5 seconds for 500 points, so the icon is smallest
    // when it arrives. It then removes itself.
    icon.run(act::sequence({act::together({act::moveTo(seconds, target), act::scaleTo(seconds, kLastScale)}), act::removeSelf()}));
}

// Adds the icon to the page itself, above its other content, centred on the given node. It stays
// there until removed, so the caller's actions must end with removeSelf().
Node SoulDrawPage::flyingIcon(const std::string& itemId, Node from) const {
    constexpr int kOverThePage = 1001;
    constexpr float kSide = 64;
    Node icon = widget.add(Image::create(ItemConst::getItemIconPath(itemId)), kOverThePage, "img_flying");
    return icon.setSize({kSide, kSide}).setAnchor({0.5f, 0.5f}).setPosition(centreOf(from, widget));
}
