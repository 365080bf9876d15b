// The chat window: one channel at a time, or all of them, and the partners of private chats.
#include "app/manager/VoiceManager.h"
#include "app/panels/chat/chat_input.h"
#include "app/panels/chat/voice_bubbles.h"
#include "app/ui/players/chat_text.h"
#include "app/ui/window.h"

namespace CHANNEL = Const::CHANNEL_TAG;

static int ChatSelectedIndex = 6;                  // the tab chosen last, until the client ends

// Lines aren't kept here: updateMsgs filters the shared history in net() by the chosen channel
// each time. Choosing a tab sets the channel for both the list and the input, then redraws
// partners, prompt and lines. Events from the net mostly lead to updateMsgsSoon, which gathers
// them into one redraw.
class Panel_chat : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_talk.csb");
        input_.bind(widget);
        on(EVENT_CHAT_MSG, [this](const Value& event) { received(event); });
        on(EVENT_RECEIVE_LAST_MSG, [this](const Value& event) {
            // The fetched lines of another partner need no redraw now; they are read when that
            // partner is chosen.
            if (isPrivate() && event["id"] == partner()["id"]) updateMsgsSoon();
        });
        on(EVENT_REMOVE_MSG, [this] { updateMsgsSoon(); });
        on(EVENT_OPEN_PRIVATE_CHAT, [this](const Value& event) {
            net().addPrivateChatList(event["msg"]);
            // The target is set before the tab changes, because selectTab draws the prompt and the
            // lines for whoever is the partner at that moment.
            net().setPrivateChatTarget(event["msg"]);
            tabs_.setSelected(kPrivate);
        });
        on(EVENT_MAP_ENTER, [this] {
            nameNear();
            updateMsgs();
        });
        return widget;
    }

    // {type = "private", target}, {type = "guild"}, {par = tab} or nothing
    void onOpen(const Value& args) override {
        // A missing par reads as 0. The type outranks par, and whatever lies outside 1 to 6 falls
        // back to the tab chosen last.
        int tab = args["par"].i();
        if (args["type"] == "private") tab = kPrivate;
        if (args["type"] == "guild") tab = kGuild;
        if (tab < 1 || tab > kTabs) tab = ChatSelectedIndex;
        // Has to precede the tabs, whose callback already reads the partner.
        if (tab == kPrivate && args["target"]) net().setPrivateChatTarget(args["target"]);
        nameNear();
        tabs_ = Com_tab(widget.get("box_chanels"), [this](int index) { selectTab(index); }, {.defaultIndex = tab});
    }

    void onClose(bool byDispose) override {
        // A running recording is given up however the window goes, while playback is stopped only
        // when the window is closed without being disposed.
        input_.dropRecording();
        if (!byDispose) VoiceManager::stopPlayRecord();
    }

