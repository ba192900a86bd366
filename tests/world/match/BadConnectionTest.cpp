#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <numeric>

#include "agents/bots/BotController.h"
#include "core/Clock.h"
#include "core/Random.h"
#include "core/Text.h"
#include "match/GameManager.h"
#include "match/launch/GameLauncher.h"
#include "match/players/AgentManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/NetworkTransform.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "support/TestGames.h"

// Measures how a race over the network looks to its players. `--gtest_filter=BadConnections.*` prints the
// results.

namespace Orvanta {
namespace {

constexpr int PlayerCount = 4;  // the first is the host

struct DrawnRunner {
    double Tick;    // the tick that was shown
    Vector3 Place;  // where the runner was drawn
};

struct WatchedGame final : TestGame {
    Task<bool> Entry;
    // By tick, for the runners that this game moves itself.
    std::map<PlayerRef, std::map<int, Vector3>> SimulatedPositions;
    std::map<PlayerRef, std::vector<DrawnRunner>> Drawn;
    std::map<PlayerRef, std::map<float, int>> Health;  // the frame in which the runner first had this health

    void Record() {
        const NetworkRunner* session = NetworkRunner::Current();
        for (const OVHeroController* runner : AgentManager::AllAgents()) {
            const NetworkObject& object = *runner->NetObject();
            Health[object.InputAuthority()].try_emplace(runner->CurrentHp, Time().FrameCount());
            const bool isSimulatedHere = object.HasStateAuthority() || object.HasInputAuthority();
            if (isSimulatedHere)
                SimulatedPositions[object.InputAuthority()][session->Tick()] = object.Object().Position();
            const double tick = isSimulatedHere ? session->Tick() : session->RemoteMoment().Tick();
            const GameObject* drawn = object.Object().Get<NetworkTransform>()->DrawnObject();
            Drawn[object.InputAuthority()].push_back({tick, drawn->Position()});
        }
    }
};

struct Figures {
    double SecondsUntilStart = 0;
    int Stayed = 0;  // players who stayed to the end
    // Percentage of the ticks in which a client and the host had the client's runner in different places.
    double PercentMispredicted = 0;
    // By how many cells the drawn movement of a runner in one frame exceeded, or fell short of, his real
    // movement around that time: the largest difference, and the number of visible ones in a minute.
    float OwnJump = 0, OthersJump = 0;
    double OthersUneven = 0;
    double HitDelay = 0;     // seconds until a player sees that he was hit
    double TicksBehind = 0;  // by how many ticks a client shows other runners later than the host
};

class Race : public TestGames<WatchedGame> {
public:
    explicit Race(ConnectionQuality connection) : TestGames(connection) {
        for (int i = 0; i < PlayerCount; ++i) {
            Add().On([&] {
                RulesRandom() = Random(uint32_t(i));
                *BotController::Autoplay = true;
                const std::string map = "Clock Tower";
                (*this)[i].Entry = GameLauncher::Instance().OnEnterRoom(
                    {.MapDocId = "Orvanta-" + map, .MapCreatorId = "Orvanta", .MapName = map},
                    i ? SessionMode::Client : SessionMode::Host, CreateTransport(i));
            });
        }
        RunFrames(100);
        (*this)[0].On([] { (*GameManager::Instance)->StartGame(); });
    }

    Figures Run() {
        Figures figures;
        const auto isRunning = [] { return OV::CurrentPhase() == GamePhase::Running; };
        for (; !(*this)[0].On(isRunning) && figures.SecondsUntilStart < 60;
             figures.SecondsUntilStart += 1. / 60)
            RunFrames(1);
        RunFrames(60);
        int ticks = 0;
        for (; ticks < 3600 && (*this)[0].On(isRunning); ++ticks) {
            RunFrames(1);
            for (int i = 0; i < Count(); ++i) (*this)[i].On([&] { (*this)[i].Record(); });
            const int hostTick = (*this)[0].On([] { return NetworkRunner::Current()->Tick(); });
            const double shownTick =
                (*this)[1].On([] { return NetworkRunner::Current()->RemoteMoment().Tick(); });
            figures.TicksBehind += hostTick - shownTick;
        }
        figures.TicksBehind /= ticks;
        figures.Stayed = int((*this)[0].On([] { return NetworkRunner::Current()->Players().size(); }));
        for (int i = 1; i < Count(); ++i) AddFiguresOf((*this)[i], figures);
        figures.OthersUneven *= 3600. / ticks / (PlayerCount * (PlayerCount - 1));
        return figures;
    }

private:
    using PositionsByTick = std::map<int, Vector3>;

