/*
 * Runs platforms, rails, crumbling and falling blocks, belts and fans on a Course and compares
 * where they and the runner are with places worked out by hand. Peer 0 is the host and clients
 * count from 1; many tests look at both, often over a bad connection. A course runs 60 ticks a
 * second, and a passenger covers four cells a second on a normal rail and two on a slow one, which
 * is where most expected numbers come from. Tests that follow a route by the second call
 * ResetLevel first, so that the route begins at its start.
 */
#include <gtest/gtest.h>

#include "collision/Queries.h"
#include "level/objects/TriggerEvents.h"
#include "level/objects/moving/TouchDropBlock.h"
#include "objects/Scenes.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

// Passed where host and client have to agree, so that a test can't succeed merely because every
// message arrives at once.
constexpr ConnectionQuality BadConnection{.Delay = 0.1, .Jitter = 0.02, .Loss = 0.05};

// Returns a level with a platform in the middle of a rail.
UserLevelData LevelWithPlatform(Grid from, Grid to, bool startsOnTouch = false) {
    UserLevelData level;
    // Whole-number division, so the ends should add up to even numbers if the platform is to be in
    // the exact middle: -8 and 8 give 0, 0 and 2 give 1.
    const Grid middle{(from.X + to.X) / 2, (from.Y + to.Y) / 2};
    level.InteractionRailSaves.push_back({{from}, to, InteractionRailMode::Normal});
    level.MovingPlatformSaves.push_back({{middle}, 5});
    // The connection finds its passenger by cell, so it must name the same cell as the platform
    // above.
    level.RailConnections.push_back({middle, RailObjectMode::Normal, startsOnTouch});
    return level;
}

// Finds an object by the cell that it has in the level data, even after it has moved away from
// there. Each peer has its own copy, and the result is dereferenced unchecked, so the cell must
// hold an object.
GameObject& ObjectAt(Course& course, Grid cell, int peer = 0) {
    return *course.OnPeer(peer, [&] { return LoadedScenes().Get<LevelSpawner>()->GetInteraction(cell); });
}

// Resets the level as it happens when the only runner has died.
void ResetLevel(Course& course) {
    // The event is raised on the host alone, and the tick after it lets the level react before a
    // test notes any start position.
    course.OnHost([] { PlatformObjectEvent::Trigger(PlatformObjectEvent::E::AllDead, {}); });
    course.RunTicks();
}

// Peer 2 controls the runner, and peer 1 only watches.
TEST(MovingObjects, CarryTheirRidersEvenlyOnAllPeers) {
    Course course(LevelWithPlatform({-8, 3}, {8, 3}), 2, BadConnection);
    // The platform's position is its middle, with the top 0.5 above it. Starting at 0.6 lets him
    // drop onto it, and the second that follows lets him settle before anything is measured.
    course.PutRunner(ObjectAt(course, {0, 3}).Position() + Vector3{1, 0.6f});
    course.RunSeconds(1);
    const auto riderOffset = [&](int peer) {  // the runner's x relative to the platform, as a peer draws both
        return course.Mover(peer).DrawnObject()->Position().x -
               ObjectAt(course, {0, 3}, peer).Find("Model")->Position().x;
    };
    // Slip is the largest change of his offset within one tick on his own screen. The spread from
    // smallest to largest covers the whole ride as the watching peer sees it, so slow drifting
    // counts there as well.
    float smallest = 100, largest = -100, slip = 0, distance = 0;
    for (int tick = 0; tick < 600; ++tick) {
        const float previous = course.Place().x, previousOffset = riderOffset(2);
        course.RunTicks();
        distance += std::abs(course.Place().x - previous);
        slip = std::max(slip, std::abs(riderOffset(2) - previousOffset));
        smallest = std::min(smallest, riderOffset(1));
        largest = std::max(largest, riderOffset(1));
    }
    // 600 ticks are 10 seconds, and 4 cells a second make 40. Distances are added up without their
    // sign, so turning round at the ends doesn't cancel them out.
    EXPECT_NEAR(distance, 40, 1);
    EXPECT_LT(slip, 0.004f) << "expected no sliding on the screen of the runner's player";
    EXPECT_LT(largest - smallest, 0.13f) << "expected no sliding on other screens";
}

