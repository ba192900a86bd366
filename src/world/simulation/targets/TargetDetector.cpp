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

static OVObject* ActorOf(const GameObject& touched) {
    if (auto* actor = touched.GetInParents<OVObject>()) return actor;
    const auto* agent = touched.GetInParents<Agent>();
    return agent ? agent->Object().GetInChildren<OVObject>() : nullptr;
}

void TargetDetector::OnCreated() {
    _origin = ActorOf(Object());
}

void TargetDetector::OnEnabled() {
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
    if (ignoreCurrent && CurrentTarget) ExcludedTargets.push_back(CurrentTarget);
    ScanForTargets();
    _lastScanTimestamp = Time().Now();
    return CurrentTarget.Get();
}

void TargetDetector::ScanIfNeeded() {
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

bool TargetDetector::Scan(Vector3 sortOffset, const OVObject* ignoreCharacter, const Filter& filter) {
    ResetTarget();
    _potentialTargets.clear();
    Ref<Collider> room[10];
    const size_t most = std::min(std::size(room), size_t(std::max(OverlapMaximum, 0)));
    std::vector<const OVObject*> seen{ignoreCharacter, _origin.Get()};
    for (const Ref<Collider>& hit : OverlapCircle(Center(), ScanRadius, TargetsMask, {room, most})) {
        OVObject* target = ActorOf(hit->Object());
        if (!target || std::ranges::find(seen, target) != seen.end()) continue;
        seen.push_back(target);
        const bool excluded =
            std::ranges::find(ExcludedTargets, target, &Ref<OVObject>::Get) != ExcludedTargets.end();
        if (!excluded && filter(*target) && CanSee(*target, hit->Object().Position()))
            _potentialTargets.emplace_back(target);
    }
    if (_potentialTargets.empty()) return false;
    const Vector3 from = Center() + sortOffset;
    std::ranges::stable_sort(_potentialTargets, {},
        [from](const Ref<OVObject>& target) { return Distance(from, target->Object().Position()); });
    CurrentTarget = _potentialTargets.front();
    if (!TargetingFeedback.empty()) ShowEffect(TargetingFeedback, CurrentTarget->Object().Position());
    return true;
}

bool TargetDetector::IsAhead(Vector3 at) const {
    const ObjectOrientation* looks = _origin ? _origin->Orientation.Get() : nullptr;
    const Vector3 direction = (at - Center()).Normalized();
    const Vector3 ahead = looks ? looks->ModelDirection.Normalized() : Vector3{};
    if (ahead == Vector3{} || direction == Vector3{}) return true;
    return std::acos(std::clamp(Dot(direction, ahead), -1.f, 1.f)) * 57.29578f < VisionAngle / 2;
}

bool TargetDetector::CanSee(const OVObject& target, Vector3 at) const {
    const float distance = Distance(at, Center());
    if (!IsAhead(at) || distance > ScanRadius) return false;
    if (Raycast(Center(), (at - Center()).Normalized(), distance, ObstacleMask)) return false;
    return std::ranges::none_of(
        target.Object().GetAll<IUndetectableAbility>(), &IUndetectableAbility::IsUndetectable);
}

}  // namespace Orvanta
