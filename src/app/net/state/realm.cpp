#include "app/net/NetClient.h"

#include "app/manager/GameConfigManager.h"

Value RealmState::getZhenBaoInfoByPlace(const Value& place) const {
    for (const Value& id : tbRareTreasuresList.items())
        if (GameConfigManager::getGameZhenBao(id)["place"] == place) return id;
    return {};
}
