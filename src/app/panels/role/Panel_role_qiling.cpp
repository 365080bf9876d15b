// The weapon-spirit tab: the worn spirits of one grade, and what those of all grades give together.
#include <array>
#include <map>

#include "app/const/system_ids.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/costs.h"
#include "app/panels/role/role_parts.h"
#include "app/ui/attributes/combat_power.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/hosts/closed_system.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// The place in kGrades is the number that grade_ holds, counted from 0; it picks the tab button
// and the block of slots as well.
struct Grade { const char *system, *bestSpirit; };
constexpr std::array<Grade, 3> kGrades{
    {{SystemId::kWeaponSpirit1, "QE1004005"}, {SystemId::kWeaponSpirit2, "QE2004005"}, {SystemId::kWeaponSpirit3, "QE3004005"}}};

// A grade has five positions for each kind, and then that of its best spirit.
struct Kind {
    const char* name;                              // its row in the layout, and its entry in the text "qiling_desc"
    int title;                                     // in the text "qiling_title"
};
// The order decides which positions a kind owns: atk has 0 to 4, def 5 to 9, hp 10 to 14. Moving
// an entry would put worn spirits under the wrong heading.
constexpr Kind kKinds[] = {{"atk", 2}, {"def", 3}, {"hp", 1}};
constexpr int kPerKind = 5, kBestPosition = 15, kPerGrade = 16;

// Collects the rows of all worn spirits, one add() for each, before anything is written to the
// screen.
struct Totals {
    std::map<std::string, std::array<double, 2>> sums;         // low and high, by attribute
    std::string skills;                            // one a line
    double power = 0;

    void add(const Value& row) {
        for (std::string stem : {"basicMP1", "basicMP2", "basicMP3", "addMP1", "addMP2", "addMP3", "addMP4", "addMP5", "addMP6"}) {
            Value attribute = row[stem + "Id"];
            Value value = row[stem + "Par"];
            // The power is added before the test below, so an attribute that the row hides from
            // the texts still counts in it.
            power += CombatPower::of(attribute, value);
            if (!attribute || attribute == row["tipshideatt"]) continue;
            // The first and the last element are taken as low and high, so a list of one value
            // counts for both. Rows with 10,20 and 5,8 add up to 15 and 28, which text() writes as
            // "15-28" for a range and as "15" otherwise.
            sums[attribute.str()][0] += value[1].num();
            sums[attribute.str()][1] += value[value.size()].num();
        }
        if (row["tipsskill"]) util::addPart(skills, "<br/>", row["tipsskill"].str());
    }

    std::string text(const std::string& attribute, bool isRange) const {
        auto sum = sums.find(attribute);
        if (sum == sums.end()) return "0";
        return numberText(sum->second[0]) + (isRange ? "-" + numberText(sum->second[1]) : "");
    }
};

void showTip(const Value& item) {
    Value takeOff = takeOffButton({{"posX", ItemConst::qiLing}, {"posY", item["currentIndexY"]}}, "taskOffQLEquip");
    TipsManager::show(item["id"], item, List{takeOff});
}

}  // namespace

// The cells belong to the selected grade, the totals to all three. select() stores the grade and
// redraws both, and an item change does the same for the present grade, while EVENT_QILING_CHANGE
// touches the dots alone. Most methods use grade_ as an offset, so they may run only after the
// first selection has replaced its start value -1.
class Panel_role_qiling : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_qiling.csb");
        MyUtil::downAndLoadTexture(widget.get("img_beijing"), "imgbg/bg_qilingbeijing.jpg");
        // The glow is made before the tabs, because showCells() switches it on and off.
        bestGlow_ = MyUtil::showBinEffect(Role::kInvitingGlow, cell(kBestPosition), {.createnew = true});
        MyUtil::regisTouchTipsListener(widget.get("lay_score"), {{"desc", LangConst["txt_sys_desc"]["qilinghunshi"]}});
        MyUtil::bindHelp(widget.get("btn_help"), "qiling");
        widget.get("txt_get").onClick([] { Role::leaveFor("Panel_jzboss_base", {{"tab", 3}}); });
        widget.get("btn_made_ql").onClick([this] { LayerManager::open("Panel_made_qiling", {{"bType", grade_}}); });
        widget.get<Text>("txt_attr_title").set(LangConst["ql_attr"]);
        buildGradeTabs();
        const Text score = widget.get<Text>("txt_score");
        followPurse(score, [score] { score.set(playerValue(Const::attr_qiling_score)); });

        on(EVENT_QILING_CHANGE, [this] { showDots(); });
        on(EVENT_ITEM_CHANGE, [this] {
            showCells();
            showTotals();
        });
        return widget;
    }

