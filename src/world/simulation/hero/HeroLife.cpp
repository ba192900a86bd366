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

void OVHeroController::OnCurrentHpChanged(float previousHp, float hp) {
    constexpr float minShownDamage = 0.1f;
    const float lostHp = previousHp - hp;
    // Healing can raise the health above its maximum for a moment. Taking away the excess isn't damage.
    const bool lostOnlyExcess = hp >= Stats().GetValue(StatType::MaxHp);
    if (previousHp > 0 && lostHp > minShownDamage && !lostOnlyExcess) {
        HitEffect();
        if (OnDamageAction) OnDamageAction(lostHp);
    }
    const bool isDepleted = previousHp > 0 && hp <= 0 && State != NetState::Dead;
    if (isDepleted) return OnHealthDepleted();
    Agent::OnCurrentHpChanged(previousHp, hp);
}

// Heals the runner. If the health then exceeds its maximum, OnCurrentHpChanged corrects that.
void OVHeroController::RecoveryHp(float hp) {
    if (CurrentHp >= Stats().GetValue(StatType::MaxHp)) return;
    CurrentHp = CurrentHp + hp;
    constexpr Color green{0, 1, 0, 1};
    ShowNumber("{0}", hp, green);
    UpdateHpUI();
}

// Called on all peers. Resurrects or kills the runner. In a crown chase, the runner doesn't die, but is
// unable to act for a moment (Groggy).
void OVHeroController::OnHealthDepleted() {
    // The buff SelfResurrection can save the runner. Only the authority finds out whether it does, so clients
    // do nothing if the runner has this buff.
    if (HasNetworkBuff(BuffType::SelfResurrection) && !HasStateAuthority()) return;
    static constexpr BuffType resurrectionTypes[] = {BuffType::SelfResurrection};
    BaseStatusEffect* resurrection = GetStatusEffect(resurrectionTypes);
    if (resurrection && resurrection->Resurrect()) return;
    if (GameSceneManager::IsEditorScene())
        return UserLevelEditorEvent::Trigger(UserLevelEditorEvent::E::Respawn);
    const bool isCrownChase = GameModeManager::Instance().ModeType() == ModeType::CrownChaser;
    // SavePointManager::Kill calls OnDead. Before that, it stores whether the player's next runner starts at
    // a save point.
    if (!isCrownChase) return SavePointManager::Kill(*this);
    if (HasStateAuthority()) State = NetState::Groggy;
}

// ------------------------------------------------------------------------------------------- death

static void LogDeath(const OVHeroController& deadRunner) {
    DebugPrint::Log("OnDead", "Agent {0} is dead at {1} at tick {2}", deadRunner.GetPlayerRef(),
        deadRunner.Object().Position(), deadRunner.Runner().Tick());
    for (const OVHeroController* runner : AgentManager::AllAgents())
        if (runner->IsActivated())
            DebugPrint::Log("OnDead", "Agent {0} is still alive at {1}", runner->GetPlayerRef(),
                runner->Object().Position());
}

// Returns true if the local player has won a battle run: their runner is the last one who is alive.
static bool HasLocalPlayerWonBattleRun() {
    if (AgentManager::AgentsAlive() != 1) return false;
    const OVHeroController* lastRunner = AgentManager::GetFirstAliveAgent();
    return lastRunner && lastRunner->IsLocal() && GameModeManager::Instance().ModeType() == ModeType::Main;
}

// Kills the runner, unless the runner is dead already. When the local player's runner is the last one in a
// battle run, it can't die any more, because the player has won.
void OVHeroController::OnDead() {
    LogDeath(*this);
    if (HasLocalPlayerWonBattleRun() || State == NetState::Dead) return;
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

// Gives the runner a buff that makes it unable to act for a moment. In missions, the runner's last attacker
// gets the credit for this.
void OVHeroController::BecomeGroggy() {
    const HeroLevelData* hero = DataManager::GetHeroLevelData(DataID, Level);
    if (!hero) return;
    MovementState = MovementStates::Groggy;
    LoseCrown();
    const int buffId = hero->GroggyBuffId;
    const auto data = ObjectActionData::Lasting(hero->GroggyDuration, buffId, /*target=*/GetNetworkId());
    ApplyEffects({{&DataManager::Buffs[buffId], data}});
    if (_lastAttacker)
        GamePlayDataManager::Instance().UpdateGamePlayData(_lastAttacker, MissionType::GroggyEnemy,
            {.MeasureType = MissionMeasureType::Count,
                .MeasureValue = 1,
                .Properties = {{MissionPropertyType::TargetCount, 1}}});
    _lastAttacker = {};
}

// Returns true if the player has lost the last life, and the match goes on without the player.
static bool IsOutEarly(const Participant* player) {
    const IGamePhaseManager* phases = OV::GamePhaseManager->Get();
    const bool isOut = player && player->Life == 0;
    if (!isOut || !phases) return false;
    const bool isMatchDecided = phases->IsLastRound();  // too few players are left for another round
    return !isMatchDecided;
}

// Shakes the camera and vibrates the gamepad when a runner has died. Players without a runner only watch, so
// they don't feel the deaths of others.
static void LetLocalPlayerFeelDeath(PlayerRef deadPlayer) {
    const Participant* localPlayer = PlayerManager::Local();
    if (!localPlayer) return;
    const bool isOwnRunner = localPlayer == PlayerManager::Get(deadPlayer);
    const bool hasRunner = AgentManager::Get(localPlayer->GetPlayerRef());
    if (isOwnRunner)
        Controls->Haptic("OwnerDead");
    else if (hasRunner)
        Controls->Haptic("TargetDead");
}

// Called on all peers when a dead runner is despawned. The authority also rewards the other runners. If the
// player has lost the last life while the match goes on, the authority sends the player's result.
void OVHeroController::ShowDeathAndRewardOthers() {
    ShowDeathEffects();
    LetLocalPlayerFeelDeath(GetPlayerRef());
    if (!HasStateAuthority()) return;
    constexpr bool isRetire = true;  // the race goes on without the player
    if (IsOutEarly(PlayerManager::Get(GetPlayerRef())))
        InGameRaceResultSyncEvent::Trigger({GetPlayerRef()}, isRetire);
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
