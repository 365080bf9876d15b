// The skill page: the skills of the player's job, one of them at its present and its next level, and the button that learns or
// raises it. It is the first tab of the skill window, and a window of its own for the hot key and for links.
#include <algorithm>

#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/net/state/skill_list.h"
#include "app/panels/skills/skill_parts.h"
#include "app/ui/hosts/own_window.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Skills;
using SkillList::LevelCheck;

namespace {

// Keeps a list of skills beside the details of the chosen one, and sends the request to learn or
// raise it. Choosing a row runs select, which stores the entry in entry_ and its check in check_,
// then redraws the marks, both levels, the advice and the buttons from these two. raise acts on
// check_ and changes no level itself. The change comes back as an event, on which refresh redraws
// the rows and selects the same row again, so that check_ is worked out anew. Entries with a
// previd depend on gear and have no button to learn or raise them.
constexpr int kFullBarGlow = 470015, kCanRaiseGlow = 470290, kRaised = 470039;
constexpr int kTiers = 3;
constexpr char kLevelText[] = "#ffe4b2";

// The top level is read from the row of level 1, as the rows of an entry are counted from 1.
int topLevelOf(const Value& entry) { return entry["items"][1]["maxLv"].i(); }

// Where a skill that is not learnt can be had
void openSource(int prefix) {
    constexpr int kCutting = 140000, kBeastArt = 190001;
    if (prefix == Const::SKILL_YINSHEN) {
        if (ActiveManager::activeIsOpen(Const::Activity_First)) LayerManager::open("Panel_firstrecharge", {}, false, true);
    } else if (prefix == kCutting) {
        Value status = ActiveManager::getSubActiveStatus(Const::Activity_Czth, Const::Activity_Czth_ddqg, true);
        // The offer is opened while it exists and has not been taken; otherwise the way leads to
        // the shop.
        if (status && status != Const::Active_HasGet) LayerManager::open("Panel_czth", Const::Activity_Czth_ddqg);
        else LayerManager::open("Panel_shop", {{"pre", Record{{"name", "Panel_skill_upgrade"}}}});
    } else if (prefix == kBeastArt) {
        if (ActiveManager::activeIsOpen(Const::Activity_cwfj)) LayerManager::open("Panel_hd_ssay", Const::Activity_cwfj);
        else LayerManager::open("Panel_bag", "4_1,3");
    } else {
        LayerManager::open("Panel_xianshi_task", {{"panel", "skill"}});
    }
}

void setAutoStealth(bool on) {
    // The setting is sent through net() and also written to the local configuration, which is
    // saved after the new value is set.
    net().sendSaveSetInfo(Const::net_set_auto_yinshen, on ? "1" : "0");
    UserConfig::setConf("IsAutoYinShenSkill", on ? 1 : 0);
    UserConfig::save();
}

// A row of the list ----------------------------------------------------------------------------------------------

std::string costText(const Value& entry, const LevelCheck& check) {
    if (entry["previd"]) return check.level >= topLevelOf(entry) ? "已满级" : gearText(check.row, check.isLearnt(), GearColor::Quality);
    Value need = check.needs.needItem[1];
    if (!need) return "";
    // The count is coloured by whether the player holds enough; the name takes the same colour
    // once the skill is learnt.
    const char* color = holds(need["id"], need["count"]) ? kMet : kShort;
    const char* nameColor = check.isLearnt() ? color : "";
    return formatText("消耗：%s%s", {ItemConst::getItemRichName(need["id"], ItemConst::ownJob, true, nameColor),
                                     colored("×" + need["count"].str(), color)});
}

void showProficiency(Node cell, const LevelCheck& check) {
    std::optional<double> need = check.needs.needExp;
    ProgressBar bar = cell.get<ProgressBar>("bar_img");
    // Testing for a full bar first keeps the division below away from a missing need and from a
    // need of 0. With 30 of 120 the bar stands at 25 percent.
    bool isFull = !need || check.exp >= *need;
    bar.setPercent(isFull ? 100 : static_cast<float>(100 * check.exp / *need));
    cell.get<Text>("text").set(need ? numberText(check.exp) + "/" + numberText(*need) : "MAX");
    if (need && isFull) MyUtil::showBinEffect(kFullBarGlow, bar, {.offset = {3, -3}, .scaleX = 1.13f});
    else MyUtil::removeBinEffectFrom(bar);
}

void showRow(Node cell, const Value& entry) {
    LevelCheck check = SkillList::checkLvup(entry["id"]);
    bool isSecond = bool(entry["previd"]);
    showIcon(cell.get("Image_20"), check.row).setGary(isSecond && !check.isLearnt());
    cell.get("img_arrow").setVisible(isSecond);
    // A redraw takes the selection mark off and select puts it back, so a refresh has to be
    // followed by a selection.
    cell.get("Image_14").setVisible(false);
    cell.get<Text>("text_name").set(entry["name"]);

    bool hasSwitch = check.isLearnt() && entry["id"] == Const::SKILL_YINSHEN;
    std::string level = check.isLearnt() ? colored(std::to_string(check.level), kMet) + "级" : "<font color='#FF0000'>未学习</font>";
    cell.get<UIRichText>("text_lv").setString(hasSwitch ? "自动：" : level);
    cell.get<CheckBox>("auto_use").setSelected(G_IsAutoYinShenSkill > 0).onChange(setAutoStealth).setVisible(hasSwitch);
    Layout::arrange(cell.get("lay_name"));

    // First comes the practice, then the books.
    bool waitsForItems = !check.needs.needItem.empty() && check.exp >= check.needs.needExp.value_or(0);
    // The bar stays until the practice is done. With 80 of 100 and a book needed it is shown; at
    // 100 of 100 it gives way to the cost. If no item is needed, the full bar stays.
    bool showsBar = check.isLearnt() && !isSecond && !waitsForItems;
    cell.get("bar_bg").setVisible(showsBar);
    cell.get("text_cost").setVisible(!showsBar);
    if (showsBar) showProficiency(cell, check);
    else cell.get<UIRichText>("text_cost").setString(costText(entry, check));
}

// A level of the chosen skill ------------------------------------------------------------------------------------

// "label&detail": the label is shown, and the button beside it tells the detail.
void showEffect(Node line, const Value& text) {
    // Text without a "&" counts as no effect and hides the button. The parts are copied into the
    // handler, which runs after this function has returned.
    std::vector<std::string> parts = util::split(text.str(), "&");
    bool hasDetail = parts.size() > 1;
    line.get<Text>("txt_value").set(hasDetail ? parts[0] : "无");
    line.get("Button").setVisible(hasDetail).onClick([parts] {
        if (parts.size() > 1) LayerManager::open("Panel_sys_desc", {{"title", "技能说明"}, {"desc", parts[1]}});
    });
}

void showLevel(Node view, const Value& row) {
    view.get("Panel_1").setVisible(bool(row));
    if (!row) return;
    showEffect(view.get("lay_special"), row["desc2"]);
    showEffect(view.get("lay_top"), row["desc3"]);
    std::string desc = row["desc"].str();
    if (row["id"] == Const::SKILL_YINSHEN) util::replaceAll(desc, "<br/>", "");
    // A cd of 10000 with a buff factor of 0.8 gives 8 seconds.
    double seconds = row["cd"].num() / 1000 * BuffManager::getSkillCdByTempId(row["id"]);
    view.get<UIRichText>("txt_desc").setString(colored(desc, kLevelText));
    view.get<UIRichText>("txt_damage")
        .setString(LangConst("skill_tips_damage") + colored(row["desc1"] ? row["desc1"].str() : "无", kLevelText));
    view.get<UIRichText>("txt_cd").setString("冷却时间：" + colored(numberText(seconds) + LangConst("time_section"), kMet));
}

}  // namespace

