/*
 * Turns what the player types, picks or says into messages for the channel set by the window.
 * Picked items and places put plain names into the field, while their links wait in pos_item_ and
 * place_. On sending, compose swaps the links in, judgeSpeak looks for an obstacle and send hands
 * the line over. Recordings take a path of their own, from touches on the button to VoiceManager,
 * with timer_ telling whether one is running. bind has to come first, since the rest works on the
 * window and field it stores.
 */
#include "app/panels/chat/chat_input.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/AppUtil.h"
#include "app/colours.h"
#include "app/const/GlobalDef.h"
#include "app/manager/VoiceManager.h"
#include "app/manager/config/items.h"
#include "app/myutil/current_map.h"
#include "app/net/state/guild_id.h"
#include "app/ui/players/chat_text.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace CHANNEL = Const::CHANNEL_TAG;

constexpr int maxCharLen = 30, kMostEmoticons = 4, WORLD_CHAT_LEVEL_LIMIT = 1;
constexpr float kOneLine = 44, kTwoLines = 62;     // heights of the field
constexpr const char* kBoxes[]{"box_choice", "box_emoj", "box_items", "box_set"};

void ChatInput::bind(Node window) {
    window_ = window;
    txt_input_ = window.get<EditBox>("txt_input");
    closeBoxes();
    window.get("box_voice").setVisible(false);
    window.get("voice_test").setVisible(false);
    bindField();
    window.get("box_chanels").onClick([this] { closeBoxes(); });
    window.get("btn_send").onClick([this] {
        sendMsg();
        awaitText();                               // else the letters of the next line would be hot keys
    });
    window.get("btn_chose").onClick([this] { open(window_.get("box_choice").visible() ? "" : "box_choice"); });
    window.get("btn_emoj").onClick([this] { showEmoticons(); });
    window.get("btn_pos").onClick([this] { addPlace(); });
    window.get("btn_bag").onClick([this] {
        open("box_items");
        Com_tab(window_.get("lay_kinds"), [this](int kind) { showItems(kind); });
    });
    window.get("btn_shezhi").onClick([this] { open("box_set"); });
    addSetStatus();
    bindVoice();
}

// A PC types into the field. On a phone the keyboard would cover it, so there it only shows what was typed into a dialog.
void ChatInput::bindField() {
    window_.get("bg").setVisible(!WINDOWS_APP).onClick([this] { askForText(); });
    if (WINDOWS_APP) txt_input_.setMaxLength(maxCharLen).setKeepsFocus(true).onClick([this] { closeBoxes(); });
    // Besides emptying the field, this gives it its first height.
    setText("");
}

void ChatInput::askForText() {
    closeBoxes();
    auto take = [this, alive = window_](const std::string& text) {
        // The dialog can outlast the window. The copy of the node tells whether the window is
        // still there, and must be asked before any member is touched.
        if (!alive) return;
        setText(text);
        // If the new text no longer holds the whole phrase for the place, the place is forgotten,
        // so that its name alone won't turn into a link later.
        if (!text.empty() && text.find("我在" + place_.label()) == std::string::npos) place_ = {};
    };
    Com_inputPanel({.placeHolder = prompt_, .lastContent = txt_input_.text(), .callback = take});
}

void ChatInput::write(const std::string& text) const {
    setText(txt_input_.text() + text);
    awaitText();
}

void ChatInput::awaitText() const {
    if (WINDOWS_APP) txt_input_.focus();
}

void ChatInput::setPrompt(const std::string& text) {
    constexpr float kFontSize = 18;
    prompt_ = text;
    txt_input_.setPlaceholder(text, kFontSize);
}

void ChatInput::open(const char* wanted) const {
    // At most one box is open: the wanted one is shown and the others are hidden. An empty name
    // matches none and so closes them all.
    for (const char* box : kBoxes) window_.get(box).setVisible(std::string_view(box) == wanted);
}

