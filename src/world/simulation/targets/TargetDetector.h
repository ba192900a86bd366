#pragma once

#include <functional>
#include <vector>

#include "simulation/actor/OVObject.h"

namespace Orvanta {

// Selects a target for an actor: the nearest one within the actor's vision angle that isn't behind an
// obstacle or hidden by an ability (see IUndetectableAbility). The result isn't replicated.
class TargetDetector : public Component {
public:
    Ref<OVObject> CurrentTarget;
    std::vector<Ref<OVObject>> ExcludedTargets;  // ignored by scans; NextTarget adds to them

    Vector3 Center() const;
    bool IsAhead(Vector3 position) const;  // within the vision angle; true if the actor has no direction
    // Returns the offset from Center() to the point at which a stick aims. A fully pushed stick aims as far
    // as ResetThreshold.
    Vector3 AimOffset(Vector2 stick) const { return Vector3{stick.x, stick.y} * ResetThreshold; }
    using Targets = std::vector<Ref<OVObject>>;
    const Targets& PotentialTargets() const { return _potentialTargets; }  // of the last scan, nearest first
    OVObject* OriginObject() const { return _origin.Get(); }
    void SetOriginObject(OVObject* origin) { _origin = origin; }

    virtual void Initialization();
    virtual void ScanIfNeeded();
    void ResetTarget() { CurrentTarget = {}; }
    // Scans now and returns the selected target, or null. With `ignoreCurrent`, this scan and later ones
    // ignore the current target.
    OVObject* NextTarget(bool ignoreCurrent = false);
    bool IsCurrentTargetValid() const;
    bool ShouldKeepCurrentTarget() const;

    // Selects the nearest target. Returns false if there is none. Distances are measured from Center() plus
    // `sortOffset`.
    bool ScanForTargets(Vector3 sortOffset = {}, const OVObject* ignoreCharacter = nullptr) {
        return Scan(sortOffset, ignoreCharacter, [](const OVObject&) { return true; });
    }
    // Selects the nearest target that has a component of the type T. Returns false if there is none.
    template <class T>
    bool ScanForTargetWithComponent(Vector3 sortOffset = {}, const OVObject* ignoreCharacter = nullptr) {
        return Scan(sortOffset, ignoreCharacter,
            [](const OVObject& target) { return target.Object().template Get<T>() != nullptr; });
    }
    // Returns all targets in view that have a component of the type T, the nearest first, and selects the
    // first.
    template <class T>
    const Targets& ScanForTargetsWithComponent(
        Vector3 sortOffset = {}, const OVObject* ignoreCharacter = nullptr) {
        ScanForTargetWithComponent<T>(sortOffset, ignoreCharacter);
        return _potentialTargets;
    }

    float VisionAngle = 20;  // degrees, from edge to edge
    Vector3 Offset;          // from the object to Center()
    LayerMask TargetsMask, ObstacleMask;
    float ScanRadius = 15;
    float ResetThreshold = 10;  // closer targets are kept; also how far a stick aims
    bool SearchAutomatically = false;
    float DurationBetweenScans = 1;  // seconds
    int OverlapMaximum = 10;         // maximum number of colliders that a scan checks; at most 10
    std::string TargetingFeedback;   // name of the effect that marks a new target

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;

private:
    using Filter = std::function<bool(const OVObject&)>;
    bool Scan(Vector3 sortOffset, const OVObject* ignoreCharacter, const Filter& filter);
    void FindPotentialTargets(const OVObject* ignoreCharacter, const Filter& filter);
    bool IsExcluded(const OVObject& target) const;
    bool CanSee(const OVObject& target, Vector3 position) const;

    Ref<OVObject> _origin;
    Targets _potentialTargets;
    double _lastScanTimestamp = -1e9;

    TEMPLATE_FIELDS(VisionAngle, Offset, TargetsMask, ObstacleMask, ScanRadius, ResetThreshold,
        SearchAutomatically, DurationBetweenScans, OverlapMaximum, TargetingFeedback)
};

}  // namespace Orvanta
