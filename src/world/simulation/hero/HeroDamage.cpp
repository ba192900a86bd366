/*
 * Changes a runner's health through damage and healing, and applies status effects and speed
 * boosts. Damage and status effects go through the base class first; the code here then adds the
 * match records, the floating numbers and the loss of the crown. Astra shards and fever time
 * switch on the same boost in _cc, so switching it off ends both.
 */
#include "core/Text.h"
#include "data/buffs/BuffData.h"
#include "data/constants/GamePlayConsts.h"
#include "level/objects/OVCrown.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/PlayerManager.h"
#include "match/pools/ShowEffect.h"
#include "match/records/PlayerPlayData.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/StatsStorage.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The cast drops the fraction: 12.7 is shown as 12.
static void ShowNumber(const GameObject& hero, std::string_view form, float number, Color color) {
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, hero.Position() + Vector3::Up() * 5,
        Format(form, int(number)), color, 1);
}

void OVHeroController::ApplyDamage(PlayerRef attacker, float damage, bool showText) {
    OVNetworkObjectController::ApplyDamage(attacker, damage, showText);
    const auto recordOf = [](PlayerRef player) {
        IPlayer* found = PlayerManager::Get(player);
        return found ? found->PlayData() : nullptr;
    };
    // Either player may have no record, so each total is updated on its own.
    if (PlayerPlayData* own = recordOf(_playerRef)) own->TotalDamageTaken += damage;
    if (PlayerPlayData* others = recordOf(attacker)) others->TotalDamageDealt += damage;
    // Damage of 1 or less still counts in the totals above, but shows no number.
    if (damage > 1 && showText) ShowNumber(Object(), "-{0}", damage, {1, 0, 0, 1});
    UpdateHpUI();
}

// What is more than full health goes with the change of CurrentHp.
void OVHeroController::RecoveryHp(float hp) {
    if (CurrentHp >= Stats().GetValue(StatType::MaxHp)) return;
    CurrentHp = CurrentHp + hp;
    // Shows the full amount, even if less was missing: healing 20 at 95 of 100 shows 20.
    ShowNumber(Object(), "{0}", hp, {0, 1, 0, 1});
    UpdateHpUI();
}

void OVHeroController::ApplyStatusEffect(
    const ObjectActionData& data, std::unique_ptr<IStatusEffect> effect) {
    OVNetworkObjectController::ApplyStatusEffect(data, std::move(effect));
    const BuffData* buff = DataManager::Buffs.Find(data.BuffId);
    // The base class may not have kept the effect, so the crown is lost only if the buff is really
    // there.
    if (!buff || !_ovCrown || !HasStatusEffect(data.BuffId)) return;
    using enum BuffType;
    if (buff->Type != Stun && buff->Type != Electricity && buff->Type != Airborne) return;
    _ovCrown->DropByHit();
    _ovCrown = {};
}

// -------------------------------------------------------------------------------------- astra shards

void OVHeroController::OnAcquireAstraShard() {
    ShardBoostTimer = TickTimer::FromTicks(int(DataManager::GamePlay->AstraShardBoostDurationTick));
    if (Runner().IsForward()) {
        // Hides a running effect first, because the next line overwrites the only handle to it
        // here.
        HideShardBoost();
        _shardBoostEffect = ShowEffect("Effect/Glide", *EffectTransform());
    }
    ShardBoostOn();
}

void OVHeroController::ShardBoostOn() {
    _cc->FeverTimeBoostOn();
}

// Fever time gives the same boost, and ends with it.
void OVHeroController::ShardBoostOff() {
    ShardBoostTimer = {};
    HideShardBoost();
    _cc->FeverTimeBoostOff();
}

void OVHeroController::HideShardBoost() {
    GameObject* effect = _shardBoostEffect.Get();
    _shardBoostEffect = {};
    if (!effect) return;
    // Detaches the effect, so that it is no longer a child of the runner.
    effect->SetParent(nullptr);
    effect->SetActive(false);
}

// ---------------------------------------------------------------------------------------- fever time

void OVHeroController::OnEvent(const FeverTimeEvent& event) {
    if (event.EventType == FeverTimeEvent::E::On) FeverTimeOn(_feverTimeCancellationTokenSource.Token());
}

Routine OVHeroController::FeverTimeOn(CancelToken cancel) {
    co_await Delay(DataManager::SystemConsts->FeverTimeDelay, cancel);
    // The runner may have been despawned during the delay.
    if (IsSpawned()) _cc->FeverTimeBoostOn();
}

}  // namespace Orvanta