    void AddFiguresOf(WatchedGame& game, Figures& figures) {
        const PlayerRef self = game.On([] { return NetworkRunner::Current()->LocalPlayer(); });
        for (const auto& [player, drawn] : game.Drawn) {
            const PositionsByTick& truth = (*this)[0].SimulatedPositions[player];
            for (size_t i = 1; i < drawn.size(); ++i) {
                const bool isOwn = player == self;
                // A client learns late what has happened to its own runner.
                const float deviation = DeviationOf(
                    drawn[i].Place - drawn[i - 1].Place, truth, int(drawn[i].Tick), isOwn ? 20 : 3);
                float& worst = isOwn ? figures.OwnJump : figures.OthersJump;
                worst = std::max(worst, deviation);
                figures.OthersUneven += !isOwn && deviation > 0.05f;
            }
        }
        std::vector<double> delays;
        for (const auto& [health, frame] : game.Health[self])
            if (const auto hit = (*this)[0].Health[self].find(health); hit != (*this)[0].Health[self].end())
                delays.push_back((frame - hit->second) / 60.);
        figures.HitDelay =
            std::max(figures.HitDelay, std::reduce(delays.begin(), delays.end()) / double(delays.size()));

        const PositionsByTick &here = game.SimulatedPositions[self],
                              &truth = (*this)[0].SimulatedPositions[self];
        const auto isElsewhere = [&](const auto& at) {
            return truth.contains(at.first) && Distance(at.second, truth.at(at.first)) > 0.05f;
        };
        figures.PercentMispredicted +=
            100. * double(std::ranges::count_if(here, isElsewhere)) / double(here.size()) / (PlayerCount - 1);
    }

    // Returns how far a step lies outside the range of the real steps around a tick.
    static float DeviationOf(Vector3 step, const PositionsByTick& truth, int tick, int ticksAround) {
        Vector3 smallest{9, 9}, largest{-9, -9};
        for (int at = tick - ticksAround; at <= tick + ticksAround; ++at) {
            if (!truth.contains(at) || !truth.contains(at - 1)) return 0;  // he wasn't there all the time
            const Vector3 realStep = truth.at(at) - truth.at(at - 1);
            smallest = {std::min(smallest.x, realStep.x), std::min(smallest.y, realStep.y)};
            largest = {std::max(largest.x, realStep.x), std::max(largest.y, realStep.y)};
        }
        return std::max({smallest.x - step.x, step.x - largest.x, smallest.y - step.y, step.y - largest.y});
    }
};

TEST(BadConnections, StillAllowASmoothRace) {
    const struct {
        const char* name;
        ConnectionQuality connection;
        Figures limits;
    } cases[] = {
        {"perfect", {}, {5, 4, 1, 0.2f, 0.05f, 0, 0.04, 2.5}},
        {"50 ms each way", {.Delay = 0.05}, {5, 4, 10, 0.5f, 0.05f, 0, 0.1, 6.5}},
        {"100 ms each way, 20 ms jitter, 5 % loss", {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.05},
            {6, 4, 12, 0.5f, 0.4f, 6, 0.2, 14}},
    };
    for (const auto& [name, connection, limits] : cases) {
        const Figures figures = Race(connection).Run();
        const std::string summary = Format(
            "{0}: the race begins after {1:F1} s; {2:F1} % elsewhere; own jump {3:F2}; others' {4:F2}, "
            "{5:F1} a minute; hurt after {6:F2} s; {7:F1} ticks behind",
            name, figures.SecondsUntilStart, figures.PercentMispredicted, figures.OwnJump, figures.OthersJump,
            figures.OthersUneven, figures.HitDelay, figures.TicksBehind);
        std::puts(summary.c_str());
        EXPECT_EQ(figures.Stayed, PlayerCount) << summary;
        EXPECT_LE(figures.SecondsUntilStart, limits.SecondsUntilStart) << summary;
        EXPECT_LE(figures.PercentMispredicted, limits.PercentMispredicted) << summary;
        EXPECT_LE(figures.OwnJump, limits.OwnJump) << summary;
        EXPECT_LE(figures.OthersJump, limits.OthersJump) << summary;
        EXPECT_LE(figures.OthersUneven, limits.OthersUneven) << summary;
        EXPECT_LE(figures.HitDelay, limits.HitDelay) << summary;
        EXPECT_LE(figures.TicksBehind, limits.TicksBehind) << summary;
    }
}

}  // namespace
}  // namespace Orvanta
