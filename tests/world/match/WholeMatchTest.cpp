/*
 * Plays whole matches between several games in one process, from entering the room to the result.
 * Each game keeps a record of the phases, places and messages it showed, and the tests compare
 * these records after games have hung, left, joined late or brought other content. Game 0 is the
 * host: it starts the match, and runners are killed there to keep the match short. Code for a game
 * has to run through On, which makes that game the current one.
 */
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
struct MatchRecord final : Listener<GamePhaseChangedEvent>, ScreenInterface {
    GamePhase Phase = GamePhase::None;
    std::vector<PlayerRef> Places;
    int Results = 0;  // how often the result was shown
    std::string Messages;

    MatchRecord() {
        StartListening();
        Screens.Plug(*this);
    }
    ~MatchRecord() override { Screens.Unplug(); }
    void Open(std::string_view screen, const Json&) override { Results += screen == "RaceResultUI"; }
    // Messages are joined without a separator, so a comparison with one text also fails if the
    // message came twice.
    void Announce(std::string_view message, std::function<void()>, bool) override { Messages += message; }
    void OnEvent(const GamePhaseChangedEvent& event) override {
        Phase = event.Phase;
        if (Phase != GamePhase::GameResult) return;
        // Takes the places the moment the result phase begins. They are appended, so a phase that
        // was entered twice would show as a list that is too long.
        for (const InactivePlayer& one : PlayerManager::RankOrderedPlayers(ModeType::Main))
            Places.push_back(one.PlayerRef);
    }
};

struct Game final : TestGame {
    std::optional<MatchRecord> Record;
    Task<bool> Entry;

    // Without this, the record would be destroyed with the other members, when the game is no
    // longer the current one.
    ~Game() override {
        On([this] { Record.reset(); });
    }
};

// Games that play a whole match together, from joining the session to its end.
class MatchGames : public TestGames<Game> {
public:
    template <class Code>
    auto On(int number, const Code& code) {
        return (*this)[number].On(code);
    }

    // One seed decides the network's behaviour, the map and the random numbers of the rules on the
    // host. Joining happens in the body, because Join needs _seed to be set.
    MatchGames(int people, ConnectionQuality quality, uint32_t seed) : TestGames(quality, seed), _seed(seed) {
        for (int i = 0; i < people; ++i) Join();
        On(0, [seed] { RulesRandom() = Random(seed); });
    }

    // Adds a game that joins the session. Files in the content folder replace the game's own.
    void Join(const std::string& content = {}) {
        static constexpr const char* maps[] = {
            "Clock Tower", "Gear Works", "Toy Fort", "Prank House", "Biscuit Tin"};
        // All games of a session get the same map, as it depends on nothing but the seed. Seed 1
        // gives 1 % 5 = 1, the Gear Works.
        const std::string map = maps[_seed % std::size(maps)];
        Game& game = Add();
        // The first game to be added hosts the session, and all later ones are clients.
        const int number = Count() - 1;
        game.On([&] {
            // Comes before entering the room, so that the game joins with the replaced files.
            UseFetchedContent(content);
            *BotController::Autoplay = true;
            game.Record.emplace();
            game.Entry = GameLauncher::Instance().OnEnterRoom(
                {.MapDocId = "Orvanta-" + map, .MapCreatorId = "Orvanta", .MapName = map},
                number ? SessionMode::Client : SessionMode::Host, CreateTransport(number));
        });
    }
    // Ends the session but keeps the game and its record, so the numbers of the others don't
    // change. A game that is already out is left alone.
    void Leave(int number) {
        On(number, [] {
            if (NetworkRunner* session = NetworkRunner::Current(); session && !session->IsEnding())
                session->Shutdown();
        });
    }
    bool IsIn(int number) {
        return On(number, [] {
            // There may be no session at all, for example after a failed attempt to join.
            const NetworkRunner* session = NetworkRunner::Current();
            return session && !session->IsShutdown();
        });
    }
    bool IsOver() {
        for (int i = 0; i < Count(); ++i)
            if (IsIn(i)) return false;
        return true;
    }
    const MatchRecord& Record(int number) { return *(*this)[number].Record; }

private:
    const uint32_t _seed;
};

