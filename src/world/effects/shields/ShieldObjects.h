#pragma once

#include "network/NetworkBehaviour.h"

// What floats on a runner who is protected. The status effects that do the protecting take it away when they end.

namespace Orvanta {

class Shield : public NetworkBehaviour {};

class SlimeShield : public NetworkBehaviour {};

class SpeedShield : public NetworkBehaviour {
public:
    virtual void StartBoostOnBadStatusBlock() = 0;
};

class SuperArmor : public NetworkBehaviour {
public:
    virtual void ShowHitEffect() = 0;
};

}  // namespace Orvanta
