/*
 * Finds what rests on a solid and carries it along when the solid moves. MoveWithRiders gets its
 * agents from FindRiders, which filters the colliders found by FindCollidersOn, and shifts each
 * one by what AllowedMove grants. No list of riders is kept between calls, so each move searches
 * anew.
 */
#include "level/objects/moving/Riders.h"

#include <array>

#include "collision/CapsuleMover.h"
#include "collision/Queries.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

Collider* FindSolid(const GameObject& object) {
    // Inactive colliders are searched too, so that a solid that was switched off can be found
    // again and switched back on.
    for (Collider* collider : object.GetAll<Collider>(Inactive::Include))
        if (!collider->IsTrigger()) return collider;
    return nullptr;
}

// Returns true if the object isn't rotated, or only by quarter turns.
static bool IsAxisAligned(const GameObject& object) {
    const Vector3 up = object.Rotation() * Vector3::Up();
    // After a quarter turn, one component of the up vector is almost 0. At 45 degrees both are
    // about 0.71, so the object counts as tilted.
    return std::abs(up.x) < 0.01f || std::abs(up.y) < 0.01f;
}

std::vector<Collider*> FindCollidersOn(const Collider& solid, LayerMask layers) {
    const bool hasFlatTop = IsAxisAligned(solid.Object());
    if (!solid.Active() || !hasFlatTop) return {};
    constexpr float reach = 0.05f;   // height of the searched box, which lies on top of the solid
    constexpr size_t maxCount = 16;  // further colliders are ignored
    const Bounds bounds = solid.WorldBounds();
    const Vector3 boxCenter{bounds.Center.x, bounds.Max().y + reach / 2};
    const Vector3 boxHalfSize{bounds.Size.x / 2, reach / 2};
    std::array<Ref<Collider>, maxCount> buffer;
    std::vector<Collider*> found;
    for (const Ref<Collider>& other : OverlapBox(boxCenter, boxHalfSize, layers, buffer))
        found.push_back(other.Get());
    return found;
}

std::vector<Agent*> FindRiders(const Collider& solid) {
    static const LayerMask agentLayers{"Player", "Npc"};
    std::vector<Agent*> riders;
    for (const Collider* other : FindCollidersOn(solid, agentLayers)) {
        Agent* agent = other->Object().Get<Agent>();
        const bool isStanding = agent && agent->IsSpawned() && agent->IsGrounded() && !agent->IsDead();
        if (!isStanding) continue;
        const bool isSimulatedHere = agent->HasStateAuthority() || agent->IsLocal();
        if (isSimulatedHere) riders.push_back(agent);
    }
    return riders;
}

Vector3 AllowedMove(const Agent& agent, Vector3 displacement, const Collider& carrier) {
    return agent.NetworkCC().Controller().AllowedMove(displacement, &carrier);
}

void MoveWithRiders(GameObject& object, const Collider* solid, Vector3 newPosition) {
    const Vector3 displacement = newPosition - object.Position();
    if (displacement == Vector3{}) return;
    // Riders are searched on top of the solid's old position, so this must happen before the
    // object moves. After a fall, the thin search box would lie below them and miss them.
    if (solid)
        for (const Agent* rider : FindRiders(*solid))
            rider->Object().Translate(AllowedMove(*rider, displacement, *solid));
    object.SetPosition(newPosition);
}

}  // namespace Orvanta
