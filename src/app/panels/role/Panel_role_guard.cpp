// The guard tab: the twelve pieces of the zodiac, and the bonuses for six and for all of them.
#include "app/colours.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/myutil/commands.h"
#include "app/panels/role/role_parts.h"
#include "app/ui/attributes/combat_power.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// The order here is the slot order, since updateUI() counts slots 0 to 11 along this list. Each
// word is also part of node names in the layout, so neither order nor spelling can change alone.
constexpr const char* kAnimals[] = {"zi", "chou", "yin", "mao", "chen", "si", "wu", "wei", "shen", "you", "xu", "hai"};
constexpr int kHalfSet = 6, kFullSet = 12;

// Of the highest tier that so many pieces reach; of the first while there are fewer.
struct Bonus {
    int need, tier, count;
    Value row;

    // The list is taken by value because it is sorted here, while the caller's copy must stay in
    // slot order for showFullSet().
    Bonus(std::vector<int> tiers, int pieces) : need(pieces) {
        std::ranges::sort(tiers, std::greater());
        // After the descending sort, the piece at place `need` is the weakest of the best `need`
        // pieces, so its tier is the highest they all reach. With 5,4,4,3,3,3,2,0,0,0,0,0 the half
        // set reads index 5: tier 3, count 6, active. The full set reads index 11, which is 0, so
        // it is raised to tier 1 with count 7 and stays inactive.
        tier = std::max(1, tiers[static_cast<size_t>(need) - 1]);
        count = static_cast<int>(std::ranges::count_if(tiers, [this](int worn) { return worn >= tier; }));
        row = need == kHalfSet ? getGuildInfo6Bylevel(tier) : getGuildInfo12Bylevel(tier);
    }
    bool isActive() const { return count >= need; }
    // The row is filled even for an inactive bonus, so that the panel can show what it would give;
    // its power must therefore be held back here.
    double power() const { return isActive() ? CombatPower::ofAll(row["magicID"], row["magicPar"]) : 0; }
};

void showBonus(Text title, const Bonus& bonus) {
    Color color = bonus.isActive() ? Const::COLOR_GREEN : Role::kGreyColor;
    // The count is capped at the need: eight pieces that reach the tier still read as 6 of 6.
    title.set(formatText(LangConst["guard_title"][bonus.tier].str(), {bonus.need, std::min(bonus.count, bonus.need), bonus.need}))
        .setColor(color);
    for (int i = 1; i <= 3; ++i) {
        Value key = bonus.row["magicID"][i];
        Value attribute = key ? getMagicCfg(key) : Value();
        Text line = title.parent().get<Text>("text_" + std::to_string(i));
        line.setVisible(bool(attribute));
        if (!attribute) continue;
        // An attribute's own colour replaces the green of an active half set; the full set and
        // inactive bonuses keep one colour for title and lines.
        bool ownColor = bonus.need == kHalfSet && bonus.isActive() && attribute["sysColor"];
        line.set(attribute["name"].str() + ":" + MyUtil::getMagicValueTxt(key, bonus.row["magicPar"][i]));
        line.setColor(ownColor ? game::getColor(static_cast<uint32_t>(attribute["sysColor"].i())) : color);
    }
}

void showTip(const Value& item) {
    Value takeOff = takeOffButton({{"posX", ItemConst::guardIndex}, {"posY", item["currentIndexY"]}}, "taskOffSHEquip");
    TipsManager::show(item["id"], item, List{takeOff});
}

}  // namespace

// Everything shown is derived afresh in updateUI(), at the start and on each attribute change: it
// reads the twelve slots into a list of tiers, builds both bonuses from it, and hands them to
// showBonus() and showFullSet(). No state is kept between two runs.
class Panel_role_guard : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_shouhu.csb");
        MyUtil::downAndLoadTexture(widget.get("img_beijing"), "imgbg/bg_shouhubeijing.jpg");
        MyUtil::bindHelp(widget.get("btn_help"), "shouhu");
        widget.get("txt_go_map").onClick([] {
            LayerManager::close("Panel_role");
            MyUtil::clickTaskAction(List{"flynpc", "N1020103"});
        });
        on(EVENT_ATTRIBUTE_CHANGE, [this] { updateUI(); });
        updateUI();
        return widget;
    }

private:
    void updateUI() {
        std::vector<int> tiers;                    // by slot; 0: empty
        double power = 0;
        for (int slot = 0; const std::string animal : kAnimals) {
            Value item = net().getItemInfo(ItemConst::guardIndex, slot++);
            Value row = item ? getItemInfo(item["id"]) : Value();
            tiers.push_back(row["level"].i());
            for (std::string stem : {"basicMP1", "basicMP2", "basicMP3"}) power += CombatPower::of(row[stem + "Id"], row[stem + "Par"]);
            widget.get(animal).setVisible(bool(item));
            Node frame = widget.get("img_item_" + animal).setVisible(bool(item));
            frame.parent().get("txt_slot").setVisible(!item);
            Role::showWorn(frame.get("img_item"), item, [item] { showTip(item); });
        }
        Bonus half(tiers, kHalfSet), full(tiers, kFullSet);
        CombatPower::show(widget, power + half.power() + full.power());
        showBonus(widget.get<Text>("Text_6jiantao"), half);
        showBonus(widget.get<Text>("Text_12jiantao"), full);
        showFullSet(full, tiers);
    }

    void showFullSet(const Bonus& full, const std::vector<int>& tiers) {
        constexpr int kFullSetEffect = 470068;
        Node ring = widget.get("lay_ring");
        // updateUI() runs often, so a ring effect that is already there is left alone instead of
        // being started a second time.
        if (!full.isActive()) MyUtil::removeBinEffectFrom(ring);
        else if (!MyUtil::hasBinEffect(ring)) MyUtil::showBinEffect(kFullSetEffect, ring, {.zOrder = -1});

        widget.get<Text>("Text_jieshu").set(LangConst["guard_level_title"][full.tier]);
        Value pieces = getGameGuard()[std::to_string(full.tier)]["names"];
        for (size_t slot = 0; slot < tiers.size(); ++slot) {
            Text name = widget.get<Text>(std::string("Text_") + kAnimals[slot]);
            // The name is that of the piece in the shown tier, and the list of names counts from
            // 1. Green tells that the slot holds a piece of some tier, not that it reaches the
            // tier shown.
            name.set(ItemConst::getItemName(pieces[slot + 1])).setColor(tiers[slot] > 0 ? Const::COLOR_GREEN : Role::kGreyColor);
        }
        Value skill = full.row["tipsskill"];
        widget.get("img_skill").setGray(!full.isActive()).parent().setVisible(bool(skill));
        widget.get<UIRichText>("txt_skill")
            .setString(formatText("<font color = '%s'>%s</font>", {full.isActive() ? "#AE00FF" : Role::kGrey, skill.str()}));
    }
};
PANEL(Panel_role_guard);
