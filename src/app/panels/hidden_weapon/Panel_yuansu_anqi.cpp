// The six hidden weapons, a page of the element window: activating the system and each weapon, refining, and the way to its skill.
#include <algorithm>
#include <cmath>
#include <utility>

#include "app/manager/EffectManager.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/treasures.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/hidden_weapon/weapon_details.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// Keeps one weapon selected and draws the page around it. Selecting either previews an inactive
// weapon from configuration or asks for the details of an active one, whose answer comes back as
// an event and fills the attribute list. Activating and refining store the new level in net(),
// from where the drawing methods read it at each call. A level below 0 means that the weapon is
// not active, 0 or more that it is. run_effect carries a successful refining over to the next
// details that arrive.
constexpr int kWeapons = 6;
constexpr char kRefineItem[] = "I5711001";
constexpr const char* kSkillBooks[] = {"I5712001", "I5712002", "I5712003", "I5712004", "I5712005", "I5712006"};
constexpr Color kPlain{190, 143, 85}, kInactive{170, 170, 170};

void showDiamonds(Text text, const Value& amount) {
    tintWhile(text.set(formatText("%d钻石", {amount})), [amount] { return hasDiamonds(amount); });
}

// Needed wherever a level may have changed: once an activation is stored, and when details arrive,
// which also covers refining.
void checkDots() {
    RedNodeManager::checkYuanSuAnQi();
    RedNodeManager::checkYuanSu();
    RedNodeManager::checkQH();
}

// The tests form the outer loop, so a skill to raise on weapon 6 comes before a weapon 1 that can
// itself be raised. With nothing to raise it is weapon 1.
int firstWorthALook() {
    for (auto can : {GuideManager::canRaiseAnQiSkill, GuideManager::canRaiseAnQi})
        for (int weapon = 1; weapon <= kWeapons; ++weapon)
            if (can(weapon)) return weapon;
    return 1;
}

// The most that an attribute can reach within the band of levels that the weapon is in.
double maximumOf(const Value& row, const Value& attribute, int level) {
    double cap = 1;
    // Takes the first bound that is not below the level, so lvRange has to ascend. With bounds of
    // 10, 20 and 30, levels 12 and 20 both give 20, while level 31 finds none and leaves the cap
    // at 1.
    for (const Value& bound : row["lvRange"].items())
        if (bound.num() >= level) {
            cap = bound.num();
            break;
        }
    // One position serves all three lists. A base of 100 and a growth of 5 with a cap of 20 give
    // 100 + 5 * 20 = 200.
    for (size_t position = 1; position <= row["magicId"].size(); ++position)
        if (row["magicId"][position] == attribute) return row["magicPar"][position][1].num() + row["xiLiancPar"][position].num() * cap;
    return 1;
}

void showAttribute(Node cell, const Value& line) {
    constexpr int kFlash = 409030;
    const Value attribute = getMagicCfg(line["key"]);
    const double value = line["value"].num();
    const double most = line["most"].num();
    // Percentages are held as fractions, so 0.125 reads 12.5%. Other values are rounded down, so
    // 99.9 reads 99.
    auto text = [isShare = attribute["isPercent"] == 1](double amount) {
        return isShare ? formatText("%.1f%%", {amount * 100}) : formatText("%d", {std::floor(amount)});
    };
    cell.get<Text>("txt_name").set(attribute["name"].str() + ":");
    Com_progressBar(cell.get("bar_attr")).setAmount(value, most, text(value) + "/" + text(most));
    // Lines from showPreview carry no such key, so only refined values flash.
    if (line["flashes"] == true) MyUtil::showBinEffect(kFlash, cell, {.offset = {50, -3}, .loop = 1});
}

}  // namespace

