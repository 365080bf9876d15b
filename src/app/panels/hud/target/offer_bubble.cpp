/*
 * Decides which hint row a target's bubble offers, shows it, and acts on a tap. Injuries reach
 * showCzthBubble, which offers the suit row while much life is left and below that a random row
 * out of those that pass isCandidate. Every display goes through showBubble, which keeps the row
 * in row_ and sets marked_, so the random search does not run again until newTarget clears it.
 * Taps are counted per row in UserConfig, and that count bars a row once it reaches its limit.
 */
#include "app/panels/hud/target/offer_bubble.h"

#include "app/UserConfig.h"
#include "app/const/privileges.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/myutil/commands.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "core/random.h"

namespace {

Value rowOf(int id) { return GameConfigManager::getBossQiPaoById(std::to_string(id)); }
std::string tapsKey(const Value& row) { return "bossqipao" + row["id"].str(); }
int tapsOf(const Value& row) { return UserConfig::getConf(tapsKey(row)).i(); }

bool conditionHolds(const Value& row) {
    // The condiation field holds these numbers, so their order must stay. pars[1] is the operand,
    // and its meaning changes with the case: an activity, a title, a level, a skill or a count.
    enum Condition { Unclaimed = 1, GiftNotBought, PetLacksTitle, PetAtMostLevel, SkillNotLearnt, FewRechargeRewards };
    Value first = row["pars"][1];
    switch (row["condiation"].i()) {
        case Unclaimed: {
            Value status = ActiveManager::getSubActiveStatus(first, row["pars"][2], true);
            return status && status != Const::Active_HasGet;
        }
        case GiftNotBought: return VipManager::getGiftHasBuyCount(first) < 1;
        case PetLacksTitle: return !net().checkMyHeroTitle(first);
        case PetAtMostLevel: return net().getHeroInfo() && net().getHeroInfo()["lv"].num() <= first.num();
        case SkillNotLearnt: return !net().getSkill(first);
        case FewRechargeRewards: {
            int claimed = 0;
            for (const auto& [reward, state] : net().continuityMaps.fields()) claimed += state == Const::Active_HasGet;
            return claimed < first.i();
        }
        default: return false;
    }
}

bool isCandidate(const Value& row, int mostTaps) {
    int day = game::getSvrOpenDay();
    bool due = net().mLevel >= row["level"].i() && day >= row["openDay"][1].i() && day <= row["openDay"][2].i();
    return due && tapsOf(row) < mostTaps && conditionHolds(row) && !LayerManager::isPanelOpened(row["cmd"][2].str());
}

// How often a row may have been tapped and still come; 0: the fight is too small for offers.
int tapLimit(int targetLevel) {
    // Both levels must reach a step: level 210 against a target of 250 fails this line and gets 1
    // from the next.
    if (net().mLevel >= 200 && targetLevel >= 300) return 2;
    return net().mLevel >= 150 && targetLevel >= 200 ? 1 : 0;
}

bool checkShowSuitActive(const Value& row) {
    constexpr int kLowest = 200, kHighest = 300;
    return game::getSvrOpenDay() <= row["openDay"][2].i() && net().mLevel >= kLowest && net().mLevel <= kHighest;
}

}  // namespace

void OfferBubble::init(Node bubble) {
    bubble_ = bubble.setVisible(false);
    bubble_.fields().set("overlay", true);         // it hangs beside the frame, as a window of its own
    text_ = bubble.get<RichText>("txt_offer");
    bubble.get("bg").onClick([this] { tapped(); });
    EventProxy(bubble).addEventListener(EVENT_PANEL_OPENED, [this](const Value& event) {
        if (row_["cmd"] && row_["cmd"][2] == event["pName"]) bubble_.setVisible(false);
    });
}

void OfferBubble::showCzthBubble(double shareOfLife, int targetLevel) {
    constexpr double kOffersFrom = 0.6, kSuitBelow = 0.8;
    constexpr int kSuitRow = 15;
    // At 0.7 the suit may show, at 0.85 nothing does, and exactly 0.6 already belongs to the part
    // below. suitShowing_ keeps later injuries from bringing back a suit bubble that was closed.
    if (shareOfLife > kOffersFrom) {
        Value suit = rowOf(kSuitRow);
        if (suitShowing_ || shareOfLife >= kSuitBelow || !checkShowSuitActive(suit) || tapsOf(suit) >= 1) return;
        suitShowing_ = true;
        return showBubble(suit);
    }
    // The suit bubble goes at the first injury at or below 0.6; a bubble of another kind stays and
    // blocks a new one. Since the suit has set marked_, no random offer follows it on the same
    // target.
    if (std::exchange(suitShowing_, false)) bubble_.setVisible(false);
    if (bubble_.visible()) return;
    if (Value offer = getShowCzthBubble(targetLevel)) showBubble(offer);
}

void OfferBubble::showCardBubble() {
    constexpr int kGetPrivilegeRow = 13, kSettingsRow = 14, kMostTaps = 2;
    Value row = rowOf(net().checkVipLevel(Privilege::kByCard, Privilege::kStarCard) ? kSettingsRow : kGetPrivilegeRow);
    if (row && !bubble_.visible() && tapsOf(row) < kMostTaps) showBubble(row);
}

// One of those that were shown least. The rows keep that count while the game runs.
Value OfferBubble::getShowCzthBubble(int targetLevel) {
    int limit = tapLimit(targetLevel);
    // A limit of 0 leaves marked_ alone, so a later injury can try again; past this line the
    // search counts as done even if it finds nothing.
    if (marked_ || limit == 0) return {};
    marked_ = true;
    std::vector<Value> rarest;
    for (const auto& [id, row] : GameConfigManager::getBossQiPao().fields()) {
        if (!isCandidate(row, limit)) continue;
        // With counts 2, 1, 1 the second row empties the list and the third joins it, so the draw
        // is between two.
        if (!rarest.empty() && row["showCount"].i() < rarest[0]["showCount"].i()) rarest.clear();
        if (rarest.empty() || row["showCount"].i() == rarest[0]["showCount"].i()) rarest.push_back(row);
    }
    if (rarest.empty()) return {};
    Value row = rarest[static_cast<size_t>(randomInt(0, static_cast<int>(rarest.size()) - 1))];
    row.set("showCount", row["showCount"].i() + 1);
    return row;
}

void OfferBubble::showBubble(const Value& row) {
    constexpr float kBorders = 20, kWidest = 330;
    marked_ = true;
    row_ = row;
    text_.set(row["txt"].str() + (row["exlink"] ? MyUtil::htmlLink(row["exlink"].str(), "#00ff00", "", 20) : ""));
    bubble_.get("bg").setSize({std::min(text_.textSize().w + kBorders, kWidest), text_.textSize().h + kBorders});
    bubble_.setVisible(true);
}

void OfferBubble::tapped() {
    // Emptied first, so an event from the panel opened below finds no row to react to; the local
    // value still serves the count and the command.
    Value row = std::exchange(row_, {});
    bubble_.setVisible(false);
    UserConfig::setConf(tapsKey(row), tapsOf(row) + 1);
    UserConfig::save();
    if (row["cmd"]) MyUtil::OpenPanel(row["cmd"][2].str(), row["cmd"][3]);
}
