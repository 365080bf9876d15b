/*
 * Turns the servers known to the login into a window with tabs of groups and rows of servers.
 * serversOf gathers and sorts them, groupsOf cuts the sorted list into titled groups, and Window
 * shows one group at a time and reports the index of the server that was pressed. The current
 * server, game::mServerIndex, decides which tab opens first and which entry is marked.
 * serverStatus turns a status number into the text and colour of an entry.
 */
#include "app/scenes/server_list.h"

#include <algorithm>
#include <vector>

#include "app/scenes/login_screen.h"
#include "app/session.h"
#include "core/format.h"
#include "engine/scroll.h"
#include "engine/skin.h"

namespace {

constexpr int kGroup = 20;

struct Server { int index; std::string name; Value status; };
using Servers = std::vector<Server>;               // the newest first

struct Group { std::string title; Servers servers; };

// A local login lists the test servers from their table; any other takes the indexes from the keys
// of serverNames and asks the login for name and status.
Servers serversOf(const LoginManager& login) {
    Servers servers;
    if (login.isLocal())
        for (const Value& row : GAME_TEST_SERVERS().items()) servers.push_back({row["index"].i(), row["name"].str(), row["status"]});
    else
        for (const auto& [key, name] : login.getAllServers()["serverNames"].fields()) {
            int index = Value(key.text()).i();
            servers.push_back({index, login.getSverNameByIndex(index), login.getSvrStatus(index)});
        }
    // The descending order matters later: groupsOf compares a server only with the latest group,
    // and the window falls back to the first group as the newest.
    std::sort(servers.begin(), servers.end(), [](const Server& a, const Server& b) { return a.index > b.index; });
    return servers;
}

std::vector<Group> groupsOf(const Servers& servers, bool isLocal) {
    // An index above this limit is put in the test group, whatever its number. The limit itself
    // still counts as live.
    const int lastLive = isLocal ? 10'000 : 100'000;           // the others are for tests, and are named so
    std::vector<Group> groups;
    for (const Server& server : servers) {
        // Integer division finds the start of the block of twenty: index 45 gives 44 / 20 * 20 + 1
        // = 41, so the title says 41-60, while 20 still belongs to 1-20.
        int first = (server.index - 1) / kGroup * kGroup + 1;
        std::string title = server.index > lastLive ? "测试服" : formatText("%d-%d服", {first, first + kGroup - 1});
        if (groups.empty() || groups.back().title != title) groups.push_back({title, {}});
        groups.back().servers.push_back(server);
    }
    return groups;
}

class Window {
public:
    Window(Node window, std::vector<Group> groups, std::function<void(int)> chosen)
        : window_(window), groups_(std::move(groups)), chosen_(std::move(chosen)) {
        ListView list = window.get<ListView>("list_group");
        for (const Group& group : groups_) {
            Button tab = list.pushModel().get<Button>("btn_group");
            // The handler keeps a reference into groups_, so that vector must not grow or be
            // replaced after the constructor.
            tab.setTitle(group.title).onClick([this, &group] { show(group); });
        }
        // The newest group is the fallback when the current server is in none of them. Without any
        // groups nothing is shown.
        const Group* now = groups_.empty() ? nullptr : &groups_[0];
        for (const Group& group : groups_)
            for (const Server& server : group.servers)
                if (server.index == game::mServerIndex) now = &group;
        if (now) show(*now);
    }

private:
    void show(const Group& group) {
        for (Node item : window_.get<ListView>("list_group").items()) {
            Button tab = item.get<Button>("btn_group");
            // The open tab is recognised by its title, which works because no two groups share
            // one.
            tab.load(tab.title() == group.title ? "tab.selected" : "tab");
        }
        ListView list = window_.get<ListView>("list_server");
        list.clear();
        // Two servers fill a row. With five there are three rows, and the right button of the last
        // is hidden.
        for (size_t at = 0; at < group.servers.size(); at += 2) {
            Node row = list.pushModel();
            fill(row.get("btn_left"), group.servers[at]);
            if (at + 1 < group.servers.size()) fill(row.get("btn_right"), group.servers[at + 1]);
            else row.get("btn_right").setVisible(false);
        }
    }

    void fill(Node button, const Server& server) {
        ServerStatus status = serverStatus(server.status);
        button.get<Text>("txt_name").set(server.name);
        button.get<Text>("txt_status").set(status.text).setColor(status.color);
        button.get("img_now").setVisible(server.index == game::mServerIndex);
        button.onClick([this, index = server.index] {
            window_.remove();
            chosen_(index);
        });
    }

    Node window_;
    std::vector<Group> groups_;
    std::function<void(int)> chosen_;
};

}  // namespace

// The third text is filled for 0 and 3 alone, the states in which nobody can enter; a number not
// listed here gives an entry without a status text.
ServerStatus serverStatus(const Value& status) {
    if (status == 0) return {"维护", Skin::textDim, "服务器正在维护，请稍后再来。"};
    if (status == 1) return {"推荐", Skin::textGood, ""};
    if (status == 2) return {"火爆", Skin::textBad, ""};
    if (status == 3) return {"未开服", Skin::textDim, "该服务器尚未开放。"};
    return {"", Skin::text, ""};
}

void showServerList(Node scene, const LoginManager& login, std::function<void(int)> chosen) {
    Node window = LoginScreen::addWindow(scene, "UI_server_list.csb");
    window.attach<Window>(window, groupsOf(serversOf(login), login.isLocal()), std::move(chosen));
}
