#include "data/constants/GamePlayConsts.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "tasks/Waits.h"

namespace Orvanta {

// -------------------------------------------------------------------------------------- astra shards

// Starts the boost by an astra shard, or starts its time again. The runner gets the speed of fever time.
void OVHeroController::OnAcquireAstraShard() {
    ShardBoostTimer = TickTimer::FromTicks(int(DataManager::GamePlay->AstraShardBoostDurationTick));
    _cc->FeverTimeBoostOn();
}

// Ends the boost by an astra shard. The runner stays fast during fever time, which gives the same boost.
void OVHeroController::ShardBoostOff() {
    ShardBoostTimer = {};
    ShowShardBoost();  // a despawned runner gets no change callback
    if (!_isFeverTime) _cc->FeverTimeBoostOff();
}

// Shows the effect of the boost, or hides it if the boost has ended.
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

// Starts the boost by fever time after a delay.
Routine OVHeroController::FeverTimeOn(CancelToken cancel) {
    co_await Delay(DataManager::SystemConsts->FeverTimeDelay, cancel);
    if (!IsSpawned()) co_return;
    _isFeverTime = true;
    _cc->FeverTimeBoostOn();
}

}  // namespace Orvanta