class Panel_skill_upgrade : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_skill_base.csb");
        // The frame has to be put round the page before the lookups below, since widget then
        // stands for the framed window.
        if (host.empty()) widget = inOwnWindow(widget, "UI_skill_frame.csb");
        MyUtil::bindHelp(widget.get("btn_help"), "jineng");
        widget.get("btn_duihuan").onClick([] { LayerManager::open("Panel_key_base"); });
        widget.get("btn_duihuan_0").onClick([this] { raise(); });
        // entry_ is read at the tap, so the handler is set once and follows the selection.
        widget.get("img_txt_wxx").get("Button").onClick([this] { openSource(entry_["id"].i()); });

        Value entries = SkillList::getData();
        list_ = Com_listView(widget.get("ListView_1"), entries, showRow);
        list_.addSelectListener([this](Node cell, const Value& entry) { select(cell, entry); }, [](Node cell) {
            cell.get("Image_14").setVisible(false);
        });
        int index = SkillList::firstToRaise(entries);
        list_.setSelected(index).jumpToIndex(index);
        on(EVENT_SKILL_CHANGE, [this] {
            refresh();
            MyUtil::showBinEffect(kRaised, list_.getItemAtIndex(list_.getSelected()), {.loop = 1});
        });
        on(EVENT_SKILL_EXP_CHANGE, [this] { refresh(); });       // also what is left after a rise
        return widget;
    }