void ChatInput::setText(const std::string& text) const {
    constexpr float kFontSize = 20, kFrame = 16;
    RichText measure = RichText::create(0, kFontSize);
    // The text is escaped for measuring, so that typed markup counts with all its letters. In a
    // field 300 wide, text wider than 284 takes the tall form; on a PC the field is tall
    // regardless.
    bool isLong = measure.set(escapeMarkup(text)).realWidth() > txt_input_.width() - kFrame;
    measure.remove();
    // The centre is read before the size changes and then used with a middle anchor, so growing
    // from 44 to 62 adds 9 above and 9 below.
    Vec2 middle = txt_input_.box().centre();
    txt_input_.set(text).setSize({txt_input_.width(), WINDOWS_APP || isLong ? kTwoLines : kOneLine});
    txt_input_.setAnchor({0.5f, 0.5f}).setPosition(middle);
}

// What goes into the text ----------------------------------------------------------------------------------------

void ChatInput::showEmoticons() {
    open("box_emoj");
    auto drawFace = [](Image cell, const Value&, int number) { cell.load("img_biaoqing" + std::to_string(number) + ".png"); };
    Com_listView faces(window_.get("page_emoj"), Const::expressions_item.size(), {.fadeIn = false}, drawFace);
    faces.addSelectListener([this](Node, const Value&, int number) {
        // Counts picks since the last sending, so deleting an emoticon from the text doesn't free
        // a place. Codes typed by hand aren't counted here; withFewEmoticons limits those.
        if (emojNum >= kMostEmoticons) return;
        ++emojNum;
        write(Const::expressions_item[number - 1]);
    });
}

void ChatInput::showItems(int kind) {
    constexpr int kWorn = 1, kColumns = 5;
    window_.get("page_pitem").setVisible(kind == kWorn);
    window_.get("page_bitem").setVisible(kind != kWorn);
    List items;
    for (const auto& [slot, item] : net().getBagItemInfo(kind == kWorn ? ItemConst::equipIndex : ItemConst::packgeIndex).fields())
        if (kind != kWorn || !ItemConst::isShenLuEuip(item["id"])) items.push(item);
    // Rounds up to full rows with a minimum of three: 17 items need (17 + 4) / 5 = 4 rows, and an
    // empty bag still shows 3.
    int rows = std::max(3, (static_cast<int>(items.size()) + kColumns - 1) / kColumns);
    ListOptions grid{.itemModel = Com_item::create().setSide(62), .repeatX = kColumns, .repeatY = rows, .fadeIn = false};
    Com_listView(window_.get(kind == kWorn ? "page_pitem" : "page_bitem"), items, grid, [this, kind](Com_item cell, const Value& item) {
        cell.set({.itemInfo = item, .minCount = kind == kWorn ? 999 : 1, .clickCall = [this, item] { addItemLink(item); }});
    });
}

void ChatInput::addItemLink(const Value& item) {
    Value row = GameConfigManager::getItemInfo(item["id"]);
    if (!row) return;
    std::string name = ItemConst::getRealName(row["name"]);
    // Tested before both the link is kept and the name is written, so an item ends up in both
    // places or in neither.
    if (AppUtil::utfstrlen(txt_input_.text() + "[" + name + "]") > maxCharLen) return;
    pos_item_.push_back({name, ChatText::itemLink(item)});
    write("[ " + name + " ]");
}

void ChatInput::addPlace() {
    closeBoxes();
    Value map = currentMap();
    int x = net().getPlayerValue(Const::net_x).i();
    int y = net().getPlayerValue(Const::net_y).i();
    // The name and position are stored first because label, which the link and the text both use,
    // is built from them. Only one place is kept: a second pick replaces the first.
    place_ = {map["name"].str(), formatText("%d,%d", {x, y}), {}};
    place_.link = ChatText::placeLink(map["id"], x, y, place_.label());
    write("我在" + place_.label());
}

void ChatInput::addSetStatus() const {
    // The check boxes count from 1 and the two lists from 0.
    for (int i = 1; i <= Const::voiceList.size(); ++i) {
        MyUtil::createCheckBox(window_.get<CheckBox>("check_voice_" + std::to_string(i)), Const::voiceList[i - 1]);
        MyUtil::createCheckBox(window_.get<CheckBox>("check_text_" + std::to_string(i)), Const::textList[i - 1]);
    }
}

// Sending --------------------------------------------------------------------------------------------------------

static bool isEmoticon(std::string_view code) { return std::ranges::find(Const::expressions_item, code) != Const::expressions_item.end(); }

