// The cultivation tab: spirit energy fills five boxes, one a level, and now and then a break-through asks for more.
#include "app/UserConfig.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/yuanshen.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/art/number_font.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

using namespace Const;
using GameConfigManager::getXiuLianCfgByLv;

namespace {

constexpr int kBoxes = 5, kFirstAutomaticStage = 3;
// Ten entries for the tiers 1 to 10; the last two share an effect. showLevel subtracts 1 from the
// tier to index them.
constexpr int kFigureEffects[] = {470225, 470226, 470227, 470228, 470229, 470230, 470231, 470232, 470233, 470233};     // by "chongLv"
// Box numbers start at 1, so the boxes use 470234 to 470238, right below the success effect.
constexpr int kBoxEffectBase = 470233, kSuccessEffect = 470239;
constexpr char kAutomatic[] = "IsAutoXiuLian";

// Level 0 means that cultivation has not been activated yet.
int level() { return net().getPlayerValue(attr_xiulian_lv).i(); }
Value currentRow() { return getXiuLianCfgByLv(level()); }
// A row that asks for no spirit energy is a break-through; its price is shown by showCost instead.
bool isBreakThrough(const Value& row) { return row["lingqi"].num() <= 0; }

// In the level font "0" is the sign for ten: 12 and 10 are "02c0j".
std::string fontText(const Value& row) {
    auto signs = [](int number) {                  // the font draws "0" as 十
        if (number < 10) return std::to_string(number);
        // Works for numbers below 20: 7 gives "7", 10 gives "0" and 12 gives "02". At 20 the rest
        // would be "10", which is no single sign.
        return "0" + (number == 10 ? "" : std::to_string(number - 10));
    };
    return signs(row["dengJie"].i()) + "c" + signs(row["chongLv"].i()) + "j";
}

}  // namespace

// Keeps no state of its own: each method reads the level and the holdings afresh. showAll redraws
// everything, while showBoxes and showCost can also run alone when just their figures change.
class Panel_xiulian : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_xiulian.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/xiulian_bg.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_levelbg"), "imgbg/role_levelbg.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_script"), "imgbg/role_bglong.png", true);
        MyUtil::bindHelp(widget.get("btn_help"), "xiulian");
        auto goOn = [] { net().checkAutoXiuLian(); };          // automatic gathering has waited for the answer
        // Activating and rising are the same request; showAll decides which of the two buttons is
        // visible.
        for (const char* button : {"btn_jihuo", "btn_up"}) widget.get(button).onClick([=, this] { ask(C_2010_NULL, {}, goOn); });
        showAffordable(widget.get("btn_jihuo"), true);
        // The saved choice is set before the handler is attached, so opening the panel does not
        // run it. Switching on starts gathering at once; switching off just stores the choice.
        widget.get<CheckBox>("check_auto").setSelected(UserConfig::getConf(kAutomatic) == 1).onChange([](bool isOn) {
            UserConfig::setConf(kAutomatic, isOn ? 1 : 0);
            if (isOn) net().checkAutoXiuLian();
        });
        for (int number = 1; number <= kBoxes; ++number) MyUtil::showBinEffect(kBoxEffectBase + number, box(number).get("node_effect"));
        showAll();
        return widget;
    }

    void onOpen(const Value&) override {
        // Redraws whatever the result, but plays the effect on success alone. The new level may
        // not be known yet at this point, which is why the level's own change redraws once more.
        on(S_2010_IntIdMsg, [this](const Value& event) {
            showAll();
            if (event["result"] == 0) MyUtil::showBinEffect(kSuccessEffect, widget.get("node_success"), {.loop = 1});
        });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_xiulian_lv}, [this] { showAll(); }));       // told after the answer
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_ling_count}, [this] { showBoxes(); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_FairyNum, attr_lingshi_count}, [this] { showCost(); }));
        // A break-through can cost an item from the bag, so its colour depends on the bag too.
        on(EVENT_BAG_CHANGE, [this] { showCost(); });
    }

    // setConf is called on each toggle, and saving waits until the panel closes.
    void onClose(bool) override { UserConfig::save(); }

