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

// Marks the first one that it touches. The mark hangs over him until she is there or has forgotten him.
class DudadActiveSkillA final : public OVNetworkEffect {
public:
    Agent* Marked() const { return FindAgent(Runner(), HitEffectPlayerId); }
    bool IsFor(PlayerRef owner) const { return Marked() && NetObject()->InputAuthority() == owner; }
    void Forget() { Finish(OVEffectState::Expired); }

private:
    Replicated<NetworkId> HitEffectPlayerId{this, "HitEffectPlayerId"};

    void Show() override { Object().SetLocalScale(Vector3::One() * Parameter("effect_scale")); }
    bool OnHit(Agent& target) override {
        if (HitEffectPlayerId != NetworkId()) return false;
        HitWithSkill(target);
        HitEffectPlayerId = target.GetNetworkId();
        LifeTimer = TickTimer::FromSeconds(_markTime);
        return true;
    }
    void Move() override {
        if (HitEffectPlayerId == NetworkId()) return;
        const Agent* marked = Marked();
        if (!marked || marked->IsDead()) return Forget();
        Object().SetPosition(marked->Object().Position() + Vector3::Up() * _markHeight);
    }
    void Render() override {
        for (Visual* visual : Object().GetAll<Visual>()) visual->Set("marked", Marked() ? 1.f : 0.f);
    }

    float _markTime = 4, _markHeight = 3.6f;  // seconds; cells, to be above his name
    TEMPLATE_FIELDS(_markTime, _markHeight)
};
REGISTER_COMPONENT(DudadActiveSkillA)

// Puts her where her mark is; without one she shoots ahead. At its end all who were in her way are hit.
class DudadActiveSkillB final : public OVNetworkEffect {
    void Begin() override {
        Agent* owner = Owner();
        if (!owner) return;
        _start = owner->Object().Position();
        owner->CancelWire(false);
        DudadActiveSkillA* mark = FindMark();
        if (!mark) return BoostOwner();
        owner->NetworkCC().Velocity = {};
        owner->NetworkCC().Teleport(mark->Marked()->Object().Position());
        HitOnce(*mark->Marked());
        mark->Forget();
    }
    void End() override {
        if (HasStateAuthority()) HitThoseInBetween();
        ShowEndEffect();
    }

    DudadActiveSkillA* FindMark() const {
        for (DudadActiveSkillA* mark : LoadedScenes().GetAll<DudadActiveSkillA>())
            if (mark->IsSpawned() && mark->IsFor(NetObject()->InputAuthority())) return mark;
        return nullptr;
    }
    void HitThoseInBetween() {
        const Agent* owner = Owner();
        if (!owner) return;
        const Vector3 way = owner->Object().Position() - _start, middle = Vector3::Up();
        std::array<CastHit, 4> room;
        for (const CastHit& hit :
            BoxCastAll(_start + middle, _rayCastSize, way.Normalized(), way.Length(), "Player", room)) {
            Agent* agent = hit.Other ? hit.Other->Object().Get<Agent>() : nullptr;
            if (agent && !IsOwner(*agent)) HitOnce(*agent);
        }
    }

    Vector3 _start;
    Vector3 _rayCastSize{0.5f, 1, 1};  // half of the width and height of her way
    TEMPLATE_FIELDS(_rayCastSize)
};
REGISTER_COMPONENT(DudadActiveSkillB)

// What the chase gives to herself.
class DudadActiveSkill final : public OVNetworkEffect {
    void Begin() override { BuffOwner(); }
    void End() override { ShowEndEffect(); }
};
REGISTER_COMPONENT(DudadActiveSkill)

}  // namespace Orvanta
