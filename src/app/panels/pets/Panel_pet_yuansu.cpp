// The element form of the battle pet: activated once, then strengthened by elixirs and one skill.
#include "app/manager/TipsManager.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/heros.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/panels/pets/pet_figure.h"
#include "app/ui/art/number_font.h"
#include "app/ui/window.h"
#include "core/random.h"
#include "engine/actions.h"

using namespace GameConfigManager;

namespace {

// Types 1 to 4 have numbered widgets and are handled in loops. The lucky elixir has type 11 and
// its own button, so those loops do not reach it and it is drawn and bound apart.
constexpr int kElixirs = 4, kLuckyElixir = 11, kSkill = 210001;

bool isActive() { return net().mYuanSuPetStatus != 0; }
// Levels are kept by item id, not by type, so the type is first turned into its elixir's item.
int elixirLevel(int type) { return net().getYuanSuPetLvByItem(getYuanSuPetDanYaoByType(type)["itemId"]).i(); }

}  // namespace

// State lives in net(), not in the panel. showStatus switches between the views before and after
// activation, and initPanel writes the levels and bonuses. Activation and elixirs store their
// answer and then redraw; the skill is redrawn through EVENT_SKILL_CHANGE.
class Panel_pet_yuansu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_pet_yuansu.csb");
        MyUtil::downAndLoadTexture(widget.get("img_petbg"), "imgbg/pet_yuansu_bg.jpg", true);
        widget.get("btn_open").onClick([this] { activate(); });
        widget.get("btn_skill").onClick([this] { raiseSkill(); });
        widget.get("btn_lucky").onClick([this] { useElixir(kLuckyElixir); });
        for (int type = 1; type <= kElixirs; ++type)
            widget.get("btn_up_" + std::to_string(type)).onClick([this, type] { useElixir(type); });
        return widget;
    }

    void onOpen(const Value&) override {
        constexpr double kHitEvery = 1.2;
        // raiseSkill gives its request no handler for the answer, so this event is what brings the
        // new skill level onto the page.
        on(EVENT_SKILL_CHANGE, [this] { initPanel(); });
        widget.get<Text>("txt_cost_0").set(getYuanSuConstByKey("yshero_xh"));
        widget.get<Text>("txt_fnt").set(getYuanSuConstByKey("yshero_sh"));
        widget.get<UIRichText>("txt_desc").setString(LangConst("yuansupet_desc", getYuanSuConstByKey("yshero_sh")));
        showStatus();
        initPanel();
        // The first number leaps at once; the timer then repeats it every 1.2 seconds.
        runDiamondAni();
        widget.every(kHitEvery, [this](double) { runDiamondAni(); });
    }

