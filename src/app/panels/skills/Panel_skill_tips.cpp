// The tip of a skill: {skill_id = its prefix, skill_lv, smallicon, isJpg}, or {skill_type, level} of an awakening skill. Its rows
// depend on the kind of the skill. It is built once, and goes at the end of the next touch.
#include <algorithm>

#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/colored.h"
#include "app/net/state/skill_list.h"
#include "app/panels/skills/skill_parts.h"
#include "app/panels/skills/tip_rows.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/textures.h"

using namespace GameConfigManager;
using namespace Skills;

namespace {

// Turns the arguments into a level and a configuration row, then fills a header and a set of text
// rows from them. init sets prefix_, learnt_, level_ and row_ in that order, since the later ones
// are worked out from the earlier. showKind then takes the first kind in its table that fits and
// runs its header step and, if there is a row, its rows step. The header comes first because the
// awakening header replaces row_ and level_, which later steps read. Small helpers put the rich
// text together, and rows_ receives it.
constexpr int kYinYang = 140003, kYinRefining = 142201, kYangRefining = 142202;
constexpr char kTop[] = "已满级", kInactive[] = "#aaaaaa";

// "cd" is divided by 1000 to give seconds: 1500 becomes 1.5.
std::string seconds(const Value& row) { return numberText(row["cd"].num() / 1000); }

std::string captioned(const std::string& caption, const Value& text) {
    return colored(caption, TipRows::kCaption) + colored(text.str(), TipRows::kBody);
}

// Of "label&detail" the detail
std::string shownPart(const Value& effect) {
    if (effect.str().empty()) return "无";
    std::vector<std::string> parts = util::split(effect.str(), "&");
    // Text with no "&", or with more than one, gives its first part: "a&b" gives b, but "a" and
    // "a&b&c" give a.
    return parts[parts.size() == 2 ? 1 : 0];
}

// The skill's own two values, raised by the refined sets of the primordial spirit
std::string yinYangDamage(const Value& row) {
    constexpr int kYin = 1, kYang = 2;
    auto bonus = [](int set) {
        int level = getGameYuanShenJingLianSkillByType(set);
        return level > 0 ? getGameYuanShenJingLianSkillByLevel(level, set)["skillPar"].num() : 0;
    };
    Value base = getGameYuanShenSkillInfoByLevel(row["lv"]);
    std::string text = row["desc1"].str();
    // The first value is a fraction shown as a percentage, and the second is shown as it stands:
    // 0.5 with a bonus of 0.1 gives 60% for %yin%, while 20 with a bonus of 5 gives 25 for %yang.
    util::replaceAll(text, "%yin%", numberText(base["skillPar1"].num() * 100 + bonus(kYin) * 100) + "%");
    util::replaceAll(text, "%yang", numberText(base["skillPar2"].num() + bonus(kYang)));
    return text;
}

bool risesInItsOwnWindow(const Value& prefix) {
    return chkIsShenShouSkillId(prefix) || chkIsZhuanShiSkillId(prefix) || chkIsShenJiSkillId(prefix) || chkIsShenJianSkillId(prefix) ||
           chkIsXingXiuSkillId(prefix);
}

}  // namespace

class Panel_skill_tips : public Panel {
public:
    Node init(const Value& args) override {
        args_ = args;
        prefix_ = args["skill_id"].i();
        learnt_ = net().getSkill(prefix_);
        // A level passed by the caller comes before the learnt one, so the tip can show a level
        // that the player does not have.
        level_ = (args["skill_lv"] ? args["skill_lv"] : learnt_["lv"]).i();
        row_ = getSkill(prefix_, rowLevel());
        widget = LayerManager::LoadWidget("uilayout/UI_skill_tips.csb");
        rows_ = TipRows(widget);
        showKind();
        rows_.alignCenter();
        MyUtil::clickOtherPlace(widget, [this] { close(); });
        return widget;
    }

private:
    // Most skills have nothing to tell of level 0.
    int rowLevel() const {
        if (prefix_ == kYinRefining || prefix_ == kYangRefining) return level_;
        // level_ itself stays as it is: an ordinary skill at level 0 shows the texts of level 1
        // under a header that says "Lv.0".
        return std::max(level_, prefix_ == Const::SKILL_MAIN_LIANJI ? 0 : 1);
    }

    // Empty without a skill_type, and then the awakening kind does not fit.
    Value awakeningRow() const {
        return args_["skill_type"] ? getGameJueXingSkillByTypeLv(args_["skill_type"], args_["level"].i()) : Value();
    }

