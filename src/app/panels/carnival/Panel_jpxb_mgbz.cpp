// The maze: each step opens a cell beside an open one and gives what lies there. Three keys open the treasure at its end.
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/vip.h"
#include "app/panels/carnival/maze.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/window.h"

using Light = Maze::Light;

// Each answer builds the maze anew, and draw() derives steps, keys and cells from it. A tap on a
// cell that can be opened ends in step(), the one place where the page opens a cell by itself.
class Panel_jpxb_mgbz : public ActivityPage {
public:
    Panel_jpxb_mgbz() : ActivityPage({.layout = "UI_jpxb_mgbz.csb", .storesStatuses = false}) {}

private:
    // The values are those of "type" in the configured rows, 0 to 3, so the order must not change.
    enum CellType { kItem, kStart, kKey, kTreasure };
    struct KeyCell { int cell; const char *slot, *picture; };
    // Cells are numbered from 0. Each key pairs its cell with the image at the head of the page
    // that shows it once won.
    static constexpr KeyCell kKeys[] = {
        {7, "Image_4", "img_jpxb_tong.png"}, {10, "Image_4_0", "img_jpxb_t.png"}, {22, "Image_4_1", "img_jpxb_j.png"}};
    static constexpr char kKeyNotWon[] = "img_jpxb_d.png";

    void onReply(const Value& reply) override { maze_ = Maze(reply["chrList"], reply["count"].i()); }

    void draw() override {
        showSteps();
        for (const KeyCell& key : kKeys) widget.get<Image>(key.slot).load(keyPicture(key.cell));
        // The list counts from 1 and the maze from 0: position 8 is cell 7, the first key.
        auto drawCell = [this](Node node, const Value& row, int position) { showCell(node, row, position - 1); };
        // The configured rows do not change with a step, so they are loaded once. drawCell reads
        // maze_ through the page and sees its latest state.
        if (board_) board_.refresh();
        else board_ = Com_listView(widget.get("list"), getAllDatas(), {.fadeIn = false}, drawCell).setNoMove(true);
    }

    Value getAllDatas() const {
        List cells;
        for (int cell = 0; cell < Maze::kCells; ++cell) cells.push(GameConfigManager::getGameMgGezi(cell, activityId()));
        return cells;
    }

    void showSteps() const {
        constexpr int kFreeStepsRow = 1;
        Maze::Steps steps = maze_.calSteps();
        // Either kind of step is enough to put the status on Active_CanGet.
        bool canStep = steps.freeLeft > 0 || steps.earnedLeft > 0;
        ActiveManager::updateActiveStatus(activityId(), canStep ? Const::Active_CanGet : Const::Active_NotGet, true);
        widget.get<Text>("txt_num_1").set(formatText("%d/%s", {steps.freeLeft, GameConfigManager::getGameMgRenwu(kFreeStepsRow)["count"]}));
        widget.get<Text>("txt_num_2").set(formatText("%d/%d", {steps.diamonds, steps.cap}));
        widget.get<Text>("txt_num_3").set(steps.earnedLeft);
        // The total is one less than the cells, because the start is not stepped on. The free
        // steps count along with the earned ones.
        widget.get<Text>("txt_num_4").set(formatText("%d/%d", {steps.earned + Maze::kFreeSteps, Maze::kCells - 1}));
    }

    void showCell(Node node, const Value& row, int cell) {
        Light light = maze_.checkLight(cell);
        node.get("img_xian_right").setVisible(maze_.checkXianlu(cell, Maze::kRight));
        node.get("img_xian_down").setVisible(maze_.checkXianlu(cell, Maze::kDown));
        node.get("img_light").setVisible(light == Light::Lit);
        // Only dark cells are covered, and the start never is, so the way in stays visible.
        for (const char* cover : {"img_mark", "txt"}) node.get(cover).setVisible(light == Light::Dark && row["type"] != kStart);

        Image icon = node.get<Image>("icon_bg");
        switch (row["type"].i()) {
            case kStart: icon.load("img_jpxb_start.png"); break;
            case kKey:
                MyUtil::setModeItem(icon);
                node.get<Image>("img_key").load(keyPicture(cell)).setVisible(true).onClick([this, cell] { tapKey(cell); });
                break;
            case kTreasure:
                // An open treasure changes its picture. The tap is bound in each state and judged
                // in tapTreasure().
                icon.load(light == Light::Open ? "imgscene/mgbz_km.jpg" : "img_jpxb_dzs.png").onClick([this, cell] { tapTreasure(cell); });
                break;
            default:
                MyUtil::ItemInfo item{.id = row["itemId"], .count = row["itemCount"]};
                // Only a cell that can be opened now gets the step as its tap; dark and open ones
                // get no callback from here.
                if (light == Light::Lit) item.clickCall = [this, cell] { step(cell); };
                MyUtil::setItemInfo(icon, item).setGray(light == Light::Open);
        }
    }

    // Serves both the head of the page and the cells. A key not yet won, or a cell that is not in
    // kKeys, gets the plain picture.
    const char* keyPicture(int cell) const {
        for (const KeyCell& key : kKeys)
            if (key.cell == cell && maze_.isOpen(cell)) return key.picture;
        return kKeyNotWon;
    }

    void tapKey(int cell) {
        if (maze_.checkLight(cell) == Light::Lit) step(cell);
        else net().showErrTxt(LangConst("txt_mgbz_1"));
    }

    // Lit steps, dark explains what is missing, and open does nothing.
    void tapTreasure(int cell) {
        Light light = maze_.checkLight(cell);
        if (light == Light::Lit) step(cell);
        if (light == Light::Dark) net().showErrTxt(LangConst("txt_mgbz_2"));
    }

    // Whether a step is left, and whether the keys are there, is for the server to say.
    void step(int cell) {
        // The number of the cell serves as the id of the claim. The maze is changed in the
        // callback and not at the tap, so a tap alone opens nothing.
        claim(cell, {.marksTaken = false, .store = [this, cell] { maze_.open(cell); }});
    }

    Maze maze_;
    Com_listView board_;
};
PAGE(Panel_jpxb_mgbz);
