#include "data/constants/GamePlayConsts.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Called when the runner is spawned.
void OVHeroController::ResetBoosts() {
    _isFeverTime = false;
    _feverTimeCancellationTokenSource = {};
    ShardBoostOff();
}

// -------------------------------------------------------------------------------------- astra shards

// Starts the boost of an astra shard, which raises the speed limits by the same values as fever time. If the
// boost is already running, restarts its timer.
void OVHeroController::OnAcquireAstraShard() {
    ShardBoostTimer = TickTimer::FromTicks(int(DataManager::GamePlay->AstraShardBoostDurationTick));
    _cc->FeverTimeBoostOn();
}

// Ends the boost of an astra shard. During fever time, the speed limits stay raised.
void OVHeroController::ShardBoostOff() {
    ShardBoostTimer = {};
    // A change of ShardBoostTimer normally calls ShowShardBoost, but not while the runner is being despawned.
    ShowShardBoost();
    if (!_isFeverTime) _cc->FeverTimeBoostOff();
}

// Shows the effect of the astra shard's boost, or hides the effect if the boost has ended.
void OVHeroController::ShowShardBoost() {
    if (GameObject* previousEffect = _shardBoostEffect.Get()) {
        previousEffect->SetParent(nullptr);
        previousEffect->SetActive(false);
    }
    const bool isBoosted = ShardBoostTimer->Running();
    _shardBoostEffect = isBoosted ? ShowEffect("buffs/glide", EffectTransform()) : nullptr;
}

// ---------------------------------------------------------------------------------------- fever time

void OVHeroController::OnEvent(const FeverTimeEvent& event) {
    if (event.EventType == FeverTimeEvent::E::On) FeverTimeOn(_feverTimeCancellationTokenSource.Token());
}

// Starts the boost of fever time after a delay.
Routine OVHeroController::FeverTimeOn(CancelToken cancel) {
    co_await Delay(DataManager::SystemConsts->FeverTimeDelay, cancel);
    if (!IsSpawned()) co_return;
    _isFeverTime = true;
    _cc->FeverTimeBoostOn();
}

}  // namespace Orvanta
