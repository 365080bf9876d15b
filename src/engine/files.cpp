/*
 * Turns names into full paths, reads files, and keeps writing and deleting by relative path inside
 * one writable folder below the player's own. resolve() answers from memory and calls search()
 * only for a new name; exists() and read() build on it. write() and removeFolder() check their
 * place with placeInside() and empty that memory. The base folders are worked out at first use and
 * then kept. Everything shares one state object that has no lock.
 */
#include "engine/files.h"

#include <SDL_filesystem.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <unordered_map>
#include <vector>

#include "core/report.h"

namespace fs = std::filesystem;

namespace {

// Made together with the writable folder: only a folder that carries it may ever be deleted.
constexpr const char* kMark = ".made-by-client";

struct State {
    // Each folder ends with "/", so a name can be appended as it is.
    std::vector<std::string> front, back;
    std::string package, program, user, writable;
    std::unordered_map<std::string, std::string> found;   // name -> full path, empty for a missing file
    std::unordered_map<std::string, bool> folders;         // of the search paths: whether they are there
    std::unordered_map<std::string, std::string> shipped;  // as "found", of the package, which stays as it is
    int changes = 0;
};
State state;

// An empty path would become "/", the root of the disk; sdlPath() therefore puts "." in its place
// first.
std::string withSlash(std::string path) {
    if (path.empty() || path.back() != '/') path += '/';
    return path;
}

bool isAbsolute(std::string_view path) { return path.starts_with('/') || (path.find(':') == 1 && fs::path(path).is_absolute()); }

bool isFile(const std::string& path) {
    std::error_code error;
    return fs::is_regular_file(path, error);
}

bool isFolder(const fs::path& path) {
    std::error_code error;
    return fs::is_directory(path, error);
}

// Takes over the text from SDL and frees it; null becomes "./".
std::string sdlPath(char* path) {
    std::string text = path ? path : "";
    SDL_free(path);
    std::replace(text.begin(), text.end(), '\\', '/');
    return withSlash(text.empty() ? "." : text);
}

const std::string& programPath() {
    if (state.program.empty()) state.program = sdlPath(SDL_GetBasePath());
    return state.program;
}

std::string findPackage() {
    auto holdsPackage = [](const fs::path& folder) { return isFolder(folder / "uilayout") || isFolder(folder / "src/app/data"); };
    // Climbs from the program's folder: for "/opt/game/bin/" it tries "/opt/game/bin", "/opt/game"
    // and "/opt", and stops at "/", whose parent is itself. After that come the working folder
    // and, as a last resort, the program's own.
    for (fs::path folder = programPath(); folder != folder.parent_path(); folder = folder.parent_path())
        if (holdsPackage(folder)) return folder.generic_string();
    std::error_code error;
    fs::path working = fs::current_path(error);
    return holdsPackage(working) ? working.generic_string() : programPath();
}

// Whether the folder is there is asked once until the next purgeCache(), so a missing search path
// costs no disk access for each name.
bool holds(const std::string& folder, const std::string& name) {
    auto [known, fresh] = state.folders.try_emplace(folder);
    if (fresh) known->second = isFolder(folder);
    return known->second && isFile(folder + name);
}

// These answers outlast purgeCache(), the empty ones too: a file added to the package later is not
// found here once its name was looked up.
const std::string& shipped(const std::string& name) {
    auto [known, fresh] = state.shipped.try_emplace(name);
    if (!fresh) return known->second;
    for (const std::string& folder : {Files::packagePath(), programPath()})
        if (known->second.empty() && isFile(folder + name)) known->second = folder + name;
    return known->second;
}

// The first hit wins, so front folders can replace files of the package, while back folders only
// fill gaps.
std::string search(const std::string& name) {
    if (name.empty()) return "";
    if (isAbsolute(name)) return isFile(name) ? name : "";
    for (const std::string& folder : state.front)
        if (holds(folder, name)) return folder + name;
    if (const std::string& path = shipped(name); !path.empty()) return path;
    for (const std::string& folder : state.back)
        if (holds(folder, name)) return folder + name;
    return "";
}

// The full path of a place inside the writable folder, empty for any other.
std::string placeInside(std::string_view path) {
    const std::string& root = Files::writablePath();
    // The root ends with "/", so "/u/files2/a" does not pass as lying in "/u/files/": it keeps its
    // leading slash and is refused below.
    if (path.starts_with(root)) path.remove_prefix(root.size());
    if (!path.empty() && !Files::safeRelative(path)) {
        reportError("not a place in the writable folder: " + std::string(path));
        return "";
    }
    return root + std::string(path);
}

void makeWritableFolder() {
    const std::string& root = Files::writablePath();
    std::error_code error;
    // Only a folder created by this very call gets the mark; one that was there before never does.
    // replaceFile() is used because write() would come back here.
    if (fs::create_directories(root, error)) Files::replaceFile(root + kMark, "");
}

}  // namespace

