/*
 * Plays picture sequences, and a glow in their place, as child nodes of the node they belong to.
 * play() takes a frame list from getFrameData(), which keeps lists in the shared map "known",
 * finds the sheet of pictures and hands both to start(); playStandIn() comes to start() with the
 * glow and no list. The running effect holds no frame counter: draw() works out the frame from the
 * time since it began. With loops it removes itself in frame(), without them it goes on until
 * stop().
 */
#include "engine/effects.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "core/clock.h"
#include "core/json.h"
#include "engine/files.h"
#include "engine/scene/canvas.h"
#include "engine/scene/data.h"
#include "engine/scene/pictures.h"
#include "engine/textures.h"

namespace {

using Effects::FrameData;

std::map<std::string, std::shared_ptr<const FrameData>> known;

std::string pathOf(int group, int number) {
    constexpr const char* kFolders[] = {"cloth/", "weapon/", "wing/", "effect/"};
    return kFolders[std::clamp(group, 0, 3)] + std::to_string(number);
}

std::shared_ptr<const FrameData> read(const std::string& path) {
    auto text = Files::read(path + ".json");
    if (!text) return nullptr;
    std::string error;
    Value row = parseJson(*text, &error);
    auto data = std::make_shared<FrameData>();
    data->directionCount = std::max(1, row["directions"].i());
    if (row["seconds"].num() > 0) data->seconds = row["seconds"].num();
    for (const Value& frame : row["frames"].items()) {
        auto& fields = data->frames.emplace_back();
        // Entries 1 to 7 of the row become fields 0 to 6, the numbering that value() uses.
        for (int i = 0; i < 7; ++i) fields[static_cast<size_t>(i)] = frame[i + 1].i();
    }
    // Rounds down: 17 rows for 8 directions make 2 frames, and value() never reaches the last row.
    // Fewer rows than directions make 0, which is reported as unusable.
    data->frameCount = static_cast<int>(data->frames.size()) / data->directionCount;
    if (data->frameCount) return data;
    reportError("frame list \"" + path + ".json\" can't be used: " + (error.empty() ? "it has no frames" : error));
    return nullptr;
}

constexpr std::string_view kGlow = "effect.glow";

Picture glow() {
    constexpr int kSide = 64;
    if (!Textures::exists(kGlow)) {
        std::vector<uint8_t> pixels;
        for (int y = 0; y < kSide; ++y)
            for (int x = 0; x < kSide; ++x) {
                // Light falls from the middle with the square of the distance: halfway out it is
                // 0.5, which gives an alpha of 63. The corners lie beyond the radius, so max()
                // holds them at 0.
                float far = std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f) / 32, light = std::max(0.f, 1 - far);
                pixels.insert(pixels.end(), {255, 214, 140, static_cast<uint8_t>(255 * light * light)});
            }
        Textures::add(kGlow, kSide, kSide, pixels.data());
    }
    return Pictures::find(kGlow);
}

struct EffectData : NodeData {
    WIDGET_DATA(EffectData, Effect, NodeData)
    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    void frame(double) override;
    void drawGlow(Canvas& canvas, const Transform& at, Color tint);
    // The small addition keeps rounding from showing the previous frame: 0.3 / 0.1 comes out just
    // below 3 and would be cut to 2.
    double elapsed() const { return (Clock::now() - began) / 1000 + 1e-6; }
    double length() const { return frames ? frames->seconds * frames->frameCount : 0.8; }

    std::shared_ptr<const FrameData> frames;       // none: a stand-in
    Picture sheet;
    int direction = 0, loops = 0;
    double began = Clock::now();
    Handler<> ended;
};

EffectData* effectOn(const Node& node) {
    if (NodeData* data = node.data())
        for (NodeData* child : data->children)
            if (auto* effect = dynamic_cast<EffectData*>(child)) return effect;
    return nullptr;
}

// Called only for effects with loops, as start() asks for frames only then; with 0 loops the test
// would end it at once. It is removed before the handler runs, so the handler can start the next
// effect on the same node.
void EffectData::frame(double) {
    if (elapsed() < length() * loops) return;
    handle().remove();
    ended();
}

void EffectData::draw(Canvas& canvas, const Transform& at, Color tint) {
    if (loops && elapsed() >= length() * loops) return;        // a clone, which nobody ends
    if (parent && parent->additive) canvas.setState({canvas.state().gray, true});
    if (!frames) return drawGlow(canvas, at, tint);
    // Directions 5 to 7 are 3 to 1 mirrored, so a list needs no more than five. One that the list
    // lacks falls back to 0.
    int way = direction > 4 ? 8 - direction : direction, number = static_cast<int>(elapsed() / frames->seconds) % frames->frameCount;
    if (way >= frames->directionCount) way = 0;
    auto field = [&](int i) { return static_cast<float>(frames->value(way, number, i)); };
    Picture picture = sheet;
    bool turned = field(6) == 2;
    picture.turned = turned, picture.size = {field(2), field(3)};
    // A turned picture lies on its side in the sheet: a frame of 40 by 60 takes up 60 by 40 there.
    picture.part = turned ? Rect{field(0), field(1), field(3), field(2)} : Rect{field(0), field(1), field(2), field(3)};
    Transform middle{direction > 4 ? -1.f : 1.f, 0, 0, 1, size.w / 2, size.h / 2};
    // The list measures downwards from the middle, the canvas upwards: offset -50 and height 60
    // give a bottom of -10 and a top of 50.
    canvas.picture(picture, middle.then(at), {field(4), -field(5) - field(3), field(2), field(3)}, tint);
}

