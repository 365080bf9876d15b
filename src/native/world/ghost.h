// The value record of whatever stands on the map: a player, a monster, a drop ...
//
// It is a Value, so it goes into events and lists as it is, and whoever holds it reads its last values after the
// entity has left. Any AttributeIndex of Const is a key; the native part reads and writes those up to net_wing_effect.
#pragma once
#include "core/value.h"
#include "native/const.h"

class CCNetGhost : public Value {
public:
    CCNetGhost() = default;                        // nothing
    explicit CCNetGhost(const Value& record) : Value(record.isRecord() ? record : Value()) {}
    static CCNetGhost create() { return CCNetGhost(Value::record()); }

    Value NetAttr(int key) const { return (*this)[key]; }
    void setNetValue(int key, Value value) const;  // shown with the next frame

    // What the figure has to draw anew since it was last asked.
    enum Change { Look = 1, Plate = 2 };
    int takeChanges() const;
};
