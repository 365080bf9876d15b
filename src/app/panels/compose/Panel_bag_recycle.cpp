// Turns equipment of the bag into money and artefact value: picked by its level or by hand, or later by itself.
#include <algorithm>
#include <set>

#include "app/UserConfig.h"
#include "app/const/item_types.h"
#include "app/const/privileges.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/items.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/net/state/disposal.h"
#include "app/panels/compose/artefact_gauge.h"
#include "app/ui/answers.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/items/recycled.h"
#include "app/ui/widgets/Com_top_money.h"
#include "app/ui/widgets/empty_list.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

namespace {

using GameConfigManager::getItemInfo;

// The grades 1 to 7 are five levels each; the last one is the equipment of the fierce beasts.
constexpr const char* kGrades[]{"01-05", "06-10", "11-15", "16-20", "21-25", "26-30", "31-35", "xiong"};
// Both the edges of the grades and the steps of the automatic choices for ordinary equipment are
// worked out from kLevelsAGrade, so changing it moves the two together, but not the names in
// kGrades.
constexpr int kBeastGrade = 8, kLevelsAGrade = 5, kColumns = 5;

// Grades 1 to 7 go by level with the lower edge left out: grade 3 takes levels above 10 and up to
// 15. The beast grade looks at the place on the body and ignores the level.
bool isOfGrade(const Value& item, int grade) {
    Value row = getItemInfo(item["id"]);
    if (grade == kBeastGrade) return row["place"].i() >= ItemConst::HUNDUN && row["place"].i() <= ItemConst::TAOWU;
    return row["level"].i() > (grade - 1) * kLevelsAGrade && row["level"].i() <= grade * kLevelsAGrade;
}

bool beatsWorn(const Value& item) { return net().isBatterthanWear(item); }

// The kind is tested first, so a piece of kind 35 gives false whatever the artefact wears.
bool beatsArtefact(const Value& item) {
    constexpr int kNotForArtefacts = 35;
    return getItemInfo(item["id"])["type2"] != kNotForArtefacts && net().isBatterthanShenQiWear(item["id"]);
}

// This is the rule for picking by a tick, stricter than isOfGrade. Nothing better than the worn
// piece goes with a grade. The beast grade asks no more than that, while the level grades also
// demand a place up to SHOES, a piece no better than the artefact's, and the consent of
// checkEquipCanRecycle.
bool goesWithGrade(const Value& item, int grade) {
    if (!isOfGrade(item, grade) || beatsWorn(item)) return false;
    Value row = getItemInfo(item["id"]);
    return grade == kBeastGrade || (row["place"].i() <= ItemConst::SHOES && !beatsArtefact(item) && checkEquipCanRecycle(row));
}

// During these the coins fly to the HUD.
bool isTaughtByTask() {
    constexpr const char* kTasks[]{"T10101102", "T10101202", "T10101302", "T10101309", "T10101502", "T10101504", "T10101507", "T10101512"};
    return std::ranges::any_of(kTasks, [task = TaskControl::getMainTaskId()](const char* id) { return task == id; });
}

}  // namespace