// Kills a random runner, so that a match ends within minutes.
void KillRandomRunner(std::mt19937& random) {
    const std::vector<OVHeroController*> runners = AgentManager::AllAgents();
    // Between deaths and respawns there may be no runner, and then there is nothing to choose
    // from.
    if (!runners.empty()) runners[random() % runners.size()]->OnDead();
}

// A host and a client, whose match runs until the game with the number `watchedGame` enters the phase.
struct NearlyFinishedMatch : MatchGames {
    // Uses a fixed seed, as does the random generator below, so that the way to the phase doesn't
    // vary by chance.
    NearlyFinishedMatch(int watchedGame, GamePhase phase) : MatchGames(2, {.Delay = 0.05}, 1) {
        RunFrames(100);
        On(0, [] {
            GameLauncher::Instance().FillUpWithBots();
            (*GameManager::Instance)->StartGame();
        });
        std::mt19937 random;
        // Kills at most one runner per second and gives up after 300 seconds of game time.
        for (int seconds = 0; seconds < 300 && Record(watchedGame).Phase != phase; ++seconds) {
            if (Record(0).Phase == GamePhase::Running) On(0, [&] { KillRandomRunner(random); });
            // Advances by single frames, so that a test gets control right when the phase is
            // entered and not up to a second later.
            for (int i = 0; i < 60 && Record(watchedGame).Phase != phase; ++i) RunFrames(1);
        }
        // A constructor can't use ASSERT, which returns from the function, so a match that gets
        // stuck is reported here and the test goes on.
        EXPECT_EQ(Record(watchedGame).Phase, phase);
    }
    void EndAll() {
        for (int seconds = 0; seconds < 60 && !IsOver(); ++seconds) RunFrames(60);
        EXPECT_TRUE(IsOver());
    }
};

// The client's game stands still, like a laptop that hangs, and misses the end of the match.
TEST(WholeMatch, ShowsItsResultToAClientThatStoodStillAtTheEnd) {
    for (const GamePhase phase : {GamePhase::POTG, GamePhase::GameResult}) {
        // Watches the host, because the client is to hang from the moment the host enters the
        // phase.
        NearlyFinishedMatch match(0, phase);
        match[1].HangFor(12);
        match.EndAll();
        // Exactly one result, no message and the host's places: the client must catch up as if
        // nothing had happened.
        EXPECT_EQ(match.Record(1).Results, 1);
        EXPECT_EQ(match.Record(1).Messages, "");
        EXPECT_EQ(match.Record(1).Places, match.Record(0).Places);
    }
}

TEST(WholeMatch, ShowsItsResultIfTheHostLeavesEarly) {
    for (const GamePhase phase : {GamePhase::POTG, GamePhase::GameResult}) {
        // Watches the client, so that the host leaves when the client has entered the phase, too.
        NearlyFinishedMatch match(1, phase);
        match.Leave(0);
        match.EndAll();
        EXPECT_EQ(match.Record(1).Results, 1);
        EXPECT_EQ(match.Record(1).Messages, "");
        // The host has left and may have no places to compare with, so the test counts them: one
        // for each of the four seats.
        EXPECT_EQ(match.Record(1).Places.size(), 4u);
    }
}

TEST(WholeMatch, ShowsLateClientsWhyTheyCannotJoin) {
    MatchGames games(1, {}, 1);
    games.RunFrames(100);
    games.On(0, [] { (*GameManager::Instance)->StartGame(); });
    games.RunFrames(10);
    // The match has been running for ten frames by now, so this client is too late.
    games.Join();
    games.RunFrames(300);
    EXPECT_FALSE(games.IsIn(1));
    // Asks the client's own game for the text, as that is the one that showed it.
    EXPECT_EQ(games.Record(1).Messages,
        games.On(1, [] { return LocalizationManager::Get("error_already_started"); }));
}

