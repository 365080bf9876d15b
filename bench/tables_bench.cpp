// How long the item table takes to load, beside the JSON library's own parse of the same text, and a look-up by id.
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

#include <cstdio>
#include <memory>

#include "app/manager/config/GameConfigManager.h"
#include "core/json.h"

namespace {

constexpr int kRows = 50000;

std::string itemId(int number) {
    char id[16];
    // Number 42 gives I2000042: eight characters and the closing zero, well within the buffer.
    std::snprintf(id, sizeof id, "I%07d", 2000000 + number);
    return id;
}

// A JSON object of kRows items, each under its own id. Row 1000 has the id I2001000, quality 5
// and, from 1000 % 997, a needLv of 3, so that neighbouring rows differ.
std::string itemFile() {
    std::string all = "{\n";
    for (int i = 0; i < kRows; ++i) {
        std::string id = itemId(i), n = std::to_string(i % 997);
        // The comma goes before each row but the first, since JSON allows none after the last.
        all += (i ? ",\n\"" : "\"") + id + R"(": {"id": ")" + id + R"(", "quality": )" + std::to_string(i % 6 + 1) + R"(, "needLv": )" + n +
               R"(, "needZSLv": 0, "needMaster": 0, "canUse": 1, "useMPId": ["M_HpAdd"], "useMPPar": [[)" + n +
               R"(]], "cdGroup": "HpAdd", "cdTime": 1000, "maxNum": 999, "isPut": 1, "isSaleNPC": 1, "isDiscard": 1, "salePrice": )" + n +
               R"(, "type": 21, "type2": 2100, "deReceive": "I2300001,7", "deConsum": 100, "name": ["回血丹·)" + n +
               R"("], "iconId": [210001], "hotBarAble": 1, "desc": ["服用后立即恢复生命)" + n +
               R"(点"], "desc2": ["战斗中也可服用"], "getWay": "【产出途径】元宝商城"})";
    }
    return all + "\n}\n";
}

void LoadItems(benchmark::State& state) {
    const std::string text = itemFile();
    for (auto _ : state) {
        // Both the parsing and the table's taking over of the rows are timed.
        GameConfigManager::itemConfigs.setRows(parseJson(text));
        state.PauseTiming();
        // Emptied while the clock stands, so freeing the rows is not counted and the next round
        // starts without them.
        GameConfigManager::itemConfigs.drop();
        std::string large(100000, ' ');            // has the allocator tidy up what was freed, before the clock runs again
        benchmark::DoNotOptimize(large.data());
        state.ResumeTiming();
    }
    // Gives a rate in bytes, to be held against that of the library alone.
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}
BENCHMARK(LoadItems)->Unit(benchmark::kMillisecond);

void ParseWithTheLibraryAlone(benchmark::State& state) {
    const std::string text = itemFile();
    for (auto _ : state) {
        // On the heap, so that reset() can free it while the clock stands; a local document would
        // be destroyed after timing had resumed.
        auto document = std::make_unique<rapidjson::Document>();
        document->Parse(text.data(), text.size());
        // Using the result keeps the compiler from dropping the parse; the call needs an object at
        // the root, as itemFile() makes it.
        benchmark::DoNotOptimize(document->MemberCount());
        state.PauseTiming();
        document.reset();
        state.ResumeTiming();
    }
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}
BENCHMARK(ParseWithTheLibraryAlone)->Unit(benchmark::kMillisecond);

void LookUpAnItem(benchmark::State& state) {
    GameConfigManager::itemConfigs.setRows(parseJson(itemFile()));
    // The keys are made beforehand, so that the loop times the look-up and not the formatting of
    // ids.
    std::vector<Value> ids;
    // 7919 shares no factor with kRows, so the 1,024 ids are all different and lie scattered over
    // the table: i = 7 gives row 5433.
    for (int i = 0; i < 1024; ++i) ids.push_back(itemId(i * 7919 % kRows));
    size_t next = 0;
    // After the last id it begins again with the first.
    for (auto _ : state) benchmark::DoNotOptimize(GameConfigManager::itemConfigs[ids[next++ % ids.size()]]);
    GameConfigManager::itemConfigs.drop();
}
BENCHMARK(LookUpAnItem);

}  // namespace