TEST(MovingObjects, CarryTheirRidersAlsoIfTheyAreUpright) {
    UserLevelData level;
    level.InteractionRailSaves.push_back({{{-8, 3}}, {8, 3}, InteractionRailMode::Normal});
    // The block waits 600 seconds after a touch before it crumbles, so it holds him throughout
    // this test. The 90 turns it upright.
    level.TouchDropBlockSaves.push_back({{{0, 3}}, 600, 3, 90});
    level.RailConnections.push_back({{0, 3}, RailObjectMode::Normal, false});
    Course course(level);
    course.PutRunner(ObjectAt(course, {0, 3}).Position() + Vector3{0, 0.6f});
    course.RunSeconds(3);
    EXPECT_NEAR(course.Place().x, ObjectAt(course, {0, 3}).Position().x, 0.2f);
}

TEST(MovingObjects, StandStillWhileTheWinnerIsShown) {
    Course course(LevelWithPlatform({-8, 3}, {8, 3}));
    course.RunSeconds(1);
    course.EnterPhase(GamePhase::POTG);
    // The ten ticks let the new phase take hold. From then on the position has to stay exactly the
    // same, not just nearly.
    course.RunTicks(10);
    const Vector3 stoppedAt = ObjectAt(course, {0, 3}).Position();
    course.RunSeconds(1);
    EXPECT_EQ(ObjectAt(course, {0, 3}).Position(), stoppedAt);
}

// Peer 2 controls the runner, and peer 1 only watches.
TEST(MovingObjects, HoldATakenCoinInPlaceUntilItReappears) {
    UserLevelData level;
    level.InteractionRailSaves.push_back({{{-8, 1}}, {8, 1}, InteractionRailMode::Normal});
    level.SuperCoinSaves = {{{{0, 1}}}};
    level.RailConnections.push_back({{0, 1}});
    Course course(level, 2);
    const PlayerRef player = course.Hero().GetPlayerRef();
    course.OnHost([&] { course.Session().Host().Spawn("templates/player", {}, {}, player); });
    const auto coinPosition = [&](int peer) { return ObjectAt(course, {0, 1}, peer).Position(); };
    // Runs the course for half a second itself, so asking three peers in turn takes 1.5 seconds,
    // and each is judged over a different stretch of time.
    const auto isCoinMoving = [&](int peer) {
        const Vector3 previous = coinPosition(peer);
        course.RunSeconds(0.5);
        return Distance(coinPosition(peer), previous) > 0.5f;
    };
    EXPECT_TRUE(isCoinMoving(0));
    course.PutRunner(coinPosition(0));
    course.RunTicks(20);
    const Vector3 taken = coinPosition(0);
    for (const int peer : {0, 1, 2}) EXPECT_FALSE(isCoinMoving(peer)) << peer;
    EXPECT_LT(Distance(coinPosition(1), taken), 1);
    // The coin starts again from the middle and needs 2 seconds to the right end. The ticks below
    // and the three checks take about 1.85 seconds, so none of them spans a turn, which could
    // bring the coin back to where it was.
    ResetLevel(course);
    course.PutRunner({-5, 0});
    course.RunTicks(20);
    for (const int peer : {0, 1, 2}) EXPECT_TRUE(isCoinMoving(peer)) << peer;
}

TEST(MovingObjects, CatchUpWhenARunnerComesNear) {
    Course course(LevelWithPlatform({-80, 3}, {80, 3}));
    const Vector3 start = ObjectAt(course, {0, 3}).Position(), below = course.Place();
    // Gives him something to stand on far to the left, as he would otherwise fall during the long
    // wait.
    course.AddGround({-140, -1}, {-100, 0});
    course.PutRunner({-120, 0});
    course.RunSeconds(12);
    EXPECT_LT(Distance(ObjectAt(course, {0, 3}).Position(), start), 5);  // not updated while out of sight
    course.PutRunner(below);
    course.RunTicks(2);
    // In 12 seconds the platform should have gone 12 * 4 = 48 cells, well short of the end at 80.
    // Being more than 40 away after two ticks shows that its place follows from the time and isn't
    // made up step by step.
    EXPECT_GT(Distance(ObjectAt(course, {0, 3}).Position(), start), 40);
}

