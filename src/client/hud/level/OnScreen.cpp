/*
 * Projects a point of the level through the main camera, including its shake, and derives a scale
 * from the distance.
 */
#include "hud/level/OnScreen.h"

#include "data/constants/GamePlayConsts.h"

namespace Orvanta {

OnScreen::OnScreen(Vector3 worldPosition) {
    const Vector3 pointAndDistance = Cameras().MainWithShake().ToScreen(worldPosition);
    Point = pointAndDistance.xy();
    const float distance = pointAndDistance.z;  // from the camera; negative behind it
    // Twice the minimum zoom distance gives a scale of 0.5. At or behind the camera, the scale
    // stays 1 instead of becoming infinite or negative.
    if (distance > 0) Scale = DataManager::GamePlay->PersonalcamMinimumZoomDistance / distance;
}

bool OnScreen::IsInView(float radius) const {
    const bool isInWidth = Point.x > -radius && Point.x < Camera::Screen.x + radius;
    const bool isInHeight = Point.y > -radius && Point.y < Camera::Screen.y + radius;
    return isInWidth && isInHeight;
}

}  // namespace Orvanta
