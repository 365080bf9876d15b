// The base of the windows' fixtures: what the player does and waits for, short looks at the screen, and the test in the server's place.
#pragma once
#include <optional>
#include <utility>

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"
#include "practice/ways.h"
#include "told.h"

class WindowTest : public ClientTest {
protected:
    static constexpr double kSettles = 0.6;        // seconds in which a window has opened or closed, and a button takes a tap again

    // ---- What the player does

    void show(const std::string& panel, const Value& args = {}) {
        open(panel, args);
        step(kSettles);
    }
    static void shut(const std::string& panel) {
        LayerManager::close(panel);
        step(kSettles);
    }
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

    // ---- What the player sees

    static bool isOpen(const std::string& panel) { return LayerManager::isPanelOpened(panel); }
    static std::string pageIn(const std::string& host) { return LayerManager::getPanelByName(host)->shownPage()->name; }
    static Node in(std::string_view parent, const char* child) { return shown(parent).get(child); }
    static Node in(std::string_view list, int position, const char* child) { return shown(list, position).get(child); }
    static Com_listView listOf(std::string_view list) { return Com_listView(shown(list).id()); }
    static std::string textIn(Node cell, const char* name) { return cell.get<Text>(name).text(); }
    static std::string wordsOf(std::string_view text, int position = 0) { return plainText(textOf(text, position)); }
    static std::string wordsOn(std::string_view art) { return textIn(shown(art), "txt_words"); }
    static std::string markupOf(std::string_view text, int position = 0) { return shown(text, position).as<RichText>().markup(); }
    static std::string markupOf(Node parent, const char* name) { return parent.get<RichText>(name).markup(); }
    static bool says(std::string_view text, std::string_view part) { return textOf(text).find(part) != std::string::npos; }
    static bool ticked(std::string_view box) { return shown(box).as<CheckBox>().selected(); }
    static bool hasDot(Node node) { return RedNodeManager::checkIsShowRed(node); }
    static bool hasDot(std::string_view node, int position = 0) { return hasDot(shown(node, position)); }

    void hearFloatingTexts() { told_.emplace(); }
    std::string told() const { return told_ ? told_->last() : ""; }    // the last one since then, which is forgotten

    // ---- What the player has

    static int held(const Value& item) { return net().getItemCountById({}, item); }
    static std::string wornAt(int container, int slot) { return net().getItemInfo(container, slot)["id"].str(); }
    static bool isPrizeHeld() { return !net().choujiang_msg.empty(); }     // a draw's prize, while its animation runs

    // ---- The server

    // Steps of the practice game.
    void arrange(const std::string& steps) {
        server.run(steps);
        step(kSettles);
    }
    // From here on the test answers.
    void takeOver() {
        serve(false);
        sent.clear();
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

private:
    std::optional<Told> told_;
};
