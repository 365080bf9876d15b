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

using NativeEvents::bind;

static void on_message(int socketFlag, ByteArray frame) { net().ParseMsg(socketFlag, std::move(frame)); }

static void on_socket_error(int code, int socketFlag) {
    trace("msg", "socket error", code);
    net().onSocketConnectClosed(code, socketFlag);
}

static void on_print_test(const std::string& message, double milliseconds, const std::string& flag) {
    MyLog::print(message + flag + " " + AppUtil::setTimeFormat(milliseconds, 1));
}

static void onFinishSpeechListern(const std::string& text, const std::string& url, const std::string& tag) {
    if (text == "error") VoiceManager::showError();
    else VoiceManager::sendChat(tag, url, text);
    VoiceManager::delRecordMsg(tag);
}

static void onFinishPlayListern(const std::string& tag, const std::string& error) {
    if (!error.empty()) trace("voice", tag, error);
    VoiceManager::playFinishCallBack();
}

static void onUpLoadFileListern(const std::string&, int, int code) {
    net().dispatchEvent(EVENT_VOICE_STATR_CHANGE,
                        {{"state", code == 0 ? Const::VOICE_STATE_UPLOAD_SUCCESS : Const::VOICE_STATE_UPLOAD_FALL}});
}

void init() {
    bind(EVENT::HOSTEVENT_ON_MESSAGE, on_message);
    bind(EVENT::HOSTEVENT_SOCKET_ERROR, on_socket_error);
    bind(EVENT::HOSTEVENT_TEST, on_print_test);
    bind(EVENT::HOSTEVENT_SET_AVATAR_SCALE, setAvatarScale);
    bind(EVENT::HOSTEVENT_DO_ACTION, do_action);
    bind(EVENT::HOSTEVENT_FOLLOW_AUTOMOVE_END, PickupHeroManager::autoFollowMoveEnd);
    bind(EVENT::HOSTEVENT_FOLLOW_REMOVE, PickupHeroManager::removePickupHero);

    bind("set_item_name", HeadManager::set_item_name);
    bind("show_player_title", HeadManager::show_player_title);
    bind("set_monster_name", HeadManager::set_monster_name);
    bind("show_hero_title", HeadManager::set_hero_title);
    bind("set_npc_name", HeadManager::set_npc_name);
    bind("update_fabao_pos", update_fabao_pos);
    bind("play_shenshou_action", play_shenshou_action);

    bind("onFinishSpeechListern", onFinishSpeechListern);
    bind("onStopRecordListern", [](const std::string& tag, double milliseconds) { VoiceManager::setRecordTime(tag, milliseconds); });
    bind("onFinishPlayListern", onFinishPlayListern);
    bind("onUpLoadFileListern", onUpLoadFileListern);
}

}  // namespace GameEvent
