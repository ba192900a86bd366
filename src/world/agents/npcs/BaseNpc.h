#pragma once

#include "agents/NpcStateType.h"
#include "animation/AnimatorKey.h"
#include "network/NetworkBehaviour.h"
#include "simulation/actor/INetworked.h"

namespace Orvanta {

class OVHeroController;

// A creature of the level, as runners meet it. Its colliders have the tag "Npc".
class BaseNpc : public NetworkBehaviour, public INetworked {
public:
    GameObject& Object() const override { return Component::Object(); }
    NetworkObject* NetObject() const override { return NetworkBehaviour::NetObject(); }
    bool IsValid() const override { return NetworkBehaviour::IsValid(); }  // and neither dying nor asleep

    virtual NpcStateType StateType() const = 0;
    virtual void SetStateType(NpcStateType state) = 0;
    virtual Vector2 MoveDirection() const = 0;  // where it wants to go
    virtual void SetBool(AnimatorKey parameter, bool value) = 0;
    virtual Vector3 HitBoxTopPosition() const = 0;
    virtual void CollisionWithHero(OVHeroController& hero) = 0;  // hurts him
};

}  // namespace Orvanta
