// Speech bubbles over the heads.
#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "native/world/avatars.h"

namespace MainRole {

// Hangs a bubble on a figure's sprite, lets the words appear one character at a time, and takes
// the bubble away after a pause, then calls back. Nothing happens, not even the callback, when the
// figure has no sprite.
constexpr double kPerCharacter = 0.06, kStays = 2.5;           // s
constexpr float kWidest = 220, kMargin = 12;
constexpr int kOverNames = 2000;

void addTalkText(const Value& id, const std::string& text, std::function<void()> shown) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    if (!avatar.getSprite()) return;
    // The whole text is measured before it is cut to its first character, so the bubble has its
    // final size from the start.
    Text words = Text::create(text, 18);
    const bool wraps = words.textSize().w > kWidest;
    if (wraps) words.setWrap(kWidest);
    Size size = words.textSize();
    if (wraps) size.w = kWidest;                   // while the words come, a line may be longer than at the end
    Image bubble = Image::create("tip");
    bubble.setSize({size.w + 2 * kMargin, size.h + 2 * kMargin})
        .setAnchor({0.5f, 0})
        .setPosition(Const::TILE_CENTER_WIDTH, avatar.getCurHeight() + 36);
    words.setAnchor({0, 1}).setPosition(kMargin, size.h + kMargin);
    bubble.add(words);
    avatar.getSprite().removeChild("talk");        // the last word counts
    avatar.getSprite().add(bubble, kOverNames, "talk").setDrawnOver(NetCC::view());

    words.set(AppUtil::subUTF8String(text, 1, 1));  // never an empty bubble
    // Counting starts at 1, as the first character already shows.
    bubble.every(kPerCharacter, [=, count = 1, all = AppUtil::utfstrlen(text)](double) mutable {
        if (count < all) words.set(AppUtil::subUTF8String(text, 1, ++count));
    });
    // A text of 50 characters stays 0.06 * 50 + 2.5 = 5.5 s.
    bubble.after(kPerCharacter * AppUtil::utfstrlen(text) + kStays, [bubble, shown] {
        bubble.remove();
        if (shown) shown();
    });
}

}  // namespace MainRole
