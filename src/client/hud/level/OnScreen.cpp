#include "hud/level/OnScreen.h"

#include "data/constants/GamePlayConsts.h"

namespace Orvanta {

OnScreen::OnScreen(Vector3 place) {
    const Vector3 seen = Cameras().MainWithShake().ToScreen(place);
    Point = seen.xy();
    if (seen.z > 0) Scale = DataManager::GamePlay->PersonalcamMinimumZoomDistance / seen.z;
}

bool OnScreen::IsInView(float size) const {
    return Point.x > -size && Point.x < Camera::Screen.x + size && Point.y > -size &&
           Point.y < Camera::Screen.y + size;
}

}  // namespace Orvanta
