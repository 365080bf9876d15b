// The two lines of acupoints, what they give together, and the awakening skill.
#include <algorithm>

#include "app/manager/config/awakening.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/checks.h"
#include "app/panels/awakening/awakening.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// Shows one line of acupoints as a strip with details of the chosen one, the sum of what both
// lines give, and the skills with their upgrade costs. Levels live in net(), not in the panel,
// which keeps just the line, the chosen acupoint and the strip. A raise sends a request, its store
// step adds 1 to the level, and its draw step rebuilds the parts that depend on it. Changes in the
// bag refresh the costs alone, with no request.
constexpr int kLines = 2;
constexpr int kOfLines = 1, kOfSkills = 2;         // the two lists of levels
constexpr int kKeyAcupoint = 2;

int levelOfLine(int line) { return net().getJueXingListByType(kOfLines, line).i(); }
int levelOfSkill(int type) { return net().getJueXingListByType(kOfSkills, type).i(); }

// The answer does not tell the level.
AskStep raisesLevelIn(int list) {
    // sent is the request itself, and its "intValue" is the line or the skill type, so the same
    // step serves both lists. The level is stored before the red dots are checked, so that the
    // check can see it.
    return [list](const Value&, const Value& sent) {
        net().setJueXingListByType(list, sent["intValue"], net().getJueXingListByType(list, sent["intValue"]).i() + 1);
        RedNodeManager::checkMainJueXing();
    };
}

std::string costLines(const Value& row) {
    std::string lines;
    // Config lists count from 1 and end at the first missing entry, so an absent row gives an
    // empty text.
    for (int i = 1; row["itemId"][i]; ++i) {
        const CostLine::Item cost{
            .id = row["itemId"][i], .need = row["itemCount"][i], .byQuality = true, .pattern = "%s:<font color='%s'>%d/%d</font>"};
        util::addPart(lines, "<br/>", CostLine::text(cost));
    }
    return lines;
}

// Attribute -> its one or two numbers, summed over the rows, in the order in which they first occur.
Value sumOfAttributes(const Value& rows) {
    Record sums;
    for (const Value& row : rows.items())
        for (int i = 1; Value attribute = row["magicIds"][i]; ++i) {
            if (!sums.has(attribute)) sums.set(attribute, List{});
            Value sum = sums[attribute];
            // Numbers are added place by place, and a place not yet filled counts as 0. Two rows
            // with 5, 10 and 3, 4 for one attribute give 8, 14.
            for (int end = 1; Value number = row["magicPars"][i][end]; ++end) sum.set(end, sum[end].num() + number.num());
        }
    return sums;
}

void showAttributes(Node list, const Value& rows) {
    List lines;
    for (const auto& [attribute, numbers] : sumOfAttributes(rows).fields())
        lines.push(MyUtil::getMagicAttrTxt(attribute.text(), numbers, {.colon = ":", .percent = MyUtil::Percent::OneDecimal}));
    Com_listView(list, lines, {.fadeIn = false}, [](Node cell, const Value& line) { cell.get<UIRichText>("txt_attr").setString(line); });
}

}  // namespace

class Panel_juexing : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_juxing_base.csb");
        Awakening::bindMapButton(widget.get("btn_get"));
        MyUtil::bindHelp(widget.get("btn_shuoming"), "juexing_main");
        widget.get("btn_up").onClick([this] { raiseLine(); });

        int first = !GuideManager::canRaiseJueXing(1) && GuideManager::canRaiseJueXing(2) ? 2 : 1;
        auto pickLine = [this](const Value& line) { changeLine(line.i()); };
        dropDown(widget.get("img_type"), {.choices = DropDown::numbered(LangConst["juexing_name"]), .chosen = first, .picked = pickLine});
        changeLine(first);
        showTotals();
        showSkills();
        // Bound after the strip and the skill list have been drawn, because the handler redraws
        // parts of both.
        on(EVENT_BAG_CHANGE, [this](const Value& event) { handleBagChange(event["msg"]); });
        return widget;
    }

