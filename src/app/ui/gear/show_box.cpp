/*
 * Keeps the tick of a box in step with what the server stores, and records a new mount in the net
 * client from the values that were sent.
 */
#include "app/ui/gear/show_box.h"

#include "app/myutil/boxes.h"
#include "app/net/NetClient.h"

ShowBox::ShowBox(CheckBox box, Options options) : box_(box), options_(std::move(options)) {
    // Callers assign the finished box to a member, as SkinWindow::init() does, so the handler
    // holds a copy: a captured "this" would dangle.
    box.onChange([self = *this](bool on) {
        self.update();
        self.options_.ask(on);
    });
    MyUtil::bindNode2CheckBox(options_.label, box);
}

void ShowBox::show(bool on) const {
    if (!box_) return;
    const bool responds = !(on && options_.locksWhenOn);
    box_.setSelected(on).setTouchable(responds);
    options_.label.setTouchable(responds);
}

bool askToRide(Panel& page, const Value& id, MountKind kind, const std::function<void()>& settled) {
    auto store = [](const Value&, const Value& sent) {
        net().setFeiJianShowId(sent["intValue"], sent["intValue2"].i());
        net().upDataFeiJianShow();
    };
    return page.ask(C_3302_Int2IdMsg, {{"intValue", id}, {"intValue2", static_cast<int>(kind)}},
                    {.store = store, .draw = settled, .refused = settled});
}
