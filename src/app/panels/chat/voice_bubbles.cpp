/*
 * Puts a bubble over a chat row whose line was spoken and plays the recording on a tap. show()
 * finds or makes the bubble and keeps the url in its fields; tap() starts or ends the sound, and
 * rest() puts the icon back. playing_ holds at most one bubble, and timer_ is a timer of that
 * bubble.
 */
#include "app/panels/chat/voice_bubbles.h"

#include <algorithm>
#include <utility>

#include "app/const/Const.h"
#include "app/manager/VoiceManager.h"

constexpr std::string_view kBubble = "bubble", kIcon = "icon", kAtRest = "voice_3.png";

// Where the text behind the speaker begins.
static Vec2 endOfSpeaker(const Node& row, std::string_view mark) {
    for (const Node& run : row.children())
        if (scene::isKind(run, "Text") && Text(run.id()).text().find(mark) != std::string::npos)
            return {run.box().x + run.width(), run.box().y};
    return {};
}

void VoiceBubbles::show(UIRichText row, const Value& line) {
    std::string url = line["voiceUrl"].str();
    Node bubble = row.child(kBubble);
    // A row can get another line while its bubble plays; the same url lets the pictures run on.
    if (bubble && bubble == playing_ && bubble.fields()["url"] != url) rest();
    if (url.empty()) return bubble.remove();
    if (!bubble) {
        bubble = row.add(Button::create({}, "voice_bg.png"), -1, kBubble);
        bubble.setAnchor({0, 0}).add(Image::create(kAtRest).setSize({16, 16}), 0, kIcon).setPosition(13, 16);
    }
    row.textSize();                                // its runs stand
    // Ten pixels a second within limits: 5 s gives 66, 12 s gives 120, 30 s gives 200.
    float width = std::clamp(static_cast<float>(line["voiceTime"].num()) * 10, 66.f, 200.f);
    bubble.setSize({width, 32}).setPosition(endOfSpeaker(row, line["type"] == Const::CHANNEL_TAG::PRIVATE ? "]" : "]:") - Vec2{0, 3});
    bubble.fields().set("url", url);
    bubble.onClick([this, bubble, line] { tap(bubble, line); });
}

void VoiceBubbles::rest() {
    Node bubble = std::exchange(playing_, {});
    bubble.stopTimer(timer_);
    Image(bubble.child(kIcon).id()).load(kAtRest);
}

void VoiceBubbles::tap(Node bubble, const Value& line) {
    // Has to be read before rest() empties playing_.
    bool ends = bubble == playing_;
    rest();
    VoiceManager::stopPlayRecord();
    if (ends) return;
    playing_ = bubble;
    bubble.after(0, [url = line["voiceUrl"].str()] { VoiceManager::playAudioRecord(url); });
    timer_ = bubble.every(0.3, [this, bubble, left = line["voiceTime"].num(), picture = 3](double seconds) mutable {
        left -= seconds;
        // Goes 3, 1, 2, 3.
        picture = picture % 3 + 1;
        if (left <= 0) return rest();
        Image(bubble.child(kIcon).id()).load("voice_" + std::to_string(picture) + ".png");
    });
}
