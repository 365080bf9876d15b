// Errors, notices and broadcasts.
#pragma once
#include "core/value.h"

struct NoticeState {
    Value wait2ShowTvMsgHandle = List{};           // timers of broadcasts that come later
    bool showtv = true;

    void showErrorByCode(int code, const Value& values = {});
    void showError(Key, const Value& = {}) {}
};
