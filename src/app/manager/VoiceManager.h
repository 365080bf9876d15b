// Spoken chat messages: the voice SDK records, recognises and plays them, and the chat line carries their address.
// The game is mute while the player speaks or listens.
#pragma once
#include <string>
#include <string_view>

namespace VoiceManager {

bool init();                                       // after each login
inline bool checkPlatform() { return true; }       // voice chat is offered on every system

void startAudioRecord(int channel);                // a CHANNEL_TAG
void stopAudioRecord();                            // sends it, unless it is shorter than half a second
void cancelAudioRecord();
void playAudioRecord(std::string_view url);
void stopPlayRecord();

// Results of the SDK. A tag is "number_channel", as it was given with the recording.
void playFinishCallBack();
void setRecordTime(std::string_view tag, double milliseconds);
void sendChat(std::string_view tag, std::string_view url, std::string_view text);
void showError();
void addRecordMsg(int number, int channel);
void delRecordMsg(std::string_view tag);

}  // namespace VoiceManager
