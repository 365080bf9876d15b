/*
 * Follows each requested path until its file arrives. requestAddWithCallBack notes the path and
 * its callback, fetch starts the download once there is an address, and arrived records the
 * outcome and calls those who wait. Requests made without an address stay waiting until setAddress
 * starts them.
 */
#include "native/downloads.h"

#include <map>
#include <utility>
#include <vector>

#include "core/report.h"
#include "engine/codes.h"
#include "engine/files.h"
#include "engine/http.h"
#include "engine/scheduler.h"

namespace {

using Done = std::function<void(const std::string&)>;

struct Wanted {
    int state = CCDownManager::kWaiting;
    std::vector<Done> done;
};

struct State {
    std::string address;
    std::map<std::string, Wanted, std::less<>> wanted;
};
State state;

void arrived(const std::string& path, bool ok) {
    Wanted& wanted = state.wanted[path];
    wanted.state = ok ? CCDownManager::kComplete : CCDownManager::kFailed;
    // The callbacks are taken out before they run, so one of them may ask for the same path again.
    // After a failure they are dropped uncalled.
    for (const Done& done : std::exchange(wanted.done, {}))
        if (ok) guarded("downloaded " + path, [&] { done(path); });
}

void fetch(const std::string& path, Wanted& wanted) {
    bool idle = wanted.state == CCDownManager::kWaiting || wanted.state == CCDownManager::kFailed;
    if (!idle || state.address.empty()) return;
    // Set before the download begins, so further requests meanwhile only add their callbacks to
    // this one.
    wanted.state = CCDownManager::kLoading;
    Http::download(state.address + percentEncode(path, "/"), "DownLoad/" + path, "", [path](bool ok) { arrived(path, ok); });
}

}  // namespace

namespace CCDownManager {

void setAddress(std::string_view baseUrl) {
    state.address = baseUrl;
    if (!state.address.empty() && state.address.back() != '/') state.address += '/';
    // Failed paths are not tried again here; that takes a new request.
    for (auto& [path, wanted] : state.wanted)
        if (wanted.state == kWaiting) fetch(path, wanted);
}

bool canFetch() { return !state.address.empty(); }

void reset() { state = {}; }

int getDownLoadState(std::string_view path) {
    if (Files::exists(path)) return kComplete;
    auto wanted = state.wanted.find(path);
    // A path marked complete whose file is not there counts as unknown.
    return wanted == state.wanted.end() || wanted->second.state == kComplete ? kUnknown : wanted->second.state;
}

void requestAddWithCallBack(std::string_view path, bool, Done done) {
    if (!Files::safeRelative(path)) return reportError("not a path to download: " + std::string(path));
    std::string name(path);
    if (Files::exists(name))
        return Scheduler::post([name, done = std::move(done)] {
            if (done) done(name);
        });
    Wanted& wanted = state.wanted[name];
    if (wanted.state == kComplete) wanted.state = kWaiting;   // deleted since
    if (done) wanted.done.push_back(std::move(done));
    fetch(name, wanted);
}

void requestAdd(std::string_view path) { requestAddWithCallBack(path, false, nullptr); }

}  // namespace CCDownManager
