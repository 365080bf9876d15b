// A board game: the server throws the die, and a pet walks that many cells of a ring of 24 and gathers what lies on each.
// Row 1 is the start cell and holds the game's counts, rows 2 to 24 are the other cells, and row 25 is the reward for a lap.
#include <algorithm>

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/flights.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"
#include "engine/actions.h"

namespace {

constexpr int kColumns = 8;
constexpr int kLines = 6;
// The four corners belong to both a column and a line, hence the 4 taken off: 2 * (8 + 6) - 4 =
// 24.
constexpr int kCells = 2 * (kColumns + kLines) - 4;
constexpr int kStart = 1;
constexpr int kLapRow = kCells + 1;
constexpr int kFaces = 6;
// One direction for each cell, read at cell - 1 by faceToken. The order follows the walk, so a
// change to the ring's size or course needs a new table.
constexpr int kFacing[kCells] = {0, 1, 1, 0, 0, 1, 1, 3, 3, 1, 1, 3, 3, 4, 4, 4, 4, 4, 4, 0, 0, 4, 4, 0};

// Cells count from 1, so the remainder is taken before adding: 5 gives 6, and 24 gives 0 + 1 = 1,
// the start again.
int cellAfter(int cell) { return cell % kCells + 1; }

// Column and line, from the lower left corner: up the left side, and on clockwise.
Vec2 gridPlaceOf(int cell) {
    constexpr int kUp = kLines - 1;
    constexpr int kAcross = kColumns - 1;
    // Steps from the start. Each clamp lets one side of the ring count only while the way runs
    // along it. Cell 6 is 5 steps on, at (0, 5); cell 13 is 12 steps on, at (7, 5); cell 18 is 17
    // steps on, at (7, 0); cell 24 is 23 steps on, at (7 - 6, 0), next to the start.
    const int way = cell - 1;
    const int column = std::clamp(way - kUp, 0, kAcross) - std::max(0, way - 2 * kUp - kAcross);
    const int line = std::min(way, kUp) - std::clamp(way - kUp - kAcross, 0, kUp);
    return {static_cast<float>(column), static_cast<float>(line)};
}

class Panel_qdhd_lcdbz : public OperatorPage {
public:
    Panel_qdhd_lcdbz() : OperatorPage({.layout = "UI_qdhd_lcdbz.csb", .title = "灵宠夺宝", .hasHelp = true}) {}

    void onClose(bool) override {
        // The rolling delay and the steps of the walk are both actions of the token, so this one
        // call ends a throw in progress and its callbacks do not run on a closed page.
        token_.stopAllActions();
        MyUtil::removeBinEffectFrom(widget.get("node_effect"));
    }

private:
    void build() override {
        board_ = widget.get("panel_bg");
        token_ = widget.get("pet_node_effect");
        die_ = widget.get("img_result").onClick([this] { throwDie(); });
        MyUtil::createCheckBox(widget.get<CheckBox>("check_ani"), "qhdhLcdbzPlay");
        // The cells must exist before placeToken, which looks up the token's cell by name.
        layOutBoard();
        placeToken();
    }

    // The layout has only the start cell, "bg_1". The others are copies of it, named by number for
    // cellNode and set off from its corner by a column's width and a line's height. The copies
    // lose the start's label, and even and odd cells get different pictures.
    void layOutBoard() const {
        Node model = board_.get("bg_1");
        const Vec2 corner = model.position();
        const Vec2 pitch{board_.width() / kColumns, board_.height() / kLines};
        for (int cell = 2; cell <= kCells; ++cell) {
            const Vec2 place = gridPlaceOf(cell);
            Node copy = board_.add(model.clone(), 0, "bg_" + std::to_string(cell));
            copy.setPosition(corner + Vec2{place.x * pitch.x, place.y * pitch.y});
            copy.get("txt_start").remove();
            showArtOver(copy.get("img_face"), cell % 2 == 0 ? "lcdbz_img_2.png" : "lcdbz_img_1.png");
        }
    }

    Node cellNode(int cell) const { return board_.get("bg_" + std::to_string(cell)); }
    // Row 1 holds the game's counts, so the start cell takes its reward from the lap row, and
    // iconOf gives it an icon outside the ring to match.
    Value rewardOf(int cell) const { return row(cell == kStart ? kLapRow : cell)["rewards"][1]; }
    Node iconOf(int cell) const { return cell == kStart ? widget.get("item_icon") : cellNode(cell).get("icon"); }

    // Drawing ----------------------------------------------------------------------------------------------------

    void onContent() override {
        // A "counter" of 1 marks the cell where the token stands, and on the lap row it means the
        // start. Row 1 is left out because its "counter" is the number of throws left. If no row
        // is marked, the token stays where it was.
        for (int cell = 2; cell <= kLapRow; ++cell)
            if (row(cell)["counter"] == 1) cell_ = cell == kLapRow ? kStart : cell;
    }

    void draw() override {
        for (int cell = kStart; cell <= kCells; ++cell)
            if (const Value reward = rewardOf(cell)) showReward(iconOf(cell), reward);
        die_.setVisible(true);
        placeToken();
        drawThrows();
        drawTips();
    }

    void placeToken() const {
        token_.setPosition(cellNode(cell_).position());
        faceToken();
    }

