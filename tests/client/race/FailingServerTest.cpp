/*
 * Checks that a matched race whose game server fails ends with a message and leaves the account as
 * it was. The backend starts a program that stands in for the server, while the match itself is
 * served by a second game inside the test. PlayUpTo brings a race to the chosen moment,
 * CauseFailure breaks both the inner game and, if needed, the process, and StopServer clears up
 * for the next race. Kim's client and the server only advance while PlayUntil or RunFrames drives
 * them.
 */
#include <csignal>
#include <optional>
#include <tuple>

#include "BackendServer.h"
#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "race/ServedMatch.h"
#include "simulation/OV.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

// Listed in the order in which PlayUpTo passes them.
enum class Moment { BeforeTheRoomIsUp, WhilePlayersJoin, DuringTheRace, BeforeTheResult };
enum class Failure { Killed, Frozen, Silent };

// A game server that fails from some moment on.
class FailingGameServer final : public TestGame {
public:
    // Empty as long as the server works normally.
    std::optional<Failure> CurrentFailure;

private:
    // A silent server still sends packets, but its match doesn't advance.
    void RunFrame(double seconds) override {
        // Without a failure the frame runs as usual. Killed and Frozen run nothing at all, and
        // Silent runs a frame in which no time passes.
        if (!CurrentFailure) Orvanta::RunFrame(seconds);
        if (CurrentFailure == Failure::Silent) Orvanta::RunFrame(0);
    }
};

// Kim starts matched races, and the game server fails in each. The parameter is the moment at which it fails.
class FailingServer : public testing::TestWithParam<Moment> {
protected:
    const std::string folder = FreshFolder();
    // Members are destroyed in reverse order, so the server and Kim's client are gone before the
    // backend they talk to.
    std::optional<BackendServer> backend;
    std::optional<TestClient> kim;
    std::optional<FailingGameServer> server;

    FailingServer() {
        // Has to come first, since the backend is given the path of this program.
        WriteServerProgram(folder);
        backend.emplace(BackendServer::Settings{.Folder = folder, .ServerProgram = folder + "/server"});
        kim.emplace(backend->Address(), backend->Certificate(), FreshFolder(), SceneType::LOBBY);
    }
    // Runs the server, if there is one, and then Kim in turns, until the condition holds in Kim's
    // game or the time is up. The default of 120 seconds means 7200 frames: 7200 rounds of one
    // frame, or 1200 rounds of six after a failure.
    template <class Condition>
    bool PlayUntil(const Condition& condition, int seconds = 120) {
        // A silent connection only times out after half a minute.
        const int step = server && server->CurrentFailure ? 6 : 1;
        for (int frame = 0; frame < seconds * 60 && !kim->On(condition); frame += step) {
            if (server) server->RunFrames(step);
            kim->RunInOneStep(step);
        }
        return kim->On(condition);
    }
    auto GetKimsAccount() {
        // Asks the backend first, so that the values below aren't just what the game remembered
        // from before the race.
        const Task<> asked = kim->On([] { return FrontendServiceClient::Instance().Sync(); });
        EXPECT_TRUE(PlayUntil([&] { return asked.Done(); }));
        return kim->On([] {
            const UserData& known = UserDataManager::Instance().UserData;
            return std::tuple(known.Gold, known.Mmr, known.Exp, known.BoxTicket);
        });
    }

    void PlayUpTo(Moment moment) {
        kim->Touch("_btnPlay");
        // The file shows that the backend has found a match and started the server program.
        ASSERT_TRUE(PlayUntil([&] { return FileExists(folder + "/arguments"); }));
        server.emplace();
        if (moment == Moment::BeforeTheRoomIsUp) return;
        server->On([&] { ServeMatchOf(folder); });
        ASSERT_TRUE(PlayUntil([] { return NetworkRunner::Current() != nullptr; }));
        if (moment == Moment::WhilePlayersJoin) return;
        ASSERT_TRUE(PlayUntil([] { return OV::CurrentPhase() == GamePhase::Running; }));
        if (moment == Moment::DuringTheRace) return;
        // The server ends the race itself, so Kim doesn't have to reach the goal.
        server->On([] {
            GameModeManager::Instance().EndMatch(PlayerManager::ActivePlayers().front()->GetPlayerRef());
        });
        ASSERT_TRUE(PlayUntil([] { return OV::CurrentPhase() != GamePhase::Running; }));
    }
    void CauseFailure(Failure failure) {
        server->CurrentFailure = failure;
        if (failure == Failure::Silent)
            server->On([] { Time() = Clock(); });  // otherwise each frame would still run a tick
        // The process belongs to the program that the backend has started, not to the game in this
        // test, so it needs its own signal. Silent leaves it running.
        const pid_t process = std::stoi(ReadFile(folder + "/process"));
        if (failure == Failure::Killed) kill(process, SIGKILL);
        if (failure == Failure::Frozen) kill(process, SIGSTOP);
    }
    void StopServer() {
        kill(std::stoi(ReadFile(folder + "/process")), SIGKILL);
        // Otherwise the next PlayUpTo would find the old file and go on before the backend has
        // started a new server.
        DeleteFile(folder + "/arguments");
        server.reset();
    }
};

// The same client goes through all three failures, so each later round also shows that a new race
// can be started after the one before.
TEST_P(FailingServer, IsExplainedAndCostsNothing) {
    ASSERT_TRUE(kim->WaitsFor("_playerName"));
    kim->Type("Kim\n");
    ASSERT_TRUE(kim->GoesToTheLobby());
    const auto before = GetKimsAccount();
    for (const Failure failure : {Failure::Killed, Failure::Frozen, Failure::Silent}) {
        SCOPED_TRACE(testing::Message() << "failure " << int(failure));
        ASSERT_NO_FATAL_FAILURE(PlayUpTo(GetParam()));
        CauseFailure(failure);
        ASSERT_TRUE(PlayUntil([&] { return kim->Sees("_messageTxt"); }))
            << "a message should explain the failure";
        StopServer();
        kim->RunFrames(90);  // the close button is disabled at first
        kim->Touch("_closeBtn");
        // The result screen has already opened.
        if (GetParam() == Moment::BeforeTheResult) kim->Touch("_btnLobby");
        ASSERT_TRUE(kim->GoesToTheLobby());
        // Compared with the state before the first race, so that losses can't add up unnoticed.
        EXPECT_EQ(GetKimsAccount(), before);
    }
}
// A suite for each moment puts its name into the test's name, where the parameter alone would only
// appear as an index.
INSTANTIATE_TEST_SUITE_P(BeforeTheRoomIsUp, FailingServer, testing::Values(Moment::BeforeTheRoomIsUp));
INSTANTIATE_TEST_SUITE_P(WhilePlayersJoin, FailingServer, testing::Values(Moment::WhilePlayersJoin));
INSTANTIATE_TEST_SUITE_P(DuringTheRace, FailingServer, testing::Values(Moment::DuringTheRace));
INSTANTIATE_TEST_SUITE_P(BeforeTheResult, FailingServer, testing::Values(Moment::BeforeTheResult));

}  // namespace
}  // namespace Orvanta
