#pragma once

#include "match/players/PlayerManager.h"

namespace Orvanta {

// Returns the player number of the tutorial's dummy, which is the one after the local player's.
inline PlayerRef DummyPlayer() {
    const Participant* player = PlayerManager::Local();
    return player ? PlayerRef::FromId(player->GetPlayerRef().Id() + 1) : PlayerRef();
}

}  // namespace Orvanta
