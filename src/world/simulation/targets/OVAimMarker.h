#pragma once

#include <string>

#include "animation/Easing.h"
#include "core/Vector.h"
#include "objects/Component.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Marks the selected target, or the place at which the player aims with a stick.
class OVAimMarker final : public Component {
public:
    enum class MovementModes { Instant, Interpolate };

    Vector3 OverridenPosition;  // the offset from the parent's position, used without a target
    void SetTarget(GameObject* target);
    void Enable();
    void Disable();

private:
    void OnUpdate() override;
    void FaceCamera();
    void HandleTargetChange();
    const std::string& EffectForTargetChange() const;
    void FollowTarget();
    void FollowStick();
    Routine MoveToNewTarget();

    MovementModes _movementMode = MovementModes::Instant;
    Vector3 _offset;
    float _movementDuration = 0.2f;
    Ease _movementCurve = Ease::InCubic;
    float _movementDelay = 0;
    std::string _firstTargetFeedback, _newTargetAssignedFeedback, _noMoreTargetFeedback;  // names of effects
    TEMPLATE_FIELDS(_movementMode, _offset, _movementDuration, _movementCurve, _movementDelay,
        _firstTargetFeedback, _newTargetAssignedFeedback, _noMoreTargetFeedback)

    Ref<GameObject> _target, _targetLastFrame;
    double _lastTargetChangeAt = 0;
    int _moveCount = 0;  // number of calls of MoveToNewTarget; only the latest call moves the marker
};

}  // namespace Orvanta