static std::string withFewEmoticons(const std::string& text) {
    std::string result;
    int count = 0;
    for (size_t at = 0; at < text.size();) {
        bool code = text[at] == '/' && isEmoticon(std::string_view(text).substr(at, 3));
        // Only codes raise the count. The first four are copied whole and later ones are dropped
        // with all three bytes; everything else is copied byte by byte, which leaves characters of
        // several bytes intact.
        if (!code || ++count <= kMostEmoticons) result += text.substr(at, code ? 3 : 1);
        at += code ? 3 : 1;
    }
    return result;
}

static std::string withoutBrackets(std::string text) {
    // Applied to the message and to the item names alike, so that a name containing such signs is
    // still found.
    std::ranges::replace_if(text, [](char c) { return std::string_view("[]()-").find(c) != std::string_view::npos; }, ' ');
    return text;
}

// Items of one name take its places in the order they were picked, and the last of them takes all that are left.
std::string ChatInput::withItemLinks(std::string text) const {
    // Done before the item links go in, since their own brackets would be lost otherwise. A
    // written "[ Sword ]" now has spaces around the name, which is what the search below expects.
    text = withoutBrackets(text);
    for (auto item = pos_item_.begin(); item != pos_item_.end(); ++item) {
        std::string name = " " + withoutBrackets(item->name) + " ";
        // Looks for the same name among later picks. With two swords picked, the first replaces
        // one occurrence only and so leaves the other for the second.
        bool isLast = std::ranges::find(item + 1, pos_item_.end(), item->name, &Item::name) == pos_item_.end();
        if (isLast) util::replaceAll(text, name, item->link);
        else if (size_t at = text.find(name); at != std::string::npos) text.replace(at, name.size(), item->link);
    }
    return text;
}

// The places and items that were picked become links where their names still stand.
std::string ChatInput::compose(std::string text) const {
    // The typed text is cleared of markup before any link is added, as clearing afterwards would
    // take the links out as well.
    text = game::clearHtmlText(withFewEmoticons(text)).text;
    if (!place_.link.empty()) {
        // The position is removed first, then the name gives way to the link, which was made with
        // that position. A place named Forest at 12,34 leaves just its link, with no "(12,34)"
        // behind it.
        util::replaceAll(text, "(" + place_.pos + ")", "");
        util::replaceAll(text, place_.name, place_.link);
    }
    return pos_item_.empty() ? text : withItemLinks(text);
}

// Answers the reason why the player can't speak in the channel, or an empty string if there is
// none.
std::string ChatInput::judgeSpeak() const {
    if (channel < 0) return "请选择频道！";
    // ALL is held to the same level as WORLD because send turns it into WORLD.
    if ((channel == CHANNEL::WORLD || channel == CHANNEL::ALL) && net().mLevel < WORLD_CHAT_LEVEL_LIMIT)
        return numberText(WORLD_CHAT_LEVEL_LIMIT) + "级后才可以发送世界消息。";
    if (channel == CHANNEL::GUILD && !isInGuild()) return "您尚未加入公会！";
    if (channel == CHANNEL::GROUP && net().mTeamId.empty()) return "您尚未加入队伍！";
    if (channel == CHANNEL::PRIVATE && !net().m_strPrivateChatTarget["id"]) return "您还没有聊天对象！";
    return "";
}

bool ChatInput::send(const std::string& text) const {
    Record line{{"msgstr", text}, {"type", channel == CHANNEL::ALL ? CHANNEL::WORLD : channel}};
    // A private line also has to say who it is for, including the partner's server.
    if (channel == CHANNEL::PRIVATE) {
        const Value& partner = net().m_strPrivateChatTarget;
        line.set("charId", partner["id"]);
        line.set("name", partner["name"]);
        line.set("serverId", partner["serverId"]);
    }
    return net().sendChat(line);
}

void ChatInput::sendMsg() {
    closeBoxes();
    emojNum = 0;
    const std::string typed = txt_input_.text();
    if (typed.empty()) return;
    const std::string text = compose(typed);
    // Text that compose has emptied is neither judged nor sent, but the field is still cleared
    // below.
    const std::string obstacle = text.empty() ? "" : judgeSpeak();
    if (!obstacle.empty()) net().showErrTxt(obstacle);
    else if (!text.empty() && !send(text)) return net().showErrTxt("内容过长，请删减后再发送");     // it stays, to be cut
    // Reached after a successful sending and after an obstacle alike. The place and the items go
    // with the text, since their links belong to it alone.
    setText("");
    place_ = {};
    pos_item_.clear();
}

