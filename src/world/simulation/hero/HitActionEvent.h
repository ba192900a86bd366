#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

// A runner hit another with what he did.
struct HitActionEvent {
    enum class E { On, Off };
    E EventType = E::On;
    Orvanta::PlayerRef PlayerRef;
    double OldTime = -1;  // real time of the last On; there is at most one in half a second

    static void Trigger(E type, Orvanta::PlayerRef player);
};

}  // namespace Orvanta
