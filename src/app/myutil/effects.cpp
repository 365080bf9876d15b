/*
 * Puts an animated light on a widget as a child whose name starts with a common prefix, by which
 * it is found, reused and removed again. Until the sheet of the effect is in the cache a glow
 * stands in for it, and the same play function runs again once the fetch has ended.
 */
#include "app/myutil/effects.h"

#include "core/random.h"
#include "engine/actions.h"
#include "native/art/glow.h"
#include "native/art/sheets.h"
#include "native/world/avatars.h"

namespace MyUtil {

static constexpr std::string_view kEffect = "__effect";

Image showBinEffect(const Value& effectId, Node widget, const EffectOptions& options, std::function<void()> ended,
                    Callback<void(Image)> started) {
    if (effectId.isText() || !effectId || !widget) return {};
    int effect = effectId.i();
    // Effect 7 is named "__effect7", so showing it again reuses the running light. A forced one
    // gets a random number and a new node beside the others.
    std::string name = std::string(kEffect) + std::to_string(options.forceCreate ? randomInt(1, 10000) : effect);
    Image light(options.forceCreate ? NodeId() : widget.child(name).id());
    // An image without a picture is a mere holder: it is emptied first, the light sits in its
    // middle, and it stays after its last loop.
    bool own = !options.createnew && !options.forceCreate && widget.kind() == "Image" && Image(widget.id()).picture().empty();
    if (!light) {
        if (own) removeBinEffectFrom(widget);
        light = Image::create();
        widget.add(light, 0, name);
    }
    light.stopAllActions();
    Size size = widget.size();
    Vec2 align = own ? Vec2{0.5f, 0.5f} : options.align;
    light.setPosition(Vec2{size.w * align.x, size.h * align.y} + options.offset);
    light.setScale({options.scale * options.scaleX, options.scale * options.scaleY}).setRotation(options.rotation).setAdditive(options.blend);
    if (options.zOrder) light.setZ(*options.zOrder);
    if (started) started(light);

    std::string sheet = "effect/" + std::to_string(effect) + ".png";
    auto play = [=, dir = options.dir, loop = options.loop, jpeg = options.typeJpg] {
        auto over = [=] {
            if (loop > 0 && !own) light.remove();
            if (ended) ended();
        };
        // Play can run twice, so the glow of the first run must go before the sheet is shown.
        light.removeChild("glow");
        if (CCCacheManager::has(sheet))
            CCAnimManager::getBinAnimateAsync(light, Const::BIZ_GROUP_EFFECT, effect, dir, loop, jpeg, false, over);
        else playGlow(light, loop, over);
    };
    play();
    if (!CCCacheManager::has(sheet))
        CCCacheManager::fetch(sheet, [light, play] {
            // The light may have been removed while the sheet was loading.
            if (light) play();
        });
    if (options.delay > 0) light.run(act::sequence({act::delay(options.delay), act::removeSelf()}));
    return light;
}

void removeBinEffectFrom(Node widget) {
    for (const Node& child : widget.children())
        if (child.name().find(kEffect) != std::string::npos) child.remove();
}

bool hasBinEffect(Node widget) {
    for (const Node& child : widget.children())
        if (child.name().find(kEffect) != std::string::npos) return true;
    return false;
}

void playEffect(const Value& ownerId, int direction, float x, float y, int kind, int effectId, double wait, double time, double level,
                double extra) {
    CCGhostManager::castSkill(ownerId, direction, x, y, kind, effectId, wait, time, level, extra);
}

}  // namespace MyUtil
