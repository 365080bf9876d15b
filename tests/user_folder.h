// An empty folder for the player's files while a test runs, and the errors reported meanwhile.
#pragma once
#include <unistd.h>

#include <filesystem>
#include <string>
#include <vector>

#include "core/report.h"
#include "engine/files.h"
#include "engine/store.h"

// The folder is named after the process id, so test programs running side by side keep apart, but
// two objects in one process would share it.
class UserFolder {
public:
    UserFolder() : path_(std::filesystem::temp_directory_path() / ("client-test-" + std::to_string(getpid()))) {
        // Clears what an earlier run with the same id may have left; Store is reloaded only after
        // the path points to the empty folder.
        std::filesystem::remove_all(path_);
        Files::setUserPath(path_.string());
        Store::reload();
        handler_ = setErrorHandler([this](const std::string& message) { messages.push_back(message); });
    }
    ~UserFolder() {
        // The installed handler writes into messages through this, so the previous one must be
        // back before the object is gone.
        setErrorHandler(handler_);
        Files::clearSearchPaths();
        Files::setUserPath("");
        std::filesystem::remove_all(path_);
    }
    int errors() const { return static_cast<int>(messages.size()); }

    std::vector<std::string> messages;

private:
    std::filesystem::path path_;
    ErrorHandler handler_;
};
