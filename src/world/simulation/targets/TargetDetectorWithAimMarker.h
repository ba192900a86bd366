#pragma once

#include "assets/AssetKind.h"
#include "events/EventBus.h"
#include "objects/templates/Template.h"
#include "simulation/input/OVJoystickEvent.h"
#include "simulation/targets/TargetDetector.h"

namespace Orvanta {

class OVAimMarker;

// Marks the target, and lets the player choose another with the target stick.
class TargetDetectorWithAimMarker : public TargetDetector, Listener<OVJoystickEvent> {
public:
    void Initialization() override;
    void ScanIfNeeded() override;

protected:
    bool IsOverriding() const { return _isOverriding; }
    void Mark(GameObject* target);  // without one nothing is marked

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const OVJoystickEvent& event) override;
    OVAimMarker* Marker();  // made when it is first needed

    bool _showAimMarker = true;
    Asset<Template> _aimMarkerPrefab;
    TEMPLATE_FIELDS(_showAimMarker, _aimMarkerPrefab)

    Ref<OVAimMarker> _aimMarker;
    bool _isOverriding = false;  // the player aims
};

}  // namespace Orvanta
