// Help with an item that is short: the help table's entry that offers it, else one made of its recipe, the bosses that drop it,
// the mall, and the words of its tip on where it comes from, with a way to the events that they name. So whoever finds a shortage
// only has to name the item.
#include "app/manager/config/activity.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/guide.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"
#include "app/manager/prompts/parts.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"
#include "core/format.h"

namespace PromptManager {

using namespace GameConfigManager;

static bool offers(const Value& ids, const std::string& item) {
    for (const Value& id : ids.items())
        if (plainItemId(id) == item) return true;
    return false;
}

// Where the recipes of this type have a window of their own; the others stand in the bag.
struct Forge {
    int type;
    const char* window;
    int tab;
};
constexpr Forge kForges[]{
    {150, "Panel_rxzc_base", 6},                   // ancient gear
    {200, "Panel_shenka", 5},                      // cards of the highest grade, by exchange
    {201, "Panel_shenka", 2},                      // other cards
    {350, "Panel_liehun_base", 2},                 // souls
    {351, "Panel_shouhun_base", 2},                // demon souls
    {400, "Panel_shenghun_base", 3},               // gear of the holy souls
};

// Nothing while its window does not list it yet.
static Value wayToRecipe(const Value& recipe) {
    const bool isListed = net().mLevel >= recipe["openlv"].i() && game::getSvrOpenDay() >= recipe["openday"].i();
    for (const Forge& forge : kForges)
        if (recipe["type"] == forge.type) return isListed ? List{"hechengs.png", "open", forge.window, forge.tab} : Value();
    const bool ofOneMaterial = recipe["item1"].str().find(';') == std::string::npos;
    if (ofOneMaterial) return List{"hechengs.png", "open", "Panel_compose_item", recipe["id"]};
    if (!isListed) return {};
    return List{"hechengs.png", "open", "Panel_bag", formatText("4_%d,%d", {recipe["sortIndex"], recipe["subSortIndex"]})};
}

static Value waysTo(const std::string& item) {
    List ways;
    if (const Value recipe = getGameCompositeById(item))
        if (const Value way = wayToRecipe(recipe)) ways.push(way);
    constexpr int kInTheField = 1;                 // listed by map
    for (const Value& group : gameBossgroup.rows().items()) {
        if (group["tabType"] == kInTheField || !isInBossHall(group)) continue;
        if (!offers(util::splitList(group["rewardItem"], ","), item)) continue;
        ways.push(List{"jzboss.png", "open", "Panel_jzboss_base", getBossHallPage(group["id"])});
        break;
    }
    const std::string places = getItemInfo(item)["getWay"].str();
    for (const Value& event : gameActivity.rows().items()) {
        if (places.find(event["name"].str()) == std::string::npos) continue;
        List way{"way_" + event["id"].str() + ".png"};
        for (const Value& word : event["npcId"].items()) way.push(word);
        ways.push(way);
    }
    return ways;
}

Value parts::helpWith(const Value& itemId) {
    const std::string item = plainItemId(itemId);
    const Value row = getItemInfo(item);
    if (!row) return {};
    for (const Value& entry : gameHelpCfg.rows().items())
        if (offers(entry["showid"], item)) return entry;

    constexpr int kAnyLevel = 9999;
    const Value goods = getGoodsCfgByItemId(item), ways = waysTo(item);
    if (!goods && ways.empty() && !row["getWay"]) return {};
    return {{"minLv", goods["buylv"]},
            {"maxLv", kAnyLevel},
            {"item", item},
            {"getWay", ways},
            {"showid", goods ? Value(List{"_" + item}) : Value()},
            {"desc", row["getWay"]}};
}

}  // namespace PromptManager
