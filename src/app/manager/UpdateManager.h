// The hot update before the login: newer files of the package, put where the search paths look first.
#pragma once
#include <functional>
#include <optional>
#include <string>

struct UpdateParams {
    std::string updateName;                        // folder under the writable path; "update" is searched from the next start on, too
    std::string packageUrl, localManifest, remoteVersion, projectFileName;
    // Any may be left out. One of the last three ends the update, and may start the next.
    std::function<void(double percent, const std::string& text)> onProgress;
    std::function<void(bool restart)> onSuccess;
    std::function<void()> onAlreadyUpdate;
    std::function<void(const std::string& text, std::optional<int> code)> onError;
};

namespace UpdateManager {

void update(UpdateParams params);
void clear();                                      // gives up the update in progress; its callbacks stay silent

}  // namespace UpdateManager
