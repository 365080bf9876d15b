/*
 * Connects events of the native side to the game's handlers. init binds each event, by constant or
 * by text name, to a function; the static ones here adapt the arguments and pass them on to the
 * network client, the log or VoiceManager, while others are bound directly. Nothing here is bound
 * until init has run.
 */
#include "app/world/GameEvent.h"

#include "app/AppUtil.h"
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/control/PickupHeroManager.h"
#include "app/manager/VoiceManager.h"
#include "app/net/NetClient.h"
#include "app/world/HeadManager.h"
#include "native/event_ids.h"
#include "native/events.h"

namespace GameEvent {

// The frame is moved on, so it must not be used after this call.
static void on_message(int socketFlag, ByteArray frame) { net().ParseMsg(socketFlag, std::move(frame)); }

// The code comes first here, while on_message gets the socket flag first. Both are int, so the
// compiler would not notice a swap.
static void on_socket_error(int code, int socketFlag) {
    trace("msg", "socket error", code);
    net().onSocketConnectClosed(code, socketFlag);
}

static void on_print_test(const std::string& message, double milliseconds, const std::string& flag) {
    MyLog::print(message + flag + " " + AppUtil::setTimeFormat(milliseconds, 1));
}

// Failure arrives as the text "error" rather than as a code of its own. The recording is deleted
// on both paths, and only after sendChat has been given its tag.
static void onFinishSpeechListern(const std::string& text, const std::string& url, const std::string& tag) {
    if (text == "error") VoiceManager::showError();
    else VoiceManager::sendChat(tag, url, text);
    VoiceManager::delRecordMsg(tag);
}

// An error is only traced; the finish callback runs either way, so whatever waits for the end of
// playback is still told.
static void onFinishPlayListern(const std::string& tag, const std::string& error) {
    if (!error.empty()) trace("voice", tag, error);
    VoiceManager::playFinishCallBack();
}

// Only the last number counts: 0 is reported as success, any other value as failure. Listeners
// learn of it through the network client's event.
static void onUpLoadFileListern(const std::string&, int, int code) {
    net().dispatchEvent(EVENT_VOICE_STATR_CHANGE,
                        {{"state", code == 0 ? Const::VOICE_STATE_UPLOAD_SUCCESS : Const::VOICE_STATE_UPLOAD_FALL}});
}

// With its full name: where an argument is of "std", a plain bind() would be that of the standard library, which binds nothing.
void init() {
    NativeEvents::bind(EVENT::HOSTEVENT_ON_MESSAGE, on_message);
    NativeEvents::bind(EVENT::HOSTEVENT_SOCKET_ERROR, on_socket_error);
    NativeEvents::bind(EVENT::HOSTEVENT_TEST, on_print_test);
    NativeEvents::bind(EVENT::HOSTEVENT_SET_AVATAR_SCALE, setAvatarScale);
    NativeEvents::bind(EVENT::HOSTEVENT_DO_ACTION, do_action);
    NativeEvents::bind(EVENT::HOSTEVENT_FOLLOW_AUTOMOVE_END, PickupHeroManager::autoFollowMoveEnd);
    NativeEvents::bind(EVENT::HOSTEVENT_FOLLOW_REMOVE, PickupHeroManager::removePickupHero);

    NativeEvents::bind("set_item_name", HeadManager::set_item_name);
    NativeEvents::bind("show_player_title", HeadManager::show_player_title);
    NativeEvents::bind("set_monster_name", HeadManager::set_monster_name);
    NativeEvents::bind("show_hero_title", HeadManager::set_hero_title);
    NativeEvents::bind("set_npc_name", HeadManager::set_npc_name);
    NativeEvents::bind("update_fabao_pos", update_fabao_pos);
    NativeEvents::bind("play_shenshou_action", play_shenshou_action);

    NativeEvents::bind("onFinishSpeechListern", onFinishSpeechListern);
    // The lambda takes the time as a double and hands it to setRecordTime under the recording's
    // tag.
    NativeEvents::bind("onStopRecordListern",
                       [](const std::string& tag, double milliseconds) { VoiceManager::setRecordTime(tag, milliseconds); });
    NativeEvents::bind("onFinishPlayListern", onFinishPlayListern);
    NativeEvents::bind("onUpLoadFileListern", onUpLoadFileListern);
}

}  // namespace GameEvent
