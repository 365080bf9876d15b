/*
 * Switches scenes and reacts to what the host reports. enterScene() makes a scene and posts
 * showNextScene(), which later puts it on a new root and starts it; the two steps share the state
 * record. run() resets that record, then enters the first scene or, on phones, leaves this to the
 * SDK callbacks. The background pair measures the time away for the scheduler.
 */
#include "app/MyApp.h"

#include <algorithm>
#include <map>

#include "app/MyLog.h"
#include "app/config.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/editions.h"
#include "app/exits.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/session.h"
#include "app/ui/widgets/Com_prompt.h"
#include "core/clock.h"
#include "core/report.h"
#include "engine/files.h"
#include "engine/input.h"
#include "engine/scheduler.h"
#include "engine/store.h"
#include "engine/view.h"
#include "native/crash_reporter.h"
#include "native/device.h"
#include "native/frames.h"

namespace {

struct State {
    std::shared_ptr<Scene> next;
    std::string nextName, running;
    std::string account;                           // of the last login through the SDK
    bool ended = false;
};
State& state = *new State;                        // never deleted: a scene that waits may need what ended before

bool isDevelopmentPc() { return Device::platform() == "windows"; }

// Scenes --------------------------------------------------------------------------------------------------------

struct Nowhere : Scene { void init(Node) override {} };

void onKey(int key, bool down);

// Two scenes entered before this runs post it twice: the first run shows the later scene, the
// second finds nothing. The name and MAIN_IS_IN_GAME are set before init(), so the scene's own
// code sees them.
void showNextScene() {
    auto scene = std::exchange(state.next, nullptr);
    if (!scene) return;                            // another one took its place
    state.running = state.nextName;
    Node root = scene::replaceRoot(state.running);
    MAIN_IS_IN_GAME = state.running == "MainScene";
    Input::onKey(root, onKey);
    root.attach<std::shared_ptr<Scene>>(scene);
    guarded(state.running, [&] { scene->init(root); });
}

// Keys ----------------------------------------------------------------------------------------------------------

void askToQuit() {
    if (!PlatformManager::getShowQuitUI()) return PlatformManager::doSdkExit();   // the SDK asks
    auto quit = [] {
        if (game::isWindow()) GAMEAPP::endProcess();
        else PlatformManager::doSdkExit();
    };
    Com_prompt::alert(scene::root(), "确定需要退出游戏吗？", quit);
}

void onKeyPressed(int key) {
    if (!Device::isPhone()) net().dispatchEvent(EVENT_KEYBOARD_DOWN, {{"key", key}});
}

// Escape is not passed on as a key-up event; it leads to askToQuit(), or to nothing where
// WINDOWS_APP is set.
void onKeyReleased(int key) {
    if (key != Input::kEscape) return net().dispatchEvent(EVENT_KEYBOARD_UP, {{"key", key}});
    if (!WINDOWS_APP) askToQuit();
}

void onKey(int key, bool down) {
    if (down) onKeyPressed(key);
    else onKeyReleased(key);
}

// Phones --------------------------------------------------------------------------------------------------------

// Files that were fetched for an older package may not fit this one.
void startNewVersion() {
    // The flag bears the version's name, so the clearing happens once for each version. It is set
    // last, so a start that breaks off earlier clears again.
    const std::string& version = PlatformManager::getVersion();
    if (version.empty() || Store::flag(version)) return;
    Files::removeFolder("");
    Store::setText("usrconf", "");
    Store::setFlag(version, true);
    Store::flush();
}

void waitForPlayer() { GAMEAPP::enterScene("SceneWaiting").setAutoLogin(false); }

// The callbacks are registered before init(), so none is missed if the SDK answers at once.
void startOnPhone() {
    PlatformManager::setApkNeedUpdate([](const std::string& value) {
        if (value == "1") waitForPlayer();
    });
    PlatformManager::setSDKEnterWaitingScene([] {});
    PlatformManager::setSDKLoginCallBack([] {
        if (!net().playerDataPre.empty()) game::ExitToLogout(true);    // another account, without a logout before it
        // exchange() stores the new account and gives back the last one: "a" after "a" keeps the
        // chosen server, "b" after "a" resets the index to 0.
        if (std::exchange(state.account, PlatformManager::getAccount()) != PlatformManager::getAccount())
            game::mServerIndex = 0;                // the login service names this account's own server
        GAMEAPP::enterScene("SceneUpdate");
    });
    PlatformManager::setSDKLoginOutCallBack([] {
        game::ExitToLogout(true);
        waitForPlayer();
    });
    PlatformManager::setSDKInitCallBack([] {
        startNewVersion();
        game::submitPoint(Const::SUBMIT_ACTIVE);
        GAMEAPP::enterScene(IS_DEBUG_PLATFORM > 0 ? "SceneUpdate" : "SceneWaiting");
    });
    PlatformManager::init();
}

}  // namespace

