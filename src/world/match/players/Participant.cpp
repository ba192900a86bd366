#include "match/players/Participant.h"

#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"
#include "simulation/OV.h"

namespace Orvanta {

void Participant::Spawned() {
    _playerRef = NetObject()->InputAuthority();
    _cameAt = Runner().Tick();
    if (HasStateAuthority()) {
        Life = 2;
        IsHardReset = true;
    }
    PlayerManager::AddPlayer(*this);
}

void Participant::Despawned() {
    PlayerManager::RemovePlayer(*this);
}

float Participant::SecondsHere() const {
    return SecondsSince(_cameAt);
}

void Participant::BeginMatch() {
    WinCount = 0;
    LastRank = 0;
    Score = 0;
    AliveTime = 0;
    Ready = false;
    PlayData = {};
}

void Participant::GiveUp() {
    if (OV::CurrentPhase() == GamePhase::GameResult || Life == 0) return;
    Life = 0;
    DeathTime = Runner().Tick();
}

}  // namespace Orvanta
