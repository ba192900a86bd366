#include "simulation/targets/OVAimMarker.h"

#include "animation/Tween.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(OVAimMarker)

void OVAimMarker::Enable() {
    Object().SetActive(true);
    FaceCamera();
}

void OVAimMarker::Disable() {
    _target = _targetLastFrame = {};
    Object().SetActive(false);
}

void OVAimMarker::SetTarget(GameObject* target) {
    const bool isNewTarget = _target != target;
    _target = target;
    if (!target) return;  // without a target, FollowStick moves the marker
    Enable();
    if (!isNewTarget) return;
    const bool hadTargetLastFrame = bool(_targetLastFrame);  // otherwise, the marker appears at its target
    if (hadTargetLastFrame && _movementMode == MovementModes::Interpolate)
        MoveToNewTarget();
    else
        Object().SetPosition(target->Position() + _offset);
}

// Moves the marker to the new target gradually. If the target changes again meanwhile, the next call moves
// the marker on from there.
Routine OVAimMarker::MoveToNewTarget() {
    const int moveNumber = ++_moveCount;
    if (_movementDelay > 0) co_await Delay(_movementDelay);
    const Vector3 start = Object().Position();
    co_await Tween(_movementDuration, _movementCurve, [this, start, moveNumber](float fraction) {
        const bool isLatestMove = moveNumber == _moveCount;
        if (_target && isLatestMove)
            Object().SetPosition(Lerp(start, _target->Position() + _offset, fraction));
    });
}

// The marker is flat and must face the camera, but its parent turns with the runner.
void OVAimMarker::FaceCamera() {
    Object().SetRotation({});
}

void OVAimMarker::OnUpdate() {
    FaceCamera();
    HandleTargetChange();
    if (_target)
        FollowTarget();
    else
        FollowStick();
}

// Shows an effect if the target has changed since the last frame.
void OVAimMarker::HandleTargetChange() {
    if (_target == _targetLastFrame) return;
    _lastTargetChangeAt = Time().Now();
    const std::string& effectName = EffectForTargetChange();
    if (!effectName.empty()) ShowEffect(effectName, Object().Position());
    _targetLastFrame = _target;
}

const std::string& OVAimMarker::EffectForTargetChange() const {
    if (!_target) return _noMoreTargetFeedback;
    if (!_targetLastFrame) return _firstTargetFeedback;
    return _newTargetAssignedFeedback;
}

void OVAimMarker::FollowTarget() {
    OverridenPosition = {};
    const bool isMoving = _movementMode == MovementModes::Interpolate &&
                          Time().Now() - _lastTargetChangeAt <= _movementDelay + _movementDuration;
    if (!isMoving) Object().SetPosition(_target->Position() + _offset);
}

// Shows where the player aims with the stick. OverridenPosition is the offset of that point from the parent.
void OVAimMarker::FollowStick() {
    const GameObject* parent = Object().Parent();
    if (parent) Object().SetPosition(parent->Position() + OverridenPosition);
}

}  // namespace Orvanta
