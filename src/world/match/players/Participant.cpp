#include "match/players/Participant.h"

#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"

namespace Orvanta {

void Participant::Spawned() {
    _playerRef = NetObject()->InputAuthority();
    if (HasStateAuthority()) {
        Life = 2;
        IsHardReset = true;
    }
    PlayerManager::AddPlayer(*this);
}

void Participant::Despawned() {
    PlayerManager::RemovePlayer(*this);
}

}  // namespace Orvanta