// A local static is built at the first call, so entries made during static initialisation in other
// files can register in whatever order they come.
static std::map<std::string, Scenes::Maker, std::less<>>& makers() {
    static std::map<std::string, Scenes::Maker, std::less<>> table;
    return table;
}
Scenes::Entry::Entry(const char* name, Maker maker) { makers()[name] = maker; }
std::shared_ptr<Scene> Scenes::create(std::string_view name) {
    auto maker = makers().find(name);
    return maker == makers().end() ? nullptr : maker->second();
}

namespace GAMEAPP {

void run() {
    state = {};
    G_downLoadUrl.clear();
    G_downSaveUrl = Files::writablePath() + "DownLoad";
    // A development PC without WINDOWS_ALLOW_DOWN fetches nothing, so it gets "subres" as a
    // further search path instead.
    G_need_downLoad = !isDevelopmentPc() || WINDOWS_ALLOW_DOWN;
    if (!G_need_downLoad) Files::addSearchPath("subres", Files::At::back);
    if (Device::isPhone()) startOnPhone();
    else enterScene("SceneUpdate");
}

Scene& enterScene(std::string_view name) {
    state.next = Scenes::create(name);
    if (!state.next) {
        reportError("there is no scene " + std::string(name));
        // Gives callers a scene to refer to even now. The unknown name is still recorded, so
        // runningScene() will answer it.
        state.next = std::make_shared<Nowhere>();
    }
    state.nextName = name;
    Scheduler::post(showNextScene);
    endPoll();                                     // what the server tells next is for the new scene
    return *state.next;
}

Scene& enterLogin() {
    bool local = (game::isWindow() && !game::isKZGame()) || IS_DEBUG_PLATFORM > 0;
    return enterScene(local ? "SceneLogin" : "SceneSelectServer");
}

std::string nextScene() { return state.next ? state.nextName : ""; }
// The posted showNextScene() still runs but finds nothing, so the running scene stays.
void forgetNextScene() { state.next = nullptr; }
const std::string& runningScene() { return state.running; }
// Only sets a flag; whoever drives the process has to ask ended().
void endProcess() { state.ended = true; }
bool ended() { return state.ended; }

}  // namespace GAMEAPP

void applicationDidEnterBackground() {
    View::setRunning(false);
    game::isInGame = false;
    game::timer_enter_bg = static_cast<double>(Clock::wallSeconds());
}

void applicationWillEnterForeground() {
    constexpr double kLongestAway = 15 * 60;
    View::setRunning(true);
    // A second call without a background in between stops here, or the same absence would be
    // counted twice.
    if (game::isInGame) return;
    game::isInGame = true;
    game::timer_enter_fg = static_cast<double>(Clock::wallSeconds());
    game::time_run_bg = game::timer_enter_fg - game::timer_enter_bg;
    game::enter_fg_timestamp = game::getTime();
    // An hour away gives a time_run_bg of 3600, but the scheduler is told 900.
    Scheduler::scheduleCallAdds(std::min(game::time_run_bg, kLongestAway));
}

// The message comes back unchanged; currentTurns() goes to the crash reporter, on every platform,
// while banners and the on-screen text are for development PCs.
std::string G_TRACKBACK(const std::string& message) {
    const std::string rule(62, '=');
    auto banner = [](const char* word) {
        std::string line = word;
        for (int i = 1; i < 10; ++i) line += std::string("==") + word;
        MyLog::print(line);
    };
    MyLog::print(rule);
    if (isDevelopmentPc()) {
        banner("错误开始");
        net().showErrTxt("代码已报错，请截图错误日志！");
    }
    MyLog::print("[SCRIPT ERROR] " + message);
    if (isDevelopmentPc()) banner("错误结束");
    MyLog::print(rule);
    CrashReporter::report(message, currentTurns());
    return message;
}
