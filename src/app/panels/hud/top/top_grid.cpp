/*
 * Sorts the buttons into numbered rows and works out where each stands unfolded, folded, or behind
 * "btn_more". add() and remove() change the rows but not the places, which arrange() finds anew;
 * showOrHide() and showMore() reuse them. shows() and placeNow() derive a button's state from
 * isShow_ and showsMore_, so these are set before buttons are put or flown. Each of these paths
 * ends in showControls(), which brings the controls, the dots and the target frame in line.
 */
#include "app/panels/hud/top/top_grid.h"

#include <algorithm>
#include <array>

#include "app/const/GlobalDef.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/panels/hud/shared/art.h"
#include "engine/actions.h"
#include "engine/view.h"

namespace {

constexpr double moveTime = 0.3;
constexpr float btnWidth = 77, btnHeight = 75, kSpaceY = 12, kInitY = 763;
constexpr float kPcScale = 0.85f, kPcLift = 22, kBesideFold = 46;
constexpr float kCardWidth = 346;
constexpr int kLines = 3;
constexpr size_t kFullSecondRow = 10;
constexpr int kFrontZ = 100, kFurtherZ = 151;      // the further lines lie on their ground, over the others' badges

int configuredRow(const TopButton& button) { return button.row()["rowId"].i(); }

}  // namespace

TopGrid::TopGrid(Node layer)
    : layer_(layer),
      fold_(layer.get("btn_show")),
      boss_(layer.get("btn_boss")),
      more_(layer.get("btn_more")),
      furtherGround_(layer.get("img_more")),
      scale_(WINDOWS_APP ? kPcScale : 1) {
    // Columns touch, lines have a gap that does not scale: 77 by 87 at scale 1, 65.45 by 75.75 at
    // 0.85.
    pitch_ = {btnWidth * scale_, btnHeight * scale_ + kSpaceY};
    boss_.setScale(scale_);
    more_.setScale(scale_);
    if (!WINDOWS_APP) return;
    for (Node node : {fold_, layer.child("redImg")}) node.setY(node.y() + kPcLift);
}

// Column 1 is the rightmost, and y falls with the line: at scale 1, slot(3, 2) is initX_ - 154,
// 676. Column 0 gives the place to the right of the first column, where findPlaces() puts
// "btn_more".
Vec2 TopGrid::slot(int column, int line) const {
    return {initX_ - static_cast<float>(column - 1) * pitch_.x, kInitY - static_cast<float>(line - 1) * pitch_.y};
}

// The rows -------------------------------------------------------------------------------------------------------

void TopGrid::add(TopButton button, size_t secondRowHolds) {
    int row = configuredRow(button);
    // The button's own "rowId" stays 2, by which remove() later knows whom to call back from the
    // third row.
    if (row == 2 && rows_[2].size() >= secondRowHolds) row = 3;
    layer_.add(button).setScale(scale_).setY(slot(1, std::min(row, kLines)).y).setVisible(isShow_);
    insert(row, button);
}

void TopGrid::insert(int number, TopButton button) {
    // Ids are compared as text, so "10" comes before "9". upper_bound needs the row sorted
    // already, which holds because buttons enter rows through here; equals go behind those
    // present.
    const auto rank = [](const Entry& entry) {
        const Value system = entry.button.row();
        return std::pair(system["colId"].num(), system["id"].str());
    };
    std::vector<Entry>& row = rows_[number];
    const Entry entry{button};
    row.insert(std::ranges::upper_bound(row, rank(entry), {}, rank), entry);
}

void TopGrid::remove(TopButton button) {
    std::vector<Entry>& second = rows_[2];
    std::vector<Entry>& third = rows_[3];
    // A full second row that loses a button gets back the last one in the third that belongs to
    // the second. This is checked before anything is erased, while the row still has its full
    // size.
    if (second.size() >= kFullSecondRow && std::ranges::count(second, button, &Entry::button) > 0) {
        auto back = std::find_if(third.rbegin(), third.rend(), [](const Entry& entry) { return configuredRow(entry.button) == 2; });
        if (back != third.rend()) {
            insert(2, back->button);
            // base() of a reverse iterator points one element further on, hence std::next to hit
            // the button itself.
            third.erase(std::next(back).base());
        }
    }
    for (auto& [number, row] : rows_) std::erase_if(row, [&](const Entry& entry) { return entry.button == button; });
    button.remove();
}

// Places ---------------------------------------------------------------------------------------------------------

