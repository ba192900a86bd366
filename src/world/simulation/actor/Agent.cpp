#include "simulation/actor/Agent.h"

#include <algorithm>

#include "agents/npcs/NpcManager.h"
#include "animation/Animator.h"
#include "core/Text.h"
#include "effects/status/BaseStatusEffect.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/records/PlayerPlayData.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

Agent* FindAgent(const NetworkRunner& runner, NetworkId id) {
    const NetworkObject* object = runner.Find(id);
    return object ? object->Object().Get<Agent>() : nullptr;
}

Agent* FindAgent(PlayerRef player) {
    if (OVHeroController* hero = AgentManager::Get(player)) return hero;
    return NpcManager::GetNpc(player);
}

// --------------------------------------------------------------------------------- coming and going

Agent::Agent() : _statsStorage(std::make_shared<StatsStorage>()) {}
Agent::~Agent() = default;

void Agent::OnCreated() {
    _cc = Object().Get<OVNetworkCharacterController>();
}

void Agent::Spawned() {
    State = NetState::Active;
    ConditionState = ObjectConditions::Normal;
    MovementState = MovementStates::Idle;
    OnAddBuffAction = {};
}

void Agent::Despawned() {
    OnAddBuffAction = {};
    _lastAttacker = {};
    EndStatusEffects();
}

PlayerRef Agent::GetPlayerRef() const {
    return NetObject() ? NetObject()->InputAuthority() : PlayerRef();
}

NetworkId Agent::GetNetworkId() const {
    return NetObject() ? NetObject()->Id() : NetworkId();
}

// ----------------------------------------------------------------------------------- life and health

bool Agent::IsActivated() const {
    return IsSpawned() && Object().Active() && (State == NetState::Active || State == NetState::Groggy);
}

bool Agent::IsDead() const {
    return IsSpawned() && Object().Active() && State == NetState::Dead;
}

bool Agent::IsTargetOn() const {
    return Object().Active() && !HasNetworkBuff(BuffType::Stealth);
}

void Agent::ApplyDamage(PlayerRef attacker, float damage, bool showText) {
    CurrentHp = std::max(0.f, CurrentHp - damage);
    _lastAttacker = attacker;
    if (Participant* own = PlayerManager::Get(GetPlayerRef())) own->PlayData.TotalDamageTaken += damage;
    if (Participant* other = PlayerManager::Get(attacker)) other->PlayData.TotalDamageDealt += damage;
    if (damage > 1 && showText) ShowNumber("-{0}", damage, {1, 0, 0, 1});
    UpdateHpUI();
}

void Agent::OnCurrentHpChanged(float, float) {
    CurrentHp = std::min<float>(CurrentHp, Stats().GetValue(StatType::MaxHp));
    UpdateHpUI();
}

void Agent::ShowNumber(std::string_view form, float number, Color color) const {
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, Object().Position() + Vector3::Up() * 5,
        Format(form, int(number)), color, 1);
}

// ------------------------------------------------------------------------------------ motion and looks

Vector3 Agent::Velocity() const {
    return _cc->Velocity;
}

bool Agent::IsGrounded() const {
    return _cc->IsGrounded;
}

Vector2 Agent::InputDirection() const {
    return _cc->InputDirection;
}

GameObject& Agent::EffectTransform() const {
    GameObject* drawn = _cc->Drawn();
    return drawn ? *drawn : Object();
}

void Agent::SetBool(AnimatorKey parameter, bool value) {
    if (_animator && Runner().IsForward()) _animator->Set(parameter, value);
}

void Agent::OnActiveAnimatorChanged() {
    if (_animator) _animator->SetEnabled(ActiveAnimator);
}

}  // namespace Orvanta
