#include "app/manager/config/context.h"

#include <fstream>
#include <sstream>

namespace GameConfigManager {

static std::optional<std::string> readFromWorkingFolder(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

Context& context() {
    static Context context{.readFile = readFromWorkingFolder};
    return context;
}

}  // namespace GameConfigManager
