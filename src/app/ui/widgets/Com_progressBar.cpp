/*
 * Makes a progress bar, or takes over one from the layout, and sets its fill at once or over time.
 * Both constructors end by pointing id_ at the bar; a place that is neither a bar nor an image
 * leaves it unset.
 */
#include "app/ui/widgets/Com_progressBar.h"

#include <algorithm>

#include "app/myutil/place.h"
#include "engine/actions.h"

Com_progressBar::Com_progressBar(std::string_view picture, Node parent, std::optional<Vec2> position, std::string_view form) {
    ProgressBar made = ProgressBar::create(picture, form == "radial");
    id_ = made.id();
    Size size = parent.size();
    if (made.size() == Size{64, 64} && size.w > 0) setSize(size);          // nobody knows its size: it covers the parent
    parent.add(made).setPosition(position.value_or(Vec2{size.w / 2, size.h / 2}));
}

Com_progressBar::Com_progressBar(Node place, std::string_view form) {
    if (scene::isKind(place, "ProgressBar")) id_ = place.id();
    else if (Image image = place.as<Image>()) {
        ProgressBar made = ProgressBar::create(image.picture(), form == "radial");
        // Size, scale and visibility are carried over by hand while the image still stands, before
        // the bar replaces it.
        made.setSize(image.size()).setScale(image.scale()).setVisible(image.visible());
        id_ = MyUtil::replaceNodeByNode(made, image).id();
    }
}

const Com_progressBar& Com_progressBar::setAmount(const Value& amount, const Value& need, std::string_view words) const {
    // 150 of 120 is cut to 1, so the bar stops at 100 percent while the text still says 150/120. A
    // need of zero or less never reaches the division.
    double share = need.num() > 0 ? std::clamp(amount.num() / need.num(), 0.0, 1.0) : 1;
    setPercent(static_cast<float>(share * 100));
    child("txt_amount").as<Text>().set(words.empty() ? numberText(amount.num()) + "/" + numberText(need.num()) : std::string(words));
    return *this;
}

const Com_progressBar& Com_progressBar::runPercentFromTo(double seconds, float from, float to, std::function<void()> ended) const {
    // An earlier run would go on setting the percent against this one. This ends every action on
    // the node, not only progress.
    stopAllActions();
    setPercent(from);
    run(act::sequence({act::progress(seconds, from, to), act::call(std::move(ended))}));
    return *this;
}
