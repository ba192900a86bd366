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
    TickItemSlot();
    if (ShardBoostTimer->Expired()) ShardBoostOff();
    TickExpectedParry();
    _movable = TickStatusEffects();
    _ovObject->EveryFrame();
    UpdateRunAnimation();

    if (MayAct()) UseActions();
    _cc->Run();
}

void OVHeroController::Render() {
    if (!IsHeldByStatusEffect()) _ovObject->EveryRender();
    ShowTrail();
    _cc->ShowStep();
}

OrbAcquireDelayTimer* OVHeroController::GetOrbAcquireDelayTimer() const {
    return _ovObject->Object().Get<OrbAcquireDelayTimer>();
}

// ------------------------------------------------------------------------------------------ gauges

bool OVHeroController::IsSkillUpdatablePhase() const {
    const GamePhase phase = OV::CurrentPhase();
    if (phase == GamePhase::None) return false;
    const SceneType scene = GameSceneManager::CurrentSceneType();
    return phase == GamePhase::Running || scene == SceneType::GAME_LOBBY || scene == SceneType::LEVEL_EDITOR;
}

void OVHeroController::UpdateSkillGauge() {
    if (!IsSkillUpdatablePhase()) return;
    const float gauge = Stats().GetValue(StatType::SkillGauge) +
                        Stats().GetValue(StatType::SkillRecovery) * NetworkRunner::TickSeconds;
    Stats().SetValue(StatType::SkillGauge, gauge, 0, Stats().GetValue(StatType::SkillMaxGauge));
}

void OVHeroController::UpdateParryGauge() {
    if (!HasStateAuthority() || !IsSkillUpdatablePhase()) return;
    const float most = Stats().GetValue(StatType::ParryMaxGauge);
    if (ParryGauge >= most) return;
    const float gauge = ParryGauge + Stats().GetValue(StatType::ParryRecovery) * NetworkRunner::TickSeconds;
    ParryGauge = std::clamp(gauge, 0.f, most);
}

void OVHeroController::UpdateAliveTime() {
    Participant* player = PlayerManager::Get(GetPlayerRef());
    if (HasStateAuthority() && player && OV::CurrentPhase() == GamePhase::Running)
        player->AliveTime = player->AliveTime + NetworkRunner::TickSeconds;
}

void OVHeroController::UpdateRunAnimation() {
    const auto [slowest, fastest] = _minMaxRunAnimationSpeed;
    const auto [least, most] = _minMaxRunAnimationSpeedRate;
    const float share = (_cc->Velocity->Length() - slowest) / (fastest - slowest);
    _animator->Set("RunSpeedMultiplier", std::max(std::min(Lerp(least, most, share), most), least));
}

// -------------------------------------------------------------------------------------------- rank

void OVHeroController::OnPlayerInfoChanged() {
    UpdatePlayerNameText();
    if (HasStateAuthority()) SaveRankData();
}

// Records for the missions how long the player has held each rank.
void OVHeroController::SaveRankData() {
    if (Rank == _oldRank) return;
    GamePlayDataManager& records = GamePlayDataManager::Instance();
    const int now = int(Time().SinceStart());
    constexpr auto mission = MissionType::KeepRank;
    constexpr auto measure = MissionMeasureType::Time;
    if (const auto held = records.StopRecording(GetPlayerRef(), mission, measure, now))
        records.UpdateGamePlayData(
            GetPlayerRef(), mission, {measure, *held, {{MissionPropertyType::Rank, _oldRank}}});
    records.Recording(GetPlayerRef(), mission, measure, now);
    _oldRank = Rank;
}

}  // namespace Orvanta
