/*
 * Resizes an object to a length in cells and gives derived classes the checks and effects for
 * agents that touch it. A trigger handler can turn a collider into an agent with AgentOf, stop on
 * null, and then ask IsSimulatedHere or IsRaceRunning as needed. Hurt checks the race and the
 * agent's state by itself, so its callers needn't.
 */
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

void PlatformObject::SetLength(int cells, float offsetToLeftmostCell) {
    const float length = float(cells);
    const float leftmostCellToCenter = (length - 1) / 2;
    // With 4 cells and an offset of -1, the center is 1.5 cells to the right of the leftmost cell,
    // so the boxes are centered at 0.5 and span -1.5 to 2.5.
    const float offsetToCenter = offsetToLeftmostCell + leftmostCellToCenter;  // from the object's position
    for (BoxCollider* box : Object().GetAll<BoxCollider>(Inactive::Include)) {
        box->SetSize({length, box->Size().y});
        box->SetOffset({offsetToCenter, box->Offset().y});
    }
    GameObject* child = Object().Find("Model");
    Visual* model = child ? child->Get<Visual>() : nullptr;
    // The boxes are already resized here, so an object without a model still gets its length.
    if (!model) return;
    child->SetLocalPosition({offsetToLeftmostCell, child->LocalPosition().y, child->LocalPosition().z});
    model->Set("cells", length);
    const float lengthWithMargins = length + 1;  // half a cell on each side
    // The bounds are relative to the model, whose position is that of the leftmost cell.
    model->SetBounds({{leftmostCellToCenter, 0}, {lengthWithMargins, 2, 2}});
}

Agent* PlatformObject::AgentOf(const Collider& other) {
    Agent* agent = other.Object().Get<Agent>();
    return agent && agent->IsSpawned() ? agent : nullptr;
}

bool PlatformObject::IsSimulatedHere(const Agent& agent) {
    return agent.HasStateAuthority() || agent.IsLocal();
}

bool PlatformObject::IsRaceRunning() {
    return OV::CurrentPhase() == GamePhase::Running;
}

void PlatformObject::ReleaseWire(Agent& agent) {
    constexpr bool releaseWire = true;
    agent.CancelWire(releaseWire);
}

void PlatformObject::Hurt(Agent& agent, int skillId) const {
    // These checks come before the effects, so a dead or invincible agent causes no sound either.
    if (!IsRaceRunning() || agent.IsDead() || agent.HasNetworkBuff(BuffType::Invincible)) return;
    if (agent.ShouldShowHit()) {
        const Vector3 position = agent.Object().Position();
        ShowEffect("vp_vfx_wire_hit", position);
        Sounds->Play(SoundName::Hurt, position, SameClipPlayType::MultiPlay);
    }
    if (!agent.HasStateAuthority()) return;
    // HurtByTouch needs an attacker. Objects belong to no player, so the agent counts as its own attacker.
    const PlayerRef attacker = agent.GetPlayerRef();
    const int attackerLayer = agent.Object().GetLayer().Number();
    HurtByTouch(agent, skillId, Object().Position(), attacker, attackerLayer);
}

}  // namespace Orvanta
