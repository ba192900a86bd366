#pragma once

#include "agents/NpcStateType.h"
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
    virtual Vector3 HitBoxTopPosition() const = 0;
    virtual void CollisionWithHero(OVHeroController& hero) = 0;  // hurts him
};

}  // namespace Orvanta
