#pragma once

#include <initializer_list>
#include <memory>

#include "core/Json.h"
#include "data/buffs/BuffType.h"
#include "effects/status/BuffList.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// What an active buff does to one agent. Status effects exist only on the authority. The base class ends them
// when their time is over, and blocks what the buff's table row says. So most derived classes only say what
// happens to the target:
//
//     class ShackleEffect final : public BaseStatusEffect {
//         void Begin() override { KnockOffWire(); }
//     };
//     REGISTER_STATUS_EFFECT(ShackleEffect, BuffType::Shackle)
//
// Their strength comes from the parameters of the skill that caused them:
// Parameter("target_knockback_speed").
class BaseStatusEffect {
public:
    virtual ~BaseStatusEffect() = default;

    void Init(NetworkRunner& runner, const ObjectActionLocalData& data);
    void Activate();
    void Deactivate();  // can be called repeatedly; only the first call ends the effect
    virtual bool Expired() const { return _isExpired || _expirationTimer.ExpiredOrNotRunning(); }
    virtual bool ShouldMove() const;
    bool IsBlockStatusEffect(const BuffData& toBlock) const;
    bool IsBlockDamage() const;
    virtual void OnBlockStatusOrDamage(int /*targetLayer*/, PlayerRef /*attacker*/) {}
    virtual void FixedUpdateNetwork();  // called in each tick
    // Called when the agent has no health left. Returns true if the effect prevents the death.
    virtual bool Resurrect() { return false; }
    const ObjectActionLocalData& Data() const { return _data; }

    // Rewards the owner of the effect for blocking an attack. The reward is a list of buffs in the parameters
    // of the skill. Despite the function's name, some shields also call it for attacks of runners.
    void OnBlockNpc();

protected:
    virtual void Begin() {}
    virtual void Tick() {}  // called in each tick until the effect expires
    virtual void End() {}   // called once, when the effect expires, is removed or deactivates itself

    // --- the agents
    Agent& Target() const { return *_data.Target; }
    Agent* Owner() const;  // null if there is none, or if it was despawned
    NetworkRunner& Runner() const { return *_runner; }

    // --- for derived classes
    void KnockOffWire();                 // makes the target let go of the wire, and marks it as Damaged
    void SetVelocity(Vector3 velocity);  // also resets the input direction
    // Sets whether the agent keeps its velocity, without the influence of input and gravity.
    void SetForcedMovement(Agent& agent, bool isForced);
    void ResetCondition();  // resets the condition Damaged
    void ExpireAfter(float seconds) { _expirationTimer = TickTimer::FromSeconds(seconds); }
    // Removes the visible effect of type T from the target, if there is one. Before that, calls
    // `beforeDespawn` with this effect.
    template <class T>
    void DespawnEffect(const std::function<void(T&)>& beforeDespawn = {});

    // --- parameters of the skill that caused the effect; 0 or false if they are missing
    float Parameter(std::string_view name) const;
    bool BoolParameter(std::string_view name) const;
    // Returns the entry for this buff in the skill's list "buffs", or null JSON if there is none. The id of
    // an entry's buff is in the first of the fields `idParameters` that isn't 0 or missing.
    const Json& BuffEntry(std::initializer_list<std::string_view> idParameters) const;

private:
    const Json& Parameters() const;

    ObjectActionLocalData _data;
    NetworkRunner* _runner = nullptr;
    const BuffData* _buffData = nullptr;
    TickTimer _expirationTimer;
    bool _isExpired = false;  // stays true even if End() restarts the timer
    bool _hasEnded = false;
};

template <class T>
void BaseStatusEffect::DespawnEffect(const std::function<void(T&)>& beforeDespawn) {
    T* effect = Target().Object().template GetInChildren<T>();
    if (!effect) return;
    if (beforeDespawn) beforeDespawn(*effect);
    Runner().Despawn(effect->NetObject());
}

// Returns a status effect that isn't active yet. Types without a class of their own make the target stumble.
std::unique_ptr<BaseStatusEffect> MakeStatusEffect(BuffType type);

using StatusEffectFactory = std::unique_ptr<BaseStatusEffect> (*)();
bool RegisterStatusEffect(StatusEffectFactory factory, std::initializer_list<BuffType> types);

// Put this into the source file of a status effect, with the types of buffs that cause the effect.
#define REGISTER_STATUS_EFFECT(Class, ...)                        \
    static const bool Class##IsRegistered = RegisterStatusEffect( \
        []() -> std::unique_ptr<BaseStatusEffect> { return std::make_unique<Class>(); }, {__VA_ARGS__});

}  // namespace Orvanta
