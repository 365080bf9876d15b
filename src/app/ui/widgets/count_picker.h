// A count between a least and a most: minus, plus, maximum, and typing.
//
//     <CountPicker name="lay_count"/>             <Stepper name="lay_count"/> is the same without "最大"
//
//     count_ = CountPicker(widget.get("lay_count"), {.most = held, .changed = [this](int count) { showTotal(count); }});
//     buy(count_.count());
//
// Controls of your own use its names: btn_sub, edit_count, btn_add, btn_max.
#pragma once
#include <optional>
#include <string>

#include "core/callback.h"
#include "engine/node.h"

class CountPicker : public Node {
public:
    struct Options {                               // in this order
        int least = 1, most = 99;                  // a most below the least holds: there is nothing to take
        std::optional<int> start = {};             // else the least
        int step = 1;
        std::string atLeast = {}, atMost = {};     // said when a button can go no further; "%d" is the limit
        bool typing = true;
        bool loose = false;                        // only the buttons keep to the limits; an empty box is 0
        Callback<void(int count)> changed = {};    // also told the first count, and each one that the code sets
    };

    CountPicker() = default;
    CountPicker(Node controls, Options options);   // again on the same controls: it begins anew

    int count() const;
    const CountPicker& set(int count) const;
    const CountPicker& setLimits(int least, int most) const;           // the count moves into them

private:
    void step(int direction) const;
    void typed(std::string_view event) const;
    void take(double count, bool write) const;
};
