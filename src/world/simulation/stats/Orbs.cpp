/*
 * Applies the effects of an orb that a runner touches. TakeOrb checks and restarts the wait, then
 * restores health or gauge; IsFull only compares stats, and ShowOrbTaken only plays effects. None
 * of them calls another, so a caller that wants full runners to leave orbs alone must ask IsFull
 * before TakeOrb.
 */
#include "simulation/stats/Orbs.h"

#include "data/skills/SkillLevelData.h"
#include "foundations/Parameters.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/OrbAcquireDelayTimer.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

bool TakeOrb(OrbType type, OVHeroController& hero, int orbSkillId) {
    OrbAcquireDelayTimer* delayTimer = hero.GetOrbAcquireDelayTimer();
    // A runner without the timer component can't take orbs at all.
    if (!delayTimer || !delayTimer->IsOrbAcquirable(orbSkillId)) return false;
    constexpr int skillLevel = 1;
    const Json& parameters = DataManager::GetSkillParameters(orbSkillId, skillLevel);
    // The wait starts even if the runner is full and gains nothing.
    delayTimer->StartDelayTimer(orbSkillId, GetFloat(parameters, "acquire_delay"));
    if (type == OrbType::Life)
        hero.RecoveryHp(GetFloat(parameters, "life_recovery_gauge"));
    else
        SkillManager::RecoveryGauge(
            hero.GetPlayerRef(), hero.DataID, GetFloat(parameters, "skill_recovery_gauge"));
    return true;
}

bool IsFull(OrbType type, const OVHeroController& hero) {
    using enum StatType;
    const StatsStorage& stats = hero.Stats();
    if (type == OrbType::Life) return hero.CurrentHp >= stats.GetValue(MaxHp);
    // Both values include changes by buffs, unlike CurrentHp above.
    return stats.GetValue(SkillGauge) >= stats.GetValue(SkillMaxGauge);
}

void ShowOrbTaken(OrbType type, OVHeroController& hero, Vector3 from) {
    using enum OrbAcquireEffectUIEvent::E;
    const bool isLife = type == OrbType::Life;
    if (isLife)
        hero.LifeOrbAcquisitionEffect();
    else
        hero.ManaOrbAcquisitionEffect();
    constexpr float seconds = 0.5f;
    // The hero's own effect plays wherever this is called, but the gauge event is only for the
    // runner's own player.
    if (hero.IsLocal())
        OrbAcquireEffectUIEvent::Trigger(
            isLife ? LifeGaugeRecovered : SkillGaugeRecovered, hero.GetPlayerRef(), from, seconds);
}

}  // namespace Orvanta
