#pragma once

#include "match/CameraMode.h"
#include "objects/Component.h"

namespace Orvanta {

// What the camera follows: this peer's own runner, or the middle of all who are in the race.
class OVCameraTarget final : public Component {
public:
    Vector3 GetTargetPosition(CameraMode mode) const;
    void ForceUpdatePosition();  // at once, where it would otherwise glide

private:
    void OnLateUpdate() override;

    float _followTime = 1;
    TEMPLATE_FIELDS(_followTime)
};

}  // namespace Orvanta
