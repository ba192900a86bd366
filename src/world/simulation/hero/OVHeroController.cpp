/*
 * Advances a runner by one simulation tick, draws its per-frame effects, and keeps its gauges,
 * alive time and rank records. A tick first refills gauges and ends timed states, then updates
 * status effects, abilities and animation, and applies actions and movement last. Rank records are
 * driven separately, by change callbacks of replicated fields.
 */
#include "simulation/hero/OVHeroController.h"

#include <algorithm>

#include "animation/Animator.h"
#include "core/Clock.h"
#include "match/players/PlayerManager.h"
#include "match/records/GamePlayDataManager.h"
#include "network/NetworkRunner.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/actor/OVObject.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/OrbAcquireDelayTimer.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

REGISTER_COMPONENT(OVHeroController)

void OVHeroController::Tick() {
    if (!Enabled()) return;  // a tutorial has stopped the runner
    if (GameSceneManager::CurrentSceneType() == SceneType::LOADING) return;
    UpdateSkillGauge();
    UpdateParryGauge();
    UpdateAliveTime();
    UpdateItemCooldown();
    if (ShardBoostTimer->Expired()) ShardBoostOff();
    if (_predictedParryEnd.Expired()) EndPredictedParry();
    // Kept in a member so that later steps see this tick's effects, not those of the previous
    // tick.
    _effectsAllowActions = TickStatusEffects();
    // In spite of its name, EveryFrame runs in each tick. It updates the abilities and the selected skill.
    _ovObject->EveryFrame();
    UpdateRunAnimation();

    // EveryFrame has already gone back to the first skill if the cooldown is over, so a press in
    // this tick doesn't continue an expired combo.
    if (CanAct()) UseActions();
    // Runs even if the runner can't act, so blocked input doesn't stop its motion.
    _cc->Run();
}

void OVHeroController::Render() {
    if (!IsBlockedByStatusEffect()) _ovObject->EveryRender();
    ShowTrail();
    _cc->ShowSlopeEffects();
}

OrbAcquireDelayTimer* OVHeroController::GetOrbAcquireDelayTimer() const {
    return _ovObject->Object().Get<OrbAcquireDelayTimer>();
}

// ------------------------------------------------------------------------------------------ gauges

// Returns true if the gauges of the skill and the parry fill up now.
bool OVHeroController::IsSkillUpdatablePhase() const {
    const GamePhase phase = OV::CurrentPhase();
    if (phase == GamePhase::None) return false;
    const SceneType scene = GameSceneManager::CurrentSceneType();
    // The lobby and the level editor count in any phase but None, which was ruled out above.
    return phase == GamePhase::Running || scene == SceneType::GAME_LOBBY || scene == SceneType::LEVEL_EDITOR;
}

void OVHeroController::UpdateSkillGauge() {
    if (!IsSkillUpdatablePhase()) return;
    // Recovery is a rate per second: at 2 per second, half a second of ticks adds 1.
    const float gauge = Stats().GetValue(StatType::SkillGauge) +
                        Stats().GetValue(StatType::SkillRecovery) * NetworkRunner::TickSeconds;
    Stats().SetValue(StatType::SkillGauge, gauge, 0, Stats().GetValue(StatType::SkillMaxGauge));
}

void OVHeroController::UpdateParryGauge() {
    if (!HasStateAuthority() || !IsSkillUpdatablePhase()) return;
    const float maxGauge = Stats().GetValue(StatType::ParryMaxGauge);
    // Skips writing the replicated gauge when it is full. It also ensures that the upper bound of
    // the clamp below is above the current gauge.
    if (ParryGauge >= maxGauge) return;
    const float gauge = ParryGauge + Stats().GetValue(StatType::ParryRecovery) * NetworkRunner::TickSeconds;
    ParryGauge = std::clamp(gauge, 0.f, maxGauge);
}

void OVHeroController::UpdateAliveTime() {
    Participant* player = PlayerManager::Get(GetPlayerRef());
    // Unlike the gauges, alive time doesn't grow in the lobby or the editor unless the phase is
    // Running.
    if (HasStateAuthority() && player && OV::CurrentPhase() == GamePhase::Running)
        player->AliveTime = player->AliveTime + NetworkRunner::TickSeconds;
}

// Adapts the speed of the running animation to the runner's speed.
void OVHeroController::UpdateRunAnimation() {
    const auto [minSpeed, maxSpeed] = _minMaxRunAnimationSpeed;
    const auto [minRate, maxRate] = _minMaxRunAnimationSpeedRate;
    // With the default ranges, a speed of 20 gives the fraction 0.5 and the rate 0.875. The two
    // speeds must differ, because their difference is the divisor.
    const float fraction = (_cc->Velocity->Length() - minSpeed) / (maxSpeed - minSpeed);
    const float rate = Lerp(minRate, maxRate, fraction);
    // Speeds outside the range keep the nearest limit, so a standing runner gets 0.5 by default.
    _animator->Set("RunSpeedMultiplier", std::max(std::min(rate, maxRate), minRate));
}

// -------------------------------------------------------------------------------------------- rank

void OVHeroController::OnPlayerInfoChanged() {
    UpdatePlayerNameText();
    if (HasStateAuthority()) SaveRankData();
}

// Records for the missions how long the player has held each rank.
void OVHeroController::SaveRankData() {
    // Checkpoint changes call this too, and they must not restart the measurement.
    if (Rank == _oldRank) return;
    GamePlayDataManager& records = GamePlayDataManager::Instance();
    const int now = int(Time().SinceStart());  // seconds
    constexpr auto mission = MissionType::KeepRank;
    constexpr auto measure = MissionMeasureType::Time;
    // Has to come before Recording, which uses the same player, mission and measure. Without a
    // value, as when nothing was being recorded, no time is reported.
    const std::optional<int> heldSeconds = records.StopRecording(GetPlayerRef(), mission, measure, now);
    if (heldSeconds)
        records.UpdateGamePlayData(GetPlayerRef(), mission,
            {.MeasureType = measure,
                .MeasureValue = *heldSeconds,
                .Properties = {{MissionPropertyType::Rank, _oldRank}}});
    records.Recording(GetPlayerRef(), mission, measure, now);  // starts measuring the new rank
    // Changed last, because the report above credits the time to the rank that was just lost.
    _oldRank = Rank;
}

}  // namespace Orvanta
