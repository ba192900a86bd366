/*
 * Finds the nearest visible actor around Center(). A scan collects colliders in a circle, maps
 * them to actors, drops those that are excluded, filtered out or out of sight, and sorts the rest
 * by distance. The first becomes CurrentTarget, and the whole list stays available until the next
 * scan. Scans run on demand, or from OnEnabled and OnUpdate if SearchAutomatically is set.
 */
#include "simulation/targets/TargetDetector.h"

#include <algorithm>

#include "collision/Queries.h"
#include "core/Clock.h"
#include "match/pools/ShowEffect.h"
#include "simulation/actor/OVObject.h"
#include "simulation/actor/ObjectOrientation.h"
#include "simulation/targets/IUndetectableAbility.h"

namespace Orvanta {

REGISTER_COMPONENT(TargetDetector)

// Returns the actor to which an object belongs, or null.
static OVObject* FindActor(const GameObject& object) {
    // A collider may sit beside the OVObject instead of below it. Then the search goes up to the
    // Agent and down again.
    if (auto* actor = object.GetInParents<OVObject>()) return actor;
    const auto* agent = object.GetInParents<Agent>();
    return agent ? agent->Object().GetInChildren<OVObject>() : nullptr;
}

void TargetDetector::OnCreated() {
    _origin = FindActor(Object());
}

void TargetDetector::OnEnabled() {
    // Forgets the exclusions, so targets skipped by NextTarget can be selected again. The time of
    // the last scan stays, so enabling doesn't shorten the wait.
    Initialization();
    if (SearchAutomatically) ScanIfNeeded();
}

void TargetDetector::OnUpdate() {
    if (SearchAutomatically) ScanIfNeeded();
}

void TargetDetector::Initialization() {
    ExcludedTargets.clear();
    _potentialTargets.clear();
    ResetTarget();
}

Vector3 TargetDetector::Center() const {
    return Object().Position() + Offset;
}

OVObject* TargetDetector::NextTarget(bool ignoreCurrent) {
    // This must come before the scan, which clears CurrentTarget. Repeated calls go through the
    // targets one by one until none is left and the result is null.
    if (ignoreCurrent && CurrentTarget) ExcludedTargets.push_back(CurrentTarget);
    ScanForTargets();
    _lastScanTimestamp = Time().Now();
    return CurrentTarget.Get();
}

void TargetDetector::ScanIfNeeded() {
    // While a target is kept, the time isn't updated, so a scan can follow soon after the target
    // is lost. With the default values, a target at distance 9 is kept; one at 11 leads to a new
    // scan, which may select it again because ScanRadius is 15.
    if (Time().Now() - _lastScanTimestamp < DurationBetweenScans || ShouldKeepCurrentTarget()) return;
    ScanForTargets();
    _lastScanTimestamp = Time().Now();
}

bool TargetDetector::IsCurrentTargetValid() const {
    return CurrentTarget && TargetsMask.Has(CurrentTarget->Object().GetLayer());
}

bool TargetDetector::ShouldKeepCurrentTarget() const {
    return IsCurrentTargetValid() && Distance(CurrentTarget->Object().Position(), Center()) <= ResetThreshold;
}

// Selects the target that is nearest to Center() plus `sortOffset`. Returns false if there is none.
bool TargetDetector::Scan(Vector3 sortOffset, const OVObject* ignoreCharacter, const Filter& filter) {
    // Clearing first ensures that a scan without a result leaves no old target.
    ResetTarget();
    FindPotentialTargets(ignoreCharacter, filter);
    if (_potentialTargets.empty()) return false;
    const Vector3 preferredPosition = Center() + sortOffset;
    const auto distanceTo = [preferredPosition](const Ref<OVObject>& target) {
        return Distance(preferredPosition, target->Object().Position());
    };
    std::ranges::stable_sort(_potentialTargets, {}, distanceTo);  // PotentialTargets() has this order too
    CurrentTarget = _potentialTargets.front();
    if (!TargetingFeedback.empty()) ShowEffect(TargetingFeedback, CurrentTarget->Object().Position());
    return true;
}

void TargetDetector::FindPotentialTargets(const OVObject* ignoreCharacter, const Filter& filter) {
    _potentialTargets.clear();
    constexpr int bufferSize = 10;
    Ref<Collider> buffer[bufferSize];
    // Limits the hits to the buffer: 25 becomes 10, and -3 becomes 0 instead of a huge size_t.
    const size_t maxHits = size_t(std::clamp(OverlapMaximum, 0, bufferSize));
    // Skip actors that were checked already, because an actor can have several colliders.
    std::vector<const OVObject*> skippedActors{ignoreCharacter, _origin.Get()};
    for (const Ref<Collider>& hit : OverlapCircle(Center(), ScanRadius, TargetsMask, {buffer, maxHits})) {
        OVObject* target = FindActor(hit->Object());
        if (!target || std::ranges::find(skippedActors, target) != skippedActors.end()) continue;
        // Added before the checks, so only an actor's first collider decides whether it is
        // visible.
        skippedActors.push_back(target);
        if (!IsExcluded(*target) && filter(*target) && CanSee(*target, hit->Object().Position()))
            _potentialTargets.emplace_back(target);
    }
}

bool TargetDetector::IsExcluded(const OVObject& target) const {
    return std::ranges::find(ExcludedTargets, &target, &Ref<OVObject>::Get) != ExcludedTargets.end();
}

bool TargetDetector::IsAhead(Vector3 position) const {
    constexpr float degreesPerRadian = 57.29578f;
    const ObjectOrientation* orientation = _origin ? _origin->Orientation.Get() : nullptr;
    const Vector3 toPosition = (position - Center()).Normalized();
    const Vector3 facing = orientation ? orientation->ModelDirection.Normalized() : Vector3{};
    // Without a direction to compare, the position counts as ahead.
    if (facing == Vector3{} || toPosition == Vector3{}) return true;
    // Rounding can push the dot product slightly above 1, for which acos returns NaN. A target
    // straight ahead would then fail the comparison below.
    const float angle = std::acos(std::clamp(Dot(toPosition, facing), -1.f, 1.f)) * degreesPerRadian;
    // VisionAngle spans both sides, so 20 accepts 9 degrees to either side but not 12.
    return angle < VisionAngle / 2;
}

bool TargetDetector::CanSee(const OVObject& target, Vector3 position) const {
    const float distance = Distance(position, Center());
    // The circle can touch the edge of a collider whose position lies beyond ScanRadius; such a
    // hit is dropped here.
    if (!IsAhead(position) || distance > ScanRadius) return false;
    // The ray ends at the target's position, so obstacles behind it don't matter.
    const bool isBlocked =
        bool(Raycast(Center(), (position - Center()).Normalized(), distance, ObstacleMask));
    if (isBlocked) return false;
    // A single active ability is enough to hide the target.
    return std::ranges::none_of(
        target.Object().GetAll<IUndetectableAbility>(), &IUndetectableAbility::IsUndetectable);
}

}  // namespace Orvanta
