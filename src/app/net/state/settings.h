// Settings that the server keeps for the character, by key. Those of the device are UserConfig's.
#pragma once
#include "core/value.h"

struct SettingState {
    Value settingList = Record{};

    void sendSaveSetInfo(const Value& key, const Value& value) const;
    void initSettingList(const Value& settings) const;
    Value getSettingInfo(const Value& key) const { return settingList[key]; }  // texts, but for what was saved since the login
};