// Breathes, or swells and fades once for each loop.
void EffectData::drawGlow(Canvas& canvas, const Transform& at, Color tint) {
    // With loops a wave takes one length, 0.8 seconds for the glow; without them it takes two, so
    // it breathes at half the speed.
    auto share = static_cast<float>(std::fmod(elapsed() / length() / (loops ? 1 : 2), 1.0));
    float wave = std::sin(share * 3.14159265f), grown = loops ? 0.5f + share * 0.5f : 0.85f + 0.15f * wave;
    tint.a = static_cast<uint8_t>(static_cast<float>(tint.a) * (loops ? wave : 0.25f + 0.25f * wave));
    canvas.setState({canvas.state().gray, true});
    canvas.picture(sheet, at, {size.w * (1 - grown) / 2, size.h * (1 - grown) / 2, size.w * grown, size.h * grown}, tint);
}

void start(const Node& node, std::shared_ptr<const FrameData> frames, Picture sheet, Size size, Effects::Options options) {
    Effects::stop(node);
    auto data = std::make_unique<EffectData>();
    data->anchor = {0.5f, 0.5f};
    data->size = size;
    data->position = Vec2{node.width() / 2, node.height() / 2} + options.offset;
    data->frames = std::move(frames), data->sheet = std::move(sheet);
    // The second remainder is for negative directions: -1 becomes 7.
    data->direction = ((options.direction % 8) + 8) % 8, data->loops = std::max(0, options.loops), data->ended = std::move(options.ended);
    Node made = scene::adopt(std::move(data));
    node.add(made);
    scene::wantFrames(*made.data(), options.loops > 0);
}

}  // namespace

namespace Effects {

// Rows go direction by direction: with 8 frames each, direction 2, frame 3 is row 19. Outside the
// list the answer is 0.
int FrameData::value(int direction, int frame, int field) const {
    if (direction < 0 || direction >= directionCount || frame < 0 || frame >= frameCount || field < 0 || field > 6) return 0;
    return frames[static_cast<size_t>(direction * frameCount + frame)][static_cast<size_t>(field)];
}

std::shared_ptr<const FrameData> getFrameData(int group, int number) {
    std::string path = pathOf(group, number);
    auto found = known.find(path);
    if (found != known.end()) return found->second;
    auto data = read(path);
    if (data) known[path] = data;                  // a missing one may be downloaded
    return data;
}

// If the list or its sheet is missing, it returns false before start(), and an effect already
// running goes on.
bool play(Node node, int group, int number, Options options) {
    if (!node) return false;
    auto frames = getFrameData(group, number);
    Picture sheet = frames ? Pictures::find(pathOf(group, number) + ".png") : Picture();
    if (!sheet) return false;
    Size half;                                     // as far as any frame reaches from the middle
    for (const auto& f : frames->frames) {
        // The node must reach equally far to both sides, as draw() puts the origin in its middle:
        // offset -30 and width 50 reach 30, so it becomes 60 wide.
        auto reach = [&](float most, int from, int length) { return std::max({most, std::fabs(static_cast<float>(from)), std::fabs(static_cast<float>(from + length))}); };
        half = {reach(half.w, f[4], f[2]), reach(half.h, f[5], f[3])};
    }
    start(node, std::move(frames), std::move(sheet), {half.w * 2, half.h * 2}, std::move(options));
    return true;
}

void playStandIn(Node node, Options options) {
    if (!node) return;
    Size size;
    for (Node up = node; up && size.w < 1; up = up.parent()) size = up.size();     // an effect's own node has none
    // A node of 100 by 60 gets a glow of 130; one of 20 by 20 would get 26 and is raised to 40.
    float side = std::clamp(std::max(size.w, size.h) * 1.3f, 40.f, 220.f);
    start(node, nullptr, glow(), {side, side}, std::move(options));
}

// Asks anew after each removal, so it clears several effects too. Their "ended" handlers are not
// called.
void stop(Node node) { while (EffectData* effect = effectOn(node)) effect->handle().remove(); }
bool playing(Node node) { return effectOn(node); }

// A count of 1 means that only the map still holds the list; those of running effects stay.
void purge() { std::erase_if(known, [](const auto& entry) { return entry.second.use_count() <= 1; }); }

}  // namespace Effects