TEST(MovingObjects, ContinueOnTheNextRailAndComeBack) {
    UserLevelData level = LevelWithPlatform({-4, 3}, {4, 3});  // 2 seconds from end to end
    // Starting where the first rail ends is what joins the two. From the middle, a full trip takes
    // 1 second to the corner, 2 up, 2 down, 2 to the far left and 1 back: 8 seconds.
    level.InteractionRailSaves.push_back({{{4, 3}}, {4, 7}, InteractionRailMode::Slow});  // 2 more seconds
    Course course(level);
    ResetLevel(course);
    const Vector3 start = ObjectAt(course, {0, 3}).Position();
    const struct {
        float at;
        Vector2 place;  // relative to the start
    } cases[] = {{1, {4, 0}}, {2, {4, 2}}, {3, {4, 4}}, {4, {4, 2}}, {5, {4, 0}}, {7, {-4, 0}}, {8, {0, 0}}};
    float now = 0;
    for (const auto& c : cases) {
        // The times count from the reset, so only the difference to the previous case is run: from
        // 5 to 7 that is 120 ticks. Rounding keeps a float just below a whole number from losing a
        // tick.
        course.RunTicks(int(std::lround((c.at - now) * 60)));
        now = c.at;
        const Vector2 place = (ObjectAt(course, {0, 3}).Position() - start).xy();
        EXPECT_LT((place - c.place).Length(), 0.3f)
            << "after " << c.at << " s it is at " << place.x << ", " << place.y;
    }
}

TEST(MovingObjects, ComeBackFromTheEndOfALongTrack) {
    constexpr int railCount = 150;
    constexpr float secondsPerRail = 0.5f;
    UserLevelData level = LevelWithPlatform({0, 3}, {2, 3});
    // Adds 149 rails of two cells to the first one, so the track ends at x = 300. Two cells at 4 a
    // second take the 0.5 seconds of secondsPerRail.
    for (int x = 2; x < railCount * 2; x += 2)
        level.InteractionRailSaves.push_back({{{x, 3}}, {x + 2, 3}, InteractionRailMode::Normal});
    Course course(level);
    const auto distanceAfter = [&](float rails) {
        return course.OnHost([&] {
            const auto* rail = ObjectAt(course, {0, 3}).Get<ClockworkObject>();
            // Asks for a place at a future time directly, so the 109.5 seconds of the longest trip
            // needn't be played.
            return rail->PositionAt(rails * secondsPerRail).x - rail->PositionAt(0).x;
        });
    };
    // 80 rails of 2 cells are 160 cells. On the way back, the passenger has gone 299 cells to the
    // end and 69.5 * 2 = 139 back, which is 160 again.
    EXPECT_NEAR(distanceAfter(80), 160, 0.1f);
    // The passenger starts in the middle of the first rail, so it turns round after 149.5 rails.
    EXPECT_NEAR(distanceAfter(149.5f + 69.5f), 160, 0.1f);
}

