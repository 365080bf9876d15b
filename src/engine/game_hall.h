// The game hall's client on a PC, which takes its orders as addresses of a scheme of its own.
#pragma once
#include <string>

namespace GameHall {

void open(const std::string& address);             // "kzgameprotocol:" only
const std::string& lastAddress();                  // for tests

}  // namespace GameHall
