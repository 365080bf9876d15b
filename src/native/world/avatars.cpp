/*
 * Finds figures for the game's handles, keeps the selection, tells who is touched and plays the
 * lights of skills. castSkill() picks a helper by the effect's kind, and the helpers end in
 * play(), which hangs a hidden light on a figure's sprite or on a stage layer and starts it after
 * its delay. The list behind lights() is shared by these casts, which limits their number and lets
 * remAllSkill() clear them together. An id that is not found gives an empty handle or no effect.
 */
#include "native/world/avatars.h"

#include <cmath>
#include <numbers>

#include "core/clock.h"
#include "engine/actions.h"
#include "native/art/effect.h"
#include "native/art/sheets.h"
#include "native/event_ids.h"
#include "native/events.h"
#include "native/world/effect_kind.h"
#include "native/world/figure.h"
#include "native/world/world.h"

using namespace Const;

namespace {

constexpr size_t kMostLights = 160;                // more at once only cost time
constexpr float kPaintedScale = 1.4f;              // a skill is larger than the same light on a buff or a drop

Avatar find(const Value& id, const auto& test) {
    FigureRef figure = world().find(id);
    return figure && test(figure->kind) ? Avatar(figure) : Avatar();
}

// A light of a skill. It ends by itself.
struct Cast { int effect; double delay, total; };

// Handles that have become empty are swept out at each call, so the size counts the lights still
// there and nobody has to sign one off.
std::vector<Node>& lights() {
    static std::vector<Node> list;
    std::erase_if(list, [](const Node& light) { return !light; });
    return list;
}

bool isPainted(int effect) { return CCBinManager::getFrameData(BIZ_GROUP_EFFECT, effect).painted(); }

// The place is in the layer's own coordinates. Without a layer, or at the limit, the cast is
// dropped silently. What "begun" does comes after the painted scale is set, so it may overrule
// that.
void play(const Cast& cast, Node layer, Vec2 at, int z, const std::function<void(Node)>& begun = {}) {
    if (!layer || lights().size() >= kMostLights) return;
    Image light = Image::create();
    // It waits hidden, yet counts toward the limit from here on, delay included.
    layer.add(light, z, "skill").setPosition(at).setVisible(false);
    if (isPainted(cast.effect)) light.setScale(kPaintedScale);
    lights().push_back(light);
    light.after(cast.delay / 1000, [light, cast, begun] {
        double once = CCAnimManager::seconds(cast.effect);
        double seconds = cast.total / 1000;
        // The total becomes whole loops, at least one. 1000 ms of an effect of 0.6 s are 1.67, so
        // 2 loops, and the timer below cuts the second off at 1 s. With 0.8 s it is one loop,
        // which ends by itself at 0.8 s.
        int loops = std::max(1, static_cast<int>(std::lround(seconds / once)));
        CCAnimManager::getBinAnimateAsync(light, BIZ_GROUP_EFFECT, cast.effect, 0, loops, false, false, [light] { light.remove(); });
        if (seconds > 0) light.after(seconds, [light] { light.remove(); });
        if (begun) begun(light);
    });
}

Vec2 onFigure(float high) { return {TILE_CENTER_WIDTH, -TILE_CENTER_HEIGHT + high}; }  // from its feet

void playOnBody(const Cast& cast, const Figure& owner, bool above, double place) {
    constexpr int kMiddle = 1, kOverHead = 2;
    float high = 0;
    // Over the head means the figure's present height. A light above it without a place is still
    // raised by 30; one below it without a place lies at the feet.
    if (place == kOverHead) high = owner.height();
    else if (place == kMiddle || above) high = 30;
    play(cast, owner.sprite, onFigure(high), above ? 50 : -50);
}

void playOnMap(const Cast& cast, Vec2 at, bool above) {
    if (above) play(cast, Stage::above(), at + Vec2{0, 18}, 0);
    else play(cast, Stage::floor(), at, 0);
}

// One after the other, away from the owner.
void playSpikes(const Cast& cast, Vec2 from, int direction, int count, double msApart) {
    const Tile step = kSteps[direction & 7];
    // Runs after play() has enlarged the light, so the scale goes back to 1 here. Direction 2
    // turns it by 90 degrees.
    auto turn = [effect = cast.effect, direction](Node light) {    // sickles around somebody make one whirl
        if (isPainted(effect) && art::lightOf(effect) == art::Light::Slash)
            light.setScale(1).setRotation(static_cast<float>(direction) * 45);
    };
    // Starts at 1, so the owner's own tile stays free and even the first spike waits one gap. With
    // a delay of 100 and a gap of 0, raised to 20, they come at 120, 140, 160 ms.
    for (int i = 1; i <= std::clamp(count, 1, 12); ++i) {
        // Tile rows and layer heights run opposite ways, hence the minus.
        const Vec2 at = from + Vec2{static_cast<float>(step.x * i * kTileWidth), static_cast<float>(-step.y * i * kTileHeight)};
        play({cast.effect, cast.delay + i * std::clamp(msApart, 20.0, 400.0), cast.total}, Stage::above(), at + Vec2{0, 14}, 0, turn);
    }
}

// The cast's "total" is its speed.
void playFlying(const Cast& cast, Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    // A speed below 100 counts as 100, which also keeps a 0 from dividing: a way of 300 takes 2 s
    // at 150 and 3 s without a speed.
    const double seconds = std::hypot(way.x, way.y) / std::max(100.0, cast.total);
    // Lives 50 ms longer than its flight, so that its own timer does not remove it before it is
    // there.
    play({cast.effect, cast.delay, seconds * 1000 + 50}, Stage::above(), from + Vec2{0, 36}, 0, [=](Node light) {
        light.setScale(0.9f);
        // With x before y the angle counts clockwise from up, as rotations do: a way straight to
        // the right gives 90.
        const float heading = std::atan2(way.x, way.y) * 180 / std::numbers::pi_v<float>;
        if (isPainted(cast.effect)) light.setRotation(heading + 180);  // what rises from it trails behind
        light.run(act::moveTo(seconds, to + Vec2{0, 30}));
    });
}

void playFootprint(Cast cast, Vec2 at) {
    if (cast.total <= 0) cast.total = 600;
    play(cast, Stage::floor(), at, 0, [](Node light) { light.setScale(0.55f); });
}

}  // namespace

