// Maps, the ways between them, what it takes to enter, and how one comes back to life there.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(mapTransfer, "GameMapTransfer", loader, variant);
TABLE(gameMaps, "GameMaps", loader, variant);
TABLE(mapRelives, "GameMapReLives", loader, variant);
TABLE(mapAreaEvent, "MapAreaEvents", loader);
TABLE(mapEffects, "MapEffects", loader);
TABLE(mapEnters, "GameMapEnter", loader);                           // by NPC
TABLE(mapVipEnters, "GameMapEnterVip", loader);                     // by NPC
TABLE(gameMapPublic, "GameMapPublic", start, variant);              // conditions of entry; a map without a row is open
TABLE(gameJieLingMap, "GameJieLingMap", lazy);

void loadMapCfgs();
inline constexpr Row   getMapInfo{gameMaps};
inline constexpr Row   getMapPublic{gameMapPublic};
inline constexpr Row   getMapEnter{mapEnters};
inline constexpr Row   getVipMapEnter{mapVipEnters};
inline constexpr Row   getMapReliveInfo{mapRelives};
inline constexpr Find  getMapEvent{mapAreaEvent, {"id", "area"}};
inline constexpr Whole getGameJieLingMap{gameJieLingMap};
inline bool checkMapIsFuBen(const Value& mapId) { return getMapInfo(mapId)["isSpecial"].i() == 1; }

inline constexpr Find  getMapTeleport{mapTransfer, {"mapId", "targetId"}};   // the point that leads to the map
inline constexpr Rows  getMapTransferByMapId{mapTransfer, "mapId"};
Value mMiniMapConn(const Value& mapId);                             // the ids of the maps that its points lead to
Value getMapTransfer(const Value& mapId, const Value& x, const Value& y);   // the point on the tile or next to it
void addDynamicTransfer(const Value& mapId, int x, int y, const Value& targetId);   // a way that opens while playing

}  // namespace GameConfigManager
