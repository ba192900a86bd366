#pragma once

#include "assets/AssetKind.h"
#include "events/EventBus.h"
#include "objects/templates/Template.h"
#include "simulation/input/OVJoystickEvent.h"
#include "simulation/targets/TargetDetector.h"

namespace Orvanta {

class OVAimMarker;

// Selects a target and marks it, and lets the player aim at another one with the target stick.
class TargetDetectorWithAimMarker : public TargetDetector, Listener<OVJoystickEvent> {
public:
    void Initialization() override;
    void ScanIfNeeded() override;

protected:
    bool IsOverriding() const { return _isOverriding; }
    void ShowMarker(GameObject* target);  // null hides the marker

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const OVJoystickEvent& event) override;
    void AimWithStick(Vector2 stick);
    void EndAiming(Vector2 stick);
    OVAimMarker* GetOrCreateMarker();  // null without a template

    bool _showAimMarker = true;
    Asset<Template> _aimMarkerPrefab;
    TEMPLATE_FIELDS(_showAimMarker, _aimMarkerPrefab)

    Ref<OVAimMarker> _aimMarker;
    bool _isOverriding = false;  // true while the player aims with the stick
};

}  // namespace Orvanta
