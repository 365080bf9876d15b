// Finds players by name, or offers those nearby, to befriend or to put on the blacklist. Opened with {nameTxt} it searches at once.
#include "app/myutil/job_name.h"
#include "app/ui/players/player_row.h"
#include "app/ui/window.h"

using namespace PlayerMenu;

// Lists players with a checkbox each and sends the ticked ids as friends or for the blacklist. The
// rows come from those nearby or from the answer to a search, and both go through showPlayers.
// Ticks live in chosen_ and not in the rows, so players from several searches can be sent
// together; once sent they are marked, and dropped when the next rows arrive.
class Panel_friends_search : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_haoyou1.csb");
        std::string wanted = args["nameTxt"].str();
        name_ = widget.get<EditBox>("Image_3");
        name_.setPlaceholder(LangConst("edit_friends")).set(wanted);
        list_ = Com_listView(widget.get("ListView"), {}, [this](Node cell, const Value& player) { showPlayer(cell, player); });
        widget.get("Button_2").onClick([this] { search(); });
        widget.get("Button_4").onClick([this] { addChosen(kFriends); });
        widget.get("Button_5").onClick([this] { addChosen(kBlacklist); });
        on(S_613_SearchFriendResp, [this](const Value& answer) {
            if (answer["result"].i() == 0) showPlayers(answer["msg"]["list"], "没有找到玩家");
        });
        if (wanted.empty()) showPlayers(strangersNearby(), "附近没有其他玩家");
        else search();
        return widget;
    }

private:
    static constexpr int kFriends = 0, kBlacklist = 2;
    static constexpr int kWaits = 1, kDone = 2;    // who is chosen: nothing was sent yet, or it was

    // Looks at the first ten in sight, counted from 1, and skips friends without looking further:
    // with three friends among the ten, seven are offered.
    static Value strangersNearby() {
        constexpr size_t kMost = 10;
        Value around = PlayerRow::inSight();
        List strangers;
        for (size_t i = 1; i <= std::min(kMost, around.size()); ++i)
            if (!net().getFriendById(around[i]["id"])) strangers.push(around[i]);
        return strangers;
    }

    void search() { net().sendPbMsg(C_613_IntStrMsg, {{"strValue", name_.text()}, {"intValue", 1}}); }

    // The sent ones must be forgotten before setData, because showPlayer ticks its box from
    // chosen_.
    void showPlayers(const Value& players, const char* ifNone) {
        forgetDone();
        list_.setData(players);
        widget.get<Text>("txt_empty").set(ifNone).setVisible(players.empty());
    }

    void showPlayer(Node cell, const Value& player) {
        std::string id = player["id"].str();
        auto box = cell.get<CheckBox>("CheckBox");
        box.get<Text>("txt").set(net().getRealName(player["name"]));
        // Someone ticked in an earlier search appears ticked again. Unticking and ticking a player
        // who was already sent makes him wait once more.
        box.setSelected(chosen_.has(id)).onChange([this, id](bool ticked) {
            if (ticked) chosen_.set(id, kWaits);
            else chosen_.remove(id);
        });
        cell.get<Text>("Text_5").set(player["lv"].str() + "级");
        cell.get<Text>("Text_6").set(jobName(player["vocation"].i()));
        cell.onClick([player] { PlayerMenu::open(player, {Inspect, Chat, Friend, Team, Blacklist, InviteToGuild}); });
    }

    // Sends everyone in chosen_, also those whose rows a later search has replaced.
    void addChosen(int type) {
        if (chosen_.empty()) return MyUtil::showTxtTips("请勾选玩家后再进行此操作！");
        List ids;
        for (const auto& [id, state] : chosen_.fields()) ids.push(id.text());
        net().sendPbMsg(C_601_AddFriendReq, {{"list", ids}, {"type", type}});
        // Marked and not removed, so that chosen_ still agrees with the ticks on the screen. The
        // loop runs over ids because chosen_ is being written.
        for (const Value& id : ids.items()) chosen_.set(id, kDone);
    }

    // Else who was befriended would be put on the blacklist with the next one, out of sight.
    void forgetDone() {
        Record waiting;
        for (const auto& [id, state] : chosen_.fields())
            if (state != kDone) waiting.set(id, state);
        chosen_ = waiting;
    }

    EditBox name_;
    Com_listView list_;
    Record chosen_;                                // by id; it stays when another search replaces the rows
};
PANEL(Panel_friends_search, .shade = 0, .noTop = true);
