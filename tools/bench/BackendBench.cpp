/*
 * Puts a backend under the load of many players at once and reports how long their calls take. The
 * server runs on an empty temporary folder, and the players are created and signed in one after
 * the other before the measured loop. Then each plays on its own thread, and their response times
 * are merged once the threads have ended.
 */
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
    // The pause averages about 100 ms. A round has two pauses and two calls, which gives about ten
    // calls a second.
    const auto pause = [&random] { std::this_thread::sleep_for(1ms * random.Int(0, 200)); };
    frontend::PostSingleModeRecordRequest run;
    run.set_docid("Prologue-01");
    run.set_matchtype("Stage");
    run.set_score(30);
    for (int i = 0; i < rounds; ++i) {
        pause();
        player.Call(&frontend::Sync::Stub::Sync);
        pause();
        player.Call(&frontend::Map::Stub::PostSingleModeRecord, run);
    }
}

// Measures 200 clients at the same time, each with about ten calls a second. The goal is that 99 % of the
// calls take less than 20 ms.
void BackendCalls(benchmark::State& state) {
    constexpr int playerCount = 200, rounds = 25;
    const std::string folder = std::filesystem::temp_directory_path() / "orvanta-backend-bench";
    std::filesystem::remove_all(folder);
    const BackendServer backend({.Folder = folder});
    std::vector<BackendPlayer> players;
    for (int i = 0; i < playerCount; ++i) players.emplace_back(backend.Address(), backend.Certificate(), i);
    for (auto _ : state) {
        // Leaving the loop body joins the threads, so the times below are read without a lock.
        std::vector<std::jthread> threads;
        for (BackendPlayer& player : players) threads.emplace_back([&player] { Play(player, rounds); });
    }
    ResponseTimes all;
    for (const BackendPlayer& player : players) all.Add(player.Times);
    state.counters["median_ms"] = all.Percentile(50);
    state.counters["p99_ms"] = all.Percentile(99);
    std::filesystem::remove_all(folder);
}
BENCHMARK(BackendCalls)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Orvanta
