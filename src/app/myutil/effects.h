// Numbered effects inside widgets: glows on buttons, level-up bursts, stars.
#pragma once
#include <optional>

#include "core/callback.h"
#include "engine/widgets.h"

namespace MyUtil {

struct EffectOptions {                             // in this order
    Vec2 align{0.5f, 0.5f}, offset;                // a point of the widget, in shares of its size; and from there
    float scale = 1, scaleX = 1, scaleY = 1, rotation = 0;
    std::optional<int> zOrder = {};
    int dir = 0;
    int loop = 0;                                  // plays; 0: until it is removed
    double delay = 0;                              // seconds after which it goes; 0: never
    bool blend = false;                            // its light is added to what lies below
    bool forceCreate = false;                      // one more of the same
    bool createnew = false;                        // an empty image is a place like any other
    bool typeJpg = false;                          // its sheet is a JPEG
};

// Plays in a child of the widget, the same one for the same effect. A file that is missing is fetched.
// An image without a picture is the effect's own: it shows one effect at a time, and keeps one that has ended.
//     MyUtil::showBinEffect(409001, widget.get("btn_up"), {.loop = 1});
Image showBinEffect(const Value& effectId, Node widget, const EffectOptions& options = {}, std::function<void()> ended = {},
                    Callback<void(Image)> started = {});
void removeBinEffectFrom(Node widget);
bool hasBinEffect(Node widget);

// An effect on the map: see CCGhostManager::castSkill.
void playEffect(const Value& ownerId, int direction, float x, float y, int kind, int effectId, double wait = 0, double time = 0,
                double level = 1, double extra = 0);

}  // namespace MyUtil