TEST(MovingObjects, FollowThePathOfTheirMap) {
    UserLevelData level;
    const std::vector<Grid> corner{{0, 0}, {4, 0}, {4, 4}};
    // Path points are relative to the platform's own cell. This one goes 8 cells at speed 2 and
    // returns the same way, so it is back at its start after 8 seconds.
    level.MovingPlatformSaves.push_back({{{0, 3}}, 5, 2, 0, 0, MovingPlatformMode::Patrol, corner});
    // The loop doesn't include the start: the platform needs 2 seconds up to its first point and
    // then goes round among the listed points, here back and forth between x = 0 and 4.
    level.MovingPlatformSaves.push_back({{{-12, 3}}, 3, 2, 0, 0, MovingPlatformMode::Loop, {{0, 4}, {4, 4}}});
    Course course(level, 1);
    ResetLevel(course);
    const Vector3 start = ObjectAt(course, {0, 3}).Position(), other = ObjectAt(course, {-12, 3}).Position();
    course.PutRunner(start + Vector3{1, 0.6f});
    const struct {
        float at;
        Vector2 place, otherPlace;  // relative to the platforms' starts
    } cases[] = {{1, {2, 0}, {0, 2}}, {2, {4, 0}, {0, 4}}, {3, {4, 2}, {2, 4}}, {4, {4, 4}, {4, 4}},
        {6, {4, 0}, {0, 4}}, {8, {0, 0}, {4, 4}}, {9, {2, 0}, {2, 4}}};
    float now = 0;
    for (const auto& c : cases) {
        course.RunTicks(int(std::lround((c.at - now) * 60)));
        now = c.at;
        for (const int peer : {0, 1}) {
            const Vector2 place = (ObjectAt(course, {0, 3}, peer).Position() - start).xy();
            const Vector2 otherPlace = (ObjectAt(course, {-12, 3}, peer).Position() - other).xy();
            EXPECT_LT((place - c.place).Length(), 0.3f) << "after " << now << " s";
            EXPECT_LT((otherPlace - c.otherPlace).Length(), 0.3f) << "after " << now << " s";
        }
    }
    // His place is compared with the platform on the client, after 9 seconds and several turns.
    EXPECT_LT(Distance(course.Place(), ObjectAt(course, {0, 3}, 1).Position() + Vector3{1, 0.5f}), 0.5f)
        << "expected the runner to ride along";
}

TEST(MovingObjects, HaveASpeedLimit) {
    UserLevelData level;
    // Unlimited, this speed would be over 1600 cells in a tick. The limit has to keep it below
    // one, yet above half a cell, so that fast platforms remain possible.
    level.MovingPlatformSaves.push_back(
        {{{0, 3}}, 5, 1e5f, 0, 0, MovingPlatformMode::Loop, {{0, 0}, {12, 0}}});
    Course course(level);
    float fastest = 0;
    for (int tick = 0; tick < 60; ++tick) {
        const Vector3 previous = ObjectAt(course, {0, 3}).Position();
        course.RunTicks();
        fastest = std::max(fastest, Distance(ObjectAt(course, {0, 3}).Position(), previous));
    }
    EXPECT_GT(fastest, 0.5f);
    EXPECT_LT(fastest, 1) << "expected less than a cell in a tick";
}

TEST(MovingObjects, FollowTheirRailRatherThanAPath) {
    UserLevelData level = LevelWithPlatform({-4, 3}, {4, 3});
    level.MovingPlatformSaves.front().Speed = 4;
    // This path would take the platform 4 cells up in the first second. The rail takes it 4 cells
    // to the right, so the result tells which of the two it obeys.
    level.MovingPlatformSaves.front().PathInfos = {{0, 0}, {0, 8}};
    Course course(level);
    ResetLevel(course);
    const Vector3 start = ObjectAt(course, {0, 3}).Position();
    course.RunSeconds(1);
    const Vector2 movement = (ObjectAt(course, {0, 3}).Position() - start).xy();
    EXPECT_LT((movement - Vector2{4, 0}).Length(), 0.3f) << movement.x << ", " << movement.y;
}

TEST(MovingObjects, WaitForTheFirstRiderIfTheMapSaysSo) {
    Course course(LevelWithPlatform({-8, 3}, {8, 3}, true), 1, BadConnection);
    course.RunSeconds(1);
    const Vector3 waitingPosition = ObjectAt(course, {0, 3}).Position();
    course.RunSeconds(1);
    EXPECT_EQ(ObjectAt(course, {0, 3}).Position(), waitingPosition);
    // The platform reaches 2.5 cells to either side, so he lands close to its right end, and this
    // first touch sets it off.
    course.PutRunner(waitingPosition + Vector3{2, 0.7f});
    course.RunSeconds(2);
    // At best it covers 8 cells in 2 seconds. The limit of 5 leaves time for him to land and for
    // the start to get across the slow connection.
    EXPECT_GT(ObjectAt(course, {0, 3}).Position().x, waitingPosition.x + 5);
    EXPECT_NEAR(course.Place().x - ObjectAt(course, {0, 3}).Position().x, 2, 0.05f);
}

