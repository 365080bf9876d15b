/*
 * Checks how a voice recording becomes a chat message, with the native calls read back from a list
 * and the clock moved by hand. Starting a recording leaves a native call that ends in a tag, and
 * the length and the recognised text are handed in later under that tag. The tests mostly play the
 * service's part themselves through setRecordTime and sendChat, and in one case raise the native
 * event instead. They then look at the packets that went out and at the states reported by the
 * change event.
 */
#include "app/manager/VoiceManager.h"

#include "app/const/Const.h"
#include "engine/audio.h"
#include "native/events.h"
#include "native/system_util.h"
#include "net/net_test.h"

namespace {

class VoiceTest : public NetTest {
protected:
    void SetUp() override {
        CCSystemUtil::setVoiceService(true);
        // The list is static and can still hold the calls of an earlier test.
        CCSystemUtil::voiceCalls().clear();
        net().addEventListener(EVENT_VOICE_STATR_CHANGE, [this](const Value& event) { states.push_back(event["state"].i()); });
    }
    void TearDown() override { CCSystemUtil::setVoiceService(false); }
    std::string record(int channel, double seconds) {       // answers its tag
        VoiceManager::startAudioRecord(channel);
        // Read before the stop, which appends a call of its own ("yyStopRecord" or
        // "yyCancelRecord"). The tag is what follows the last space.
        std::string call = CCSystemUtil::voiceCalls().back();
        Clock::step(seconds);
        VoiceManager::stopAudioRecord();
        return call.substr(call.rfind(' ') + 1);
    }
    std::vector<int> states;
};

}  // namespace

TEST_F(VoiceTest, RecordingsBecomeChatLines) {
    net().m_strPrivateChatTarget = Record{{"id", "p1"}, {"name", "s1.友"}, {"serverId", "s1"}};
    std::string tag = record(Const::CHANNEL_TAG::ALL, 2.3);
    // The told length wins the text its voiceTime: 2001 goes out as 3, a second that has begun
    // counting as a whole one.
    VoiceManager::setRecordTime(tag, 2001);
    VoiceManager::sendChat(tag, "url", "你好");
    VoiceManager::delRecordMsg(tag);
    // The tag was deleted, so this second text must leave no packet behind the first.
    VoiceManager::sendChat(tag, "url", "again");
    EXPECT_SENT(C_202_ChatSend, {{"msg", "你好"}, {"type", Const::CHANNEL_TAG::WORLD}, {"voiceUrl", "url"}, {"voiceTime", 3}});
    EXPECT_NOT_SENT(C_202_ChatSend);

    tag = record(Const::CHANNEL_TAG::PRIVATE, 1.2);
    net().m_strPrivateChatTarget = Record{{"id", "p2"}};       // who is chosen while it is recognised doesn't get it
    // With no length told, the recorded 1.2 seconds are used and rounded up to 2. The receiver is
    // still p1, as chosen when the recording was made.
    VoiceManager::sendChat(tag, "url", "在吗");      // before its length is told
    EXPECT_SENT(C_202_ChatSend,
                {{"msg", "在吗"},
                 {"type", Const::CHANNEL_TAG::PRIVATE},
                 {"voiceUrl", "url"},
                 {"voiceTime", 2},
                 {"chrId", "p1"},
                 {"name", "s1.友"},
                 {"serverId", "s1"}});

    VoiceManager::sendChat(record(1, 1), "url", std::string(512, 'x'));
    EXPECT_NOT_SENT(C_202_ChatSend) << "it is too long";
    using namespace Const;
    // Two states for each of the three recordings: sending, then how it ended.
    EXPECT_EQ(states, (std::vector{VOICE_STATE_SENDING, VOICE_STATE_SUCCESS, VOICE_STATE_SENDING, VOICE_STATE_SUCCESS, VOICE_STATE_SENDING,
                                   VOICE_STATE_FALL}));
}

TEST_F(VoiceTest, ShortOrSilentRecordingsAreNotSent) {
    std::string tag = record(1, 0.499);
    EXPECT_EQ(CCSystemUtil::voiceCalls().back(), "yyCancelRecord");
    VoiceManager::sendChat(tag, "url", "text");
    // Half a second is the limit: 0.499 was cancelled, 0.5 is stopped in the regular way and may
    // be sent.
    tag = record(1, 0.5);
    EXPECT_EQ(CCSystemUtil::voiceCalls().back(), "yyStopRecord");
    VoiceManager::setRecordTime(tag, 0);
    VoiceManager::sendChat(tag, "url", "text");
    EXPECT_TRUE(sent.empty());
    // Both states belong to the second recording, whose told length is 0. The cancelled one
    // reports nothing.
    EXPECT_EQ(states, (std::vector{Const::VOICE_STATE_SENDING, Const::VOICE_STATE_NO_LIMIT}));
}

TEST_F(VoiceTest, WhatIsCancelledIsNotSentThoughAnotherLineWasHeardMeanwhile) {
    VoiceManager::startAudioRecord(1);
    // Kept as a copy now, because playing and cancelling may add calls behind it.
    const std::string call = CCSystemUtil::voiceCalls().back();
    VoiceManager::playAudioRecord("url");          // the HUD plays what comes by itself
    VoiceManager::cancelAudioRecord();
    VoiceManager::sendChat(call.substr(call.rfind(' ') + 1), "url", "text");
    EXPECT_NOT_SENT(C_202_ChatSend);
}

TEST_F(VoiceTest, TheServiceIsHeardAndAnotherCharacterSaysNothingOfTheFormerOnes) {
    const std::string tag = record(1, 2);
    NativeEvents::raise("onFinishSpeechListern", "你好", "url", tag);
    EXPECT_TRUE(takeSent(C_202_ChatSend));

    const std::string late = record(1, 2);
    // init() forgets the recordings that still wait for their text, so the tag in late means
    // nothing any more.
    VoiceManager::init();                          // the next login
    NativeEvents::raise("onFinishSpeechListern", "再见", "url", late);
    EXPECT_NOT_SENT(C_202_ChatSend);
}
