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

// -------------------------------------------------------------------------------- spawn and despawn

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
    _shownHitTimer = {};
    _lastAttacker = {};
    EndStatusEffects();
}

PlayerRef Agent::GetPlayerRef() const {
    return NetObject() ? NetObject()->InputAuthority() : PlayerRef();
}

NetworkId Agent::GetNetworkId() const {
    return NetObject() ? NetObject()->Id() : NetworkId();
}

// -------------------------------------------------------------------------------------------- health

bool Agent::IsActivated() const {
    return IsSpawned() && Object().Active() && (State == NetState::Active || State == NetState::Groggy);
}

bool Agent::IsDead() const {
    return IsSpawned() && Object().Active() && State == NetState::Dead;
}

// Returns true if a hit should be shown now. A client shows only one hit within `maxLatency`. The reason is
// that a hit makes the agent invincible for a moment, but the client learns this from the authority later.
bool Agent::ShouldShowHit() {
    constexpr float maxLatency = 0.5f;  // seconds
    if (HasStateAuthority()) return true;
    if (!_shownHitTimer.ExpiredOrNotRunning()) return false;
    _shownHitTimer = TickTimer::FromSeconds(maxLatency);
    return true;
}

bool Agent::IsTargetOn() const {
    return Object().Active() && !HasNetworkBuff(BuffType::Stealth);
}

void Agent::ApplyDamage(PlayerRef attacker, float damage, bool showText) {
    CurrentHp = std::max(0.f, CurrentHp - damage);
    _lastAttacker = attacker;
    if (Participant* victim = PlayerManager::Get(GetPlayerRef())) victim->PlayData.TotalDamageTaken += damage;
    if (Participant* dealer = PlayerManager::Get(attacker)) dealer->PlayData.TotalDamageDealt += damage;
    constexpr Color red{1, 0, 0, 1};
    if (damage > 1 && showText) ShowNumber("-{0}", damage, red);
    UpdateHpUI();
}

// Called when the health has changed. Healing can exceed the maximum health, which this function corrects.
void Agent::OnCurrentHpChanged(float, float) {
    CurrentHp = std::min<float>(CurrentHp, Stats().GetValue(StatType::MaxHp));
    UpdateHpUI();
}

// Shows a text over an agent's head, on all peers.
class OverheadText final : public NetworkBehaviour {
    void Show(const NetworkText<16>& text, Color color) {
        constexpr float height = 5, seconds = 1;
        const Vector3 position = Object().Get<Agent>()->EffectTransform().Position();
        WorldEffectTextUIEvent::Trigger(
            WorldEffectTextUIEvent::E::Show, position + Vector3::Up() * height, text, color, seconds);
    }

public:
    RemoteCall<&OverheadText::Show> RPC_Show{this, From::Authority, To::All};
};
REGISTER_COMPONENT(OverheadText)

void Agent::ShowNumber(std::string_view format, float number, Color color) const {
    if (const OverheadText* text = Object().Get<OverheadText>())
        text->RPC_Show(Format(format, int(number)), color);
}

// -------------------------------------------------------------------------------- motion and animation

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
    GameObject* drawn = _cc->DrawnObject();
    return drawn ? *drawn : Object();
}

// Sets a parameter of the animator. Does nothing while a client repeats past ticks to correct its prediction.
void Agent::SetBool(AnimatorKey parameter, bool value) {
    if (_animator && !Runner().IsRerunningTicks()) _animator->Set(parameter, value);
}

void Agent::OnActiveAnimatorChanged() {
    if (_animator) _animator->SetEnabled(ActiveAnimator);
}

}  // namespace Orvanta
