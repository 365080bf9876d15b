/*
 * Records voice calls and, while no voice service is present, answers a stopped recording or a
 * playback with a failure. The answers go through the scheduler, so the calling code has returned
 * before its listener runs. Web addresses and base64 pictures are passed on to the view and the
 * textures.
 */
#include "native/system_util.h"

#include "engine/codes.h"
#include "engine/scheduler.h"
#include "engine/textures.h"
#include "engine/view.h"
#include "native/events.h"

namespace {

constexpr size_t kKept = 100;

struct State {
    std::vector<std::string> calls;
    std::string recording;                         // the tag
    bool service = false;
};
State state;

void keep(std::string call) {
    // The 101st call pushes out the oldest.
    if (state.calls.size() == kKept) state.calls.erase(state.calls.begin());
    state.calls.push_back(std::move(call));
}

}  // namespace

namespace CCSystemUtil {

void yyLogin(std::string_view name, std::string_view roleId) { keep("yyLogin " + std::string(name) + " " + std::string(roleId)); }

void yyStartRecord(int kind, std::string_view tag) {
    keep("yyStartRecord " + std::to_string(kind) + " " + std::string(tag));
    state.recording = tag;
}

void yyStopRecord() {
    keep("yyStopRecord");
    // The tag is copied now, since another recording may have replaced it by the time this runs.
    if (!state.service) Scheduler::post([tag = state.recording] { NativeEvents::raise("onFinishSpeechListern", "error", "", tag); });
}

void yyCancelRecord() { keep("yyCancelRecord"); }

void yyPlayRecord(std::string_view url, std::string_view tag) {
    keep("yyPlayRecord " + std::string(url) + " " + std::string(tag));
    // The view may point to text that is gone by then, so the task owns a copy.
    if (!state.service) Scheduler::post([tag = std::string(tag)] { NativeEvents::raise("onFinishPlayListern", tag, "no voice service"); });
}

void yyStopPlay() { keep("yyStopPlay"); }

void showWebView(std::string_view url) { View::openAddress(std::string(url)); }

std::string createSpriteFromBase64(std::string_view text) {
    constexpr const char* kName = "base64 sprite";
    auto bytes = base64Decode(text);
    // Text that can't be decoded never reaches the textures; both failures give "".
    return bytes && Textures::addEncoded(kName, std::move(*bytes)) ? kName : "";
}

std::vector<std::string>& voiceCalls() { return state.calls; }
void setVoiceService(bool present) { state.service = present; }

}  // namespace CCSystemUtil
