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
    void SetTarget(Agent* target, TickTimer lifeTimer) {
        _target = target;
        LifeTimer = lifeTimer;
        if (target) Face({SideOfTarget(*target, Object().Position()), 0});
    }
    static float SideOfTarget(const Agent& target, Vector3 from) {
        return target.Object().Position().x < from.x ? -1.f : 1.f;
    }

private:
    Vector3 NextDirection() override {
        if (!_target || _target->IsDead()) return Direction();
        return Seeker::TurnTowards(*_target, Direction(), Object().Position(), Parameter("rotate_speed"));
    }

    Ref<Agent> _target;
};
REGISTER_COMPONENT(BombFishLaunch)

// A fish that lies on the ground until a runner other than its owner comes near. It then rises, hovers for a
// moment and turns into a BombFishLaunch.
class BombFish final : public OVNetworkEffect {
    void Begin() override {
        // Search for the ground from above, because the fish may have been placed slightly inside it.
        const Vector3 rayStart = Object().Position() + Vector3::Up() * 0.5f;
        if (const CastHit ground = Raycast(rayStart, -Vector3::Up(), Unlimited, "Ground"))
            Object().SetPosition(ground.Point + Vector3::Up() * (TableRow().Size.y / 2));
        _groundPosition = Object().Position();
        LifeTimer = TickTimer::FromSeconds(Parameter("entire_life_time"));
    }
    void Move() override {
        if (_target)
            RiseAndLaunch();
        else
            SearchTarget();
    }
    bool OnHit(Agent&) override { return false; }
    void End() override {
        if (EffectState != OVEffectState::Hit || !HasStateAuthority()) return;
        const NetworkObject* object = SpawnNext(TableRow().EndEffectId);
        auto* flyingFish = object ? object->Object().Get<BombFishLaunch>() : nullptr;
        if (flyingFish) flyingFish->SetTarget(_target.Get(), LifeTimer);
    }

    void SearchTarget() {
        _target =
            LeadingTarget(NetObject()->InputAuthority(), _groundPosition, Parameter("search_range_radius"));
        if (!_target) return;
        _launchTimer = TickTimer::FromSeconds(Parameter("launch_delay") + _pause);
        Face({BombFishLaunch::SideOfTarget(*_target, _groundPosition), 0});
        ShowHitAt(_groundPosition);
    }
    void RiseAndLaunch() {
        const float launchDelay = Parameter("launch_delay");
        const float riseTime = launchDelay - _pause;
        const float secondsSinceStart = launchDelay + _pause - _launchTimer.RemainingSeconds();
        const float progress = riseTime > 0 ? std::min(secondsSinceStart / riseTime, 1.f) : 1;
        Object().SetPosition(_groundPosition + Vector3::Up() * (Parameter("floating_height") * progress));
        if (_launchTimer.Expired()) Finish(OVEffectState::Hit);
    }

    float _pause = 0.2f;  // seconds; it hovers for twice this time
    TEMPLATE_FIELDS(_pause)

    Vector3 _groundPosition;
    Ref<Agent> _target;
    TickTimer _launchTimer;
};
REGISTER_COMPONENT(BombFish)

}  // namespace Orvanta
