/*
 * Ties a drawing function to a node and runs it at once, then again on each change of the bag or
 * of the player's attributes. followWords and tintWhile are built on followPurse, so they share
 * its one place per node, and the later call replaces the earlier.
 */
#include "app/ui/widgets/follow_purse.h"

#include <utility>

#include "app/const/Const.h"
#include "app/myutil/colored.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/looks.h"
#include "engine/rich_text.h"

namespace {

struct Follower {
    std::function<void()> draw;
};

void redraw(const Node& node) {
    const Follower* follower = node ? node.part<Follower>() : nullptr;
    if (!follower || !follower->draw) return;
    const std::function<void()> draw = follower->draw;             // it may put another in its place
    draw();
}

// In a fight they come many times a second, and change no purse.
bool isBlow(const Value& changes) {
    // One other attribute among the changes is enough to redraw, and so is a message without any.
    for (const auto& [key, value] : changes.fields()) {
        const int attribute = static_cast<int>(key.number());
        if (attribute != Const::net_hp && attribute != Const::net_neijia) return false;
    }
    return !changes.empty();
}

}  // namespace

void followPurse(const Node& node, std::function<void()> draw) {
    if (!node || (!draw && !node.part<Follower>())) return;
    // The listeners are added once per node. Later calls only swap the function, so one event
    // never draws twice.
    if (!node.part<Follower>()) {
        node.attach<Follower>();
        EventProxy(node).addEventListener(EVENT_BAG_CHANGE, [node](const Value&) {
            redraw(node);
        }).addEventListener(EVENT_ATTRIBUTE_CHANGE, [node](const Value& event) {
            if (!isBlow(event["msg"])) redraw(node);
        });
    }
    node.part<Follower>()->draw = std::move(draw);
    redraw(node);
}

void followWords(const Node& text, std::function<std::string()> markup) {
    followPurse(text, [text, markup = std::move(markup)] {
        const std::string words = markup();
        // A rich text that already has these words is left alone; other kinds are written each
        // time.
        if (!scene::isKind(text, "RichText") || words != text.as<RichText>().markup()) showWords(text, words);
    });
}

Text tintWhile(Text text, std::function<bool()> met) {
    followPurse(text, [text, met = std::move(met)] { text.setColor(metTint(met())); });
    return text;
}
