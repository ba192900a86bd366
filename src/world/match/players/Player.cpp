#include "match/players/Player.h"

#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"

namespace Orvanta {

REGISTER_COMPONENT(Player)

void Player::Spawned() {
    _playerRef = NetObject()->InputAuthority();
    if (HasStateAuthority()) {
        Life = 2;
        IsHardReset = true;
    }
    PlayerManager::AddPlayer(*this);
}

void Player::Despawned() {
    PlayerManager::RemovePlayer(*this);
}

}  // namespace Orvanta
