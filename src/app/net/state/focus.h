// The bosses that the player follows, each {id, state}; state 2: it is not up. Welfare bosses are kept apart, with their
// groupId, since they are announced by group.
#pragma once
#include "core/value.h"

struct FocusState {
    Value focusInfo = List{}, fuliFocusInfo = List{};

    void setFocusInfo(const Value& bosses) const;
    void refreshOneFocusInfo(const Value& boss) const;         // and tells the player who is up
    void delFocusInfoById(const Value& bossId) const;
    Value getFocusInfoById(const Value& bossId) const;         // nothing for a welfare boss
    bool checkIsFouceGroup(const Value& groupId) const;
    void promptFocusBoss() const;
    void promptFocusBossByGroupId(const Value& groupId) const;
};