// pieces_ is what the grid shows, picks_ is what a request would send, and grades_ holds the
// ticks, which are kept in UserConfig. Ticks and taps change picks_ and refresh the expected
// gains. recycle() merely sends the picks; the reply starts the removal, which shows the gains
// first and ends in forget().
class Panel_bag_recycle : public Panel {
public:
    // The order matters: bindGrades() picks from pieces_, so readBag() has to come before it, and
    // updateUI() comes last so that the first drawing already has the marks and gains of the saved
    // ticks.
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_recover.csb");
        gauge_.build(widget.get("img_bar_bg"));
        // The drawer ignores the value it is handed and looks the record up in pieces_ by index,
        // so every change of pieces_ must be followed by updateUI().
        cells_ = Com_listView(widget.get("list_bag"), 0, {.itemModel = Com_item::create()}, [this](Com_item cell, const Value&, int index) {
            showCell(cell, pieces_[index]);
        });
        readBag();
        bindGrades();
        // The equipment choices run 5, 10 and so on to 35; those for the beasts run from 3 to 9 in
        // steps of one.
        bindAutomatic("img_grade", "list_equip_grade", "IsRecycle", kLevelsAGrade, kLevelsAGrade);
        bindAutomatic("img_monster", "list_equip_monster", "IsRecycleMonster", 3, 1);
        widget.get("btn_bag").onClick([this] { tidy(); });
        var.set("btn_huishou", widget.get("btn_huishou").onClick([this] { recycle(); }));
        on(S_1234_RecycleResp, ifGranted([this](const Value& body) { showRecycled(body); }));
        updateUI();
        return widget;
    }

    void onOpen(const Value&) override {
        Com_top_money::createTo(widget);
        if (isTaughtByTask()) PromptManager::reSetTopNode();
        LayerManager::close("Panel_bag_full");
    }

    // The bag comes back only on an ordinary close. The settings are saved either way, because
    // setGrade() and the drop-downs do no more than set them.
    void onClose(bool byDispose) override {
        if (!byDispose && LayerManager::isPanelOpened("Panel_bag")) LayerManager::setPanelVisible("Panel_bag", true);
        UserConfig::save();
    }

