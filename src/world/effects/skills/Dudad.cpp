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

    // How many seconds the mark lasts, and how high it floats above its target, in cells.
    float _markTime = 4, _markHeight = 3.6f;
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
    Vector3 _rayCastSize{0.5f, 1, 1};  // half of the width and height of the area in which runners are hit
    TEMPLATE_FIELDS(_rayCastSize)
};
REGISTER_COMPONENT(DudadActiveSkillB)

// Gives Dudad the buffs that her skill has for herself.
class DudadActiveSkill final : public OVNetworkEffect {
    void Begin() override { BuffOwner(); }
    void End() override { ShowEndEffect(); }
};
REGISTER_COMPONENT(DudadActiveSkill)

}  // namespace Orvanta
