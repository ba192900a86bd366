/*
 * Registers a participant with PlayerManager while it is spawned, and sets its lives and results.
 */
#include "match/players/Participant.h"

#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"
#include "simulation/OV.h"

namespace Orvanta {

void Participant::Spawned() {
    constexpr int livesInMatch = 2;
    _playerRef = NetObject()->InputAuthority();
    _joinTick = Runner().Tick();
    if (HasStateAuthority()) {
        Life = livesInMatch;
        IsHardReset = true;
    }
    // Comes last, so that on the authority the participant already has its lives when it enters
    // the list.
    PlayerManager::AddPlayer(*this);
}

void Participant::Despawned() {
    PlayerManager::RemovePlayer(*this);
}

float Participant::SecondsInSession() const {
    return SecondsSince(_joinTick);
}

void Participant::BeginMatch() {
    WinCount = 0;
    LastRank = 0;
    Score = 0;
    AliveTime = 0;
    Ready = false;
    PlayData = {};
}

void Participant::Eliminate() {
    // With no lives left, DeathTime must stay: a death at tick 900 isn't moved to 950.
    if (OV::CurrentPhase() == GamePhase::GameResult || Life == 0) return;
    Life = 0;
    DeathTime = Runner().Tick();
}

}  // namespace Orvanta
