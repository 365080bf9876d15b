// The way into the tower: the next floor among its group of five, what it asks and gives. And the hint that leads here.
#include <algorithm>

#include "app/manager/config/digging.h"
#include "app/myutil/colored.h"
#include "app/myutil/current_map.h"
#include "app/panels/tower/floors.h"
#include "app/ui/hosts/own_window.h"
#include "app/ui/window.h"
#include "engine/actions.h"

using namespace GameConfigManager;

// A page of the money-making window; from the NPC or a link it has a frame of its own.
class Panel_tower : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_zhutiantower.csb");
        if (host.empty()) widget = inOwnWindow(widget, "UI_zhutiantower_window.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/bg_mota.jpg", true);
        widget.get("btn_challenge").onClick([this] { challenge(); });
        return widget;
    }

    // The player's value is the last floor done, so the next one is one higher. With 100 floors, 7
    // done gives 8; 100 done, or 130 from a server with more, gives 101, which counts as cleared,
    // and floor_ then stays at 100. This needs floors numbered from 1 without gaps, since the
    // number of rows serves as the highest floor.
    void onOpen(const Value&) override {
        const int floors = static_cast<int>(gameTower.rows().size());          // a server may have more
        const int next = std::min(net().getPlayerValue(Const::attr_tower_floor).i(), floors) + 1;
        const bool isCleared = next > floors;
        floor_ = getGameTower(std::min(next, floors));
        for (const char* part : {"lay_reward", "lay_level", "btn_challenge"}) widget.get(part).setVisible(!isCleared);
        widget.get("img_clear").setVisible(isCleared);
        showFloor();
        showGrade(next);
    }

private:
    // Used for the colour of the level and for the check in challenge, so that the two agree.
    bool hasLevel() const { return net().mLevel >= floor_["challengeLv"].i(); }

    void showFloor() const {
        widget.get<Text>("font_floor").set(floor_["num"]);
        widget.get<Text>("txt_time").set(Tower::secondsFor(floor_["num"].i()) > 60 ? "120秒" : "60秒");
        // The note is hidden both when the floor has no description and when no text is found for
        // it.
        Value note = floor_["desc"] ? LangConst[floor_["desc"].str()] : Value();
        widget.get("lay_note").setVisible(bool(note));
        widget.get<Text>("txt_note").set(note);
        MyUtil::setItemInfo(widget.get("node_item"), {.id = floor_["rewards"][1]});
        widget.get<Text>("txt_reward").set(floor_["rewards"][2]);
        Text level = widget.get<Text>("txt_level").set(floor_["challengeLv"].str() + LangConst("common_level"));
        level.setColor(metTint(hasLevel()));
        Layout::arrange(widget.get("lay_info"));
    }

    // Marks the floors of the group as done, next or locked. With 8 next in a group of 6 to 10,
    // floors 6 and 7 are done, 8 is lit and 9 and 10 are locked. When all is cleared, next is
    // above each floor, so all are marked done and nothing moves.
    void showGrade(int next) const {
        constexpr int kInGrade = 5;
        List floors;
        for (const Value& row : getGameTowersByGrade(floor_["jieJi"]).items()) floors.push(row["num"]);
        // Sorted by number, because the storeys are filled from the lowest floor up whatever the
        // order of the rows.
        floors.sort([](const Value& a, const Value& b) { return a.num() < b.num(); });
        for (int at = 1; at <= kInGrade; ++at) {
            // A group with fewer than five floors yields 0 here, and the storey is hidden.
            int floor = floors[at].i();
            Node storey = widget.get<Text>("txt_towerfloor" + std::to_string(at)).set(LangConst("tower_floor", floor)).parent();
            storey.setVisible(floor > 0);
            storey.get("img_light").setVisible(floor == next);
            Image mark = storey.get<Image>("img_state");
            if (floor == next) mark.load("mota_daoleft.png");
            else mark.load(floor > next ? "mota_suo.png" : "mota_over.png");
            Node second = storey.get("img_second").setVisible(floor == next);
            if (floor != next) continue;
            // Opposite angles, so that the two pictures swing against each other.
            rock(mark, -10);
            rock(second, 10);
        }
    }

    static void rock(Node mark, float degrees) {
        constexpr double kSwing = 0.2;
        // One swing there and back takes 0.4 s, and it has no end of its own.
        mark.run(act::forever(act::sequence({act::rotateTo(kSwing, degrees), act::rotateTo(kSwing, -degrees)})));
    }

    void challenge() const {
        // Both refusals come before anything is closed, so the window stays open after them.
        if (isOnTowerMap()) return MyUtil::showTxtTips("正在挑战中，不能再次挑战");
        if (!hasLevel()) return net().showError("e_22024");
        net().enterMap(floor_["mapId"], "autofight");
        close();
        if (LayerManager::isPanelOpened("Panel_xianshi_task")) LayerManager::close("Panel_xianshi_task");
    }

    Value floor_;                                  // the row of the next one, or of the last
};
PANEL(Panel_tower);

// For who lacks the money to raise the pet.
class Panel_totower : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_herotomota.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/transfer_task.png", true);
        // The tower is opened before the pet's window and this one are closed.
        widget.get("btn_gotonpc").onClick([this] {
            LayerManager::open("Panel_tower");
            LayerManager::close("Panel_pet_base");
            close();
        });
        return widget;
    }
};
PANEL(Panel_totower, .layerLv = 3, .shade = 1);
