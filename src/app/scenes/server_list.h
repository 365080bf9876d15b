// The window in which the player chooses a server.
#pragma once
#include <functional>
#include <string_view>

#include "app/manager/LoginManager.h"
#include "engine/node.h"

struct ServerStatus {
    std::string_view text;
    Color color;
    std::string_view closed;                       // why nobody can enter; "" when the server is open
};
ServerStatus serverStatus(const Value& status);

void showServerList(Node scene, const LoginManager& login, std::function<void(int index)> chosen);
