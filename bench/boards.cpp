#include "engine/scene/Resources.h"
#include "geometry/BoardFile.h"
#include "geometry/BoardGeometry.h"
#include "match/board/MapInfo.h"
#include <benchmark/benchmark.h>

// What a match waits for before its first turn: the descriptions of all boards.
static void ReadDescriptions(benchmark::State& state)
{
    for (auto _ : state) {
        MapsInfo::SetFolder({});
        benchmark::DoNotOptimize(MapsInfo::IncludedMaps());
    }
}
BENCHMARK(ReadDescriptions)->Unit(benchmark::kMillisecond);

// What a board adds when it is shown.
static void ReadGeometry(benchmark::State& state)
{
    const std::string path = Resources::Root() + "/boards/classic.board";
    for (auto _ : state) benchmark::DoNotOptimize(BoardGeometry::Read(BoardFile::ReadGeometry(path)));
}
BENCHMARK(ReadGeometry)->Unit(benchmark::kMillisecond);