// cur_sele_index decides which weapon the drawing methods mean. Its row and level are looked up
// from it each time instead of being kept, so a change of either needs no more than a redraw.
class Panel_yuansu_anqi : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuansu_anqi.csb");
        MyUtil::downAndLoadTexture(widget.get("img_left_bg"), "imgbg/bg_anqi_left.jpg", true);
        MyUtil::downAndLoadTexture(widget.get("img_right_bg"), "imgbg/bg_anqi_right.jpg", true);
        const Node place = widget.get("node_skill");
        skill_ = Com_skill::create().regisTouchTips();
        place.add(skill_).setAnchor({0.5f, 0.5f}).setPosition(place.width() / 2, place.height() / 2);
        for (int weapon = 1; weapon <= kWeapons; ++weapon) {
            const Value row = getGameAnQiCfgByType(weapon);
            buttonOf(weapon).get<Image>("img_icon").load(row["icon"].str() + ".png");
            buttonOf(weapon).get<Text>("txt_name").set(row["name"]);
            buttonOf(weapon).onClick([this, weapon] { select(weapon); });
        }
        MyUtil::bindHelp(widget.get("btn_desc"), "anqi");
        widget.get("btn_skill_up").onClick([this] { LayerManager::open("Panel_anqi_skillup", {{"b_type", cur_sele_index}}); });
        widget.get("btn_active").onClick([this] { ask(C_3200_IntStrMsg, {}); });
        widget.get("btn_active_one").onClick([this] { activateWeapon(); });
        widget.get("btn_xilian_diamond").onClick([this] { refine(WithDiamonds); });
        widget.get("btn_xilian_gold").onClick([this] { refine(WithItems); });
        return widget;
    }

    void onOpen(const Value&) override {
        // The whole page is drawn again, since it goes from its inactive face to its active one
        // and has to choose a weapon.
        on(EVENT_ACTIVE_ANQI, [this] { showPage(); });
        // The skill dialog asks through the same event, so its answers for this weapon arrive here
        // too. An answer for a weapon that is no longer selected is dropped.
        on(S_3201_AnqiResp, [this](const Value& event) {
            if (tellsOfWeapon(event, cur_sele_index)) showDetails(event["msg"]);
        });
        // Raised by the skill dialog once a skill has gone up.
        on(EVENT_SKILL_ANQI, [this] { showWeapon(); });
        on(EVENT_BAG_CHANGE, [this](const Value& event) { handleBagChanged(event["msg"]); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_gold, Const::attr_bind_gold}, [this] { showButtons(); }));
        showPage();
    }

