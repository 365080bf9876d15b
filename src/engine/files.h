// Files of the package, of hot updates and of the player's device. Reading goes through search paths;
// writing and deleting stay inside one folder of our own.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Files {

// Reading. A name is looked for in the front search paths, the package, the program's folder and the back
// search paths; a full path is taken as it is. Found and missing names are remembered until the next write.
bool exists(std::string_view name);
std::string resolve(std::string_view name);        // the full path, empty when there is no such file
std::optional<std::string> read(std::string_view name);
void purgeCache();                                 // after files changed without this module
int changes();                                     // counts the times that what is found may have changed

enum class At { front, back };
void addSearchPath(std::string_view folder, At at);   // a relative folder lies in the package; added again, it moves
void clearSearchPaths();
const std::string& packagePath();                  // holds uilayout/, src/app/data/ and res/; ends with "/"

// Writing. "path" is relative to the writable folder, or a full path inside it.
const std::string& writablePath();                 // ends with "/"
bool write(std::string_view path, std::string_view bytes);   // whole or not at all
bool removeFolder(std::string_view path);          // with all in it; "" is the whole writable folder

// Several clients may run with the same files. What only one of them may do at a time with a file is done under its lock.
class Lock {
public:
    Lock() = default;
    Lock(const Lock&) = delete;
    ~Lock();
    bool take(const std::string& fullPath);        // false while another client has it; given back with this object

private:
    int file_ = -1;
};

// Where everything of this player lies: the writable folder and, beside it, the settings.
const std::string& userPath();                     // ends with "/"
void setUserPath(std::string_view folder);         // for a start option and tests; "" is the system's place for user data

// True for a name from outside that cannot leave the folder it is put in.
bool safeRelative(std::string_view path);

// Writes a file anywhere by way of a temporary one, so that no reader ever sees half of it. For modules that
// keep their own file; everybody else uses write().
bool replaceFile(const std::string& fullPath, std::string_view bytes);

}  // namespace Files
