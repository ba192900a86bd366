#include <benchmark/benchmark.h>

#include <filesystem>
#include <thread>

#include "BackendPlayer.h"
#include "BackendServer.h"
#include "core/Random.h"
#include "definition/map.grpc.pb.h"
#include "definition/sync.grpc.pb.h"

namespace Orvanta {
namespace {

using namespace std::chrono_literals;

void Play(BackendPlayer& player, int rounds) {
    Random random;
    const auto rest = [&random] { std::this_thread::sleep_for(1ms * random.Int(0, 200)); };
    frontend::PostSingleModeRecordRequest run;
    run.set_docid("Prologue-01");
    run.set_matchtype("Stage");
    run.set_score(30);
    for (int i = 0; i < rounds; ++i) {
        rest();
        player.Call(&frontend::Sync::Stub::Sync);
        rest();
        player.Call(&frontend::Map::Stub::PostSingleModeRecord, run);
    }
}

// Measures 200 clients at the same time, each with about ten calls a second. The goal is that 99 % of the
// calls take less than 20 ms.
void BackendCalls(benchmark::State& state) {
    constexpr int players = 200, rounds = 25;
    const std::string folder = std::filesystem::temp_directory_path() / "orvanta-backend-bench";
    std::filesystem::remove_all(folder);
    const BackendServer backend({.Folder = folder});
    std::vector<BackendPlayer> everybody;
    for (int i = 0; i < players; ++i) everybody.emplace_back(backend.Address(), backend.Certificate(), i);
    for (auto _ : state) {
        std::vector<std::jthread> threads;
        for (BackendPlayer& player : everybody) threads.emplace_back([&player] { Play(player, rounds); });
    }
    ResponseTimes all;
    for (const BackendPlayer& player : everybody) all.Add(player.Times);
    state.counters["median_ms"] = all.Percentile(50);
    state.counters["of99_ms"] = all.Percentile(99);
    std::filesystem::remove_all(folder);
}
BENCHMARK(BackendCalls)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Orvanta
