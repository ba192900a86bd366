#include <algorithm>

#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "network/TickTimer.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// An effect that boosts its owner forward, and gives the owner the glide buff once the owner stops rising.
// The buff is shortened by the time that has passed since the boost.
class Glide final : public OVNetworkEffect {
    void Begin() override {
        const Agent* owner = Owner();
        if (!owner) return;
        BoostOwner();
        const float boostDuration = owner->NetworkCC().InstantBoostDuration;
        _boostTimer = TickTimer::FromSeconds(boostDuration);
        LifeTimer = TickTimer::FromSeconds(boostDuration + TableRow().LifeTime);
    }
    void Move() override {
        Agent* owner = Owner();
        if (!owner || !_boostTimer.Expired() || owner->MovementState == MovementStates::WallSliding) return;
        const bool isRising = !owner->IsGrounded() && owner->Velocity().y >= 0;
        if (isRising) return;
        owner->ApplyEffects(ShortenedBuffs(*owner));
        Finish(OVEffectState::Hit);
    }
    BuffList ShortenedBuffs(const Agent& owner) const {
        BuffList buffs = BuffsFor(owner, "owner_buff_id", "owner_buff_duration");
        const int ticksSinceBoost = TicksIn(TableRow().LifeTime - LifeTimer->RemainingSeconds());
        for (auto& [buff, data] : buffs)
            data.EndTick = std::max(data.EndTick - ticksSinceBoost, data.StartTick);
        return buffs;
    }

    TickTimer _boostTimer;
};
REGISTER_COMPONENT(Glide)

}  // namespace Orvanta
