#include "game.h"

#include <ctime>
#include <stdexcept>
#include <utility>

#include "app/StartApp.h"
#include "app/const/GlobalDef.h"
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "app/net/NetClient.h"
#include "core/clock.h"
#include "engine/inspect.h"
#include "engine/view.h"
#include "graphics.h"
#include "native/device.h"
#include "practice/phone.h"
#include "practice/player.h"
#include "practice/rules/tables.h"

namespace {

Took first;

double processorMillis() { return static_cast<double>(std::clock()) * 1000 / CLOCKS_PER_SEC; }

PracticeServer& practiceServer() {
    static PracticeServer server;
    return server;
}

void drawWhenThere(std::string_view button) {
    Player::until(button, [&] { return bool(Player::find(button)); });
    View::frame();
}

// From the tap to the first frame in which the game stands and the server has told everything.
Took play() {
    drawWhenThere("btn_play");
    Player::tap("btn_role1");
    bool isAllTold = false;
    EventProxy events;
    events.addEventListener(EVENT_SERVER_INIT_OVER, [&](const Value&) { isAllTold = true; });
    const Stopwatch watch;
    Player::tap("btn_play");
    Player::until("the game", [&] { return isAllTold && MAIN_IS_IN_GAME; });
    const Took took = watch.stopAndDraw();
    events.removeAllEventListeners();
    Player::pass(1);
    return took;
}

// Every so-manieth of the table, so that all kinds and grades come.
std::string someEquipment(int pieces) {
    const Value& all = Practice::table("GameEquips");
    const size_t stride = all.size() / static_cast<size_t>(pieces);
    std::string goods;
    size_t place = 0;
    for (const auto& [id, row] : all.fields())
        if (place++ % stride == 0 && pieces-- > 0) goods += std::string(id.text()) + ",1;";
    return goods;
}

}  // namespace

Stopwatch::Stopwatch() : start_(processorMillis()) {}

Took Stopwatch::stopAndDraw() const {
    Inspect::buttons(scene::root());               // on its way it lays out all that is visible, as drawing would
    const double millis = processorMillis() - start_;
    View::frame();
    return {millis, processorMillis() - start_};
}

PracticeServer& playingGame() {
    PracticeServer& server = practiceServer();
    static bool isPlaying = false;
    if (std::exchange(isPlaying, true)) return server;
    recorder.silent = true;
    Clock::setManual(1000, Clock::wallSeconds());
    Device::setPlatform("windows");
    View::open({.window = false});
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    PracticePhone::plugIn();
    StartApp::run();
    drawWhenThere("btn_enter");
    Player::tap("btn_enter");
    first = play();
    Player::pass(10);                              // the pet gathers what lies around: else it would fill each slot that comes free
    fillBag();
    return server;
}

Took firstLogin() { return first; }

Took logInAgain() {
    game::ExitToReSelect();
    return play();
}

void fillBag() {
    if (net().getLeftBagNum() <= 0) return;
    practiceServer().run(R"([["give", "%s"]])", {someEquipment(net().getLeftBagNum())});
    Player::pass(0.1);
    if (net().getLeftBagNum() > 0) throw std::runtime_error("the bag does not fill");
}
