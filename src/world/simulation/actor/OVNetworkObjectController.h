#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string_view>

#include "animation/AnimatorKey.h"
#include "effects/items/NetworkedItemSlot.h"
#include "effects/status/IStatusEffect.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/ReplicatedList.h"
#include "network/TickTimer.h"
#include "simulation/actor/IAgent.h"
#include "tasks/Routine.h"

namespace Orvanta {

class Collider;
class IPlayer;
class NetworkAnimator;
class OVObject;
class StatsStorage;
class WireAbility;
struct MoverHit;

// What all runners share: their life, health, buffs, item and parry, and what they do at the moment. Heroes are
// its only kind. Its parts have a file each:
//
//     OVNetworkObjectController.cpp   the runner's parts and how he comes and goes
//     AgentLife.cpp                   health, life and death
//     AgentData.cpp                   what he takes from the tables and from his stats
//     AgentMotion.cpp                 what he does, how it looks, and what he can be told to do
//     AgentCollisions.cpp             what he runs into
//     AgentStatusEffects.cpp          buffs and damage
//     AgentItems.cpp, AgentParry.cpp  his power-up and his parry
class OVNetworkObjectController : public NetworkBehaviour, public IAgent {
public:
    Replicated<NetState> State{this, "State", &OVNetworkObjectController::OnStateChanged};
    ReplicatedDictionary<int, NetworkActionData, 17> _networkStatusEffects{
        this, "_networkStatusEffects", &OVNetworkObjectController::OnStatusEffectsChanged};
    Replicated<int> DataID{this, "DataID"};  // his hero
    Replicated<int> Level{this, "Level"};
    Replicated<Milli> CurrentHp{this, "CurrentHp", &OVNetworkObjectController::OnCurrentHpChanged};
    Replicated<TickTimer> ItemCoolDownTimer{this, "ItemCoolDownTimer"};
    ReplicatedList<NetworkedItemSlot, 1> ItemSlots{
        this, "ItemSlots", &OVNetworkObjectController::OnItemSlotChanged};
    Replicated<Milli> ParryGauge{this, "ParryGauge"};
    Replicated<TickTimer> ParryCooldownTimer{this, "ParryCooldownTimer"};
    Replicated<bool> ActiveAnimator{
        this, "ActiveAnimator", &OVNetworkObjectController::OnActiveAnimatorChanged};
    Replicated<ObjectConditions> ConditionState{
        this, "ConditionState", &OVNetworkObjectController::OnConditionStateChanged};
    Replicated<MovementStates> MovementState{
        this, "MovementState", &OVNetworkObjectController::OnMovementStateChanged, ComputedBy::Movement};

    std::function<void(float lostHp)> OnDamageAction;
    std::function<void(int buffId)> OnAddBuffAction;
    std::function<void()> MovementStateChangedAction;
    std::function<void()> OnDisableAction;

    // --- who he is
    GameObject& Object() const override { return Component::Object(); }
    NetworkObject* NetObject() const override { return NetworkBehaviour::NetObject(); }
    bool IsValid() const override { return NetworkBehaviour::IsValid(); }
    PlayerRef GetPlayerRef() const override { return _playerRef; }
    void SetPlayerRef(PlayerRef player);
    bool IsLocal() const override { return IsSpawned() && HasInputAuthority(); }
    OVObject* Actor() const { return _ovObject.Get(); }
    OVNetworkCharacterController* NetworkCC() const override { return _cc.Get(); }
    Animator* GetAnimator() const override { return _animator.Get(); }
    GameObject* EffectTransform() const override;
    OrbAcquireDelayTimer* GetOrbAcquireDelayTimer() const override;

    // --- life and health: AgentLife.cpp
    NetState GetState() const override { return State; }
    bool IsActivated() const override;
    bool IsDead() const override;
    bool IsTargetOn() const override;
    float GetCurrentHp() const override { return CurrentHp; }
    void SetCurrentHp(float hp) override { CurrentHp = hp; }
    void ApplyDamage(PlayerRef attacker, float damage, bool showText) override;
    void OnDead() override;
    void DespawnObject() override;
    void ResetController() { State = NetState::Active; }  // he is no longer groggy

    // Asks the authority for this runner's death, as whoever restarts does. Hard: from the start, not the save
    // point.
    void OnDeathWanted(bool isHardReset);
    RemoteCall<&OVNetworkObjectController::OnDeathWanted> RPC_OnDead{
        this, From::InputAuthority, To::Authority};

    // --- data: AgentData.cpp
    virtual void UpdateData();  // everything that hangs on his hero and level
    void UpdateStats() override;
    StatsStorage& Stats() const { return *_statsStorage; }  // there from the spawn on

