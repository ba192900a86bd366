#include <benchmark/benchmark.h>
#include <grpcpp/create_channel.h>
#include <grpcpp/security/credentials.h>
#include <grpcpp/support/channel_arguments.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>
#include <vector>

#include "LocalBackend.h"
#include "core/Random.h"
#include "definition/identity.grpc.pb.h"
#include "definition/map.grpc.pb.h"
#include "definition/sync.grpc.pb.h"

namespace Orvanta {
namespace {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;
using Times = std::vector<double>;

// One game, with a connection of its own.
class Player {
public:
    Player(const LocalBackend& backend, int number) {
        grpc::ChannelArguments arguments;
        arguments.SetInt(GRPC_ARG_USE_LOCAL_SUBCHANNEL_POOL, 1);
        _channel = grpc::CreateCustomChannel(backend.Address().substr(strlen("https://")),
            grpc::SslCredentials({.pem_root_certs = backend.Certificate()}), arguments);
        identity::SignInRequest request;
        request.set_secret("player " + std::to_string(number) + std::string(32, '.'));
        identity::SignInResponse response;
        grpc::ClientContext context;
        identity::Identity::NewStub(_channel)->SignIn(&context, request, &response);
        _token = response.token();
    }

    void Play(int rounds, Times& times) {
        const auto sync = frontend::Sync::NewStub(_channel);
        const auto map = frontend::Map::NewStub(_channel);
        frontend::PostSingleModeRecordRequest run;
        run.set_docid("Prologue-01");
        run.set_matchtype("Stage");
        run.set_score(30);
        for (int i = 0; i < rounds; ++i) {
            Measure(times, [&](grpc::ClientContext& context) {
                frontend::SyncResponse response;
                return sync->Sync(&context, {}, &response);
            });
            Measure(times, [&](grpc::ClientContext& context) {
                frontend::PostSingleModeRecordResponse response;
                return map->PostSingleModeRecord(&context, run, &response);
            });
        }
    }

private:
    template <class Call>
    void Measure(Times& times, Call call) {
        std::this_thread::sleep_for(1ms * _random.Int(0, 200));
        grpc::ClientContext context;
        context.AddMetadata("token", _token);
        context.AddMetadata("call-id", std::to_string(times.size()));
        const auto start = Clock::now();
        if (!call(context).ok()) std::abort();
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }

    std::shared_ptr<grpc::Channel> _channel;
    std::string _token;
    Random _random;
};

// 200 players at once, each with ten calls a second. The aim: 99 of 100 calls take less than 20 ms.
void BackendCalls(benchmark::State& state) {
    constexpr int players = 200, rounds = 25;
    const std::string folder = std::filesystem::temp_directory_path() / "orvanta-backend-bench";
    std::filesystem::remove_all(folder);
    const LocalBackend backend({.Folder = folder});
    std::vector<Player> everybody;
    for (int i = 0; i < players; ++i) everybody.emplace_back(backend, i);
    Times all;
    for (auto _ : state) {
        std::vector<Times> times(players);
        std::vector<std::jthread> threads;
        for (int i = 0; i < players; ++i)
            threads.emplace_back([&, i] { everybody[size_t(i)].Play(rounds, times[size_t(i)]); });
        threads.clear();
        for (const Times& one : times) all.insert(all.end(), one.begin(), one.end());
    }
    std::ranges::sort(all);
    state.counters["median_ms"] = all[all.size() / 2];
    state.counters["of99_ms"] = all[all.size() * 99 / 100];
    std::filesystem::remove_all(folder);
}
BENCHMARK(BackendCalls)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Orvanta
