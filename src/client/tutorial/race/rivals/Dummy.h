#pragma once

#include "match/players/PlayerManager.h"

namespace Orvanta {

// Returns the PlayerRef of the tutorial's dummy. Its number follows that of the local player.
inline PlayerRef DummyPlayer() {
    const Participant* player = PlayerManager::Local();
    return player ? PlayerRef::FromId(player->GetPlayerRef().Id() + 1) : PlayerRef();
}

}  // namespace Orvanta
