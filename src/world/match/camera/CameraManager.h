#pragma once

#include "core/GameInstance.h"
#include "core/Vector.h"
#include "match/CameraMode.h"
#include "match/camera/OVCameraTarget.h"
#include "view/VirtualCamera.h"

namespace Orvanta {

// The camera of a race: how it follows, and whom.
class CameraManager final : public Component {
public:
    static inline const PerGame<Ref<CameraManager>> Instance;

    CameraMode CamMode = CameraMode::Share;
    Ref<OVCameraTarget> CameraTarget;

    void SetPersonalCamera() { CamMode = CameraMode::Personal; }
    void SetShareCamera() { CamMode = CameraMode::Share; }
    // Where the race begins: the camera is there at once.
    void SetSpawnPoint(Vector3 position);
    void SetCameraDistance(float distance);
    float FieldOfView() const { return _virtualCamera->FieldOfView; }

private:
    void OnCreated() override;

    Ref<VirtualCamera> _virtualCamera;
    TEMPLATE_FIELDS(CameraTarget, _virtualCamera)
};

}  // namespace Orvanta
