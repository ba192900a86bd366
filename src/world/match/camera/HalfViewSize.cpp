/*
 * Computes how far a player sees around a runner, and tests whether an object lies within that
 * distance of a runner. The test uses the runners' positions and not the camera's. Without
 * runners, nothing is in view.
 */
#include "match/camera/HalfViewSize.h"

#include <algorithm>
#include <cmath>

#include "data/constants/GamePlayConsts.h"
#include "match/camera/CameraManager.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "view/Camera.h"

namespace Orvanta {

Vector2 HalfViewSize() {
    const CameraManager* cameras = CameraManager::Instance->Get();
    // Without a camera manager, the default field of view of Camera applies.
    const Camera view{.FieldOfView = cameras ? cameras->FieldOfView() : Camera().FieldOfView};
    return view.HalfExtent(DataManager::GamePlay->PersonalcamMinimumZoomDistance);
}

bool IsSeenByRunners(Vector3 position, Vector2 size) {
    constexpr float margin = 2;  // cells beyond the edge of the screen
    // The full size is added, not half of it: an object 4 cells wide counts as seen until its
    // centre is 4 + 2 = 6 cells beyond the half view.
    const Vector2 maxDistance = HalfViewSize() + size + Vector2{margin, margin};
    return std::ranges::any_of(AgentManager::AllAgents(), [&](const OVHeroController* runner) {
        const Vector3 offset = runner->Object().Position() - position;
        return std::abs(offset.x) < maxDistance.x && std::abs(offset.y) < maxDistance.y;
    });
}

}  // namespace Orvanta