    // --- motion: AgentMotion.cpp
    Vector3 Velocity() const;
    Vector3 InputDirection() const override;
    bool IsGrounded() const;
    bool IsParrying() const { return MovementState == MovementStates::Parrying; }
    bool IsJumping() const;
    bool Flippable() const;  // not on the wire
    MovementStates GetMovementState() const override { return MovementState; }
    void SetMovementState(MovementStates state) override { MovementState = state; }
    ObjectConditions GetConditionState() const override { return ConditionState; }
    void SetConditionState(ObjectConditions condition) override { ConditionState = condition; }
    bool GetActiveAnimator() const override { return ActiveAnimator; }
    void SetActiveAnimator(bool on) override { ActiveAnimator = on; }
    // Everybody sees a trigger of the authority; whoever controls the runner sees it at once.
    void SetTrigger(AnimatorKey trigger);
    void SetBool(AnimatorKey parameter, bool value);
    void ShootWire();
    void CancelWire(bool releaseWire) override;
    void ForceJump();

    // --- buffs and damage: AgentStatusEffects.cpp
    void ApplyEffects(
        const BuffList& buffs, PlayerRef attacker = {}, float damage = 0, int targetLayer = 0) override;
    void ApplyStatusEffect(const ObjectActionData& data, std::unique_ptr<IStatusEffect> effect) override;
    void RemoveStatusEffect(int buffId) override;
    void RemoveStatusEffect(BuffType type) override;
    bool HasStatusEffect(int buffId) const override;
    IStatusEffect* GetStatusEffect(int buffId) const;
    IStatusEffect* GetStatusEffect(std::span<const BuffType> types) const override;
    int TryBlockStatusEffect(const BuffData& toBlock) const override;
    int TryBlockDamage() const override;
    bool HasNetworkBuff(BuffType type) const;

    // --- items and parry: AgentItems.cpp, AgentParry.cpp
    bool FullItem() const { return !ItemSlots.Empty(); }
    bool CanUseItem() const;
    virtual void AcquireItem(int itemId, int itemLevel);
    void SetItem(const ItemData& item, int itemLevel, bool reuseItem) override;
    void DecreaseItemCount() override;
    void UseParry();
    struct ParryState {
        int UsableCount = 0;
        float RecoveryRatio = 0, CooldownRatio = 0;
    };
    ParryState GetParryState() const;

    // --- what heroes show: OVHeroController
    virtual void HitEffect() {}
    virtual void BlinkEffect() {}
    virtual void LifeOrbAcquisitionEffect() {}
    virtual void ManaOrbAcquisitionEffect() {}

protected:
    void OnCreated() override;
    void OnMoverHit(const MoverHit& hit) override;
    void Spawned() override;
    void Despawned() override;
    virtual void InitState();
    virtual void UpdateHpUI() {}

    virtual void OnStateChanged();
    void OnHpGone();
    void BecomeGroggy();
    void MournDeath();
    void OnCurrentHpChanged(float before, float now);
    void OnActiveAnimatorChanged();
    void OnConditionStateChanged();
    void OnMovementStateChanged(MovementStates before, MovementStates now);
    Routine DelayChangeCondition(ObjectConditions condition);
    void OnStatusEffectsChanged();
    virtual void OnItemSlotChanged();

    bool UseJump();
    void HitOnWire(Vector3 normal);
    bool IsInAir() const;
    virtual void UseItem();
    bool IsStatusInputBlocked() const;
    void TickItemSlot();                // its cool-down
    bool TickStatusEffects();           // false if one of them holds the runner
    bool IsHeldByStatusEffect() const;  // the same, without a tick
    void RemoveAllStatusEffects();      // as he despawns

    Ref<OVNetworkCharacterController> _cc;
    Ref<Collider> _collider;
    Ref<OVObject> _ovObject;
    Ref<WireAbility> _wireAbility;
    Ref<NetworkAnimator> _nma;
    Ref<Animator> _animator;
    std::shared_ptr<StatsStorage> _statsStorage;
    PlayerRef _playerRef;
    PlayerRef _lastAttacker;
    bool _objectReady = false;  // from the spawn to the despawn
    bool _useSkillAfterUseItem = false;

private:
    void ErasePrevEffect(BuffType comes, float damage);
    std::unique_ptr<IStatusEffect> InitStatusEffect(const BuffData& buff, const ObjectActionData& data);
    std::vector<int> HeldBuffs() const;
    template <class Predicate>
    bool HasNetworkBuff(const Predicate& isWanted) const;
    bool IsParryReady() const;

    // Live on the authority, by their buffs, in the order in which they came.
    using HeldEffect = std::pair<int, std::unique_ptr<IStatusEffect>>;
    std::vector<HeldEffect> _statusEffects;
    std::vector<std::unique_ptr<IStatusEffect>> _endedStatusEffects;  // since the last tick
    struct ShownBuff {
        NetworkActionData Data;
        Ref<GameObject> Object;  // none if it shows in another way
    };
    std::map<int, ShownBuff> _shownBuffs;  // on this peer
};

}  // namespace Orvanta
