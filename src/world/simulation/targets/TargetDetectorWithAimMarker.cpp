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
    const bool isOwnPlayer = !owner || owner->GetPlayerRef() == event.Owner;
    if (!isOwnPlayer || event.JoystickType != OVJoystickType::Target || !GetOrCreateMarker()) return;
    if (event.EventType == OVJoystickEventType::Release) {
        if (_isOverriding) {
            _isOverriding = false;
            ScanForTargets(AimPoint(event.Value));
        }
        return ShowMarker(nullptr);  // the next scan marks the target again
    }
    if (event.Value == Vector2{}) return;  // a tap doesn't choose a direction
    _isOverriding = true;
    _aimMarker->Object().SetParent(&Object());
    _aimMarker->SetTarget(nullptr);
    _aimMarker->OverridenPosition = AimPoint(event.Value);
    _aimMarker->Enable();
}

}  // namespace Orvanta