    void showKind() {
        using Step = void (Panel_skill_tips::*)();
        using Tip = Panel_skill_tips;
        // The order decides, as the first fit wins. The last entry fits every skill, so it has to
        // stay last, and it guarantees that the search below finds something to dereference. All
        // conditions are worked out while the table is built.
        const struct {
            bool fits;
            Step header, rows;
        } kinds[] = {
            {prefix_ == Const::SKILL_MAIN_LIANJI, &Tip::setItemInfoLianJi, &Tip::setSkillDescLianJi},
            {getGameIsLianZhanSkill(prefix_), &Tip::setItemInfoLianJi, &Tip::setSkillLianJi},
            {getGameIsLunPanSkill(prefix_), &Tip::setItemInfoLunPan, &Tip::setLunPan},
            {bool(awakeningRow()), &Tip::setItemInfoJueXing, &Tip::setSkillDesc},
            {chkIsLongZhuSkillId(prefix_), &Tip::setItemInfo, &Tip::setSkillLongZhuDesc},
            {chkIsHuanXingSkillId(prefix_), &Tip::setItemInfo, &Tip::setSkillHuanXingDesc},
            {true, &Tip::setItemInfo, &Tip::setOrdinary},
        };
        auto kind = std::ranges::find_if(kinds, [](const auto& one) { return one.fits; });
        (this->*kind->header)();
        if (row_) (this->*kind->rows)();
        else rows_.addText(colored("暂无技能说明", kInactive));
    }

    // Headers ----------------------------------------------------------------------------------------------------

    Com_skill icon() const { return iconIn(rows_.header().get("img_skill")); }

    void setItemInfo() {
        bool isJpg = bool(args_["isJpg"]);
        icon().show2(args_["skill_id"], args_["smallicon"], isJpg, isJpg, level_);
        Node header = rows_.header();
        // Without a row for this level the name comes from level 1, so the header keeps a name
        // above the note that there is no description.
        header.get<Text>("txt_name").set((row_ ? row_ : getSkill(prefix_, 1))["name"]);
        header.get<Text>("txt_type").set(row_["type"] == 0 ? "主动技能" : "被动技能");
        header.get<Text>("txt_level").set("Lv." + std::to_string(level_));
        header.get<Text>("txt_CD").set(seconds(row_) + LangConst("time_section"));
    }

    void setItemInfoLianJi() {
        setItemInfo();
        if (Textures::exists("lianji008.png")) icon().setBoxTexture("lianji008.png").setIconScaleXY(0.8f, 0.9f);
    }

    void setItemInfoLunPan() {
        setItemInfo();
        icon().setBoxHide();
    }

    void setItemInfoJueXing() {
        // Both fields must be replaced before setItemInfo, which reads the name, the level and the
        // cooldown from them. The icon and the type that it writes are then overwritten below.
        row_ = awakeningRow();
        level_ = args_["level"].i();
        setItemInfo();
        icon().showFake("skill/" + row_["iconId"].str()).setBoxHide();
        rows_.header().get<Text>("txt_type").set("被动技能");
    }

    // An ordinary skill ------------------------------------------------------------------------------------------

    void setOrdinary() {
        setSkillDesc();
        if (row_["desc1"]) setSkillEffect();
        if (offersNextLevel()) setSkillInfo();
    }

    void setSkillDesc() { rows_.addLabelled("技能说明：", row_["desc"].str()); }

    void setSkillEffect() {
        rows_.insertLine();
        rows_.addText(captioned(LangConst("skill_tips_damage"), prefix_ == kYinYang ? Value(yinYangDamage(row_)) : row_["desc1"]) +
                      "<br/>" + captioned(LangConst("skill_tips_special"), shownPart(row_["desc2"])) + "<br/>" +
                      captioned(LangConst("skill_tips_bast"), shownPart(row_["desc3"])));
    }

    bool offersNextLevel() const {
        constexpr int kNeverRaised = 3;            // a row's "type"
        // The learnt level has to reach the shown one, and the shown one has to be below the top.
        // With level 3 of 5 learnt, a tip of level 3 can offer level 4, and a tip of level 4
        // offers nothing.
        if (!learnt_ || learnt_["lv"].i() < level_ || level_ >= row_["maxLv"].i()) return false;
        return row_["type"] != kNeverRaised && !risesInItsOwnWindow(prefix_);
    }

    void setSkillInfo() {
        std::string text = LangConst("skill_tips_next_level", "Lv." + std::to_string(level_ + 1)) + "<br/>";
        // A skill with a previd is raised by gear, the others by proficiency. Where no need is
        // given, 0 is shown.
        if (row_["previd"]) text += gearText(row_, true, GearColor::ByWearing);
        else
            text += LangConst("skill_tips_exp", learnt_["exp"].num(), SkillList::proficiencyNeed(row_).value_or(0)) + "<br/>" +
                    howToRaise(prefix_);
        rows_.insertLine();
        rows_.addText(text);
    }

    // The combo skill, and the four that it is made of -----------------------------------------------------------

