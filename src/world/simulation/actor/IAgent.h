#pragma once

#include <span>

#include "core/Vector.h"
#include "effects/status/BuffList.h"
#include "simulation/actor/INetworked.h"
#include "simulation/actor/ObjectStates.h"

namespace Orvanta {

class Animator;
class IStatusEffect;
class OrbAcquireDelayTimer;
class OVNetworkCharacterController;
struct BuffData;
struct ItemData;

// Whoever takes part in a race: heroes, and the creatures of a level. The match, effects and level objects know
// them as this.
class IAgent : public INetworked {
public:
    virtual Animator* GetAnimator() const = 0;
    virtual OVNetworkCharacterController* NetworkCC() const = 0;
    virtual Vector3 InputDirection() const = 0;
    virtual NetState GetState() const = 0;

    // --- the race
    virtual int GetCheckPointIndex() const = 0;
    virtual void SetCheckPointIndex(int index) = 0;
    virtual int GetTotalCheckPointIndex() const = 0;
    virtual void SetTotalCheckPointIndex(int index) = 0;
    virtual bool IsControllable() const = 0;
    virtual void SetControllable(bool on) = 0;
    virtual int GetRank() const = 0;  // the leader is 1; 0 before the first ranking
    virtual void SetRank(int rank) = 0;

    virtual bool IsLocal() const = 0;  // this peer's player controls it
    virtual bool IsDead() const = 0;
    virtual void OnDead() = 0;
    virtual void DespawnObject() = 0;

    // --- items
    virtual void SetItem(const ItemData& item, int itemLevel, bool reuseItem) = 0;
    virtual void DecreaseItemCount() = 0;

    // --- damage and buffs
    virtual void ApplyEffects(
        const BuffList& buffs, PlayerRef attacker = {}, float damage = 0, int targetLayer = 0) = 0;
    virtual void ApplyStatusEffect(const ObjectActionData& data, std::unique_ptr<IStatusEffect> effect) = 0;
    virtual void RemoveStatusEffect(int buffId) = 0;
    virtual void RemoveStatusEffect(BuffType type) = 0;  // the first of that type
    virtual bool HasStatusEffect(int buffId) const = 0;
    virtual IStatusEffect* GetStatusEffect(std::span<const BuffType> types) const = 0;  // the first of these
    // The id of the buff that blocks; 0 if none does.
    virtual int TryBlockStatusEffect(const BuffData& toBlock) const = 0;
    virtual int TryBlockDamage() const = 0;
    virtual void RecoveryHp(float hp) = 0;
    virtual void UpdateStats() = 0;  // takes over its stats as they are now
    virtual bool IsTargetOn() const = 0;
    virtual void CancelWire(bool releaseWire) = 0;

    // --- looks
    virtual GameObject* EffectTransform() const = 0;  // where its effects are shown
    virtual void Hide(bool on) = 0;
    virtual void SetBuffMaterial(BuffType type, bool on) = 0;
    virtual bool GetActiveAnimator() const = 0;
    virtual void SetActiveAnimator(bool on) = 0;

    virtual OrbAcquireDelayTimer* GetOrbAcquireDelayTimer() const = 0;
    virtual ObjectConditions GetConditionState() const = 0;
    virtual void SetConditionState(ObjectConditions condition) = 0;
    virtual MovementStates GetMovementState() const = 0;
    virtual void SetMovementState(MovementStates state) = 0;
};

}  // namespace Orvanta
