/*
 * Takes an agent from losing health to being groggy or dead, and then to what the other players
 * get from its death. ApplyDamage only lowers CurrentHp; OnCurrentHpChanged detects that it has
 * reached zero and hands over to OnHpGone, which tries a resurrection before it calls OnDead.
 * OnDead records the death and sets State, while the collider, sound and despawn follow in
 * OnStateChanged. State therefore works as the guard that keeps one death from being handled
 * twice.
 */
#include "collision/Collider.h"
#include "data/buffs/BuffData.h"
#include "data/heroes/HeroLevelData.h"
#include "foundations/DebugPrint.h"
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
#include "ports/Controls.h"
#include "ports/Sounds.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/actor/OVNetworkObjectController.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsManager.h"

namespace Orvanta {

bool OVNetworkObjectController::IsActivated() const {
    return Object().Active() && (State == NetState::Active || State == NetState::Groggy);
}

// Not the opposite of IsActivated: for an inactive object both return false.
bool OVNetworkObjectController::IsDead() const {
    return Object().Active() && _objectReady && State == NetState::Dead;
}

bool OVNetworkObjectController::IsTargetOn() const {
    return Object().Active() && !HasNetworkBuff(BuffType::Stealth);
}

// ------------------------------------------------------------------------------------------ health

void OVNetworkObjectController::ApplyDamage(PlayerRef attacker, float damage, bool) {
    // Stops at zero: 30 health and 50 damage leave 0, not -20.
    CurrentHp = std::max(0.f, CurrentHp - damage);
    // Kept for BecomeGroggy, which credits this player if the agent becomes groggy.
    _lastAttacker = attacker;
}

void OVNetworkObjectController::OnCurrentHpChanged(float before, float now) {
    const float most = Stats().GetValue(StatType::MaxHp), lost = before - now;
    // Only a real loss below the maximum counts as a hit. If the maximum is 100 and health is
    // corrected from 120 to 100, `lost` is 20, but `now < most` is false, so no hit effect is
    // shown.
    if (before > 0 && lost > 0.1f && now < most) {
        HitEffect();
        if (OnDamageAction) OnDamageAction(lost);
    }
    // Needs a step from above zero to zero, so health that was already gone starts nothing. The
    // check of State matters because OnStateChanged itself sets CurrentHp to 0 for a dead agent.
    if (before > 0 && now <= 0 && State != NetState::Dead) return OnHpGone();
    CurrentHp = std::min<float>(CurrentHp, most);
    UpdateHpUI();
}

void OVNetworkObjectController::OnHpGone() {
    // Others see only that he has the buff; the authority tells what became of him.
    if (HasNetworkBuff(BuffType::SelfResurrection) && !HasStateAuthority()) return;
    static constexpr BuffType resurrection[] = {BuffType::SelfResurrection};
    // If Resurrect returns true, the agent's death ends here. Without the effect, or if it returns
    // false, the normal course goes on.
    if (IStatusEffect* effect = GetStatusEffect(resurrection); effect && effect->Resurrect()) return;
    // In the editor a respawn is requested instead, and OnDead is not reached, so State does not
    // become Dead here.
    if (GameSceneManager::IsEditorScene())
        return UserLevelEditorEvent::Trigger(UserLevelEditorEvent::E::Respawn);
    // Without an activated save point the reset is a hard one. The flag is set before OnDead,
    // because that reports the death to the game mode.
    if (IPlayer* player = PlayerManager::Get(_playerRef))
        player->SetIsHardReset(!SavePointManager::GetActivatedSavePoint(_playerRef));
    OnDead();
}

// ------------------------------------------------------------------------------------------- death

void OVNetworkObjectController::OnDead() {
    DebugPrint::Log(
        "OnDead", "Agent {0} is dead at {1} at tick {2}", _playerRef, Object().Position(), Runner().Tick());
    // The last one standing has won.
    const IAgent* last = AgentManager::AgentsAlive() == 1 ? AgentManager::GetFirstAliveAgent() : nullptr;
    const bool isOver = last && last->IsLocal() && GameModeManager::Instance().ModeType() == ModeType::Main;
    // A repeated call stops here, so the items are cleared and the death is reported once. State
    // is set before the reports, so a call back into OnDead from one of them also ends here.
    if (isOver || State == NetState::Dead) return;
    State = NetState::Dead;
    ItemSlots.Clear();
    GameModeManager::Instance().OnPlayerDead(_playerRef);
    PlatformObjectEvent::Trigger(PlatformObjectEvent::E::Dead, _playerRef);
}

// Lets the caller choose the kind of reset. Unlike OnHpGone, it looks neither at save points nor
// at a resurrection buff.
void OVNetworkObjectController::OnDeathWanted(bool isHardReset) {
    if (IPlayer* player = PlayerManager::Get(_playerRef)) player->SetIsHardReset(isHardReset);
    OnDead();
}

void OVNetworkObjectController::DespawnObject() {
    if (_objectReady && HasStateAuthority()) Runner().Despawn(NetObject());
}

void OVNetworkObjectController::OnStateChanged() {
    switch (State) {
        case NetState::Active:
            ConditionState = ObjectConditions::Normal;
            _collider->SetEnabled(true);
            break;
        case NetState::Groggy:
            // Left to the authority, since BecomeGroggy applies a buff and credits the attacker.
            if (HasStateAuthority()) BecomeGroggy();
            break;
        case NetState::Dead:
            ConditionState = ObjectConditions::Dead;
            _collider->SetEnabled(false);
            // An agent can die with health left, for example through OnDeathWanted.
            CurrentHp = 0;
            Sounds->Play(10, Object().Position(), SameClipPlayType::Skip);
            // Comes last, after the sound has used the object's position.
            DespawnObject();
            break;
        default:
            break;
    }
}

void OVNetworkObjectController::BecomeGroggy() {
    const HeroLevelData* hero = DataManager::GetHeroLevelData(DataID, Level);
    // Without level data there is no groggy buff to apply, so the movement state and _lastAttacker
    // stay as they are.
    if (!hero) return;
    ObjectActionData groggy;
    groggy.TargetId = GetNetworkId();
    groggy.BuffId = hero->GroggyBuffId;
    groggy.StartTick = Runner().Tick();
    groggy.EndTick = AfterSeconds(hero->GroggyDuration);
    MovementState = MovementStates::Groggy;
    ApplyEffects({{&DataManager::Buffs[hero->GroggyBuffId], groggy}}, PlayerRef::FromId(0));
    // Empties _lastAttacker while reading it, so that the same hit isn't credited again when the
    // agent next becomes groggy.
    if (const PlayerRef attacker = std::exchange(_lastAttacker, {}))
        GamePlayDataManager::Instance().UpdateGamePlayData(attacker, MissionType::GroggyEnemy,
            {MissionMeasureType::Count, 1, {{MissionPropertyType::TargetCount, 1}}});
}

// What the others see, hear and get when he is gone.
void OVNetworkObjectController::MournDeath() {
    if (DeadZoneController* zone = DeadZoneController::Instance->Get()) zone->OnDeadEffect(Object());
    if (GameModeManager::Instance().ModeType() == ModeType::TimeAttack)
        ShowEffect("VP_vfx_time_attack_respawn", Object().Position());

    const IPlayer* player = PlayerManager::Get(_playerRef);
    const bool isOwn = player && player == PlayerManager::Local();
    if (isOwn) Controls->Haptic("OwnerDead");
    const IGamePhaseManager* phases = OV::GamePhaseManager->Get();
    // Sent by the authority alone, and only for a player with no lives left while a further round
    // is still to come.
    if (player && player->GetLife() == 0 && phases && !phases->IsLastRound() && HasStateAuthority())
        InGameRaceResultSyncEvent::Trigger({_playerRef}, true);
    // The owner's client is done here. The authority goes on even for its own player, because the
    // loop below also serves the other heroes.
    if (isOwn && !HasStateAuthority()) return;

    const IPlayer* local = PlayerManager::Local();
    if (local && AgentManager::Get(local->GetPlayerRef())) Controls->Haptic("TargetDead");
    // Each other hero recovers by its own stat, not by one of the dead agent. The cast skips
    // agents of other classes.
    for (const IAgent* other : AgentManager::AllAgents())
        if (const auto* hero = dynamic_cast<const OVNetworkObjectController*>(other); hero && hero != this)
            SkillManager::RecoveryGauge(hero->GetPlayerRef(), hero->DataID,
                hero->Stats().GetValue(StatType::SkillRecoveryOnEnemyDead));
}

}  // namespace Orvanta
