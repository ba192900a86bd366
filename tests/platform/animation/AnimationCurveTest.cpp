/*
 * Checks the values that animation curves and easings give at chosen times, within their range and
 * beyond it.
 */
#include "animation/AnimationCurve.h"

#include <gtest/gtest.h>

#include "animation/Easing.h"

namespace Orvanta {
namespace {

TEST(AnimationCurves, GoThroughTheirKeysWithTheirSlopes) {
    // A key is a time, a value and the slopes on its two sides. From 1 with slope -2 to 0 with
    // slope 0 the curve is (1 - t) squared, so 0.25 at 0.5. Beyond the keys, the value of the
    // nearest one holds.
    const AnimationCurve fall({{1, 0, 0, 0}, {0, 1, -2, -2}, {2, 4, 4, 4}});  // the keys may be in any order
    EXPECT_FLOAT_EQ(fall.Evaluate(0), 1);
    EXPECT_FLOAT_EQ(fall.Evaluate(0.5f), 0.25f) << "expected a parabola from 1 to 0";
    EXPECT_FLOAT_EQ(fall.Evaluate(1), 0);
    EXPECT_FLOAT_EQ(fall.Evaluate(2), 4);
    EXPECT_FLOAT_EQ(fall.Evaluate(-3), 1);
    EXPECT_FLOAT_EQ(fall.Evaluate(9), 4);
    EXPECT_FLOAT_EQ(AnimationCurve().Evaluate(1), 0);
}

TEST(AnimationCurves, CanRepeat) {
    const AnimationCurve swing({{0, 0, 1, 1}, {2, 2, 1, 1}}, AnimationCurve::Extrapolation::Repeat);
    // The keys span 2, so 2.5 falls on 0.5, and -0.5 on 1.5.
    EXPECT_FLOAT_EQ(swing.Evaluate(2.5f), 0.5f);
    EXPECT_FLOAT_EQ(swing.Evaluate(-0.5f), 1.5f);
}

TEST(Easing, StartsAt0EndsAt1AndIsSlowWhereItsNameSays) {
    const struct {
        Ease ease;
        float quarter, half, threeQuarters;
    } cases[] = {
        {Ease::Linear, 0.25f, 0.5f, 0.75f},
        {Ease::InQuad, 0.0625f, 0.25f, 0.5625f},
        {Ease::OutQuad, 0.4375f, 0.75f, 0.9375f},
        {Ease::InOutQuad, 0.125f, 0.5f, 0.875f},
        {Ease::InCubic, 0.015625f, 0.125f, 0.421875f},
        {Ease::OutCubic, 0.578125f, 0.875f, 0.984375f},
        {Ease::InOutCubic, 0.0625f, 0.5f, 0.9375f},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(int(c.ease));
        // Progress outside 0 to 1 is held at the ends.
        EXPECT_EQ(Eased(c.ease, -1), 0);
        EXPECT_FLOAT_EQ(Eased(c.ease, 0.25f), c.quarter);
        EXPECT_FLOAT_EQ(Eased(c.ease, 0.5f), c.half);
        EXPECT_FLOAT_EQ(Eased(c.ease, 0.75f), c.threeQuarters);
        EXPECT_EQ(Eased(c.ease, 2), 1);
    }
}

}  // namespace
}  // namespace Orvanta
