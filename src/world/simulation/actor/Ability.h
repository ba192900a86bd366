#pragma once

#include "network/NetworkBehaviour.h"

namespace Orvanta {

class Animator;
class ObjectMovement;
class OVObject;

// One thing that an actor can do: a component on its object, or on one that the actor names. The actor runs
// the steps of all its abilities in their order, first the early ones of all, then the others.
class Ability : public NetworkBehaviour {
public:
    virtual bool AbilityAuthorized() const { return _abilityPermitted; }
    virtual void PermitAbility(bool on) { _abilityPermitted = on; }

    virtual void InitData() {}  // the agent has new data
    virtual void EarlyProcessAbility() {}
    virtual void FixedUpdateAbility() {}    // each tick
    virtual void RenderProcessAbility() {}  // each frame
    bool AbilityInitialized() const { return _initialized; }

protected:
    void OnCreated() override;
    void OnStarted() final;
    virtual void Initialization() {}  // once, before the first step

    OVObject& Actor() const { return *_actor; }
    Animator* GetAnimator() const;

private:
    bool _abilityPermitted = true;
    bool _initialized = false;
    Ref<OVObject> _actor;
    TEMPLATE_FIELDS(_abilityPermitted)
};

}  // namespace Orvanta
