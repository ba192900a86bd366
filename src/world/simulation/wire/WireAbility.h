#pragma once

#include "simulation/actor/Ability.h"

namespace Orvanta {

enum class WireStates { Ready, ShotWire, HookedWire, UnHookedWire };

// The grappling wire.
class WireAbility final : public Ability {
public:
    Replicated<WireStates> WireState{this, "WireState"};

    void ShootWire() {}
    void Cancel(bool /*buttonReleased*/) {}
};

}  // namespace Orvanta
