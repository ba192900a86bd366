/*
 * Drops a creature onto a short strip of ground, drives its controller and checks the motion after
 * a fixed number of ticks. Each case builds its own Garden, so no state carries over. Input,
 * velocity and jumps are given inside OnHost, and the ticks run afterwards let the controller act
 * on them before the checks.
 */
#include "simulation/movement/NetworkNpcController.h"

#include <gtest/gtest.h>

#include "simulation/Creature.h"

namespace Orvanta {
namespace {

// A creature on a floor that ends at x = 10, with a wall at x = -10.
struct Garden : Track {
    explicit Garden(Vector2 at) {
        // The top of the ground is at y = 0, so a creature put at y = 1 falls onto it, unless its
        // x is beyond 10.
        AddGround({-20, -1}, {10, 0});
        AddGround({-11, 0}, {-10, 5});
        beetle = Creature::Spawn(*this, at);
        mover = &beetle->Mover();
    }
    Ref<Creature> beetle;
    Ref<NetworkNpcController> mover;
};

TEST(NetworkNpcController, RunsWhereItWantsToUntilAWallStopsIt) {
    Garden garden({-5, 1});
    garden.RunTicks(60);
    EXPECT_TRUE(garden.mover->IsGrounded);
    EXPECT_FALSE(garden.mover->CollisionFlags & CollisionFlags::Sides);
    garden.OnHost([&] { garden.mover->InputDirection = Vector2{-1, 0}; });
    // Starting 5 units from the wall, the creature is still running freely here. Without this
    // check, the standstill below could also mean that it never moved.
    garden.RunTicks(20);
    EXPECT_LT(garden.mover->Velocity->x, -1);
    garden.RunTicks(160);
    EXPECT_TRUE(garden.mover->CollisionFlags & CollisionFlags::Sides);
    EXPECT_NEAR(garden.mover->Velocity->x, 0, 0.1);
}

TEST(NetworkNpcController, RunsOnAfterLandingUnlessItStandsOrDies) {
    using enum NpcStateType;
    // The creature lands in each case: with speed 3 Fall becomes Run, with speed 0 it stays Fall,
    // and Die stays Die even at speed 3.
    struct {
        NpcStateType before;
        float speed;
        NpcStateType after;
    } const cases[] = {{Fall, 3, Run}, {Fall, 0, Fall}, {Die, 3, Die}};
    for (const auto& [before, speed, after] : cases) {
        SCOPED_TRACE(testing::Message() << "state " << int(before) << ", speed " << speed);
        Garden garden({0, 1});
        garden.beetle->StateType = before;
        garden.OnHost([&] { garden.mover->Velocity = Vector3{speed, 0}; });
        garden.RunTicks(60);
        EXPECT_TRUE(garden.mover->IsGrounded);
        EXPECT_EQ(garden.beetle->StateType, after);
    }
}

TEST(NetworkNpcController, JumpsAsOftenAsItMayButOnlyOnceAfterALedge) {
    struct {
        float x;
        int left;  // jumps, after the first one
    } const cases[] = {{0, 1}, {15, 0}};
    // Both may jump twice. At x = 0 the creature stands, so one jump remains after the first. At x
    // = 15 it has been falling past the ledge for 60 ticks, which uses up the ground jump, so none
    // remains.
    for (const auto& [x, left] : cases) {
        SCOPED_TRACE(x);
        Garden garden({x, 1});
        garden.mover->JumpMaxCount = 2;
        garden.RunTicks(60);
        garden.OnHost([&] {
            EXPECT_TRUE(garden.mover->BeginJump());
            garden.beetle->StateType = NpcStateType::Jump;
        });
        garden.RunTicks(2);
        EXPECT_GT(garden.mover->Velocity->y, 1);
        garden.OnHost([&] { EXPECT_EQ(garden.mover->BeginJump(), left > 0); });
    }
}

}  // namespace
}  // namespace Orvanta
