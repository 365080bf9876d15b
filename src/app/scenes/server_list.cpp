#include "app/scenes/server_list.h"

#include <algorithm>
#include <vector>

#include "app/game.h"
#include "app/scenes/login_screen.h"
#include "core/format.h"
#include "engine/scroll.h"
#include "engine/skin.h"

namespace {

constexpr size_t kGroup = 20;                      // servers on one page

struct Server { int index; std::string name; Value status; };

// The newest first
std::vector<Server> serversOf(const LoginManager& login) {
    std::vector<Server> servers;
    if (login.isLocal())
        for (const Value& row : GAME_TEST_SERVERS().items()) servers.push_back({row["index"].i(), row["name"].str(), row["status"]});
    else
        for (const auto& [key, name] : login.getAllServers()["serverNames"].fields()) {
            int index = static_cast<int>(numberOf(key.text()));
            servers.push_back({index, login.getSverNameByIndex(index), login.getSvrStatus(index)});
        }
    std::sort(servers.begin(), servers.end(), [](const Server& a, const Server& b) { return a.index > b.index; });
    return servers;
}

struct Window {
    Node window;
    std::vector<Server> servers;
    std::function<void(int)> chosen;

    void showGroup(size_t first) {
        ListView list = window.get<ListView>("list_server");
        list.clear();
        for (size_t at = first; at < std::min(first + kGroup, servers.size()); at += 2) {
            Node row = list.pushModel();
            fill(row.get("btn_left"), at);
            fill(row.get("btn_right"), at + 1);
        }
    }

    void fill(Node button, size_t at) {
        if (at >= servers.size()) return void(button.setVisible(false));
        const Server& server = servers[at];
        ServerStatus status = serverStatus(server.status);
        button.get<Text>("txt_name").set(server.name);
        button.get<Text>("txt_status").set(status.text).setColor(status.color);
        button.get("img_now").setVisible(server.index == game::mServerIndex);
        button.onClick([this, index = server.index] {
            auto call = chosen;
            window.remove();
            call(index);
        });
    }

    void showGroups() {
        ListView list = window.get<ListView>("list_group");
        for (size_t first = 0; first < servers.size(); first += kGroup) {
            Button tab = list.pushModel().as<Button>();
            const Server &newest = servers[first], &oldest = servers[std::min(first + kGroup, servers.size()) - 1];
            tab.setTitle(formatText("%d-%d服", {oldest.index, newest.index}));
            tab.onClick([this, first, list, tab] {
                for (Node other : list.items()) other.as<Button>().load(other == tab ? "tab.selected" : "tab");
                showGroup(first);
            });
        }
        if (!servers.empty()) list.item(1).click();
    }
};

}  // namespace

ServerStatus serverStatus(const Value& status) {
    if (status == 0) return {"维护", Skin::textDim, "服务器正在维护，请稍后再来。"};
    if (status == 1) return {"推荐", Skin::textGood, ""};
    if (status == 2) return {"火爆", Skin::textBad, ""};
    if (status == 3) return {"未开服", Skin::textDim, "该服务器尚未开放。"};
    return {"", Skin::text, ""};
}

void showServerList(Node scene, const LoginManager& login, std::function<void(int)> chosen) {
    Node node = LoginScreen::addWindow(scene, "UI_server_list.csb");
    Window& window = node.attach<Window>(node, serversOf(login), std::move(chosen));
    window.showGroups();
}
