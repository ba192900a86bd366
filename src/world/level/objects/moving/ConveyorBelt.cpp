/*
 * Combines the saved speed and direction into one signed speed, which is passed to the model's
 * visual and also sets the distance covered in each tick. Update applies that distance to riders
 * through their character controllers, and to effects by translating their objects directly.
 */
#include "level/objects/moving/ConveyorBelt.h"

#include <algorithm>

#include "collision/CapsuleMover.h"
#include "effects/OVNetworkEffect.h"
#include "level/objects/moving/Riders.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(ConveyorBelt)

void ConveyorBelt::SetUserData(const UserConveyorBeltSave& save) {
    constexpr float maxSpeed = 50;
    const float speed = std::clamp(save.Speed, -maxSpeed, maxSpeed);
    // A negative saved speed reverses the direction: Right with -3 gives -3, so the belt carries
    // things to the left.
    _speed = save.Direction == ConveyorBeltDirection::Right ? speed : -speed;
    SetLength(save.Length);
    _belt = FindSolid(Object());
    Object().Find("Model")->Get<Visual>()->Set("speed", _speed);
}

Vector3 ConveyorBelt::MovementPerTick() const {
    return {_speed / NetworkRunner::TicksPerSecond, 0};
}

// Moves what is on the belt.
void ConveyorBelt::Update(float) {
    const Bounds bounds = _belt->WorldBounds();
    for (const Agent* rider : FindRiders(*_belt)) {
        // An agent can stand on two belts. Only the one below the agent's center moves the agent.
        const float centerX = rider->Object().Position().x;
        // The right edge is excluded, so a center exactly on the border of two adjoining belts
        // counts for one of them, not both.
        const bool isCenterAboveBelt = centerX >= bounds.Min().x && centerX < bounds.Max().x;
        if (isCenterAboveBelt) rider->NetworkCC().Controller().Move(MovementPerTick());
    }
    for (const Collider* other : FindCollidersOn(*_belt, "Effect")) {
        const OVNetworkEffect* effect = other->Object().Get<OVNetworkEffect>();
        const bool isCarriedByBelts = effect && effect->IsAffectedByPlatformObject();
        if (isCarriedByBelts && effect->HasStateAuthority()) effect->Object().Translate(MovementPerTick());
    }
}

}  // namespace Orvanta
