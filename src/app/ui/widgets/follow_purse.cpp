#include "app/ui/widgets/follow_purse.h"

#include <utility>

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

}  // namespace

void followPurse(const Node& node, std::function<void()> draw) {
    if (!node || (!draw && !node.part<Follower>())) return;
    if (!node.part<Follower>()) {
        node.attach<Follower>();
        auto follow = [node](const Value&) { redraw(node); };
        EventProxy(node).addEventListener(EVENT_BAG_CHANGE, follow).addEventListener(EVENT_ATTRIBUTE_CHANGE, follow);
    }
    node.part<Follower>()->draw = std::move(draw);
    redraw(node);
}

void followWords(const Node& text, std::function<std::string()> markup) {
    followPurse(text, [text, markup = std::move(markup)] {
        const std::string words = markup();
        if (!scene::isKind(text, "RichText") || words != text.as<RichText>().markup()) showWords(text, words);
    });
}

Text tintWhile(Text text, std::function<bool()> met) {
    followPurse(text, [text, met = std::move(met)] { text.setColor(metTint(met())); });
    return text;
}
