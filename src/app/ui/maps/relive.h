// What the dialogs of the own death do once the server has granted C_395_Int2IdMsg.
#pragma once
#include "app/control/main_role/MainRole.h"
#include "app/net/NetClient.h"

inline void reliveCallBack(const Value& body) {
    if (!MainRole::hasAvatar()) return;
    CCNetGhost own = net().mainGhost;
    Value x = body["x"], y = body["y"];
    if (x && y && x.i() > -1 && y.i() > -1) {
        own.setNetValue(Const::net_x, x);
        own.setNetValue(Const::net_y, y);
    }
    if (body["count"].i() > 0) own.setNetValue(Const::net_relive_count, body["count"]);
    MainRole::getMainRole().handleNotifyRelive();
}
