#include <algorithm>
#include <array>

#include "collision/Queries.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Marks the first agent that it touches. The mark floats above that agent until Dudad teleports there, its
// time is over, or the agent dies.
class DudadActiveSkillA final : public OVNetworkEffect {
public:
    Agent* MarkedAgent() const { return FindAgent(Runner(), HitEffectPlayerId); }
    bool IsFor(PlayerRef owner) const { return MarkedAgent() && NetObject()->InputAuthority() == owner; }
    void RemoveMark() { Finish(OVEffectState::Expired); }

private:
    Replicated<NetworkId> HitEffectPlayerId{this, "HitEffectPlayerId"};  // the marked agent
    bool HasMarked() const { return HitEffectPlayerId != NetworkId(); }

    void AdjustLook() override { Object().SetLocalScale(Vector3::One() * Parameter("effect_scale")); }
    bool OnHit(Agent& target) override {
        if (HasMarked()) return false;
        HitWithSkill(target);
        HitEffectPlayerId = target.GetNetworkId();
        LifeTimer = TickTimer::FromSeconds(_markTime);
        return true;
    }
    void Move() override {
        if (!HasMarked()) return;
        const Agent* marked = MarkedAgent();
        if (!marked || marked->IsDead()) return RemoveMark();
        Object().SetPosition(marked->Object().Position() + Vector3::Up() * _markHeight);
    }
    void Render() override {
        for (Visual* visual : Object().GetAll<Visual>()) visual->Set("marked", MarkedAgent() ? 1.f : 0.f);
    }

    float _markTime = 4;       // seconds
    float _markHeight = 3.6f;  // cells above the target, so that its name stays visible
    TEMPLATE_FIELDS(_markTime, _markHeight)
};
REGISTER_COMPONENT(DudadActiveSkillA)

// Teleports Dudad to the agent that she has marked. Without a mark, she is boosted forward. At the end, the
// runners between her start and her new position are hit.
class DudadActiveSkillB final : public OVNetworkEffect {
    void Begin() override {
        Agent* owner = Owner();
        if (!owner) return;
        _start = owner->Object().Position();
        owner->CancelWire();
        DudadActiveSkillA* mark = FindMark();
        if (!mark) return BoostOwner();
        owner->NetworkCC().Velocity = {};
        owner->NetworkCC().Teleport(mark->MarkedAgent()->Object().Position());
        HitOnce(*mark->MarkedAgent());
        mark->RemoveMark();
    }
    void End() override {
        if (HasStateAuthority()) HitRunnersOnPath();
        ShowEndEffect();
    }

    DudadActiveSkillA* FindMark() const {
        for (DudadActiveSkillA* mark : LoadedScenes().GetAll<DudadActiveSkillA>())
            if (mark->IsSpawned() && mark->IsFor(NetObject()->InputAuthority())) return mark;
        return nullptr;
    }
    void HitRunnersOnPath() {
        const Agent* owner = Owner();
        if (!owner) return;
        const Vector3 path = owner->Object().Position() - _start;
        const Vector3 center = _start + Vector3::Up();  // of a runner who stands at the start
        std::array<CastHit, 4> buffer;
        for (const CastHit& hit :
            BoxCastAll(center, _rayCastSize, path.Normalized(), path.Length(), "Player", buffer)) {
            Agent* agent = hit.Other ? hit.Other->Object().Get<Agent>() : nullptr;
            if (agent && !IsOwner(*agent)) HitOnce(*agent);
        }
    }

    Vector3 _start;
    Vector3 _rayCastSize{0.5f, 1, 1};  // half of the width and height of the area in which runners are hit
    TEMPLATE_FIELDS(_rayCastSize)
};
REGISTER_COMPONENT(DudadActiveSkillB)

// Gives Dudad the buffs that her skill has for herself.
class DudadActiveSkill final : public OVNetworkEffect {
    void Begin() override { GiveBuffsToOwner(); }
    void End() override { ShowEndEffect(); }
};
REGISTER_COMPONENT(DudadActiveSkill)

}  // namespace Orvanta