// Returns a character for each second: '#' if the place is solid ground then, '.' if not.
std::string SolidFor(Course& course, Vector2 place, int seconds, int peer) {
    std::string solid;
    for (int i = 0; i < seconds; ++i) {
        // Looks before it waits, so character i is the state i seconds after the call, and the
        // course is that many seconds further on when the string is returned.
        solid += course.OnPeer(peer, [&] { return CheckBox(place, {0.2f, 0.2f}, "Ground"); }) ? '#' : '.';
        course.RunSeconds(1);
    }
    return solid;
}

TEST(MovingObjects, BlinkByTheClockAndCrumbleWhenTouched) {
    UserLevelData level;
    level.BlinkingBlockSaves.push_back({{{5, 3}}, 2, 3});
    level.TouchDropBlockSaves.push_back({{{-2, 0}}, 2, 3});
    Course course(level, 1, BadConnection);
    course.PutRunner({-1.5f, 1.02f});
    // Shifts the samples to the middle of each second. The block changes at about 2 and 5 seconds,
    // so samples at 1.5, 2.5, 4.5 and 5.5 stay clear of the change even if news arrives late.
    course.RunSeconds(0.5f);
    EXPECT_EQ(SolidFor(course, {-1.5f, 0.5f}, 7, 1), "##...##");

    ResetLevel(course);
    course.RunSeconds(0.5f);
    EXPECT_EQ(SolidFor(course, {5.5f, 3.5f}, 10, 0), "##...##...");
    // The call above took 10 seconds, two full cycles of 2 solid and 3 empty, so the client is
    // sampled at the same point of the cycle as the host.
    EXPECT_EQ(SolidFor(course, {5.5f, 3.5f}, 10, 1), "##...##...");
}

TEST(MovingObjects, CrumbleHoweverManyThereAre) {
    UserLevelData level;
    // One second until the drop and three until the return, so the blocks are gone from about 1 to
    // 4 seconds. The counts at 2 and 5 seconds keep a second's distance from both.
    for (int i = 0; i < 300; ++i) level.TouchDropBlockSaves.push_back({{{i % 30 - 15, 3 + i / 30}}, 1, 3});
    Course course(level, 1, BadConnection);
    const auto countSolidBlocks = [&](int peer) {
        return course.OnPeer(peer, [&] {
            return std::ranges::count_if(level.TouchDropBlockSaves, [](const auto& block) {
                return CheckBox(Vector2(block.Grid.X + 0.5f, block.Grid.Y + 0.5f), {0.2f, 0.2f}, "Ground");
            });
        });
    };
    EXPECT_EQ(countSolidBlocks(1), 300);
    // Starts all blocks in one call on the host, so the client has to learn of 300 drops at the
    // same time.
    course.OnHost([] {
        for (TouchDropBlock* block : LoadedScenes().Active().GetAll<TouchDropBlock>()) block->StartDrop();
    });
    course.RunSeconds(2);
    EXPECT_EQ(countSolidBlocks(0), 0);
    EXPECT_EQ(countSolidBlocks(1), 0);
    course.RunSeconds(3);
    EXPECT_EQ(countSolidBlocks(1), 300);
}

