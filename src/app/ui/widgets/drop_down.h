// A value and the choices that fold out below it, or above it near the screen's lower edge.
//
//     <DropDown name="img_filter" w="180"/>
//
//     filter_ = dropDown(widget.get("img_filter"), {.choices = DropDown::numbered(List{"全部", "一品", "二品"}), .chosen = 1,
//                                                   .picked = [this](const Value& tier) { showCards(tier.i()); }});
//
// The list is made at the tap and lies over the whole window, so a drop-down can stand anywhere, also in a cell.
#pragma once
#include <string>
#include <vector>

#include "core/callback.h"
#include "engine/node.h"

class DropDown : public Node {
public:
    struct Choice {
        Value value;
        std::string label;                         // markup
        Color color = Color::hex(0xE6D4BD);
        bool redDot = false;
    };
    struct Options {                               // in this order
        std::vector<Choice> choices;
        Value chosen = {};                         // none of them: the text stays as it is
        Callback<void(const Value& value)> picked = {};        // by the player, also the same one again
        std::function<bool()> allowed = {};        // asked before it folds out
        bool withoutChosen = false;                // the list holds only the others
        std::string list = "list_choices";         // the name of the list
    };

    DropDown() = default;
    DropDown(Node ground, Options options);

    Value chosen() const;
    const DropDown& choose(const Value& value) const;          // silent
    const DropDown& showText(std::string_view markup) const;   // until the next choice
    const DropDown& setChoices(std::vector<Choice> choices) const;

    static std::vector<Choice> numbered(const Value& labels, int first = 1);

private:
    void toggle() const;
};

inline DropDown dropDown(Node ground, DropDown::Options options) { return {ground, std::move(options)}; }
