// The operator's settings with all services set up, as long as it lives.
#pragma once
#include "app/manager/platform/PlatformManager.h"
#include "user_folder.h"

inline void setUpServices() {                      // in the player's folder of the running test
    std::string file = "src/app/data/PlatformConfig.json", text = *Files::read(file);
    for (std::string service : {"open", "data", "stats"}) {
        std::string empty = "\"" + service + "\": \"";
        text.insert(text.find(empty) + empty.size(), "https://" + service);
    }
    Files::write("update/" + file, text);
    Files::write("update/project.manifest", R"({"version": "1.0.0", "assets": {}})");      // else the update counts as broken off
    Files::addSearchPath(Files::writablePath() + "update", Files::At::front);
    PlatformManager::resetPlatformInfo();
}

class ServiceAddresses {
public:
    ServiceAddresses() { setUpServices(); }
    ~ServiceAddresses() { PlatformManager::resetPlatformInfo(); }

private:
    UserFolder user_;
};
