#include "collision/Collider.h"
#include "data/buffs/BuffData.h"
#include "data/heroes/HeroLevelData.h"
#include "effects/status/BaseStatusEffect.h"
#include "foundations/DebugPrint.h"
#include "interfaces/Controls.h"
#include "interfaces/Sounds.h"
#include "level/editor/UserLevelEditorEvent.h"
#include "level/objects/PlatformObjectEvent.h"
#include "level/objects/SavePointManager.h"
#include "match/GameModeManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/pools/ShowEffect.h"
#include "match/records/GamePlayDataManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "match/zone/DeadZoneController.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/hero/RespawnEffectComponent.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsManager.h"

namespace Orvanta {

// ------------------------------------------------------------------------------------------ health

void OVHeroController::OnCurrentHpChanged(float previous, float current) {
    const float lost = previous - current;
    if (previous > 0 && lost > 0.1f && current < Stats().GetValue(StatType::MaxHp)) {
        HitEffect();
        if (OnDamageAction) OnDamageAction(lost);
    }
    const bool isDepleted = previous > 0 && current <= 0 && State != NetState::Dead;
    if (isDepleted) return OnHealthDepleted();
    Agent::OnCurrentHpChanged(previous, current);
}

// The health can exceed its maximum for a moment: OnCurrentHpChanged corrects that.
void OVHeroController::RecoveryHp(float hp) {
    if (CurrentHp >= Stats().GetValue(StatType::MaxHp)) return;
    CurrentHp = CurrentHp + hp;
    ShowNumber("{0}", hp, {0, 1, 0, 1});
    UpdateHpUI();
}

void OVHeroController::OnHealthDepleted() {
    // Only the authority has the status effect that decides whether the runner is resurrected.
    if (HasNetworkBuff(BuffType::SelfResurrection) && !HasStateAuthority()) return;
    static constexpr BuffType resurrection[] = {BuffType::SelfResurrection};
    if (BaseStatusEffect* effect = GetStatusEffect(resurrection); effect && effect->Resurrect()) return;
    if (GameSceneManager::IsEditorScene())
        return UserLevelEditorEvent::Trigger(UserLevelEditorEvent::E::Respawn);
    if (GameModeManager::Instance().ModeType() != ModeType::CrownChaser) return SavePointManager::Kill(*this);
    if (HasStateAuthority()) State = NetState::Groggy;  // recovers after a moment
}

// ------------------------------------------------------------------------------------------- death

void OVHeroController::OnDead() {
    DebugPrint::Log("OnDead", "Agent {0} is dead at {1} at tick {2}", GetPlayerRef(), Object().Position(),
        Runner().Tick());
    for (const OVHeroController* agent : AgentManager::AllAgents())
        if (agent->IsActivated())
            DebugPrint::Log("OnDead", "Agent {0} is still alive at {1}", agent->GetPlayerRef(),
                agent->Object().Position());
    // In a battle run, the last runner who is alive has won. On the peer of its own player, this runner can't
    // die any more.
    const OVHeroController* last =
        AgentManager::AgentsAlive() == 1 ? AgentManager::GetFirstAliveAgent() : nullptr;
    const bool hasWon = last && last->IsLocal() && GameModeManager::Instance().ModeType() == ModeType::Main;
    if (hasWon || State == NetState::Dead) return;
    State = NetState::Dead;
    ItemSlots.Clear();
    GameModeManager::Instance().OnPlayerDead(GetPlayerRef());
    PlatformObjectEvent::Trigger(PlatformObjectEvent::E::Dead, GetPlayerRef());
}

void OVHeroController::KillForRestart(bool isHardReset) {
    if (Participant* player = PlayerManager::Get(GetPlayerRef())) player->IsHardReset = isHardReset;
    OnDead();
}

void OVHeroController::DespawnObject() {
    if (HasStateAuthority()) Runner().Despawn(NetObject());
}

void OVHeroController::OnStateChanged() {
    switch (State) {
        case NetState::Active:
            ConditionState = ObjectConditions::Normal;
            _collider->SetEnabled(true);
            break;
        case NetState::Groggy:
            if (HasStateAuthority()) BecomeGroggy();
            break;
        case NetState::Dead:
            ConditionState = ObjectConditions::Dead;
            _collider->SetEnabled(false);
            CurrentHp = 0;
            Sounds->Play(SoundName::Death, Object().Position(), SameClipPlayType::MultiPlay);
            DespawnObject();
            break;
        default:
            break;
    }
}

void OVHeroController::BecomeGroggy() {
    const HeroLevelData* hero = DataManager::GetHeroLevelData(DataID, Level);
    if (!hero) return;
    ObjectActionData groggy;
    groggy.TargetId = GetNetworkId();
    groggy.BuffId = hero->GroggyBuffId;
    groggy.StartTick = Runner().Tick();
    groggy.EndTick = AfterSeconds(hero->GroggyDuration);
    MovementState = MovementStates::Groggy;
    LoseCrown();
    ApplyEffects({{&DataManager::Buffs[hero->GroggyBuffId], groggy}}, PlayerRef::FromId(0));
    const PlayerRef attacker = std::exchange(_lastAttacker, {});
    if (attacker)
        GamePlayDataManager::Instance().UpdateGamePlayData(attacker, MissionType::GroggyEnemy,
            {MissionMeasureType::Count, 1, {{MissionPropertyType::TargetCount, 1}}});
}

// Called when a dead runner is despawned.
void OVHeroController::HandleDeath() {
    ShowDeathEffects();
    const Participant* player = PlayerManager::Get(GetPlayerRef());
    const Participant* local = PlayerManager::Local();
    const bool isOwn = player && player == local;
    if (isOwn) Controls->Haptic("OwnerDead");

    const IGamePhaseManager* phases = OV::GamePhaseManager->Get();
    const bool isOutOfMatch = player && player->Life == 0 && phases && !phases->IsLastRound();
    constexpr bool raceGoesOn = true;
    if (isOutOfMatch && HasStateAuthority()) InGameRaceResultSyncEvent::Trigger({GetPlayerRef()}, raceGoesOn);

    if (isOwn && !HasStateAuthority()) return;
    if (local && AgentManager::Get(local->GetPlayerRef())) Controls->Haptic("TargetDead");
    RewardOthersForDeath();
}

void OVHeroController::ShowDeathEffects() const {
    if (DeadZoneController* zone = DeadZoneController::Instance->Get()) zone->OnDeadEffect(Object());
    if (GameModeManager::Instance().ModeType() != ModeType::TimeAttack) return;
    if (GameObject* light = ShowEffect("VP_vfx_time_attack_respawn", Object().Position()))
        light->Get<RespawnEffectComponent>()->SetPlayerRef(GetPlayerRef());
}

// Called when this runner has died. Adds to the skill gauges of the other runners.
void OVHeroController::RewardOthersForDeath() const {
    for (const OVHeroController* hero : AgentManager::AllAgents())
        if (hero != this)
            SkillManager::RecoveryGauge(hero->GetPlayerRef(), hero->DataID,
                hero->Stats().GetValue(StatType::SkillRecoveryOnEnemyDead));
}

}  // namespace Orvanta
