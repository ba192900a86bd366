/*
 * Copies the forward direction of the agent's object into ModelDirection in the early pass.
 * SetInstantRotation turns only the model, so the two can differ.
 */
#include "simulation/actor/ObjectOrientation.h"

#include "simulation/actor/OVObject.h"

namespace Orvanta {

REGISTER_COMPONENT(ObjectOrientation)

void ObjectOrientation::OnCreated() {
    Ability::OnCreated();
    Actor().Orientation = this;
}

void ObjectOrientation::EarlyProcessAbility() {
    ModelDirection = Actor().Agent().Object().Forward();
}

void ObjectOrientation::SetInstantRotation(Vector3 direction) {
    if (GameObject* model = Actor().Model()) model->SetRotation(Quaternion::Look(direction));
}

}  // namespace Orvanta
