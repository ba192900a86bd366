/*
 * Spawns objects from templates in the way of a client's runner and checks what they do to him and
 * whether they vanish, return or stay. The host spawns an object, and its network id then leads to
 * the client's copy, on which visibility and existence are checked. Hidden and gone are different
 * states: a hidden object has an inactive model and can reappear, while one that is gone can't be
 * found by its id. Changes to the runner's health are made on the host.
 */
#include <gtest/gtest.h>

#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "effects/SpawnEffect.h"
#include "level/older/LevelData.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

// Spawns objects that maps can't contain in the way of a client's runner.
struct SpawnedObjectCourse : Course {
    SpawnedObjectCourse() : Course(UserLevelData(), 1) {}
    // Keeps the id of the latest object, so the helpers below no longer see an earlier one. The
    // callback refers to save, which may be a temporary default argument and lives just until this
    // call ends.
    void Spawn(const std::string& name, Vector3 at, const Older::InteractionSave& save = {}) {
        const auto setUp = [&save](NetworkObject& object) { Older::SetUp(object.Object(), save); };
        _objectId = OnHost([&] {
            return Session().Host().Spawn("templates/level/spawned/" + name, at, {}, {}, setUp)->Id();
        });
        // A third of a second for the object to reach the client. Without it, the lookup by id
        // could find nothing there.
        RunTicks(20);
    }
    // Must be called on peer 1 and while the object exists, since the result of Find is
    // dereferenced unchecked. Ask Exists() about objects that may be gone.
    GameObject& Model() { return *Session().Runner(1).Find(_objectId)->Object().Find("Model"); }
    bool IsVisible() {
        return OnPeer(1, [&] { return Model().Active(); });
    }
    bool Exists() {
        return OnPeer(1, [&] { return Session().Runner(1).Find(_objectId) != nullptr; });
    }
    // Holds right for one second, so the object has to lie to the right of the runner. Letting go
    // afterwards keeps him from running on while a test waits.
    void RunThrough() {
        HoldDirection(1);
        RunSeconds(1);
        HoldDirection(0);
    }

private:
    NetworkId _objectId;
};

TEST(SpawnedObjects, ItemBoxesGiveOneItemAndReappear) {
    SpawnedObjectCourse course;
    course.Spawn("item_box", {-2, 0.5f});
    course.RunThrough();
    EXPECT_TRUE(course.Hero().FullItem());
    EXPECT_FALSE(course.IsVisible());
    // Long enough for the box to come back. The runner keeps his item meanwhile, which the second
    // run relies on.
    course.RunSeconds(3);
    EXPECT_TRUE(course.IsVisible());
    course.PutRunner({-5, 0});
    course.RunThrough();
    EXPECT_TRUE(course.IsVisible()) << "expected the box to stay, because he has an item";
}

TEST(SpawnedObjects, OrbsOfCreaturesWaitForAHurtRunner) {
    SpawnedObjectCourse course;
    course.OnHost([&] { SpawnEffect(DataManager::EffectData[400211], {.Place = Vector3{-2, 0.5f}}); });
    // The orb comes from SpawnEffect and not from Spawn, so there is no id for it and it is looked
    // up by its type.
    const auto exists = [&] {
        return course.OnPeer(1, [] { return TestSession::Get<OVNetworkEffect>() != nullptr; });
    };
    course.RunThrough();
    EXPECT_TRUE(exists());
    // The first run was with unhurt health and left the orb in place. Lowering the health on the
    // host is the one thing that differs in the second run.
    course.OnHost([&] { course.Hero().CurrentHp = 10; });
    course.PutRunner({-5, 0});
    course.RunThrough();
    EXPECT_GT(course.Hero().CurrentHp, 10);
    EXPECT_FALSE(exists());
}

TEST(SpawnedObjects, ObstaclesMakeRunnersStumble) {
    SpawnedObjectCourse course;
    course.Spawn("block_obstacle", {-2, 0.5f});
    bool stumbles = false;
    course.HoldDirection(1);
    for (int tick = 0; tick < 60; ++tick) {
        course.RunTicks();
        // Collected on each tick, because the status may be over by the end of the second.
        stumbles |= course.Hero().HasStatusEffect(1001);
    }
    EXPECT_TRUE(stumbles);
    EXPECT_FALSE(course.IsVisible());
}

