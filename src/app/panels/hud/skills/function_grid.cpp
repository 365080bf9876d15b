/*
 * Lays out the system buttons in lines, each sorted by rank, and keeps them in place as systems
 * open. init() fills the lines from the rows that are open or always shown, and onSysOpen() adds
 * later ones. placeIn() turns a line and a count of buttons before into a position; arrange() and
 * slideIn() both use it, so a line closes up without gaps.
 */
#include "app/panels/hud/skills/function_grid.h"

#include <algorithm>

#include "app/const/GlobalDef.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "app/panels/hud/shared/system_button.h"
#include "engine/actions.h"

namespace {

constexpr float initY = 45, initTopY = 350, kStepY = SystemButton::kSide + 5;
constexpr float initX = 317, kStepX = SystemButton::kSide + 13;
constexpr float kPcFirstX = 336, kPcStepX = SystemButton::kSide + 3;
constexpr int kBottomRow = 0, kPcIndentedRow = 5;

// A row's line, and its rank within it.
int lineOf(const Value& row) { return WINDOWS_APP ? row["pc_rowId"].i() : row["colId"].i(); }
// The two platforms read different columns, and the roles of row and column are swapped between
// them.
int rankOf(const Value& row) { return WINDOWS_APP ? row["pc_colId"].i() : row["rowId"].i(); }
Value rowOf(Node button) { return button.fields()["data"]; }

bool belongsHere(const Value& row) {
    bool placed = WINDOWS_APP ? row["pc_colId"] && row["pc_colId"] != -1 : row["rowId"].i() != 0;
    return row["aid"] == 1 && placed && FunManager::hasPanel(row);
}

// Of the button that has so many before it.
Vec2 placeIn(int line, size_t before) {
    // On the phone, column 2 with one button before gives x = 317 - 85 = 232 and y = 350 - 77 =
    // 273. On the PC, row 5 starts two steps further left, at 336 - 150 = 186, with y = 45 + 5 *
    // 77 = 430.
    auto across = static_cast<float>(line);
    auto along = static_cast<float>(before);
    if (WINDOWS_APP) return {kPcFirstX - (along + (line == kPcIndentedRow ? 2 : 0)) * kPcStepX, initY + across * kStepY};
    if (line == kBottomRow) return {initX - along * kStepX, initY};
    return {initX - (across - 1) * kStepX, initTopY - along * kStepY};
}

void markSeen(const Value& row) {
    if (!RedNodeManager::isForceShowRed(row["id"])) return;
    RedNodeManager::updateForceRedStatus(row["id"]);
    RedNodeManager::checkMainCardBtn();
}

}  // namespace

void FunctionGrid::init(Node layer, std::function<void()> tapped) {
    layer_ = layer;
    tapped_ = std::move(tapped);
    for (const auto& [id, row] : FunManager::getAllData().fields())
        if (belongsHere(row) && (row["isOpen"] || row["alwaysShow"] == 1)) addButton(row);
    // Needed after the loop, since addButton() puts each button at the head of its line.
    for (const auto& [line, buttons] : btn_list_) arrange(line, false);
}

void FunctionGrid::addButton(const Value& row) {
    int line = lineOf(row);
    Node button = layer_.add(SystemButton::create(row)).setPosition(placeIn(line, 0));
    button.onClick([this, row, line] {
        if (tapped_) tapped_();
        MyUtil::doLinkCmd(row["cmd"]);
        if (WINDOWS_APP || line != kBottomRow) markSeen(row);
    });
    std::vector<Node>& buttons = btn_list_[line];
    // Goes before the first button of higher rank, so equal ranks keep the order in which they
    // came.
    buttons.insert(std::ranges::find_if(buttons, [&](Node other) { return rankOf(rowOf(other)) > rankOf(row); }), button);
}

void FunctionGrid::arrange(int line, bool moving) const {
    size_t before = 0;
    for (Node button : btn_list_.at(line)) {
        button.stopAllActions();
        // The first button has no way to go and is set at once, the others move out to their
        // places.
        if (moving && before > 0) button.run(act::backIn(act::moveTo(moveTime, placeIn(line, before))));
        else button.setPosition(placeIn(line, before));
        ++before;
    }
}

void FunctionGrid::onSysOpen(const Value& opened) {
    // A row with a parent is shown through the parent's button.
    Value row = opened["parentId"] ? FunManager::getOpenByDataId(opened["parentId"]) : opened;
    if (!belongsHere(row)) return;
    // The button exists already, so no second one is made and the parent's or own row gives the
    // command; a new button below runs the command of the row that opened.
    if (layer_.child(row["id"].str())) return SystemButton::runOpeningCommand(row, true);
    addButton(row);
    arrange(lineOf(row), !WINDOWS_APP && lineOf(row) != kBottomRow && layer_.visible());
    SystemButton::runOpeningCommand(opened, false);
}

void FunctionGrid::slideIn() const {
    for (const auto& [line, buttons] : btn_list_) {
        for (size_t before = 0; before < buttons.size(); ++before) {
            Vec2 place = placeIn(line, before);
            // The bottom row comes in from the right at x = 389, the columns from above at y =
            // 422.
            Vec2 start = line == kBottomRow ? Vec2{initX + SystemButton::kSide, place.y} : Vec2{place.x, initTopY + SystemButton::kSide};
            buttons[before].stopAllActions();
            buttons[before].setPosition(start).run(act::backOut(act::moveTo(moveTime, place)));
        }
    }
}

Vec2 FunctionGrid::getFunPos(const Value& row) const {
    int line = lineOf(row);
    if (WINDOWS_APP) {
        auto found = btn_list_.find(line);
        // Leaves out the row itself, so the place is the same before and after its button is
        // added.
        auto standsBefore = [&](Node button) { return rowOf(button) != row && rankOf(rowOf(button)) <= rankOf(row); };
        auto before = found == btn_list_.end() ? 0 : std::ranges::count_if(found->second, standsBefore);
        return layer_.toWorld(placeIn(line, static_cast<size_t>(before)));
    }
    if (line == kBottomRow) return layer_.toWorld({initX - static_cast<float>(rankOf(row) - 1) * kStepX, initY});
    return layer_.toWorld(placeIn(line, 0) + Vec2{0, static_cast<float>(line - 1) * kStepY});
}
