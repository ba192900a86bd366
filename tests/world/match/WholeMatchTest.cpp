#include <gtest/gtest.h>

#include <random>

#include "agents/bots/BotController.h"
#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/launch/GameLauncher.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "simulation/hero/OVHeroController.h"
#include "support/FreshFolder.h"
#include "support/FuzzTime.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

// Records what one game shows of the match.
struct Witness final : Listener<GamePhaseChangedEvent>, ScreenInterface {
    GamePhase Phase = GamePhase::None;
    std::vector<PlayerRef> Places;
    int Results = 0;  // how often the result was shown
    std::string Messages;

    Witness() {
        StartListening();
        Screens.Plug(*this);
    }
    ~Witness() override { Screens.Unplug(); }
    void Open(std::string_view screen, const Json&) override { Results += screen == "RaceResultUI"; }
    void Announce(std::string_view message, std::function<void()>, bool) override { Messages += message; }
    void OnEvent(const GamePhaseChangedEvent& event) override {
        Phase = event.Phase;
        if (Phase != GamePhase::GameResult) return;
        for (const InactivePlayer& one : PlayerManager::RankOrderedPlayers(ModeType::Main))
            Places.push_back(one.PlayerRef);
    }
};

struct Game final : TestGame {
    std::optional<Witness> Saw;
    Task<bool> Entry;

    ~Game() override {
        On([this] { Saw.reset(); });
    }
};

// Games that play a whole match together, from joining the session to its end.
class Gathering : public TestGames<Game> {
public:
    template <class Code>
    auto On(int number, const Code& code) {
        return (*this)[number].On(code);
    }

    Gathering(int people, LineQuality quality, uint32_t seed) : TestGames(quality, seed), _seed(seed) {
        for (int i = 0; i < people; ++i) Join();
        On(0, [seed] { RulesRandom() = Random(seed); });
    }

    // Adds a game that joins the session. Files in the content folder replace the game's own.
    void Join(const std::string& content = {}) {
        static constexpr const char* maps[] = {
            "Clock Tower", "Gear Works", "Toy Fort", "Prank House", "Biscuit Tin"};
        const std::string map = maps[_seed % std::size(maps)];
        Game& game = Add();
        const int number = Count() - 1;
        game.On([&] {
            UseFetchedContent(content);
            *BotController::Autoplay = true;
            game.Saw.emplace();
            game.Entry = GameLauncher::Instance().OnEnterRoom(
                {.MapDocId = "Orvanta-" + map, .MapCreatorId = "Orvanta", .MapName = map},
                number ? SessionMode::Client : SessionMode::Host, Link(number));
        });
    }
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
    const Witness& Saw(int number) { return *(*this)[number].Saw; }

private:
    const uint32_t _seed;
};

// Kills a random runner, so that a match ends within minutes.
void KillSomebody(std::mt19937& random) {
    const std::vector<OVHeroController*> all = AgentManager::AllAgents();
    if (!all.empty()) all[random() % all.size()]->OnDead();
}

// A host and a client, whose match runs until the game with the number `who` enters the phase.
struct NearTheEnd : Gathering {
    NearTheEnd(int who, GamePhase phase) : Gathering(2, {.Delay = 0.05}, 1) {
        RunFrames(100);
        On(0, [] {
            GameLauncher::Instance().FillUpWithBots();
            (*GameManager::Instance)->StartGame();
        });
        std::mt19937 random;
        for (int seconds = 0; seconds < 300 && Saw(who).Phase != phase; ++seconds) {
            if (Saw(0).Phase == GamePhase::Running) On(0, [&] { KillSomebody(random); });
            for (int i = 0; i < 60 && Saw(who).Phase != phase; ++i) RunFrames(1);
        }
        EXPECT_EQ(Saw(who).Phase, phase);
    }
    void EndAll() {
        for (int seconds = 0; seconds < 60 && !IsOver(); ++seconds) RunFrames(60);
        EXPECT_TRUE(IsOver());
    }
};

