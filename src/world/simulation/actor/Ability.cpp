/*
 * Ties an ability to its actor on creation, then initializes it at start.
 */
#include "simulation/actor/Ability.h"

#include "simulation/actor/OVObject.h"

namespace Orvanta {

void Ability::OnCreated() {
    _actor = Object().GetInParents<OVObject>();
}

// AbilityInitialized() stays false while Initialization() runs.
void Ability::OnStarted() {
    Initialization();
    _initialized = true;
}

Animator* Ability::GetAnimator() const {
    return _actor ? _actor->GetAnimator() : nullptr;
}

}  // namespace Orvanta