    void setSkillDescLianJi() {
        constexpr int kLevels = 5;
        constexpr char kActivation[] = "#e721ff";
        // row_ can be of level 0 here, see rowLevel, and then the next level is 1. An empty next
        // means that the top is reached, and kTop replaces the cooldown and the condition below.
        Value next = getSkill(prefix_, row_["lv"].i() + 1);
        rows_.addLabelled("技能说明：", "两件套激活技能，完成设置，可释放连击技能；八件套可减少技能冷却时间");
        rows_.insertLine();
        rows_.addLabelled("本级冷却时间：", seconds(row_) + "秒");
        rows_.insertLine();
        rows_.addLabelled("下级级冷却时间：", next ? seconds(next) + "秒" : kTop);
        rows_.addLabelled("激活条件：", next ? formatText("穿戴%d阶连击装备8件", {level_ + 1}) : kTop, kActivation, kActivation);
        rows_.insertLine();
        rows_.addLabelled("当前技能等级：", "");
        for (int level = 1; level <= kLevels; ++level) {
            std::string desc = getSkill(prefix_, level)["desc"].str();
            // At level 2 the lines of levels 1 and 2 keep the normal colour, and those of 3 to 5
            // turn gray.
            rows_.addText(level > level_ ? colored(desc, kInactive) : desc);
        }
    }

    void setSkillLianJi() {
        auto effects = [](const Value& row) {
            return captioned("技能效果：", row ? row["desc"] : kTop) + "<br/>" + captioned("技能伤害：", row ? row["desc1"] : kTop);
        };
        rows_.addSection("本级效果", effects(row_));
        rows_.addSection("下级效果", effects(getSkill(prefix_, row_["lv"].i() + 1)));
    }

    // Skills of the chakra wheel ---------------------------------------------------------------------------------

    void setLunPan() {
        constexpr int kAttributeTypes = 12, kTopLevel = 4;
        // Level 0 is shown as level 1 in gray, because the flag passed on the next line is false
        // then.
        int level = std::max(level_, 1);
        rows_.addSection("本级效果", wheelText(level, level_ > 0));
        // The skill's own entry lies behind the first twelve and is found by its type: type 3
        // reads entry 15. The next level shown is capped at maxLv.
        if (net().tbLunPanList[kAttributeTypes + getGameLunPanSkillCfgBySkillId(prefix_)["type"].i()].i() < kTopLevel)
            rows_.addSection("下级效果", wheelText(std::min(level + 1, row_["maxLv"].i()), false));
    }

    // Three attributes of the wheel feed a skill, and each must be high enough for its level.
    std::string wheelText(int level, bool isActive) const {
        constexpr int kNeedEachLevel = 250;
        // Level 2, for example, needs 500 in every attribute listed for the skill.
        int need = kNeedEachLevel * level;
        int met = 0;
        std::string conditions;
        for (const Value& type : getGameLunPanSkillCfgBySkillId(prefix_)["typeExt"].items()) {
            int reached = net().tbLunPanList[type].i();
            Value name = getMagicCfg(getGameLunPanCfgByTypeLv(type, reached)["magicIds"][1])["name"];
            conditions += colored(name.str() + " Lv." + std::to_string(need), reached >= need ? kMet : kInactive) + "<br/>";
            met += reached >= need;
        }
        Value row = getSkill(prefix_, level);
        std::string title = colored(formatText("【%s】(%d/3)", {row["name"], met}), isActive ? kMet : kInactive);
        std::string effect = isActive ? captioned("技能效果：", row["desc"]) : colored("技能效果：" + row["desc"].str(), kInactive);
        return title + "<br/>" + conditions + effect;
    }

    // Skills whose levels are the rows of a set's table ----------------------------------------------------------

    void setSkillLongZhuDesc() { setChain(getLongZhuNextCfg); }
    void setSkillHuanXingDesc() { setChain(getHuanXingNextCfg); }

    void setChain(Value (*rowAfter)(const Value& fullSkillId)) {
        // The full id is the prefix times 1000 plus the level: 150001 at level 2 is 150001002.
        int64_t nextId = rowAfter(int64_t{prefix_} * 1000 + level_)["skillId"].i64();
        // The prefix comes back by dividing by 1000, and the level from the last digit, but at
        // least 1: 150001003 is skill 150001 at level 3.
        Value next = getSkill(nextId / 1000, std::max<int64_t>(nextId % 10, 1));
        rows_.addSection("本级效果", captioned("技能效果：", row_["desc"]));
        rows_.addSection("下级效果", captioned("技能效果：", next ? next["desc"] : kTop));
    }

    Value args_, learnt_, row_;
    int prefix_ = 0, level_ = 0;
    TipRows rows_;
};

static Value sample() { return {{"skill_id", 100005}}; }
PANEL(Panel_skill_tips, .layerLv = 4, .align = PanelAlign{.offset = {0, -10}}, .closeNoDelay = true, .esc = true, .sample = sample);
