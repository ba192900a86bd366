/*
 * Follows one box through being held, thrown, landing, falling through the floor as a trigger and
 * floating without gravity. The steps build on each other, so their order matters. RunContactPass
 * moves the body by a 60th of a second.
 */
#include "collision/DynamicBody.h"

#include <gtest/gtest.h>

#include "TestLevel.h"
#include "collision/ContactPass.h"

namespace Orvanta {
namespace {

TEST(DynamicBody, FliesFallsAndComesToRest) {
    TestLevel level({"          ", "##########"});
    DynamicBody& crown = level.Add<BoxCollider>({2, 1.6f}, "Crown").Object().Add<DynamicBody>();
    crown.SetKinematic(true);
    crown.Push({120, 300});
    RunContactPass();
    EXPECT_EQ(crown.Object().Position(), Vector3(2, 1.6f)) << "held";

    crown.SetKinematic(false);
    crown.Push({120, 300});  // for a 60th of a second: 2 to the side, 5 up
    float highest = 0;
    for (int tick = 0; tick < 120; ++tick) {
        RunContactPass();
        highest = std::max(highest, crown.Object().Position().y);
    }
    // With an upward speed of 5 the body rises by 25 / 9.81 / 2 = 1.27 and flies for about 1.02
    // seconds, so the 120 ticks leave time to come to rest.
    EXPECT_NEAR(highest, 1.6f + 5 * 5 / 9.81f / 2, 0.05f);
    EXPECT_NEAR(crown.Object().Position().x, 2 + 2 * 2 * 5 / 9.81f, 0.1f);
    EXPECT_NEAR(crown.Object().Position().y, 1.5f, 0.02f);
    EXPECT_EQ(crown.Velocity(), Vector3());

    crown.Object().Get<Collider>()->SetTrigger(true);
    for (int tick = 0; tick < 60; ++tick) RunContactPass();
    EXPECT_LT(crown.Object().Position().y, 0) << "a trigger rests on nothing";
    crown.SetGravity(false);
    // Without gravity the speed of the fall would remain, so it is cleared too.
    crown.SetVelocity({});
    const Vector3 here = crown.Object().Position();
    RunContactPass();
    EXPECT_EQ(crown.Object().Position(), here);
}

}  // namespace
}  // namespace Orvanta
