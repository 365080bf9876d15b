// A button of the top grid or of a group's drop-down: a copy of the layout's "btn_model" that shows a row of SysOpens.
#pragma once
#include <string>

#include "engine/widgets.h"

class TopButton : public Button {
public:
    TopButton() = default;
    explicit TopButton(const Node& node) : Button(node.id()) {}

    void show(const Value& row) const;             // its picture, dot, attention effect and tap; the badge is hidden
    Value row() const { return fields()["data"]; }

    bool hasDot() const { return dot().visible(); }
    void showDot(bool on) const { dot().setVisible(on); }
    void setStatus(int status) const;              // of its activity, an Active_ constant
    void setForced(bool on) const;                 // the dot that shows until the player has looked
    void tap() const;

private:
    Node dot() const { return child("redImg"); }
};
