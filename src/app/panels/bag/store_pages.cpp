/*
 * Derives what a warehouse page shows and whether it is open from its number alone. Normal pages
 * compare that number with the "storage" value of the player's VIP level, while black card pages
 * depend on a buff.
 */
#include "app/panels/bag/store_pages.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/privileges.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/vip.h"
#include "app/net/NetClient.h"
#include "core/format.h"

static int pagesAt(int vipLevel) { return GameConfigManager::getVipInfoByLv(vipLevel)["storage"].i(); }
static int openPages() { return pagesAt(net().getPlayerValue(Const::net_vip).i()); }

// Climbs from level 1 to the first level that opens enough pages, or ends at the last configured
// one. Two levels above kLastPlainLevel reads "SV2".
static std::string vipLabelFor(int pages) {
    using Privilege::kLastPlainLevel;
    int level = 1;
    while (pagesAt(level) < pages && GameConfigManager::getVipInfoByLv(level + 1)) ++level;
    return level <= kLastPlainLevel ? formatText("V%d", {level}) : formatText("SV%d", {level - kLastPlainLevel});
}

int StorePage::slots() { return GameConfigManager::getGlobalPars("storePageNums").i(); }

int StorePage::container() const { return isBlackCard() ? ItemConst::heikaStoreIndex : ItemConst::storegeIndex; }

bool StorePage::isGranted() const {
    return isBlackCard() ? BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_heika) : number <= openPages();
}

bool StorePage::canBeShown() const { return isGranted() || (isBlackCard() && net().getPlayerValue(Const::attr_heika_state) == 1); }

std::string StorePage::title() const {
    if (isGranted()) return formatText("第%d页", {number});
    return isBlackCard() ? "黑卡特权开启" : formatText("%s开启", {vipLabelFor(number)});
}

// The card's container counts all five pages, even while the card is not active.
int StorePage::storeSize() const { return (isBlackCard() ? kBlackCardPages : openPages()) * slots(); }
