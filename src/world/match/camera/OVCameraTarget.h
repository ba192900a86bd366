#pragma once

#include "core/Vector.h"
#include "match/CameraMode.h"
#include "match/camera/CameraFollowerEvent.h"
#include "objects/Component.h"

namespace Orvanta {

// The point that the race camera follows: the local player's runner, or the middle of all runners if the
// camera is shared. In a race to a goal, the countdown begins with this point at the goal, from where it
// travels to the runner.
class OVCameraTarget final : public Component, Listener<PersonalCameraTargetChangeEvent> {
public:
    Vector3 GetTargetPosition(CameraMode mode) const;
    void ForceUpdatePosition();  // moves to the target at once, without a transition

private:
    using Personal = PersonalCameraTargetChangeEvent::CameraTarget;

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const PersonalCameraTargetChangeEvent& event) override;
    void OnLateUpdate() override;
    Vector3 PersonalPosition() const;

    float _followTime = 1;  // the higher, the slower the shared camera follows
    float _travelTime = 1;  // seconds in which the camera travels to a new target
    TEMPLATE_FIELDS(_followTime, _travelTime)

    Personal _personalCamTarget = Personal::Agent;
    Vector3 _travelStart;
    float _travelProgress = 1;  // the part of _travelTime that has passed, from 0 to 1
};

}  // namespace Orvanta
