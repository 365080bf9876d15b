// A busy screen: 2,000 visible nodes, 300 texts among them, of which some change each frame. Updated and drawn,
// against its drawing alone, which repeats the calls that the graphics library got for the last such frame.
#include <SDL.h>
#include <benchmark/benchmark.h>
#include <dlfcn.h>

#include <functional>
#include <vector>

#include "core/clock.h"
#include "engine/actions.h"
#include "engine/textures.h"
#include "engine/view.h"
#include "engine/widgets.h"

namespace {

struct Recorder {
    std::vector<std::function<int()>> calls;
    bool on = false, silent = false;               // silent: nothing is drawn, so that only our own work is left
} recorder;

template <class Call> int pass(const Call& call) {
    if (recorder.on) recorder.calls.push_back(call);
    return recorder.silent ? 0 : call();
}

}  // namespace

// These stand before the library's own and hand on to them.
#define REAL(f) static const auto real = reinterpret_cast<decltype(&f)>(dlsym(RTLD_NEXT, #f))
extern "C" {
int SDL_SetTextureColorMod(SDL_Texture* texture, Uint8 r, Uint8 g, Uint8 b) {
    REAL(SDL_SetTextureColorMod);
    return pass([=] { return real(texture, r, g, b); });
}
int SDL_SetTextureAlphaMod(SDL_Texture* texture, Uint8 a) {
    REAL(SDL_SetTextureAlphaMod);
    return pass([=] { return real(texture, a); });
}
int SDL_SetTextureBlendMode(SDL_Texture* texture, SDL_BlendMode mode) {
    REAL(SDL_SetTextureBlendMode);
    return pass([=] { return real(texture, mode); });
}
int SDL_SetRenderDrawBlendMode(SDL_Renderer* renderer, SDL_BlendMode mode) {
    REAL(SDL_SetRenderDrawBlendMode);
    return pass([=] { return real(renderer, mode); });
}
int SDL_SetRenderDrawColor(SDL_Renderer* renderer, Uint8 r, Uint8 g, Uint8 b, Uint8 a) {
    REAL(SDL_SetRenderDrawColor);
    return pass([=] { return real(renderer, r, g, b, a); });
}
int SDL_RenderClear(SDL_Renderer* renderer) {
    REAL(SDL_RenderClear);
    return pass([=] { return real(renderer); });
}
int SDL_RenderSetClipRect(SDL_Renderer* renderer, const SDL_Rect* clip) {
    REAL(SDL_RenderSetClipRect);
    return pass([=, on = clip != nullptr, rect = clip ? *clip : SDL_Rect()] { return real(renderer, on ? &rect : nullptr); });
}
int SDL_RenderFillRectF(SDL_Renderer* renderer, const SDL_FRect* area) {
    REAL(SDL_RenderFillRectF);
    return pass([=, area = *area] { return real(renderer, &area); });
}
int SDL_RenderCopy(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from, const SDL_Rect* to) {
    REAL(SDL_RenderCopy);
    return pass([=, from = *from, to = *to] { return real(renderer, texture, &from, &to); });
}
int SDL_RenderCopyF(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from, const SDL_FRect* to) {
    REAL(SDL_RenderCopyF);
    return pass([=, from = *from, to = *to] { return real(renderer, texture, &from, &to); });
}
int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices, int count, const int* order, int orderCount) {
    REAL(SDL_RenderGeometry);
    if (!recorder.on) return recorder.silent ? 0 : real(renderer, texture, vertices, count, order, orderCount);
    return pass([=, v = std::vector(vertices, vertices + count), o = std::vector(order, order + orderCount)] {
        return real(renderer, texture, v.data(), count, o.data(), orderCount);
    });
}
void SDL_RenderPresent(SDL_Renderer* renderer) {
    REAL(SDL_RenderPresent);
    pass([=] { return real(renderer), 0; });
}
}

namespace {

// Ten rows of ten cells with twenty nodes each, as in a shop or a bag.
void fill(Node root) {
    std::vector<uint8_t> pixels(16 * 16 * 4, 200);
    Textures::add("mark", 16, 16, pixels);
    for (int i = 0; i < 100; ++i) {
        Node cell = root.add(Node::create("cell"));
        cell.setSize({110, 72}).setPosition(static_cast<float>(i % 10) * 113 + 2, static_cast<float>(i / 10) * 75 + 2);
        cell.add(Image::create("cell")).setAnchor({0, 0}).setSize({110, 72});
        cell.add(Image::create("item.3")).setSize({40, 40}).setPosition(24, 44);
        Node stars = cell.add(Node::create("stars")), tail = cell;
        stars.setPosition(52, 60);
        for (int star = 0; star < 8; ++star) stars.add(Image::create("mark")).setPosition(static_cast<float>(star) * 7, 0);
        for (int depth = 0; depth < 4; ++depth) tail = tail.add(Node::create());
        ProgressBar bar = tail.add(ProgressBar::create()).as<ProgressBar>();
        bar.setSize({50, 10}).setPosition(78, 10);
        tail.add(Text::create("回血丹", 16)).setPosition(76, 44);
        Text count = tail.add(Text::create("99", 12)).as<Text>(), price = tail.add(Text::create("2400钻石", 14)).as<Text>();
        count.setPosition(34, 30);
        price.setPosition(76, 26);
        if (i % 2) stars.run(act::forever(act::sequence({act::moveBy(0.4, {0, 4}), act::moveBy(0.4, {0, -4})})));
        if (i % 3 == 0) count.every(0, [count, n = i](double) mutable { count.set(numberText(++n)); });
        bar.every(0, [bar, percent = static_cast<float>(i)](double) mutable { bar.setPercent(percent = percent < 100 ? percent + 1 : 0); });
    }
}

void open(benchmark::State& state) {
    Clock::setManual(0, 1800000000);
    View::open({.window = false});
    size_t before = scene::nodeCount();
    fill(scene::root());
    if (scene::nodeCount() - before != 2000) state.SkipWithError("the scene has another number of nodes");
    for (int i = 0; i < 30; ++i) Clock::step(1 / 60.0), View::frame();
}

void close() {
    recorder = {};
    View::close();
    Clock::setReal();
}

void Frame(benchmark::State& state) {
    open(state);
    recorder.silent = state.range(0) != 0;
    for (auto _ : state) Clock::step(1 / 60.0), View::frame();
    close();
}
BENCHMARK(Frame)->ArgName("withoutDrawing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void DrawingAlone(benchmark::State& state) {
    open(state);
    recorder.on = true;
    View::frame();
    recorder.on = false;
    for (auto _ : state)
        for (const auto& call : recorder.calls) call();
    state.counters["calls"] = static_cast<double>(recorder.calls.size());
    close();
}
BENCHMARK(DrawingAlone)->Unit(benchmark::kMicrosecond);

}  // namespace
