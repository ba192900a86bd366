#pragma once

#include <functional>
#include <vector>

#include "simulation/actor/OVObject.h"

namespace Orvanta {

// Picks a target for its actor: the nearest that he can see and that doesn't hide. Each peer picks its own.
class TargetDetector : public Component {
public:
    Ref<OVObject> CurrentTarget;
    std::vector<Ref<OVObject>> ExcludedTargets;  // who has had his turn, see NextTarget

    Vector3 Center() const;
    bool IsAhead(Vector3 at) const;  // or anywhere, if its actor looks nowhere
    // Where a stick that is pushed so far aims, seen from there.
    Vector3 AimPoint(Vector2 stick) const { return Vector3{stick.x, stick.y} * ResetThreshold; }
    using Targets = std::vector<Ref<OVObject>>;
    const Targets& PotentialTargets() const { return _potentialTargets; }  // nearest first
    OVObject* OriginObject() const { return _origin.Get(); }
    void SetOriginObject(OVObject* origin) { _origin = origin; }

    virtual void Initialization();
    virtual void ScanIfNeeded();
    void ResetTarget() { CurrentTarget = {}; }
    OVObject* NextTarget(bool ignoreCurrent = false);
    bool IsCurrentTargetValid() const;
    bool ShouldKeepCurrentTarget() const;

    // False if there is nobody. The offset prefers those who lie that way.
    bool ScanForTargets(Vector3 sortOffset = {}, const OVObject* ignoreCharacter = nullptr) {
        return Scan(sortOffset, ignoreCharacter, [](const OVObject&) { return true; });
    }
    // Only those who carry such a component.
    template <class T>
    bool ScanForTargetWithComponent(Vector3 sortOffset = {}, const OVObject* ignoreCharacter = nullptr) {
        return Scan(sortOffset, ignoreCharacter,
            [](const OVObject& target) { return target.Object().template Get<T>() != nullptr; });
    }
    template <class T>
    const Targets& ScanForTargetsWithComponent(
        Vector3 sortOffset = {}, const OVObject* ignoreCharacter = nullptr) {
        ScanForTargetWithComponent<T>(sortOffset, ignoreCharacter);
        return _potentialTargets;
    }

    float VisionAngle = 20;  // degrees, from edge to edge
    Vector3 Offset;          // of the centre
    LayerMask TargetsMask, ObstacleMask;
    float ScanRadius = 15;
    float ResetThreshold = 10;  // a target closer than this is kept; a stick aims no farther
    bool SearchAutomatically = false;
    float DurationBetweenScans = 1;  // seconds
    int OverlapMaximum = 10;         // colliders that a scan looks at, up to 10
    std::string TargetingFeedback;   // the effect that shows a new target

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;

private:
    using Filter = std::function<bool(const OVObject&)>;
    bool Scan(Vector3 sortOffset, const OVObject* ignoreCharacter, const Filter& filter);
    bool CanSee(const OVObject& target, Vector3 at) const;

    Ref<OVObject> _origin;
    Targets _potentialTargets;
    double _lastScanTimestamp = -1e9;

    TEMPLATE_FIELDS(VisionAngle, Offset, TargetsMask, ObstacleMask, ScanRadius, ResetThreshold,
        SearchAutomatically, DurationBetweenScans, OverlapMaximum, TargetingFeedback)
};

}  // namespace Orvanta
