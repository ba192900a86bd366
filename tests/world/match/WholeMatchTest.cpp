#include <gtest/gtest.h>

#include <random>

#include "agents/bots/BotController.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "loop/Frame.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/launch/GameLauncher.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "simulation/hero/OVHeroController.h"
#include "support/FuzzTime.h"
#include "support/LoopbackTransport.h"

namespace Orvanta {
namespace {

// What one of those who take part sees of the match.
struct Witness final : Listener<GamePhaseChangedEvent> {
    GamePhase Phase = GamePhase::None;
    std::vector<PlayerRef> Places;

    Witness() { StartListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override {
        Phase = event.Phase;
        if (Phase != GamePhase::GameResult) return;
        for (const InactivePlayer& one : PlayerManager::RankOrderedPlayers(ModeType::Main))
            Places.push_back(one.PlayerRef);
    }
};

// Several whole games in one process, from the way into the session to its end. The first is the host.
class Gathering {
public:
    template <class Code>
    auto On(int number, const Code& code) {
        const Peer::Scope scope(_games[size_t(number)]->Own);
        return code();
    }

    Gathering(int people, LineQuality quality, uint32_t seed) : _network(quality, seed) {
        for (int i = 0; i < people; ++i) Add();
        On(0, [seed] { RulesRandom() = Random(seed); });
    }
    ~Gathering() {
        while (!_games.empty()) _games.pop_back();  // clients first, as in life
    }

    void Add() {
        const bool isHost = _games.empty();
        Game& game = *_games.emplace_back(std::make_unique<Game>());
        const Peer::Scope scope(game.Own);
        Time().Drive({});
        DataManager::Load();
        *BotController::Autoplay = true;
        game.Saw.emplace();
        game.Entry = GameLauncher::Instance().OnEnterRoom(
            {.MapDocId = "Orvanta-Clock Tower", .MapCreatorId = "Orvanta", .MapName = "Clock Tower"},
            isHost ? SessionMode::Host : SessionMode::Client,
            isHost ? _network.Listen() : _network.Connect());
    }

    void RunFrames(int count) {
        for (; count > 0; --count) {
            _network.Advance(1. / 60);
            for (const auto& game : _games) {
                const Peer::Scope scope(game->Own);
                ++game->FramesDue;
                if (game->FramesOfRest > 0 && --game->FramesOfRest > 0) continue;
                RunFrame(std::exchange(game->FramesDue, 0) / 60.);
            }
        }
    }
    void StandStill(int number, double seconds) { _games[size_t(number)]->FramesOfRest = int(seconds * 60); }
    void Leave(int number) {
        On(number, [] {
            if (NetworkRunner* session = NetworkRunner::Current(); session && !session->IsEnding())
                session->Shutdown();
        });
    }
    bool IsIn(int number) {
        return On(number, [] {
            const NetworkRunner* session = NetworkRunner::Current();
            return session && !session->IsShutdown();
        });
    }
    bool IsOver() {
        for (int i = 0; i < Count(); ++i)
            if (IsIn(i)) return false;
        return true;
    }
    int Count() const { return int(_games.size()); }
    const Witness& Saw(int number) const { return *_games[size_t(number)]->Saw; }

private:
    struct Game {
        Peer Own;
        std::optional<Witness> Saw;
        Task<bool> Entry;
        int FramesDue = 0, FramesOfRest = 0;

        ~Game() {
            const Peer::Scope scope(Own);
            Saw.reset();
        }
    };
    LoopbackNetwork _network;
    std::vector<std::unique_ptr<Game>> _games;
};

// So that a match takes a minute.
void KillSomebody(std::mt19937& random) {
    const std::vector<OVHeroController*> all = AgentManager::AllAgents();
    if (!all.empty()) all[random() % all.size()]->OnDead();
}

// Whoever leaves, vanishes or stands still at whatever moment: the match ends, and all who stayed saw the same places.
TEST(WholeMatch, EndsAlikeForAllWhoStay) {
    const LogSink log = ReplaceConsoleLog([](auto...) {});
    const FuzzTime time;
    for (uint32_t seed = 1; seed == 1 || !time.Over(); ++seed) {
        std::mt19937 random(seed);
        const auto below = [&random](int limit) { return int(random() % uint32_t(limit)); };
        const LineQuality lines[] = {{}, {.Delay = 0.03}, {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1}};
        Gathering all(2 + below(3), lines[below(3)], seed);
        all.RunFrames(100);
        if (below(2)) {  // somebody else takes the seat of one who leaves before the match
            all.Leave(1);
            all.RunFrames(100);
            all.Add();
        }
        all.RunFrames(below(100));
        all.On(0, [] {
            GameLauncher::Instance().FillUpWithBots();
            (*GameManager::Instance)->StartGame();
        });

        std::string story;
        std::vector<bool> stays;
        for (int i = 0; i < all.Count(); ++i)
            stays.push_back(all.IsIn(i) && all.On(i, [] { return NetworkRunner::Current()->IsPlayer(); }));
        for (int seconds = 0; seconds < 900 && !all.IsOver(); ++seconds) {
            all.RunFrames(1 + below(60));
            if (all.Saw(0).Phase == GamePhase::Running && below(6) == 0)
                all.On(0, [&] { KillSomebody(random); });
            if (below(20)) continue;
            const int who = below(all.Count());
            const double rest = std::array{0., 3., 15., 45.}[size_t(below(4))];
            if (who == 0 && rest == 0) continue;
            story += Format("{0} stands still for {1} s in {2}\n", who, rest, all.Saw(0).Phase);
            if (who > 0) stays[size_t(who)] = false;
            rest > 0 ? all.StandStill(who, rest) : all.Leave(who);
        }
        ASSERT_TRUE(all.IsOver()) << seed << "\n" << story;
        for (int i = 1; i < all.Count(); ++i) {
            if (!stays[size_t(i)]) continue;
            ASSERT_EQ(all.Saw(i).Places, all.Saw(0).Places) << seed << "\n" << story;
        }
    }
    ReplaceConsoleLog(log);
}

}  // namespace
}  // namespace Orvanta
