/*
 * Answers whether a VIP level is reached or a privilege card still runs, and switches the
 * automatic helpers off without card 2. The cards' end times come by message into the player's
 * attributes, where checkVipLevel compares them with the server's time.
 */
#include "app/net/NetClient.h"

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/privileges.h"
#include "app/net/state/privilege_card.h"

using namespace Privilege;

bool PrivilegeState::checkVipLevel(int kind, int level) const {
    if (kind == kByLevel) return net().getPlayerValue(Const::net_vip).num() >= level;
    // The range is tested first because endOfCard takes any unknown number for card 3.
    return level >= kDiamondCard && level <= kKingCard && net().getPlayerValue(endOfCard(level)).num() > net().getServerTime();
}

void PrivilegeState::checkVipFun() const {
    if (checkVipLevel(kByCard, kStarCard)) return;
    for (const char* helper : {"IsAutoUseCard", "IsAutoUseYsCard", "IsRecycle", "IsRecycleMonster"}) UserConfig::setConf(helper, 0);
    UserConfig::save();
}

SERVER_MESSAGE(S_1271_Str3Msg) {
    const Value ends[] = {msg["strValue"], msg["strValue2"], msg["strValue3"]};
    for (int card = kDiamondCard; card <= kKingCard; ++card) {
        const Value& end = ends[card - 1];
        // An empty text leaves the stored end time as it was.
        if (end.str().empty()) continue;
        net().setPlayerValue(endOfCard(card), end);
        if (card == kStarCard) net().checkVipFun();
    }
}
