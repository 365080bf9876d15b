// A check box for something that the server keeps, such as what shows on the figure. It always shows the stored state: a tap only
// asks, and the tick follows when the page calls update() after the change.
//
//     box_ = ShowBox(widget.get<CheckBox>("check_huanhua"), {
//         .isOn = [this] { return net().getYiShouShowId() == type_; },
//         .ask = [this](bool on) { askToRide(*this, on ? type_ : 0, MountKind::Beast); }});
//     on(EVENT_FEIJIAN_SHOW_CHANGE, [this] { box_.update(); });
#pragma once
#include "app/ui/panel.h"

class ShowBox {
public:
    struct Options {                               // in this order
        std::function<bool()> isOn;
        std::function<void(bool on)> ask;
        Node label = {};                           // a tap on it is one on the box
        bool locksWhenOn = false;                  // one of several looks: it goes off only by the choice of another
    };

    ShowBox() = default;
    ShowBox(CheckBox box, Options options);

    void update() const { show(options_.isOn && options_.isOn()); }
    void show(bool on) const;                      // until the next update()

private:
    CheckBox box_;
    Options options_;
};

// Makes a sword, a beast or a skin of theirs the mount; 0 is none. EVENT_FEIJIAN_SHOW_CHANGE tells of the change. "settled" runs
// after the answer, also after a refusal. False: the page has another request under way.
enum class MountKind { Sword = 1, Beast = 2 };
bool askToRide(Panel& page, const Value& id, MountKind kind, const std::function<void()>& settled = [] {});