private:
    Node cell(int position) const { return widget.get("cell_" + std::to_string(position)); }
    Node gradeTab(size_t grade) const { return widget.get("btn_grade_" + std::to_string(grade)); }

    void buildGradeTabs() {
        for (size_t grade = 0; grade < kGrades.size(); ++grade) {
            // The state is stored for select(), which reads it in the tab control's callback; this
            // loop therefore has to finish before the control is created below.
            bool open = isOpen_[grade] = FunManager::isOpenById(kGrades[grade].system);
            Node tab = gradeTab(grade);
            tab.as<Button>().titleText().setVisible(open);
            tab.get("img_lock").setVisible(!open);
            if (open) continue;
            // Both pictures of a closed tab are replaced by the same one, so it looks alike
            // whether selected or not.
            for (const char* state : {"normalImg", "selectImg"}) tab.fields().set(std::string_view(state), "qilingye2.png");
        }
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int tab) { return select(static_cast<size_t>(tab) - 1); });
    }

    // The first grade shows at the start even while it is closed.
    bool select(size_t grade) {
        // While grade_ is still -1 a closed grade is let through. Later a closed one is refused
        // with the reason, and `false` leaves the present grade selected.
        if (!isOpen_[grade] && grade_ >= 0) {
            tellWhyClosed(kGrades[grade].system);
            return false;
        }
        // The new grade is stored before the drawing starts, since wornAt() and the titles read
        // it. Selecting the same grade again updates just the dots.
        if (std::exchange(grade_, static_cast<int>(grade)) != static_cast<int>(grade)) {
            showCells();
            showPreview(kGrades[grade].bestSpirit);
            showTotals();
        }
        showDots();
        return true;
    }

    void showCells() {
        for (int position = 0; const Kind& kind : kKinds) {
            Value title = LangConst["qiling_title"][grade_][kind.title];
            widget.get(std::string("lay_") + kind.name).get<Text>("txt_group").set(title);
            for (int i = 0; i < kPerKind; ++i) showCell(position++, title, kind.name);
        }
        Value bestTitle = LangConst["qiling_title_bast"][grade_];
        widget.get<Text>("txt_best_title").set(bestTitle);
        showCell(kBestPosition, bestTitle, "bast");
        // The glow marks a best spirit that is worn; an empty place has none.
        bestGlow_.setVisible(bool(wornAt(kBestPosition)));
    }

    // Each grade takes 16 slots in a row: position 3 of the third grade, whose grade_ is 2, is
    // slot 3 + 32 = 35.
    Value wornAt(int position) const { return net().getItemInfo(ItemConst::qiLing, position + kPerGrade * grade_); }

    void showCell(int position, const Value& title, std::string_view kind) {
        Value item = wornAt(position);
        Value tip{{"title", title}, {"desc", LangConst["qiling_desc"][kind]}};
        cell(position).onClick([tip] { LayerManager::open("Panel_touch_tips", tip); });
        cell(position).get("txt_slot").setVisible(!item);
        Role::showWorn(cell(position), item, [item] { showTip(item); }, false);
    }

    void showPreview(const Value& spirit) {
        MyUtil::setItemInfo(widget.get("node_preview"), {.id = spirit, .is_bind = 0});
        // The skill text is split at the full-width colon into the name before it and the effect
        // after it. Parts after a second colon would not show.
        Value skill = util::splitList(getItemInfo(spirit)["tipsskill"], "：");
        widget.get<Text>("txt_best_name").set(skill[1]);
        widget.get<Text>("txt_best_effect").set(skill[2]);
    }

    void showTotals() {
        Totals totals;
        // Slots 0 to 47 are read, so the totals do not depend on the grade in view. Empty slots
        // add nothing.
        for (int slot = 0; slot < kPerGrade * std::ssize(kGrades); ++slot)
            if (Value item = net().getItemInfo(ItemConst::qiLing, slot)) totals.add(getItemInfo(item["id"]));
        CombatPower::show(widget, totals.power);
        widget.get("lay_attack").get<Text>("txt_value").set(totals.text("mixAttack_zl_a", true));
        widget.get("lay_defence").get<Text>("txt_value").set(totals.text("mixDefense_zl_a", true));
        widget.get("lay_life").get<Text>("txt_value").set(totals.text("hp_zl_a", false));
        widget.get<UIRichText>("txt_skills").setString(totals.skills).setVisible(!totals.skills.empty());
        // The layout is arranged last, when the skill text has its content and its visibility.
        Layout::arrange(widget.get("lay_attr"));
    }

    // What can be made of the grade that shows is told on the button, of the others on their tabs.
    void showDots() {
        for (size_t grade = 0; grade < kGrades.size(); ++grade) {
            // The check counts grades from 1, the tabs from 0. The tab's dot is also set to off
            // for the grade in view, which clears one left from before it was selected.
            bool canMake = RedNodeManager::checkQiLingByType(static_cast<int>(grade) + 1);
            bool shows = static_cast<int>(grade) == grade_;
            RedNodeManager::showRed(gradeTab(grade), canMake && !shows);
            if (shows) RedNodeManager::showRed(widget.get("btn_made_ql"), canMake);
        }
    }

    Com_tab tabs_;
    Node bestGlow_;
    std::array<bool, kGrades.size()> isOpen_{};
    int grade_ = -1;
};
PANEL(Panel_role_qiling);
