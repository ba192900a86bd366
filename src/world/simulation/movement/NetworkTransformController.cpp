/*
 * Scales a speed per second to one tick's displacement, which the object's CapsuleMover carries
 * out and answers with collision flags.
 */
#include "simulation/movement/NetworkTransformController.h"

#include "collision/CapsuleMover.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkTransformController)

CollisionFlags NetworkTransformController::Move(Vector3 speed) {
    return Object().Get<CapsuleMover>()->Move(speed * Runner().DeltaTime());
}

}  // namespace Orvanta
