/*
 * Places objects around a TargetDetector and checks which one it picks, by distance, direction,
 * visibility, obstacles and cone of sight. The fixture builds the detector's owner at the origin,
 * and tests scan either by calling ScanForTargets or by running frames with automatic search. The
 * last test instead loads a detector with an aim marker from templates and follows the marker as
 * target and stick move.
 */
#include "simulation/targets/TargetDetector.h"

#include "assets/Assets.h"
#include "collision/Collider.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "loop/Frame.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "simulation/actor/ObjectOrientation.h"
#include "simulation/input/OVJoystickEvent.h"
#include "simulation/targets/IUndetectableAbility.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// Hides the object it is added to from the detector, whatever its distance.
struct Cloak final : Component, IUndetectableAbility {
    bool IsUndetectable() const override { return true; }
};

// Holds a fresh game instance for each test, with one detector that looks for "Player" and is
// blocked by "Ground".
class TargetDetection : public testing::Test {
protected:
    TargetDetection() {
        Time().Drive({});
        GameObject& owner = Put("owner", {});
        _detector = &owner.Add<TargetDetector>();
        _detector->TargetsMask = "Player";
        _detector->ObstacleMask = "Ground";
    }
    // Gives the object what the tests need for it to be found: an OVObject and a collider. The
    // detector's owner is made the same way, yet must not turn up as a target.
    GameObject& Put(std::string name, Vector3 at) {
        GameObject& object = GameObject::Create(std::move(name));
        object.SetPosition(at);
        object.Add<OVObject>();
        object.Add<BoxCollider>();
        return object;
    }
    // Returns an empty string when there is no target, so that tests can compare names without
    // checking for null.
    std::string TargetName() const {
        return _detector->CurrentTarget ? _detector->CurrentTarget->Object().Name() : "";
    }

    // The instance must be declared before the scope that refers to it. Both exist before the
    // constructor's body runs, so the objects made there belong to this instance.
    GameInstance _instance;
    GameInstance::Scope _scope{_instance};
    TargetDetector* _detector = nullptr;
};

TEST_F(TargetDetection, FindsTheNearestVisibleTarget) {
    Put("far", {6, 0});
    GameObject& near = Put("near", {-4, 0});
    near.Add<BoxCollider>();  // a second collider makes no second target
    EXPECT_TRUE(_detector->ScanForTargets());
    EXPECT_EQ(TargetName(), "near");
    EXPECT_EQ(_detector->PotentialTargets().size(), 2u);
    // The direction points to positive x, so "far" at 6 wins over "near" at -4 although it is
    // farther away.
    EXPECT_TRUE(_detector->ScanForTargets({5, 0}));
    EXPECT_EQ(TargetName(), "far") << "expected the target on the requested side";

    near.Add<Cloak>();
    _detector->ScanForTargets();
    EXPECT_EQ(TargetName(), "far");
    GameObject& wall = GameObject::Create("wall");
    // The layer matches the detector's ObstacleMask. At x = 3 the wall stands between the owner
    // and "far" at 6, and "near" is cloaked, so no target is left.
    wall.SetLayer("Ground");
    wall.SetPosition({3, 0});
    wall.Add<BoxCollider>();
    EXPECT_FALSE(_detector->ScanForTargets());
    EXPECT_EQ(TargetName(), "");
}

TEST_F(TargetDetection, FindsTargetsOnlyWithinTheConeOfSight) {
    // The edge of the cone lies between 9.9 and 10.1 degrees from the model's direction.
    const struct {
        float degrees;
        bool seen;
    } cases[] = {{0, true}, {9.9f, true}, {10.1f, false}, {180, false}};
    auto& orientation = _detector->Object().Add<ObjectOrientation>();
    orientation.ModelDirection = {1, 0};
    _detector->OriginObject()->Orientation = &orientation;
    GameObject& other = Put("other", {});
    for (const auto& c : cases) {
        // Converts degrees to radians. The distance stays at 8 for each angle, so only the
        // direction can change the result.
        const float angle = c.degrees / 57.29578f;
        other.SetPosition({8 * std::cos(angle), 8 * std::sin(angle)});
        EXPECT_EQ(_detector->ScanForTargets(), c.seen) << c.degrees;
    }
}

