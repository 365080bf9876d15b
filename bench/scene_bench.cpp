// A busy screen: 2,000 visible nodes, 300 texts among them, of which some change each frame. Updated and drawn,
// against its drawing alone, which repeats the calls that the graphics library got for the last such frame.
#include <benchmark/benchmark.h>

#include <vector>

#include "core/clock.h"
#include "engine/actions.h"
#include "engine/textures.h"
#include "engine/view.h"
#include "engine/widgets.h"
#include "graphics.h"

namespace {

// Ten rows of ten cells with twenty nodes each, as in a shop or a bag.
void fill(Node root) {
    std::vector<uint8_t> pixels(16 * 16 * 4, 200);
    Textures::add("mark", 16, 16, pixels);
    // Twenty nodes a cell: the cell, two pictures, the stars' parent and its eight stars, four
    // nested nodes, a bar and three texts. open() insists on 2,000 in all, so a change here must
    // keep that sum.
    for (int i = 0; i < 100; ++i) {
        Node cell = root.add(Node::create("cell"));
        // The division is done in whole numbers before the cast: cell 37 is in column 7 of row 3,
        // at 793, 227.
        cell.setSize({110, 72}).setPosition(static_cast<float>(i % 10) * 113 + 2, static_cast<float>(i / 10) * 75 + 2);
        cell.add(Image::create("cell")).setAnchor({0, 0}).setSize({110, 72});
        cell.add(Image::create("item.3")).setSize({40, 40}).setPosition(24, 44);
        Node stars = cell.add(Node::create("stars")), tail = cell;
        stars.setPosition(52, 60);
        for (int star = 0; star < 8; ++star) stars.add(Image::create("mark")).setPosition(static_cast<float>(star) * 7, 0);
        // The bar and the texts hang four levels below their cell, so that the scene has depth as
        // well as breadth.
        for (int depth = 0; depth < 4; ++depth) tail = tail.add(Node::create());
        ProgressBar bar = tail.add(ProgressBar::create()).as<ProgressBar>();
        bar.setSize({50, 10}).setPosition(78, 10);
        tail.add(Text::create("回血丹", 16)).setPosition(76, 44);
        Text count = tail.add(Text::create("99", 12)).as<Text>(), price = tail.add(Text::create("2400钻石", 14)).as<Text>();
        count.setPosition(34, 30);
        price.setPosition(76, 26);
        // Up and down cancel out, so the stars never drift however long the benchmark runs.
        if (i % 2) stars.run(act::forever(act::sequence({act::moveBy(0.4, {0, 4}), act::moveBy(0.4, {0, -4})})));
        if (i % 3 == 0) count.every(0, [count, n = i](double) mutable { count.set(numberText(++n)); });
        // Each bar starts at its cell's number, climbs by one to 100 and falls back to 0, so its
        // width differs at each call.
        bar.every(0, [bar, percent = static_cast<float>(i)](double) mutable { bar.setPercent(percent = percent < 100 ? percent + 1 : 0); });
    }
}

void open(benchmark::State& state) {
    Clock::setManual(0, 1800000000);
    View::open({.window = false});
    // Only the difference is checked, since the root may bring nodes of its own.
    size_t before = scene::nodeCount();
    fill(scene::root());
    if (scene::nodeCount() - before != 2000) state.SkipWithError("the scene has another number of nodes");
    // Half a second goes by before the timing, so that first-time work stays out of it.
    for (int i = 0; i < 30; ++i) Clock::step(1 / 60.0), View::frame();
}

void close() {
    // The recorded calls hold pointers to the renderer and its textures, so they go before the
    // view does. This also resets silent, which would otherwise carry over into the next
    // benchmark.
    recorder = {};
    View::close();
    Clock::setReal();
}

void Frame(benchmark::State& state) {
    open(state);
    // Set after open(), so the first thirty frames are drawn in both variants.
    recorder.silent = state.range(0) != 0;
    for (auto _ : state) Clock::step(1 / 60.0), View::frame();
    close();
}
BENCHMARK(Frame)->ArgName("withoutDrawing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void DrawingAlone(benchmark::State& state) {
    open(state);
    // Exactly one frame is recorded. The closures call the library's functions directly, so
    // repeating them adds nothing to the list that is being walked.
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
