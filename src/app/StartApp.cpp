/*
 * Brings the client up in a fixed order that ends in game::initVar() and GAMEAPP::run().
 * WINDOWS_APP is set early because both the design size and the handler for going away depend on
 * it. From then on the registered frame handlers drive connections, HTTP, timers and NetCC.
 */
#include "app/StartApp.h"

#include "app/MyApp.h"
#include "app/config.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/manager/LayoutManager.h"
#include "app/net/NetClient.h"
#include "app/session.h"
#include "core/clock.h"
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
    // Put in front after "/", so this folder is searched before it.
    Files::addSearchPath(Files::writablePath() + "update", Files::At::front);
}

static void readScreen() { Const::init(View::origin(), View::visible()); }

static void windowResized() {
    // The Const metrics are renewed first, so layouts and listeners that read them see the new
    // window.
    readScreen();
    LayoutManager::setLayoutParam();
    net().dispatchEvent(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE);
}

static void listenToScreen() {
    // Without this, a second run() would register the four frame handlers twice.
    View::clearFrameHandlers();
    View::onFrame(pollConnections);
    View::onFrame(Http::poll);
    View::onFrame(Scheduler::update);
    View::onFrame(NetCC::update);
    View::onResize(windowResized);
    View::onAway([](bool away) {
        if (WINDOWS_APP) return;                   // a minimised PC client plays on
        if (away) applicationDidEnterBackground();
        else applicationWillEnterForeground();
    });
}

void StartApp::run() {
    Clock::setZoneOffset(kZone);
    WINDOWS_APP = Device::platform() == "windows1";
    if (WINDOWS_APP) View::setDesign(kPcClient);
    View::setFrameRate(FRAME_RATE);
    readScreen();
    addSearchPaths();
    listenToScreen();
    game::initVar();
    GAMEAPP::run();
}
