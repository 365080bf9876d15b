// Plays the whole client in a test: without a window, on a clock that the test moves, with an empty folder for the
// player's files.
//
//     TEST_F(ClientTest, BuyingBagSlotsAsksThePriceOfEachSlot) {
//         enterGame();
//         open("Panel_bag");
//         tap("list_item", 103);
//         EXPECT_EQ(promptText(), "是否花费<font color='#FF0000'>2400钻石</font>将背包扩展到103格");
//         confirm();
//         EXPECT_SENT(C_309_ItemExpand, {{"intValue", 0}, {"intValue2", 102}, {"intValue3", 3}});
//         reply(0);
//         EXPECT_EQ(net().mBagExpand, 3);
//     }
//
// Sending, replies and messages from the server are those of net/net_test.h: EXPECT_SENT, EXPECT_NOT_SENT, reply(result,
// body) and push(message, body). Every error reported meanwhile fails the test, unless expectError() was told of it.
#pragma once
#include "app/manager/layers/LayerManager.h"
#include "engine/rich_text.h"
#include "engine/scroll.h"
#include "net/net_test.h"
#include "practice/player.h"
#include "practice/server.h"

class ClientTest : public NetTest {
protected:
    ClientTest();
    ~ClientTest() override;

    // To the first scene. enterGame() does it where the test did not. "windows1" is PC client mode, "android" and "ios" are phones.
    void startClient(std::string_view platform = "windows");
    // Into the game with a fresh character, whose login record has these fields in place of the practice game's. From then
    // on the practice server is silent: the test answers. It owns nothing, unless "rich" gives it what res/practice has.
    void enterGame(const Value& character = {});
    bool rich = false;
    // Into the game as the practice game's veteran, with the server answering. The bag holds the materials of the system
    // in whose folder the test stands. server.veteran() may be changed before.
    void enterAsVeteran(const Value& character = {});

    Panel& open(const std::string& panel, const Value& args = {});   // whatever the rules of system opening say
    // By name, or a button by its title; windows on top first. A position counts the items of a list, or several nodes of the
    // same name.
    static void tap(std::string_view node, int position = 0) { Player::tap(node, position); }
    static void type(std::string_view editBox, std::string_view text) { Player::type(editBox, text); }
    static void drag(Node from, Node to, double hold = 0) { Player::drag(from, to, hold); }
    static Node shown(std::string_view node, int position = 0) { return Player::find(node, position); }
    static std::string textOf(std::string_view node, int position = 0) { return Player::textOf(node, position); }

    std::string promptText();                      // of the question on top, with its markup; "" without one
    void confirm() { answerPrompt("btn_ok"); }
    void cancel() { answerPrompt("btn_cancel"); }

    static void step(double seconds = 0.1) { Player::pass(seconds); }      // the clock, in frames
    void picture(const std::string& path);         // what the player sees now, as PNG
    void expectError(std::string_view part);       // one that was reported, or will be before the test ends

    // The practice game goes on answering, for tests that play rather than look at single messages.
    void serve(bool on = true);
    PracticeServer server;

private:
    void answerPrompt(std::string_view button);
    Node prompt();
    void logIn();
    void enterWith(const Value& state, const Value& character);
    void deliver();

    bool started_ = false, serving_ = false;
    std::deque<ByteArray> arriving_;
    std::vector<std::string> expected_;
};
