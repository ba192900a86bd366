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

Vector3 Seeker::Turn(Vector3 direction, Vector3 from, PlayerRef owner, float rotateSpeed, bool alsoNpcs) {
    constexpr float pause = 0.2f;  // seconds between two searches
    if (!_target || !_target->IsTargetOn()) {
        _target = {};
        if (!_nextSearch.Running()) _nextSearch = TickTimer::FromSeconds(pause);
        if (!_nextSearch.Expired()) return direction;
        _nextSearch = TickTimer::FromSeconds(pause);
        _target = FindTarget(from, owner, alsoNpcs);
    }
    return _target ? TurnTo(*_target, direction, from, rotateSpeed) : direction;
}

Vector3 Seeker::TurnTo(const Agent& target, Vector3 direction, Vector3 from, float rotateSpeed) {
    const Vector3 middle = target.Object().Position() + target.NetworkCC().Controller().Offset();
    Vector3 there = middle - from;
    // Turn upwards to reach a target behind the missile, because the ground is below.
    if (Dot(there, direction) < 0) there.y += there.Length();
    const float part = NetworkRunner::Current()->DeltaTime() * rotateSpeed;
    return (direction + there.Normalized() * part).Normalized();
}

Agent* Seeker::FindTarget(Vector3 from, PlayerRef owner, bool alsoNpcs) {
    for (OVHeroController* runner : AgentManager::AllAgents())
        if (runner->GetPlayerRef() != owner && runner->IsTargetOn()) return runner;
    return !alsoNpcs || std::exchange(_hasLookedForNpc, true) ? nullptr : FindNpc(from);
}

Agent* Seeker::FindNpc(Vector3 from) {
    const std::vector<Agent*> npcs = NpcsNear(from);
    const auto nearest = std::ranges::min_element(
        npcs, {}, [from](const Agent* npc) { return (npc->Object().Position() - from).Length(); });
    return nearest == npcs.end() ? nullptr : *nearest;
}

std::vector<Agent*> NpcsNear(Vector3 place) {
    constexpr float reach = 20;
    std::array<Ref<Collider>, 10> room;
    std::vector<Agent*> npcs;
    for (const Ref<Collider>& other : OverlapCircle(place, reach, "Npc", room)) {
        Agent* npc = other ? other->Object().GetInParents<Agent>() : nullptr;
        if (npc && npc->IsValid() && !std::ranges::count(npcs, npc)) npcs.push_back(npc);
    }
    return npcs;
}

}  // namespace Orvanta
