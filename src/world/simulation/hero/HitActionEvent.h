#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

// Posted when a player's runner has hit another one. The player then sees a text and an emoji over the
// runner.
struct HitActionEvent {
    enum class E { On, Off };
    E EventType = E::On;
    Orvanta::PlayerRef PlayerRef;
    double OldTime = -1;  // unscaled time of the last On event; a further one within half a second is dropped

    static void Trigger(E type, Orvanta::PlayerRef player);
};

}  // namespace Orvanta
