#include <algorithm>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "effects/LeadingTarget.h"
#include "effects/thrown/HomingMissile.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A bomb fish in flight. It follows the target that the BombFish on the ground has found, or flies straight
// on once the target is dead.
class BombFishLaunch final : public HomingMissile {
public:
    void Follow(Agent* target, TickTimer until) {
        _target = target;
        LifeTimer = until;
        if (target) Face({SideOf(*target, Object().Position()), 0});
    }
    static float SideOf(const Agent& target, Vector3 from) {
        return target.Object().Position().x < from.x ? -1.f : 1.f;
    }

private:
    Vector3 Way() override {
        if (!_target || _target->IsDead()) return Direction();
        return Seeker::TurnTo(*_target, Direction(), Object().Position(), Parameter("rotate_speed"));
    }

    Ref<Agent> _target;
};
REGISTER_COMPONENT(BombFishLaunch)

// Lies on the ground until a runner comes near. It then rises, hovers for a moment and turns into a
// BombFishLaunch.
class BombFish final : public OVNetworkEffect {
    void Begin() override {
        // The fish may have been placed slightly inside the ground.
        const Vector3 above = Object().Position() + Vector3::Up() * 0.5f;
        if (const CastHit ground = Raycast(above, -Vector3::Up(), Unlimited, "Ground"))
            Object().SetPosition(ground.Point + Vector3::Up() * (Row().Size.y / 2));
        _ground = Object().Position();
        LifeTimer = TickTimer::FromSeconds(Parameter("entire_life_time"));
    }
    void Move() override { _target ? Rise() : LookAround(); }
    bool OnHit(Agent&) override { return false; }
    void End() override {
        if (EffectState != OVEffectState::Hit || !HasStateAuthority()) return;
        const NetworkObject* next = SpawnNext(Row().EndEffectId);
        auto* launched = next ? next->Object().Get<BombFishLaunch>() : nullptr;
        if (launched) launched->Follow(_target.Get(), LifeTimer);
    }

    void LookAround() {
        _target = LeadingTarget(NetObject()->InputAuthority(), _ground, Parameter("search_range_radius"));
        if (!_target) return;
        _launchTimer = TickTimer::FromSeconds(Parameter("launch_delay") + _pause);
        Face({BombFishLaunch::SideOf(*_target, _ground), 0});
        ShowHitAt(_ground);
    }
    void Rise() {
        const float delay = Parameter("launch_delay"), left = _launchTimer.RemainingSeconds() - _pause;
        const float risen = delay > _pause ? std::min((delay - left) / (delay - _pause), 1.f) : 1;
        Object().SetPosition(_ground + Vector3::Up() * (Parameter("floating_height") * risen));
        if (_launchTimer.Expired()) Finish(OVEffectState::Hit);
    }

    float _pause = 0.2f;  // seconds; it hovers for twice this time
    TEMPLATE_FIELDS(_pause)

    Vector3 _ground;
    Ref<Agent> _target;
    TickTimer _launchTimer;
};
REGISTER_COMPONENT(BombFish)

}  // namespace Orvanta
