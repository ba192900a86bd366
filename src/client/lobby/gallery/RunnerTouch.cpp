#include "lobby/gallery/RunnerTouch.h"

#include <cmath>

#include "view/CameraRig.h"

namespace Orvanta {

bool IsRunnerAt(Vector3 feet, Vector2 screenPoint) {
    const Vector2 feetOnScreen = MainCamera().ToScreen(feet).xy(),
                  headOnScreen = MainCamera().ToScreen(feet + Vector3{0, 1.8f}).xy();
    const float height = headOnScreen.y - feetOnScreen.y;
    return std::abs(screenPoint.x - feetOnScreen.x) < height * 0.45f &&
           screenPoint.y > feetOnScreen.y - height * 0.1f && screenPoint.y < headOnScreen.y;
}

}  // namespace Orvanta