private:
    void refresh() { list_.refresh().setSelected(list_.getSelected()); }

    void select(Node cell, const Value& entry) {
        cell.get("Image_14").setVisible(true);
        entry_ = entry;
        // Has to come before the steps below, which read the choice from entry_ and check_ instead
        // of taking it as an argument.
        check_ = SkillList::checkLvup(entry["id"]);
        showTiers();
        showNow();
        showNext();
        showAdvice();

        Button button = widget.get<Button>("btn_duihuan_0");
        button.setTitle(check_.isLearnt() ? "升级" : "学习").setVisible(!entry["previd"]);
        widget.get("btn_duihuan").setVisible(!entry["previd"]);
        if (check_.canLvup) MyUtil::showBinEffect(kCanRaiseGlow, button, {.offset = {0, -2}, .scaleX = 1.24f});
        else MyUtil::removeBinEffectFrom(button);
    }

    // The levels at which the icon gets its next mark
    void showTiers() const {
        Value rows = entry_["items"];
        List steps;
        // Stops at the first level without a row. If smallicon is 1 at levels 1 and 2 and becomes
        // 2 at level 3, then level 3 is a step.
        for (int level = 1; rows[level]; ++level)
            if (rows[level]["smallicon"].num() > rows[level - 1]["smallicon"].num()) steps.push(rows[level]);
        for (int tier = 0; tier < kTiers; ++tier) {
            Node place = widget.get("skill_2_" + std::to_string(tier));
            // steps counts from 1. A tier past its end gives an empty row and hides its place;
            // steps beyond the third are not shown.
            Value row = steps[tier + 1];
            place.setVisible(bool(row));
            showIcon(place.get("node_skill"), row);
            place.get<Text>("txt_level").set(row["lv"].str() + "级进阶");
        }
        widget.get("txt_no_tier").setVisible(steps.empty());
    }

    void showNow() const {
        Node view = widget.get("Image_now");
        Node mark = view.get("img_txt_wxx");
        mark.setVisible(!check_.isLearnt());
        for (const char* part : {"Button", "Text", "Text_0"}) mark.get(part).setVisible(!entry_["previd"]);
        std::string title = check_.isLearnt() ? LangConst("skill_title", entry_["name"], check_.level)
                                              : entry_["name"].str() + " " + LangConst("skill_no_lv");
        view.get<Text>("Text_1_2_0").set(title);
        showLevel(view, check_.isLearnt() ? check_.row : Value());
    }

    void showNext() const {
        Node view = widget.get("Image_next");
        // A level of 0 or below gives 1 as the next. At level 5 of 5 the next would be 6, so isTop
        // holds and the mark replaces the title and the details.
        int level = std::max(1, check_.level + 1);
        bool isTop = level > topLevelOf(entry_);
        view.get("img_txt_wxx").setVisible(isTop);
        view.get<Text>("Text_1_2_0").set(LangConst("skill_title", entry_["name"], level)).setVisible(!isTop);
        widget.get("btn_duihuan_0").setGray(isTop);
        showLevel(view, isTop ? Value() : entry_["items"][level]);
    }

    void showAdvice() const {
        std::string text;
        if (!entry_["previd"]) text = howToRaise(entry_["id"]);
        else if (check_.level < topLevelOf(entry_)) text = gearText(check_.row, check_.isLearnt(), GearColor::ByWearing);
        // The text is empty for a gear skill at its top, and then the note of the full level is
        // shown. An empty answer from howToRaise leads there too.
        widget.get<UIRichText>("txt_advice").setString(text.empty() ? "<font color='#FF0000'>已满级</font>" : text);
    }

    void raise() {
        if (check_.canLvup) {
            // intValue is 1 to raise a learnt skill and 0 to learn a new one.
            ask(C_361_IntStrMsg, {{"strValue", check_.skillId.str()}, {"intValue", check_.isLearnt() ? 1 : 0}});
            return;
        }
        // A skill that is not learnt gets a fixed message. A learnt one gets the error of its
        // check with what is missing, or nothing when there is no error code.
        if (!check_.isLearnt()) net().showErrTxt(LangConst("skill_no_lv"));
        else if (!check_.errorCode.empty()) net().showError(check_.errorCode, List{check_.missing});
    }

    Com_listView list_;
    Value entry_;                                  // the chosen one
    // Belongs to entry_ and is as old as the last selection; select sets the two together.
    LevelCheck check_;
};
PANEL(Panel_skill_upgrade);
