/*
 * Compares a client's view of its runner with the host's while packets are late or lost. Peer 0 is
 * the host and peer 1 the client, who predicts his own movement and is corrected when the host's
 * state arrives. The tests count jumps and jerks tick by tick, because a wrong prediction may be
 * visible for a moment and leave no trace in the final state.
 */
#include "simulation/Duel.h"

namespace Orvanta {
namespace {

// A client's runner, over a slow connection that loses one packet in ten.
struct OnlineTrack : Track {
    OnlineTrack() : Track(1, {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1}) {
        AddGround({-400, -1}, {400, 0});
        SpawnRunner({0, 0});
    }
};

TEST(OnlineRunner, JumpsOnceForEachPressOnHostAndClient) {
    OnlineTrack track;
    int jumps[2] = {};
    MovementStates previous[2] = {};
    const auto run = [&](int ticks) {
        while (ticks--) {
            track.RunTicks();
            for (const int peer : {0, 1}) {
                const MovementStates state = track.Hero(peer).MovementState;
                // Counts only the change into the jumping state, so a jump that lasts many ticks
                // counts once. A jump that a correction undid and repeated would count twice.
                jumps[peer] += state == MovementStates::Jumping && previous[peer] != state;
                previous[peer] = state;
            }
        }
    };
    track.HoldDirection(1);
    for (int press = 0; press < 10; ++press) {
        track.Jump();
        // The pauses grow from 55 to 64 ticks, so that the presses don't follow a fixed rhythm.
        run(55 + press);
    }
    run(60);
    EXPECT_EQ(jumps[0], 10);
    EXPECT_EQ(jumps[1], 10);
    track.HoldDirection(0);
    run(60);
    EXPECT_LT(Distance(track.Place(0), track.Place(1)), 0.01f);
}

TEST(OnlineRunner, ReactsToItsPlayerInTheSameFrame) {
    OnlineTrack track;
    track.Jump();
    const float ground = track.Place(1).y;
    track.RunTicks();
    EXPECT_GT(track.Place(1).y, ground + 0.1f);
    EXPECT_EQ(track.Hero(1).MovementState, MovementStates::Jumping);
    // The press is still on its way to the host, so what the client shows must be its own
    // prediction.
    EXPECT_EQ(track.Hero(0).MovementState, MovementStates::Idle);
    track.HoldDirection(-1);
    track.RunTicks(2);
    EXPECT_LT(track.Mover(1).Velocity->x, 0);
}

// The client predicts that its runner runs on until it receives the stun, and is then corrected at once.
TEST(OnlineRunner, IsCorrectedWhenAStunBeginsButNotAtItsEnd) {
    Duel duel({{.ID = 1, .Type = BuffType::Stun, .IsBlockInput = true}}, {}, 1, {.Delay = 0.1});
    duel.HoldDirection(1);
    duel.RunSeconds(2);
    duel.Hit(0, {1});
    int corrections = 0;
    for (int tick = 0; tick < 120; ++tick) {
        const float previous = duel.Place(1).x;
        duel.RunTicks();
        // The runner runs to the right or stands still, so x falls only when he is put back. The
        // 0.05 leaves room for tiny adjustments.
        corrections += duel.Place(1).x < previous - 0.05f;
    }
    EXPECT_EQ(corrections, 1);
    EXPECT_GT(duel.Mover(1).Velocity->x, 5);  // he runs again
}

}  // namespace
}  // namespace Orvanta