// Recordings -----------------------------------------------------------------------------------------------------

static int voiceChannel(int channel) {
    switch (channel) {
        case CHANNEL::CURRENT: return Const::CHANNEL_SYSTEM_WILDCARD;
        case CHANNEL::WORLD: return Const::CHANNEL_WORLD_WILDCARD;
        case CHANNEL::GUILD: return Const::CHANNEL_GUILD_WILDCARD;
        case CHANNEL::GROUP: return Const::CHANNEL_GROUP_WILDCARD;
        default: return channel;
    }
}

void ChatInput::bindVoice() {
    constexpr float kAway = 60;                    // from the button: lifting the finger there cancels
    Node button = window_.get("btn_voice");
    button.setVisible(VoiceManager::checkPlatform());
    button.onTouch([this, button](const Touch& touch) {
        Vec2 way = touch.point - button.worldBox().centre();
        // Measured as a straight line from the button's centre: 30 across and 40 up is 50 and
        // keeps the recording, 40 and 50 is about 64 and cancels it. It is set before
        // startRecording, which already shows the matching text.
        voiceCancels_ = std::hypot(way.x, way.y) > kAway;
        if (touch.phase == Touch::Began) return startRecording();
        // Moving only updates the flag, and the text follows at the next half second. When the
        // finger lifts, hideRecording answers false if the recording has already ended, so it
        // isn't ended twice.
        if (touch.phase == Touch::Moved || !hideRecording()) return;
        if (!voiceCancels_) return VoiceManager::stopAudioRecord();
        VoiceManager::cancelAudioRecord();
        net().showErrTxt("录音已取消！");
    });
    EventProxy(window_).addEventListener(EVENT_VOICE_STATR_CHANGE, [this](const Value& event) { showVoiceState(event["state"].i()); });
}

void ChatInput::startRecording() {
    constexpr double kLongest = 59;
    showRecordAni(kLongest);
    // The lambda keeps its own count of the time left and takes off the seconds that passed
    // between calls. At zero the recording ends as if the button had been released.
    timer_ = window_.get("box_voice").setVisible(true).every(0.5, [this, left = kLongest](double seconds) mutable {
        left -= seconds;
        if (left > 0) showRecordAni(left);
        else if (hideRecording()) VoiceManager::stopAudioRecord();
    });
    VoiceManager::startAudioRecord(voiceChannel(channel));
}

void ChatInput::showRecordAni(double secondsLeft) const {
    Node box = window_.get("box_voice");
    Text text = box.get<Text>("text");
    if (voiceCancels_) text.set("松开手指，取消发送").setColor({255, 0, 0});
    else text.set("正在讲话" + numberText(std::floor(secondsLeft))).setColor({244, 192, 80});
    box.get("text_cancel").setVisible(!voiceCancels_);
}

bool ChatInput::hideRecording() {
    // timer_ is 0 when nothing is being recorded. It is set to 0 as the timer stops, so only the
    // first call after a start answers true and only that caller stops or cancels the recording.
    if (timer_ == 0) return false;
    window_.get("box_voice").setVisible(false).stopTimer(std::exchange(timer_, 0));
    return true;
}

void ChatInput::dropRecording() {
    if (hideRecording()) VoiceManager::cancelAudioRecord();
}

void ChatInput::showVoiceState(int state) {
    if (state == Const::VOICE_STATE_NO_LIMIT) {
        hideRecording();
        net().showErrTxt("麦克风启用失败");
    } else if (state == Const::VOICE_STATE_FALL && !voiceFailed_) {
        // The notice hides itself after a second, with the timer on its own node.
        Node result = window_.get("voice_test");
        result.setVisible(true).get<Text>("text").set("发送失败");
        result.after(1, [result] { result.setVisible(false); });
    }
    // Remembers a failed microphone until the next state, so that a VOICE_STATE_FALL right after
    // it doesn't bring a second message. Any other state clears the mark.
    voiceFailed_ = state == Const::VOICE_STATE_NO_LIMIT;
}
