/*
 * Checks the numbers behind a runner's movement: friction, speed limits, steps, jumps, walls,
 * ramps and boosts. Most tests build a small level, set the constants they depend on directly in
 * the Mover, give the runner a velocity and compare it after a few ticks. There are no clients, so
 * such changes apply from the next tick on. A tick is a sixtieth of a second, and the expected
 * values follow from this: a rate of 6 per second changes a speed by 0.1 per tick.
 */
#include "simulation/Track.h"

namespace Orvanta {
namespace {

// A flat stretch with the first hero on it.
struct FlatTrack : Track {
    FlatTrack() {
        AddGround({-100, -1}, {100, 0});
        SpawnRunner({0, 0});
    }
    // Sets the runner's speed and returns what is left of it after some ticks.
    float SpeedAfter(float speed, int ticks) {
        // This replaces the whole velocity, so the cases of a test can share one track without
        // inheriting speed from each other.
        Mover().Velocity = {speed, 0};
        RunTicks(ticks);
        return Mover().Velocity->x;
    }
};

TEST(Movement, FrictionStopsRunnersWithoutInput) {
    // Friction of 6 leaves nine tenths of the speed per tick: 4 becomes 3.6 and then 3.24. The
    // next value would be 2.92, which is below the threshold of 3, so the runner stops at once.
    // The last case shows that the same holds to the left.
    const struct {
        float speed;
        int ticks;
        float left;
    } cases[] = {{2.9f, 1, 0}, {4, 1, 3.6f}, {4, 2, 3.24f}, {4, 3, 0}, {-4, 1, -3.6f}};
    FlatTrack track;
    track.Mover().GroundFriction = 6;
    track.Mover().IdleHorizontalThreshold = 3;
    for (const auto& c : cases)
        EXPECT_NEAR(track.SpeedAfter(c.speed, c.ticks), c.left, 0.01f) << c.speed << " after " << c.ticks;
}

TEST(Movement, FollowsTheInputUpToTheSpeedLimit) {
    // Braking takes 40 / 60 from 10 and leaves 9.33, so the speed is used up after 15 ticks and
    // the sixteenth goes the other way. From 14.99, one step of 10 / 60 would pass the limit and
    // is cut to 15. Above the limit, ten ticks take 10 * 6 / 60 = 1 from 18.
    const struct {
        const char* what;
        float speed, direction;
        int ticks;
        float expected;
    } cases[] = {
        {"braking by 40 a second", 10, -1, 1, 9.33f},
        {"turned round after 15 ticks", 10, -1, 16, -0.27f},
        {"no faster than the limit", 14.99f, 1, 5, 15},
        {"losing 6 a second above the limit", 18, 1, 10, 17},
    };
    FlatTrack track;
    track.Mover().GroundDeceleration = 40;
    track.Mover().GroundAccel = 10;
    track.Mover().GroundMaxSpeed = 15;
    track.Mover().GroundMaxSpeedLerpSpeed = 6;
    for (const auto& c : cases) {
        track.HoldDirection(c.direction);
        EXPECT_NEAR(track.SpeedAfter(c.speed, c.ticks), c.expected, 0.05f) << c.what;
    }
}

TEST(Movement, ParryingSlidesToAStopAndNeverBack) {
    FlatTrack track;
    track.Mover().SlideBrake = 30;
    track.Mover().SlideEndThreshold = 3;
    track.Hero().MovementState = MovementStates::Parrying;
    // The brake takes 30 / 60 = 0.5 per tick. That leaves 9.5 after one tick and 5 after ten.
    // After 14 ticks the speed is at the threshold of 3, so by the sixteenth it must be exactly 0
    // and not 2.
    EXPECT_NEAR(track.SpeedAfter(10, 1), 9.5f, 0.01f);
    track.HoldDirection(1);  // has no effect
    track.RunTicks(9);
    EXPECT_NEAR(track.Mover().Velocity->x, 5, 0.01f);
    track.RunTicks(6);
    EXPECT_EQ(track.Mover().Velocity->x, 0);
}

TEST(Movement, FallsNoFasterThanTheCap) {
    FlatTrack track;
    track.Mover().FallMaxSpeed = 10;
    // The z of 3 is there to be removed: runners move in the plane where z is 0, and a tick must
    // bring them back to it.
    track.PutRunner({0, 20, 3});
    track.RunTicks();
    track.Mover().Velocity = {0, -12};
    track.RunTicks();
    EXPECT_NEAR(track.Mover().Velocity->y, -10, 0.01f);
    EXPECT_EQ(track.Place().z, 0);
}

// ------------------------------------------------------------------------------------ steps, holes

// Runs to the right for one and a half seconds, and records the greatest height and the lowest speed.
struct Sprint {
    // Both start beyond any value that the run can reach, so the first tick replaces them.
    float top = -10, slowest = 100;

