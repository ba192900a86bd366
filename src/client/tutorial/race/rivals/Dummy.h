#pragma once

#include "match/players/PlayerManager.h"

namespace Orvanta {

// Whom a new player trains with has the next seat.
inline PlayerRef DummyPlayer() {
    const Participant* player = PlayerManager::Local();
    return player ? PlayerRef::FromId(player->GetPlayerRef().Id() + 1) : PlayerRef();
}

}  // namespace Orvanta
