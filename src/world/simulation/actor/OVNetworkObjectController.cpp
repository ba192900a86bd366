/*
 * Finds a runner's parts at creation, sets up his state at each spawn and takes it down at each
 * despawn. InitState fills in player, level, stats and parry gauge before Spawned sets State to
 * Active. Despawned ends his buffs and drops listeners, but keeps the references to his parts.
 */
#include "simulation/actor/OVNetworkObjectController.h"

#include "animation/Animator.h"
#include "collision/Collider.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkAnimator.h"
#include "network/NetworkObject.h"
#include "simulation/actor/OVObject.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/OrbAcquireDelayTimer.h"
#include "simulation/stats/StatsStorage.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {

void OVNetworkObjectController::OnCreated() {
    _cc = Object().Get<OVNetworkCharacterController>();
    _collider = Object().GetInChildren<Collider>();
    _ovObject = Object().GetInChildren<OVObject>();
    _wireAbility = _ovObject->FindAbility<WireAbility>();
    _nma = Object().GetInChildren<NetworkAnimator>();
    _animator = _nma->GetAnimator();
}

void OVNetworkObjectController::SetPlayerRef(PlayerRef player) {
    _playerRef = player;
    _ovObject->PlayerID = ToText(player);
}

OrbAcquireDelayTimer* OVNetworkObjectController::GetOrbAcquireDelayTimer() const {
    return _ovObject->Object().Get<OrbAcquireDelayTimer>();
}

GameObject* OVNetworkObjectController::EffectTransform() const {
    return &_nma->Object();
}

void OVNetworkObjectController::Spawned() {
    InitState();
    _objectReady = true;
    State = NetState::Active;
    // Listeners added before the spawn are lost here, so subscribe after it.
    OnDamageAction = {};
    OnAddBuffAction = {};
}

void OVNetworkObjectController::InitState() {
    _cc->Fields.AutoRunDirection = {1, 0};
    ConditionState = ObjectConditions::Normal;
    MovementState = MovementStates::Idle;
    ItemCoolDownTimer = {};
    // The order matters from here: the player selects the level, and UpdateData needs the level
    // before the initial gauge is read from the stats. A player unknown to PlayerManager gets
    // level 1.
    SetPlayerRef(NetObject()->InputAuthority());
    const IPlayer* player = PlayerManager::Get(_playerRef);
    Level = player ? player->GetHeroLevel() : 1;
    UpdateData();
    ParryGauge = Stats().GetValue(StatType::ParryInitialGauge);
    Object().SetLayer("Player");
    _ovObject->Object().SetLayer("Player");
}

void OVNetworkObjectController::Despawned() {
    // Dropped before the effects are removed, so that nothing further down reaches a listener.
    OnDamageAction = {};
    OnAddBuffAction = {};
    _objectReady = false;
    _lastAttacker = {};
    RemoveAllStatusEffects();
    if (HasStateAuthority()) Stats().ClearBuffStats();
    BuffEvent::Trigger(BuffEvent::BuffEventTypes::RemoveAll, _playerRef);
    if (State == NetState::Dead) MournDeath();
}

}  // namespace Orvanta
