// Heaven-opening: the ten slots of the ascension equipment rise to level 5, and five or all of them make a suit.
#include <algorithm>

#include "app/manager/config/refine.h"
#include "app/manager/guide/growth.h"
#include "app/myutil/colored.h"
#include "app/ui/raising/slot_level_page.h"
#include "app/ui/window.h"

using GameConfigManager::getGameKTSuitByLv;

namespace {

// Gives the shared slot page its slots, levels and config rows, and builds the tip about the suit.
// The tip has a block for the suit in force and one for the next level, both for the same suit
// size, and each block lists the slot names above the bonuses for five and ten slots.
constexpr int kHalfSuit = 5, kWholeSuit = 10;      // slots
constexpr char kGrey[] = "#AAAAAA", kPurple[] = "#ae00ff";

std::string bonusLine(int level, int slots, int reached) {
    bool isActive = reached >= slots;
    // The count is capped at what the bonus needs: with 7 slots reached, the lines read (5/5) and
    // (7/10), and only the first is active.
    std::string count = formatText("(%d/%d)", {std::min(reached, slots), slots});
    return "<br/>" + colored(getGameKTSuitByLv(level, slots)["tipsskill"], isActive ? kPurple : kGrey) + " " +
           colored(count, isActive ? kMetColor : kGrey);
}

// The names of the slots from the level "greenFrom" on are green.
std::string block(const SetText& suit, const Value& row, int greenFrom) {
    int level = row["lv"].i();
    int reached = suit.count(level);
    return formatText("<font face='simhei.ttf' color='#BE8F55'>%s(%d/10)</font>", {row["name"], reached}) + "<br/>" +
           suit.names(greenFrom) + bonusLine(level, kHalfSuit, reached) + bonusLine(level, kWholeSuit, reached);
}

}  // namespace

class Panel_kaitian : public SlotLevelPage {
public:
    Panel_kaitian()
        : SlotLevelPage({
              .layout = "uilayout/UI_kaitian.csb",
              .background = "imgbg/img_kaitian_bg.jpg",
              .slots = {{"wuqi", "zhanjia", "toukui", "xianglian", "jianjia", "huwan", "yaodai", "kuzi", "hutui", "xiezi"},
                        "qianghuaFsTitle"},
              .container = ItemConst::feisehngIndex_1,
              .event = EVENT_KAITIAN_LV_CHANGE,
              .canRise = GuideManager::canRaiseKaiTian,
          }) {}

private:
    int levelOf(int slot) const override { return net().getKaiTianEquipByIndex(slot); }
    Value rowAt(int slot, int level) const override { return GameConfigManager::getKaiTianCfgByIndexAndLv(slot, level); }

    void showSuitDesc() override {
        SetText suit = withSlots({.perLine = kHalfSuit, .gap = "   "});
        // With a slot still at level 0 the lowest is 0; the tip then starts from level 1.
        int level = std::max(suit.lowest(), 1);
        // Up to five raised slots aim at the half suit, a sixth turns the tip to the whole one.
        int size = suit.count(1) > kHalfSuit ? kWholeSuit : kHalfSuit;
        Value now = getGameKTSuitByLv(level, size);
        std::string text = now ? block(suit, now, 1) : SetText::kNoneApart;
        // At level 2 this block marks the names from level 3 on. Past the last level there is no
        // row, and the tip ends with the current suit.
        if (Value next = getGameKTSuitByLv(level + 1, size)) text += SetText::kNextApart + block(suit, next, level + 1);
        SetText::showTip("开天套装", text);
    }
};
PANEL(Panel_kaitian);
