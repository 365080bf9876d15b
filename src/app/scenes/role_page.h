// The characters of the account on a server, and the making of a new one.
#pragma once
#include <functional>
#include <string>

#include "engine/node.h"

struct RolePage {
    std::function<void(const std::string& role)> enter;
    std::function<void(const std::string& name, int job, const std::string& invitation)> create;
    std::function<void()> back;
};
Node showRolePage(Node scene, const Value& roles, RolePage calls);
