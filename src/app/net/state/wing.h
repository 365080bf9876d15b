// The wings: the ordinary one, and the one of the elements in the fields that begin with "ys".
#pragma once
#include "core/value.h"

struct WingState {
    // lv, resId (the level that shows), lucky, cloakLuckTime, zhandouli; ysCloaklv, yscloakResId, ysCloakexp, yscloakLuckTime.
    // The server tells how long a blessing lasts; its end is kept.
    Value wingInfo = Record{};

    const Value& getWingInfo() const { return wingInfo; }
    void setWingInfo(const Value& wing);
    void setWingInfoByKey(Key field, const Value& value);
};
