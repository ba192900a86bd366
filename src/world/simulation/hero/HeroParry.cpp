#include <algorithm>
#include <cmath>

#include "data/buffs/BuffData.h"
#include "data/heroes/HeroParryData.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

bool OVHeroController::IsParryReady() const {
    return Stats().GetValue(StatType::ParryCost) <= ParryGauge && ParryCooldownTimer->ExpiredOrNotRunning();
}

void OVHeroController::UseParry() {
    const HeroParryData* parry = DataManager::HeroesParryData.Find(DataID);
    if (!parry || !HasStateAuthority() || !IsParryReady() || HasNetworkBuff(BuffType::Silence)) return;
    ParryGauge = ParryGauge - Stats().GetValue(StatType::ParryCost);
    ParryCooldownTimer = TickTimer::FromSeconds(Stats().GetValue(StatType::ParryCooldown));

    const NetworkId self = GetNetworkId();
    ApplyEffects({{&DataManager::Buffs[parry->BuffId],
        ObjectActionData::Lasting(parry->Duration, parry->BuffId, self, self)}});
    MovementState = MovementStates::Parrying;
}

OVHeroController::ParryState OVHeroController::GetParryState() const {
    const float cost = Stats().GetValue(StatType::ParryCost);
    const float cooldown = Stats().GetValue(StatType::ParryCooldown);
    const float gauge = std::min<float>(ParryGauge, Stats().GetValue(StatType::ParryMaxGauge));
    ParryState state;
    if (cost > 0) {
        state.UsableCount = int(std::floor(ParryGauge / cost));
        if (Stats().GetValue(StatType::ParryRecovery) > 0)
            state.RecoveryRatio = std::clamp(std::fmod(gauge, cost) / cost, 0.f, 1.f);
    }
    if (cooldown > 0)
        state.CooldownRatio = std::clamp(ParryCooldownTimer->RemainingSeconds() / cooldown, 0.f, 1.f);
    return state;
}

}  // namespace Orvanta
