#include "app/myutil/links.h"

#include "app/const/ItemConst.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "engine/rich_text.h"

namespace MyUtil {

namespace {

using Pieces = std::vector<std::string>;           // the verb and its arguments

// "tips_I2100001"; the unbound form "_I2100001" makes an empty piece
void showItem(const Pieces& link, Node) {
    std::string id = link[1].empty() && link.size() > 2 ? "_" + link[2] : link[1];
    if (!GameConfigManager::getItemInfo(id)) return;
    if (ItemConst::isEquipment(id)) TipsManager::showTips({{"itemId", id}, {"playerInfo", Record{}}});
    else TipsManager::show(id);
}

void callFunction(const Pieces& link, Node target) { target.fields()[link[1]](); }

void buy(const Pieces& link, Node) {
    net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", link[1]}, {"count", link.size() > 2 ? numberOf(link[2], 1) : 1}, {"showPanel", true}});
}

constexpr struct { std::string_view verb; void (*run)(const Pieces& link, Node target); } kVerbs[]{{"tips", showItem}, {"func", callFunction}, {"shop", buy}};

}  // namespace

void clickUrl(std::string_view link, Node target) {
    if (link.find("event:") != std::string_view::npos) link.remove_prefix(6);
    Pieces pieces = util::split(link, "_");
    for (const auto& [verb, run] : kVerbs)
        if (pieces[0] == verb && pieces.size() > 1) return run(pieces, target);
}

static const bool bound = (RichText::onAnyLink([](std::string_view link, RichText text) { clickUrl(link, text); }), true);

}  // namespace MyUtil
