// The newest lines of one of six channels: all, near, world, team, guild, private. A swipe changes the channel, a tap opens
// the chat window. How the channels are shown is up to the phone's and the PC's own kind of strip.
#pragma once
#include "app/panels/hud/centre/chat_buttons.h"
#include "engine/rich_text.h"
#include "engine/scroll.h"

class ChatStrip {
public:
    static constexpr int kChannels = 6;

    virtual ~ChatStrip() = default;
    void setChatShowType();                        // draws it all
    void setChatType(int windowTab);
    void setChatBtnAction(int button, bool on) { buttons_.setChatBtnAction(button, on); }
    void stopChatActionByType(int channel);

protected:
    struct Look {
        size_t lines;
        float width, runSpacing;
    };
    ChatStrip(Node layer, Look look);
    void onChangeChatChannel(int channel);
    static std::string channelName(int channel);

    virtual void showChannels(int chosen) = 0;
    virtual void playCurChannelShine(int channel) = 0;  // a line waits there
    virtual void stopAlert(int channel) = 0;

private:
    void listenToTouches();
    void endTouch(float travel);
    void addChatList(const Value& line);
    void refreshChatMsg();

    ChatButtons buttons_;
    Node area_, placeholder_;
    ScrollView view_;
    RichText text_;
    size_t mostLines_;
    float overhang_ = 0;                           // of the font over a line of the strip, above and below
    int cur_channel_ = 1;
};
