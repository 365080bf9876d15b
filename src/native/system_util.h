// Services of the device that no other module has: the voice SDK and the web view. There is no voice service on a
// PC: every recording fails and a playback ends at once, so that the game hears of it and goes on.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace CCSystemUtil {

// Results come between frames by the names "onStopRecordListern" (tag, ms), "onFinishSpeechListern" (text,
// address, tag), "onFinishPlayListern" (tag, error) and "onUpLoadFileListern" (message, percent, code).
void yyLogin(std::string_view name, std::string_view roleId);
void yyStartRecord(int kind, std::string_view tag);
void yyStopRecord();
void yyCancelRecord();
void yyPlayRecord(std::string_view url, std::string_view tag);
void yyStopPlay();

void showWebView(std::string_view url);
std::string createSpriteFromBase64(std::string_view text);     // the name of the picture, until the next call; "" when it is none

// For tests: the calls, as "yyStartRecord 1 3_4", and whether somebody else raises the results.
std::vector<std::string>& voiceCalls();
void setVoiceService(bool present);

}  // namespace CCSystemUtil