// The client's game stands still, like a laptop that hangs, and misses the end of the match.
TEST(WholeMatch, ShowsItsResultToWhoStoodStillAtItsEnd) {
    for (const GamePhase phase : {GamePhase::POTG, GamePhase::GameResult}) {
        NearTheEnd match(0, phase);
        match[1].StandStill(12);
        match.EndAll();
        EXPECT_EQ(match.Saw(1).Results, 1);
        EXPECT_EQ(match.Saw(1).Messages, "");
        EXPECT_EQ(match.Saw(1).Places, match.Saw(0).Places);
    }
}

TEST(WholeMatch, ShowsItsResultWhenTheHostGoesBefore) {
    for (const GamePhase phase : {GamePhase::POTG, GamePhase::GameResult}) {
        NearTheEnd match(1, phase);
        match.Leave(0);
        match.EndAll();
        EXPECT_EQ(match.Saw(1).Results, 1);
        EXPECT_EQ(match.Saw(1).Messages, "");
        EXPECT_EQ(match.Saw(1).Places.size(), 4u);
    }
}

TEST(WholeMatch, TellsWhoComesTooLateWhyTheyCannotJoin) {
    Gathering all(1, {}, 1);
    all.RunFrames(100);
    all.On(0, [] { (*GameManager::Instance)->StartGame(); });
    all.RunFrames(10);
    all.Join();
    all.RunFrames(300);
    EXPECT_FALSE(all.IsIn(1));
    EXPECT_EQ(
        all.Saw(1).Messages, all.On(1, [] { return LocalizationManager::Get("error_already_started"); }));
}

TEST(WholeMatch, LetsOnlyThoseInWhoPlayByTheSameRules) {
    const struct {
        const char *file, *answer;
    } cases[] = {
        {"tables/LocalizationData.tsv", ""},  // texts
        {"pictures/roof.svg", ""},
        {"tables/Buffs.tsv", "error_other_rules"},
        {"templates/player.template.json", "error_other_rules"},
        {"official-maps/Harbour.lm", "error_other_rules"},
    };
    Gathering all(1, {}, 1);
    all.RunFrames(100);
    for (const auto& c : cases) {
        const std::string folder = FreshFolder();
        ReplaceFile(Format("{0}/{1}", folder, c.file), "other");
        all.Join(folder);
        all.RunFrames(100);
        const int guest = all.Count() - 1;
        EXPECT_EQ(all.IsIn(guest), !*c.answer) << c.file;
        EXPECT_EQ(all.Saw(guest).Messages, all.On(guest, [&] {
            return *c.answer ? LocalizationManager::Get(c.answer) : std::string();
        })) << c.file;
    }
}

// Whenever games leave, lose their connection or stand still, the match must end, and all players who stayed
// must see the same places.
TEST(WholeMatch, EndsAlikeForAllWhoStay) {
    const LogSink log = ReplaceConsoleLog([](auto...) {});
    const FuzzTime time;
    for (uint32_t seed = 1; seed == 1 || !time.Over(); ++seed) {
        std::mt19937 random(seed);
        const auto below = [&random](int limit) { return int(random() % uint32_t(limit)); };
        const LineQuality lines[] = {{}, {.Delay = 0.03}, {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1}};
        Gathering all(2 + below(3), lines[below(3)], seed);
        all.RunFrames(100);
        if (below(2)) {  // a client leaves before the match, and another one takes its seat
            all.Leave(1);
            all.RunFrames(100);
            all.Join();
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
            rest > 0 ? all[who].StandStill(rest) : all.Leave(who);
        }
        ASSERT_TRUE(all.IsOver()) << seed << "\n" << story;
        for (int i = 1; i < all.Count(); ++i) {
            if (!stays[size_t(i)]) continue;
            ASSERT_EQ(all.Saw(i).Places, all.Saw(0).Places) << seed << "\n" << story;
            ASSERT_EQ(all.Saw(i).Results, 1) << seed << "\n" << story;
        }
    }
    ReplaceConsoleLog(log);
}

}  // namespace
}  // namespace Orvanta