private:
    Node box(int number) const { return widget.get("lay_box_" + std::to_string(number)); }

    void showAll() {
        const Value row = currentRow();
        const Value next = getXiuLianCfgByLv(level() + 1);
        const bool isActive = level() > 0;
        // Below stage 3 a hint takes the place of the check box.
        const bool mayAutomate = row["dengJie"].i() >= kFirstAutomaticStage;
        for (const char* part : {"btn_jihuo", "img_jihuo", "txt_inactive"}) widget.get(part).setVisible(!isActive);
        for (const char* part : {"lay_level", "lay_now", "btn_up"}) widget.get(part).setVisible(isActive);
        widget.get("check_auto").setVisible(mayAutomate);
        widget.get("txt_auto_hint").setVisible(!mayAutomate);
        widget.get("lay_next").setVisible(bool(next));
        // Without a row for the next level the player has reached the end, and the picture for
        // that replaces the preview.
        widget.get("img_full").setVisible(!next);
        MyUtil::showAttrs(widget.get("lay_next"), next["magicId"], next["magicPar"], {.colon = ":"});
        // Must come before the return below, because activation at level 0 can have a cost as
        // well.
        showCost();
        if (!isActive) return;
        MyUtil::showAttrs(widget.get("lay_now"), row["magicId"], row["magicPar"], {.colon = ":"});
        const bool breaks = isBreakThrough(row);
        showWordedArt(widget.get("img_face"), breaks ? "xiulian_tupo.png" : "xiulian_juling.png", breaks ? "突破" : "聚灵");
        showLevel(row);
        showBoxes();
    }

    void showLevel(const Value& row) const {
        widget.get<Text>("txt_level").set(formatText("%d重%d阶", {row["dengJie"], row["chongLv"]}));
        showArtOver(widget.get("img_stage"), formatText("xiulian_level%d.png", {row["dengJie"]}));
        showArtOver(widget.get("img_tier"), formatText("%djie.png", {row["chongLv"]}));
        const Node font = widget.get("node_font");
        // The text is created anew on each call, so the former one has to go or the two would
        // overlap.
        font.removeChildren();
        font.add(NumberFont::create("uifont/xiulian.fnt", fontText(row)), 0, "txt_font").setPosition(font.width() / 2, font.height() / 2);
        // Keeps the index inside the table: a tier of 0 uses the first effect, one of 12 the
        // tenth. The explicit int is needed because std::ssize returns another type.
        const int tier = std::clamp<int>(row["chongLv"].i(), 1, std::ssize(kFigureEffects));
        showModel(widget.get("node_figure"), kFigureEffects[tier - 1], "emblem:purple lotus -", {}, 170);
    }

    void showBoxes() const {
        constexpr Size kFull{101, 102};
        const Value row = currentRow();
        const double held = playerValue(attr_ling_count);
        const double needed = row["lingqi"].num();
        // starLv is the number of the box being filled. Those before it are full and those after
        // it are hidden.
        const int filling = row["starLv"].i();
        for (int number = 1; number <= kBoxes; ++number) {
            // With 30 held of 120 needed and starLv 3, boxes 1 and 2 are full and box 3 is a
            // quarter high. The test for needed > 0 avoids a division by zero at a break-through,
            // where the box counts as full; min keeps a surplus from growing past the frame.
            const double share = number == filling && needed > 0 ? std::min(1.0, held / needed) : 1;
            box(number).get("lay_fill").setSize({kFull.w, kFull.h * static_cast<float>(share)}).setVisible(number <= filling);
            box(number)
                .get<Text>("txt_score")
                .set(numberText(held) + "/" + numberText(needed))
                .setColor(metTint(held >= needed))
                .setVisible(number == filling && needed > 0);
        }
    }

    void showCost() const {
        const Value row = currentRow();
        const Value stones = row["lingshi"];
        const Value item = row["item"];
        const bool rises = bool(getXiuLianCfgByLv(level() + 1));
        // Costs show at a break-through that has a next level. setVisible hands back the node, so
        // its visibility decides whether to go on; at any other level the labels are left alone.
        if (!widget.get("lay_cost").setVisible(rises && isBreakThrough(row)).visible()) return;
        widget.get<Text>("txt_label_1").set(stones ? "激活消耗灵石数量:" : "升级消耗道具数量:");
        widget.get<Text>("txt_label_2").set(stones ? "激活消耗仙力数量:" : "升级消耗仙力数量:");
        const Text first = widget.get<Text>("txt_cost_1");
        // Stones come first: an item counts as the price just when the row names no stones.
        // item[1] is its id and item[2] the number needed.
        const bool isItem = !stones && item;
        first.set(isItem ? ItemConst::getItemName(item[1]) + "*" + item[2].str() : stones.str()).setUnderline(isItem);
        first.setColor(metTint(isItem ? holdsCost(item) : reaches(attr_lingshi_count, stones)));
        // The handler is set in either case, but touch is off when the price is in stones, so no
        // tip opens for an item that is not asked for.
        first.onClick([item] { TipsManager::show(item[1]); }).setTouchable(isItem);
        // Fairy power is due in both cases and is coloured by a check of its own, apart from the
        // first price.
        widget.get<Text>("txt_cost_2").set(row["xianli"].num()).setColor(metTint(hasXianli(row["xianli"])));
    }
};
PANEL(Panel_xiulian);
