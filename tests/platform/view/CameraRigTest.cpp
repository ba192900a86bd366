/*
 * Checks the main camera's position by projecting the followed runner onto the screen, or by
 * reading the position directly. The fixture drives the clock at 60 frames a second, and the tests
 * change a virtual camera or the runner and then run frames to let the rig react. A first frame
 * usually comes before the change, because a new camera takes its place at once and smoothing or
 * blending starts from there.
 */
#include "view/CameraRig.h"

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "view/VirtualCamera.h"

namespace Orvanta {
namespace {

class CameraMovement : public testing::Test {
protected:
    CameraMovement() { Time().Drive({}); }

    static VirtualCamera& CreateCamera(int priority, Vector3 position = {}) {
        VirtualCamera& camera = GameObject::Create("Camera").Add<VirtualCamera>();
        camera.Priority = priority;
        camera.Object().SetPosition(position);
        return camera;
    }
    VirtualCamera& CreateFollowingCamera() {
        VirtualCamera& camera = CreateCamera(10);
        camera.Follow = &runner;
        camera.Distance = 20;
        return camera;
    }
    static void Run(float seconds) {
        // Rounds to whole frames, so that an inexact product such as 1/60.f * 60 can't add or lose
        // one.
        for (int frame = 0; frame < std::lround(seconds * 60); ++frame) RunFrame(1 / 60.);
    }
    // The runner's position on the screen; z is its distance from the camera.
    Vector3 RunnerOnScreen() const { return MainCamera().ToScreen(runner.Position()); }

    GameInstance instance;
    // Must stand between the instance and the runner, because members are initialized in this
    // order and the runner is created in the current instance.
    GameInstance::Scope scope{instance};
    GameObject& runner = GameObject::Create("Runner");
};

TEST_F(CameraMovement, KeepsTheTargetAtTheConfiguredScreenPosition) {
    runner.SetPosition({300, 40, 0});
    VirtualCamera& camera = CreateFollowingCamera();
    camera.ScreenX = 0.25f;
    camera.ScreenY = 0.8f;  // from the upper edge
    Run(1 / 60.f);
    // The expected values fit a screen of 1920 by 1080: a quarter of the width is 480. ToScreen
    // counts from the lower edge, so 0.8 from the top becomes 0.2 * 1080 = 216.
    EXPECT_NEAR(RunnerOnScreen().x, 480, 0.1);
    EXPECT_NEAR(RunnerOnScreen().y, 216, 0.1);
    EXPECT_NEAR(RunnerOnScreen().z, 20, 0.001);
}

TEST_F(CameraMovement, TakesRealTimeEvenInSlowMotion) {
    VirtualCamera& camera = CreateFollowingCamera();
    Run(1 / 60.f);
    Time().Scale = 0.01f;
    camera.Distance = 5;
    Run(0.25f);
    // The distance goes from 20 to 5, and a tenth of the remaining way is left after each quarter
    // second: 6.5, then 5.15. In game time only 0.0025 seconds pass per step, which would hardly
    // move the camera.
    EXPECT_NEAR(RunnerOnScreen().z, 5 + 15 * 0.1, 0.01);
    Run(0.25f);
    EXPECT_NEAR(RunnerOnScreen().z, 5 + 15 * 0.01, 0.01);
}

TEST_F(CameraMovement, KeepsTheTargetInTheSoftZoneUnlessThatIsUnlimited) {
    VirtualCamera& camera = CreateFollowingCamera();
    Run(1 / 60.f);
    runner.SetPosition({100, 0, 0});
    Run(1 / 60.f);
    // The runner jumps far away in one frame, and the camera follows just enough to hold it at the
    // edge of the soft zone, at 1728.
    EXPECT_NEAR(RunnerOnScreen().x, 960 + 960 * 0.8, 0.5);

    camera.UnlimitedSoftZone = true;
    runner.SetPosition({200, 0, 0});
    Run(1 / 60.f);
    // Without that limit only the smoothing moves the camera, so the runner is beyond the right
    // edge for now.
    EXPECT_GT(RunnerOnScreen().x, 1920);

    camera.SkipSmoothing();
    Run(1 / 60.f);
    EXPECT_NEAR(RunnerOnScreen().x, 960, 0.1);
}

TEST_F(CameraMovement, BlendsToTheCameraWithTheHighestPriority) {
    Cameras().BlendSeconds = 1;
    CreateCamera(10, {0, 0, -10});
    Run(1 / 60.f);
    EXPECT_FLOAT_EQ(MainCamera().Position.x, 0) << "the first camera must be used without blending";

    VirtualCamera& room = CreateCamera(20, {8, 0, -10});
    Run(0.5f);
    // Half of the one-second blend from 0 to 8 has passed.
    EXPECT_NEAR(MainCamera().Position.x, 4, 0.01);
    Run(0.5f);
    EXPECT_FLOAT_EQ(MainCamera().Position.x, 8);

    Cameras().BlendSeconds = 0;
    room.Object().SetActive(false);
    // With a blend time of 0, an update without any elapsed time is enough to return to the
    // remaining camera.
    Cameras().Update(0);
    EXPECT_FLOAT_EQ(MainCamera().Position.x, 0);
}

TEST_F(CameraMovement, ShakesThePictureButNotTheMainCamera) {
    CreateFollowingCamera();
    Run(1 / 60.f);
    const Vector3 previousPosition = RunnerOnScreen();
    const auto shakeDistance = [this] {
        // Measures the shake in pixels, as the distance between the runner's places in the shaken
        // and in the steady picture.
        return Distance(Cameras().MainWithShake().ToScreen(runner.Position()), RunnerOnScreen());
    };
    Cameras().Shake({.Duration = 0.3f, .Amplitude = 2, .Frequency = 20});
    float maxShake = 0;
    // The shake lasts 18 frames, so these 17 lie within it. The 6 frames after the loop take it
    // past its end.
    for (int frame = 0; frame < 17; ++frame) {
        Run(1 / 60.f);
        maxShake = std::max(maxShake, shakeDistance());
        // Exact equality is intended: the shake must not leak into the main camera, even by
        // rounding.
        EXPECT_EQ(RunnerOnScreen(), previousPosition);
    }
    EXPECT_GT(maxShake, 10);
    EXPECT_LT(maxShake, 2 * 21.6f);
    Run(0.1f);
    // The shake has to end at exactly zero and not just fade to a small rest.
    EXPECT_EQ(shakeDistance(), 0);
}

}  // namespace
}  // namespace Orvanta
