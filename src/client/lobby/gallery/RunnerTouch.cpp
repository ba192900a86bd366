#include "lobby/gallery/RunnerTouch.h"

#include <cmath>

#include "view/CameraRig.h"

namespace Orvanta {

bool IsRunnerAt(Vector3 feet, Vector2 screenPoint) {
    const Vector2 low = MainCamera().ToScreen(feet).xy(),
                  high = MainCamera().ToScreen(feet + Vector3{0, 1.8f}).xy();
    const float height = high.y - low.y;
    return std::abs(screenPoint.x - low.x) < height * 0.45f && screenPoint.y > low.y - height * 0.1f &&
           screenPoint.y < high.y;
}

}  // namespace Orvanta