TEST(SpawnedObjects, TrapsHurtTheFirstRunnerAndDisappear) {
    SpawnedObjectCourse course;
    course.Spawn("damage_on_touch", {-2, 0.5f});
    course.OnHost([&] { course.Hero().CurrentHp = 50; });
    course.RunThrough();
    EXPECT_LT(course.Hero().CurrentHp, 50);
    EXPECT_FALSE(course.Exists());

    // Far from the runner, who stands still, so nothing but its time can remove this trap.
    course.Spawn("damage_on_touch", {30, 0.5f});
    EXPECT_TRUE(course.Exists());
    course.RunSeconds(21);
    EXPECT_FALSE(course.Exists()) << "expected it to disappear after its time";
}

TEST(SpawnedObjects, BoostAreasSpeedUpOnlyTheFirstRunner) {
    SpawnedObjectCourse course;
    course.Spawn("buff_boost_area", {-2, 0.5f});
    const auto topSpeed = [&course] {
        course.PutRunner({-5, 0});
        course.RunSeconds(8);  // earlier boosts have ended
        float fastest = 0;
        course.HoldDirection(1);
        for (int tick = 0; tick < 90; ++tick) {
            course.RunTicks();
            // Takes the highest speed of the 90 ticks, as a boost may begin and end within them.
            fastest = std::max(fastest, course.Hero().Velocity().x);
        }
        course.HoldDirection(0);
        return fastest;
    };
    // Stored first because the order of the runs matters: the area is used up in the first one.
    // The second shows his normal speed, which must be lower by more than 1.
    const float first = topSpeed();
    EXPECT_GT(first, topSpeed() + 1);
}

TEST(SpawnedObjects, TimingBoostsPrepareARunnerUntilHeLands) {
    SpawnedObjectCourse course;
    course.Spawn("timing_boost_area", {-2, 0.5f});
    course.RunThrough();
    // He has run through on the ground and not landed since, so the action is still waiting.
    EXPECT_TRUE(course.Hero().MovementStateChangedAction);
    EXPECT_FALSE(course.IsVisible()) << "expected the area to vanish";
    course.RunSeconds(3);
    EXPECT_TRUE(course.IsVisible());
}

TEST(SpawnedObjects, TimedBlocksCarryRunnersForHalfAMinute) {
    SpawnedObjectCourse course;
    course.Spawn("timing_drop_block", {-5, 3.5f});
    // The phases are entered after the block was spawned, so that it sees the race start.
    course.EnterPhase(GamePhase::Countdown);
    course.EnterPhase(GamePhase::Running);
    // The top of the block is at y = 4, so he drops the last 0.1 and stands on it.
    course.PutRunner({-5, 4.1f});
    course.RunSeconds(29);
    EXPECT_NEAR(course.Place().y, 4, 0.1f);
    // After 29 seconds he still stood on the block, and after 31 he must be on the ground, so the
    // time runs out in between.
    course.RunSeconds(2);
    EXPECT_NEAR(course.Place().y, 0, 0.1f);
    EXPECT_FALSE(course.IsVisible());
}

TEST(SpawnedObjects, WirePointsShootTheWireOfRunnersInTheirDirection) {
    using enum Older::WirePointDirection;
    // toTheLeft keeps the default direction, so the cases rely on that being Left.
    Older::WirePointSave toTheLeft, toTheRight;
    toTheRight.Direction = Right;
    const struct {
        const Older::WirePointSave& save;
        float direction;
        int shots;
    } cases[] = {{toTheRight, 1, 1}, {toTheRight, -1, 0}, {toTheLeft, 1, 0}, {toTheLeft, -1, 1}};
    for (const auto& [save, direction, expectedShots] : cases) {
        SpawnedObjectCourse course;
        course.Spawn("wire_point", {0, 1}, save);
        EXPECT_EQ(
            course.OnPeer(1, [&] { return course.Model().LocalScale().x; }), save.Direction == Left ? -1 : 1);
        // Puts him on the side he comes from: at x = -4 to run right and at x = 4 to run left. He
        // passes the point at x = 0 either way.
        course.PutRunner({-4 * direction, 0});
        course.HoldDirection(direction);
        int shots = 0;
        bool wasShooting = false;
        for (int tick = 0; tick < 60; ++tick) {
            course.RunTicks();
            const bool isShooting = course.Hero().MovementState == MovementStates::ShootingWire;
            // Counts the ticks on which shooting begins, so a shot that lasts several ticks counts
            // once: no, yes, yes, no is one shot.
            shots += isShooting && !wasShooting;
            wasShooting = isShooting;
        }
        EXPECT_EQ(shots, expectedShots) << direction;
    }
}

}  // namespace
}  // namespace Orvanta
