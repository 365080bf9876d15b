// The ways out of the game world. The server's choice and what the device stores stay.
#include "app/exits.h"
#include "app/MyApp.h"
#include "app/control/main_role/MainRole.h"
#include "app/editions.h"
#include "app/manager/ReloginManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/requireAll.h"
#include "app/session.h"
#include "engine/files.h"
#include "engine/scheduler.h"
#include "engine/textures.h"
#include "native/art/sheets.h"

namespace game {

namespace {

void startAnew() {
    cleanGame();
    initVar();
    requireAll();
}

bool isDebugOrPc() { return isWindow() || IS_DEBUG_PLATFORM > 0; }

}  // namespace

// Timers go first, so that no ping or time-out runs on what is torn down after them.
void cleanGame() {
    Scheduler::clearAll();
    endManagers();
    net().disconnect();
    net().initFields();
    MainRole::initVar();
    CCAnimManager::remAllAnimate();
    Files::purgeCache();
    Textures::purgeUnused();
}

void ExitToRelogin() {
    startAnew();
    GAMEAPP::enterLogin();
}

void ExitToReSelect() {
    startAnew();
    GAMEAPP::enterScene("SceneSelectServer").setAutoEnter(true);
}

void ExitToAutoSelectRole() {
    std::string role = selectedId;
    startAnew();
    GAMEAPP::enterScene("SceneSelectServer").setAutoEnter(true, role);
}

void ExitToLogout(bool bySdk) {
    startAnew();
    const bool hasSdk = !isDebugOrPc();
    if (hasSdk && !bySdk) PlatformManager::doSdkLogout();
    GAMEAPP::enterScene(hasSdk ? "SceneWaiting" : "SceneUpdate");
}

void ExitToUpdate() { ExitToLogout(); }

void dircetRelogin(double secondsAway) { ReloginManager::doConnected(secondsAway); }

}  // namespace game
