/*
 * Tests how a capsule-shaped runner moves among solids: that it stops, slides, climbs, is pushed
 * out of what overlaps it and tells its object what it hit. Many tests build a level from rows of
 * text, the top row first, in which a character is a cell of one unit. They place a runner by its
 * feet, call Move, usually once per tick, and compare the position and the returned flags. The
 * expected numbers follow from the runner's shape: with the skin, it keeps its centre 0.36 from a
 * wall and its feet 1.61 below a ceiling.
 */
#include "collision/CapsuleMover.h"

#include <gtest/gtest.h>

#include "TestLevel.h"
#include "collision/CollisionSpace.h"

namespace Orvanta {
namespace {

constexpr float TickSeconds = 1.f / 60;
constexpr float Skin = 0.01f;           // between a runner's feet and the ground
constexpr float FallPerTick = 0.0056f;  // how far gravity moves a standing runner down in one tick
constexpr CollisionFlags None = CollisionFlags::None, Sides = CollisionFlags::Sides,
                         Above = CollisionFlags::Above, Below = CollisionFlags::Below;

TEST(CapsuleMover, StopsAndSlidesAtSolids) {
    // The last row is the floor, whose top is at y = 1. The slash and the backslash are ramps, and
    // the backquote is a slope under the ceiling.
    const std::vector<std::string> level{
        " ####           #",   // 6
        "             `###",   // 5
        "                #",   // 4
        "     #          #",   // 3
        "     #          #",   // 2
        "     #  /##\\    #",  // 1
        "######  #########",   // 0
    };
    // A case repeats its step for a number of ticks. With a radius of 0.35, a height of 1.6 and
    // the skin, the wall at x = 5 stops the runner at 5 - 0.36 = 4.64 and the ceiling at y = 6
    // stops it at 6 - 1.61 = 4.39. On a ramp the round end touches beside the feet: at x = 8.5 the
    // surface is at 1.5, and the feet rest at 1.5 + 0.36 * 1.4142 - 0.35 = 1.6591.
    const struct {
        const char* name;
        Vector3 feet, step;
        int ticks;
        Vector3 end;
        CollisionFlags flags;
    } cases[] = {
        {"stands", {1.5f, 1 + Skin}, {0, -FallPerTick}, 600, {1.5f, 1 + Skin}, Below},
        {"stands on the seam of two tiles", {2, 1 + Skin}, {0, -FallPerTick}, 600, {2, 1 + Skin}, Below},
        {"stands on a ramp", {8.5f, 1.67f}, {0, -FallPerTick}, 600, {8.5f, 1.6591f}, Below},
        // The capsule's round end rests on the corner, 0.2 beside it and 0.2993 above.
        {"stands on an edge", {6.2f, 4.01f}, {0, -FallPerTick}, 600, {6.2f, 3.9493f}, Below},
        {"falls onto the floor", {1.5f, 3}, {0, -0.3f}, 20, {1.5f, 1 + Skin}, Below},
        {"falls through nothing", {7, 3}, {0, -0.2f}, 10, {7, 1}, None},
        {"runs into a wall", {2, 1 + Skin}, {0.2f, -FallPerTick}, 20, {4.64f, 1 + Skin}, Sides | Below},
        {"slides down a wall of tiles", {4.64f, 3.5f}, {0.1f, -0.1f}, 20, {4.64f, 1.5f}, Sides},
        {"jumps against the ceiling", {2.5f, 3}, {0, 0.2f}, 10, {2.5f, 4.39f}, Above},
        {"slides along the ceiling", {2, 4.39f}, {0.1f, 0.1f}, 10, {3, 4.39f}, Above},
        {"is pushed down by a sloped ceiling", {12, 3.7f}, {0.1f, 0.01f}, 60, {15.64f, 3.39f}, Sides | Above},
        {"runs up a ramp", {8.1f, 1.26f}, {0.1f, -0.1f}, 4, {8.5f, 1.6591f}, Below},
        {"runs down a ramp", {11.3f, 1.8591f}, {0.1f, -FallPerTick}, 4, {11.7f, 1.4591f}, Below},
        {"runs over the top", {8.5f, 1.6591f}, {0.2f, -0.2f}, 15, {11.5f, 1.6591f}, Below},
        {"runs over the top without gravity", {8.5f, 1.6591f}, {0.2f, 0}, 15, {11.5f, 1.6591f}, Below},
        {"jumps off a ramp", {8.5f, 1.6591f}, {0.1f, 0.3f}, 3, {8.8f, 2.5591f}, None},
    };
    for (const auto& c : cases) {
        TestLevel test;
        test.Build(level);
        CapsuleMover& runner = test.AddRunner(c.feet);
        CollisionFlags flags = None;
        // Keeps the flags of the last tick only, so a case describes the state at its end and not
        // the way there.
        for (int tick = 0; tick < c.ticks; ++tick) flags = runner.Move(c.step);
        EXPECT_NEAR(runner.Object().Position().x, c.end.x, 1e-4) << c.name;
        EXPECT_NEAR(runner.Object().Position().y, c.end.y, 1e-4) << c.name;
        EXPECT_EQ(int(flags), int(c.flags)) << c.name;
    }
}

// The speed of a runner must not depend on how the floor is divided into tiles.
TEST(CapsuleMover, IsNotSlowedDownBySeams) {
    TestLevel level({std::string(120, ' '), std::string(120, '#')});
    CapsuleMover& runner = level.AddRunner({});
    for (const float speed : {5.f, 7.3f, 12.f, 15.f, 21.7f, 30.f, -5.f, -30.f}) {
        // The second value presses the runner down as far as it moves sideways. Even such a steep
        // step into the floor must not cost any distance.
        for (const float fall : {FallPerTick, std::abs(speed) * TickSeconds}) {
            const float step = speed * TickSeconds;
            float x = speed > 0 ? 10 : 110;
            runner.Object().SetPosition({x, 1 + Skin});
            while (x > 9 && x < 111) {
                const CollisionFlags flags = runner.Move({step, -fall});
                const Vector3 now = runner.Object().Position();
                ASSERT_NEAR(now.x, x + step, 1e-5) << "at " << x << " with " << speed;
                ASSERT_NEAR(now.y, 1 + Skin, 1e-6) << "at " << x << " with " << speed;
                ASSERT_EQ(int(flags), int(Below)) << "at " << x << " with " << speed;
                // Continues from the actual position, so that rounding errors do not add up along
                // the way.
                x = now.x;
            }
        }
    }
}

// Replicated positions are rounded to thousandths, and level objects move by fractions of a cell.
TEST(CapsuleMover, IsNotStoppedByTinySteps) {
    for (const float offset : {-0.004f, -0.0005f, 0.0005f, 0.004f}) {
        TestLevel level({"##########"});
        CapsuleMover& runner = level.AddRunner({1, 1 + Skin + offset});
        // The first box lies higher or lower than the tiles by the offset, and the second leaves a
        // gap beside the first or overlaps it. With 0.004 there is a step of 0.004 at x = 10 and a
        // gap of 0.004 at x = 11.
        level.Add<BoxCollider>({10.5f, 0.5f + offset});
        level.Add<BoxCollider>({11.5f + offset, 0.5f});
        while (runner.Object().Position().x < 11.5f) {
            const float x = runner.Object().Position().x;
            ASSERT_EQ(int(runner.Move({0.2f, -FallPerTick})), int(Below)) << offset << " at " << x;
            ASSERT_NEAR(runner.Object().Position().x, x + 0.2f, 1e-4) << offset;
        }
    }
}

class HitRecorder final : public Component {
public:
    std::vector<MoverHit> hits;

private:
    void OnMoverHit(const MoverHit& hit) override { hits.push_back(hit); }
};

TEST(CapsuleMover, NotifiesItsObjectOfEachHit) {
    TestLevel level({
        "  #",
        "  #",
        "###",
    });
    CapsuleMover& runner = level.AddRunner({1, 1 + Skin});
    HitRecorder& recorder = runner.Object().Add<HitRecorder>();
    runner.Move({0, -FallPerTick});
    ASSERT_EQ(recorder.hits.size(), 2) << "expected a hit for each of the two tiles below";
    for (const MoverHit& hit : recorder.hits) EXPECT_EQ(hit.Normal, Vector3::Up());
    EXPECT_NEAR(recorder.hits[0].Point.y, 1, 1e-5);

    recorder.hits.clear();
    // The small rise keeps the runner off the floor, so that only the wall is hit. Being 1.6 high,
    // the runner touches the tiles that begin at y = 1 and y = 2.
    runner.Move({1, 0.01f});
    ASSERT_EQ(recorder.hits.size(), 2) << "expected a hit for each of the two tiles on the right";
    for (const MoverHit& hit : recorder.hits) EXPECT_EQ(hit.Normal, -Vector3::Right());
    EXPECT_NEAR(recorder.hits[0].Point.x, 2, 1e-5);
}

// Moves its runner again from within the notification. That step goes up through free air and hits
// nothing, so it causes no further notification.
struct Bouncer final : Component {
    void OnMoverHit(const MoverHit&) override { Object().Get<CapsuleMover>()->Move({0, 0.5f}); }
};

TEST(CapsuleMover, ReturnsItsOwnHitsEvenIfAListenerMovesItAgain) {
    TestLevel level({"###"});
    CapsuleMover& runner = level.AddRunner({1, 1 + Skin});
    runner.Object().Add<Bouncer>();
    EXPECT_EQ(runner.Move({0, -FallPerTick}), CollisionFlags::Below);
    // Flags() tells of the latest move, the one inside the listener, while the outer call has
    // returned its own result.
    EXPECT_EQ(runner.Flags(), CollisionFlags::None);
}

TEST(CapsuleMover, PassesThroughIgnoredColliders) {
    TestLevel level;
    CapsuleMover& runner = level.AddRunner({1, 1});
    BoxCollider& gate = level.Add<BoxCollider>({3, 1.5f});
    // Moves the runner four units from x = 1, enough to cross the gate, which reaches from 2.5 to
    // 3.5. The position is set on each call because a runner that passed is left behind the gate.
    const auto isStopped = [&] {
        runner.Object().SetPosition({1, 1});
        return bool(runner.Move({4, 0}) & Sides);
    };
    EXPECT_TRUE(isStopped());

    gate.Ignore(runner);
    EXPECT_FALSE(isStopped());
    gate.SetEnabled(false);
    gate.SetEnabled(true);
    EXPECT_FALSE(isStopped()) << "a collider must be ignored until StopIgnoring";
    gate.StopIgnoring(runner);
    EXPECT_TRUE(isStopped());

    gate.SetTrigger(true);
    EXPECT_FALSE(isStopped());
    gate.SetTrigger(false);
    gate.Object().SetParent(&runner.Object());
    EXPECT_FALSE(isStopped()) << "children must not stop the mover";
    gate.Object().SetParent(nullptr);
    // As a child, the gate was carried along with the runner. It must stand in the way again, or
    // the check below could pass without testing the layer.
    gate.Object().SetPosition({3, 1.5f});

    gate.Object().SetLayer("Player");
    EXPECT_FALSE(isStopped()) << "other runners must not stop the mover";
}

TEST(CapsuleMover, IsPushedOutOfSolidsTheShortestWay) {
    // The skin is kept after a push: from the floor the runner goes up by 0.31, from 0.7 to 1.01,
    // and from the wall at x = 5 it goes left by 0.16, from 4.8 to 4.64.
    const struct {
        const char* name;
        Vector3 feet, end;
    } cases[] = {
        {"up from the floor", {1.5f, 0.7f}, {1.5f, 1 + Skin}},
        {"up from the seam of two tiles", {2, 0.8f}, {2, 1 + Skin}},
        {"out of a wall", {4.8f, 1 + Skin}, {4.64f, 1 + Skin}},
        {"down from the ceiling", {1.5f, 3.5f}, {1.5f, 3.39f}},
        {"out of the ground that buries it", {2.5f, -0.5f}, {2.5f, 1 + Skin}},
    };
    for (const auto& c : cases) {
        TestLevel level({
            "######",
            "     #",
            "     #",
            "     #",
            "     #",
            "######",
        });
        CapsuleMover& runner = level.AddRunner(c.feet);
        // The step is almost nothing, so the change of position comes from the push and not from
        // the movement.
        runner.Move({0, -0.0001f});
        EXPECT_NEAR(runner.Object().Position().x, c.end.x, 1e-3) << c.name;
        EXPECT_NEAR(runner.Object().Position().y, c.end.y, 1e-3) << c.name;
    }
}

// A lift that would press the runner into the roof, for example, moves through the runner instead.
TEST(CapsuleMover, IsNeverPushedThroughOtherSolids) {
    const struct {
        const char* name;
        Vector3 step;   // the movement of the lift in a tick
        Vector3 start;  // the centre of the lift
        float width, height;
    } cases[] = {
        {"against the roof", {0, 0.05f}, {5.5f, 0.8f}, 7, 0.4f},
        {"against the floor", {0, -0.05f}, {5.5f, 6}, 7, 0.4f},
        {"against a wall", {0.05f, 0}, {1, 2}, 3, 2},
        {"in passing", {0.05f, 0.02f}, {3, 0.5f}, 2, 0.5f},
    };
    for (const auto& c : cases) {
        TestLevel level({
            "###########",
            "##       ##",
            "##       ##",
            "##       ##",
            "###########",
        });
        BoxCollider& lift = level.Add<BoxCollider>(c.start);
        lift.SetSize({c.width, c.height});
        CapsuleMover& runner = level.AddRunner({5.5f, 1 + Skin});
        // In 200 ticks the lift travels at least 10 units, for example from y = 0.8 to 10.8, so it
        // passes the runner and leaves the room.
        for (int tick = 0; tick < 200; ++tick) {
            lift.Object().Translate(c.step);
            runner.Move({0, -FallPerTick});
            const Vector3 feet = runner.Object().Position();
            // The limits lie just beyond the places that a runner can reach: 2.36 and 8.64 beside
            // the walls, and 2.39 under the roof.
            ASSERT_TRUE(feet.x > 2.3f && feet.x < 8.7f && feet.y > 0.9f && feet.y < 2.5f)
                << c.name << ": outside of the room at " << feet.x << ", " << feet.y << " after tick "
                << tick;
        }
    }
}

// Blocks that were switched off, for example, can appear again around a runner.
TEST(CapsuleMover, IsPushedOutOfSolidsThatAppearAroundIt) {
    TestLevel level({
        "###########",
        "#         #",
        "#         #",
        "#         #",
        "#         #",
        "###########",
    });
    std::vector<BoxCollider*> blocks;
    // The 28 blocks fill the room from x = 1 to 8 without a gap. The shortest way out of a single
    // block can lead into its neighbour, so the runner must get past several of them to the free
    // space on the right, at 8 + 0.36 = 8.36.
    for (int x = 1; x < 8; ++x)
        for (int y = 1; y < 5; ++y)
            blocks.push_back(&level.Add<BoxCollider>({float(x) + 0.5f, float(y) + 0.5f}));
    for (BoxCollider* block : blocks) block->SetEnabled(false);
    CapsuleMover& runner = level.AddRunner({4.5f, 1 + Skin});
    runner.Move({0, -FallPerTick});
    for (BoxCollider* block : blocks) block->SetEnabled(true);
    runner.Move({0, -FallPerTick});
    EXPECT_NEAR(runner.Object().Position().x, 8.36f, 0.01f);
    EXPECT_NEAR(runner.Object().Position().y, 1 + Skin, 0.01f);
}

// Maps of other players can have walls of any length.
TEST(CapsuleMover, IsPushedSidewaysOutOfAnEndlessWall) {
    TestLevel level;
    // The sides are at x = -0.5 and 0.5, so the nearer way out is to the right, to 0.5 + 0.36 =
    // 0.86. Up or down it would be about half a million units.
    level.Add<BoxCollider>({0, 0}).SetSize({1, 1e6f});
    CapsuleMover& runner = level.AddRunner({0.2f, 0});
    runner.Move({0, -0.0001f});
    EXPECT_NEAR(runner.Object().Position().x, 0.86f, 0.01f);
}

TEST(CapsuleMover, WalksUpStepsThatAreLowEnough) {
    for (const float height : {0.3f, 0.6f}) {
        TestLevel level({"#####"});
        level.Add<BoxCollider>({5.5f, 0.5f + height});
        CapsuleMover& runner = level.AddRunner({3, 1 + Skin});
        runner.SetStepHeight(0.4f);
        CollisionFlags flags = None;
        // Collects the flags of the whole way, so that a single stop at the side of the low step
        // shows up as Sides.
        for (int tick = 0; tick < 12; ++tick) flags |= runner.Move({0.2f, -FallPerTick});
        const bool climbs = height == 0.3f;
        EXPECT_EQ(int(flags), int(climbs ? Below : Sides | Below)) << height;
        // Twelve steps of 0.2 lead from 3 to 5.4 if climbing costs no distance. The higher box
        // stops the runner at 5 - 0.36 = 4.64.
        EXPECT_NEAR(runner.Object().Position().x, climbs ? 5.4f : 4.64f, 1e-3) << height;
        EXPECT_NEAR(runner.Object().Position().y, 1 + Skin + (climbs ? height : 0), 1e-3) << height;
    }
}

TEST(CapsuleMover, StaysOnMovingPlatforms) {
    TestLevel level;
    for (const Vector3 step : {Vector3{0, 0.1f}, Vector3{0.1f, 0.05f}, Vector3{-0.05f, -0.1f}}) {
        GameObject& platform = level.Add<BoxCollider>({0, 0.5f}).Object();
        CapsuleMover& runner = level.AddRunner({0.2f, 1 + Skin});
        for (int tick = 0; tick < 60; ++tick) {
            ASSERT_EQ(int(runner.Move({0, -FallPerTick})), int(Below)) << tick;
            platform.Translate(step);
            // The test itself carries the runner along, so Move has to find the ground again at
            // the same distance below the feet.
            runner.Object().Translate(step);
        }
        EXPECT_NEAR(runner.Object().Position().y - platform.Position().y, 0.5f + Skin, 1e-4);
        platform.DestroyNow();
    }
}

TEST(CapsuleMover, IsLiftedByRisingPlatforms) {
    TestLevel level;
    GameObject& lift = level.Add<BoxCollider>({0, 0.5f}).Object();
    CapsuleMover& runner = level.AddRunner({0.4f, 1 + Skin});
    for (int tick = 0; tick < 60; ++tick) {
        lift.Translate({0, 0.1f});
        // The lift has risen by 0.1 and the gap was 0.01, so it now overlaps the runner by 0.09.
        // Move must push the runner up and still report the ground.
        ASSERT_EQ(int(runner.Move({0, -FallPerTick})), int(Below)) << tick;
    }
    // The runner stands 0.1 from the edge of the lift, and 60 pushes must not shift it sideways.
    EXPECT_NEAR(runner.Object().Position().x, 0.4f, 1e-4);
    EXPECT_NEAR(runner.Object().Position().y, 7 + Skin, 1e-4);
}

}  // namespace
}  // namespace Orvanta
