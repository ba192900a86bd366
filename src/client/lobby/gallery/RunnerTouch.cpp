/*
 * Projects the runner's feet and head to the screen and tests the point against a box built from
 * the two.
 */
#include "lobby/gallery/RunnerTouch.h"

#include <cmath>

#include "view/CameraRig.h"

namespace Orvanta {

bool IsRunnerAt(Vector3 feet, Vector2 screenPoint) {
    constexpr Vector3 feetToHead{0, 1.8f};
    const Vector2 feetOnScreen = MainCamera().ToScreen(feet).xy();
    const Vector2 headOnScreen = MainCamera().ToScreen(feet + feetToHead).xy();
    const float height = headOnScreen.y - feetOnScreen.y;
    // The box scales with the runner's height on the screen: a height of 200 gives 90 to each
    // side.
    const float halfWidth = height * 0.45f;
    const float marginBelowFeet = height * 0.1f;
    return std::abs(screenPoint.x - feetOnScreen.x) < halfWidth &&
           screenPoint.y > feetOnScreen.y - marginBelowFeet && screenPoint.y < headOnScreen.y;
}

}  // namespace Orvanta
