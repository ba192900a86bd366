#pragma once

#include "core/Vector.h"
#include "match/CameraMode.h"
#include "match/camera/CameraFollowerEvent.h"
#include "objects/Component.h"

namespace Orvanta {

// What the camera follows: this peer's own runner, or the middle of all who are in the race. Before the start it can look at the
// goal, and find its way from there.
class OVCameraTarget final : public Component, Listener<PersonalCameraTargetChangeEvent> {
public:
    Vector3 GetTargetPosition(CameraMode mode) const;
    void ForceUpdatePosition();  // at once, where it would otherwise glide

private:
    using Personal = PersonalCameraTargetChangeEvent::CameraTarget;

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const PersonalCameraTargetChangeEvent& event) override;
    void OnLateUpdate() override;
    Vector3 PersonalPosition() const;

    float _followTime = 1;  // seconds that the shared camera lags behind
    float _travelTime = 1;  // seconds from elsewhere to the runner
    TEMPLATE_FIELDS(_followTime, _travelTime)

    Personal _personalCamTarget = Personal::Agent;
    Vector3 _travelStart;
    float _travelled = 1;  // the share of that time
};

}  // namespace Orvanta