namespace Files {

std::string resolve(std::string_view name) {
    std::string key(name);
    auto known = state.found.find(key);
    if (known == state.found.end()) {
        std::string path = search(key);
        known = state.found.emplace(std::move(key), std::move(path)).first;
    }
    return known->second;
}

bool exists(std::string_view name) { return !resolve(name).empty(); }

std::optional<std::string> read(std::string_view name) {
    std::string path = resolve(name);
    if (path.empty()) return {};
    std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
    if (!file) return {};
    std::error_code error;
    auto size = fs::file_size(path, error);
    // An empty file gives an empty text, not nothing.
    std::string bytes(error ? 0 : size, '\0');
    if (error || std::fread(bytes.data(), 1, bytes.size(), file.get()) != bytes.size()) {
        reportError("cannot read " + path);
        return {};
    }
    return bytes;
}

// Leaves "shipped" alone. The counter lets others notice that paths they kept may be out of date.
void purgeCache() {
    state.found.clear();
    state.folders.clear();
    ++state.changes;
}

int changes() { return state.changes; }

void addSearchPath(std::string_view folder, At at) {
    purgeCache();
    if (folder == "/") return;                     // full paths are found anyway
    std::string path = withSlash(std::string(folder));
    if (!fs::path(path).is_absolute()) path = packagePath() + path;
    // Taken out of both lists first, so that a folder is in one place only. In front the folder
    // added last is asked first, at the back the one added first.
    std::erase(state.front, path);
    std::erase(state.back, path);
    if (at == At::front) state.front.insert(state.front.begin(), path);
    else state.back.push_back(path);
}

void clearSearchPaths() {
    state.front.clear();
    state.back.clear();
    purgeCache();
}

const std::string& packagePath() {
    if (state.package.empty()) state.package = withSlash(findPackage());
    return state.package;
}

const std::string& userPath() {
    if (state.user.empty()) setUserPath(sdlPath(SDL_GetPrefPath("", "game-client")));
    return state.user;
}

void setUserPath(std::string_view folder) {
    purgeCache();
    state.user.clear();
    if (folder.empty()) return;
    std::error_code error;
    // Full and without ".." or ".", so a later change of the working folder does not matter and
    // placeInside() can compare beginnings.
    fs::path path = fs::absolute(std::string(folder), error);
    state.user = withSlash(path.lexically_normal().generic_string());
    state.writable = state.user + "files/";
}

const std::string& writablePath() {
    // Called for its effect: it sets the writable path along with the user path.
    userPath();
    return state.writable;
}

bool write(std::string_view path, std::string_view bytes) {
    std::string place = placeInside(path);
    if (place.empty() || place.back() == '/') return false;
    // Has to come before replaceFile(), which creates missing folders itself and would leave the
    // new one without its mark.
    makeWritableFolder();
    purgeCache();
    return replaceFile(place, bytes);
}

bool removeFolder(std::string_view path) {
    std::string place = placeInside(path);
    if (place.empty()) return false;
    // What is not there counts as deleted.
    if (!isFolder(place)) return true;
    std::error_code error;
    fs::path root = fs::canonical(writablePath(), error);
    fs::path target = fs::canonical(place, error);
    // Links are resolved in both paths, then these are compared folder by folder: the target is
    // inside when the whole root is its beginning. A link that leads out of the writable folder is
    // refused this way.
    bool inside = !error && std::mismatch(root.begin(), root.end(), target.begin(), target.end()).first == root.end();
    if (!inside || !isFile(writablePath() + kMark)) {
        reportError("not deleted, since this client did not make it: " + place);
        return false;
    }
    purgeCache();
    fs::remove_all(target, error);
    if (error) reportError("cannot delete " + place + ": " + error.message());
    return !error;
}

bool Lock::take(const std::string& fullPath) {
    makeWritableFolder();
    // The lock belongs to the open file, so it ends when the destructor closes it. O_CLOEXEC keeps
    // programs started from here from holding it on. The ".lock" file itself stays on the disk.
    if (file_ < 0) file_ = open((fullPath + ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    return flock(file_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;       // a folder that knows no locks keeps nobody waiting
}

Lock::~Lock() {
    if (file_ >= 0) close(file_);
}

bool safeRelative(std::string_view path) {
    if (path.empty() || path.front() == '/') return false;
    for (unsigned char c : path)
        if (c < 0x20 || c == 0x7f || c == '\\' || c == ':') return false;
    // Looks at one part between slashes at a time: "a/../b" is refused, while "a..b" is an
    // ordinary name.
    while (true) {
        size_t end = std::min(path.find('/'), path.size());
        if (path.substr(0, end) == "..") return false;
        if (end == path.size()) return true;
        path.remove_prefix(end + 1);
    }
}

bool replaceFile(const std::string& fullPath, std::string_view bytes) {
    std::error_code error;
    fs::create_directories(fs::path(fullPath).parent_path(), error);
    // It lies in the same folder as its target, so the rename stays on one file system and
    // replaces the old file in one step.
    std::string temporary = fullPath + "." + std::to_string(getpid()) + ".new";   // another client may write the same file
    FILE* file = std::fopen(temporary.c_str(), "wb");
    bool written = file && std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size() && std::fflush(file) == 0;
    // Closing can still report a failed write, so its result counts; it comes first in the
    // condition because the file must be closed in any case.
    if (file) written = std::fclose(file) == 0 && written;
    if (written) fs::rename(temporary, fullPath, error);
    if (!written || error) {
        reportError("cannot write " + fullPath);
        fs::remove(temporary, error);
        return false;
    }
    return true;
}

}  // namespace Files