private:
    // Copies: the pieces stay in the grid for a moment after they have left the bag.
    void readBag() {
        auto isRecyclable = [](const Value& item) {
            Value row = getItemInfo(item["id"]);
            return row["fenJiePar"] && row["type"] == EquipType::kRole;
        };
        pieces_ = bagItems(isRecyclable).copy();
    }

    void updateUI() {
        constexpr int kLeastRows = 5;
        cells_.setData(cellsInWholeRows(pieces_.size(), kColumns, kLeastRows));
        sayIfEmpty(cells_, pieces_.empty());
        refreshGold();
    }

    // An empty record is allowed here and in pick(), for cells of the grid that hold no piece. The
    // better mark uses the same two tests for which pick() refuses a piece.
    void showCell(const Com_item& cell, const Value& item) {
        cell.set({.itemInfo = item, .clickCall = [this, cell, item] { pick(cell, item); }});
        cell.setIsBetter(item && (beatsWorn(item) || beatsArtefact(item)));
        showPicked(cell, item && picks_.has(item));
    }

    void refreshGold() {
        widget.get<Text>("txt_money").set(MyUtil::formatNum(picks_.yield(ItemPicks::kMoney)));
        gauge_.setRecyclePreShow(picks_.yield("e_RecycleShengShou"));
    }

    // Picking ------------------------------------------------------------------------------------------------------

    void pick(const Com_item& cell, const Value& item) {
        // Each refusal returns before the toggle, so a refused piece leaves the picks and the
        // gains as they were.
        if (!item) return;
        if (!ItemConst::isEquipment(item["id"])) return net().showErrTxt("此物品不可以回收");
        if (beatsWorn(item)) return net().showErrTxt("装备属性高于身上装备，不可以回收");
        if (beatsArtefact(item)) return net().showErrTxt("装备属性高于神器装备，不可以回收");
        showPicked(cell, picks_.toggle(item));
        refreshGold();
    }

    void bindGrades() {
        // The saved ticks are read before the boxes are made, since each box takes its first state
        // from grades_.
        for (const Value& grade : UserConfig::getConf("recycleGrade").items()) grades_.insert(grade.i());
        for (int grade = 1; grade <= kBeastGrade; ++grade) {
            // The names count from 0 and the grades from 1: grade 1 gives "btn_01-05" and grade 8
            // "btn_xiong".
            std::string node = std::string("btn_") + kGrades[grade - 1];
            CheckBox box = widget.get<CheckBox>(node).setSelected(grades_.contains(grade));
            // Bound after the saved tick is set, so restoring it does not run setGrade(), which
            // would write the setting and redraw for each box. The picks of a restored tick are
            // added directly below.
            box.onChange([this, grade](bool ticked) { setGrade(grade, ticked); });
            var.set(node, box);
            if (box.selected()) pickGrade(grade);
        }
    }

    void pickGrade(int grade) {
        for (const Value& item : pieces_.items())
            if (goesWithGrade(item, grade)) picks_.add(item);
    }

    // Ticking adds what goesWithGrade() lets through, but unticking goes by isOfGrade() alone, so
    // pieces picked by hand leave as well: unticking grade 2 drops every pick of levels 6 to 10.
    void setGrade(int grade, bool ticked) {
        if (ticked) {
            grades_.insert(grade);
            pickGrade(grade);
        } else {
            grades_.erase(grade);
            picks_.removeIf([grade](const Value& item) { return isOfGrade(item, grade); });
        }
        // The whole set is written anew each time, in rising order because grades_ is a std::set.
        List saved;
        for (int number : grades_) saved.push(number);
        UserConfig::setConf("recycleGrade", saved);
        updateUI();
    }

    // Reads the bag again, which brings in pieces that arrived since the window was built. The
    // ticks and picks_ are not touched.
    void tidy() {
        constexpr double kRest = 10;
        readBag();
        updateUI();
        MyUtil::pauseButton(widget.get<Button>("btn_bag").setTitle(LangConst("finishing_bag_1")), kRest, LangConst("finishing_bag_2"));
    }

    // Recycling ----------------------------------------------------------------------------------------------------

    void recycle() {
        // With nothing picked no request goes out. The answer to ask() is handled by the listener
        // that init() sets up.
        const Value entries = picks_.entries();
        if (entries.empty()) return net().showErrTxt("未选中任何装备");
        ask(C_1234_Recycle, {{"list", entries}});
    }

    // Also after an automatic recycling.
    void showRecycled(const Value& answer) {
        // The gains are shown while pieces_ and picks_ still hold the recycled pieces, so forget()
        // must wait until the burst is over. The list of slots is captured by value, because the
        // reference to the answer does not last until then.
        showRecycleGains(answer, pieces_, picks_, cells_, {-3, -20});
        widget.after(kRecycleBurstSeconds, [this, slots = answer["list"]] { forget(slots); });
    }

    // The bag may have been sorted since the pieces were read.
    void forget(const Value& slots) {
        std::set<int> freed;
        for (const Value& slot : slots.items()) freed.insert(slot["intValue"].i());
        List kept;
        for (const Value& item : pieces_.items()) {
            // Slots are compared by where a piece lies now, not by the slot in its copy. If a copy
            // was read at slot 4, the piece now lies at 9 and 9 was freed, it goes. A piece no
            // longer found in the bag goes too, and both leave picks_ along with the grid.
            const Value held = net().getItemByRealId(ItemConst::packgeIndex, item["realId"].str());
            if (held && !freed.contains(held["currentIndexY"].i())) kept.push(item);
            else picks_.remove(item);
        }
        pieces_ = kept;
        updateUI();
    }

    // The setting is the number of the choice: 0 is off, then levels from the first one on.
    void bindAutomatic(const char* node, const char* list, const char* setting, int firstLevel, int levelStep) {
        constexpr int kLevels = 7;
        List labels{LangConst["autoRecycle_title_0"]};
        // Label 0 is the off choice, so choice n stands for firstLevel + (n - 1) * levelStep:
        // choice 2 is level 10 for equipment and level 4 for beasts.
        for (int i = 0; i < kLevels; ++i) labels.push(LangConst("autoRecycle_title", firstLevel + i * levelStep));
        auto hasCard = [] {
            bool has = net().checkVipLevel(Privilege::kByCard, Privilege::kStarCard);
            if (!has) net().showErrTxt(LangConst("vip_err_txt"));
            return has;
        };
        // Keeps the bare pointer, so callers must pass text that outlives the window, as the
        // literals in init() do.
        auto keepChoice = [setting](const Value& choice) { UserConfig::setConf(setting, choice); };
        dropDown(widget.get(node),
                 {.choices = DropDown::numbered(labels, 0),
                  .chosen = UserConfig::getConf(setting),
                  .picked = keepChoice,
                  .allowed = hasCard,
                  .list = list});
    }

    Value pieces_;
    ItemPicks picks_;
    std::set<int> grades_;                         // the ticked ones
    Com_listView cells_;
    ArtefactGauge gauge_;
};
PANEL(Panel_bag_recycle);
