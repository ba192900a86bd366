#include "simulation/movement/NetworkNpcController.h"

#include <gtest/gtest.h>

#include "agents/npcs/BaseNpc.h"
#include "collision/CapsuleMover.h"
#include "simulation/Track.h"

namespace Orvanta {
namespace {

// Wants what the test wants.
struct Beetle final : BaseNpc {
    NpcStateType state = NpcStateType::Run;
    Vector2 direction;
    bool grounded = false;  // as its animator knows it

    void Tick() override { Object().Get<NetworkNpcController>()->Run(); }

    PlayerRef GetPlayerRef() const override { return PlayerRef::FromId(100); }
    bool IsActivated() const override { return true; }
    float GetCurrentHp() const override { return 1; }
    void SetCurrentHp(float) override {}
    void ApplyDamage(PlayerRef, float, bool) override {}
    NpcStateType StateType() const override { return state; }
    void SetStateType(NpcStateType now) override { state = now; }
    Vector2 MoveDirection() const override { return direction; }
    void SetBool(AnimatorKey parameter, bool value) override {
        if (parameter.Hash == AnimatorKey("Grounded").Hash) grounded = value;
    }
    Vector3 HitBoxTopPosition() const override { return {}; }
    void CollisionWithHero(OVHeroController&) override {}
};

// One on a floor that ends at x = 10, with a wall at x = -10.
struct Garden : Track {
    explicit Garden(Vector2 at) {
        Box({-20, -1}, {10, 0});
        Box({-11, 0}, {-10, 5});
        Session().Template("Beetle", [](GameObject& object) {
            object.Add<NetworkNpcController>();
            object.Add<CapsuleMover>();
            object.Add<Beetle>();
        });
        beetle = On(0, [&] { return Session().Host().Spawn("Beetle", at)->Object().Get<Beetle>(); });
        mover = On(0, [&] { return beetle->Object().Get<NetworkNpcController>(); });
        static_cast<SystemConstData&>(*mover) = On(0, [] { return *DataManager::SystemConsts; });
    }
    Ref<Beetle> beetle;
    Ref<NetworkNpcController> mover;
};

TEST(NetworkNpcController, RunsWhereItWantsToUntilAWallStopsIt) {
    Garden garden({-5, 1});
    garden.Run(60);
    EXPECT_TRUE(garden.beetle->grounded);
    EXPECT_FALSE(garden.mover->CollisionFlags & CollisionFlags::Sides);
    garden.beetle->direction = {-1, 0};
    garden.Run(20);
    EXPECT_LT(garden.mover->Velocity->x, -1);
    garden.Run(160);
    EXPECT_TRUE(garden.mover->CollisionFlags & CollisionFlags::Sides);
    EXPECT_NEAR(garden.mover->Velocity->x, 0, 0.1);
}

TEST(NetworkNpcController, RunsOnAfterLandingUnlessItStandsOrDies) {
    using enum NpcStateType;
    struct {
        NpcStateType before;
        float speed;
        NpcStateType after;
    } const cases[] = {{Fall, 3, Run}, {Fall, 0, Fall}, {Die, 3, Die}};
    for (const auto& [before, speed, after] : cases) {
        SCOPED_TRACE(testing::Message() << "state " << int(before) << ", speed " << speed);
        Garden garden({0, 1});
        garden.beetle->state = before;
        garden.On(0, [&] { garden.mover->Velocity = Vector3{speed, 0}; });
        garden.Run(60);
        EXPECT_TRUE(garden.mover->IsGrounded);
        EXPECT_EQ(garden.beetle->state, after);
    }
}

TEST(NetworkNpcController, JumpsAsOftenAsItMayButOnlyOnceAfterALedge) {
    struct {
        float x;
        int left;  // jumps, after the first one
    } const cases[] = {{0, 1}, {15, 0}};
    for (const auto& [x, left] : cases) {
        SCOPED_TRACE(x);
        Garden garden({x, 1});
        garden.mover->JumpMaxCount = 2;
        garden.Run(60);
        garden.On(0, [&] {
            EXPECT_TRUE(garden.mover->BeginJump());
            garden.beetle->state = NpcStateType::Jump;
        });
        garden.Run(2);
        EXPECT_GT(garden.mover->Velocity->y, 1);
        garden.On(0, [&] { EXPECT_EQ(garden.mover->BeginJump(), left > 0); });
    }
}

}  // namespace
}  // namespace Orvanta
