/*
 * Plays a host's race and a remote client side by side, joined over a port on localhost, to check
 * that a client which hangs through the end of the match is still told the result once. The two
 * games advance in turn, one frame each, until a condition about the host holds or 3,600 frames
 * have passed.
 */
#include <gtest/gtest.h>

#include "match/launch/GameLauncher.h"
#include "network/transport/EnetTransport.h"
#include "race/RacingPlayer.h"

namespace Orvanta {
namespace {

struct ClientGame final : TestGame, ScreenInterface {
    int Results = 0;
    void Open(std::string_view screen, const Json&) override { Results += screen == "RaceResultUI"; }
};

// The client's game hangs while the match ends. Meanwhile the host returns to the lobby and starts another
// race.
TEST(LateClient, GetsTheResultBeforeTheHostsNextRace) {
    // This listener only finds a free port. It is gone at the end of the statement, so the host
    // can listen there itself.
    const uint16_t port = EnetTransport::Listen(0)->Port();
    RacingPlayer host({.Seed = 1, .HostPort = port});
    ClientGame client;
    client.On([&] {
        Screens.Plug(client);
        GameLauncher::Instance().OnEnterRoom({.MapCreatorId = "Orvanta", .MapName = "Harbour"},
            SessionMode::Client, EnetTransport::Connect("localhost", port));
    });
    const auto runBothUntil = [&](const auto& condition) {
        for (int frame = 0; frame < 60 * 60 && !condition(); ++frame) {
            host.RunFrames(1);
            client.RunFrames(1);
        }
        return condition();
    };
    const auto hostIsIn = [&](GamePhase phase) {
        return [&host, phase] { return host.On(OV::CurrentPhase) == phase; };
    };
    ASSERT_TRUE(runBothUntil(hostIsIn(GamePhase::Countdown)));
    ASSERT_TRUE(runBothUntil(hostIsIn(GamePhase::Running)));
    EXPECT_EQ(client.On(PlayerManager::ActivePlayerCount), 4);
    host.WinRace();
    ASSERT_TRUE(runBothUntil(hostIsIn(GamePhase::GameResult)));
    client.HangFor(10);
    ASSERT_TRUE(runBothUntil([&] { return host.Reads("_rankTxt") == "1"; }));
    // Shows that the hang worked: the host already displays its rank, while the client hasn't
    // opened the result.
    EXPECT_EQ(client.Results, 0);
    host.Touch("_btnLobby");
    EXPECT_TRUE(runBothUntil(hostIsIn(GamePhase::Countdown)));
    EXPECT_EQ(client.Results, 1);
    client.On([] { Screens.Unplug(); });
}

}  // namespace
}  // namespace Orvanta
