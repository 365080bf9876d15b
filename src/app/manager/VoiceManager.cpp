/*
 * Gives every recording a number and remembers under it the channel, the private partner and the
 * length, because the SDK answers later and by tag. A recording goes from startAudioRecord to
 * stopAudioRecord, then setRecordTime may correct its length, and sendChat builds the chat line
 * from the remembered entry. An answer whose entry has gone is dropped. EVENT_VOICE_STATR_CHANGE
 * reports the progress, and the game's sound is muted at the start of a recording or playback and
 * restored when it stops.
 */
#include "app/manager/VoiceManager.h"

#include <cmath>
#include <map>

#include "app/const/Const.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"
#include "engine/audio.h"
#include "native/system_util.h"

namespace {

constexpr double kShortestMs = 500;

struct Recording {
    int channel;
    Value partner;                                 // to whom it was said, in private. Another one may be chosen before it is recognised
    double length = 0;                             // ms; measured here until the SDK reports it
};

struct State {
    int counter = 0;                               // of recordings and playbacks
    int recording = 0;                             // the latest; a line that is heard meanwhile counts on
    double start = 0;
    std::map<int, Recording> recordings;
};
State state;

struct Tag { int number, channel; };
// "7_2" gives number 7 and channel 2. A tag with no second part, such as "7", gives channel -1,
// which sendChat refuses.
Tag readTag(std::string_view tag) {
    auto parts = util::split(tag, "_");
    return {static_cast<int>(numberOf(parts[0], -1)), parts.size() > 1 ? static_cast<int>(numberOf(parts[1], -1)) : -1};
}

Recording* find(int number) {
    auto found = state.recordings.find(number);
    return found == state.recordings.end() ? nullptr : &found->second;
}

void changed(int newState) { net().dispatchEvent(EVENT_VOICE_STATR_CHANGE, Record{{"state", newState}}); }

}  // namespace

namespace VoiceManager {

bool init() {
    state.recordings.clear();                      // the former character's. The counter goes on, or a late answer would meet a new one
    CCSystemUtil::yyLogin(net().mOriganlName, net().mId);
    return true;
}

void startAudioRecord(int channel) {
    Audio::mute(true);
    state.start = game::getTime();
    state.recording = ++state.counter;
    // The entry is stored before the SDK starts, so that an answer to this tag finds it. It also
    // fixes the private partner at this moment.
    addRecordMsg(state.recording, channel);
    CCSystemUtil::yyStartRecord(1, std::to_string(state.recording) + "_" + std::to_string(channel));
}

void stopAudioRecord() {
    Audio::mute(false);
    double length = game::getTime() - state.start;
    // 499 ms is cancelled and 500 ms is sent. The cancelled one returns before the event, so no
    // sending state is announced for it.
    if (length < kShortestMs) return cancelAudioRecord();
    // The entry may have been deleted meanwhile; the SDK still has to be stopped then.
    if (Recording* recording = find(state.recording)) recording->length = length;
    CCSystemUtil::yyStopRecord();
    changed(Const::VOICE_STATE_SENDING);
}

void cancelAudioRecord() {
    state.recordings.erase(state.recording);
    Audio::mute(false);
    CCSystemUtil::yyCancelRecord();
}

void playAudioRecord(std::string_view url) {
    Audio::mute(true);
    CCSystemUtil::yyPlayRecord(url, std::to_string(++state.counter) + "_" + std::string(url));
}

void stopPlayRecord() {
    CCSystemUtil::yyStopPlay();
    Audio::mute(false);
}

void playFinishCallBack() { Audio::mute(false); }

// A length above 0 replaces the one measured here. Zero or less means that nothing usable was
// recorded: the entry goes, so a later sendChat with this tag does nothing, and the permission is
// checked if it was the latest recording. An older one fails silently, as the player may already
// be speaking again.
void setRecordTime(std::string_view tag, double milliseconds) {
    int number = readTag(tag).number;
    Recording* recording = find(number);
    if (recording && milliseconds > 0) recording->length = milliseconds;
    if (milliseconds > 0) return;
    state.recordings.erase(number);
    if (number != state.recording) return;
    changed(Const::VOICE_STATE_NO_LIMIT);
    PlatformManager::doCheckPermission(2);
}

void sendChat(std::string_view tag, std::string_view url, std::string_view text) {
    auto [number, channel] = readTag(tag);
    Recording* recording = find(number);
    // A cancelled recording, or one from before the last init(), has no entry and ends here
    // without an event.
    if (!recording || url.empty() || channel < 0) return;
    // The time is in whole seconds, rounded up: 2300 ms is sent as 3.
    Record line{{"msgstr", text}, {"voiceUrl", url}, {"voiceTime", std::ceil(recording->length / 1000)}};
    // ALL is a tab for reading and not a place to send to, so what is said there goes to the world
    // channel.
    line.set("type", channel == Const::CHANNEL_TAG::ALL ? Const::CHANNEL_TAG::WORLD : channel);
    if (channel == Const::CHANNEL_TAG::PRIVATE) {
        // Taken from the entry and not from the current chat target, which may have changed since
        // the recording began.
        const Value& partner = recording->partner;
        line.set("charId", partner["id"]);
        line.set("name", partner["name"]);
        line.set("serverId", partner["serverId"]);
    }
    changed(net().sendChat(line) ? Const::VOICE_STATE_SUCCESS : Const::VOICE_STATE_FALL);
}

void showError() { changed(Const::VOICE_STATE_FALL); }
void addRecordMsg(int number, int channel) { state.recordings[number] = {channel, net().m_strPrivateChatTarget}; }
void delRecordMsg(std::string_view tag) { state.recordings.erase(readTag(tag).number); }

}  // namespace VoiceManager