TEST(MovingObjects, FallOnlyIfARunnerStaysOnThem) {
    UserLevelData level;
    level.DonutBlockSaves.push_back({{{-2, 6}}, 1});
    Course course(level, 1, BadConnection);
    const auto height = [&] { return ObjectAt(course, {-2, 6}, 1).Position().y; };
    course.PutRunner({-1.5f, 7.1f});
    course.RunSeconds(0.6f);
    // He leaves after 0.6 seconds, before the block gives way. The two seconds afterwards would
    // reveal a fall that had begun all the same.
    course.PutRunner({-5, 0});
    course.RunSeconds(2);
    EXPECT_EQ(height(), 6.5f) << "expected the block to stay, because he left in time";
    course.PutRunner({-1.5f, 7.1f});
    course.RunSeconds(3);
    // The block comes to rest on the ground with its middle at 0.5, and he stands on top of it at
    // 1. A new phase then has to put it back at exactly 6.5.
    EXPECT_NEAR(height(), 0.5f, 0.01f);
    EXPECT_NEAR(course.Place(1).y, 1, 0.05f);
    course.EnterPhase(GamePhase::RoundResult);
    course.RunSeconds(1);
    EXPECT_EQ(height(), 6.5f);
}

TEST(MovingObjects, ReturnAfterAFallThatOnlyTheClientPredicted) {
    UserLevelData level;
    level.DonutBlockSaves.push_back({{{-2, 6}}, 0});
    Course course(level, 1);
    const auto height = [&] { return ObjectAt(course, {-2, 6}, 1).Position().y; };
    // Only the client begins the fall, as if it had guessed wrongly. The host never confirms it,
    // so the client has to give it up and put the block back by itself.
    course.OnPeer(1, [] {
        constexpr int donutBlock = 0;  // the number of the level's only moving object
        (*LevelClock::Instance)->StartAction(donutBlock);
    });
    course.RunSeconds(0.5f);
    EXPECT_LT(height(), 6);
    course.RunSeconds(1);
    EXPECT_EQ(height(), 6.5f);
}

TEST(MovingObjects, ContinueOnTheirRailAfterAFallThatOnlyTheClientPredicted) {
    UserLevelData level;
    level.InteractionRailSaves.push_back({{{-8, 6}}, {8, 6}, InteractionRailMode::Slow});
    level.DonutBlockSaves.push_back({{{0, 6}}, 0});
    level.RailConnections.push_back({{0, 6}});
    Course course(level, 1);
    const auto position = [&](int peer) { return ObjectAt(course, {0, 6}, peer).Position(); };
    course.OnPeer(1, [] {
        constexpr int donutBlock = 0;  // rails have higher numbers than the objects on them
        (*LevelClock::Instance)->StartAction(donutBlock);
    });
    course.RunSeconds(0.5f);
    EXPECT_LT(position(1).y, 6);
    course.RunSeconds(1);
    // After 1.5 seconds the rail has moved the block about 3 cells. Returning to the cell where
    // the fall began would miss the host's position by far more than 0.5.
    EXPECT_LT(Distance(position(1), position(0)), 0.5f);
}

// On a client, the authority's state can begin a block's fall again.
TEST(MovingObjects, StayOnTheGroundIfTheirFallBeginsAgain) {
    UserLevelData level;
    level.DonutBlockSaves.push_back({{{-2, 0}}, 0});
    Course course(level);
    course.PutRunner({-1.5f, 1.1f});
    course.RunSeconds(1);
    // Ending and starting in one call leaves no tick for the block to go back up. It already lies
    // on the ground, so the new fall has nowhere to go.
    course.OnHost([] {
        constexpr int donutBlock = 0;  // the number of the level's only moving object
        (*LevelClock::Instance)->EndAction(donutBlock);
        (*LevelClock::Instance)->StartAction(donutBlock);
    });
    course.RunTicks(5);
    EXPECT_EQ(ObjectAt(course, {-2, 0}).Position().y, 0.5f);
}

