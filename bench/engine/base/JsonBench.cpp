/*
 * Times reading and writing JSON with nested objects. The describe macros list the fields of each
 * struct for the reader and the writer, and FullStore builds the data before the timed loops. The
 * text to read comes from WriteJson itself, so both directions work on the same content.
 */
#include <benchmark/benchmark.h>

#include <vector>

#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/TextId.h"

namespace json_bench {

using namespace engine;

struct PieceId : EntityId<PieceId> {
    using EntityId::EntityId;
};
struct Piece {
    PieceId Id;
    int Level = 0;
    DESCRIBED(Piece)
};
struct Box {
    std::string Name;
    float Weight = 0;
    bool IsOpen = false;
    std::vector<Piece> Pieces;
    DESCRIBED(Box)
};
struct Store {
    std::vector<Box> Boxes;
    DESCRIBED(Store)
};
DESCRIBE(Piece, Id, Level)
DESCRIBE(Box, Name, Weight, IsOpen, Pieces)
DESCRIBE(Store, Boxes)

/// 82,000 objects in 3 MB.
Store FullStore() {
    Store store;
    // With 4 pieces in each box this makes 16,400 + 65,600 = 82,000 objects, not counting the
    // store.
    for (int i = 0; i < 16'400; ++i) {
        Box box{"Box number " + std::to_string(i), 0.37f * static_cast<float>(i), i % 2 == 0, {}};
        for (int piece = 0; piece < 4; ++piece) box.Pieces.push_back({PieceId("piece" + std::to_string(piece)), i});
        store.Boxes.push_back(std::move(box));
    }
    return store;
}

void ReadObjects(benchmark::State& state) {
    std::string text = WriteJson(FullStore());
    for (auto _ : state) {
        // A new store each round, so that reading includes allocating the vectors and strings, and
        // freeing them counts too.
        Store store;
        ReadJson(text, "store.json", store);
        benchmark::DoNotOptimize(store.Boxes.data());
    }
    // Shows the size of the text beside the time, in millions of bytes.
    state.counters["MB"] = static_cast<double>(text.size()) / 1e6;
}
BENCHMARK(ReadObjects)->Unit(benchmark::kMillisecond)->Name("json/read 82,000 objects");

void WriteObjects(benchmark::State& state) {
    Store store = FullStore();
    for (auto _ : state) benchmark::DoNotOptimize(WriteJson(store));
}
BENCHMARK(WriteObjects)->Unit(benchmark::kMillisecond)->Name("json/write 82,000 objects");

}  // namespace json_bench
