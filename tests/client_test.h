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
#include <memory>
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/widgets/Com_listView.h"
#include "engine/rich_text.h"
#include "engine/scroll.h"
#include "net/net_test.h"
#include "practice/server.h"
#include "practice/ways.h"

class ClientTest : public NetTest {
protected:
    ClientTest();
    ~ClientTest() override;

    // To the first scene. enterGame() does it where the test did not. "windows1" is PC client mode, "android" and "ios" are phones.
    void startClient(std::string_view platform = "windows");
    // Into the game with a fresh character, whose login record has these fields in place of the practice game's. From then
    // on the practice server is silent: the test answers. It owns nothing and has no activities, unless "rich" gives it what
    // res/practice has.
    void enterGame(const Value& character = {});
    bool rich = false;
    // Into the game as the practice game's veteran, with the server answering. The bag holds the materials of the system
    // in whose folder the test stands. server.veteran() may be changed before.
    void enterAsVeteran(const Value& character = {});

    // ---- What the player does. Nodes are found by name, buttons also by their title, windows on top first. A position counts the
    // items of a list, or several nodes of the same name.

    static constexpr double kSettles = 0.6;        // seconds in which a window has opened or closed, and a button takes a tap again

    static void step(double seconds = 0.1) { Player::pass(seconds); }      // the clock, in frames
    static void tap(std::string_view node, int position = 0) { Player::tap(node, position); }
    // A tap, and the frame that brings the practice game's answer.
    static void play(std::string_view button, int position = 0) {
        tap(button, position);
        step();
    }
    // A tap, and the time for a window that it opens.
    static void press(std::string_view button, int position = 0) {
        tap(button, position);
        step(kSettles);
    }
    static void press(Node button) {
        button.click();
        step(kSettles);
    }
    static void type(std::string_view editBox, std::string_view text) { Player::type(editBox, text); }
    static void drag(Node from, Node to, double hold = 0) { Player::drag(from, to, hold); }

    Panel& open(const std::string& panel, const Value& args = {});         // whatever the rules of system opening say
    void show(const std::string& panel, const Value& args = {}) {
        open(panel, args);
        step(kSettles);
    }
    static void shut(const std::string& panel) {
        LayerManager::close(panel);
        step(kSettles);
    }
    void confirm() { answerPrompt("btn_ok"); }
    void cancel() { answerPrompt("btn_cancel"); }

    // ---- What the player sees

    static Node shown(std::string_view node, int position = 0) { return Player::find(node, position); }
    static Node in(std::string_view parent, const char* child) { return shown(parent).get(child); }
    static Node in(std::string_view list, int position, const char* child) { return shown(list, position).get(child); }
    static Com_listView listOf(std::string_view list) { return Com_listView(shown(list).id()); }

    static std::string textOf(std::string_view node, int position = 0) { return Player::textOf(node, position); }
    static std::string textIn(Node cell, const char* name) { return cell.get<Text>(name).text(); }
    static std::string wordsOf(std::string_view text, int position = 0) { return plainText(textOf(text, position)); }
    static std::string wordsOn(std::string_view art) { return textIn(shown(art), "txt_words"); }
    static std::string markupOf(std::string_view text, int position = 0) { return shown(text, position).as<RichText>().markup(); }
    static std::string markupOf(Node parent, const char* name) { return parent.get<RichText>(name).markup(); }
    static bool says(std::string_view text, std::string_view part) { return textOf(text).find(part) != std::string::npos; }

    static bool isOpen(const std::string& panel) { return LayerManager::isPanelOpened(panel); }
    static std::string pageIn(const std::string& host) { return LayerManager::getPanelByName(host)->shownPage()->name; }
    static bool ticked(std::string_view box) { return shown(box).as<CheckBox>().selected(); }
    static bool hasDot(Node node) { return RedNodeManager::checkIsShowRed(node); }
    static bool hasDot(std::string_view node, int position = 0) { return hasDot(shown(node, position)); }

    std::string promptText();                      // of the question on top, with its markup; "" without one
    void hearFloatingTexts() {
        told_->clear();
        net().addEventListener(EVENT_TEXT_TIPS, [text = told_](const Value& event) { *text = event["params"]["text"].str(); });
    }
    std::string told() const { return std::exchange(*told_, {}); }         // the last one since then, which is forgotten
    void picture(const std::string& path);         // what the player sees now, as PNG

    // ---- What the player has

    static int held(const Value& item) { return net().getItemCountById({}, item); }
    static std::string wornAt(int container, int slot) { return net().getItemInfo(container, slot)["id"].str(); }
    static bool isPrizeHeld() { return !net().choujiang_msg.empty(); }     // a draw's prize, while its animation runs

    // ---- The server: the practice game, as long as it serves, and then the test

    PracticeServer server;
    void serve(bool on = true);
    void takeOver() {                              // from here on the test answers
        serve(false);
        sent.clear();
    }
    // Steps of the practice game, with values for their "%s". A day that ["gm", "gmday;12"] sets begins with the next login.
    void arrange(std::string_view steps, std::initializer_list<Value> values = {}) {
        server.run(steps, values);
        step(kSettles);
    }
    // The oldest such request that still waits.
    void answer(int request, const Value& body = {}, int result = 0) {
        ASSERT_TRUE(takeSent(request)) << request;
        reply(result, body);
        step();
    }
    // Changes of the player's values, as the server tells them.
    void setValues(std::initializer_list<std::pair<int, Value>> values) {
        Value list = Value::list();
        for (const auto& [key, value] : values) list.push({{"intValue", key}, {"strValue", value.str()}});
        push(S_353_updatePlayerAttr, {{"id", ""}, {"list", list}});
        step();
    }

    void expectError(std::string_view part);       // one that was reported, or will be before the test ends

private:
    void answerPrompt(std::string_view button);
    Node prompt();
    void logIn();
    void enterWith(const Value& state, const Value& character);
    void deliver();

    bool started_ = false, serving_ = false;
    std::deque<ByteArray> arriving_;
    std::vector<std::string> expected_;
    std::shared_ptr<std::string> told_ = std::make_shared<std::string>();
};
