#pragma once

#include "network/NetworkBehaviour.h"

namespace Orvanta {

class Animator;
class ObjectMovement;
class OVObject;

// The base class for the abilities of an actor (OVObject), such as shooting the wire. An ability is a
// component on the actor's object, or on another object that the actor's template names. In each tick, the
// actor first calls EarlyProcessAbility of all its abilities, then FixedUpdateAbility.
class Ability : public NetworkBehaviour {
public:
    virtual bool AbilityAuthorized() const { return _abilityPermitted; }
    virtual void PermitAbility(bool on) { _abilityPermitted = on; }

    virtual void InitData() {}              // called when the runner's hero and level are set
    virtual void EarlyProcessAbility() {}   // called in each tick, before any FixedUpdateAbility
    virtual void FixedUpdateAbility() {}    // called in each tick
    virtual void RenderProcessAbility() {}  // called in each frame
    bool AbilityInitialized() const { return _initialized; }

protected:
    void OnCreated() override;
    void OnStarted() final;
    virtual void Initialization() {}  // called once, before the first tick and frame of the ability

    OVObject& Actor() const { return *_actor; }
    Animator* GetAnimator() const;

private:
    bool _abilityPermitted = true;
    bool _initialized = false;
    Ref<OVObject> _actor;
    TEMPLATE_FIELDS(_abilityPermitted)
};

}  // namespace Orvanta
