// One player, two characters: what the veteran did leaves no trace in the beginner's game.
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "client_test.h"
#include "dots_on_screen.h"
#include "engine/inspect.h"
#include "practice/showcase.h"

namespace {

class SecondCharacter : public ClientTest {
protected:
    // What the beginner meets: the HUD's words without their running numbers, its dots, and what lives behind them.
    static std::set<std::string> enterAndLook() {
        Player::enterGame();
        Player::skipWelcome();
        step(15);
        std::set<std::string> seen;
        for (Inspect::Writing& writing : Inspect::writings(scene::root().child("UI_LAYER"))) {
            std::erase_if(writing.words, [](char letter) { return letter >= '0' && letter <= '9'; });
            if (!writing.moving) seen.insert(writing.node.name() + ": " + writing.words);
        }
        seen.merge(dotsOnScreen());
        seen.insert("listeners: " + std::to_string(net().listenerCount()));
        seen.insert("timers: " + std::to_string(Scheduler::count()));
        return seen;
    }

    static void logOut() {
        game::ExitToRelogin();
        step(1);
    }
};

TEST_F(SecondCharacter, WhoPlayedLastIsChosenNextTime) {
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    takeRequests = false;
    startClient();
    Player::enterGame();
    logOut();
    Player::until("btn_enter", [] { return bool(shown("btn_enter")); });
    tap("btn_enter");
    Player::until("btn_role2", [] { return bool(shown("btn_role2")); });
    EXPECT_TRUE(shown("btn_role2").get("img_chosen").visible()) << "the veteran stands before the one who played";
}

TEST_F(SecondCharacter, NothingOfTheVeteranIsLeft) {
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    takeRequests = false;
    startClient();
    enterAndLook();                                // it is created, and gets its first things
    logOut();
    const std::set<std::string> before = enterAndLook();
    logOut();

    Player::enterAsVeteran();
    Showcase showcase;
    for (const Sight& sight : showcase.survey()) {
        showcase.clear();
        showcase.show(sight);
    }
    logOut();                                      // with the last window open

    const std::set<std::string> after = enterAndLook();
    for (const std::string& thing : after) EXPECT_TRUE(before.contains(thing)) << "new: " << thing;
    for (const std::string& thing : before) EXPECT_TRUE(after.contains(thing)) << "gone: " << thing;
    EXPECT_GT(before.size(), 20u);
}

}  // namespace