TEST(WholeMatch, RejectsClientsWithOtherRules) {
    // An empty key means that the client may join: other texts or pictures don't change the rules,
    // while other tables, templates or maps do.
    const struct {
        const char *file, *messageKey;
    } cases[] = {
        {"tables/LocalizationData.tsv", ""},  // texts
        {"pictures/roof.svg", ""},
        {"tables/Buffs.tsv", "error_other_rules"},
        {"templates/player.template.json", "error_other_rules"},
        {"official-maps/Harbour.lm", "error_other_rules"},
    };
    // One host serves all cases. The two clients that are let in stay in the session while the
    // others are turned away.
    MatchGames games(1, {}, 1);
    games.RunFrames(100);
    for (const auto& c : cases) {
        const std::string folder = FreshFolder();
        ReplaceFile(Format("{0}/{1}", folder, c.file), "other");
        games.Join(folder);
        games.RunFrames(100);
        const int client = games.Count() - 1;
        EXPECT_EQ(games.IsIn(client), !*c.messageKey) << c.file;
        EXPECT_EQ(games.Record(client).Messages, games.On(client, [&] {
            return *c.messageKey ? LocalizationManager::Get(c.messageKey) : std::string();
        })) << c.file;
    }
}

// Whenever games leave, lose their connection or stand still, the match must end, and all players who stayed
// must see the same places.
TEST(WholeMatch, EndsWithTheSameRankingForAllWhoStay) {
    const LogRedirection silence([](auto...) {});
    const FuzzTime time;
    // Seed 1 is played in any case, further seeds as long as there is time. A failure prints the
    // seed and the events, to show which match it was.
    for (uint32_t seed = 1; seed == 1 || !time.IsOver(); ++seed) {
        std::mt19937 random(seed);
        // Returns a number from 0 to limit - 1, so below(3) is 0, 1 or 2. The limit must be
        // positive.
        const auto below = [&random](int limit) { return int(random() % uint32_t(limit)); };
        const ConnectionQuality connections[] = {
            {}, {.Delay = 0.03}, {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1}};
        // Two to four games, so there is a client with the number 1 to leave below.
        MatchGames games(2 + below(3), connections[below(3)], seed);
        games.RunFrames(100);
        if (below(2)) {  // a client leaves before the match, and another one takes its seat
            games.Leave(1);
            games.RunFrames(100);
            games.Join();
        }
        // A random wait, so that the match may also start while a new client is still joining.
        games.RunFrames(below(100));
        games.On(0, [] {
            GameLauncher::Instance().FillUpWithBots();
            (*GameManager::Instance)->StartGame();
        });

        std::string events;
        // Notes who takes part right after the start. A game that has left or was not let in as a
        // player has no places that would need to match.
        std::vector<bool> stays;
        for (int i = 0; i < games.Count(); ++i)
            stays.push_back(
                games.IsIn(i) && games.On(i, [] { return NetworkRunner::Current()->IsPlayer(); }));
        for (int seconds = 0; seconds < 900 && !games.IsOver(); ++seconds) {
            // Steps of random length let the trouble begin at any point within a second.
            games.RunFrames(1 + below(60));
            if (games.Record(0).Phase == GamePhase::Running && below(6) == 0)
                games.On(0, [&] { KillRandomRunner(random); });
            // Goes on in 19 of 20 steps, so that trouble stays rare enough for a match to get
            // somewhere.
            if (below(20)) continue;
            const int troubledGame = below(games.Count());
            // A pause of 0 means that the game leaves for good. The others let it stand still for
            // that many seconds.
            const double pause = std::array{0., 3., 15., 45.}[size_t(below(4))];
            // The host may hang but not leave here, because its places are what the others are
            // compared with.
            if (troubledGame == 0 && pause == 0) continue;
            events +=
                Format("{0} stands still for {1} s in {2}\n", troubledGame, pause, games.Record(0).Phase);
            // A client that had any trouble is no longer compared, even after a short pause, as it
            // may have lost its seat meanwhile.
            if (troubledGame > 0) stays[size_t(troubledGame)] = false;
            if (pause > 0)
                games[troubledGame].HangFor(pause);
            else
                games.Leave(troubledGame);
        }
        // Even games that had trouble must get out of the session, not just those that are
        // compared.
        ASSERT_TRUE(games.IsOver()) << seed << "\n" << events;
        for (int i = 1; i < games.Count(); ++i) {
            if (!stays[size_t(i)]) continue;
            ASSERT_EQ(games.Record(i).Places, games.Record(0).Places) << seed << "\n" << events;
            ASSERT_EQ(games.Record(i).Results, 1) << seed << "\n" << events;
        }
    }
}

}  // namespace
}  // namespace Orvanta