private:
    // Drawing ----------------------------------------------------------------------------------------------------

    void showStatus() const {
        // The two groups exclude each other: description, cost and open button before activation,
        // skill and lucky elixir after it.
        for (const char* node : {"txt_desc", "btn_open", "cost_lay", "img_btn_bg"}) widget.get(node).setVisible(!isActive());
        for (const char* node : {"btn_skill", "btn_lucky"}) widget.get(node).setVisible(isActive());
        initPetModel();
    }

    void initPetModel() const {
        constexpr int kAura = 409014;
        const Node stage = widget.get("node_effect");
        // showStatus runs again after activation, so the stage is emptied first. Otherwise the
        // second figure would stand on top of the first.
        stage.removeChildren();
        if (isActive()) MyUtil::showBinEffect(kAura, stage, {.offset = {-25, -35}});
        // The figure is that of the player's present pet, found by its resId. If there is no row
        // for it, the stage stays without a figure.
        if (const Value look = getHero(net().getHeroInfo()["resId"])) showPetFigure(stage, look, {-55, -5});
    }

    void initPanel() const {
        for (int type = 1; type <= kElixirs; ++type) {
            const std::string number = std::to_string(type);
            const Value row = getYuanSuPetDanYaoByType(type);
            const int level = elixirLevel(type);
            // bfb is the share gained per level, written as a percentage: at level 3 with a bfb of
            // 0.02 the text gets 6.
            auto bonusAt = [&](int at) { return numberText(at * row["bfb"].num() * 100); };
            widget.get<Text>("txt_num_" + number).set(formatText("%d/%d", {level, row["count"]}));
            widget.get<Text>("txt_name_" + number).set(formatText("%sLv.%d", {LangConst["yuansu_pet_name"][type], level}));
            widget.get<UIRichText>("txt_desc_" + number).setString(formatText(LangConst["yuansu_pet_desc"][type].str(), {bonusAt(level)}));
            // The preview of the next level is hidden once the level has reached the row's count,
            // where level + 1 would not exist.
            widget.get<UIRichText>("txt_next_desc_" + number)
                .setString(LangConst("yuansu_next_desc", bonusAt(level + 1)))
                .setVisible(level < row["count"].i());
        }
        // The maximum is read from the skill's row at level 0, so it can be shown before the skill
        // is learnt; the level then reads as 0.
        widget.get("btn_skill").get<Text>("txt").set(formatText("%d/%d", {net().getSkill(kSkill)["lv"].i(), getSkill(kSkill, 0)["maxLv"]}));
        const Node lucky = widget.get("btn_lucky").setGray(elixirLevel(kLuckyElixir) <= 0);
        lucky.get<Text>("txt").set(formatText("%d/%d", {elixirLevel(kLuckyElixir), getYuanSuPetDanYaoByType(kLuckyElixir)["count"]}));
    }

    // A hit's number leaps from the pet.
    void runDiamondAni() const {
        const Node hit =
            widget.get("node_hit").add(NumberFont::create("uifont/yuansuFontQing.fnt", "c-" + getYuanSuConstByKey("yshero_sh").str()));
        const Vec2 leap{static_cast<float>(randomInt(70, 100)), static_cast<float>(randomInt(0, 20))};
        // Fading takes 0.3 + 0.2 + 0.5 = 1 second, as long as the leap, while the swelling ends at
        // 0.9. The number is therefore gone before the next one starts after 1.2 seconds.
        const Action fading = act::sequence({act::quartOut(act::fadeIn(0.3)), act::delay(0.2), act::quartIn(act::fadeOut(0.5))});
        const Action swelling = act::sequence(
            {act::sineIn(act::scaleTo(0.2, 1.2f)), act::sineOut(act::scaleTo(0.2, 1.f)), act::quartIn(act::scaleTo(0.5, 0.5f))});
        const Action leaping = act::jumpBy(1, leap, static_cast<float>(randomInt(60, 90)));
        // The number starts at scale 0 and swells from there. Removal follows the three joined
        // actions, so it waits for the longest; without it a node would be left behind for each
        // hit.
        hit.setScale(0).run(act::sequence({act::together({fading, swelling, leaping}), act::removeSelf()}));
    }

    // Requests ---------------------------------------------------------------------------------------------------

    void activate() {
        // The status is set to 1 before drawing, because showStatus asks isActive, which reads it.
        ask(C_3109_NULL, {}, {.store = [] { net().updateYuanSuPetStatus(1); }, .draw = [this] { showStatus(); }});
    }

    void useElixir(int type) {
        const Value item = getYuanSuPetDanYaoByType(type)["itemId"];
        if (!isActive()) return net().showErrTxt("未激活！");
        // A missing elixir opens its tip instead of sending a request that could not be paid.
        if (!holds(item, 1)) return TipsManager::show(item);
        auto store = [](const Value& answer) {
            // The answer brings a list of elixir levels, not just the one used. It is stored
            // before the dots are checked, since they depend on the levels.
            net().initYuanSuPetDanYaoLevel(answer["list"]);
            RedNodeManager::checkPetMainPoint();
        };
        ask(C_3110_IdMsg, {{"strValue", item}}, {.store = store, .draw = [this] { initPanel(); }});
    }

    void raiseSkill() {
        const Value learnt = net().getSkill(kSkill);
        // A learnt skill carries its own row as its model; for one not yet learnt the row of level
        // 0 supplies the cost of learning.
        const Value row = learnt ? learnt["model"] : getSkill(kSkill, 0);
        const Value cost = row["lvUpCostPar"][1];
        // A level row without a cost is treated like the maximum, since there is nothing to pay
        // for a further step.
        if (learnt["lv"].i() >= row["maxLv"].i() || !cost) {
            net().showErrTxt("已满级");
            return TipsManager::show("I5600039");
        }
        if (!holdsCost(cost)) return TipsManager::show(cost[1]);
        // An unlearnt skill has no id yet, so one is made from its number and three zeros: 210001
        // becomes 210001000. The second value is 1 to raise a learnt skill and 0 to learn it.
        ask(C_361_IntStrMsg, {{"strValue", learnt ? learnt["id"].str() : std::to_string(kSkill) + "000"}, {"intValue", learnt ? 1 : 0}});
    }
};
PANEL(Panel_pet_yuansu);

// Ties each dot to the widget that carries it. petYS_1 to petYS_4 and petYS_11 follow the elixir
// types, while petYS_10 belongs to the skill.
RED_DOTS({"petYSOpen", "Panel_pet_yuansu", "btn_open"},
         {"petYS_1", "Panel_pet_yuansu", "btn_up_1"},
         {"petYS_2", "Panel_pet_yuansu", "btn_up_2"},
         {"petYS_3", "Panel_pet_yuansu", "btn_up_3"},
         {"petYS_4", "Panel_pet_yuansu", "btn_up_4"},
         {"petYS_10", "Panel_pet_yuansu", "btn_skill"},
         {"petYS_11", "Panel_pet_yuansu", "lay_lucky"});
