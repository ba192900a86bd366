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

// A runner (OVHeroController) or a creature (BaseNpc). Code that hits, throws or carries an agent needn't
// know which of them it is.
//
//     Agent.cpp               identity and health
//     AgentStatusEffects.cpp  buffs and damage
//     AgentStats.cpp          stats, and the movement values that depend on them
class Agent : public NetworkBehaviour {
public:
    Replicated<NetState> State{this, "State", &Agent::OnStateChanged};
    Replicated<Milli> CurrentHp{this, "CurrentHp", &Agent::OnCurrentHpChanged};
    Replicated<bool> Controllable{this, "Controllable"};  // if false, the player's input is ignored
    Replicated<bool> ActiveAnimator{this, "ActiveAnimator", &Agent::OnActiveAnimatorChanged};
    Replicated<ObjectConditions> ConditionState{this, "ConditionState", &Agent::OnConditionStateChanged};
    Replicated<MovementStates> MovementState{
        this, "MovementState", &Agent::OnMovementStateChanged, ComputedBy::Movement};
    ReplicatedDictionary<int, NetworkActionData, 17> _networkStatusEffects{
        this, "_networkStatusEffects", &Agent::OnStatusEffectsChanged};

    std::function<void(int buffId)> OnAddBuffAction;

    // --- identity
    PlayerRef GetPlayerRef() const;  // creatures have ids of their own, from 100 on
    NetworkId GetNetworkId() const;  // empty unless the agent is spawned
    virtual bool IsNpc() const { return false; }
    bool IsLocal() const { return HasInputAuthority(); }                  // controlled by this peer's player
    virtual bool IsValid() const { return NetworkBehaviour::IsValid(); }  // false for a dead creature
    OVNetworkCharacterController& NetworkCC() const { return *_cc; }
    Animator* GetAnimator() const { return _animator.Get(); }  // null if the agent has none
    GameObject& EffectTransform() const;  // the object at which effects on the agent are shown

    // --- health
    bool IsActivated() const;  // alive, which includes Groggy
    bool IsDead() const;
    bool IsTargetOn() const;  // true if effects can aim at the agent
    virtual void OnDead() = 0;
    // Called when the agent is hit. Returns true if the effects of the hit must be shown: on the authority
    // always, on a client at most once per half a second.
    bool ShouldShowHit();
    void ApplyDamage(PlayerRef attacker, float damage, bool showText);  // ignores shields
    virtual void RecoveryHp(float /*hp*/) {}                            // does nothing for creatures

    // --- motion
    Vector3 Velocity() const;
    bool IsGrounded() const;
    Vector2 InputDirection() const;                           // the direction in which the agent steers
    virtual void CancelWire(bool /*releaseWire*/ = false) {}  // does nothing without a wire
    void SetBool(AnimatorKey parameter, bool value);

    // --- stats
    StatsStorage& Stats() const { return *_statsStorage; }
    void UpdateStats();  // copies the stats that affect movement to the mover

    // --- buffs and damage. Only the authority has the status effects.

    // Hits the agent with damage and buffs. `attackerLayer` only matters if the attacker is a creature: some
    // shields reward their owner for blocking one.
    void ApplyEffects(
        const BuffList& buffs, PlayerRef attacker = {}, float damage = 0, int attackerLayer = 0);
    virtual void ApplyStatusEffect(const ObjectActionData& data, std::unique_ptr<BaseStatusEffect> effect);
    void RemoveStatusEffect(int buffId);
    void RemoveStatusEffect(BuffType type);  // removes the first status effect of this type
    bool HasStatusEffect(int buffId) const { return GetStatusEffect(buffId); }
    BaseStatusEffect* GetStatusEffect(int buffId) const;
    BaseStatusEffect* GetStatusEffect(std::span<const BuffType> types) const;  // returns the first match
    // Returns the id of the agent's first buff that blocks the new buff `toBlock`, or 0 if none does.
    int TryBlockStatusEffect(const BuffData& toBlock) const;
    // Returns the id of the agent's first buff that blocks damage, or 0 if none does.
    int TryBlockDamage() const;

    // --- buffs, known to all peers
    bool HasNetworkBuff(BuffType type) const;
    virtual void ShowBuff(BuffType /*type*/, bool /*on*/) {}  // changes the look of the agent's model

protected:
    Agent();
    ~Agent() override;
    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;

    virtual void OnStateChanged() {}
    virtual void OnCurrentHpChanged(float previous, float current);
    virtual void OnConditionStateChanged() {}
    virtual void OnMovementStateChanged(MovementStates /*previous*/, MovementStates /*current*/) {}
    virtual void UpdateHpUI() {}
    // Shows a number over the agent's head, on all peers.
    void ShowNumber(std::string_view format, float number, Color color) const;

    // Replaces the agent's stats. Also updates the values for the agent's movement, which depend on the stats
    // and on constants from the tables.
    void SetStats(std::shared_ptr<StatsStorage> stats);

    virtual bool CanBeHit() const { return true; }
    // Creates the status effect of a buff.
    virtual std::unique_ptr<BaseStatusEffect> NewStatusEffect(const BuffData& buff) const;
    bool TickStatusEffects();              // returns false if a status effect blocks the agent's actions
    bool IsBlockedByStatusEffect() const;  // true if a status effect blocks the agent's actions
    bool IsStatusInputBlocked() const;     // true if a replicated buff blocks the agent's input
    std::vector<int> AppliedBuffs() const;

    Ref<OVNetworkCharacterController> _cc;
    Ref<Animator> _animator;
    PlayerRef _lastAttacker;
    TickTimer _shownHitTimer;

private:
    void OnActiveAnimatorChanged();
    void OnStatusEffectsChanged();
    float ReduceDamage(float damage) const;
    void ErasePrevEffect(BuffType newBuff, float damage);
    std::unique_ptr<BaseStatusEffect> InitStatusEffect(const BuffData& buff, const ObjectActionData& data);
    void EndStatusEffects();
    template <class Predicate>
    bool HasNetworkBuff(const Predicate& isWanted) const;

    std::shared_ptr<StatsStorage> _statsStorage;
    struct AppliedEffect {
        int buffId;
        std::unique_ptr<BaseStatusEffect> effect;
    };
    std::vector<AppliedEffect> _statusEffects;  // in the order in which they were applied
    // Status effects that have ended. They are destroyed in the next tick, because one of their own functions
    // may have ended them.
    std::vector<std::unique_ptr<BaseStatusEffect>> _effectsToDestroy;
    struct ShownBuff {
        NetworkActionData Data;
        Ref<GameObject> Object;  // null if the buff is shown without an object
    };
    std::map<int, ShownBuff> _shownBuffs;  // by buff id; what this peer shows
};

// Return null if there is no such agent.
Agent* FindAgent(const NetworkRunner& runner, NetworkId id);
Agent* FindAgent(PlayerRef player);

}  // namespace Orvanta
