/*
 * Draws what drifts in the air, chosen by the map's look. No particle is stored: draw() works out
 * each place afresh from the clock, the particle's index and the camera, so nothing needs moving
 * between frames. The picture is painted at first use and then found by its name.
 */
#include "native/world/weather.h"

#include <cmath>

#include "core/clock.h"
#include "engine/scene/canvas.h"
#include "engine/scene/data.h"
#include "engine/scene/pictures.h"
#include "engine/textures.h"
#include "engine/view.h"
#include "native/art/brush.h"
#include "native/art/noise.h"
#include "native/world/world.h"

namespace {

struct Drift {
    std::string_view look;
    // So many on the screen at once, not on the whole map: draw() wraps them all into one screen's
    // room.
    int count;
    uint32_t color;
    Vec2 wind;                                     // points a second
    bool flutters;                                 // else it is a round light
};
// Upwards is positive in the wind: snow with -56 falls, dusk with 14 rises.
constexpr Drift kDrifts[] = {
    {"meadow", 14, 0xffc4d8, {34, -30}, true}, {"palace", 22, 0xffc4d8, {34, -30}, true}, {"bamboo", 9, 0xb8e080, {40, -34}, true},
    {"autumn", 16, 0xf09040, {46, -40}, true}, {"snow", 60, 0xffffff, {-18, -56}, false}, {"dusk", 18, 0xb8a8ff, {6, 14}, false},
    {"cave", 14, 0x90e8f0, {4, 10}, false},
};
constexpr int kSide = 16;

Picture pictureOf(const Drift& drift) {
    const std::string name = drift.flutters ? "art.petal" : "art.mote";
    if (!Textures::exists(name))
        Textures::paint(name, kSide, kSide, [flutters = drift.flutters](Painter& painter) {
            art::Brush brush(painter, {kSide / 2, kSide / 2});
            if (flutters) brush.part(art::Limb{{-2, 0}, {4.5f, 0}, 3.2f, 0.8f}, Color(), 0, 0.3f);
            else brush.glow(art::Oval{{0, 0}, 1.4f, 1.4f}, 5, Color());
        });
    return Pictures::find(name);
}

struct WeatherData : NodeData {
    WIDGET_DATA(WeatherData, Weather, NodeData)

    void settle() override { size = world().map ? world().map->size() : Size(); }

    // Each has its place on the map, and comes in again at the other side of the screen.
    void draw(Canvas& canvas, const Transform& at, Color) override {
        if (!world().map) return;
        const Drift* drift = std::ranges::find(kDrifts, world().map->file().look, &Drift::look);
        if (drift == std::end(kDrifts)) return;
        const Picture picture = pictureOf(*drift);
        // A margin of one picture's side all round lets a particle leave and come in again out of
        // sight.
        const Vec2 corner = at.inverse().apply(View::origin()) - Vec2{kSide, kSide};
        const Size room{View::visible().w + 2 * kSide, View::visible().h + 2 * kSide};
        const double seconds = Clock::now() / 1000;
        // Rounding down keeps negative places in range too: -30 in a length of 100 gives -30 + 100
        // = 70.
        auto wrapped = [](double place, float length) { return static_cast<float>(place - std::floor(place / length) * length); };
        for (int i = 0; i < drift->count; ++i) {
            auto own = [i](int which) { return art::chance(art::scramble(i, which, 11)); };
            // own(0) sets both pace and scale, so larger ones move faster: 0 gives 0.7 and 0.7, 1
            // gives 1.3 and 1.2.
            const double way = seconds * (0.7 + own(0) * 0.6);
            const float turn = wrapped(way * 1.6 + own(1) * art::kTurn, art::kTurn);
            const float scale = 0.7f + own(0) * 0.5f;
            // The corner is taken off before wrapping and added again after it, so a particle
            // stays put on the map while the camera moves, and shifts only by whole rooms.
            const Vec2 place = corner + Vec2{wrapped(own(2) * room.w + way * drift->wind.x + std::sin(turn) * 16 - corner.x, room.w),
                                             wrapped(own(3) * room.h + way * drift->wind.y - corner.y, room.h)};
            const float c = std::cos(turn) * scale, s = std::sin(turn) * scale;
            // Squeezes one axis to between 0.3 and 1, as if the petal tipped over.
            const float flat = drift->flutters ? 0.65f + 0.35f * std::sin(2 * turn) : 1;
            canvas.picture(picture, Transform{c, s, -s * flat, c * flat, place.x, place.y}.then(at), {-kSide / 2, -kSide / 2, kSide, kSide},
                           fade(Color::hex(drift->color), 0.9f));
        }
    }
};

}  // namespace

Node createWeather() {
    auto data = std::make_unique<WeatherData>();
    data->name = "weather";
    return scene::adopt(std::move(data));
}
