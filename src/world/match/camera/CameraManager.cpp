/*
 * Gives the race camera its starting distance and framing from the game's constants, and lets
 * other code move it or change its distance.
 */
#include "match/camera/CameraManager.h"

#include "data/constants/GamePlayConsts.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(CameraManager)

void CameraManager::OnCreated() {
    *Instance = this;
    // HalfViewSize uses the same constant, so a later SetCameraDistance changes the picture but
    // not the area that counts as seen.
    _virtualCamera->Distance = DataManager::GamePlay->PersonalcamMinimumZoomDistance;
    _virtualCamera->ScreenY = DataManager::GamePlay->PersonalcamScreenY;
}

void CameraManager::SetSpawnPoint(Vector3 position) {
    _virtualCamera->SkipSmoothing();
    CameraTarget->Object().SetPosition(position);
}

void CameraManager::SetCameraDistance(float distance) {
    _virtualCamera->Distance = distance;
}

}  // namespace Orvanta
