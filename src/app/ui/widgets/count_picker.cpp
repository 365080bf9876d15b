/*
 * Keeps a count within limits and shows it in a box between buttons. The state is a Picked
 * attached to the controls, so copies of a CountPicker share one count. Buttons, typing, set and
 * setLimits all end in take, which bounds the number, stores it, lights the buttons and tells
 * "changed".
 */
#include "app/ui/widgets/count_picker.h"

#include <algorithm>
#include <climits>

#include "app/net/NetClient.h"
#include "core/format.h"
#include "engine/widgets.h"

namespace {

struct Picked {
    CountPicker::Options options;
    int count = 0;

    // The most is applied last and so wins over the least: with least 1 and most 0 the result is
    // 0. std::clamp must not be given such limits.
    double within(double wanted) const { return std::min<double>(std::max<double>(wanted, options.least), options.most); }
    // Even a loose count is bounded to what an int can hold, since take casts it.
    double allowed(double wanted) const { return options.loose ? std::clamp<double>(wanted, 0, INT_MAX) : within(wanted); }
};

}  // namespace

CountPicker::CountPicker(Node controls, Options options) : Node(controls) {
    if (!controls) return;
    Picked& picked = attach<Picked>(Picked{std::move(options)});
    get("btn_sub").onClick([self = *this] { self.step(-1); });
    get("btn_add").onClick([self = *this] { self.step(1); });
    // Reads the most at the tap, so it follows a later setLimits.
    find("btn_max").onClick([self = *this] { self.set(self.part<Picked>()->options.most); });
    EditBox box = get<EditBox>("edit_count");
    box.setAlign(Align::Centre).onEvent([self = *this](std::string_view event) { self.typed(event); });
    box.setTouchable(picked.options.typing);
    // This calls "changed" before the constructor returns, so a callback should use the count it
    // is given and not the member this picker is about to be assigned to.
    take(picked.within(picked.options.start.value_or(picked.options.least)), true);
}

int CountPicker::count() const {
    auto* picked = part<Picked>();
    return picked ? picked->count : 0;
}

const CountPicker& CountPicker::set(int count) const {
    take(count, true);
    return *this;
}

const CountPicker& CountPicker::setLimits(int least, int most) const {
    auto* picked = part<Picked>();
    if (!picked) return *this;
    picked->options.least = least;
    picked->options.most = most;
    take(picked->count, picked->allowed(picked->count) != picked->count);      // what is being typed stays while it fits
    return *this;
}

void CountPicker::step(int direction) const {
    const Picked& picked = *part<Picked>();
    const Options& options = picked.options;
    bool up = direction > 0;
    // A step that overshoots stops at the limit: 95 and a step of 10 with a most of 99 gives 99.
    // The words are said only when the count is already there.
    if (up ? picked.count < options.most : picked.count > options.least)
        return take(picked.within(picked.count + static_cast<double>(direction) * options.step), true);
    const std::string& words = up ? options.atMost : options.atLeast;
    if (!words.empty()) net().showErrTxt(formatText(words, {up ? options.most : options.least}));
}

// The box keeps what is typed until the typing ends: "1" may be on its way to "15", but "150" is too much already.
void CountPicker::typed(std::string_view event) const {
    const double wanted = numberOf(get<EditBox>("edit_count").text(), 0);
    // With a least of 5, a typed "1" already counts as 5 but stays in the box until "ended" writes
    // the 5. With a most of 99, "150" turns into 99 at once.
    const bool ends = event == "ended", isTooMuch = part<Picked>()->allowed(wanted) < wanted;
    if (event == "changed" || ends) take(wanted, ends || isTooMuch);
}

void CountPicker::take(double wanted, bool write) const {
    auto* picked = part<Picked>();
    if (!picked) return;
    int count = picked->count = static_cast<int>(picked->allowed(wanted));
    if (write) get<EditBox>("edit_count").set(std::to_string(count));
    get<Button>("btn_sub").setBright(count > picked->options.least);
    get<Button>("btn_add").setBright(count < picked->options.most);
    picked->options.changed(count);
}
