#pragma once

#include "assets/AssetKind.h"
#include "events/EventBus.h"
#include "objects/templates/Template.h"
#include "simulation/input/OVJoystickEvent.h"
#include "simulation/targets/TargetDetector.h"

namespace Orvanta {

class OVAimMarker;

// Marks the target, and lets the player choose another with the target stick.
class TargetDetectorWithAimMarker final : public TargetDetector, Listener<OVJoystickEvent> {
public:
    void Initialization() override;
    void ScanIfNeeded() override;

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const OVJoystickEvent& event) override;
    void Follow(OVObject& target);

    bool _showAimMarker = true;
    Asset<Template> _aimMarkerPrefab;
    TEMPLATE_FIELDS(_showAimMarker, _aimMarkerPrefab)

    Ref<OVAimMarker> _aimMarker;
    bool _isOverriding = false;  // the stick is held
};

}  // namespace Orvanta