TEST(MovingObjects, PushRunnersOnThemOrInFrontOfThem) {
    const struct {
        const char* what;
        std::function<void(UserLevelData&)> place;
        float smallest, largest;  // limits of the distance that the runner is pushed in 3 seconds
    } cases[] = {
        {"a belt",
            [](UserLevelData& level) {
                // The belt lies in row -1, flush with the ground, and covers x = -8 to 9. At speed
                // 2 he moves 6 cells in 3 seconds and is still on it at the end.
                level.ConveyorBeltSaves = {{{{0, -1}}, 17, 2, ConveyorBeltDirection::Right}};
            },
            5.9f, 6.1f},
        {"two belts of one row",
            [](UserLevelData& level) {
                // The first belt covers -8 to -3 and the second -3 to 8. He crosses the seam on
                // his way, and it must not slow him down.
                level.ConveyorBeltSaves = {{{{-6, -1}}, 5, 2, ConveyorBeltDirection::Right},
                    {{{2, -1}}, 11, 2, ConveyorBeltDirection::Right}};
            },
            5.9f, 6.1f},
        {"a fan",
            [](UserLevelData& level) {
                level.WindmillSaves = {{{{-7, 0}}, 180, 28, 6, 1, 1}};
            },
            4, 20},
        {"a fan that waits for a trigger",
            [](UserLevelData& level) {
                level.WindmillSaves = {{{{-7, 0}}, 180, 28, 6, 1, 1, true, 7}};
            },
            0, 0},
        {"a fan out of reach",
            [](UserLevelData& level) {
                level.WindmillSaves = {{{{-12, 0}}, 180, 28, 4, 1, 1}};
            },
            0, 0},
    };
    for (const auto& c : cases) {
        UserLevelData level;
        c.place(level);
        Course course(level, 1, BadConnection);
        course.PutRunner({-5, 0.1f});
        // Lets him drop the last 0.1 to the ground, so that the landing isn't part of the measured
        // distance.
        course.RunSeconds(0.3f);
        const float from = course.Place().x;
        course.RunSeconds(3);
        // For the cases with both limits at 0 these two checks demand that he doesn't move at all.
        EXPECT_GE(course.Place().x - from, c.smallest) << c.what;
        EXPECT_LE(course.Place().x - from, c.largest) << c.what;
        EXPECT_NEAR(course.Place().x, course.Place(1).x, 0.4f) << c.what;
    }
}

TEST(MovingObjects, MoveRunnersAtTheirFarEnd) {
    // Centred on cell 0, a length of 101 reaches from x = -50 to 51, so he stands at 45 with
    // little left to the right. An object that was active only around its middle would not move
    // him.
    constexpr int length = 101;
    const struct {
        const char* what;
        std::function<void(UserLevelData&)> place;
    } cases[] = {
        {"a belt",
            [](UserLevelData& level) {
                level.ConveyorBeltSaves = {{{{0, 6}}, length, 2, ConveyorBeltDirection::Right}};
            }},
        {"a platform",
            [](UserLevelData& level) {
                // From the middle this slow rail takes 4 seconds to its right end, so the platform
                // doesn't turn within the 2.5 seconds of the test.
                level.InteractionRailSaves = {{{{-8, 6}}, {8, 6}, InteractionRailMode::Slow}};
                level.MovingPlatformSaves = {{{{0, 6}}, length}};
                level.RailConnections = {{{0, 6}}};
            }},
        {"a fan",
            [](UserLevelData& level) {
                level.OneWayPlatformSaves = {{{{0, 6}}, length}};
                level.WindmillSaves = {{{{0, 7}}, 180, 28, length, 1, 1}};
            }},
    };
    for (const auto& c : cases) {
        UserLevelData level;
        c.place(level);
        Course course(level, 1, BadConnection);
        course.PutRunner({45, 7.1f});
        course.RunSeconds(0.3f);
        const float from = course.Place().x;
        course.RunSeconds(2.2f);
        EXPECT_GT(course.Place().x, from + 3) << c.what;
    }
}

