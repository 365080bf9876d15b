/*
 * Derives VIP names, badges and the player's progress from levels and config rows. own() takes a
 * snapshot, so it has to be called again after the level or the experience changes.
 */
#include "app/ui/sales/vip_progress.h"

#include "app/const/privileges.h"
#include "app/manager/config/parse.h"
#include "app/manager/config/vip.h"
#include "app/myutil/costs.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"

std::string vipName(int level) {
    using Privilege::kLastPlainLevel;
    return level > kLastPlainLevel ? "SVIP" + std::to_string(level - kLastPlainLevel) : "VIP" + std::to_string(level);
}

void showVipBadge(Node image, Node text, const Value& row) {
    const Value parts = GameConfigManager::splitList(row["priviImg"]);
    // Without this part the image keeps the picture it had.
    if (parts[1]) MyUtil::loadTextureToVirutalSize(image, parts[1].str() + ".png");
    text.as<Text>().set(parts[2].str());
}

VipProgress VipProgress::own() {
    const int level = net().getPlayerValue(Const::net_vip).i();
    const Value now = GameConfigManager::getVipInfoByLv(level);
    // A missing row is what marks the top; reusing the present one keeps goal() usable there.
    const Value next = GameConfigManager::getVipInfoByLv(level + 1);
    return {.level = level, .exp = playerValue(Const::attr_Vip_Exp), .now = now, .next = next ? next : now, .isTop = !next};
}