private:
    // Sent as a number in the refine message, 0 for diamonds and 1 for items, so the order must
    // stay.
    enum Refining { WithDiamonds, WithItems };

    Node buttonOf(int weapon) const { return widget.get("lay_btns").get(formatText("btn_%d", {weapon})); }
    Value row() const { return getGameAnQiCfgByType(cur_sele_index); }
    int level() const { return net().getAnQiLevelByType(cur_sele_index); }

    // What shows ---------------------------------------------------------------------------------------------------

    void showPage() {
        constexpr int kShine = 470017;
        const bool isActive = net().mIsActiveAnQi == 1;
        for (const char* node : {"btn_active", "img_no_acitve_all", "img_no_acitve"}) widget.get(node).setVisible(!isActive);
        for (const char* node : {"lay_left", "list_attr", "lay_step"}) widget.get(node).setVisible(isActive);
        if (isActive) {
            // Has to follow the loops above: select hides list_attr again and sets img_no_acitve
            // for the single weapon, and the loops would undo both.
            select(firstWorthALook());
            return showButtons();
        }
        showDiamonds(widget.get<Text>("txt_active_cost"), getGameAnQiConstByType("activeSysGold"));
        MyUtil::showBinEffect(kShine, widget.get("btn_active"), {.scale = 0.7f});
    }

    void showButtons() const {
        using namespace GuideManager;
        for (int weapon = 1; weapon <= kWeapons; ++weapon) {
            buttonOf(weapon).get("lay_face").setGray(net().getAnQiLevelByType(weapon) < 0);
            // One dot stands for three reasons: the weapon can be raised, its skill can be raised,
            // or it can be activated.
            RedNodeManager::showRed(buttonOf(weapon), canRaiseAnQi(weapon) || canRaiseAnQiSkill(weapon) || canActivateAnQi(weapon));
        }
    }

    void select(int weapon) {
        cur_sele_index = weapon;
        // A flash still due to the former weapon must not play on this one.
        run_effect = false;
        widget.get("img_se").setX(buttonOf(weapon).x());
        // exchange stores the new id and hands back the old one, so the model is loaded only when
        // the two differ.
        if (std::exchange(cur_effect_id, row()["resId"].i()) != row()["resId"].i())
            showModel(widget.get("node_effect"), cur_effect_id, row()["icon"].str() + ".png");
        widget.get("list_attr").setVisible(false);             // until this weapon's values are known
        showWeapon();
    }

    void showWeapon() const {
        showWordedArt(widget.get("img_name"), row()["imgName"].str() + ".png", row()["name"].str());
        showSkill();
        showStep();
        // An inactive weapon ends here without a request, as its preview comes from configuration
        // alone.
        if (level() < 0) return showPreview();
        showRefiningCosts();                       // the former weapon's may be lower
        askWeaponDetails(cur_sele_index);
    }

    // A skill that is not learnt shows its top level.
    void showSkill() const {
        const Value prefix = skillOf(row()["skillId"]);
        const Value learnt = net().getSkill(prefix);
        // The number of rows serves as the top level, which holds as long as the levels run from 1
        // without a gap.
        const int skillLevel = learnt ? learnt["model"]["lv"].i() : static_cast<int>(getGameAnQiSkillByType(cur_sele_index).size());
        const Value skill = getSkill(prefix, skillLevel);
        skill_.setData({.skillId = prefix, .level = skillLevel}).setGary(!learnt);
        widget.get<Text>("txt_skill_name").set(formatText("%slv.%d", {skill["name"], skillLevel}));
        widget.get<Text>("txt_skill_desc").set(skill["desc"]).setColor(level() >= 0 ? kPlain : kInactive);
        MyUtil::setButtonEnable(widget.get("btn_skill_up"), level() >= 0);
        RedNodeManager::showRed(widget.get("btn_skill_up"), level() >= 0 && GuideManager::canRaiseAnQiSkill(cur_sele_index));
    }

    void showStep() const {
        const bool isActive = level() >= 0;
        // With a maxLv of 100, level 99 shows the two refining buttons, level 100 the full mark
        // instead, and level -1 neither, only the button to activate.
        const bool isAtTop = level() >= row()["maxLv"].i();
        for (const char* node : {"btn_active_one", "img_no_acitve"}) widget.get(node).setVisible(!isActive);
        for (const char* node : {"btn_xilian_diamond", "btn_xilian_gold"}) widget.get(node).setVisible(isActive && !isAtTop);
        for (const char* node : {"txt_level_title", "txt_level_value"}) widget.get(node).setVisible(isActive);
        widget.get("img_full_1").setVisible(isAtTop);
        widget.get<Text>("txt_level_value").set(numberText(level()));
    }

    // Also brings back the list that select has hidden.
    void showAttributes(const List& lines) const {
        Com_listView(widget.get("list_attr").setVisible(true), lines, {.fadeIn = false}, showAttribute);
    }

    // What a weapon that is not active could reach, and what it asks for: levels of other weapons, and last the diamonds.
    void showPreview() const {
        List lines;
        // The lists count from 1, so position starts there and keeps xiLiancParUp in step with
        // magicId.
        for (int position = 1; const Value& attribute : row()["magicId"].items()) {
            const Value top = row()["xiLiancParUp"][position++];
            // Value and maximum are the same, which makes the bar full.
            lines.push(Record{{"key", attribute}, {"value", top}, {"most", top}});
        }
        showAttributes(lines);

        const Value needs = row()["consum"];
        bool areLevelsMet = true;
        // An entry of two values is a weapon and the level it must have; the single value of the
        // last entry is skipped here. Given {2, 30} and {500}, weapon 2 at level 29 turns the text
        // red, and 500 is the price shown below.
        for (const Value& need : needs.items())
            if (need.size() > 1 && net().getAnQiLevelByType(need[1]) < need[2].num()) areLevelsMet = false;
        const Node button = widget.get("btn_active_one").setVisible(bool(needs));
        button.get<Text>("txt_active").set(row()["activeDesc"]).setColor(areLevelsMet ? kPlain : Const::COLOR_RED);
        showDiamonds(button.get<Text>("txt_cost"), needs[needs.size()][1].num());
    }

    // askWeaponDetails stores the level before it raises the event, so the step and the maximum
    // values drawn here already follow the new level.
    void showDetails(const Value& details) {
        showSkill();
        showStep();
        // Reading the flag also clears it, so one refining flashes once, however often details
        // arrive afterwards.
        const bool flashes = std::exchange(run_effect, false);
        List lines;
        for (const Value& entry : details["list"].items()) {
            lines.push(Record{{"key", entry["strValue"]},
                              {"value", entry["strValue2"].num()},
                              {"most", maximumOf(row(), entry["strValue"], level())},
                              {"flashes", flashes}});
        }
        showAttributes(lines);
        // The answer may have set the level below 0; the preview then replaces the lines just
        // shown.
        if (level() < 0) showPreview();

        widget.get<Button>("btn_xilian_diamond").setTitle(formatText("钻石洗练(%d)", {details["count"].i()}));
        showRefiningCosts();
        checkDots();
    }

    void showRefiningCosts() const {
        showDiamonds(widget.get("btn_xilian_diamond").get<Text>("txt_active"), row()["xilianGold"]);
        // cost[1] is the item and cost[2] the amount that one refining takes.
        const Value cost = row()["xiliancum"];
        const auto held = net().getItemCountById({}, cost[1]).all;
        const std::string name = ItemConst::getItemRichName(cost[1]);
        widget.get<UIRichText>("txt_item")
            .setString(formatText("%s:<font color='%s'>%d/%d</font>", {name, metColor(holdsCost(cost)), held, cost[2]}));
    }

    void handleBagChanged(const Value& changes) const {
        const bool isRefineItem = changes.has(kRefineItem);
        // Skill books affect only the dots. The refining item also changes the count in the cost
        // line, which is redrawn when the details come back, so the next line asks for them if the
        // weapon is active.
        if (isRefineItem || std::ranges::any_of(kSkillBooks, [&](std::string_view book) { return changes.has(book); })) showButtons();
        if (isRefineItem && level() >= 0) askWeaponDetails(cur_sele_index);
    }

    // What the player does -------------------------------------------------------------------------------------------

    void activateWeapon() {
        auto store = [](const Value&, const Value& sent) {
            // Level 0 is what makes the weapon active. It goes to the weapon that was sent, as
            // another may have been selected by the time the answer comes.
            net().setAnQiLevelByType(sent["intValue"], 0);
            checkDots();
        };
        // Who has gone on to another weapon stays there, or would refine this one in its place.
        auto draw = [this](const Value&, const Value& sent) {
            if (sent["intValue"] == cur_sele_index) select(cur_sele_index);
            showButtons();
        };
        ask(C_3202_IntStrMsg, {{"intValue", cur_sele_index}}, {.store = store, .draw = draw});
    }

    void refine(Refining way) {
        auto store = [](const Value& outcome, const Value& sent) {
            if (!outcome) return;
            EffectManager::showEffect(outcome["type"].i() > 0 ? "anqiSuccess" : "anqiFail");
            // The level belongs to the weapon that was sent, which need not be the selected one
            // any more.
            net().setAnQiLevelByType(sent["intValue"], outcome["lv"].i());
        };
        auto draw = [this](const Value& outcome, const Value& sent) {
            // Set before the details are asked for, since their answer uses it up. If another
            // weapon has been selected meanwhile, its values must not flash for this success.
            run_effect = outcome["type"].i() > 0 && sent["intValue"] == cur_sele_index;
            if (level() >= 0) askWeaponDetails(cur_sele_index);
            showButtons();
        };
        ask(C_3205_Int2IdMsg, {{"intValue", cur_sele_index}, {"intValue2", static_cast<int>(way)}}, {.store = store, .draw = draw});
    }

    int cur_sele_index = 1;
    // The resId of the model on show, or 0 before the first selection.
    int cur_effect_id = 0;
    bool run_effect = false;                       // a refining has just succeeded
    Com_skill skill_;
};
PANEL(Panel_yuansu_anqi);
