/*
 * Collects an agent's abilities into one list and passes the tick, frame and data calls on to
 * them. The list is built at creation or by the first FindAbility, whichever comes first. Tick and
 * frame calls go only to abilities that are enabled and initialized.
 */
#include "simulation/actor/OVObject.h"

#include <functional>

#include "animation/Animator.h"

namespace Orvanta {

REGISTER_COMPONENT(OVObject)

Orvanta::Agent& OVObject::Agent() const {
    if (!_agent) _agent = Object().GetInParents<Orvanta::Agent>();
    return *_agent;
}

Animator* OVObject::GetAnimator() const {
    return _model ? _model->GetInChildren<Animator>(Inactive::Include) : nullptr;
}

void OVObject::PreInitialization() {
    Object().SetLayer("Player");
    CacheAbilitiesAtInit();
}

void OVObject::CacheAbilitiesAtInit() {
    // Without this flag, a second call would add each ability again and it would run twice per
    // tick. Abilities added after the first call aren't picked up.
    if (_abilitiesCachedOnce) return;
    _abilitiesCachedOnce = true;
    for (Component* component : Object().Components())
        if (auto* ability = dynamic_cast<Ability*>(component)) _abilities.push_back(ability);
    for (const Ref<GameObject>& node : _additionalAbilityNodes)
        for (Ability* ability : node->GetAll<Ability>()) _abilities.push_back(ability);
}

void OVObject::CallOnReadyAbilities(void (Ability::*function)()) {
    for (const Ref<Ability>& ability : _abilities)
        if (ability && ability->Enabled() && ability->AbilityInitialized()) std::invoke(function, *ability);
}

// Called in each tick, in spite of the name.
void OVObject::EveryFrame() {
    // All abilities finish the early pass before the first one starts the fixed update.
    CallOnReadyAbilities(&Ability::EarlyProcessAbility);
    CallOnReadyAbilities(&Ability::FixedUpdateAbility);
}

// Called in each frame.
void OVObject::EveryRender() {
    CallOnReadyAbilities(&Ability::RenderProcessAbility);
}

void OVObject::InitData(int) {
    for (const Ref<Ability>& ability : _abilities) ability->InitData();
}

}  // namespace Orvanta
