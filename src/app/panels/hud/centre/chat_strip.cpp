/*
 * Draws the end of the chat history for one chosen channel and turns touches into a change of
 * channel or the opening of the chat window. Tabs, swipes and outside calls all set cur_channel_,
 * and refreshChatMsg rebuilds the text from the history each time instead of appending to it. New
 * private and guild lines also raise alerts, on the channel and on the chat buttons. The derived
 * strip's virtual methods are not called during construction, so setChatShowType must follow it.
 */
#include "app/panels/hud/centre/chat_strip.h"

#include <cmath>
#include <set>

#include "app/UserConfig.h"
#include "app/manager/SoundManager.h"
#include "app/manager/VoiceManager.h"
#include "app/ui/players/chat_text.h"
#include "app/ui/window.h"
#include "engine/input.h"

namespace {

constexpr int kAll = 1, kGuild = 5, kPrivate = 6;  // channels of the strip
constexpr int kAllTab = 6;                         // of the chat window
constexpr float kSwipe = 20, kLinePitch = 24;

// Type 0 is near and becomes channel 2; type 3 is guild and becomes 5. Channel 1 has no type of
// its own.
int channelOf(const Value& chatType) { return chatType.i() + 2; }

// The chat types of the first channel: what the system says, and what the player has ticked.
std::set<int> typesOfAll() {
    std::set<int> types{6, 7, 8, 9};
    for (const char* key : Const::textList)
        if (UserConfig::getConf(key) == 1) types.insert(Const::chat_show(key));
    return types;
}

void autoPlayVoice(const Value& line) {
    constexpr const char* type2channel[]{
        Const::chat_voice_near, Const::chat_voice_word, Const::chat_voice_team, Const::chat_voice_guild, Const::chat_voice_private};
    // A negative type turns into a huge number here, so the one comparison below guards both ends
    // of the table.
    auto type = static_cast<size_t>(line["type"].i());
    if (type < std::size(type2channel) && ChatText::isSpoken(line) && UserConfig::getConf(type2channel[type]) == 1)
        VoiceManager::playAudioRecord(line["voiceUrl"].str());
}

}  // namespace

ChatStrip::ChatStrip(Node layer, Look look)
    : buttons_(layer),
      area_(layer.get("lay_talk")),
      placeholder_(layer.get("txt_chat_default")),
      view_(area_.get<ScrollView>("lay_lines")),
      mostLines_(look.lines) {
    text_ = UIRichText::create({.width = look.width, .fontSize = 20, .fontColor = "#F4C050", .spaceX = look.runSpacing, .noOutline = true});
    // A character is measured before any line spacing is set. If it is 30 high, the overhang is 3
    // on each side and the spacing -6, which brings the lines back to a pitch of 24.
    overhang_ = (text_.set("字").height() - kLinePitch) / 2;
    text_.setLineSpacing(-2 * overhang_);
    view_.setScrollable(false).add(text_.setName("rich_chat")).setVisible(false);
    listenToTouches();
    EventProxy events(layer);
    events.addEventListener(EVENT_CHAT_MSG, [this](const Value& event) { addChatList(event["msg"]); });
    events.addEventListener(EVENT_RECEIVE_LAST_MSG, [this](const Value&) { refreshChatMsg(); });
    events.addEventListener(EVENT_REMOVE_MSG, [this](const Value&) { refreshChatMsg(); });
    // The channel names can differ between maps, so the whole strip is drawn again.
    events.addEventListener(EVENT_MAP_ENTER, [this](const Value&) { setChatShowType(); });
}

std::string ChatStrip::channelName(int channel) {
    return net().isKuaFu() ? Const::CHANNEL_CHAT_KUAFU_NAME[channel] : Const::CHANNEL_CHAT_NAME[channel];
}

void ChatStrip::setChatShowType() {
    showChannels(cur_channel_);
    onChangeChatChannel(cur_channel_);
}

// A tab can call this directly, so it leaves showChannels to setChatShowType. Showing a channel
// also counts as having seen its alert.
void ChatStrip::onChangeChatChannel(int channel) {
    cur_channel_ = channel;
    stopAlert(channel);
    placeholder_.get<Text>("txt_type").set(channelName(channel));
    refreshChatMsg();
}