    void faceToken() const {
        constexpr int kPet = 409034;
        showModel(token_, kPet, "emblem:pink paw -", {.offset = {0, -5}, .dir = kFacing[cell_ - 1]});
    }

    void drawThrows() const {
        const int left = row(kStart)["counter"].i();
        showWords(widget.get("txt_times"), ActiveLangConst("txt_lcdbz_1") + colored(left, left >= 1));
        RedNodeManager::showRed(die_, left >= 1);
    }

    // "para" is "kind#amount,kind#amount,kind#x:most throws"; "spare2" and "spare3" are the progress towards the two amounts.
    void drawTips() const {
        const EventPageRow game = row(kStart);
        // For "a#10,b#5,c#x:20" the ways give 10, 5 and "x:20", whose last part, 20, is the most
        // throws. With a "spare2" of 4 the first tip says 6, and progress beyond the amount counts
        // as 0.
        auto amountOf = [ways = paraOf(game, ",")](int way) { return util::splitList(ways[way], "#")[2]; };
        const Value third = util::splitList(amountOf(3), ":");
        // Throws made plus throws left: once they reach the most, no more can be earned, and both
        // tips go away.
        const bool belowCap = game["timeStamp"].num() + game["counter"].num() < third[third.size()].num();
        const double first = std::max(0.0, amountOf(1).num() - game["spare2"].num());
        const double second = std::max(0.0, amountOf(2).num() - game["spare3"].num());

        showWords(widget.get("txt_tips_1"), ActiveLangConst("txt_lcdbz_2", first));
        showWords(widget.get("txt_tips_2"), ActiveLangConst("txt_lcdbz_2", second));
        showWords(widget.get("txt_tips_3"), ActiveLangConst("txt_lcdbz_3"));
        widget.get("Image_1").setVisible(belowCap && (first > 0 || second > 0));
        widget.get("Image_1_0").setVisible(belowCap);
    }

    // A throw ----------------------------------------------------------------------------------------------------

    void throwDie() {
        // The answer only starts the show. The throw is over when endAsking is called, at the end
        // of jump or after the last step of walk, or when roll abandons a bad face, so each new
        // way out of the show needs such an end too.
        claim(row(kStart), {.then = Then::Keeps, .draw = [this](const Value& answer) { roll(answer["intValue"].i()); }, .holds = true});
    }

    void roll(int face) {
        constexpr int kRollingDie = 470093;
        constexpr double kRollSeconds = 1.2;
        // Tested before the counts change, so an impossible face costs no throw on the screen.
        if (face < 1 || face > kFaces) return abandonDraw();
        const EventPageRow game = row(kStart);
        // Moves one throw from those left to those made. Their sum, which drawTips compares with
        // the cap, stays the same.
        game.set("counter", game["counter"].num() - 1);
        game.set("timeStamp", game["timeStamp"].num() + 1);
        drawThrows();

        // The die is hidden while the effect rolls in its place; showFace brings it back with the
        // new picture.
        die_.setVisible(false);
        MyUtil::showBinEffect(kRollingDie, widget.get("node_effect"), {.offset = {0, -5}});
        token_.run(act::sequence({act::delay(kRollSeconds), act::call([this, face] { showFace(face); })}));
    }

    void showFace(int face) {
        MyUtil::removeBinEffectFrom(widget.get("node_effect"));
        MyUtil::loadTextureToVirutalSize(die_, formatText("shaizi%d.png", {face}), true).setVisible(true);
        if (widget.get<CheckBox>("check_ani").selected()) jump(face);
        else walk(face);
    }

    // Without the animation the token goes straight to its last cell, but the rewards of all cells
    // on the way still fly. From cell 23 a 3 passes 24, 1 and 2, and so takes in the lap reward.
    void jump(int cells) {
        std::vector<int> passed;
        for (; cells > 0; --cells) {
            cell_ = cellAfter(cell_);
            passed.push_back(cell_);
        }
        flyRewards(passed);
        placeToken();
        endAsking();
    }

    // Takes one step and calls itself on arrival with one step less. The call with 0 only turns
    // the token to suit its last cell and ends the throw.
    void walk(int cells) {
        constexpr double kStepSeconds = 0.5;
        faceToken();
        if (cells == 0) return endAsking();
        // Set before the move starts, so the token first faces as its old cell tells, and a redraw
        // on the way puts it on the cell it is heading for.
        cell_ = cellAfter(cell_);
        auto arrive = [this, cells] {
            flyRewards({cell_});
            walk(cells - 1);
        };
        token_.run(act::sequence({act::moveTo(kStepSeconds, cellNode(cell_).position()), act::call(arrive)}));
    }

    void flyRewards(const std::vector<int>& cells) const {
        MyUtil::PrizeFlight flight{.parent = board_};
        for (int cell : cells) {
            const Value reward = rewardOf(cell);
            if (!reward) continue;
            // A copy of the icon flies, so the board keeps its own. It is put at the cell's
            // position because the start's icon lies elsewhere.
            flight.datas.push_back({iconOf(cell).clone().setPosition(cellNode(cell).position()), reward["id"], reward["count"]});
        }
        MyUtil::runChouJiangItem(flight);
    }

    Node board_, token_, die_;
    int cell_ = kStart;                            // where the token stands, or is going
};
PAGE(Panel_qdhd_lcdbz, .sample = sampleTab(84));

}  // namespace
