// What the player is told: errors, tips, broadcasts and gains. All of it leaves as EVENT_TEXT_TIPS, whose "params" say
// the text and the places where it shows: 2 the upper list, 3 the banner, 4 the bottom line (for "time" seconds, "shine"
// blinks), 5 and 7 the lower middle, 6 the chat, 8 the centre.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/value.h"
#include "engine/scheduler.h"

struct NoticeState {
    bool showtv = true;                            // broadcasts are shown
    std::vector<OwnedTimer> wait2ShowTvMsgHandle;  // broadcasts that come later
    struct Gain { int count = 0; bool isReceive = false; };
    std::map<std::string, Gain> waittingList;      // by item id: gains whose notice waits for an animation

    void setShowTv(bool on) { showtv = on; }
    void showError(const Value& errorId, const Value& values = {});            // a row of the error texts
    void showErrorByCode(const Value& code, const Value& values = {});         // of the server
    void showErrTxt(std::string_view text, const Value& places = {}, const Value& time = {}, const Value& shine = {}) const;
    void showGetTxt(std::string_view text) const;  // also when the same text shows already
    void showScriptError(const Value& notice);
    void showTvByCode(const Value& broadcast);
    void showTimeDown(const Value& countDown) const;

    void showGetItemText(const Value& itemId, int count);
    bool isWaitItemMsg(const Value& itemId, std::optional<int> count = {});    // the notice of this gain waits
    void addWaitItemId(const Value& itemId, int count);
    void showWaittingItem(const Value& itemId, int count);
    void showAllWaittingItem();
};
