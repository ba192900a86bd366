#include "data/buffs/BuffData.h"
#include "data/heroes/HeroParryData.h"
#include "effects/status/BaseStatusEffect.h"
#include "match/players/AgentManager.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// A parry, which blocks hits. When it blocks the first one, the runner gets another buff and a boost. The
// parry continues to block until its time is over.
class ParryEffect final : public BaseStatusEffect {
    void OnBlockStatusOrDamage(int, PlayerRef) override {
        if (_hasBlocked) return;
        _hasBlocked = true;
        if (Expired()) return;
        Deactivate();
        const OVHeroController* hero = AgentManager::Get(Target().GetPlayerRef());
        const HeroParryData* parry = hero ? DataManager::HeroesParryData.Find(hero->DataID) : nullptr;
        if (!parry) return;
        ApplyAdditionalBuff(*parry);
        ApplyBoost(*parry);
    }
    void End() override {
        Target().MovementState = Target().IsGrounded() ? MovementStates::Idle : MovementStates::Falling;
    }

    void ApplyAdditionalBuff(const HeroParryData& parry) {
        const int id = parry.AdditionalBuffId;
        const auto data =
            ObjectActionData::Lasting(parry.AdditionalBuffDuration, id, Target().GetNetworkId());
        Target().ApplyEffects({{&DataManager::Buffs[id], data}});
    }
    // Boosts the runner in the direction of the input, or straight ahead if there is none.
    void ApplyBoost(const HeroParryData& parry) {
        const float inputX = Target().InputDirection().x;
        Vector3 direction = Target().Object().Forward();
        if (inputX != 0) direction = Vector3::Right() * (inputX < 0 ? -1.f : 1.f);
        BoostTrigger::StartBoost(
            {BoostController::KindType::Counter, Target(), direction * parry.BoostSpeed});
    }

    bool _hasBlocked = false;
};
REGISTER_STATUS_EFFECT(ParryEffect, BuffType::Parry)

}  // namespace Orvanta