// Scales the layer so that its widest row fits, as far as captions stay readable.
void TopGrid::fitToScreen() {
    constexpr float kSmallest = 0.72f;
    size_t widest = 0;
    for (const auto& [number, row] : rows_) widest = std::max(widest, row.size());
    // The layer grows leftwards from its x: room is what lies between the card and that x,
    // controls the part right of column 1. With room 1000, controls 100 and 14 columns of 77, 1000
    // / 1178 gives 0.85; with 20 columns it would be 0.61, and 0.72 is taken.
    float room = layer_.x() - View::origin().x - kCardWidth;
    float controls = layer_.width() - initX_ - pitch_.x / 2;
    float fitting = room / (controls + static_cast<float>(widest) * pitch_.x);
    float scale = WINDOWS_APP ? 1 : std::clamp(fitting, kSmallest, 1.f);
    layer_.setScale(scale);
}

int TopGrid::columnsRightOf(float screenX) const {
    float room = initX_ + pitch_.x / 2 - layer_.toLocal({screenX, 0}).x;
    // The extra pixel forgives rounding: 384.5 at a pitch of 77 still counts as 5 columns. At
    // least one is returned, so findPlaces() can divide by the result.
    return std::max(1, static_cast<int>((room + 1) / pitch_.x));
}

void TopGrid::findPlaces() {
    constexpr float kFurtherDrop = 22, kPad = 8;
    // The order counts: initX_ goes into fitToScreen(), and the layer's scale set there goes into
    // columnsRightOf() through toLocal().
    initX_ = (boss_.visible() ? boss_.box().x : fold_.x() - kBesideFold) - pitch_.x / 2;
    fitToScreen();
    int columns = columnsRightOf(View::origin().x + kCardWidth);
    auto ringsEnd = static_cast<float>(LayerManager::callPanel("miniself", "getRingRowEnd").num());  // they reach into the last line
    int lastColumns = ringsEnd > 0 ? std::min(columns, columnsRightOf(ringsEnd)) : columns;
    furtherCount_ = 0;
    for (auto& [number, row] : rows_) {
        int column = 0;
        for (Entry& entry : row) {
            // The column counts on past the edge: with 8 columns, the ninth and tenth of a row are
            // further ones. In the third row the rings may leave fewer, and rows from the fourth
            // on are further as a whole.
            entry.isFurther = ++column > (number == kLines ? lastColumns : columns) || number > kLines;
            // Upper rows lie over lower ones, 99 over 98. A button moved to the third row keeps
            // the depth of its configured one.
            entry.button.setZ(entry.isFurther ? kFurtherZ : kFrontZ - configuredRow(entry.button));
            entry.place = slot(column, number);
            if (!entry.isFurther) continue;
            entry.place = slot(furtherCount_ % columns + 1, kLines + 1 + furtherCount_ / columns) - Vec2{0, kFurtherDrop};
            ++furtherCount_;
        }
    }
    more_.setPosition(slot(0, kLines));
    // Columns and lines of the block, the lines rounded up: 10 buttons in 8 columns make 8 by 2.
    Vec2 block{static_cast<float>(std::min(furtherCount_, columns)), static_cast<float>((furtherCount_ + columns - 1) / columns)};
    furtherGround_.setSize({block.x * pitch_.x + 2 * kPad, block.y * pitch_.y + 2 * kPad});
    furtherGround_.setPosition(slot(1, kLines + 1) + Vec2{pitch_.x / 2 + kPad, (pitch_.y - kSpaceY) / 2 + kPad - kFurtherDrop});
}

// Two of each row stay when the grid is folded; what the first two rows have beyond that queues up in the third.
void TopGrid::findStaySlots() {
    constexpr int kStaying = 2;
    std::array<Value, 4> lists;
    for (size_t i = 0; i < lists.size(); ++i) lists[i] = FunManager::getStayData(static_cast<int>(i) + 1);
    // Goes from the last position down to 3, so five entries queue up as 5, 4, 3. Just two of the
    // third list stay, so these get a place if that list has fewer than two of its own.
    for (const Value& list : {lists[0], lists[1]})
        for (size_t position = list.size(); position > kStaying; --position) lists[2].push(list[position]);

    // The list gives the line and the position the column. A button found in none has no value
    // here, and shows() hides it while folded.
    auto stayOf = [&](const Value& id) -> std::optional<Vec2> {
        for (size_t i = 0; i < lists.size(); ++i)
            for (int column = 1; column <= kStaying; ++column)
                if (lists[i][column]["id"] == id) return slot(column, static_cast<int>(i) + 1);
        return std::nullopt;
    };
    for (auto& [number, row] : rows_)
        for (Entry& entry : row) entry.stay = stayOf(entry.button.row()["id"]);
}

