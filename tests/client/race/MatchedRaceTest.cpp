/*
 * Plays races that a backend has matched, and compares what the player is shown with what the
 * account receives. WholeMatchedRace steps Kim's game and the game server in turn, which makes it
 * possible to act on the server in the middle of a race and to stop the backend. MatchedRace
 * instead plays against a real server process, which its tests find by the name of the room and
 * can kill or freeze. In both, tasks and responses only progress while frames run, so the tests
 * wait with PlayUntil before they read a result.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <thread>
#include <tuple>

#include "BackendServer.h"
#include "account/BackendLink.h"
#include "account/ClientWithTestBackend.h"
#include "account/PlayerAccount.h"
#include "account/UserDataManager.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "data/rewards/MatchRewardData.h"
#include "dedicated/OrchestratorServiceClient.h"
#include "hud/results/RaceResultUI.h"
#include "lobby/modes/LastPlayedModeUILoader.h"
#include "lobby/rewards/LootBoxRewardUI.h"
#include "loop/Frame.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "presentation/UIManager.h"
#include "race/PlayMatched.h"
#include "race/ServedMatch.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/deck/DeckManager.h"
#include "simulation/hero/OVHeroController.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "support/TestGames.h"
#include "tasks/Waits.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

using Clock = std::chrono::steady_clock;

// This is a reference to the live account, so tests that compare before and after copy it into a
// UserData first.
const UserData& KnownAccount() {
    return UserDataManager::Instance().UserData;
}
bool IsIn(GamePhase phase) {
    return OV::CurrentPhase() == phase;
}

// Records the data with which screens are opened, by their names.
struct OpenedScreens final : ScreenInterface {
    std::map<std::string, Json, std::less<>> Records;
    // A later opening of the same screen replaces the earlier record. A name that is missing from
    // the map means that the screen was never opened.
    void Open(std::string_view screen, const Json& record) override { Records[std::string(screen)] = record; }
};

// Kim's game and the game server run in this process, on driven clocks.
class WholeMatchedRace : public testing::Test {
protected:
    const std::string folder = FreshFolder();
    // Declared before the games, so that on teardown the games are destroyed first. It is optional
    // because tests stop the backend with reset() and start it again with StartBackend().
    std::optional<BackendServer> backend;
    TestGame kim, server;
    std::optional<PlayerAccount> account;
    OpenedScreens screens;

    WholeMatchedRace() {
        // This has to come before StartBackend(), whose settings point to a program in the same
        // folder.
        WriteServerProgram(folder);
        StartBackend();
        kim.On([this] {
            SetDataFolder(FreshFolder());
            ClientWithTestBackend::UseBackend(backend->Address(), backend->Certificate());
            account.emplace();
            Account->TrySignIn();
            Screens.Plug(screens);
        });
    }
    ~WholeMatchedRace() override {
        // The account was created within Kim's game, so it must also be destroyed there. Left to
        // the destructor of the member, it would go outside of that game.
        kim.On([this] { account.reset(); });
    }

    // Runs both games until the condition is true. Sleeps outside of races, because the backend responds in
    // real time.
    template <class Condition>
    bool PlayUntil(const Condition& condition, int seconds) {
        // The limit is in game time at 60 frames per second, so 600 seconds are at most 36,000
        // frames. The condition is evaluated in Kim's game, even when it looks at something else.
        for (int frame = 0; frame < seconds * 60 && !kim.On(condition); ++frame) {
            server.RunFrames(1);
            kim.RunFrames(1);
            // While the race runs there is no sleep, so it goes as fast as the machine allows.
            // Elsewhere a frame takes at least a millisecond: a limit of 60 seconds gives the
            // backend at least 3.6 real seconds to respond.
            if (!kim.On([] { return IsIn(GamePhase::Running); }))
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return kim.On(condition);
    }
    void StartBackend() {
        // With OpenAt, the backend accepts other devices. Then it checks what clients report, but trusts its
        // game servers.
        backend.emplace(BackendServer::Settings{
            .Folder = folder, .OpenAt = "127.0.0.2", .ServerProgram = folder + "/server"});
    }
    Task<> BeginRace() {
        // The callback sets isMatched, so a test can check that the search reported a match before
        // the race began.
        return BeginRace([this] {
            constexpr bool autoplay = true;
            return PlayMatched([this] { isMatched = true; }, {}, autoplay);
        });
    }
    // Calls `startSearch`, and serves the match that the backend then wants to start.
    Task<> BeginRace(const std::function<Task<>()>& startSearch) {
        // The search needs a signed-in account, and the server can only serve a match once the
        // backend has asked for one in the folder, so each step waits for the one before. The
        // checks are EXPECT because ASSERT can't be used in a function that returns a value.
        EXPECT_TRUE(PlayUntil([] { return !KnownAccount().UserId.empty(); }, 60));
        const Task<> race = kim.On(startSearch);
        EXPECT_TRUE(PlayUntil([this] { return IsMatchWanted(folder); }, 60));
        server.On([this] { ServeMatchOf(folder); });
        EXPECT_TRUE(PlayUntil([] { return IsIn(GamePhase::Running); }, 60));
        return race;
    }
    void LoseLastLife() {
        server.On([] {
            // Loops over a copy of the list, so that whatever OnDead() does to the original can't
            // disturb the loop.
            for (OVHeroController* runner : std::vector(AgentManager::AllAgents())) {
                Participant* participant = PlayerManager::Get(runner->GetPlayerRef());
                if (participant->IsBot()) continue;
                // With one life left, the death that follows is the final one, however many lives
                // the player still had. Bots are skipped and race on.
                participant->Life = 1;
                runner->OnDead();
            }
        });
    }
    bool isMatched = false;
};

TEST_F(WholeMatchedRace, PaysTheRewardsOfItsResult) {
    const Task<> race = BeginRace();
    const UserData before = kim.On(KnownAccount);
    EXPECT_TRUE(isMatched);
    EXPECT_EQ(kim.On([] { return PlayerManager::ActivePlayerCount(); }), 4)
        << "the race should have three bots";
    // Kim is the only player who isn't a bot, so the collected list is the deck of one player. The
    // comparison below covers the order of the items, too.
    const std::vector<int> items = server.On([] {
        std::vector<int> ids;
        for (const Participant* participant : PlayerManager::ActivePlayers())
            if (!participant->IsBot())
                for (const DeckItem& item :
                    *DeckManager::Instance().GetPlayerDeckItems(participant->GetPlayerRef()))
                    ids.push_back(item.ItemId);
        return ids;
    });
    EXPECT_EQ(items, before.EquippedDeckItemIds) << "the server should know the items of Kim's deck";
    ASSERT_TRUE(PlayUntil([] { return IsIn(GamePhase::GameResult); }, 600));
    // The end of the task alone isn't enough, because the new balance may become known later than
    // the result. The differences below are only meaningful once the gold has changed.
    ASSERT_TRUE(PlayUntil([&] { return race.Done() && KnownAccount().Gold != before.Gold; }, 60));
    const UserData after = kim.On(KnownAccount);
    // Compares the gain in the account with the number given to the result screen, so a reward
    // that is shown but not paid, or paid but not shown, fails.
    EXPECT_EQ(after.Gold - before.Gold, screens.Records["RaceResultUI"]["gold"]);
    EXPECT_EQ(after.Exp - before.Exp, screens.Records["RaceResultUI"]["exp"]);
    EXPECT_EQ(after.Mmr - before.Mmr, screens.Records["RaceResultUI"]["mmr"]);
    EXPECT_NE(after.Mmr, before.Mmr);
    EXPECT_GT(after.GetHeroData(after.SelectedHeroId)->MasteryExp, 0);
    EXPECT_GT(after.BattlePass.PassPoints, 0);
}

// A player who has lost the last life sees the reward for the place at once, and the change of the rating at
// the end.
TEST_F(WholeMatchedRace, ShowsTheRewardAtOnceToPlayersWhoAreOut) {
    const Task<> race = BeginRace();
    LoseLastLife();
    ASSERT_TRUE(PlayUntil([this] { return screens.Records.contains("RaceResultBottomUI"); }, 60));
    // The rewards are looked up by place. Kim is the first of four racers to be out, and so gets
    // place 4.
    const int gold = kim.On([] { return DataManager::MatchRewards[4].Gold; });
    EXPECT_EQ(screens.Records["RaceResultBottomUI"]["gold"], gold);
    // The rating is still untouched here. It may only fall once the race is over, which the checks
    // below wait for.
    EXPECT_EQ(kim.On(KnownAccount).Mmr, 0);
    ASSERT_TRUE(PlayUntil([&] { return race.Done(); }, 600));
    EXPECT_EQ(screens.Records["RaceResultUI"]["gold"], gold);
    EXPECT_LT(screens.Records["RaceResultUI"]["mmr"], 0);
    ASSERT_TRUE(PlayUntil([&] { return KnownAccount().Mmr < 0; }, 60));
    // Compares the whole balance, not a difference: although two screens announced the reward, it
    // must have been paid just once.
    EXPECT_EQ(kim.On(KnownAccount).Gold, gold);
}

// The backend's response about a player who is out arrives only when the race is over.
TEST_F(WholeMatchedRace, DoesNotAskWhetherToWatchWhenItIsOver) {
    // Stands in for the server's link to the backend. It holds back the answer to a report without
    // commit until the match has ended, and answers a report with commit at once. Each invited
    // player gets 5 gold, which is how the test recognises these results on the screen.
    struct : GameServerInterface {
        const std::vector<AccountProfile>* Players() override { return &Invited; }
        Task<Results> ReportResult(bool commit, std::vector<std::string>) override {
            if (!commit) co_await Until([] { return IsIn(GamePhase::GameResult); });
            Results results;
            for (const AccountProfile& player : Invited) results.push_back({player.Uid, {.Gold = 5}});
            co_return results;
        }
        std::vector<AccountProfile> Invited;
    } slowBackend;
    const Task<> race = BeginRace();
    server.On([&] {
        // The players must be copied before the replacement is plugged in, because afterwards
        // GameServer->Players() would return this very list, still empty.
        slowBackend.Invited = *GameServer->Players();
        GameServer.Plug(slowBackend);
    });
    LoseLastLife();
    ASSERT_TRUE(PlayUntil([&] { return race.Done(); }, 600));
    EXPECT_EQ(screens.Records["RaceResultUI"]["gold"], 5);
    // The late answer must not open the screen for players who are out, since the final result is
    // there already.
    EXPECT_FALSE(screens.Records.contains("RaceResultBottomUI"));
}

TEST_F(WholeMatchedRace, CanBeATimeAttack) {
    Commons::MapEntry map;
    map.set_creatorid("Orvanta");
    map.set_mapname("Meadow Dash");
    // The task refers to the local map, which therefore has to live until the race is done.
    const Task<> race = BeginRace([&map] { return PlayMatchedTimeAttack(map, {}, {}); });
    server.On([] { AgentManager::AllAgents().front()->KillForRestart(false); });
    // Gives the restart 180 frames, or three seconds, to reach Kim's game before the clocks are
    // compared.
    for (int frame = 0; frame < 180; ++frame) {
        server.RunFrames(1);
        kim.RunFrames(1);
    }
    EXPECT_EQ(kim.On(GameManager::Room).MapCreatorTag, "Orvanta") << "the map's creator should be known";
    const auto clock = [] { return (*GameManager::Instance)->GetTimeAttackScore(); };
    // The two games each read their own clock, and Kim's depends on what has arrived over the
    // network, so a small difference is allowed.
    EXPECT_NEAR(kim.On(clock), server.On(clock), 0.1f)
        << "the timer should continue after a restart at a save point";
    // Sets the score on the server and ends the match there, instead of driving to the finish. The
    // 42 must then travel through the server's report into Kim's entry for the map, where it is
    // read back below.
    server.On([] {
        Participant* runner = PlayerManager::ActivePlayers().front();
        runner->Score = 42;
        runner->WinCount = 1;
        GameModeManager::Instance().EndMatch(runner->GetPlayerRef());
    });
    ASSERT_TRUE(PlayUntil([this] { return screens.Records.contains("LeaderboardUI"); }, 60));
    Frontend::GetMapRequest wanted;
    wanted.set_creatorid("Orvanta");
    wanted.set_mapname("Meadow Dash");
    const auto asked =
        kim.On([&] { return FrontendServiceClient::Instance().Call(Calls::Map::GetMap, wanted); });
    // The call is only a task until frames have run, so its result may not be read before it is
    // done.
    ASSERT_TRUE(PlayUntil([&] { return asked.Done(); }, 60));
    EXPECT_EQ(asked.Result().map().myentry().score(), 42);
    EXPECT_EQ(kim.On(KnownAccount).Mmr, 0) << "a time attack shouldn't change the rating";
    const auto mapToReturnTo = [] {
        return LastPlayedModeUILoader::Instance().GetLastPlayedMap(MatchType::TimeAttack);
    };
    // The key of a map is its creator's id, a hyphen and its name.
    EXPECT_EQ(kim.On(mapToReturnTo), "Orvanta-Meadow Dash");
}

TEST_F(WholeMatchedRace, IsPaidWhenTheBackendIsBack) {
    const Task<> race = BeginRace();
    const int gold = kim.On(KnownAccount).Gold;
    // Stops the backend in the middle of the race. The race has to end without it, and the server
    // has to keep its report.
    backend.reset();
    ASSERT_TRUE(PlayUntil([&] { return race.Done(); }, 600));
    const auto isReporting = [] { return GameServer->IsReporting(); };
    EXPECT_TRUE(server.On(isReporting));
    // Uses the same folder as before, so the new backend finds what the old one stored there.
    StartBackend();
    // This condition has a side effect: each check also asks for a sync. Otherwise Kim's game
    // might go on looking at the balance it already knows.
    const auto isPaid = [gold] {
        FrontendServiceClient::Instance().TrySync();
        return KnownAccount().Gold > gold;
    };
    EXPECT_TRUE(PlayUntil(isPaid, 300));
    // The server must also notice that its report has arrived, and stop repeating it.
    EXPECT_TRUE(PlayUntil([&] { return !server.On(isReporting); }, 300));
}

TEST_F(WholeMatchedRace, EndsWithoutPlayersAndBackend) {
    const Task<> race = BeginRace();
    const Task<> abandoned = server.On([] { return OrchestratorServiceClient::Instance().UntilAbandoned(); });
    // The task belongs to the server, but PlayUntil evaluates the condition in Kim's game. That
    // works because Done() only asks the task itself.
    const auto endsWithin = [&](int seconds) { return PlayUntil([&] { return abandoned.Done(); }, seconds); };
    backend.reset();
    // Here the timeout is the expected outcome, so all 6,000 frames are run.
    EXPECT_FALSE(endsWithin(100)) << "the server should wait while its player is connected";
    kim.On([] { AuthManager::Instance().SignOut(); });
    EXPECT_TRUE(PlayUntil([] { return !NetworkRunner::Current(); }, 10))
        << "signing out should leave the race";
    // With the backend gone and no player left, nothing remains to wait for, so the server has to
    // give up by itself.
    EXPECT_TRUE(endsWithin(120));
}

// Kim starts the first race with the Play button.
TEST(FirstMatchedRace, LeadsFromThePlayButtonToTheBox) {
    const std::string folder = FreshFolder();
    WriteServerProgram(folder);
    const BackendServer backend(  // accepts other devices, so game servers listen on this address, too
        {.Folder = folder, .OpenAt = "127.0.0.2", .ServerProgram = folder + "/server"});
    TestGame server;
    TestClient kim(backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY);
    // Steps the server along with Kim's game for at most 3,600 frames. The client's own WaitsFor()
    // knows nothing of this server, so it can't be used for what happens in the race.
    const auto playUntil = [&](const auto& condition) {
        for (int frame = 0; frame < 60 * 60 && !kim.On(condition); ++frame) {
            server.RunFrames(1);
            kim.RunFrames(1);
        }
        return kim.On(condition);
    };
    ASSERT_TRUE(kim.WaitsFor("_playerName"));
    kim.Type("Kim\n");
    ASSERT_TRUE(kim.GoesToTheLobby());
    const UserData before = kim.On(KnownAccount);
    kim.Touch("_btnPlay");
    // Either is fine, because the search may already have moved on to joining by the time of the
    // check.
    EXPECT_TRUE(kim.Sees("_txtTime") || kim.Sees("_joiningRoot")) << "the search should have started";
    ASSERT_TRUE(playUntil([&] { return IsMatchWanted(folder); }));
    ASSERT_TRUE(kim.WaitsFor("_joiningRoot"));
    EXPECT_FALSE(kim.Sees("_btnBack")) << "the player shouldn't be able to cancel once a server is assigned";
    server.On([&] { ServeMatchOf(folder); });
    ASSERT_TRUE(playUntil([] { return IsIn(GamePhase::Running); }));
    // Ends the match on the server in favour of its first active player, so the test needn't wait
    // for a finish.
    server.On(
        [] { GameModeManager::Instance().EndMatch(PlayerManager::ActivePlayers().front()->GetPlayerRef()); });
    ASSERT_TRUE(playUntil([] { return UIManager::Instance().GetUI<RaceResultUI>()->Active(); }));
    // Only waits for the gain to appear. The old balance is checked at that moment, and the gain
    // is read 180 frames, or three seconds, later.
    playUntil([&kim] { return kim.Reads("_acquiredGoldTxt") != ""; });
    EXPECT_EQ(kim.Reads("_currentGoldTxt"), Format("{0}", before.Gold));
    kim.RunFrames(180);
    const std::string gain = kim.Reads("_acquiredGoldTxt");
    kim.Touch("_btnLobby");
    ASSERT_TRUE(playUntil([] { return UIManager::Instance().IsOpenedUI<LootBoxRewardUI>(); }));
    const UserData after = kim.On(KnownAccount);
    // Opening the box costs one ticket, so a missing deduction would show here.
    EXPECT_EQ(after.BoxTicket, before.BoxTicket - 1);
    EXPECT_GT(after.Exp, before.Exp);
    EXPECT_NE(after.Mmr, before.Mmr);
    EXPECT_GE(after.Gold, before.Gold + std::stoi(gain));
}

// Runs in real time, with the backend and the game servers as separate processes.
class MatchedRace : public testing::Test {
protected:
    GameInstance instance;
    // Makes the instance current for the whole test, which is why these tests call the game
    // directly, without On(). Members are destroyed in reverse order, so the account goes while
    // the scope is still active, and the scope before its instance.
    GameInstance::Scope scope{instance};
    std::optional<PlayerAccount> account;

    MatchedRace() {
        Time().Drive({});
        SetDataFolder(FreshFolder());
        DataManager::Load();
        // Has to be set before the sign-in below, which needs a backend to answer it.
        BackendLink::Instance().OwnBackendProgram = BACKEND_PROGRAM;
        account.emplace();
        Account->TrySignIn();
        PlayUntil([] { return !KnownAccount().UserId.empty(); }, 20);
    }

    // The limit is in real time here, while each frame advances the game by 1/60 second. A speed
    // of 8 shortens the step to 2,083 microseconds, so 60 real seconds hold about 480 seconds of
    // the game.
    template <class Condition>
    static bool PlayUntil(const Condition& condition, double seconds, int speed = 1) {
        const auto begun = Clock::now();
        auto next = begun;
        while (!condition() && Clock::now() - begun < std::chrono::duration<double>(seconds)) {
            RunFrame(1. / 60);
            // Adds to the planned time, not to the current one, so a slow frame is made up for by
            // the following ones.
            std::this_thread::sleep_until(next += std::chrono::microseconds(16'667 / speed));
        }
        return condition();
    }
    // Returns the process id of the game server that runs this race; 0 if there is none.
    static pid_t FindServerProcess() {
        // The server is recognised by the room's name in its command line, so this only works
        // while the player is in the room.
        const std::string id = GameManager::Room().RoomName;
        for (const auto& process : std::filesystem::directory_iterator("/proc")) {
            const std::string file = process.path() / "cmdline";
            // Only directories that start with a digit are processes. A process can end during the
            // search, hence the check for the file.
            if (std::isdigit(process.path().filename().string()[0]) && FileExists(file) &&
                ReadFile(file).find(id) != std::string::npos)
                return std::stoi(process.path().filename());
        }
        return 0;
    }
};

TEST_F(MatchedRace, StartsSoonAndCountsForPlayersWhoLeave) {
    const auto begun = Clock::now();
    const Task<> race = PlayMatched({}, {});
    ASSERT_TRUE(PlayUntil([] { return IsIn(GamePhase::Countdown); }, 30));
    const std::chrono::duration<double> wait = Clock::now() - begun;
    RecordProperty("SecondsToCountdown", std::to_string(wait.count()));
    EXPECT_LT(wait.count(), 10) << "the countdown should start within ten seconds";
    ASSERT_TRUE(PlayUntil([] { return IsIn(GamePhase::Running); }, 30));
    // Empty or missing when the process has ended.
    const std::string program = Format("/proc/{0}/cmdline", FindServerProcess());
    // Leaves only after the server process has been looked up, because the search needs the name
    // of the room.
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
    ASSERT_TRUE(PlayUntil([&] { return race.Done(); }, 30));
    const auto isPaid = [] {
        FrontendServiceClient::Instance().TrySync();
        return KnownAccount().Gold > 0;
    };
    EXPECT_TRUE(PlayUntil(isPaid, 10));
    // Leaving early counts as a loss: the player gets gold for the place, but the rating falls
    // below its initial 0.
    EXPECT_LT(KnownAccount().Mmr, 0);
    EXPECT_TRUE(PlayUntil([&] { return !FileExists(program) || ReadFile(program).empty(); }, 20));
}

// When the game server fails, the player returns to the lobby, and the account is unchanged.
class ServerOfMatchedRace : public MatchedRace, public testing::WithParamInterface<int> {};

TEST_P(ServerOfMatchedRace, FailsWithoutCostsForThePlayer) {
    const Task<> race = PlayMatched({}, {});
    ASSERT_TRUE(PlayUntil([] { return IsIn(GamePhase::Running); }, 30));
    const auto numbers = [] {
        return std::tuple(KnownAccount().Gold, KnownAccount().Mmr, KnownAccount().BoxTicket);
    };
    const auto before = numbers();
    const pid_t server = FindServerProcess();
    // Must stop the test when nothing was found, because kill() with 0 would signal the test's own
    // process group.
    ASSERT_GT(server, 0);
    kill(server, GetParam());
    // A silent connection times out after 30 seconds of the game's time, so run faster than real time.
    const bool isBack = PlayUntil([&] { return race.Done(); }, 60, GetParam() == SIGSTOP ? 8 : 1);
    // A frozen process would otherwise outlive the test. SIGKILL also ends a process that is
    // stopped.
    kill(server, SIGKILL);
    EXPECT_TRUE(isBack);
    // Reads the account from the backend again, so the comparison doesn't just confirm what the
    // game remembered.
    ResultOf(FrontendServiceClient::Instance().Sync());
    EXPECT_EQ(numbers(), before);
}
INSTANTIATE_TEST_SUITE_P(Killed, ServerOfMatchedRace, testing::Values(SIGKILL));
INSTANTIATE_TEST_SUITE_P(Frozen, ServerOfMatchedRace, testing::Values(SIGSTOP));

}  // namespace
}  // namespace Orvanta
