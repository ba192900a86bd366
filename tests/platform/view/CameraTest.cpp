/*
 * Checks how a camera converts between world, viewport and screen, with positions that can be
 * worked out by hand. A shared perspective camera and an orthographic one send points to the
 * screen and back, so that an error in either direction shows. The third screen coordinate is the
 * depth in front of the camera, which the way back needs.
 */
#include "view/Camera.h"

#include <gtest/gtest.h>

namespace Orvanta {
namespace {

void ExpectNear(Vector3 a, Vector3 b, float tolerance = 1e-3f) {
    EXPECT_LT(Distance(a, b), tolerance)
        << a.x << ' ' << a.y << ' ' << a.z << " is not " << b.x << ' ' << b.y << ' ' << b.z;
}

// The camera is 20 units from the level, where its view is 20 units high and 35.6 wide: the field of view is
// 2 x atan(0.5).
const Camera race{{100, 50, -20}, {}, 53.130102f};

// Half the view's height is half the depth. At depth 20, 5 units above the centre are 5/10 of the
// upper half: 540 + 270 = 810. At depth 40, it takes 10 units to get there.
TEST(CameraView, PlacesTheWorldOnAScreenOf1920By1080WithYUp) {
    const struct {
        const char* what;
        Vector3 world, screen;
    } cases[] = {
        {"the centre", {100, 50, 0}, {960, 540, 20}},
        {"half way up", {100, 55, 0}, {960, 810, 20}},
        {"the left edge", {100 - 160 / 9.f, 50, 0}, {0, 540, 20}},
        {"twice as far, half as high", {100, 60, 20}, {960, 810, 40}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        ExpectNear(race.ToScreen(c.world), c.screen, 0.01f);
        ExpectNear(race.ToWorld(c.screen), c.world);
    }
    ExpectNear(race.ToViewport({100, 55, 0}), {0.5f, 0.75f, 20});
}

TEST(CameraView, ShowsTheSameAtEveryDistanceIfItIsOrthographic) {
    Camera editor{{0, 0, -10}};
    editor.Orthographic = true;
    // Half the height of the view, so y = 5 is its upper edge at any depth.
    editor.OrthographicSize = 5;
    ExpectNear(editor.ToScreen({0, 5, 0}), {960, 1080, 10});
    ExpectNear(editor.ToScreen({0, 5, 90}), {960, 1080, 100});
    ExpectNear(editor.ToWorld({960, 1080, 10}), {0, 5, 0});
}

TEST(CameraView, FindsPointsOnTheLevelsPlaneAlsoFromATurnedCamera) {
    ExpectNear(race.OnPlane({960, 810}), {100, 55, 0});
    Camera tilted = race;
    tilted.Rotation = Quaternion::FromEuler({10, 30, 0});
    const Vector3 point = tilted.OnPlane({300, 200});
    EXPECT_FLOAT_EQ(point.z, 0);
    // Drops the depth, because only the pixel was given.
    ExpectNear(Scaled(tilted.ToScreen(point), {1, 1, 0}), {300, 200, 0}, 0.05f);
}

TEST(CameraView, SeesABoxAsSoonAsAPartOfItIsInTheView) {
    const struct {
        const char* where;
        Vector3 center;
        bool seen;
    } cases[] = {
        {"in the middle", {100, 50, 0}, true},
        {"just reaching in from the right", {100 + 18.7f, 50, 0}, true},
        {"just outside on the right", {100 + 19.8f, 50, 0}, false},
        {"above", {100, 61.6f, 0}, false},
        {"outside, but far enough away to be seen", {100 + 30, 50, 20}, true},
        {"behind the camera", {100, 50, -25}, false},
    };
    // The boxes are 2 units wide, and their far side counts. At depth 21, half the view is 18.67
    // wide: 18.7 - 1 is inside, 19.8 - 1 is not.
    for (const auto& c : cases) EXPECT_EQ(race.Sees({c.center, {2, 2, 2}}), c.seen) << c.where;
}

}  // namespace
}  // namespace Orvanta
