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

// A buff in force on one agent. It lives where it was applied: on the authority. It lasts for its time, and blocks what
// its buff's row says, so most say only what they do to their target:
//
//     class ShackleEffect final : public BaseStatusEffect {
//         void Begin() override { KnockOff(); }
//     };
//     REGISTER_STATUS_EFFECT(ShackleEffect, BuffType::Shackle)
//
// How strong they are comes from the skill that caused them: Parameter("target_knockback_speed").
class BaseStatusEffect {
public:
    virtual ~BaseStatusEffect() = default;

    void Init(NetworkRunner& runner, const ObjectActionLocalData& data);
    void Activate();
    void Deactivate();  // comes twice for one that expired
    virtual bool Expired() const { return _isExpired || _expirationTimer.ExpiredOrNotRunning(); }
    virtual bool ShouldMove() const;
    bool IsBlockStatusEffect(const BuffData& toBlock) const;
    bool IsBlockDamage() const;
    virtual void OnBlockStatusOrDamage(int /*targetLayer*/, PlayerRef /*attacker*/) {}
    virtual void FixedUpdateNetwork();          // every tick
    virtual bool Resurrect() { return false; }  // whether it keeps an agent from dying who has no health left
    const ObjectActionLocalData& Data() const { return _data; }

    // Gives its owner what the skill has for him when it has blocked something.
    void OnBlockNpc();

protected:
    virtual void Begin() {}
    virtual void Tick() {}  // until it has expired
    virtual void End() {}   // once: when its time is over, it is removed, or it deactivates itself

    // --- those it is about
    Agent& Target() const { return *_data.Target; }
    Agent* Owner() const;  // none if he has gone
    NetworkRunner& Runner() const { return *_runner; }

    // --- what many of them do
    void KnockOff();                        // the wire, with the pain of a hit
    void SetVelocity(Vector3 velocity);     // and he wants nowhere any more
    void SetForced(Agent& agent, bool on);  // moves by his velocity alone
    void BackToNormal();                    // no longer Damaged
    void LastFor(float seconds) { _expirationTimer = TickTimer::FromSeconds(seconds); }
    // Takes the thing away that shows it on its target. It hears of that before.
    template <class T>
    void DespawnEffect(const std::function<void(T&)>& before = {});

    // --- the numbers of the skill that caused it; 0 without one
    float Parameter(std::string_view name) const;
    bool Flag(std::string_view name) const;
    // The first of the skill's buffs with this buff's id under one of the names; null if there is none.
    const Json& OwnEntry(std::initializer_list<std::string_view> idNames) const;

private:
    const Json& Parameters() const;

    ObjectActionLocalData _data;
    NetworkRunner* _runner = nullptr;
    const BuffData* _buffData = nullptr;
    TickTimer _expirationTimer;
    bool _isExpired = false;  // for good, though its end may have set the timer again
    bool _hasEnded = false;
};

template <class T>
void BaseStatusEffect::DespawnEffect(const std::function<void(T&)>& before) {
    T* effect = Target().Object().template GetInChildren<T>();
    if (!effect) return;
    if (before) before(*effect);
    Runner().Despawn(effect->NetObject());
}

// Not active yet. Types that nobody registered make a runner stumble.
std::unique_ptr<BaseStatusEffect> MakeStatusEffect(BuffType type);

using StatusEffectMaker = std::unique_ptr<BaseStatusEffect> (*)();
bool RegisterStatusEffect(StatusEffectMaker maker, std::initializer_list<BuffType> types);

// In the effect's .cpp, with the types of buff that it serves.
#define REGISTER_STATUS_EFFECT(Class, ...)                        \
    static const bool Class##IsRegistered = RegisterStatusEffect( \
        []() -> std::unique_ptr<BaseStatusEffect> { return std::make_unique<Class>(); }, {__VA_ARGS__});

}  // namespace Orvanta
