#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;
class NetworkObject;

// What can be hit in a race: a runner or a creature of the level, as all peers know it.
class INetworked {
public:
    virtual ~INetworked() = default;

    virtual GameObject& Object() const = 0;
    virtual NetworkObject* NetObject() const = 0;
    NetworkId GetNetworkId() const;  // none before it is spawned
    virtual PlayerRef GetPlayerRef() const = 0;
    virtual bool IsActivated() const = 0;
    virtual float GetCurrentHp() const = 0;
    virtual void SetCurrentHp(float hp) = 0;
    virtual void ApplyDamage(PlayerRef attacker, float damage, bool showText) = 0;
    virtual bool IsValid() const = 0;
};

}  // namespace Orvanta
