#pragma once

#include <string>

#include "animation/Easing.h"
#include "core/Vector.h"
#include "objects/Component.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Sits on the target that somebody has chosen, or where they aim by hand.
class OVAimMarker final : public Component {
public:
    enum class MovementModes { Instant, Interpolate };

    Vector3 OverridenPosition;  // without a target, as seen from its parent, whichever way that looks
    void SetTarget(GameObject* target);
    void Enable();
    void Disable();

private:
    void OnUpdate() override;
    void FaceCamera();
    void HandleTargetChange();
    void FollowTarget();
    Routine Move();

    MovementModes _movementMode = MovementModes::Instant;
    Vector3 _offset;
    float _movementDuration = 0.2f;
    Ease _movementCurve = Ease::InCubic;
    float _movementDelay = 0;
    std::string _firstTargetFeedback, _newTargetAssignedFeedback, _noMoreTargetFeedback;  // effects
    TEMPLATE_FIELDS(_movementMode, _offset, _movementDuration, _movementCurve, _movementDelay,
        _firstTargetFeedback, _newTargetAssignedFeedback, _noMoreTargetFeedback)

    Ref<GameObject> _target, _targetLastFrame;
    double _lastTargetChangeAt = 0;
    int _moves = 0;  // only the last one counts
};

}  // namespace Orvanta
