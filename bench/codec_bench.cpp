// A bag of 2,000 items: bytes into values, against the generated class of the same message.
#include <benchmark/benchmark.h>

#include "bag.pb.h"
#include "engine/files.h"
#include "native/codec.h"

namespace {

// Ids repeat while realids do not: slot 301 gets id I3100001 like slot 1, realid
// yy_s2_16800000000301, count 5 and strengthenlv 1. Both benchmarks start from these same bytes,
// so their times compare.
std::string bag() {
    msg::InitItemsControlerResp bag;
    bag.set_type(1);
    for (int slot = 0; slot < 2000; ++slot) {
        // The message owns the item that it adds; the reference fills it in place.
        msg::Item& item = *bag.add_addlist();
        item.set_id("I3" + std::to_string(100000 + slot % 300));
        item.set_realid("yy_s2_" + std::to_string(16800000000000 + slot));
        item.set_count(1 + slot % 99);
        item.set_currentindexx(1);
        item.set_currentindexy(slot);
        item.set_isbinded(slot % 2);
        item.set_scorevp(slot * 37);
        item.set_strengthenlv(slot % 12);
        item.set_lasttime("0");
    }
    return bag.SerializeAsString();
}

void BagIntoGeneratedClass(benchmark::State& state) {
    std::string body = bag();
    for (auto _ : state) {
        // A new message each round, so its allocations and its freeing count too, and nothing is
        // reused.
        msg::InitItemsControlerResp read;
        benchmark::DoNotOptimize(read.ParseFromString(body));
    }
}
BENCHMARK(BagIntoGeneratedClass)->Unit(benchmark::kMicrosecond);

void BagIntoValues(benchmark::State& state) {
    std::string body = bag();
    MessageCodec codec;
    // Types are loaded before the timed loop, so that only decoding counts; a failure is reported
    // instead of a time.
    if (!codec.addTypes(Files::read("proto/message.pb").value_or(""))) return state.SkipWithError("no message types");
    for (auto _ : state) benchmark::DoNotOptimize(codec.decode("msg.InitItemsControlerResp", body));
}
BENCHMARK(BagIntoValues)->Unit(benchmark::kMicrosecond);

}  // namespace