void TopGrid::arrange(bool slide) {
    findPlaces();
    // A folded grid does not slide. This path also finds the stay slots again, since rows may have
    // changed.
    if (!slide || !isShow_) return showOrHide(isShow_, false);
    for (const auto& [number, row] : rows_)
        for (const Entry& entry : row) {
            // Stops a move still under way, which would pull the button towards its old place.
            entry.button.stopAllActions();
            entry.button.setVisible(shows(entry)).run(act::backOut(act::moveTo(moveTime, entry.place)));
        }
    showControls();
}

// Folding --------------------------------------------------------------------------------------------------------

bool TopGrid::shows(const Entry& entry) const { return isShow_ ? !entry.isFurther || showsMore_ : entry.stay.has_value(); }

void TopGrid::put(const Entry& entry) const {
    entry.button.stopAllActions();
    entry.button.setVisible(shows(entry)).setPosition(placeNow(entry));
}

// Buttons gather on the first slot, and spread from there.
void TopGrid::fly(const Entry& entry) const {
    Action gather = act::backIn(act::moveTo(moveTime, slot(1, 1)));
    Action spread = act::backOut(act::moveTo(moveTime, placeNow(entry)));
    entry.button.stopAllActions();
    // Made visible first, so that a button which was hidden is seen on its way. When folding, one
    // without a stay slot hides after it has gathered.
    entry.button.setVisible(true);
    if (isShow_) entry.button.setPosition(slot(1, 1)).run(spread);
    else entry.button.run(act::sequence({gather, entry.stay ? spread : act::hide()}));
}

void TopGrid::showOrHide(bool show, bool animate) {
    // Set before the loop, because shows(), placeNow() and fly() read it. Folding also closes the
    // further lines and needs the stay slots before any button moves.
    isShow_ = show;
    if (!show) {
        showsMore_ = false;
        findStaySlots();
    }
    for (const auto& [number, row] : rows_)
        for (const Entry& entry : row) {
            // A further button that will not show is put straight into its hidden state; flying
            // would make it visible on the way.
            if (animate && (!entry.isFurther || shows(entry))) fly(entry);
            else put(entry);
        }
    showControls();
}

void TopGrid::showMore(bool show) {
    // While the grid is folded, a request to open the further lines has no effect.
    showsMore_ = show && isShow_;
    for (const auto& [number, row] : rows_)
        for (const Entry& entry : row)
            if (entry.isFurther) put(entry);
    showControls();
}

void TopGrid::showControls() const {
    fold_.get<Image>("imgshow").load(isShow_ ? artOr("huidong1.png", "icon.right") : artOr("huodong2.png", "icon.left"));
    more_.setVisible(isShow_ && furtherCount_ > 0);
    more_.as<Button>().load(showsMore_ ? "btn_main_less.png" : "btn_main_more.png");
    // Follows the visibility set above: once no further buttons are left, the ground hides even if
    // showsMore_ is still set.
    furtherGround_.setVisible(more_.visible() && showsMore_);
    refreshDots();
    tellTargetFrame();
}

void TopGrid::tellTargetFrame() const {
    constexpr float kBadge = 10;
    List corners;                                  // the lower left one of each button, on the screen
    for (const auto& [number, row] : rows_)
        for (const Entry& entry : row) {
            // The list stays empty while the layer is hidden or the grid folded. Further buttons
            // do not count, even when they are open.
            if (!layer_.visible() || !isShow_ || entry.isFurther) continue;
            // Takes the final place and not the node's position, so the answer is right while
            // buttons still slide.
            Vec2 corner = layer_.toWorld(entry.place - pitch_ * 0.5f - Vec2{0, kBadge});
            corners.push({{"x", corner.x}, {"y", corner.y}});
        }
    LayerManager::callPanel("Panel_ghosthead", "keepBelow", corners);
}

void TopGrid::refreshDots() const {
    bool hidesDot = false;
    // Unfolded, the hidden ones are those behind "btn_more", whose dot shows it; folded, they are
    // those without a stay slot, and the fold button's dot shows it.
    for (const auto& [number, row] : rows_)
        for (const Entry& entry : row) hidesDot = hidesDot || (!shows(entry) && entry.button.hasDot());
    layer_.child("redImg").setVisible(hidesDot && !isShow_);
    more_.child("img_red").setVisible(hidesDot);
}
