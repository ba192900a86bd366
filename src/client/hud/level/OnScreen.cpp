#include "hud/level/OnScreen.h"

#include "data/constants/GamePlayConsts.h"

namespace Orvanta {

OnScreen::OnScreen(Vector3 place) {
    const Vector3 seen = Cameras().Shown().ToScreen(place);
    Point = seen.xy();
    if (seen.z > 0) Scale = DataManager::GamePlay->PersonalcamMinimumZoomDistance / seen.z;
}

}  // namespace Orvanta