namespace CCGhostManager {

Avatar getMainAvatar() { return world().own ? Avatar(world().own) : Avatar(); }
Avatar getPixesAvatarByID(const Value& id) {
    return find(id, [](int kind) { return kind != GHOST_ITEM && kind != GHOST_TRAP; });
}
Avatar getPixesGhostByID(const Value& id) {
    return find(id, [](int) { return true; });
}
Avatar getPixesTrapById(const Value& id) {
    return find(id, [](int kind) { return kind == GHOST_TRAP; });
}
Avatar getPixesFollowerById(const Value& id) {
    return find(id, [](int kind) { return kind == GHOST_FOLLOWER; });
}

// The own figure is not in this list, so it is not counted.
int PlayerGhostCount() {
    return static_cast<int>(
        std::ranges::count_if(world().figures, [](const FigureRef& figure) { return figure->kind == GHOST_PLAYER && figure->drawn(); }));
}

void selectSomeOne(const Value& id) {
    FigureRef figure = world().find(id);
    if (!figure || figure->flag(net_not_selected)) return;
    if (figure->walks()) {                         // a drop is picked up, and whoever is selected stays so
        // The old mark goes before the new one is set, so selecting the same figure again leaves
        // it with one mark.
        if (FigureRef before = world().find(world().selected)) before->remEffect("selected");
        world().selected = figure->id;
        figure->addEffect("selected", 0, -1, {}, 0);
    }
    // Comes last, so that a listener already finds the new selection. It is raised for a drop too,
    // and for whoever was selected before.
    NativeEvents::raise(EVENT::HOSTEVENT_SELECT_SOME_ONE, figure->id);
}

Value ghostAt(Vec2 point) {
    const Figure* best = nullptr;
    int depth = 0;
    for (const FigureRef& figure : world().figures) {
        if (!figure->sprite.visible() || figure->motion.dead() || figure->kind == GHOST_TRAP || figure->flag(net_not_selected)) continue;
        Vec2 at = figure->sprite.toLocal(point);
        // In the sprite's own coordinates. The box of a walking figure begins 8 below its feet and
        // ends at its height, as the added tile half and 8 cancel out.
        Rect box = figure->kind == GHOST_ITEM ? Rect{-6, -6, 56, 56}
                                              : Rect{5, -TILE_CENTER_HEIGHT - 8, 60, figure->height() + TILE_CENTER_HEIGHT + 8};
        if (!box.contains(at)) continue;
        // Drops are pushed far back, so that a figure standing over one is taken first. At equal
        // depth the earlier in the list stays.
        int z = figure->sprite.z() + (figure->kind == GHOST_ITEM ? -100000 : 0);       // who stands in front is meant
        if (!best || z > depth) {
            best = figure.get();
            depth = z;
        }
    }
    return best ? Value(best->id) : Value();
}

void castSkill(const Value& ownerId, int direction, float x, float y, int kind, int effect, double delay, double total, double fifth,
               double sixth) {
    FigureRef owner = world().find(ownerId);
    WorldMap* map = world().map.get();
    if (!owner || !owner->sprite || !map || effect <= 0) return;
    Cast cast{effect, delay, total};
    Vec2 own = owner->motion.position();
    Vec2 target = x != 0 || y != 0 ? map->logicPosToPixesPos(x, y) : own;
    const bool above = fifth > 0;                  // of the kinds that have a layer
    switch (kind) {
        case EffectKind::OnBody: playOnBody(cast, *owner, above, sixth); break;
        case EffectKind::Spikes: playSpikes(cast, own, direction, static_cast<int>(fifth), sixth); break;
        case EffectKind::Flying:
        case EffectKind::FlyingToo: playFlying(cast, own, target); break;
        case EffectKind::Footprints: playFootprint(cast, own); break;
        case EffectKind::Following: play(cast, owner->sprite, onFigure(20), static_cast<int>(fifth)); break;
        // OnMap has no case of its own: it lands here together with numbers that no case knows.
        default: playOnMap(cast, sixth == 1 ? own : target, above);
    }
}

// Keeps just one time, so a second call before the first shake replaces it.
void shakeScene(double delay) { world().shakesAt = Clock::now() + delay; }

void remAllSkill() {
    // Goes over a copy, so that nothing a removal sets off can alter the list under the loop.
    // Lights still waiting for their delay are in it too.
    for (const Node& light : std::vector(lights())) light.remove();
}
// Effects hung on a figure by key are not in that list and stay.
void remAllEffect() { remAllSkill(); }

}  // namespace CCGhostManager
