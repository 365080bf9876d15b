/*
 * Keeps two waiting flags, private and guild, and derives the look of three buttons from them.
 * Opening a chat through one of the small buttons clears its flag, while an arriving line sets it.
 * The click handlers hold this, so the object must stay where it was built.
 */
#include "app/panels/hud/centre/chat_buttons.h"

#include "app/panels/hud/centre/art.h"
#include "app/ui/window.h"
#include "engine/actions.h"

namespace {

constexpr int kFrames = 3, kGuildTab = 4;

std::string framePicture(int frame) { return formatText("main_chat_%d.png", {frame}); }

void setGlow(Node button, bool on) {
    if (on) MyUtil::showBinEffect(kWaitingGlow, button);
    else MyUtil::removeBinEffectFrom(button);
}

}  // namespace

ChatButtons::ChatButtons(Node layer)
    : main_(layer.get<Button>("btn_yuyin")), private_(layer.get<Button>("ben_shijie")), guild_(layer.get<Button>("btn_shishi")) {
    Node foldOut = layer.get("lay_yuyin");
    main_.onClick([foldOut] { foldOut.setVisible(!foldOut.visible()); });
    MyUtil::clickOtherPlace(foldOut, [foldOut, button = main_](const Touch& touch) {
        // A tap on the main button is left out, or this would close the fold-out and the button's
        // own click would open it again.
        if (!button.hit(touch.point)) foldOut.setVisible(false);
    });
    private_.onClick([this, foldOut] {
        foldOut.setVisible(false);
        setChatBtnAction(Private, false);
        // The exchange empties the remembered sender, so the next opening has no target unless
        // someone has written since.
        LayerManager::open("Panel_chat", {{"type", "private"}, {"target", std::exchange(last_private_people_, {})}});
    });
    guild_.onClick([this, foldOut] {
        foldOut.setVisible(false);
        setChatBtnAction(Guild, false);
        LayerManager::open("Panel_chat", {{"par", kGuildTab}});
    });
}

void ChatButtons::setChatBtnAction(int which, bool on) {
    (which == Private ? privateWaits_ : guildWaits_) = on;
    setGlow(which == Private ? private_ : guild_, on);

    bool anyWaits = privateWaits_ || guildWaits_;
    // The main button glows until both flags are down; answering the guild leaves it lit while a
    // private line waits.
    setGlow(main_, anyWaits);
    main_.stopAllActions();
    if (!anyWaits) {
        // At rest the button shows the last frame, main_chat_3.png.
        main_.load(framePicture(kFrames));
        return;
    }
    auto nextFrame = [this] {
        // Pictures count from 1: frame_ runs 0, 1, 2, 3 and then 1 again.
        frame_ = frame_ % kFrames + 1;
        main_.load(framePicture(frame_));
    };
    main_.run(act::forever(act::sequence({act::call(nextFrame), act::delay(0.2)})));
}

void ChatButtons::showPrivateLine(const Value& line) {
    std::string sender = line["chrId"].str();
    // The player's own lines and lines without a sender raise no alert.
    if (sender.empty() || sender == net().mId) return;
    last_private_people_ = Record{{"id", line["chrId"]}, {"name", line["name"]}, {"serverId", line["serverId"]}};
    setChatBtnAction(Private, true);
}
