#pragma once

#include "core/GameInstance.h"
#include "core/Vector.h"
#include "match/CameraMode.h"
#include "match/camera/OVCameraTarget.h"
#include "view/VirtualCamera.h"

namespace Orvanta {

// The mode of the race camera (personal or shared) and the target that the camera follows. OnCreated sets the
// distance and the framing with which the camera starts.
class CameraManager final : public Component {
public:
    static inline PerGameInstance<Ref<CameraManager>> Instance;

    CameraMode CamMode = CameraMode::Share;
    Ref<OVCameraTarget> CameraTarget;

    void SetPersonalCamera() { CamMode = CameraMode::Personal; }
    void SetShareCamera() { CamMode = CameraMode::Share; }
    // Moves the camera to this position at once, without smoothing.
    void SetSpawnPoint(Vector3 position);
    void SetCameraDistance(float distance);
    float FieldOfView() const { return _virtualCamera->FieldOfView; }

private:
    void OnCreated() override;

    Ref<VirtualCamera> _virtualCamera;
    TEMPLATE_FIELDS(CameraTarget, _virtualCamera)
};

}  // namespace Orvanta
