#include <algorithm>
#include <cmath>

#include "data/buffs/BuffData.h"
#include "data/effects/EffectData.h"
#include "data/heroes/HeroParryData.h"
#include "interfaces/Sounds.h"
#include "match/pools/ShowEffect.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

bool OVHeroController::IsParryReady() const {
    return Stats().GetValue(StatType::ParryCost) <= ParryGauge && ParryCooldownTimer->ExpiredOrNotRunning();
}

void OVHeroController::UseParry() {
    const HeroParryData* parry = DataManager::HeroesParryData.Find(DataID);
    if (!parry || !IsParryReady() || HasNetworkBuff(BuffType::Silence)) return;
    if (!HasStateAuthority()) return PredictParry(parry->Duration);
    ParryGauge = ParryGauge - Stats().GetValue(StatType::ParryCost);
    ParryCooldownTimer = TickTimer::FromSeconds(Stats().GetValue(StatType::ParryCooldown));

    const NetworkId ownId = GetNetworkId();
    const auto data =
        ObjectActionData::Lasting(parry->Duration, parry->BuffId, /*target=*/ownId, /*owner=*/ownId);
    ApplyEffects({{&DataManager::Buffs[parry->BuffId], data}});
    MovementState = MovementStates::Parrying;
}

// Shows a parry on the client of the runner's player, without waiting for the authority. Only the movement
// state is predicted: the authority takes the cost of the parry from the gauge, and applies the buff.
void OVHeroController::PredictParry(float seconds) {
    if (IsParrying()) return;
    _predictedParryEnd = TickTimer::FromSeconds(seconds);
    MovementState = MovementStates::Parrying;
}

void OVHeroController::EndPredictedParry() {
    _predictedParryEnd = {};
    if (IsParrying()) MovementState = IsGrounded() ? MovementStates::Idle : MovementStates::Falling;
}

void OVHeroController::ShowParry() {
    if (const HeroParryData* parry = DataManager::HeroesParryData.Find(DataID))
        ShowParryEffect(parry->EffectId);
}

void OVHeroController::ShowParryCounter() {
    if (const HeroParryData* parry = DataManager::HeroesParryData.Find(DataID))
        ShowParryEffect(parry->AdditionalEffectId);
}

void OVHeroController::ShowParryEffect(int effectId) const {
    const EffectData* effect = DataManager::EffectData.Find(effectId);
    if (!effect) return;
    GenerateEffect(*effect, EffectTransform());
    if (effect->StartSoundId >= 0) Sounds->Play(effect->StartSoundId, Object(), SameClipPlayType::Skip);
}

// Returns what the parry button shows.
OVHeroController::ParryState OVHeroController::GetParryState() const {
    const float cost = Stats().GetValue(StatType::ParryCost);
    const float cooldown = Stats().GetValue(StatType::ParryCooldown);
    ParryState state;
    if (cost > 0) {
        state.UsableCount = int(std::floor(ParryGauge / cost));
        // The gauge can hold enough for several parries. The rest is the progress towards the next one. What
        // exceeds the gauge's maximum can be used, but isn't progress, because the gauge doesn't recover
        // there.
        const float maxGauge = Stats().GetValue(StatType::ParryMaxGauge);
        const float gaugeWithoutExcess = std::min<float>(ParryGauge, maxGauge);
        const float progressToNextParry = std::fmod(gaugeWithoutExcess, cost) / cost;
        const bool recovers = Stats().GetValue(StatType::ParryRecovery) > 0;
        if (recovers) state.ProgressToNextParry = std::clamp(progressToNextParry, 0.f, 1.f);
    }
    if (cooldown > 0)
        state.RemainingCooldownFraction =
            std::clamp(ParryCooldownTimer->RemainingSeconds() / cooldown, 0.f, 1.f);
    return state;
}

}  // namespace Orvanta
