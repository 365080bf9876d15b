// What the screens of the guild league share. The server sets its stage; the schedule only gives titles and times.
#pragma once
#include "app/const/Const.h"
#include "app/myutil/colored.h"
#include "app/myutil/full_name.h"
#include "app/net/NetClient.h"
#include "engine/widgets.h"

namespace League {

enum Stage {
    SignUp = 0,
    Preparation = 1,
    FirstHeat = 2,                                 // eight rounds of three guilds a match
    LastHeat = 9,
    Top64Preparation = 10,
    Top64 = 11,                                    // five knock-out rounds follow
    Over = 17,
};

inline int stage() { return net().getPlayerValue(Const::attr_kfls_jiandun).i(); }

inline bool isOwnGuild(const FullName& guild) { return !guild.id.empty() && net().getPlayerValue(Const::net_guild_id) == guild.id; }

// By the "self" of the sign-up list.
inline bool isSignedUp(const Value& self) { return !self["strValue"].str().empty() && !self["strValue2"].str().empty(); }

inline void showSignedUp(Text state, bool signedUp) { state.set(signedUp ? "已报名" : "未报名").setColor(metTint(signedUp)); }

}  // namespace League