private:
    Value rows() const { return getAllGameJueXingCfgs(line_); }
    int rowCount() const { return static_cast<int>(rows().size()); }

    // The strip ----------------------------------------------------------------------------------------------------

    void changeLine(int line) {
        // line_ starts at 0, which is no line, so the first call always goes through. Picking the
        // same line again keeps the chosen acupoint.
        if (line == line_) return;
        line_ = line;
        MyUtil::downAndLoadTexture(widget.get("img_top"), std::string("imgbg/") + (line == 1 ? "jxbg_top_7.png" : "jxbg_top_1.png"), true);
        showArtOver(widget.get("img_line"), formatText("jxbtn_title_%d.png", {line}));
        showLine();
    }

    void showLine() {
        constexpr double kBeforeScrolling = 0.1;
        // Chooses the next acupoint to raise. At level 4 of 10 that is 5; at level 10 it stays 10,
        // as there is no eleventh row.
        acupoint_ = std::min(levelOfLine(line_) + 1, rowCount());
        strip_ = Com_listView(widget.get("list_point"), rows(), {.fadeIn = false}, [this](Node cell, const Value& row) {
            showAcupoint(cell, row);
        });
        // Needs the new strip_, because it sets the arrow on each of its cells.
        showDetails();
        widget.after(kBeforeScrolling, [this] { scrollToChosen(); });
    }

    void showAcupoint(Node cell, const Value& row) {
        constexpr float kKeyLockScale = 1.52f;
        constexpr int kEffects[]{470592, 470593}, kKeyEffects[]{470588, 470589};
        // "lv" also serves as the position in rows() and in the strip, so a line's rows must be
        // numbered from 1 without gaps.
        const int place = row["lv"].i();
        const int level = levelOfLine(line_);
        const bool isKey = row["type"] == kKeyAcupoint;
        const bool isActive = place <= level;

        cell.get<Text>("txt_name").set(row["name"]);
        cell.get("img_lock").setVisible(!isActive).setScale(isKey ? kKeyLockScale : 1);
        cell.get("img_link").setVisible(place < rowCount());
        // The link leads to the next acupoint and is filled when that one is active too. At level
        // 4 the links of 1 to 3 are full, while that of 4 is not.
        cell.get("img_link_full").setVisible(place < level);
        showArtOr(cell.get("img_arrow"), isKey ? "jximg_sele_hong.png" : "jximg_sele_lan.png", "icon.down");

        Image ground = cell.get<Image>("img_point").load(formatText(isKey ? "jxbtnbg_zi_%d.png" : "jxbtnbg_lan_%d.png", {isActive ? 2 : 1}));
        // Old effects go first, so that a cell drawn again does not pile new ones on top of them.
        MyUtil::removeBinEffectFrom(ground);
        if (isActive)
            for (int effect : isKey ? kKeyEffects : kEffects) MyUtil::showBinEffect(effect, ground, {.createnew = true});

        cell.onClick([this, place] {
            // A tap changes the choice without rebuilding the strip: showDetails moves the arrow
            // and scrollToChosen brings the cell into view.
            acupoint_ = place;
            showDetails();
            scrollToChosen();
        });
    }

    void scrollToChosen() const {
        constexpr double kSeconds = 0.1;
        // The first two and the last are handled apart, and the rest spread evenly: of 10 rows,
        // the fifth scrolls to 3 * 100 / 7, about 43 percent. With 3 rows the divisor would be 0,
        // but each acupoint then falls under one of the first two cases.
        if (acupoint_ <= 2) strip_.jumpToPercent(0);
        else if (acupoint_ == rowCount()) strip_.jumpToPercent(1);
        else strip_.scrollToPercent(static_cast<float>(acupoint_ - 2) * 100 / static_cast<float>(rowCount() - 3), kSeconds);
    }

    // The chosen acupoint --------------------------------------------------------------------------------------------

    void showDetails() const {
        for (int place = 1; place <= rowCount(); ++place) strip_.getItemAtIndex(place).get("img_arrow").setVisible(place == acupoint_);
        const Value row = rows()[acupoint_];
        // On a finished line this is one past the last row, so no acupoint matches it, the button
        // stays disabled and each one reads as active.
        const int next = levelOfLine(line_) + 1;
        Node details = widget.get("lay_detail");
        details.get<Text>("txt_heading").set(row["name"]);
        details.get<UIRichText>("txt_desc").setString(row["desc"]);
        showAttributes(details.get("list_attr"), List{row});
        MyUtil::setButtonEnable(details.get("btn_up"), acupoint_ == next);

        UIRichText cost = details.get<UIRichText>("txt_cost");
        // At level 4, acupoint 5 shows its cost, 1 to 4 show that they are active, and 6 onwards
        // ask for the one before.
        if (acupoint_ == next) cost.setString(costLines(row));
        else if (acupoint_ < next) cost.setString("<font color='#00FF00'>已激活</font>");
        else cost.setString("<font color='#FF0000'>请先激活上一觉醒</font>");
    }

    void raiseLine() {
        auto draw = [this] {
            showLine();
            showTotals();
        };
        // Sends the line without the acupoint. The button is enabled for the next acupoint alone,
        // so the choice and the raised level agree; showLine then moves the choice one further.
        ask(C_3335_IntIdMsg, {{"intValue", line_}}, {.store = raisesLevelIn(kOfLines), .draw = draw});
    }

    void showTotals() const {
        List reached;
        // Takes the row of the level reached in each line, not the rows before it. A line whose
        // level has no row adds nothing, and if neither has one, the "no total" text appears.
        for (int line = 1; line <= kLines; ++line)
            if (Value row = getGameJueXingCfgBySkillLv(line, levelOfLine(line))) reached.push(row);
        showAttributes(widget.get("list_total"), reached);
        widget.get("txt_no_total").setVisible(reached.empty());
    }

    // The awakening skill --------------------------------------------------------------------------------------------

    void showSkills() {
        List types;
        // Keys may come as numbers or as text. They are turned into numbers so that 10 sorts after
        // 2, which it would not as text.
        for (const auto& [type, levels] : getAllGameJueXingSkill().fields())
            types.push(type.isNumber() ? type.number() : numberOf(type.text()));
        types.sort([](const Value& a, const Value& b) { return a.i() < b.i(); });
        Com_listView(widget.get("list_skill"), types, {.fadeIn = false}, [this](Node cell, const Value& type) { showSkill(cell, type.i()); });
    }

    void showSkill(Node cell, int type) {
        const int level = levelOfSkill(type);
        const Value row = getGameJueXingSkillByTypeLv(type, level);
        // The top is recognised by the lack of a config row for the next level, so no maximum is
        // written down here.
        const bool isTop = !getGameJueXingSkillByTypeLv(type, level + 1);
        MyUtil::downAndLoadTexture(cell.get("img_icon"), "skill/" + row["iconId"].str(), true);
        cell.get<Text>("txt_name").set(row["name"] ? row["name"].str() : "觉醒者的意志LV.0");
        cell.get<UIRichText>("txt_effect").setString(row["desc"]);
        cell.get<UIRichText>("txt_skill_cost").setString(isTop ? "<font color='#FF0000'>   已满级</font>" : costLines(row));
        cell.get<Button>("btn_skill_up").setBright(!isTop).onClick([this, type] { raiseSkill(type); });
        // The level is read at the tap, not captured, so the tips show the level held at that
        // moment.
        cell.onClick([type] { LayerManager::open("Panel_skill_tips", {{"skill_type", type}, {"level", levelOfSkill(type)}}); });
    }

    void raiseSkill(int type) {
        constexpr int kLeastLineLevel = 2;
        // One line at level 2 is enough: levels 0 and 2 pass, 1 and 1 bring the error.
        if (std::max(levelOfLine(1), levelOfLine(2)) < kLeastLineLevel) return net().showError("e_juexing05");
        ask(C_3336_IntIdMsg, {{"intValue", type}}, {.store = raisesLevelIn(kOfSkills), .draw = [this] { showSkills(); }});
    }

    void handleBagChange(const Value& changes) {
        auto concerns = [&](std::initializer_list<std::string_view> items) {
            return std::ranges::any_of(items, [&](std::string_view item) { return changes.has(item); });
        };
        bool stones = concerns({"I8010001", "I8010002"});
        if (stones) showSkills();
        // The first two items redraw the skills and the details, the other six just the details.
        // Other bag changes redraw nothing.
        if (stones || concerns({"I8010004", "I8010005", "I8010006", "I8010007", "I8010008", "I8010009"})) showDetails();
    }

    int line_ = 0;
    int acupoint_ = 1;                             // the chosen one, by its "lv"
    Com_listView strip_;
};
PANEL(Panel_juexing, .sampleCommand = Awakening::kSampleCommand);
