/*
 * Tests the wire on a simulated track: its flight, the swing, the ways in which it ends, the
 * boost, the animation and the drawn rope. CeilingTrack builds the scene and turns button presses
 * into short calls, and a test then runs ticks and compares the state of the ability with numbers
 * worked out beforehand. The state goes from Ready to ShotWire and, if the hook catches, to
 * HookedWire, and then back to Ready. Some tests run for both directions, with `side` as the sign
 * of x. The last two add clients with a delayed connection and compare what the peers see.
 */
#include "animation/Animator.h"
#include "show/Line.h"
#include "simulation/Track.h"
#include "simulation/actor/OVObject.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {
namespace {

// A runner on a long floor, and a ceiling that the wire holds on to.
struct CeilingTrack : Track {
    // The top of the floor is at y = 0 and the underside of the ceiling at `ceiling`. The tag
    // decides whether the hook holds there: with an empty one the ceiling is ordinary ground.
    explicit CeilingTrack(
        float ceiling = 8, const char* tag = "WireArea", int clients = 0, ConnectionQuality quality = {})
        : Track(clients, quality) {
        AddGround({-400, -1}, {400, 0});
        AddGround({-400, ceiling}, {400, ceiling + 1}, tag);
        SpawnRunner({0, 0});
    }
    WireAbility& Wire(int peer = 0) const { return *Hero(peer).Actor()->FindAbility<WireAbility>(); }
    WireStates State(int peer = 0) const { return Wire(peer).WireState; }
    Vector3 Hook() const { return Wire().NetworkedAbilityData->HookedPosition; }
    void Shoot() { Press(&GameplayInput::Wire); }
    void Release() { Press(&GameplayInput::ReleaseWire); }
    // Gives up after 30 ticks, so that a wire that doesn't catch leads to failed checks and not to
    // an endless loop.
    void ShootAndSwing() {
        Shoot();
        for (int tick = 0; tick < 30 && State() != WireStates::HookedWire; ++tick) RunTicks();
    }
};

TEST(GrapplingWire, AcceleratesUntilItsFullLength) {
    using enum MovementStates;
    // The hook starts with 36 cells a second, which is 0.6 cells in the first tick.
    const float reached[] = {0.6f, 1.2f, 2.4f, 4.2f, 6.6f, 9.6f, 13.2f};
    for (const float side : {1.f, -1.f}) {
        // The wire can't reach this ceiling: 13.2 cells at 50 degrees lead about 10 cells up from
        // the hand at a height of 1.
        CeilingTrack track(30);
        track.HoldDirection(side);
        track.RunTicks(20);
        track.HoldDirection(0);
        // The runner has to come to rest, because the distances below are measured from a hand
        // position that is taken once, before the shot.
        track.RunSeconds(1);
        const Vector3 hand = track.Place() + Vector3{0, 1};
        track.Shoot();
        // The steps between these distances are 0.6, 0.6, 1.2, 1.8, 2.4, 3 and 3.6 cells, so from
        // the third tick on the hook moves 0.6 cells further than in the tick before.
        for (const float distance : reached) {
            track.RunTicks();
            EXPECT_EQ(track.State(), WireStates::ShotWire) << distance;
            EXPECT_NEAR(Distance(track.Hook(), hand), distance, 0.01f);
        }
        // The cosine of 50 degrees is 0.643, and `side` gives it the sign of the direction in
        // which the runner looks.
        EXPECT_NEAR((track.Hook().x - hand.x) / 13.2f, side * 0.643f, 0.01f)
            << "expected an angle of 50 degrees";
        // The hook is already 13.2 cells away, but the wire was still in flight in that tick. Its
        // end shows one tick later.
        track.RunTicks();
        EXPECT_EQ(track.State(), WireStates::Ready) << "expected the end of the wire after 13 cells";
        EXPECT_EQ(track.Hero().MovementState, Running);
    }
}

TEST(GrapplingWire, ReturnsATickAfterItHitsOrdinaryGround) {
    CeilingTrack track(4, "");
    track.Shoot();
    track.RunTicks(4);
    // After four ticks a free hook would be 4.2 cells away, at a height of 1 + 4.2 * 0.766 = 4.2.
    // It has to stop at the surface at 4 instead.
    EXPECT_NEAR(track.Hook().y, 4, 0.01f);
    EXPECT_EQ(track.State(), WireStates::ShotWire);
    track.RunTicks();
    EXPECT_EQ(track.State(), WireStates::Ready);
}

TEST(GrapplingWire, IsEndedByReleaseJumpTurnBounceOrBlow) {
    using enum MovementStates;
    // Each case ends the wire in one way, either two ticks after the shot or twenty ticks into the
    // swing. The lambdas capture nothing, so they fit a plain function pointer and get their track
    // as an argument.
    const struct {
        const char* what;
        void (*action)(CeilingTrack&);
        bool whileFlying;
        MovementStates expected;
        int jumped;  // one jump is left after a swing
    } cases[] = {
        {"the button, in flight", [](CeilingTrack& track) { track.Release(); }, true, Running, 0},
        {"the button", [](CeilingTrack& track) { track.Release(); }, false, Falling, 1},
        {"a jump, which only ends the swing", [](CeilingTrack& track) { track.Jump(); }, false, Falling, 1},
        {"turning round, in flight", [](CeilingTrack& track) { track.HoldDirection(-1); }, true, Turning, 0},
        {"a bounce", [](CeilingTrack& track) { track.OnHost([&] { track.Hero().ForceJump(); }); }, false,
            JumpingEnd, 1},
        {"a blow", [](CeilingTrack& track) { track.Hero().MovementState = Groggy; }, false, Groggy, 1},
    };
    for (const auto& c : cases) {
        CeilingTrack track;
        track.HoldDirection(1);
        track.RunSeconds(0.5f);
        if (c.whileFlying) {
            track.Shoot();
            // The hook is only 1.2 cells from the hand after two ticks, far below the ceiling at
            // 8.
            track.RunTicks(2);
        } else {
            track.ShootAndSwing();
            track.RunTicks(20);
        }
        EXPECT_NE(track.State(), WireStates::Ready) << c.what;
        c.action(track);
        // A single tick has to be enough for the wire to be Ready again, whatever has ended it.
        track.RunTicks();
        EXPECT_EQ(track.State(), WireStates::Ready) << c.what;
        EXPECT_EQ(track.Hero().MovementState, c.expected) << c.what;
        EXPECT_FALSE(track.Mover().IsForcedMovement) << c.what;
        EXPECT_EQ(track.Mover().JumpedCount, c.jumped) << c.what;
    }
}

TEST(GrapplingWire, CarriesForwardAndReleasesBeyondTheHook) {
    for (const float side : {1.f, -1.f}) {
        CeilingTrack track;
        track.HoldDirection(side);
        track.RunSeconds(1);
        track.Jump();
        track.RunTicks(8);
        track.ShootAndSwing();
        const Vector3 hook = track.Hook();
        const float length = track.Wire().NetworkedAbilityData->HookedDistance;
        const float previousSpeed = track.Hero().Velocity().Length();
        Vector3 rope;
        int ticks = 0;
        for (; track.State() == WireStates::HookedWire; ++ticks) {
            // Stops the test after two seconds of swinging if the wire doesn't release by itself.
            ASSERT_LT(ticks, 120);
            // The place of the runner is at the feet, 1 cell below the hand, so its distance from
            // the hook may exceed the length of the wire by up to 1.
            EXPECT_LE(Distance(track.Place(), hook), length + 1);
            // Taken before the tick runs, so that after the loop it is the rope of the last tick
            // in which the wire still held.
            rope = track.Place() + Vector3{0, 1} - hook;
            track.RunTicks();
        }
        // The angle is measured from the level on the far side of the hook, so 135 degrees of
        // swing correspond to 180 - 135 = 45 here, which is within the tolerance of 40.5 to 45.5.
        EXPECT_NEAR(std::atan2(-rope.y, rope.x * side) * 57.3f, 43, 2.5f)
            << "expected the release 135 degrees from a level wire";
        EXPECT_GT(ticks, 20);
        EXPECT_GT(track.Hero().Velocity().Length(), previousSpeed + 2);
        EXPECT_GT(track.Hero().Velocity().x * side, 9);
        EXPECT_EQ(track.Mover().Fields.AutoRunDirection, Vector2(side, 0));
    }
}

TEST(GrapplingWire, BoostsRunnersWhoReleaseItAtTheRightMoment) {
    const struct {
        float from;  // angle of the swing, in degrees
        void (*release)(CeilingTrack&);
        bool isBoosted;
    } cases[] = {
        {60, [](CeilingTrack& track) { track.Release(); }, false},
        {106, [](CeilingTrack& track) { track.Release(); }, true},
        {106, [](CeilingTrack& track) { track.Jump(); }, true},
        {106, [](CeilingTrack& track) { track.OnHost([&] { track.Hero().CancelWire(); }); }, false},
        {122, [](CeilingTrack& track) { track.Release(); }, false},
    };
    for (const float side : {1.f, -1.f})
        for (const auto& c : cases) {
            CeilingTrack track;
            track.HoldDirection(side);
            track.RunSeconds(1);
            track.ShootAndSwing();
            // The angle is 0 with the hook level ahead, 90 with the hook straight above the hand,
            // and larger once the runner has swung past it. The factor `side` makes it the same
            // for both directions.
            const auto angle = [&] {
                const Vector3 rope = track.Place() + Vector3{0, 1} - track.Hook();
                return std::atan2(-rope.y, -rope.x * side) * 57.3f;
            };
            while (angle() < c.from) track.RunTicks();
            const float previousSpeed = track.Hero().Velocity().Length();
            // The same angle of 106 degrees gives a boost if the player ends the wire with a
            // button, but none if the host cancels it.
            c.release(track);
            track.RunTicks(2);
            EXPECT_EQ(track.State(), WireStates::Ready) << c.from;
            EXPECT_EQ(track.Wire().ActiveWireBoost, c.isBoosted) << c.from << " " << side;
            // Compares two booleans, so a case without a boost also fails if the runner gets
            // faster by more than 1.
            EXPECT_EQ(track.Hero().Velocity().Length() > previousSpeed + 1, c.isBoosted)
                << c.from << " " << side;
            // Also holds for the case that ended the wire with the jump button: that press must
            // not use up the jump.
            track.Jump();
            track.RunTicks(2);
            EXPECT_TRUE(track.Hero().IsJumping()) << "expected one more jump";
        }
}

TEST(GrapplingWire, NeverExceedsTheHerosSpeedLimit) {
    CeilingTrack track;
    track.Mover().MaxSpeed = 13;
    track.HoldDirection(1);
    track.RunSeconds(1);
    track.ShootAndSwing();
    track.RunTicks(20);
    // An exact comparison, because the swing has to reach the limit and stay there, not just
    // remain below it.
    EXPECT_FLOAT_EQ(track.Wire().NetworkedAbilityData->Speed, 13);
}

TEST(GrapplingWire, TurnsItsRunnerAlongTheRope) {
    // The parameter of the animation is 0.875 with the hook 45 degrees ahead, and 0.125 with the hook behind.
    CeilingTrack track;
    track.ShootAndSwing();
    const auto swingAngle = [&] { return track.Hero().GetAnimator()->Get("WireActionNormalAngle"); };
    EXPECT_NEAR(swingAngle(), 0.89f, 0.02f);
    while (track.State() == WireStates::HookedWire) track.RunTicks();
    // Read after the wire has ended, so the parameter has to keep its value from the end of the
    // swing.
    EXPECT_NEAR(swingAngle(), 0.125f, 0.02f);
}

TEST(GrapplingWire, IsDrawnFromHandToHookOnOtherClients) {
    CeilingTrack track(8, "WireArea", 2, {.Delay = 0.05});
    constexpr int watcher = 1;
    track.HoldDirection(1);
    track.RunSeconds(1);
    // The line is inactive until the wire is shot, so the search has to include inactive objects.
    Line& rope = *track.Hero(watcher).Object().GetInChildren<Line>(Inactive::Include);
    EXPECT_FALSE(rope.Active());
    track.Shoot();
    track.RunTicks(30);
    EXPECT_EQ(track.State(watcher), WireStates::HookedWire);
    EXPECT_TRUE(rope.Active());
    // Uses the model on the watcher's own client, because the rope has to start at the hand that
    // this client shows, and that can lag behind the host. The hook can be compared with the
    // host's, since it stays in place once it has caught.
    const Vector3 hand = track.Hero(watcher).Actor()->Model()->Position() + Vector3{0, 1};
    EXPECT_LT(Distance(rope.Points.front(), hand), 0.01f);
    EXPECT_LT(Distance(rope.Points.back(), track.Hook()), 0.01f);
    track.Release();
    track.RunTicks(30);
    EXPECT_FALSE(rope.Active());
}

TEST(GrapplingWire, IsTheSameOnHostAndClientOverABadConnection) {
    CeilingTrack track(8, "WireArea", 1, {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1});
    // The first record belongs to the host and the second to the client.
    struct PeerRecord {
        int shots = 0, catches = 0;
        WireStates last = WireStates::Ready;
        std::map<int, Vector3> places;
    } records[2];
    const auto run = [&](int ticks) {
        for (int tick = 0; tick < ticks; ++tick) {
            track.RunTicks();
            for (int peer = 0; peer < 2; ++peer) {
                const WireStates state = track.State(peer), previousState = records[peer].last;
                records[peer].last = state;
                // Counts changes of the state and not ticks. A prediction that is taken back and
                // made again would count twice, so the exact totals below also rule out
                // flickering.
                records[peer].shots += state == WireStates::ShotWire && previousState != state;
                records[peer].catches += state == WireStates::HookedWire && previousState != state;
                // The key is the tick of the peer itself, because host and client needn't be at
                // the same tick after the same number of steps.
                records[peer].places[track.OnPeer(peer, [] { return NetworkRunner::Current()->Tick(); })] =
                    track.Place(peer);
            }
        }
    };
    track.HoldDirection(1);
    run(60);
    for (int shot = 0; shot < 10; ++shot) {
        track.Shoot();
        run(1);
        EXPECT_EQ(track.State(1), WireStates::ShotWire) << "expected the player to see the wire at once";
        // The time on the wire grows from 10 to 37 ticks, so that the releases come at different
        // moments of the swing.
        run(10 + 3 * shot);
        EXPECT_EQ(track.State(1), WireStates::HookedWire) << shot;
        track.Release();
        run(50);
    }
    track.HoldDirection(0);
    run(120);
    for (const PeerRecord& peer : records) {
        EXPECT_EQ(peer.shots, 10);
        EXPECT_EQ(peer.catches, 10);
    }
    // The client's prediction must match the position that the host has in the same tick.
    float worst = 0;
    // The loops above run 60 + 745 + 120 = 925 ticks. With few recorded places the comparison
    // below would prove little.
    EXPECT_GT(records[0].places.size(), 500u);
    for (const auto& [tick, place] : records[1].places)
        if (records[0].places.contains(tick))
            worst = std::max(worst, Distance(place, records[0].places[tick]));
    EXPECT_LT(worst, 0.05f);
}

}  // namespace
}  // namespace Orvanta
