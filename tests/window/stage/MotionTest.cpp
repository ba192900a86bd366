/*
 * Checks the values that a Motion computes from its clips for a given act. The clips are set once
 * as properties; then each case sets an act and reads two values, one of which is an angle that
 * wraps around.
 */
#include "stage/Motion.h"

#include <gtest/gtest.h>

namespace Orvanta {
namespace {

TEST(Motion, FollowsClipsAndFadesBetweenThem) {
    Motion motion;
    motion.setProperty("names", "arm tilt");
    // Values named here are angles, which fade the shorter way around the circle.
    motion.setProperty("circles", "tilt");
    motion.setProperty("clips",
        QVariantMap{
            {"Run", QVariantMap{{"arm", QVariantList{40, 0, -40, 0}}}},
            {"Leap", QVariantMap{{"arm",
                         QVariantList{QVariantList{0, 10}, QVariantList{0.5, 90}, QVariantList{1, 90}}}}},
            {"Swing", QVariantMap{{"tilt", QVariantList{QVariantList{0, 0}, QVariantList{1, 360}}}}},
        });
    // Plain lists are evenly spaced and loop: "Run" passes 40, 0, -40, 0 and is back at 40 after
    // each round. Pairs give a time and a value and play once. In the first fade, "Run" at 0 gives
    // 40 and "Leap" at 1 gives 90, so halfway is 65. In the second, "Swing" at 0.875 gives 315
    // degrees, which equals -45, so halfway to 0 is -22.5.
    const struct {
        const char* name;
        Act act;
        double arm, tilt;
    } cases[] = {
        {"halfway through a loop", {"Run", "", 0.5}, -40, 0},
        {"at the end of a loop's third round", {"Run", "", 3}, 40, 0},
        {"halfway through a clip that plays once", {"Leap", "", 0.5}, 90, 0},
        {"at the end of that clip", {"Leap", "", 1}, 90, 0},
        {"halfway from one clip to the next", {"Run", "Leap", 0, 1, 0.5}, 65, 0},
        {"a clip that doesn't move the arm", {"Swing", "", 0.25}, 0, 90},
        {"from a tilt of 315 degrees to 0, the shorter way", {"Run", "Swing", 0, 0.875, 0.5}, 20, -22.5},
        {"an unknown clip", {"Juggle", "", 0.5}, 0, 0},
    };
    for (const auto& [name, act, arm, tilt] : cases) {
        // All cases share one motion, so nothing of the previous act may remain in the values.
        motion.setProperty("act", QVariant::fromValue(act));
        EXPECT_NEAR(motion.value("arm").toDouble(), arm, 0.01) << name;
        EXPECT_NEAR(motion.value("tilt").toDouble(), tilt, 0.01) << name;
    }
}

}  // namespace
}  // namespace Orvanta
