// Everything that a new player meets first, once.
#include <algorithm>
#include <stdexcept>

#include "app/MyApp.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/TipsManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/commands.h"
#include "app/net/NetClient.h"
#include "app/session.h"
#include "engine/input.h"
#include "native/world/ghosts.h"
#include "practice/player.h"
#include "practice/server.h"
#include "practice/ways.h"

namespace Player {

namespace {

// Any request in the server's list counts, however early it came, so this shows that something was
// asked, not that it was asked just now.
bool asked(const PracticeServer& server, int id) {
    return std::ranges::any_of(server.requests, [id](const auto& request) { return request.id == id; });
}

// Compares the position in the role's net attributes, in tiles, not the place where he is drawn.
bool standsAt(Tile at) { return Tile{MainRole::getAttr(Const::net_x).i(), MainRole::getAttr(Const::net_y).i()} == at; }

// A tile becomes pixels of the map and then a point of the world, which follows the view; so the
// point is worked out anew for each tap.
void tapTile(Tile at) { Input::tap(NetCC::view().toWorld(NetCC::getMap()->logicPosToPixesPos(at))); }

void lookAround(const PracticeServer& server) {
    tapTile({41, 49});
    until("the tile that was tapped", [] { return standsAt({41, 49}); });
    if (LayerManager::isPanelOpened("Panel_new_item")) LayerManager::close("Panel_new_item");       // it covers him
    tapSomeone("r2");
    until("another player selected", [] { return MainRole::_aimGhostID == "r2"; });
    // Counted before the tap, since the bag may hold some already: with 2 held the wait ends at 3,
    // not at once.
    int held = net().getItemCountById({}, "I2100001");
    tapSomeone("drop-1");
    until("the drop in the bag", [held] { return net().getItemCountById({}, "I2100001") > held; });
    tapTile({41, 45});
    until("the way back", [] { return standsAt({41, 45}); });
    tapSomeone("N1010101");
    until("the talk", [&] { return asked(server, C_22_IdMsg); });
}

// Tips of items, and what the links in the chat lead to.
void lookAtItems() {
    LayerManager::open("Panel_bag");
    tap("list_item", 10);
    // Position 2 asks for a second node called tips, so the tips of the tapped item alone do not
    // end the wait.
    until("the armour beside the worn one", [] { return bool(find("tips", 2)); });
    TipsManager::close();
    LayerManager::close("Panel_bag");

    LayerManager::open("Panel_chat");
    tap("综合");
    // Chat links are found by their words, as buttons are by their titles. The tile in this one is
    // what the next wait compares.
    tap("中州城(38,51)");
    until("the place in the chat", [] { return standsAt({38, 51}); });
    tap("[永恒戒指]");
    until("another player's item", [] { return bool(find("tips")); });
    TipsManager::close();
    net().sendGMessage("gmtv;3");
    until("a broadcast", [] { return bool(find("立即前往")); });
    tap("立即前往");
    // It is enough that he leaves the tile to which the chat link brought him; where the broadcast
    // leads is not checked.
    until("the way to which the broadcast leads", [] { return !standsAt({38, 51}); });
    pass(1);
    LayerManager::close("Panel_chat");
}

// Uses the client's own task action, which has to find the way to another map and begin the fight
// there. Both waits get 120 seconds instead of the usual 20.
void travelAndFight() {
    constexpr double kWolfLife = 400;
    constexpr double kLongWalk = 120;              // seconds
    MyUtil::clickTaskAction(List{"monster", "Mo3020301"});
    auto hasArrived = [] { return net().mCurMapId == "m30203"; };
    // A wolf counts as struck below 400: at 400 the wait goes on, at 399 it ends. The aimed id is
    // asked for as well, so that a low reading without a target does not pass for a wound.
    auto hasStruck = [] { return CCNetGhost(MainRole::getAimGhost()).NetAttr(Const::net_hp).num() < kWolfLife && MainRole::_aimGhostID; };
    until("the next map", hasArrived, kLongWalk);
    until("a wolf struck", hasStruck, kLongWalk);
}

// By command, since only bosses kill in the practice game.
void dieAndRevive() {
    net().sendGMessage("gmdie");
    until("the ways back to life", [] { return bool(find("btn_yuandi")); });
    // The wait above ends as soon as the button can be found; these seconds go by before he
    // chooses.
    pass(3.5);
    tap("txt_autobuy");
    tap("btn_yuandi");
    // Both must hold: he lives, and the window with the choice is gone, so that it can't cover
    // what the next steps tap.
    until("life", [] { return !MainRole::isDead() && !find("btn_yuandi"); });
}

void flyHome() {
    MyUtil::clickTaskAction(List{"tipflynpc", "N1010101"});
    pass(kBetweenTaps);                            // the question comes where he has just tapped
    tap("btn_ok");
    until("the town", [] { return net().mCurMapId == "m10101"; });
}

// Loses the connection twice: once in the background, where the client has to come back without
// being asked, and once in the foreground, where the player has to agree. Afterwards he must be in
// the game with the same character.
void loseConnection(PracticeServer& server) {
    // Kept before the first loss, because selectedId is what the new login sets and what is
    // compared at the end.
    std::string role = game::selectedId;
    applicationDidEnterBackground();
    // Dropped between going to the background and coming back, so the client finds the loss only
    // on its return.
    server.dropPlayers();
    pass(60);
    applicationWillEnterForeground();
    until("the connection after a while in the background", [&] { return asked(server, C_47_LoginCheckReq) && net().isConnect(); });
    pass(1);
    if (find("btn_ok")) tap("btn_ok");             // a development build tells of it

    server.dropPlayers();
    until("the question whether to connect again", [] { return bool(find("btn_ok")); });
    tap("btn_ok");
    // He must first be seen to leave the main scene: the game that he is still in could otherwise
    // satisfy the next wait at once.
    until("the way back into the game", [] { return GAMEAPP::runningScene() != "MainScene"; });
    until("the game with the same character", [] { return MAIN_IS_IN_GAME; });
    if (game::selectedId != role) throw std::runtime_error("another character entered: " + game::selectedId);
    pass(1);
}

void logOut() {
    if (!find("btn_set")) tap("btn_zidong");       // on a phone the settings are those of the automatic fight
    tap("btn_set");
    tap("btn_baocun");
    tap("btn_ok");
    // Either button will do, since the login may begin with the account or with the choice of a
    // server; enterGame copes with both.
    until("the login after logging out", [] { return find("btn_enter") || find("btn_login"); });
}

}  // namespace

// The order matters, for each part starts where the one before it ended: the fight leads out of
// the town, the death follows there, and flyHome waits for the town's map again. The welcome is
// skipped a second time because loseConnection enters the game anew. The last enterGame shows that
// one can still get in after logging out. The first part that fails throws and ends the walk.
void playMainRoad(PracticeServer& server) {
    enterGame();
    skipWelcome();
    lookAround(server);
    lookAtItems();
    travelAndFight();
    dieAndRevive();
    flyHome();
    loseConnection(server);
    skipWelcome();
    logOut();
    enterGame();
}

}  // namespace Player