void ChatStrip::setChatType(int windowTab) {
    if (windowTab < 1 || windowTab > kAllTab) return;
    // The window has "all" last and the strip has it first: tab 6 becomes channel 1, tab 1 becomes
    // 2 and tab 5 becomes 6.
    int channel = windowTab == kAllTab ? kAll : windowTab + 1;
    if (std::exchange(cur_channel_, channel) != channel) setChatShowType();
}

void ChatStrip::stopChatActionByType(int channel) {
    // Other numbers have no channel, and a strip with tabs would look for a node that is not
    // there.
    if (channel < 1 || channel > kChannels) return;
    stopAlert(channel);
    if (channel == kPrivate) buttons_.setChatBtnAction(ChatButtons::Private, false);
    if (channel == kGuild) buttons_.setChatBtnAction(ChatButtons::Guild, false);
}

// Links lie over the layer and keep their taps.
void ChatStrip::listenToTouches() {
    Node layer = area_.add(Node::create("touch_layer"), 10);
    layer.setAnchor({0, 0}).setSize(area_.size());
    auto isOnStrip = [layer](const Touch& touch) { return layer.shown() && layer.hit(touch.point); };
    Input::listen(layer, {.began = isOnStrip, .ended = [this](const Touch& touch) { endTouch(touch.point.x - touch.start.x); }});
}

void ChatStrip::endTouch(float travel) {
    // A travel of less than 20 either way counts as a tap. The window's tab is the reverse of
    // setChatType: channel 1 opens tab 6, channel 4 opens tab 3.
    if (std::fabs(travel) < kSwipe) {
        SoundManager::playClickSound();
        LayerManager::open("Panel_chat", {{"par", cur_channel_ == kAll ? kAllTab : cur_channel_ - 1}});
        return;
    }
    // Adding five in a ring of six steps back by one. A swipe to the right leads from channel 1 to
    // 6, one to the left from 6 to 1.
    int steps = travel > 0 ? kChannels - 1 : 1;
    cur_channel_ = (cur_channel_ - 1 + steps) % kChannels + 1;
    setChatShowType();
    // setChatShowType stops the channel's alert but not the glow of the chat buttons, which is
    // cleared here.
    stopChatActionByType(cur_channel_);
}

void ChatStrip::addChatList(const Value& line) {
    refreshChatMsg();
    if (!line["type"]) return;
    autoPlayVoice(line);
    int channel = channelOf(line["type"]);
    // Just private and guild lines raise an alert, and not while their channel is the one on show.
    if ((channel != kPrivate && channel != kGuild) || channel == cur_channel_) return;
    playCurChannelShine(channel);
    // With the chat window open the channel still shines, but the chat buttons stay dark.
    if (LayerManager::isPanelOpened("Panel_chat")) return;
    if (channel == kPrivate) buttons_.showPrivateLine(line);
    else buttons_.setChatBtnAction(ChatButtons::Guild, true);
}

void ChatStrip::refreshChatMsg() {
    std::set<int> types = typesOfAll();
    auto isShown = [&](const Value& line) {
        if (cur_channel_ != kAll) return line["type"] && channelOf(line["type"]) == cur_channel_;
        // A line without a type is judged by its channel field, and in the first channel alone.
        Value type = line["type"] ? line["type"] : line["channel"];
        return type && types.contains(type.i());
    };
    const Value& history = net().mChatHistroy;
    // The overhang at top and bottom does not count as text, and 1 is allowed for rounding.
    auto fits = [this] { return text_.height() - 2 * overhang_ <= view_.height() + 1; };
    std::string markup;
    size_t taken = 0;
    // The history counts from 1 and is read from the newest line back, so each older line is put
    // in front of the markup.
    for (size_t place = history.size(); place > 0 && taken < mostLines_; --place) {
        if (!isShown(history[place])) continue;
        const std::string more = ChatText::preview(history[place]) + (taken > 0 ? "<br/>" : "") + markup;
        text_.set(more);
        if (taken > 0 && !fits()) break;           // only whole lines show; of the newest at least the beginning
        markup = more;
        ++taken;
    }

    placeholder_.setVisible(taken == 0);
    // The last attempt may have left a text that is too tall, so the accepted markup is set again.
    text_.set(markup).setVisible(taken > 0);
    // The inner area is at least as high as the view. A single long line makes it higher, and the
    // jump then shows its beginning.
    float height = std::max(view_.height(), text_.height() - 2 * overhang_);
    text_.setPosition(0, height + overhang_);
    view_.setInnerSize({view_.width(), height}).jumpToPercent(0);
}
