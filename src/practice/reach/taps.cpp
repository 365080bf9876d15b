/*
 * Turns one word of a way into a tap on the screen and waits for what follows. tap() first reads
 * '>' as a scroll; other words go through press(), where '@' finds a figure in the world and aim()
 * finds a node in the scene. spotOn() then looks for a point of that node that nothing else
 * covers. Nothing found is kept between calls: each attempt reads the scene afresh, so that a word
 * can be tried again while a window is still opening.
 */
#include "practice/reach/taps.h"

#include <stdexcept>

#include "app/control/main_role/MainRole.h"
#include "app/ui/panel.h"
#include "app/ui/widgets/Com_item.h"
#include "engine/input.h"
#include "engine/inspect.h"
#include "engine/scroll.h"
#include "engine/view.h"
#include "native/world/avatars.h"
#include "practice/showcase.h"
#include "practice/ways.h"

namespace Reach {

namespace {

// kPatience bounds each wait in waitFor(), which throws when it runs out; kLongestWalk bounds the
// walk after a tap, which ends without a throw.
constexpr double kPatience = 20, kLongestWalk = 90;            // seconds

// Of several nodes with these words the last is taken, since it lies on top.
Node withWords(const std::string& words) {
    Node found;
    for (const Inspect::Writing& writing : Inspect::writings(scene::root().child("UI_LAYER")))
        if (writing.words == words) found = writing.node;
    while (found && !found.touchable()) found = found.parent();
    // The label itself may not take touches, so the climb ends at the nearest ancestor that does,
    // or at an empty node when there is none.
    return found;
}

bool showsItem(const Node& button, const std::string& id) {
    return scene::isKind(button, "Com_item") && button.as<Com_item>().getItemID() == id;
}

bool showsPicture(const Node& button, const std::string& picture) {
    return scene::isKind(button, "Button") && button.as<Button>().picture() == picture;
}

// As with words, the last match wins. An empty node comes back when none matches, and spotOn()
// answers nothing for it.
Node buttonThat(bool (*shows)(const Node&, const std::string&), const std::string& what) {
    Node found;
    for (const Node& button : Inspect::buttons(scene::root()))
        if (shows(button, what)) found = button;
    return found;
}

// A node counts as within itself. The climb runs out above the root, and the empty node left then
// means no.
bool isWithin(Node node, const Node& outer) {
    while (node && node != outer) node = node.parent();
    return bool(node);
}

// Nothing when it stands beyond the screen or under the HUD.
std::optional<Vec2> spotOnFigure(const std::string& id) {
    const Node sprite = CCGhostManager::getPixesGhostByID(id).getSprite();
    const Vec2 spot = Player::bodyOf(sprite);
    if (!sprite || !View::screen().contains(spot) || Inspect::touched(scene::root().child("UI_LAYER"), spot)) return {};
    return spot;
}

// What the word means on the screen now.
Node aim(const std::string& word) {
    // The mark decides: $ goes before an item's id, .png ends a button's picture, quotes enclose
    // shown words, and the rest is a node's name with an optional position.
    if (word.starts_with('$')) return buttonThat(showsItem, word.substr(1));
    if (word.ends_with(".png")) return buttonThat(showsPicture, word);
    if (word.starts_with('"')) return withWords(word.substr(1, word.size() - 2));
    const auto [name, position] = Player::readTarget(word);
    return Player::find(name, position);
}

bool press(const std::string& word) {
    const std::optional<Vec2> spot = word.starts_with('@') ? spotOnFigure(word.substr(1)) : spotOn(aim(word));
    if (!spot) return false;
    Input::tap(*spot);
    Showcase::settle();
    return true;
}

// Some of the HUD's buttons stand behind one of its two switches.
bool pressOrUnfold(const std::string& word) {
    if (press(word)) return true;
    if (word.starts_with('@')) return false;
    // A switch is pressed only while no layer_shade is found. btn_more comes again at the end, for
    // a word that shows behind it only after btn_qiehuan was pressed.
    for (const char* unfold : {"btn_more", "btn_qiehuan", "btn_more"})
        if (!Player::find("layer_shade") && press(unfold) && press(word)) return true;
    return false;
}

void collectPanels(const Node& node, std::set<std::string>& names) {
    // A hidden node hides its whole branch, so a visible panel below it is not counted.
    if (!node.visible()) return;
    if (auto* panel = node.part<std::shared_ptr<Panel>>()) names.insert((*panel)->name);
    for (const Node& child : node.children()) collectPanels(child, names);
}

}  // namespace

std::optional<Vec2> spotOn(const Node& target) {
    if (!target) return {};
    // Scrolling moves the target, so it has to come before any spot is worked out.
    Player::scrollTo(target);
    // Its middle, or a corner when something else lies over that.
    for (Vec2 share : {Vec2{0.5f, 0.5f}, {0.03f, 0.1f}, {0.97f, 0.9f}, {0.03f, 0.9f}, {0.97f, 0.1f}}) {
        // On a target of 200 by 100 the shares give 100, 50 for the middle and 6, 10 for the first
        // corner.
        const Vec2 spot = target.toWorld({target.width() * share.x, target.height() * share.y});
        const Node met = Inspect::touched(scene::root(), spot);
        // A touchable target must be met itself, since a touch on a button inside it would do
        // something else. Any other target is content with a node inside it.
        if (target.touchable() ? met == target : isWithin(met, target)) return spot;
    }
    return {};
}

void tap(const std::string& word) {
    if (word.starts_with('>')) {
        const auto list = Player::find(word.substr(1)).as<ScrollView>();
        // Moves the list on by one height of its view and taps nothing.
        list.setOffset(list.offset() + list.height());
        Showcase::settle();
    } else if (!pressOrUnfold(word)) {
        // The tap is itself the condition, so the wait ends with the first press that succeeds.
        // The switches are not tried again here.
        waitFor("there is nothing to tap, or it is covered: " + word, [&] { return press(word); });
    }
    auto isWalking = [] { return MainRole::isMoving() || MainRole::isAutoMoving; };
    if (!isWalking()) return;
    constexpr double kStep = 0.3;                  // seconds
    for (double walked = 0; isWalking() && walked < kLongestWalk; walked += kStep) Player::pass(kStep);
    Showcase::settle();
}

void waitFor(const std::string& complaint, const std::function<bool()>& there) {
    constexpr double kStep = 0.25;                 // some notices are gone within a second
    for (double waited = 0; !there(); waited += kStep) {
        // The condition is looked at before any time passes, and once more at the limit: 80 passes
        // of 0.25 make 20 seconds, and the 81st look decides.
        if (waited >= kPatience) throw std::runtime_error(complaint);
        Player::pass(kStep);
    }
}

std::set<std::string> shownPanels() {
    std::set<std::string> names;
    collectPanels(scene::root().child("UI_LAYER"), names);
    return names;
}

}  // namespace Reach
