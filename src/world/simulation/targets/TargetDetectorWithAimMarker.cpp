#include "simulation/targets/TargetDetectorWithAimMarker.h"

#include "simulation/actor/OVObject.h"
#include "simulation/targets/OVAimMarker.h"

namespace Orvanta {

REGISTER_COMPONENT(TargetDetectorWithAimMarker)

void TargetDetectorWithAimMarker::Initialization() {
    TargetDetector::Initialization();
    _isOverriding = false;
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
    if (_showAimMarker) ShowMarker(CurrentTarget ? &CurrentTarget->Object() : nullptr);
}

OVAimMarker* TargetDetectorWithAimMarker::GetOrCreateMarker() {
    if (!_aimMarker && _aimMarkerPrefab) {
        GameObject& marker = _aimMarkerPrefab->Create(&Object());
        marker.Rename(Object().Name() + "_AimMarker");
        _aimMarker = marker.Get<OVAimMarker>();
    }
    return _aimMarker.Get();
}

// Marks the target. Without a target, hides the marker.
void TargetDetectorWithAimMarker::ShowMarker(GameObject* target) {
    if (!target) {
        if (_aimMarker) _aimMarker->Disable();
    } else if (OVAimMarker* marker = GetOrCreateMarker()) {
        marker->Object().SetParent(nullptr);
        marker->SetTarget(target);
    }
}

void TargetDetectorWithAimMarker::OnEvent(const OVJoystickEvent& event) {
    const Agent* owner = Object().GetInParents<Agent>();
    const bool isFromOtherPlayer = owner && owner->GetPlayerRef() != event.Owner;
    if (isFromOtherPlayer || event.JoystickType != OVJoystickType::Target) return;
    if (!GetOrCreateMarker()) return;  // the marker has no template
    if (event.EventType == OVJoystickEventType::Release)
        EndAiming(event.Value);
    else
        AimWithStick(event.Value);
}

// Shows the marker where the stick points. Until the player releases the stick, no targets are selected
// automatically.
void TargetDetectorWithAimMarker::AimWithStick(Vector2 stick) {
    if (stick == Vector2{}) return;  // a tap doesn't choose a direction
    _isOverriding = true;
    _aimMarker->Object().SetParent(&Object());
    _aimMarker->SetTarget(nullptr);
    _aimMarker->OverridenPosition = AimOffset(stick);
    _aimMarker->Enable();
}

// Selects the target that is nearest to where the stick has pointed.
void TargetDetectorWithAimMarker::EndAiming(Vector2 stick) {
    if (_isOverriding) {
        _isOverriding = false;
        ScanForTargets(AimOffset(stick));
    }
    ShowMarker(nullptr);  // the next scan marks the target again
}

}  // namespace Orvanta
