/*
 * Reads the gems of the bag and of the equipment's sockets, matches the two and sums what the worn
 * ones give. inBag sorts its list, and the searches of Sockets return the first entry that fits,
 * so that order decides which gem they offer. What they return points into the caller's Bag, which
 * must outlive the pointer and stay unchanged meanwhile. attributes and totalLevelText both walk
 * the places through forEachWorn.
 */
#include "app/panels/gems/sockets.h"

#include <algorithm>
#include <tuple>

#include "app/manager/config/items.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace Gems {

Bag inBag() {
    Bag bag;
    for (const auto& [slot, item] : net().getBagItemInfo().fields()) {
        const Value id = item["id"];
        if (!RedNodeManager::isInlayGem(id) || ItemConst::isEquipment(id)) continue;
        bag.push_back({id.str(), item, getGameStoneById(id), getItemInfo(id)["quality"].i()});
    }
    // Quality decides, and the id, compared as text, breaks ties. Entries equal in both keep the
    // order in which the bag gave them.
    std::ranges::stable_sort(bag, [](const Loose& a, const Loose& b) { return std::tie(a.quality, a.id) > std::tie(b.quality, b.id); });
    return bag;
}

// One place --------------------------------------------------------------------------------------------------------

Sockets::Sockets(int place) : entries_(net().gemList[place]["list"]) {}

bool Sockets::isLocked(int socket) const { return !entries_[socket] || entries_[socket] == "null"; }
bool Sockets::isEmpty(int socket) const { return entries_[socket] == ""; }
Value Sockets::gemIn(int socket) const { return isLocked(socket) || isEmpty(socket) ? Value() : entries_[socket]; }
Value Sockets::stoneIn(int socket) const { return gemIn(socket) ? getGameStoneById(gemIn(socket)) : Value(); }
bool Sockets::hasAllGems() const {
    // A locked socket counts as lacking its gem, since gemIn returns nothing for it too.
    return !anyOf(1, kGemSockets, [this](int socket) { return !gemIn(socket); });
}

int Sockets::socketOf(const Value& colour) const {
    for (int socket = 1; socket <= kGemSockets; ++socket)
        if (stoneIn(socket)["gemPlace"] == colour) return socket;
    // 0 is free to mean "not worn" because sockets count from 1; callers use the result as a
    // condition.
    return 0;
}

static const Loose* firstOf(const Bag& bag, const std::function<bool(const Value& stone)>& fits) {
    auto found = std::ranges::find_if(bag, fits, &Loose::stone);
    return found == bag.end() ? nullptr : &*found;
}

const Loose* Sockets::betterThan(int socket, const Bag& bag) const {
    Value worn = stoneIn(socket);
    return firstOf(bag, [&](const Value& stone) {
        // The level must be strictly higher: with level 3 worn, another 3 is passed over and a 4
        // fits. A socket without a gem gets no offer here. Among several that fit, the bag's order
        // picks, so quality goes before level.
        return worn && stone["gemPlace"] == worn["gemPlace"] && isQilin(stone) == isQilin(worn) && stone["lv"].i() > worn["lv"].i();
    });
}

const Loose* Sockets::newColour(const Bag& bag) const {
    // This tells that the place lacks the colour, not that a socket is free for it; socketFor
    // answers that, with 0 for none.
    return firstOf(bag, [this](const Value& stone) { return !isQilin(stone) && !socketOf(stone["gemPlace"]); });
}

int Sockets::socketFor(const Value& stone) const {
    // The socket of the same colour goes before an empty one, or the colour would stand twice in
    // the place.
    if (int same = socketOf(stone["gemPlace"])) return same;
    for (int socket = 1; socket <= kGemSockets; ++socket)
        if (isEmpty(socket)) return socket;
    return 0;
}

// All places -------------------------------------------------------------------------------------------------------

static void forEachWorn(int lastSocket, const std::function<void(const Value& stone)>& take) {
    // Places count from 0, sockets from 1. A lastSocket of 4 leaves the qilin stones out, 5 takes
    // them in.
    for (int place = 0; place < kPlaces; ++place)
        for (int socket = 1; socket <= lastSocket; ++socket)
            if (Value stone = Sockets(place).stoneIn(socket)) take(stone);
}

static int sortNumber(const Attribute& attribute) {
    constexpr std::string_view kFirst[] = {"mixAttack_zl_a", "baojishanghai_zl_a", "hp_zl_a", "shensheng_zl_a"};
    // A key that isn't listed gets 4, the length of the list, and so sorts behind the listed ones;
    // the stable sort keeps such keys in the order they were found.
    return static_cast<int>(std::ranges::find(kFirst, attribute.key) - std::begin(kFirst));
}

std::vector<Attribute> attributes() {
    std::vector<Attribute> sums;
    auto add = [&sums](const Value& stone, double times) {
        for (size_t i = 1; i <= stone["basicMagicId"].size(); ++i) {
            Value amount = stone["basicMagicPar"][i];
            std::string key = stone["basicMagicId"][i].str();
            auto sum = std::ranges::find(sums, key, &Attribute::key);
            // The iterator is taken anew from insert, as a vector that grows invalidates the old
            // one.
            if (sum == sums.end()) sum = sums.insert(sum, {.key = key, .isRange = amount.isText()});
            Value ends = util::splitList(amount.str(), ",");
            // A text amount of "10,20" adds 10 to low and 20 to high, times the factor.
            sum->low += times * ends[1].num();
            sum->high += times * ends[2].num();
        }
    };
    // Adding with factor 0 creates a row for each attribute at zero, so those that no worn gem
    // gives are listed too.
    for (const auto& [id, stone] : getAllGameStone().fields())
        if (!isQilin(stone)) add(stone, 0);
    forEachWorn(kGemSockets, [&](const Value& stone) { add(stone, 1); });
    std::ranges::stable_sort(sums, {}, sortNumber);
    return sums;
}

static std::string tierText(const Value& tier, int total) {
    bool isReached = total >= tier["targetLv"].i();
    std::string color = isReached ? "#00FF00" : "#AAAAAA";
    return formatText("宝石总等级<font color='#00FF00'>%d级</font>（当前总等级：<font color='%s'>%d</font>）<br/>",
                      {tier["targetLv"], metColor(isReached), total}) +
           MyUtil::getMagicAttrLines(tier["basicMagicId"], tier["basicMagicPar"], {.color = color, .value_color = color}) + "<br/>";
}

std::string totalLevelText() {
    constexpr int kUncounted = 100;                // from this level on
    int total = 0;
    // Levels 5, 99 and 100 sum to 104, as the last adds nothing. The qilin socket counts here,
    // unlike in attributes.
    forEachWorn(kQilinSocket, [&total](const Value& stone) { total += stone["lv"].i() < kUncounted ? stone["lv"].i() : 0; });
    // Either tier may be absent: a red notice stands in for the reached one, and without a next
    // one the text simply ends.
    const auto [reached, next] = SetText::tiersAt(total, getGameStoneTotal(), "targetLv");
    std::string text = reached ? tierText(reached, total) : "<font color='#FF0000'>当前未激活宝石总等级属性加成</font> <br/>";
    if (next) text += (reached ? "<br/>" : "") + tierText(next, total);
    return text;
}

}  // namespace Gems
