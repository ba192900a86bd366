/*
 * Plays short sessions over a network that damages about a tenth of the packets and requires the
 * host to be running after each round. A round builds its own track, spawns the match objects and
 * a runner, and lets the session settle before the damage begins.
 */
#include <gtest/gtest.h>

#include "core/Log.h"
#include "simulation/Track.h"
#include "support/FuzzTime.h"

namespace Orvanta {
namespace {

// Damaged packets about runners, players and phases may end the client's session, but never the host's.
TEST(DamagedPackets, NeverEndTheHostsSession) {
    const LogRedirection silence([](auto...) {});
    const FuzzTime time;
    for (uint32_t round = 1; !time.IsOver(); ++round) {
        SCOPED_TRACE(round);
        Track track(1);
        track.AddGround({-200, -1}, {200, 0});
        TestSession& session = track.Session();
        session.OnHost([&] {
            for (const char* name :
                {"game_phase_manager", "team_manager", "hero_spawner", "item_object_spawner"})
                session.Host().Spawn(std::string("templates/") + name);
            for (const PlayerRef player : session.Host().Players())
                session.Host().SetPlayerObject(
                    player, session.Host().Spawn("templates/player", {}, {}, player));
        });
        track.SpawnRunner({0, 0});
        track.HoldDirection(1);
        // Between 0 and 29 ticks, so the damage begins at another moment from round to round:
        // round 29 waits 29 ticks, round 30 none.
        track.RunTicks(int(round % 30));
        session.Network().SetQuality({.Damaged = 0.1});
        // Peer 1 may lose its session to a damaged packet, and then the jumps end early.
        for (int jump = 0; jump < 6 && track.OnPeer(1, [] { return NetworkRunner::Current(); }); ++jump) {
            track.Jump();
            track.RunTicks(10);
        }
        ASSERT_TRUE(session.Host().IsRunning());
    }
}

}  // namespace
}  // namespace Orvanta
