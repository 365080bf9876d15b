// Values of figures that change while playing, and the small notices that something waits or is over.
#pragma once
#include "core/value.h"

struct AttributeState {
    int mZhuanShengAction = -1;                    // the blessing of the rebirth: 0 armed, 1 told

    // {id = nobody for the player, list = {intValue = attribute, strValue}}. Passing changes, as of buffs, are no growth.
    void _setPlayerAtr(const Value& msg, bool passing = false);
    void _setPlayerAtrByOne(int key, const Value& value) const;    // of the player, without an event
    void updateVipRight(int key, const Value& value) const;

    void dealStatusChange(const Value& msg);       // {list = {intValue = what, strValue}}
};
