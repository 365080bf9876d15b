// A tool for game masters: it changes how skills and buffs look, in the design rows that the running client holds. Nothing is saved.
#include <cctype>
#include <charconv>
#include <cmath>

#include "app/control/skill/SkillControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/skills.h"
#include "app/panels/skills/skill_parts.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

// Kept outside the panel, so that a reopened window returns to the same rows. The position for
// buffs counts within the filtered list and not within all buffs.
UntilLogout<int> curEditSkill(1), curEditBuff(1);  // positions in the two lists
UntilLogout<std::string> filter_buff;

constexpr int kEffects = 3;                        // at the caster, and at each target
constexpr int kAllClasses = 3;                     // a row's "pro"

struct Control {
    int tag;                                       // its position in a buff's "pars"
    const char* node;
};
// clang-format off
constexpr Control kFlags[] = {
    {Const::BUFF_TAG_MOVE, "checkbox_move"}, {Const::BUFF_TAG_ATTACK, "checkbox_attack"}, {Const::BUFF_TAG_FLY, "checkbox_transfer"},
    {Const::BUFF_TAG_YINCANG, "checkbox_yinshen"}, {Const::BUFF_TAG_YINCHANG, "checkbox_yinchang"},
    {Const::BUFF_TAG_FREEZE, "checkbox_freeze"}, {Const::BUFF_TAG_SKILL, "checkbox_skill"}};
// clang-format on
constexpr Control kEffectIds[] = {{Const::BUFF_TAG_EFFECT, "img_self"}, {Const::BUFF_TAG_HEAD_EFFECT, "img_head"}};

// What is typed and is no number counts as 0.
double typedNumber(const std::string& text) {
    double number = numberOf(text);
    return std::isfinite(number) ? number : 0;
}

uint32_t typedColor(const std::string& text) {
    // Parsed as plain hexadecimal: "FF8000" gives 16744448. std::from_chars knows no prefix, so
    // "#FF8000" leaves the 0, and "0xFF" stops after its first digit with 0 as well. A number too
    // large for 32 bits also leaves 0.
    uint32_t color = 0;
    std::from_chars(text.data(), text.data() + text.size(), color, 16);
    return color;
}

Value typedList(const std::string& text) {
    List numbers;
    // A piece that is no number still takes its place: "3,x,5" becomes 3, 0, 5.
    for (const Value& piece : util::splitList(text, ",").items()) numbers.push(typedNumber(piece.str()));
    return numbers;
}

std::string joined(const Value& list) {
    std::string text;
    for (const Value& item : list.items()) util::addPart(text, ",", item.str());
    return text;
}

std::string lowered(std::string text) {
    for (char& c : text) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return text;
}

// The first row of each skill that the player's job can have. Level 0 is never cast and has no look: saving it would wipe the others'.
Value editableSkills() {
    List rows;
    Record seen;
    for (const Value& row : GameConfigManager::getGameSkills().items()) {
        Value job = row["pro"];
        // Level 0 is passed over before the id is marked as seen, so a later level can still stand
        // for the skill: of levels 0, 1 and 2 in that order, the row of level 1 is taken.
        if (seen[row["id"]] || row["lv"] == 0) continue;
        if (job && job != kAllClasses && job != Skills::kEveryJob && job != net().mJob) continue;
        seen.set(row["id"], true);
        rows.push(row);
    }
    return rows;
}

Value filteredBuffs() {
    List rows;
    // Upper and lower case count as equal, and an empty filter finds every row. The sort below
    // compares ids as text, so "10" comes before "9".
    for (const Value& row : GameConfigManager::gameBuffs.rows().items())
        if (lowered(row["id"].str()).find(lowered(*filter_buff)) != std::string::npos) rows.push(row);
    rows.sort([](const Value& a, const Value& b) { return a["id"].str() < b["id"].str(); });
    return rows;
}

}  // namespace

// Choosing a row in a list fills the boxes of its page, and saving or generating writes the boxes
// back into the rows. skill_ and buff_ refer to the design rows themselves, so genbuff() changes
// what the client uses by setting a field of buff_. The two pages work independently of each
// other.
class Panel_skill_edit : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_skill_edit.csb");
        skillPage_ = widget.get("Panel_skill");
        buffPage_ = widget.get("Panel_buff");
        tabs_ = Com_tab({widget.get("btn_skill"), widget.get("btn_buff")}, [this](int tab) {
            skillPage_.setVisible(tab == 1);
            buffPage_.setVisible(tab == 2);
        });
        initSkill();
        initBuff();
        return widget;
    }

