#include "simulation/targets/TargetDetectorWithAimMarker.h"

#include "simulation/actor/OVObject.h"
#include "simulation/targets/OVAimMarker.h"

namespace Orvanta {

REGISTER_COMPONENT(TargetDetectorWithAimMarker)

void TargetDetectorWithAimMarker::Initialization() {
    TargetDetector::Initialization();
    _isOverriding = false;
    if (!_aimMarkerPrefab || _aimMarker) return;
    GameObject& marker = _aimMarkerPrefab->Create(&Object());
    marker.Rename(Object().Name() + "_AimMarker");
    _aimMarker = marker.Get<OVAimMarker>();
    _aimMarker->Disable();
}

void TargetDetectorWithAimMarker::OnEnabled() {
    TargetDetector::OnEnabled();
    StartListening();
}

void TargetDetectorWithAimMarker::OnDisabled() {
    StopListening();
    if (_aimMarker) _aimMarker->Object().Destroy();
    _aimMarker = {};
}

void TargetDetectorWithAimMarker::ScanIfNeeded() {
    if (_isOverriding) return;
    TargetDetector::ScanIfNeeded();
    if (!_showAimMarker || !_aimMarker) return;
    if (CurrentTarget)
        Follow(*CurrentTarget);
    else
        _aimMarker->Disable();
}

void TargetDetectorWithAimMarker::Follow(OVObject& target) {
    _aimMarker->Object().SetParent(nullptr);
    _aimMarker->SetTarget(&target.Object());
}

void TargetDetectorWithAimMarker::OnEvent(const OVJoystickEvent& event) {
    if (!_aimMarker || event.JoystickType != OVJoystickType::Target) return;
    const Vector3 aim = Vector3{event.Value.x, event.Value.y} * ResetThreshold;
    switch (event.EventType) {
        case OVJoystickEventType::Press:
            _isOverriding = true;
            _aimMarker->Object().SetParent(&Object());
            _aimMarker->SetTarget(nullptr);
            _aimMarker->OverridenPosition = aim;
            _aimMarker->Enable();
            break;
        case OVJoystickEventType::Drag:
            _aimMarker->OverridenPosition = aim;
            break;
        case OVJoystickEventType::Release:
            if (ScanForTargets(aim)) Follow(*CurrentTarget);
            _aimMarker->Disable();
            _isOverriding = false;
            break;
    }
}

}  // namespace Orvanta
