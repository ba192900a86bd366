#include "level/objects/PlatformObject.h"

#include "collision/Collider.h"
#include "data/buffs/BuffType.h"
#include "effects/status/HurtByTouch.h"
#include "interfaces/Sounds.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/OV.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

void PlatformObject::SetLength(int cells, float left) {
    const float length = float(cells), middle = (length - 1) / 2;
    for (BoxCollider* box : Object().GetAll<BoxCollider>(Inactive::Include)) {
        box->SetSize({length, box->Size().y});
        box->SetOffset({middle - left, box->Offset().y});
    }
    GameObject* child = Object().Find("Model");
    Visual* model = child ? child->Get<Visual>() : nullptr;
    if (!model) return;
    child->SetLocalPosition({-left, child->LocalPosition().y, child->LocalPosition().z});
    model->Set("cells", length);
    model->SetBounds({{middle, 0}, {length + 1, 2, 2}});
}

Agent* PlatformObject::AgentOf(const Collider& other) {
    Agent* agent = other.Object().Get<Agent>();
    return agent && agent->IsSpawned() ? agent : nullptr;
}

bool PlatformObject::IsMovedHere(const Agent& agent) {
    return agent.HasStateAuthority() || agent.IsLocal();
}

bool PlatformObject::IsRunning() {
    return OV::CurrentPhase() == GamePhase::Running;
}

void PlatformObject::Hurt(Agent& agent, int skillId) const {
    if (!IsRunning() || agent.IsDead() || agent.HasNetworkBuff(BuffType::Invincible)) return;
    if (agent.IsHurtAnew()) {
        const Vector3 place = agent.Object().Position();
        ShowEffect("vp_vfx_wire_hit", place);
        Sounds->Play(SoundName::Hurt, place, SameClipPlayType::MultiPlay);
    }
    if (agent.HasStateAuthority())
        HurtByTouch(
            agent, skillId, Object().Position(), agent.GetPlayerRef(), agent.Object().GetLayer().Number());
}

}  // namespace Orvanta
