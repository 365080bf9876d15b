// The server writes "no guild" as nothing, as "" and as "null".
#pragma once
#include "app/const/Const.h"
#include "app/net/NetClient.h"

inline bool isGuildId(const Value& id) { return !id.str().empty() && id != "null"; }
inline bool isInGuild() { return isGuildId(net().getPlayerValue(Const::net_guild_id)); }
