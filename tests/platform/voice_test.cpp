#include "app/manager/VoiceManager.h"

#include <gtest/gtest.h>

#include "app/const/Const.h"
#include "app/manager/services.h"
#include "app/net/NetClient.h"
#include "core/clock.h"
#include "native/system_util.h"

namespace {

class VoiceTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::setManual(0, 1700000000);
        CCSystemUtil::setVoiceService(true);
        CCSystemUtil::voiceCalls().clear();
        Services::sendChat = [this](const Value& line) { sent.push_back(line); return line["msgstr"].str().size() <= 511; };
        net().addEventListener(EVENT_VOICE_STATR_CHANGE, [this](const Value& event) { states.push_back(event["state"].i()); });
    }
    void TearDown() override {
        net().initFields();
        Services::sendChat = [](const Value&) { return false; };
        CCSystemUtil::setVoiceService(false);
        Clock::setReal();
    }
    std::string record(int channel, double seconds) {       // answers its tag
        VoiceManager::startAudioRecord(channel);
        std::string call = CCSystemUtil::voiceCalls().back();
        Clock::step(seconds);
        VoiceManager::stopAudioRecord();
        return call.substr(call.rfind(' ') + 1);
    }
    std::vector<Value> sent;
    std::vector<int> states;
};

}  // namespace

TEST_F(VoiceTest, RecordingsBecomeChatLines) {
    net().m_strPrivateChatTarget = Record{{"id", "p1"}, {"name", "s1.友"}, {"serverId", "s1"}};
    std::string tag = record(Const::CHANNEL_TAG::ALL, 2.3);
    VoiceManager::setRecordTime(tag, 2001);
    VoiceManager::sendChat(tag, "url", "你好");
    VoiceManager::delRecordMsg(tag);
    VoiceManager::sendChat(tag, "url", "again");
    tag = record(Const::CHANNEL_TAG::PRIVATE, 1.2);
    VoiceManager::sendChat(tag, "url2", std::string(512, 'x'));      // before its length is told
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_TRUE(sent[0].same(Record{{"msgstr", "你好"}, {"voiceUrl", "url"}, {"voiceTime", 3}, {"type", Const::CHANNEL_TAG::WORLD}}));
    EXPECT_EQ(sent[1]["charId"], "p1");
    EXPECT_EQ(sent[1]["voiceTime"], 2);
    using namespace Const;
    EXPECT_EQ(states, (std::vector{VOICE_STATE_SENDING, VOICE_STATE_SUCCESS, VOICE_STATE_SENDING, VOICE_STATE_FALL}));
}

TEST_F(VoiceTest, ShortOrSilentRecordingsAreNotSent) {
    std::string tag = record(1, 0.499);
    EXPECT_EQ(CCSystemUtil::voiceCalls().back(), "yyCancelRecord");
    VoiceManager::sendChat(tag, "url", "text");
    tag = record(1, 0.5);
    EXPECT_EQ(CCSystemUtil::voiceCalls().back(), "yyStopRecord");
    VoiceManager::setRecordTime(tag, 0);
    VoiceManager::sendChat(tag, "url", "text");
    EXPECT_TRUE(sent.empty());
    EXPECT_EQ(states, (std::vector{Const::VOICE_STATE_SENDING, Const::VOICE_STATE_NO_LIMIT}));
}
