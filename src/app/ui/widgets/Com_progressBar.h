// A bar or a ring that fills: cool-downs, life, loading, collecting.
//
//     Com_progressBar bar(widget.get("bar_exp"));                     // of the layout: a Bar, or an image that shall fill
//     bar.setAmount(exp, need);                                       // <AmountBar/> also writes "120/400"
//     Com_progressBar ring("img_cd.png", button);                     // a ring over the middle of a node
//     ring.runPercentFromTo(4, 40, 0, [this] { ready(); });
//
// All shares are percents from 0 to 100.
#pragma once
#include <optional>

#include "engine/widgets.h"

class Com_progressBar : public ProgressBar {
public:
    WIDGET(Com_progressBar, ProgressBar)
    Com_progressBar(std::string_view picture, Node parent, std::optional<Vec2> position = {}, std::string_view form = "radial");
    explicit Com_progressBar(Node place, std::string_view form = "");  // "radial": a ring; takes the image's place and picture
    // Stays within its length, and is full where nothing is needed. A text "txt_amount" in it shows both, or these words.
    const Com_progressBar& setAmount(const Value& amount, const Value& need, std::string_view words = {}) const;
    const Com_progressBar& runPercentFromTo(double seconds, float from, float to, std::function<void()> ended = {}) const;
};