TEST(MovingObjects, ArePushedUntilAWallOrAPitStopsThem) {
    UserLevelData level;
    level.PushingBlockSaves = {{{{-2, 0}}}};
    Course course(level, 1, BadConnection);
    course.AddGround({6, 0}, {7, 1});
    course.HoldDirection(1);
    const auto block = [&](int peer) { return ObjectAt(course, {-2, 0}, peer).Position(); };
    course.RunSeconds(1.5f);
    // The block is 2 cells wide, so 1 of the 1.35 is its own half and the rest is his.
    EXPECT_NEAR(block(1).x - course.Place(1).x, 1.35f, 0.1f) << "expected him to stand at the block";
    course.RunSeconds(3);
    for (const int peer : {0, 1}) {
        // The wall begins at x = 6, so the middle of the block stops one cell before it.
        EXPECT_NEAR(block(peer).x, 5, 0.02f) << "peer " << peer;
        EXPECT_NEAR(block(peer).y, 1, 0.01f);
    }
    course.EnterPhase(GamePhase::RoundResult);
    course.RunSeconds(1);
    // He still holds right, but the new phase returns the block to the middle of its original
    // cells, -2 to 0.
    EXPECT_EQ(block(1), Vector3(-1, 1));
}

// A platform can move through a roof, a wall or the floor, but must not take its rider along.
TEST(MovingObjects, NeverTakeRidersThroughRoofsWallsOrFloors) {
    const struct {
        const char* what;
        Grid from, to;
        std::vector<std::pair<Vector2, Vector2>> solids;
        float riderOffset;  // added to the rider's start, 2 cells to the right of the platform's middle
    } cases[] = {
        {"a roof", {0, 1}, {0, 9}, {{{-8, 8}, {8, 10}}}, 0},
        {"the edge of a roof", {0, 1}, {0, 9}, {{{1, 8}, {8, 10}}}, 1},
        {"the roof of a shaft", {0, 1}, {0, 9}, {{{-8, 8}, {8, 10}}, {{-5, 3}, {-3, 8}}, {{4, 3}, {6, 8}}},
            0},
        {"a wall", {-8, 4}, {8, 4}, {{{5, 5}, {7, 12}}}, 1},
    };
    for (const auto& c : cases) {
        Course course(LevelWithPlatform(c.from, c.to), 1, {.Delay = 0.1});
        for (const auto& [from, to] : c.solids) course.AddGround(from, to);
        const Grid middle{(c.from.X + c.to.X) / 2, (c.from.Y + c.to.Y) / 2};
        ResetLevel(course);
        course.PutRunner(ObjectAt(course, middle).Position() + Vector3{2 + c.riderOffset, 0.6f});
        // 12 seconds cover three round trips of the vertical platforms and one and a half of the
        // horizontal one, so he can be caught again after he was stripped off.
        for (int tick = 0; tick < 60 * 12; ++tick) {
            course.RunTicks();
            for (const int peer : {0, 1}) {
                const Vector3 at = course.Place(peer);
                // The roofs begin at y = 8 and the wall at x = 5. The limits lie lower to leave
                // room for his own size, and a little slack below 0 allows for landing.
                const bool isInsideRoom = at.y > -0.1f && at.y < 6.6f && at.x < 4.7f;
                ASSERT_TRUE(isInsideRoom)
                    << c.what << ": he is at " << at.x << ", " << at.y << " on peer " << peer;
            }
        }
    }
}

TEST(MovingObjects, BlowRunnersAwayOnceForEachTrigger) {
    UserLevelData level;
    // The last two values make the fan wait for trigger 7. Trigger 6 must leave him exactly where
    // he is.
    level.WindmillSaves = {{{{-7, 0}}, 180, 28, 6, 1, 1, true, 7}};
    Course course(level, 1, BadConnection);
    const auto distanceAfter = [&](int trigger) {
        course.PutRunner({-5, 0.1f});
        course.RunSeconds(0.3f);
        course.OnHost([&] { Post(TriggerEvent{trigger}); });
        course.RunSeconds(3);
        // He was put at x = -5, so adding 5 gives the distance as the client sees it.
        return course.Place(1).x + 5;
    };
    EXPECT_EQ(distanceAfter(6), 0);
    EXPECT_GT(distanceAfter(7), 4);
    // Repeated on purpose: the fan has to answer a second trigger as it did the first.
    EXPECT_GT(distanceAfter(7), 4);
}

}  // namespace
}  // namespace Orvanta