    Sprint(Track& track, float speed) {
        OVNetworkCharacterController& mover = track.Mover();
        // Both limits are set, so that the speed stays the same if the runner leaves the ground
        // for a moment.
        mover.GroundMaxSpeed = mover.AirMaxSpeed = speed;
        mover.Velocity = {speed, 0};
        track.HoldDirection(1);
        // Even at a speed of 3, the slowest in these tests, 90 ticks cover 4.5 units, enough to
        // pass an edge that is 3 units away.
        for (int tick = 0; tick < 90; ++tick) {
            track.RunTicks();
            top = std::max(top, track.Place().y);
            slowest = std::min(slowest, mover.Velocity->x);
        }
    }
};

TEST(Steps, AreClimbedWithoutLosingSpeedOrBlockLikeWalls) {
    for (const float height : {0.05f, 0.2f, 0.3f, 0.35f, 0.37f, 0.45f, 0.7f, 1.f}) {
        for (const float speed : {3.f, 5.f, 8.f, 12.f, 20.f}) {
            SCOPED_TRACE(testing::Message() << height << " high, at " << speed);
            Track track;
            track.AddGround({-20, -1}, {0, 0});
            track.AddGround({0, -1}, {40, height});
            track.SpawnRunner({-3, 0});
            const Sprint sprint(track, speed);
            // The limit lies between the tested heights of 0.35 and 0.37. A lower step must cost
            // no speed at all, and a higher one must stop the runner at its foot.
            const bool isStep = height < 0.36f;
            EXPECT_NEAR(sprint.top, isStep ? height : 0, 0.03f);
            EXPECT_NEAR(sprint.slowest, isStep ? speed : 0, 0.01f);
        }
    }
}

TEST(Holes, OfOneCellAreRunOver) {
    // At a speed of 12 the runner moves 0.2 per tick. The four starts are 0.05 apart, so he meets
    // the edge of the hole at four different points of his stride.
    for (const float from : {-3.f, -2.95f, -2.9f, -2.85f}) {
        Track track;
        track.AddGround({-20, -1}, {0, 0});
        track.AddGround({1, -1}, {40, 0});
        track.SpawnRunner({from, 0});
        EXPECT_NEAR(Sprint(track, 12).slowest, 12, 0.01f) << from;
    }
}

// ------------------------------------------------------------------------------------------- jumps

TEST(Jumps, CountAsTheSecondIfTheyComeTooLateAfterAnEdge) {
    // A negative number means that the jump comes while he is still on the ground, near x = 9. A
    // positive one is the number of ticks between leaving the ground and the press.
    const struct {
        const char* when;
        int ticksInTheAir, jumped;
    } cases[] = {{"on the ground", -3, 1}, {"just over the edge", 3, 1}, {"too late", 12, 2}};
    for (const auto& c : cases) {
        Track track;
        track.AddGround({-100, -1}, {10, 0});
        track.SpawnRunner({0, 0});
        // This allows 6 ticks: after 3 the jump still counts as the one from the ground, after 12
        // the first is lost and the jump counts as the second.
        track.Mover().GroundToAirDelay = 0.1f;
        track.HoldDirection(1);
        while (track.Place().x < 9 && c.ticksInTheAir < 0) track.RunTicks();
        while (track.Mover().IsGrounded && c.ticksInTheAir > 0) track.RunTicks();
        track.RunTicks(std::max(0, c.ticksInTheAir));
        track.Jump();
        track.RunTicks(2);
        EXPECT_GT(track.Mover().Velocity->y, 10) << c.when;
        EXPECT_EQ(track.Mover().JumpedCount, c.jumped) << c.when;
    }
}

TEST(Jumps, AreLimitedToTwoAndTheSecondCanTurnRound) {
    FlatTrack track;
    track.HoldDirection(1);
    track.RunSeconds(1);
    track.Jump();
    track.RunTicks(3);
    // Just 3 ticks have passed since the first press. The press below that succeeds comes 15 ticks
    // after it.
    track.Jump();  // too soon after the first
    track.RunTicks(2);
    EXPECT_EQ(track.Mover().JumpedCount, 1);
    track.RunTicks(10);
    track.HoldDirection(-1);
    track.Jump();
    track.RunTicks();
    EXPECT_EQ(track.Mover().JumpedCount, 2);
    EXPECT_NEAR(track.Mover().Velocity->x, -track.Mover().DoubleJumpInitHorizontalSpeed, 1);
    track.RunTicks(10);
    const float rise = track.Mover().Velocity->y;
    // A third jump would raise the vertical speed again. As it is refused, gravity goes on
    // reducing it.
    track.Jump();
    track.RunTicks();
    EXPECT_LT(track.Mover().Velocity->y, rise);
}

TEST(Jumps, FollowTheFacingWhenStandingAndDontCountAfterABounce) {
    FlatTrack track;
    track.HoldDirection(-1);
    track.RunTicks(3);
    track.HoldDirection(0);
    track.RunTicks(30);
    // A jump with this flag is a bounce and leaves the count at 0, so the runner still has both of
    // his own jumps. He stands still by now, so the direction can only come from the way he faces.
    track.Mover().NpcJump = true;
    track.Jump();
    track.RunTicks();
    EXPECT_EQ(track.Mover().JumpDirection.Get(), Vector3(-1, 0));
    EXPECT_EQ(track.Mover().JumpedCount, 0);
}

TEST(Jumps, ThatSpringsForceHaveTheSpringsSpeed) {
    FlatTrack track;
    for (const char* which : {"the first", "a later one"}) {
        track.OnHost([&] {
            track.Hero().ForceJump();
            // Set after ForceJump, so that the spring's speed replaces that of an ordinary jump.
            // Gravity takes 55 per second, so two ticks later about 23.2 of the 25 are left.
            track.Mover().Velocity = {0, 25};
        });
        track.RunTicks(2);
        EXPECT_NEAR(track.Mover().Velocity->y, 25 - 2 * 55 / 60.f, 0.5f) << which;
        // The flight takes about 0.9 seconds, so the runner is back on the ground before the
        // second round, which checks that nothing is left over from the first.
        track.RunSeconds(2);
    }
}

// ------------------------------------------------------------------------------------------- walls

// Flat ground with a wall that runners can climb, to the right of the runner.
struct WallTrack : Track {
    WallTrack() {
        AddGround({-100, -1}, {100, 0});
        AddGround({5, 0}, {7, 6}, "WallArea");
        SpawnRunner({0, 0});
        Mover().GroundToWallSpeed = 8;
        Mover().WallClimbFriction = 0;
    }
    void RunIntoWall(Vector3 velocity, float height = 0) {
        PutRunner({4.5f, height + 0.01f});
        HoldDirection(1);
        // Without acceleration the runner meets the wall with exactly the given velocity, which
        // the loop also restores before each tick. The loop gives up after 30 ticks, so a runner
        // who misses the wall fails the test instead of blocking it.
        Mover().GroundAccel = Mover().AirAccel = 0;
        for (int tick = 0; tick < 30 && Hero().MovementState != MovementStates::WallSliding; ++tick) {
            Mover().Velocity = velocity;
            RunTicks();
        }
    }
};

TEST(Walls, TurnSpeedIntoClimbing) {
    // The speed towards the wall becomes climbing speed, but at least GroundToWallSpeed from the
    // ground: 12 stays 12, and 5 becomes 8. In a jump, the 9 towards the wall replaces the 4
    // upwards. A falling runner isn't turned upwards. He falls on, and one tick of gravity takes
    // him from -3 to about -3.9.
    const struct {
        const char* how;
        Vector3 velocity;
        float height, rise;
    } cases[] = {
        {"running fast", {12, 0}, 0, 12},
        {"running slowly", {5, 0}, 0, 8},
        {"jumping", {9, 4}, 2, 9},
        {"falling", {6, -3}, 3, -3.9f},
    };
    for (const auto& c : cases) {
        WallTrack track;
        track.RunIntoWall(c.velocity, c.height);
        EXPECT_EQ(track.Hero().MovementState, MovementStates::WallSliding) << c.how;
        EXPECT_NEAR(track.Mover().Velocity->y, c.rise, 1) << c.how;
        EXPECT_EQ(track.Mover().WallDirection.Get(), Vector3(1, 0)) << c.how;
    }
}

TEST(Walls, SlidingDownHasALimitAndClimbersHoldOn) {
    WallTrack track;
    track.Mover().WallSlideFriction = 0;
    track.RunIntoWall({5, -1}, 5);
    track.RunTicks(20);
    // There is no friction here, so it is the limit for sliding that holds the speed at 5.
    EXPECT_NEAR(track.Mover().Velocity->y, -5, 0.01f);
    track.Mover().Climbing = true;
    track.RunTicks(2);
    const float height = track.Place().y;
    track.RunTicks(30);
    EXPECT_NEAR(track.Place().y, height, 0.01f);

    WallTrack up;
    // Set before he reaches the wall this time. Climbing stops a runner from sliding down, but it
    // must not take away the speed that he brings along.
    up.Mover().Climbing = true;
    up.RunIntoWall({12, 0});
    up.RunTicks(3);
    EXPECT_GT(up.Mover().Velocity->y, 8) << "expected climbers to rise like others";
}

TEST(Walls, AreJumpedFromAndClimbedOver) {
    WallTrack track;
    track.RunIntoWall({12, 0});
    track.Jump();
    track.RunTicks(2);
    EXPECT_EQ(track.Hero().MovementState, MovementStates::WallJumping);
    EXPECT_LT(track.Mover().Velocity->x, -8);
    // The direction in which he runs by himself has to turn as well, or he would head straight
    // back to the wall.
    EXPECT_LT(track.Mover().Fields.AutoRunDirection.x, 0);

    WallTrack over;
    // He starts one unit below the top of the wall, fast enough to pass it, and must end up
    // standing on it at a height of 6.
    over.RunIntoWall({12, 4}, 5);
    over.RunSeconds(0.5f);
    EXPECT_GT(over.Place().x, 4.7f);
    EXPECT_NEAR(over.Place().y, 6, 0.1f);
    EXPECT_TRUE(over.Mover().IsGrounded);
}

// ------------------------------------------------------------------------------------------- ramps

TEST(Ramps, TurnAFallIntoSpeed) {
    const struct {
        const char* what;
        float fall, expected;
    } cases[] = {{"a hop", 5, 6.5f}, {"a fall", 12, 13}, {"a deep fall", 26, 19}};
    for (const auto& c : cases) {
        Track track;
        track.AddRamp({20, -10}, {0, 0});
        track.SpawnRunner({4, 2});
        track.HoldDirection(1);
        // The velocity is restored until he touches the ramp, so that gravity doesn't change the
        // speed of the landing. The tick after the loop lets the ramp act on it.
        while (!track.Mover().IsGrounded) {
            track.Mover().Velocity = {6, -c.fall};
            track.RunTicks();
        }
        track.RunTicks();
        EXPECT_NEAR(track.Mover().Velocity->x, c.expected, 1) << c.what;
        // A gentle landing isn't treated as a ramp ride, so the first case expects false.
        EXPECT_EQ(track.Mover().IsRamp, c.expected > 10) << c.what;
    }
}

TEST(Ramps, CostNoSpeedAndThrowRunnersUpAtTheirEnd) {
    Track hill;
    hill.AddRamp({0, 0}, {4, 4});
    hill.AddGround({4, 3}, {6, 4});
    hill.AddRamp({10, 0}, {6, 4});
    hill.AddGround({-20, -1}, {0, 0});
    hill.AddGround({10, -1}, {30, 0});
    hill.SpawnRunner({-8, 0});
    hill.HoldDirection(1);
    // He needs this time to reach his full speed of 12 before it is measured. The 90 ticks after
    // it cover 18 units, more than the whole hill, which is 10 units wide.
    hill.RunSeconds(0.6f);
    for (int tick = 0; tick < 90; ++tick) {
        hill.RunTicks();
        // An ASSERT ends the test at the first bad tick and prints where on the hill it happened.
        ASSERT_TRUE(hill.Mover().IsGrounded) << hill.Place().x;
        ASSERT_NEAR(hill.Mover().Velocity->x, 12, 0.1f) << hill.Place().x;
    }

    Track kicker;
    kicker.AddGround({-20, -1}, {30, 0});
    kicker.AddRamp({0, 0}, {3, 3});
    kicker.SpawnRunner({-8, 0});
    kicker.HoldDirection(1);
    float top = 0;
    for (int tick = 0; tick < 90; ++tick) {
        kicker.RunTicks();
        top = std::max(top, kicker.Place().y);
    }
    // The ramp rises at 45 degrees, so a speed of 12 along x gives about 12 upwards at its end.
    // With a gravity of 55 that carries him 144 / 110 = 1.3 above the top at 3.
    EXPECT_NEAR(top, 4.2f, 0.2f);
}

TEST(Movement, IsNotPushedDownAtAnEdge) {
    Track track;
    track.AddGround({-20, 4}, {0, 5});
    track.SpawnRunner({-8, 5});
    track.HoldDirection(1);
    while (track.Mover().IsGrounded) track.RunTicks();
    // The loop ends with the first tick in the air, when gravity has had time for about 0.9. A
    // much greater speed would mean that something still pressed him to the ground.
    EXPECT_GT(track.Mover().Velocity->y, -1.5f);
}

// ------------------------------------------------------------------------------------------ boosts

TEST(Boosts, HoldTheirVelocityForAWhile) {
    // Without a velocity, the kind of boost sets the speed and the angle its direction, counted
    // from the right: 90 is up and 180 is left. A velocity that is given is used as it is. Gravity
    // and friction must not change it for 12 ticks, and after 24 the boost has to be over.
    const struct {
        BoostController::KindType kind;
        Vector3 velocity;
        float angle;
        Vector3 expected;
    } cases[] = {
        {BoostController::KindType::Instant, {}, 90, {0, 22}},
        {BoostController::KindType::Wind, {}, 180, {-18, 0}},
        {BoostController::KindType::SmallBoost, {9, 12}, 0, {9, 12}},
        {BoostController::KindType::Timing, {}, 0, {0, 0}},
    };
    for (const auto& c : cases) {
        FlatTrack track;
        track.OnHost([&] { BoostTrigger::StartBoost({c.kind, track.Hero(), c.velocity, c.angle}); });
        track.RunTicks(12);
        EXPECT_NEAR(Distance(track.Mover().Velocity, c.expected), 0, 0.05f) << int(c.kind);
        track.RunTicks(12);
        EXPECT_FALSE(track.Mover().IsStartInstantBoost);
    }
}

TEST(Boosts, OfTheSameSortDontAddUp) {
    FlatTrack track;
    // Half a second is 30 ticks. The second boost comes after 18 and starts the time anew, so the
    // first check, 47 ticks after the first boost and 29 after the second, must still find the
    // bonus, and just once. Two ticks later it is gone.
    track.Mover().BuffBoostDuration = 0.5f;
    const auto boost = [&] {
        track.OnHost([&] { BoostTrigger::StartBoost({BoostController::KindType::Buff, track.Hero()}); });
    };
    const float normalSpeed = track.Mover().CurGroundMaxSpeed();
    boost();
    track.RunTicks(18);
    boost();
    track.RunTicks(29);
    EXPECT_EQ(
        track.Mover().CurGroundMaxSpeed(), normalSpeed + track.Mover().BuffBoostAdditionalGroundMaxSpeed);
    track.RunTicks(2);
    EXPECT_EQ(track.Mover().CurGroundMaxSpeed(), normalSpeed);
}

}  // namespace
}  // namespace Orvanta
