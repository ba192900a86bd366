#pragma once

#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string_view>

#include "animation/AnimatorKey.h"
#include "core/Color.h"
#include "effects/status/BuffList.h"
#include "effects/status/NetworkActionData.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/TickTimer.h"
#include "simulation/actor/ObjectStates.h"

namespace Orvanta {

class Animator;
class BaseStatusEffect;
class OVNetworkCharacterController;
class StatsStorage;

// Whoever acts in a race: a hero (OVHeroController) or a creature of the level (BaseNpc). Whoever hits, throws or carries
// one needn't know which:
//
//     Agent.cpp               who it is, its life and health
//     AgentStatusEffects.cpp  buffs and damage
//     AgentStats.cpp          its numbers, and how it moves by them
class Agent : public NetworkBehaviour {
public:
    Replicated<NetState> State{this, "State", &Agent::OnStateChanged};
    Replicated<Milli> CurrentHp{this, "CurrentHp", &Agent::OnCurrentHpChanged};
    Replicated<bool> Controllable{this, "Controllable"};  // does what its player wants
    Replicated<bool> ActiveAnimator{this, "ActiveAnimator", &Agent::OnActiveAnimatorChanged};
    Replicated<ObjectConditions> ConditionState{this, "ConditionState", &Agent::OnConditionStateChanged};
    Replicated<MovementStates> MovementState{
        this, "MovementState", &Agent::OnMovementStateChanged, ComputedBy::Movement};
    ReplicatedDictionary<int, NetworkActionData, 17> _networkStatusEffects{
        this, "_networkStatusEffects", &Agent::OnStatusEffectsChanged};

    std::function<void(int buffId)> OnAddBuffAction;

    // --- who it is
    PlayerRef GetPlayerRef() const;                       // creatures have numbers of their own, from 100 on
    NetworkId GetNetworkId() const;                       // none before it is spawned
    virtual bool IsNpc() const { return false; }          // a creature
    bool IsLocal() const { return HasInputAuthority(); }  // this peer's player controls it
    virtual bool IsValid() const { return NetworkBehaviour::IsValid(); }  // a creature must live, too
    OVNetworkCharacterController& NetworkCC() const { return *_cc; }
    Animator* GetAnimator() const { return _animator.Get(); }  // none before a creature has its model
    GameObject& EffectTransform() const;                       // where its effects are shown

    // --- life and health
    bool IsActivated() const;  // lives and takes part
    bool IsDead() const;
    bool IsTargetOn() const;  // can be aimed at
    virtual void OnDead() = 0;
    bool IsHurtAnew();  // by what touches it now; false for a client that has just shown it
    void ApplyDamage(PlayerRef attacker, float damage, bool showText);  // whatever protects it
    virtual void RecoveryHp(float /*hp*/) {}                            // creatures don't heal

    // --- motion
    Vector3 Velocity() const;
    bool IsGrounded() const;
    Vector2 InputDirection() const;                   // where it wants to go
    virtual void CancelWire(bool /*releaseWire*/) {}  // if it hangs on one
    void SetBool(AnimatorKey parameter, bool value);

    // --- its numbers: there from the spawn on
    StatsStorage& Stats() const { return *_statsStorage; }
    void UpdateStats();  // takes over what has changed

    // --- buffs and damage, on the authority
    void ApplyEffects(const BuffList& buffs, PlayerRef attacker = {}, float damage = 0, int targetLayer = 0);
    virtual void ApplyStatusEffect(const ObjectActionData& data, std::unique_ptr<BaseStatusEffect> effect);
    void RemoveStatusEffect(int buffId);
    void RemoveStatusEffect(BuffType type);  // the first of that type
    bool HasStatusEffect(int buffId) const { return GetStatusEffect(buffId); }
    BaseStatusEffect* GetStatusEffect(int buffId) const;
    BaseStatusEffect* GetStatusEffect(std::span<const BuffType> types) const;  // the first of these
    // The id of the buff that blocks; 0 if none does.
    int TryBlockStatusEffect(const BuffData& toBlock) const;
    int TryBlockDamage() const;

    // --- buffs, on all peers
    bool HasNetworkBuff(BuffType type) const;
    virtual void ShowBuff(BuffType /*type*/, bool /*on*/) {}  // on its own body: see-through, blinking

protected:
    Agent();
    ~Agent() override;
    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;

    virtual void OnStateChanged() {}
    virtual void OnCurrentHpChanged(float before, float now);
    virtual void OnConditionStateChanged() {}
    virtual void OnMovementStateChanged(MovementStates /*before*/, MovementStates /*now*/) {}
    virtual void UpdateHpUI() {}
    void ShowNumber(std::string_view form, float number, Color color) const;  // over its head

    // It moves by these from now on, and by the constants of the tables.
    void SetStats(std::shared_ptr<StatsStorage> stats);

    virtual bool CanBeHit() const { return true; }
    // What a buff does to it.
    virtual std::unique_ptr<BaseStatusEffect> NewStatusEffect(const BuffData& buff) const;
    bool TickStatusEffects();           // false if one of them holds it
    bool IsHeldByStatusEffect() const;  // the same, without a tick
    bool IsStatusInputBlocked() const;  // the same, as all peers know it
    std::vector<int> HeldBuffs() const;

    Ref<OVNetworkCharacterController> _cc;
    Ref<Animator> _animator;
    PlayerRef _lastAttacker;
    TickTimer _justHurt;

private:
    void OnActiveAnimatorChanged();
    void OnStatusEffectsChanged();
    void ErasePrevEffect(BuffType comes, float damage);
    std::unique_ptr<BaseStatusEffect> InitStatusEffect(const BuffData& buff, const ObjectActionData& data);
    void EndStatusEffects();
    template <class Predicate>
    bool HasNetworkBuff(const Predicate& isWanted) const;

    std::shared_ptr<StatsStorage> _statsStorage;
    // Live on the authority, by their buffs, in the order in which they came.
    using HeldEffect = std::pair<int, std::unique_ptr<BaseStatusEffect>>;
    std::vector<HeldEffect> _statusEffects;
    std::vector<std::unique_ptr<BaseStatusEffect>> _endedStatusEffects;  // since the last tick
    struct ShownBuff {
        NetworkActionData Data;
        Ref<GameObject> Object;  // none if it shows in another way
    };
    std::map<int, ShownBuff> _shownBuffs;  // on this peer
};

// None if there is no such agent.
Agent* FindAgent(const NetworkRunner& runner, NetworkId id);
Agent* FindAgent(PlayerRef player);

}  // namespace Orvanta
