// What the design tables ask of the rest of the client. The client connects these where it starts; until then,
// and in tests of the tables alone, each answers what stands here.
#pragma once
#include <functional>
#include <string>

namespace GameConfigManager {

struct Context {
    std::function<void(const std::string&)> trace = [](const std::string&) {};   // a line for the log
    std::function<std::string()> editionSuffix = [] { return ""; };          // what the edition's own tables end with ("New")
    std::function<int()> xunBaoType = [] { return 1; };                      // the treasure hunt that runs, and its round
    std::function<int()> xunBaoRound = [] { return 1; };
};
Context& context();

}  // namespace GameConfigManager
