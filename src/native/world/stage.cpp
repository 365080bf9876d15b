// The layers on which the map is shown, and the camera that follows the player's figure.
#include <cmath>

#include "core/clock.h"
#include "engine/view.h"
#include "native/world/ground.h"
#include "native/world/weather.h"
#include "native/world/world.h"

namespace {

struct Nodes { Node view, floor, drops, figures, above; } nodes;

constexpr float kSoft = 170;                       // points over which the camera comes to rest at the map's border

float clampSoftly(float at, float low, float high) {
    if (low >= high) return (low + high) / 2;
    float reach = std::min(kSoft, (high - low) / 2);
    auto ease = [&](float inside) {                // from the border: comes to rest on it
        if (inside >= reach) return inside;
        float share = std::max(0.f, (inside + reach) / (2 * reach));
        return reach * share * share;
    };
    return at - low < high - at ? low + ease(at - low) : high - ease(high - at);
}

// A few quick swings that die away.
Vec2 tremor() {
    constexpr double kLasts = 320, kReach = 9;     // ms, points
    if (!world().shakesAt) return {};
    double since = Clock::now() - *world().shakesAt;
    if (since < 0 || since > kLasts) return {};
    double reach = kReach * (1 - since / kLasts);
    return {static_cast<float>(std::sin(since / 17) * reach / 2), static_cast<float>(std::cos(since / 13) * reach)};
}

Nodes& stage() {
    if (nodes.view) return nodes;
    // A figure's sprite stands on the middle of its tile, while its feet are half a tile to the right and below.
    constexpr Vec2 kFeet{-Const::TILE_CENTER_WIDTH, Const::TILE_CENTER_HEIGHT};
    Node view = nodes.view = Node::create("world");
    view.add(createGround(), 0);
    nodes.floor = view.add(Node::create("floor"), 1);
    nodes.drops = view.add(Node::create("drops"), 2).setPosition(kFeet);
    nodes.figures = view.add(Node::create("figures"), 3).setPosition(kFeet);
    nodes.above = view.add(Node::create("above"), 4);
    view.add(createWeather(), 5);
    view.onExit([view] { view.detach(); });        // a scene that ends does not take the world with it
    return nodes;
}

}  // namespace

World& world() {
    static World world;
    return world;
}

namespace Stage {

Node view() { return stage().view; }
Node floor() { return stage().floor; }
Node drops() { return stage().drops; }
Node figures() { return stage().figures; }
Node above() { return stage().above; }
int depth(float y) { return 1000 - static_cast<int>(y); }

void look(Vec2 at) {
    const WorldMap* map = world().map.get();
    if (!map) return;
    Size shown = View::visible();
    Size whole = map->size();
    Vec2 camera{clampSoftly(at.x, shown.w / 2, whole.w - shown.w / 2), clampSoftly(at.y, shown.h / 2, whole.h - shown.h / 2)};
    Vec2 place = View::centre() - camera + tremor();
    view().setPosition(std::round(place.x), std::round(place.y));
}

// Whom the own figure fights is to be seen: the one selected, else a boss close by, who is not yet under the screen's edge.
static const Figure* opponent(Vec2 own) {
    constexpr float kClose = 0.4f;                 // of the screen's width
    auto fights = [](const Figure& figure) { return figure.isFoe() && !figure.motion.dead(); };
    if (FigureRef chosen = world().find(world().selected); chosen && fights(*chosen)) return chosen.get();
    const Figure* nearest = nullptr;
    float least = View::visible().w * kClose;
    for (const FigureRef& figure : world().figures) {
        if (!fights(*figure) || !figure->isBoss()) continue;
        const Vec2 away = figure->motion.position() - own;
        if (const float far = std::hypot(away.x, away.y); far < least) {
            nearest = figure.get();
            least = far;
        }
    }
    return nearest;
}

// The camera goes towards a foe who would stand under the controls, as far as the own figure does not end there instead. Names
// need room above the figures, where the grid of icons begins.
void watchFight(double ms) {
    constexpr double kTurns = 400;                 // ms
    constexpr Size kSight{0.45f, 0.4f};            // this and the others: shares of the screen, from its centre
    struct Way { float clear, most; };             // what the controls leave free, and how far the camera may go
    constexpr Way kAside{0.2f, 0.12f}, kUp{0.06f, 0.14f}, kDown{0.28f, 0.03f};
    auto beyond = [](float far, float size, Way way) { return std::clamp(std::abs(far) - size * way.clear, 0.f, size * way.most); };

    const Vec2 own = world().own->motion.position();
    const Size screen = View::visible();
    Vec2 wanted;
    if (const Figure* foe = opponent(own)) {
        const Vec2 away = foe->motion.position() - own;
        if (std::abs(away.x) < screen.w * kSight.w && std::abs(away.y) < screen.h * kSight.h)
            wanted = {std::copysign(beyond(away.x, screen.w, kAside), away.x),
                      away.y > 0 ? beyond(away.y, screen.h, kUp) : -beyond(away.y, screen.h, kDown)};
    }
    Vec2& aside = world().aside;
    aside = aside + (wanted - aside) * static_cast<float>(std::min(1.0, ms / kTurns));
    look(own + aside);
}

}  // namespace Stage
