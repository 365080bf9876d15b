/*
 * Finds nodes by what the player would call them and turns his gestures into input. Time passes
 * only through pass(), which draws frames; until() calls it between two looks at its condition,
 * and taps and drags call it around their touches. Each gesture works on the nodes shown at that
 * moment, and what can't be done is thrown as a runtime_error.
 */
#include "practice/player.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "app/const/GlobalDef.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/ui/widgets/Com_listView.h"
#include "core/clock.h"
#include "engine/input.h"
#include "engine/rich_text.h"
#include "engine/scroll.h"
#include "engine/view.h"

namespace Player {

namespace {

bool hasName(const Node& node, std::string_view name) { return node.name() == name; }
bool hasTitle(const Node& node, std::string_view title) { return scene::isKind(node, "Button") && Button(node.id()).title() == title; }
bool isLink(const Node& node, std::string_view words) {
    if (!node.touchable() || !scene::isKind(node, "Text") || !scene::isKind(node.parent(), "RichText")) return false;
    std::string shown = node.as<Text>().text();
    // A link broken over two lines is two texts, and its first part is enough to find it: "[long"
    // for "[long name]". An empty text must be ruled out, since every string starts with it.
    return !shown.empty() && words.starts_with(shown);             // it may go on in the next line
}

// A hidden node hides all below it. Parents are found before their children, and children in their
// order, which is the order that positions count.
void collect(Node node, std::string_view name, bool (*is)(const Node&, std::string_view), std::vector<Node>& found) {
    if (!node.visible()) return;
    if (is(node, name)) found.push_back(node);
    for (Node child : node.children()) collect(child, name, is, found);
}

// What lies on the screen from top to bottom: questions, windows and HUD parts, the scene as a whole.
std::vector<Node> surfaces() {
    std::vector<Node> tops;
    auto add = [&](Node parent) {
        std::vector<Node> children = parent.children();
        tops.insert(tops.end(), children.rbegin(), children.rend());
    };
    add(scene::root());
    // Taken out here so that its content does not come ahead of the layers, which follow in an
    // order of their own.
    std::erase_if(tops, [](Node node) { return node.name() == "UI_LAYER"; });
    for (const char* layer : {"tips_layer", "top_layer", "center_layer", "board_layer", "bottom_layer"})
        add(LayerManager::getLayerByName(layer).layer);
    // The whole scene comes last and catches whatever the surfaces above it did not hold.
    tops.push_back(scene::root());
    return tops;
}

}  // namespace

Node find(std::string_view name, int position) {
    std::vector<Node> found;
    // Names are tried on all surfaces before titles, and titles before links. The first surface
    // with a match ends the search, so several nodes of one name are counted within that surface
    // only.
    for (auto is : {hasName, hasTitle, isLink})
        for (Node surface : surfaces())
            if (found.empty()) collect(surface, name, is, found);
    if (found.empty()) return {};
    if (position == 0) return found[0];
    if (Node cell = Com_listView(found[0].id()).getItemAtIndex(position)) return cell;         // also of a grid
    if (scene::isKind(found[0], "ListView")) return found[0].as<ListView>().item(position);
    if (scene::isKind(found[0], "TableView")) return found[0].as<TableView>().row(position);
    // No list, so the position counts the nodes found, from 1: of three, position 2 is found[1],
    // and position 4 gives an empty node.
    return position <= static_cast<int>(found.size()) ? found[static_cast<size_t>(position) - 1] : Node();
}

std::string textOf(std::string_view name, int position) {
    Node node = find(name, position);
    if (scene::isKind(node, "Text")) return node.as<Text>().text();
    if (scene::isKind(node, "RichText")) return node.as<RichText>().markup();
    if (scene::isKind(node, "Button")) return node.as<Button>().title();
    if (scene::isKind(node, "EditBox")) return node.as<EditBox>().text();
    return node ? "(a " + std::string(node.kind()) + ")" : "(nothing)";
}

Target readTarget(const std::string& word) {
    // The last colon parts name and position, so "a:b:2" is the second "a:b". Without a colon the
    // position stays 0.
    const size_t mark = word.rfind(':');
    if (mark == std::string::npos) return {word};
    return {word.substr(0, mark), static_cast<int>(numberOf(word.substr(mark + 1)))};
}

void scrollTo(const Node& node) {
    // Goes on to the outermost parent, because a list may itself stand in a list that has to be
    // scrolled.
    for (Node parent = node.parent(); parent; parent = parent.parent())
        if (scene::isKind(parent, "ScrollView")) parent.as<ScrollView>().jumpTo(node);
}

void tap(std::string_view name, int position) {
    // The pause comes before the search: its frames may replace nodes, and one found earlier could
    // be gone.
    pass(kBetweenTaps);
    Node node = find(name, position);
    if (!node) throw std::runtime_error("there is nothing to tap: " + std::string(name) + (position ? " " + std::to_string(position) : ""));
    scrollTo(node);
    Input::tap(node.worldBox().centre());
    // Draws one frame, in which the client can act on the tap.
    pass(0);
}

void type(std::string_view editBox, std::string_view text) {
    tap(editBox);
    if (!EditBox::focused()) throw std::runtime_error("there is nothing to type into: " + std::string(editBox));
    // The size counts bytes, so there are at least as many erasures as characters; a Chinese one
    // in UTF-8 takes three.
    for (size_t length = find(editBox).as<EditBox>().text().size(); length > 0; --length) Input::erase();
    Input::text(text);
    EditBox box = EditBox::focused().as<EditBox>();
    if (box.multiline()) box.blur();
    else Input::enter();
}

void drag(Node from, Node to, double hold) {
    if (!from.shown() || !to.shown()) throw std::runtime_error(from.shown() ? "there is nothing to drag to" : "there is nothing to drag");
    scrollTo(to);
    // The start is scrolled to last, since the finger must land on it. Both centres are taken only
    // after that, as scrolling moves them.
    scrollTo(from);
    drag(from.worldBox().centre(), to.worldBox().centre(), hold);
}

void drag(Vec2 from, Vec2 to, double hold) {
    constexpr int kMoves = 10;
    pass(kBetweenTaps);
    Input::touch(Touch::Began, from);
    pass(hold);
    // Ten moves with 0.03 seconds after each; the fifth is halfway. The last one already reaches
    // the target, before the finger is lifted.
    for (int move = 1; move <= kMoves; ++move) {
        Input::touch(Touch::Moved, from + (to - from) * (static_cast<float>(move) / kMoves));
        pass(0.03);
    }
    Input::touch(Touch::Ended, to);
    pass(0);
}

void until(std::string_view what, const std::function<bool()>& there, double seconds) {
    // The condition is asked before the first frame, so what is already there costs no time.
    for (double start = Clock::now(); !there(); pass(0.02))
        if (Clock::now() - start > seconds * 1000) throw std::runtime_error("this did not come: " + std::string(what));
}

void pass(double seconds) {
    constexpr double kUsualStep = 0.1, kMostFrames = 100;
    // Steps are 0.1 seconds, or a hundredth of a long wait: pass(1) takes about ten frames,
    // pass(60) about a hundred of 0.6 seconds.
    const double longest = std::max(kUsualStep, seconds / kMostFrames);
    const double start = Clock::now();
    do {
        // The last step is cut to what remains, and never below zero. A clock that runs by itself
        // is left alone.
        if (Clock::isManual()) Clock::step(std::min(longest, std::max(0.0, seconds - (Clock::now() - start) / 1000)));
        View::frame(false);
    } while (Clock::now() - start < seconds * 1000 - 1e-3);
}

static void enterWith(std::string_view card) {
    until("the login", [] { return find("btn_enter") || find("btn_login"); });
    if (find("btn_login")) tap("btn_login");
    until("the choice of a server", [] { return bool(find("btn_enter")); });
    // Only an empty account is filled in; a name that stands there stays.
    if (const EditBox account = find("edit_account").as<EditBox>(); account && account.text().empty()) account.set("player");
    tap("btn_enter");
    until("the characters", [] { return find("btn_play") || find("btn_create"); });
    if (find("btn_play")) tap(card);
    // Asked again, because the tap on the card may have changed which of the two buttons is there.
    tap(find("btn_play") ? "btn_play" : "btn_create");
    until("the game", [] { return MAIN_IS_IN_GAME; });
    pass(1);
}

void enterGame() { enterWith("btn_role2"); }

// With the greeting goes the guide, whose arrows tap by themselves.
void skipWelcome() {
    GuideManager::skipSteps();
    LayerManager::close("Panel_welcome", true, true);
}

void enterAsVeteran() { enterWith("btn_role1"); }

}  // namespace Player