private:
    static constexpr int kGuild = 4, kPrivate = 5, kTabs = 6;
    bool isPrivate() const { return chaIndex == CHANNEL::PRIVATE; }
    static const Value& partner() { return net().m_strPrivateChatTarget; }
    static const Value& partners() { return net().mPrivateChatModel; }

    void nameNear() const { widget.get<Button>("tab_1").setTitle(net().isKuaFu() ? "跨服" : "附近"); }

    void selectTab(int tab) {
        ChatSelectedIndex = tab;
        // Tabs count from 1 and channels from 0, so tab 5 is channel 4. The tabs must therefore
        // stand in the order of the channel values. Giving the input the same number makes a line
        // go to the channel that is on show.
        chaIndex = input_.channel = tab - 1;
        input_.closeBoxes();
        if (Panel* hud = LayerManager::getMiniCenter()) {
            constexpr int kPrivateButton = 1, kGuildButton = 2;
            hud->var["setChatType"](tab);
            if (tab == kPrivate) hud->var["setChatBtnAction"](List{kPrivateButton, false});
            if (tab == kGuild) hud->var["setChatBtnAction"](List{kGuildButton, false});
        }
        showPartners();
        showPrompt();
        updateMsgs();
        input_.awaitText();
    }

    void showPrompt() {
        Value name = net().isKuaFu() ? LangConst["typeTitleKuafu"][chaIndex] : Value();
        // Across servers a channel may have a title of its own; one without it uses the common
        // title.
        if (!name) name = LangConst["typeTitle"][chaIndex];
        if (!isPrivate()) input_.setPrompt("点击向" + name.str() + "频道发送");
        else if (partner()["name"].str().empty()) input_.setPrompt(LangConst("txt_send_private"));
        else input_.setPrompt("私聊:" + net().getRealName(partner()["name"]));
    }

    // Partners ---------------------------------------------------------------------------------------------------

    void showPartners() {
        Node list = widget.get("list_friend");
        bool shows = isPrivate() && !partners().empty();
        // The parent is arranged again only when the list appears or disappears, not on each new
        // partner or message.
        if (list.visible() != shows) {
            list.setVisible(shows);
            Layout::arrange(list.parent());        // the lines take the room
        }
        if (!shows) return;
        // The list view and its listener are made once, when first needed; later calls just hand
        // it new data.
        if (!friends_) {
            friends_ = Com_listView(list, {}, [this](Node cell, const Value& player) {
                cell.get<Text>("lbl_friend_name").set(net().getRealName(player["name"]));
                cell.get("btn_del").onClick([this, player] { forget(player); });
            });
            friends_.addSelectListener([this](Node, const Value& player) { talkTo(player); });
        }
        friends_.setData(partners());
        friends_.markSelected(placeOf(partner()["id"]));
        fetchLastLines();
    }

    static int placeOf(const Value& id) {
        // Searches from the end, so the last entry wins if an id occurs twice. The answer counts
        // from 1, and -1 means that the id isn't there.
        for (int place = static_cast<int>(partners().size()); place > 0; --place)
            if (partners()[place]["id"] == id) return place;
        return -1;
    }

    void talkTo(const Value& player) {
        net().setPrivateChatTarget(player);
        fetchLastLines();
        showPrompt();
        updateMsgs();
        input_.awaitText();
    }

    static void fetchLastLines() {                 // of friends: the server keeps them
        Value id = partner()["id"];
        // Asks only if a partner is chosen, their history isn't here yet and they are a friend.
        // The answer arrives later as EVENT_RECEIVE_LAST_MSG.
        if (id && !net().mLastChatHistroy.has(id) && net().getFriendById(id)) net().sendPbMsg(C_618_IdMsg, {{"strValue", id}});
    }

    void forget(const Value& player) {
        partners().remove(placeOf(player["id"]));
        // The removal comes first, so entry 1 is now the first of those who remain. Forgetting
        // somebody else leaves the current talk alone.
        if (player["id"] == partner()["id"]) net().setPrivateChatTarget(partners()[1]);
        showPartners();
        showPrompt();
        updateMsgsSoon();
    }

    // Lines ------------------------------------------------------------------------------------------------------

    void received(const Value& event) {
        Value line = event["msg"];
        if (!line) return;
        // A line without a type asks for a redraw only while all channels are on show. Whether a
        // line belongs to the current channel is left to belongs.
        if (line["type"] || chaIndex == CHANNEL::ALL) updateMsgsSoon();
        if (event["addPrivate"]) showPartners();
    }

    void updateMsgsSoon() {                         // many lines may come at once
        // Each call restarts the wait, so a burst of lines leads to one redraw, 0.1 seconds after
        // the last of them.
        widget.stopTimer(waiting_);
        waiting_ = widget.after(0.1, [this] { updateMsgs(); });
    }

    void updateMsgs() {
        // A redraw that is still waiting would only repeat this one.
        widget.stopTimer(waiting_);
        List shown;
        for (const Value& line : net().mChatHistroy.items())
            if (belongs(line)) shown.push(line);
        if (!lines_) {
            ListView list = widget.get<ListView>("list_world");
            // Lines wrap inside the list's margins with 8 to spare: a width of 400 and margins of
            // 5 leave 382.
            float width = list.width() - 2 * list.margin() - 8;
            UIRichText model = UIRichText::create({.width = width, .fontSize = 20, .fontColor = "#F4C050", .noOutline = true});
            lines_ = Com_listView(list, {}, {.itemModel = model, .fadeIn = false}, [this](UIRichText row, const Value& line) {
                row.setString(ChatText::markup(line));
                bubbles_.show(row, line);
            });
        }
        lines_.setData(shown);
        lines_.jumpToPercent(1);
    }

    bool belongs(const Value& line) const {
        // The type outranks the channel when a line has both.
        int channel = (line["type"] ? line["type"] : line["channel"]).i();
        if (chaIndex == CHANNEL::ALL) return true;
        if (channel != chaIndex || !isPrivate()) return channel == chaIndex;
        Value from = line["chrId"], to = line["id"];
        auto isMe = [](const Value& id) { return id.str().empty() || id == net().mId; };
        // With no partner chosen, every private line from or to the player belongs; an empty id
        // counts as the player's own.
        if (partner()["name"].str().empty()) return isMe(from) || isMe(to);
        // With a partner, three kinds belong: lines from them, lines that name no receiver, and
        // the player's own lines to them. A line the player sent to somebody else stays out.
        return from == partner()["id"] || to.str().empty() || (to == partner()["id"] && from == net().mId);
    }

    int chaIndex = CHANNEL::ALL;
    Com_tab tabs_;
    ChatInput input_;
    VoiceBubbles bubbles_;
    Com_listView friends_, lines_;
    int waiting_ = 0;
};
PANEL(Panel_chat, .align = PanelAlign{.anchor = {0, 0.5f}, .screen = {0, 0.5f}, .offset = {8, 0}}, .notHideMainUI = true, .noTop = true);
