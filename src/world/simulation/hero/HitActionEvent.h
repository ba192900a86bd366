#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

// Posted when an agent has hit another one with a harmful buff, such as a stun. If the attacker is the local
// player's runner, a text and an emoji appear over this runner.
struct HitActionEvent {
    enum class E { On, Off };
    static constexpr double Never = -1;

    E EventType = E::On;
    Orvanta::PlayerRef PlayerRef;
    double OldTime = Never;  // the unscaled time of the last On event

    // Posts an On event, unless the last one was less than half a second ago. An Off event isn't posted: it
    // only lets the next On event follow at once.
    static void Trigger(E type, Orvanta::PlayerRef player);
};

}  // namespace Orvanta