TEST_F(TargetDetection, KeepsACloseTargetAndSwitchesOnRequest) {
    GameObject& first = Put("first", {4, 0});
    Put("second", {-5, 0});
    _detector->SearchAutomatically = true;
    RunFrame(1 / 60.);
    EXPECT_EQ(TargetName(), "first");
    // At 9 the target is farther away than "second" at 5, but it is kept through 1.5 seconds of
    // frames. Only at 11 is it given up, so a closer rival alone doesn't cause a switch.
    first.SetPosition({9, 0});
    for (int frame = 0; frame < 90; ++frame) RunFrame(1 / 60.);
    EXPECT_EQ(TargetName(), "first");
    first.SetPosition({11, 0});
    RunFrame(1 / 60.);
    EXPECT_EQ(TargetName(), "second");
    // Stepping on from "second" reaches "first". Another step finds nothing more and returns null
    // instead of starting over.
    EXPECT_EQ(_detector->NextTarget(true)->Object().Name(), "first");
    EXPECT_EQ(_detector->NextTarget(true), nullptr);
}

TEST_F(TargetDetection, MovesTheMarkerWithTheTargetOrTheStick) {
    const std::string folder = FreshFolder();
    ReplaceFile(folder + "/templates/marker.template.json",
        R"({ "name": "Marker", "components": [{ "type": "OVAimMarker", "offset": [0, 2] }] })");
    ReplaceFile(folder + "/templates/archer.template.json",
        R"({ "name": "Archer", "components": [{ "type": "TargetDetectorWithAimMarker", "searchAutomatically": true,
             "targetsMask": "Player", "durationBetweenScans": 0, "aimMarkerPrefab": "templates/marker" }] })");
    // The folder has to be added before the load below, which finds the archer, and through it the
    // marker, by paths within the folder.
    Assets().AddFolder(folder);
    GameObject& target = Put("target", {4, 0});
    GameObject& archer =
        Assets().Load<Template>("templates/archer")->Create({1, 0}, Quaternion::Look({1, 0}));
    // Removes the fixture's own detector, so that only the archer's is at work. From here on
    // _detector and TargetName must not be used.
    _detector->Object().Destroy();
    RunFrame(1 / 60.);
    RunFrame(1 / 60.);
    // Takes the newest root object of the scene, which is the marker only as long as nothing else
    // is created after it; the name check guards this.
    GameObject* marker = LoadedScenes().Active().Roots().back();
    ASSERT_EQ(marker->Name(), "Archer(Clone)_AimMarker");
    const auto facesCamera = [marker] { return Distance(marker->Forward(), {0, 0, 1}) < 0.01f; };
    EXPECT_TRUE(facesCamera()) << "expected the marker to face the camera";
    // The target's position of (4, 0) plus the marker's offset of (0, 2).
    EXPECT_EQ(marker->Position(), Vector3(4, 2));
    target.SetPosition({5, 0});
    RunFrame(1 / 60.);
    EXPECT_EQ(marker->Position(), Vector3(5, 2));

    // Runs a frame after each event, so that the marker has reacted when the call returns.
    const auto moveStick = [](OVJoystickEventType type, Vector2 value) {
        OVJoystickEvent::Trigger(OVJoystickType::Target, type, value, {}, false);
        RunFrame(1 / 60.);
    };
    moveStick(OVJoystickEventType::Press, {});
    moveStick(OVJoystickEventType::Drag, {0.5f, -0.2f});
    EXPECT_EQ(marker->Parent(), &archer);
    // The archer at (1, 0) plus 10 times the stick's (0.5, -0.2) gives (6, -2). The offset of 2
    // doesn't apply while the stick is in use.
    EXPECT_EQ(marker->Position(), Vector3(6, -2)) << "expected 10 cells for a full movement of the stick";
    // The marker is now a child of the archer and would turn with it, so it has to be turned back
    // to the camera.
    archer.SetRotation(Quaternion::Look({-1, 0}));
    RunFrame(1 / 60.);
    EXPECT_TRUE(facesCamera());
    // Letting go of the stick returns the marker to the target at (5, 0), with its offset again.
    moveStick(OVJoystickEventType::Release, {});
    RunFrame(1 / 60.);
    EXPECT_EQ(marker->Position(), Vector3(5, 2));
}

}  // namespace
}  // namespace Orvanta
