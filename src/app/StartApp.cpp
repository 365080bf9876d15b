#include "app/StartApp.h"

#include "app/MyApp.h"
#include "app/UserConfig.h"
#include "app/config.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/game.h"
#include "app/manager/LayoutManager.h"
#include "app/manager/services.h"
#include "app/net/NetClient.h"
#include "app/ui/Com_prompt.h"
#include "engine/files.h"
#include "engine/http.h"
#include "engine/scheduler.h"
#include "engine/view.h"
#include "native/device.h"
#include "native/frames.h"
#include "native/world/ghosts.h"

// Newer files come first, those fetched while playing last. Full paths are found as they stand.
static void addSearchPaths() {
    Files::addSearchPath("/", Files::At::front);
    Files::addSearchPath(Files::writablePath() + "DownLoad", Files::At::back);
    Files::addSearchPath(Files::writablePath() + "update", Files::At::front);
}

static void readScreen() { Const::init(View::origin(), View::visible()); }

static void windowResized() {
    readScreen();
    LayoutManager::setLayoutParam();
    net().dispatchEvent(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE);
}

// Modules that know nothing of each other, and what happens in every frame.
static void connectModules() {
    Services::connect = [](const std::string& host, const std::string& port) { net().connect(host, static_cast<int>(numberOf(port))); };
    Services::sendChat = [](const Value& line) { return net().sendChat(line); };
    Services::getPlayerValue = [](int attribute) { return net().getPlayerValue(attribute); };
    Services::getDiamond = [] { return net().getDiamond(); };
    Services::setLayoutParam = LayoutManager::setLayoutParam;
    Services::alertOk = [](const std::string& text, std::function<void()> confirmed) { Com_prompt::alertOk(scene::root(), text, std::move(confirmed)); };
    Services::endProcess = GAMEAPP::endProcess;
    Services::saveSettings = [](const Record& values) {
        for (const auto& [key, value] : values.fields()) UserConfig::setConf(key.text(), value);
        UserConfig::save();
    };

    View::clearFrameHandlers();
    View::onFrame(pollConnections);
    View::onFrame(Http::poll);
    View::onFrame(Scheduler::update);
    View::onFrame(NetCC::update);
    View::onResize(windowResized);
    View::onAway([](bool away) {
        if (WINDOWS_APP) return;                   // a minimised PC client plays on
        away ? applicationDidEnterBackground() : applicationWillEnterForeground();
    });
}

void StartApp::run() {
    WINDOWS_APP = Device::platform() == "windows1";
    if (WINDOWS_APP) View::setDesign({1700, 955});
    View::setFrameRate(FRAME_RATE);
    readScreen();
    addSearchPaths();
    connectModules();
    game::initVar();
    GAMEAPP::run();
}
