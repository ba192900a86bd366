/*
 * Tests a game server's life with its backend: waiting for it, loading its content, following its
 * restart, and quitting. The first tests run ServeMatch as a task, and frames have to be run for
 * it to advance, with game time moving faster than real time. Others use OrchestratorServiceClient
 * directly, or a fixture that stands in for the connection and counts how often it is asked.
 */
#include "dedicated/ServeMatch.h"

#include <gtest/gtest.h>

#include <chrono>
#include <optional>
#include <thread>

#include "BackendServer.h"
#include "backend/TestPlayer.h"
#include "calls/Matchmake.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "data/constants/SupplyConsts.h"
#include "dedicated/OrchestratorServiceClient.h"
#include "loop/Frame.h"
#include "loop/MainLoop.h"
#include "matches/GameServers.h"
#include "matches/ServerPass.h"
#include "platform/tasks/TaskTest.h"
#include "storage/DataFolder.h"
#include "support/CallResults.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// A game server must quit by itself when its backend is gone, because no other process stops it.
TEST(ServedMatch, FailsIfTheBackendStaysUnavailable) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const std::vector<std::string> arguments{"-server-id",
        Backend::GameServers::OfBackend->NewServerAddress(), "-orchestrator-address", "https://127.0.0.1:1"};
    const Task<DedicatedServerLifecycle> served = ServeMatch(arguments);
    const auto runUntil = [&](double time) {
        while (!served.Done() && Time().UnscaledNow() < time) {
            // A frame moves the game's clock by 0.1 seconds but takes little real time, so the
            // sleep leaves the network some. Waiting for 30 game seconds takes about 300 frames
            // and 0.6 real seconds, and an hour takes at least 72.
            RunFrame(0.1);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    };
    runUntil(30);
    EXPECT_FALSE(served.Done()) << "the game server should wait for a backend that may only be restarting";
    runUntil(3600);  // on a busy machine it takes long until connecting fails
    ASSERT_TRUE(served.Done());
    EXPECT_EQ(served.Result(), DedicatedServerLifecycle::Failed);
}

// The game server may run on another machine, which has only the content that ships with the game.
TEST(ServedMatch, UsesTheContentOfTheBackendAndReloadsItAfterARestart) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    SetDataFolder(FreshFolder());
    DataManager::Load();
    const auto contentWith = [](int draws) {
        const std::string folder = FreshFolder();
        std::string table = ReadFile(CONTENT_FOLDER "/tables/SupplyConsts.tsv");
        constexpr std::string_view key = "loot_box_draws\t";
        table.replace(table.find(key) + key.size(), 1, std::to_string(draws));
        ReplaceFile(folder + "/tables/SupplyConsts.tsv", table);
        return std::vector{folder};
    };
    const auto usesContentWith = [](int draws) {
        // Captures the number by value, because the returned function outlives the call that made
        // it.
        return [draws] { return DataManager::SupplyConsts->LootBoxDraws == draws; };
    };
    BackendServer::Settings settings{.Folder = FreshFolder(), .ContentFolders = contentWith(7)};
    std::optional<BackendServer> backend(settings);
    const std::vector<std::string> arguments{"-server-id",
        Backend::GameServers::OfBackend->NewServerAddress(), "-orchestrator-address", backend->Address(),
        "-orchestrator-cert", settings.Folder + "/" + Backend::ServerPassFile};
    const Task<DedicatedServerLifecycle> served = ServeMatch(arguments);
    RunUntil(usesContentWith(7));

    // The new backend must listen at the same port, as the game server knows only the address from
    // its arguments. The last colon is searched because one also follows the scheme.
    settings.Port = std::stoi(backend->Address().substr(backend->Address().rfind(':') + 1));
    settings.ContentFolders = contentWith(8);
    // The old backend has to release its port before the new one can take it. The folder stays the
    // same, so the path of the certificate remains valid.
    backend.reset();
    backend.emplace(settings);
    RunUntil(usesContentWith(8));
    EXPECT_FALSE(served.Done());
}

// A game server that still downloads its content already checks regularly whether its backend runs.
TEST(ServedMatch, IsNotAssignedToAServerThatOnlyChecksTheBackend) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const std::string folder = FreshFolder();
    const BackendServer backend({.Folder = folder});
    DedicatedServerConfig config;
    config.OrchestratorAddress = backend.Address();
    config.OrchestratorCert = folder + "/" + Backend::ServerPassFile;
    OrchestratorServiceClient& server = OrchestratorServiceClient::Instance();
    server.Init(config, ":41234", "");
    // The task is kept in a variable so that the checks go on while the player looks for a match.
    const Task<> abandoned = server.UntilAbandoned();
    // Stops after 15 seconds so that at least one check has reached the backend, which could
    // mistake it for an offer to host a match.
    RunUntil([] { return Time().UnscaledNow() > 15; });  // the first check is after 10 seconds

    const TestPlayer kim(backend);
    auto stream = kim.Channel().Open(Calls::Matchmake::Matchmake, kim.Headers());
    Frontend::MatchmakeRequest request;
    request.add_participants()->set_uid(kim.Id + ":laptop");
    stream.Write(request);
    EXPECT_EQ(CodeOf(stream.Read()), StatusCode::NotFound) << "there should be no game server";
}

// Plugs itself in as the game server, so the test sees what is reported and decides when reporting
// ends.
class GameServerTest : public TaskTest, protected GameServerInterface {
protected:
    GameServerTest() { GameServer.Plug(*this); }
    void Update(DedicatedServerLifecycle now) override { reported = now; }
    // Returns true for the first two checks and false from the third on, as if the last report
    // took a while to arrive.
    bool IsReporting() override { return ++reportChecks < 3; }

    DedicatedServerLifecycle reported{};
    int reportChecks = 0;
};

TEST_F(GameServerTest, QuitsWhenItsLastReportHasArrived) {
    QuitAfterReporting(DedicatedServerLifecycle::Terminated);
    // Checked before a frame runs, so the state has to be reported within the call itself.
    EXPECT_EQ(reported, DedicatedServerLifecycle::Terminated);
    RunUntilQuit();
    // Exactly 3 means that the game kept running while reports were pending and quit at the first
    // false.
    EXPECT_EQ(reportChecks, 3);
    EXPECT_EQ(
        logged, (std::vector<std::string>{"QuitAfterReporting begin: Terminated", "QuitAfterReporting end"}));
}

}  // namespace
}  // namespace Orvanta
