#include "effects/thrown/Seeker.h"

#include <algorithm>
#include <array>

#include "collision/CapsuleMover.h"
#include "collision/Queries.h"
#include "match/players/AgentManager.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

Vector3 Seeker::Turn(
    Vector3 direction, Vector3 position, PlayerRef owner, float rotateSpeed, bool includeNpcs) {
    const bool hasTarget = _target && _target->IsTargetOn();
    if (!hasTarget) UpdateTarget(position, owner, includeNpcs);
    return _target ? TurnTowards(*_target, direction, position, rotateSpeed) : direction;
}

// Called in each tick while the missile has no target, or has one that can't be targeted any more. Searches
// for a new target at intervals, for the first time after one interval.
void Seeker::UpdateTarget(Vector3 position, PlayerRef owner, bool includeNpcs) {
    constexpr float searchInterval = 0.2f;  // seconds
    _target = {};
    if (!_nextSearch.Running()) _nextSearch = TickTimer::FromSeconds(searchInterval);
    if (!_nextSearch.Expired()) return;
    _nextSearch = TickTimer::FromSeconds(searchInterval);
    _target = FindTarget(position, owner, includeNpcs);
}

Vector3 Seeker::TurnTowards(const Agent& target, Vector3 direction, Vector3 position, float rotateSpeed) {
    const Vector3 middle = target.Object().Position() + target.NetworkCC().Controller().Offset();
    Vector3 toTarget = middle - position;
    // If the target is behind the missile, turn round upwards, because the ground is below.
    if (Dot(toTarget, direction) < 0) toTarget.y += toTarget.Length();
    const float turn = NetworkRunner::Current()->DeltaTime() * rotateSpeed;
    return (direction + toTarget.Normalized() * turn).Normalized();
}

Agent* Seeker::FindTarget(Vector3 position, PlayerRef owner, bool includeNpcs) {
    for (OVHeroController* runner : AgentManager::AllAgents())  // sorted by rank
        if (runner->GetPlayerRef() != owner && runner->IsTargetOn()) return runner;
    if (!includeNpcs || _hasSearchedNpc) return nullptr;
    _hasSearchedNpc = true;
    return FindNearestNpc(position);
}

Agent* Seeker::FindNearestNpc(Vector3 position) {
    const std::vector<Agent*> npcs = NpcsNear(position);
    const auto nearest = std::ranges::min_element(
        npcs, {}, [position](const Agent* npc) { return (npc->Object().Position() - position).Length(); });
    return nearest == npcs.end() ? nullptr : *nearest;
}

std::vector<Agent*> NpcsNear(Vector3 position) {
    constexpr float radius = 20;  // cells
    std::array<Ref<Collider>, 10> buffer;
    std::vector<Agent*> npcs;
    for (const Ref<Collider>& other : OverlapCircle(position, radius, "Npc", buffer)) {
        Agent* npc = other ? other->Object().GetInParents<Agent>() : nullptr;
        if (npc && npc->IsValid() && !std::ranges::count(npcs, npc)) npcs.push_back(npc);
    }
    return npcs;
}

}  // namespace Orvanta
