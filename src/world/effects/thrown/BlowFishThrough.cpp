#include <algorithm>
#include <set>

#include "effects/thrown/Projectile.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A fish that falls through the ground, and damages each agent in its way once. The target itself counts as
// the attacker, so that no other player gets the credit.
class BlowFishThrough final : public Projectile {
    void Move() override {
        const float deltaTime = Runner().DeltaTime();
        _fallingSpeed = std::min(_fallingSpeed + _fallingAccel * deltaTime, _maxFallingSpeed);
        Fly(Velocity - Vector3::Up() * _fallingSpeed);
    }
    bool OnHit(Agent& target) override {
        const bool isFirstHit = _hitPlayers.insert(target.GetPlayerRef()).second;
        if (!isFirstHit) return false;
        const BuffList noBuffs;
        const int layer = target.Object().GetLayer().Number();
        target.ApplyEffects(noBuffs, target.GetPlayerRef(), Parameter("target_damage"), layer);
        ShowHitOn(target);
        return true;
    }
    void OnGround() override {}  // the fish falls through the ground

    float _fallingAccel = 4;      // cells per second, per second
    float _maxFallingSpeed = 16;  // cells per second
    TEMPLATE_FIELDS(_fallingAccel, _maxFallingSpeed)

    float _fallingSpeed = 0;
    std::set<PlayerRef> _hitPlayers;
};
REGISTER_COMPONENT(BlowFishThrough)

}  // namespace Orvanta
