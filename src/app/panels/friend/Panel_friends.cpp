// Recent partners of private chats, friends, enemies and the blacklist.
#include "app/const/Const.h"
#include "app/myutil/membership.h"
#include "app/ui/players/player_row.h"
#include "app/ui/window.h"

using namespace PlayerMenu;

namespace {

// Draws four lists of players in one window, one for each tab. A click on a tab, a friend event
// and the online checkbox lead to showTab, which notes the tab, gets its rows from playersOf and
// hands them to the list. The rows are read from net() anew each time, so the window holds no copy
// that must be kept in step. A click on a row opens a menu chosen by the tab noted last.
enum Tab { Recent = 1, Friends, Enemies, Blacklisted };

bool isOnlyShowOnline = false;                     // until the client ends

// Friends gives place 0, Enemies 1 and Blacklisted 2. Recent would give -1, so playersOf has to
// deal with it before it gets here.
Value listOf(int tab) { return net().friendList[tab - Friends]; }

Value without(const Value& players, const Value& others) {
    List rest;
    for (const Value& player : players.items()) {
        bool listed = false;
        for (const Value& other : others.items()) listed = listed || other["id"] == player["id"];
        if (!listed) rest.push(player);
    }
    return rest;
}

// Recent returns first, so neither the online filter nor the sorting touches it. A friend who is
// also on the blacklist is left out of Friends; the other two tabs take nobody out.
Value playersOf(int tab) {
    if (tab == Recent) return without(net().mPrivateChatModel, listOf(Friends));
    List players;
    for (const Value& player : without(listOf(tab), tab == Friends ? listOf(Blacklisted) : Value()).items())
        if (!isOnlyShowOnline || player["isOnLine"] == 1) players.push(player);
    // Pairs compare by their first part and then by the second, so someone online at level 10
    // comes before someone offline at 90.
    auto order = [](const Value& player) { return std::pair(player["isOnLine"] == 1, player["lv"].i()); };
    players.sort([&](const Value& a, const Value& b) { return order(a) > order(b); });
    return players;
}

void openMenu(int tab, const Value& player) {
    switch (tab) {
        case Recent: return PlayerMenu::open(player, {Inspect, Chat, Friend, Team, Blacklist, ApplyToGuild, InviteToGuild});
        case Friends: return PlayerMenu::open(player, {Inspect, Chat, Friend, Team, ApplyToGuild, InviteToGuild});
        case Enemies: return PlayerMenu::open(player, {Inspect, FindPosition, Blacklist});
        default: return PlayerMenu::open(player, {Inspect, Blacklist});
    }
}

void addAllRecent() {
    List ids;
    for (const Value& partner : net().mPrivateChatModel.items()) ids.push(partner["id"]);
    if (!ids.empty()) net().sendPbMsg(C_601_AddFriendReq, {{"list", ids}, {"type", 0}});
}

// An answer without a position or with a negative result opens nothing.
void showPosition(const Value& answer) {
    Value position = answer["msg"];
    if (!position || answer["result"].i() < 0) return;
    net().setLookedUp(position["name"], net().getServerTimeSecond());
    LayerManager::open("Panel_friends_lookmapinfo", {{"info", position}});
}

}  // namespace

class Panel_friends : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_haoyou2.csb");
        showOwnCard();
        bindControls();
        list_ = Com_listView(widget.get("LBrongyi_1"), {}, [this](Node cell, const Value& player) {
            PlayerRow::show(cell, player);
            // The tab is read at the click, while the player is the one the row was drawn for.
            cell.onClick([this, player] { openMenu(indexLastSelected_, player); });
        });
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int tab) { showTab(tab); });
        on(EVENT_FRIEND_UPDATA, [this] { showTab(indexLastSelected_); });
        on(EVENT_FRIEND_ONLINE, [this] { showTab(indexLastSelected_); });
        on(S_605_EnemyPositionResp, showPosition);
        return widget;
    }

private:
    void showOwnCard() {
        widget.get<Image>("Image").load(Const::Player_Head[net().mJob]);
        widget.get<Text>("Text_1").set(net().getPlayerValue(Const::net_name).str());
        widget.get<Text>("Text_2_0").set(std::to_string(net().mLevel) + "级");
        MyUtil::setKZLZIcon(widget.get("lay_own").get("panel_lz"), net().zuanInfo);
    }

    void bindControls() {
        auto name = widget.get<EditBox>("Image_3");
        name.setPlaceholder(LangConst("edit_friends"));
        widget.get("Button_2").onClick([name] { LayerManager::open("Panel_friends_search", {{"nameTxt", name.text()}}); });
        widget.get("Button_7").onClick([this] {
            if (indexLastSelected_ == Recent) addAllRecent();
            else LayerManager::open("Panel_friends_search");
        });
        MyUtil::createCheckBox(widget.get<CheckBox>("CheckBox_2"), "friendsOnline");
        // The kept choice is put in before the handler is attached, so restoring it does not call
        // showTab while init is still running.
        widget.get<CheckBox>("CheckBox_1").setSelected(isOnlyShowOnline).onChange([this](bool only) {
            isOnlyShowOnline = only;
            showTab(indexLastSelected_);
        });
    }

    void showTab(int tab) {
        indexLastSelected_ = tab;
        list_.setData(playersOf(tab));
        widget.get<Button>("Button_7").setTitle(tab == Recent ? "全部添加" : "添加好友");
    }

    Com_listView list_;
    Com_tab tabs_;
    int indexLastSelected_ = Recent;
};
PANEL(Panel_friends, .layerLv = 2, .sampleCommand = "gmwhisper");