private:
    // Skills -----------------------------------------------------------------------------------------------------

    void initSkill() {
        Com_listView list(skillPage_.get("list_skill"), editableSkills(),
                          [](Node cell, const Value& row) { cell.get<Text>("title").set(row["name"].str() + "\n" + row["id"].str()); });
        // Added before setSelected(), so that the first selection already fills the boxes.
        list.addSelectListener([this](Node, const Value& row, int index) { selectedSkill(row, index); });
        list.setSelected(curEditSkill).jumpToIndex(curEditSkill);
        skillPage_.get("btn_save").onClick([this] { saveSkill(); });
        skillPage_.get("btn_default").onClick([this] { SkillControl::setPublicSkill(skill_["id"].i()); });
        skillPage_.get("btn_cd").onClick([] { net().sendGMessage("gmexp;-31"); });
    }

    EditBox effectBox(const char* stem, int number) const { return skillPage_.get<EditBox>(stem + std::to_string(number)); }

    void selectedSkill(const Value& row, int index) {
        skill_ = row;
        curEditSkill = index;
        skillPage_.get<EditBox>("img_action").set(joined(row["action"]));
        for (int i = 1; i <= kEffects; ++i) {
            effectBox("img_self", i).set(joined(row["selfEffect"][i]));
            effectBox("img_hit", i).set(joined(row["hitEffect"][i]));
        }
    }

    // Each stands at the number of its box; an empty box leaves a gap.
    Value typedEffects(const char* stem) const {
        List effects;
        for (int i = 1; i <= kEffects; ++i) {
            std::string text = effectBox(stem, i).text();
            // The gap keeps later boxes at their numbers: "5,6", nothing and "7" give three
            // entries with an empty second one. Empty entries at the end are then cut off, so
            // "5,6" alone gives a list of one, and three empty boxes give an empty list.
            effects.push(text.empty() ? Value() : typedList(text));
        }
        while (!effects.empty() && !effects[effects.size()]) effects.remove(effects.size());
        return effects;
    }

    void saveSkill() const {
        for (const Value& row : GameConfigManager::getGameSkills().items()) {
            // The list shows one row for a skill, but the look is written to all rows with its id,
            // whatever their level. The boxes are read again for each row, so no two rows share a
            // list.
            if (row["id"] != skill_["id"]) continue;
            row.set("action", typedList(skillPage_.get<EditBox>("img_action").text()));
            row.set("selfEffect", typedEffects("img_self"));
            row.set("hitEffect", typedEffects("img_hit"));
        }
    }

    // Buffs ------------------------------------------------------------------------------------------------------

    EditBox buffBox(const char* node) const { return buffPage_.get<EditBox>(node); }

    void initBuff() {
        buffs_ = Com_listView(buffPage_.get("list_skill"), List{}, [](Node cell, const Value& row) {
            cell.get<Text>("title").set(row["id"]);
        });
        buffs_.addSelectListener([this](Node, const Value& row, int index) {
            curEditBuff = index;
            selectedBuff(row);
        });
        buffBox("img_filter").set(*filter_buff);
        buffPage_.get("btn_filter").onClick([this] {
            filter_buff = buffBox("img_filter").text();
            showAllBuff();
        });
        buffPage_.get("btn_gen").onClick([this] { genbuff(); });
        buffPage_.get("btn_add").onClick([this] {
            // Run first, so that the row has the boxes' current values when the buff is told.
            genbuff();
            tellBuffs({{"lastTime", buff_["lastTime"]}, {"count", 1}, {"counter", 1}});
        });
        buffPage_.get("btn_remove").onClick([this] { tellBuffs({{"count", 0}}); });
        showAllBuff();
    }

    void showAllBuff() {
        Value rows = filteredBuffs();
        // The remembered position may lie past the end of a newly filtered list: at position 12
        // with 4 rows left, the first is chosen. With no rows at all, buff_ becomes empty, and
        // genbuff() and tellBuffs() then do nothing.
        int index = rows[*curEditBuff] ? *curEditBuff : 1;
        buffs_.setData(rows);
        if (rows.empty()) selectedBuff({});
        else buffs_.setSelected(index).jumpToIndex(index);
    }

    void selectedBuff(const Value& row) {
        buff_ = row;
        Value pars = row["pars"];
        Value color = pars[Const::BUFF_TAG_COLOR];
        for (const Control& flag : kFlags) buffPage_.get<CheckBox>(flag.node).setSelected(pars[flag.tag].num() > 0);
        for (const Control& effect : kEffectIds) buffBox(effect.node).set(pars[effect.tag].num() > 0 ? pars[effect.tag].str() : "");
        // Written without a prefix, in the form that typedColor() reads back: 16744448 appears as
        // FF8000. A color that is missing or 0 leaves the box empty.
        buffBox("img_color").set(color.isNumber() && color.num() > 0 ? formatText("%X", {color}) : "");
        buffBox("img_result").set(joined(pars));
    }

    void genbuff() const {
        if (!buff_) return;
        // Built anew from zeros, one entry for each tag below BUFF_TAG_MAX, so that an entry's
        // position is its tag. The row's old values aren't carried over: a tag without a control
        // on this page ends as 0. anySet affects only the result box, and the zeros are stored
        // even if nothing was set.
        List pars;
        for (int tag = 1; tag < Const::BUFF_TAG_MAX; ++tag) pars.push(0);
        bool anySet = false;
        auto set = [&](int tag, double value) {
            pars.set(tag, value);
            anySet = true;
        };
        for (const Control& flag : kFlags)
            if (buffPage_.get<CheckBox>(flag.node).selected()) set(flag.tag, 1);
        for (const Control& effect : kEffectIds)
            if (std::string text = buffBox(effect.node).text(); !text.empty()) set(effect.tag, typedNumber(text));
        if (std::string text = buffBox("img_color").text(); !text.empty()) set(Const::BUFF_TAG_COLOR, typedColor(text));
        buffBox("img_result").set(anySet ? joined(pars) : "");
        buff_.set("pars", pars);
    }

    // As if the server had told of the chosen buff on the own character
    void tellBuffs(const Value& entry) const {
        // The entry goes through BuffManager::updateBuff() in the shape of a message, and nothing
        // is sent to the server from here. The remove button takes the same way with a count of 0.
        if (!buff_) return;
        entry.set("id", buff_["id"]);
        entry.set("buffid", buff_["id"]);
        BuffManager::updateBuff({{"msg", Record{{"id", net().mId}, {"buffers", List{entry}}}}});
    }

    Node skillPage_, buffPage_;
    Com_tab tabs_;
    Com_listView buffs_;
    Value skill_, buff_;                           // the chosen rows
};
PANEL(Panel_skill_edit, .notHideMainUI = true);
